#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/Component.h"

namespace decor {

/// The name over the shop's door.
class OfficeSignCustomizeController : public engine::Component, public core::ISaveableComponent {
public:
    std::string tabelaName;

    SaveList SaveMembers() override { return {tabelaName}; }
    void LoadMembers(const SaveList& members) override { members.Read(tabelaName); }

private:
    BOOST_DESCRIBE_CLASS(OfficeSignCustomizeController, (engine::Component), (tabelaName), (), ())
};

}  // namespace decor
