#include "core/saves/Guid.h"

#include "engine/data/describe.h"

#include <boost/uuid/name_generator_sha1.hpp>
#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

#include <algorithm>

namespace core {
namespace {

Guid From(const boost::uuids::uuid& id) {
    Guid guid;
    std::copy(id.begin(), id.end(), guid.bytes.begin());
    return guid;
}

}  // namespace

Guid Guid::Random() {
    static boost::uuids::random_generator generate;
    return From(generate());
}

Guid Guid::Named(std::string_view text) {
    boost::uuids::name_generator_sha1 generate(boost::uuids::ns::url());
    return From(generate(text.data(), text.size()));
}

std::string Guid::ToText() const {
    boost::uuids::uuid id;
    std::copy(bytes.begin(), bytes.end(), id.begin());
    return to_string(id);
}

void ReadData(const engine::Json& value, Guid& out, engine::DataReader& reader) {
    std::string name;
    engine::ReadData(value, name, reader);
    if (!name.empty()) out = Guid::Named(name);
}

}  // namespace core
