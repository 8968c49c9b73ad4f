#include "customers/visit/CustomerSpeechBubble.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/object/World.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(CustomerSpeechBubble)

namespace {

/// By mood. Their words are the entries "happy1", "happy2" and so on of the table CustomerMessages.
constexpr struct {
    const char *entry, *icon, *lacquer;
    int count;
} moods[] = {{"tooDear", "icon:tag", "tomato", 5},
             {"notFound", "icon:search", "sky", 6},
             {"waiting", "icon:clock", "tangerine", 7},
             {"happy", "icon:smile", "leaf", 8},
             {"praise", "icon:heart", "rose", 7}};

}  // namespace

void CustomerSpeechBubble::ShowMessage(Phrase message, Mood mood) {
    if (Object().IsActive()) return;
    speechText->SetText(std::move(message));
    icon->SetPicture(moods[int(mood)].icon);
    icon->plate = moods[int(mood)].lacquer;
    Object().SetActive(true);
    Tween::Call(*this, disbleTime, [this] { Disable(); });
}

void CustomerSpeechBubble::Say(Mood mood) {
    if (Object().IsActive()) return;
    const auto speaking = World::Get().FindAll<CustomerSpeechBubble>();
    // In a queue one after the other, or their bubbles would cover one another.
    constexpr float near = 2;  // metres
    const auto speaksNear = [this](const CustomerSpeechBubble* other) {
        return glm::distance(other->GetTransform().Position(), GetTransform().Position()) < near;
    };
    if (mood == Mood::waiting && std::ranges::any_of(speaking, speaksNear)) return;
    const auto& words = moods[int(mood)];
    int number = Random::Int(1, words.count + 1);
    const auto saysThat = [&](const CustomerSpeechBubble* other) { return other->said == std::pair(mood, number); };
    for (int tried = 1; tried < words.count && std::ranges::any_of(speaking, saysThat); ++tried)
        number = number % words.count + 1;
    said = {mood, number};
    ShowMessage(Phrase::Entry(Text("CustomerMessages/", words.entry, number)), mood);
}

}  // namespace customers
