#pragma once

#include "engine/object/object.h"
#include "engine/time/Routine.h"
#include "engine/ui/Group.h"

namespace screens {

/// The opening of the program: a dark cover with a sign on it that lifts from the main menu. Only the first menu of a
/// run has it.
class FerrowLogo : public engine::Component {
public:
    static inline bool gameOpenedFirstTime = false;  // the program's opening has been seen

protected:
    void WhenStarted() override;

private:
    engine::Routine Show();

    engine::Ref<engine::Group> cover, logo;  // the logo lies on the cover

    BOOST_DESCRIBE_CLASS(FerrowLogo, (engine::Component), (), (), (cover, logo))
};

}  // namespace screens
