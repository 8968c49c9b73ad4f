#pragma once

#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>

#include <vector>

namespace engine {

/// All values of an enumeration, as BOOST_DESCRIBE_ENUM lists them: for (const SkillType type : AllValues<SkillType>())
template <class E>
std::vector<E> AllValues() {
    std::vector<E> all;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto one) { all.push_back(one.value); });
    return all;
}

}  // namespace engine
