#pragma once

#include "engine/object/object.h"
#include "engine/time/Routine.h"

#include <string>

namespace core {

/// Notes what players do, for those who want to make the game better: a line with the time, the name of the event and
/// its value in analytics.txt in the user's folder. Nothing is sent anywhere.
///
///     GAFerrow::SendEvent("ScannedProduct", count);
class GAFerrow : public engine::Component {
public:
    /// The first one created; it stays for the whole run of the program.
    static GAFerrow* Instance();

    /// Without a name, and while there is no instance, nothing is noted.
    static void SendEvent(const std::string& eventName);
    static void SendEvent(const std::string& eventName, int eventValue);

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    engine::Routine Begin();

    BOOST_DESCRIBE_CLASS(GAFerrow, (engine::Component), (), (), ())
};

}  // namespace core
