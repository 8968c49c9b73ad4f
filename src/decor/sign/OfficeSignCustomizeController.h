#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace decor {

/// The name over the shop's door.
class OfficeSignCustomizeController : public core::pinnacrest::Singleton<OfficeSignCustomizeController>,
                                      public core::ISaveableComponent {
public:
    std::string tabelaName;

    SaveList SaveMembers() override { return {tabelaName}; }
    void LoadMembers(const SaveList& members) override { members.Read(tabelaName); }

private:
    BOOST_DESCRIBE_CLASS(OfficeSignCustomizeController, (engine::Component), (tabelaName), (), ())
};

}  // namespace decor
