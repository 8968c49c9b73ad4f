/*
 * Builds the filter lists by walking the described values of an enumeration and fetching a text
 * for each place. The two methods differ only in the enumeration and text table they hand to
 * NamesIn.
 */
#include "core/catalogue/ProductsLocalizationUtility.h"

#include "core/catalogue/productEnums.h"
#include "engine/text/Texts.h"

#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>

namespace core {
namespace {

template <class E>
std::vector<std::string> NamesIn(std::string_view table) {
    std::vector<std::string> names;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto value) {
        // Only the first value finds the list still empty, so "All" takes its place and later
        // indices still match.
        names.push_back(names.empty() ? engine::Texts::Get("LinnetGeneralTable", "All")
                                      : engine::Texts::Get(table, value.name));
    });
    return names;
}

}  // namespace

std::vector<std::string> ProductsLocalizationUtility::GetProductsCategoryTypeDropdownValues() {
    return NamesIn<ProductsCategoryType>("ProductsCategoryTypeTable");
}

std::vector<std::string> ProductsLocalizationUtility::GetPersonTypeDropdownValues() {
    return NamesIn<PersonType>("PersonTypeTable");
}

}  // namespace core
