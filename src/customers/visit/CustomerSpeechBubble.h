#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace customers {

/// What customers have on their mind.
enum class Mood { tooDear, notFound, waiting, happy, praise };

/// The words over a customer's head. They turn to the player and stay for a while; meanwhile nothing else is said.
class CustomerSpeechBubble : public engine::Component {
public:
    void ShowMessage(engine::Phrase message, Mood mood);
    /// Any of the usual words for this mood that nobody else is saying.
    void Say(Mood mood);
    void Disable() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> speechText;
    engine::Ref<engine::UiImage> icon;
    float disbleTime = 6;            // seconds that a message stays
    std::pair<Mood, int> said = {};  // the last of the usual words

    BOOST_DESCRIBE_CLASS(CustomerSpeechBubble, (engine::Component), (), (), (speechText, icon, disbleTime))
};

}  // namespace customers
