#include "computer/programs/StatatisticUI.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "world/day/WorldManager.h"

namespace computer {

using namespace engine;
using customers::CustomerComentData;
using customers::CustomerCommentsManager;

REGISTER_COMPONENT(StatatisticSave)
REGISTER_COMPONENT(CustomerTemplateContent)
REGISTER_COMPONENT(StatatisticUI)

// What is kept

void StatatisticSave::WhenCreated() {
    Singleton::WhenCreated();
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, [this] { savedComments.clear(); });
    Need<CustomerCommentsManager>().onComment.AddWhileEnabled(this, &StatatisticSave::AddMessageCustomer);
}

void StatatisticSave::AddMessageCustomer(const CustomerComentData& comment) {
    constexpr float weight = 0.1f;  // of one opinion
    savedComments.push_back(comment.comentName);
    savedStarValue = savedStarValue == 0 ? comment.score : Lerp(savedStarValue, comment.score, weight);
    core::PlayerDatabase::Instance()->storeStarValue = savedStarValue;
}

// What is seen

void CustomerTemplateContent::Setup(float score, const TextEntry& words) {
    for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(static_cast<float>(i) < score);
    commentText->SetText(words);
}

void StatatisticUI::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    const float stars = StatatisticSave::Instance()->savedStarValue;
    rating->SetActive(stars > 0);
    noRating->SetActive(stars == 0);
    valueText->SetText(FormatNumber(stars, "F1"));
    ListComments();
    StartRoutine(SwingNeedle(stars));
}

void StatatisticUI::CloseUI() {
    StopAllRoutines();
    Tweens::Stop(*needleTransform);
    needleTransform->SetLocalRotation(noTurn);
    ui::ComputerWindowTab::CloseUI();
}

int StatatisticUI::GetNotifiyCount() {
    const StatatisticSave* said = StatatisticSave::Instance();
    return said ? static_cast<int>(said->savedComments.size()) : 0;
}

Routine StatatisticUI::SwingNeedle(float stars) {
    constexpr float mostStars = 5;
    co_await Tween::TurnLocal(*needleTransform, Vec3(0, 0, -90), 0.5f).SetEase(Ease::Linear);
    const float angle = -180 * Clamp01(stars / mostStars);
    co_await Tween::TurnLocal(*needleTransform, Vec3(0, 0, angle), 1).SetEase(Ease::OutBack);
    Sound::Play("ui/tick");
}

void StatatisticUI::ListComments() {
    const std::vector<std::string>& said = StatatisticSave::Instance()->savedComments;
    const customers::CustomerComentDataHolder& catalogue = *CustomerCommentsManager::Instance()->dataHolder;
    std::size_t count = 0;
    for (std::size_t i = said.size(); i-- > 0;) {  // the newest first
        const CustomerComentData* comment = catalogue.GetData(said[i]);
        if (!comment || comment->entries.empty()) continue;
        if (count == statatistictTeamplates.size())
            statatistictTeamplates.emplace_back(
                &Instantiate(*customerContentPrefab, &*commentParent).Need<CustomerTemplateContent>());
        CustomerTemplateContent& row = *statatistictTeamplates[count++];
        row.Object().SetActive(true);
        row.Setup(comment->score, comment->entries[i % comment->entries.size()]);
    }
    for (std::size_t i = count; i < statatistictTeamplates.size(); ++i)
        statatistictTeamplates[i]->Object().SetActive(false);
    noComments->SetActive(count == 0);
}

}  // namespace computer
