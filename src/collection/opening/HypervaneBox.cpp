#include "collection/opening/HypervaneBox.h"

#include "business/LinnetReports.h"
#include "cars/ToyCars.h"
#include "collection/BrandRarityProfileSO.h"
#include "collection/LdHelper.h"
#include "collection/LocalizationExtension.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/GAFerrow.h"
#include "core/GameSettings.h"
#include "core/catalogue/CarDataSO.h"
#include "core/platform/SteamAchievementsAndStats.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Interface.h"
#include "services/ads/AdsInitializer.h"
#include "services/streaming/TwitchChatters.h"
#include "ui/MessageDisplayerUI.h"

namespace collection {

using namespace engine;
using core::PlayerDatabase;
using core::ProductData;
using core::QualityType;
using core::RarityValue;
using core::SteamAchievementsAndStats;

REGISTER_COMPONENT(HypervaneBox)

namespace {

/// Seconds, as the player wishes it.
struct Pace {
    float beforeCards, flight, sum;
};
Pace CurrentPace() { return SpecialCarOpenUI::IsQuick() ? Pace{0.3f, 0.05f, 0.75f} : Pace{0.8f, 0.15f, 2}; }

constexpr float trembleTime = 0.7f;

/// After the first few boxes a new player gets a mythical car for sure, once.
bool IsMythicalDue(const ProductData& box) {
    const business::LinnetReports* reports = business::LinnetReports::current;
    const core::GameSettings* settings = core::GameSettings::Instance();
    return reports && settings && box.supriseBoxType == QualityType::Basic && !reports->unlockedRareCarBefore &&
           reports->openBoxSupriseCount > settings->boxOpenMin && reports->openBoxSupriseCount <= settings->boxOpenMax;
}

int Experience(const ToyCarsPack& card) {
    return HypervaneBox::CalculateXP(card.Rarity(), card.SelectedCarData->productData.carDataSO->carType);
}

}  // namespace

int HypervaneBox::CalculateXP(RarityValue rarity, QualityType seriesCar) {
    constexpr int points[] = {1, 2, 4, 7, 11, 16, 22};
    return rarity == RarityValue::COMMON ? 1 : (int(seriesCar) + 1) * points[int(rarity)];
}

// What is in it

void HypervaneBox::StartDataIns() {
    Panel().allTurnButton->onClick.Add(this, &HypervaneBox::AllTurnCard);
    Panel().x2AdsButton->onClick.Add(this, &HypervaneBox::OnClickX2AdsButton);
    const std::string print =
        Text(" series=", int(boxData->productData.supriseBoxType), " of=", cars::ToyCars::AllSeries().size());
    boxRenderer->SetShape("cards/box" + print);
    lid->SetShape("cards/box_lid" + print);
    for (Transform* place : Stage().tennisBallPoint->Children()) {
        ToyCarsPack& card = Instantiate(*toyCarsPack, place).Need<ToyCarsPack>();
        card.boxData = boxData;
        card.StartDataInstantiate();
        smallBoxes.emplace_back(&card);
    }
    if (!IsMythicalDue(boxData->productData)) return;
    Cars rarest = CarsOfRarity(boxData->productData.productsOwnedList, RarityValue::MYTHICAL);
    if (rarest.front()->productData.rarityValue != RarityValue::MYTHICAL) return;  // the next box keeps the promise
    Random::Pick(smallBoxes)->SetCardPack(*Random::Pick(rarest));
    isMythicalPromised = true;
}

void HypervaneBox::Book() {
    for (const auto& card : smallBoxes) card->AddToCollection();
    if (business::LinnetReports* reports = business::LinnetReports::current) {
        ++reports->openBoxSupriseCount;
        reports->unlockedRareCarBefore |= isMythicalPromised;
    }
    if (LdHelper* boards = LdHelper::Instance()) boards->lbData.AddScore(LbData::unboxing, 1);
    if (!progressingOpenChoose) return PlayerDatabase::Instance()->RemoveOpenableBoxCount();
    using enum QualityType;
    constexpr std::pair<QualityType, const char*> statistics[] = {{Basic, "b1"},  {Faster, "b2"},   {Pro, "b4"},
                                                                  {Master, "b6"}, {Champion, "b5"}, {Elite, "b3"}};
    for (const auto& [series, name] : statistics)
        if (series == boxData->productData.supriseBoxType) SteamAchievementsAndStats::AddStatInt(name, 1);
}

// The way of a box

Routine HypervaneBox::Opening() {
    co_await CardsMove();

    state = State::Turning;
    Panel().allTurnButton->Object().SetActive(!progressingOpenChoose);
    Panel().shareButton->SetActive(!progressingOpenChoose);  // where the way out was
    if (progressingOpenChoose) AllTurnCard();
    else Panel().ShowHint("turnCards");
    const auto isAllTurned = [this] { return turning == 0 && Unturned().empty(); };
    co_await Until(isAllTurned);

    state = State::Counting;
    Panel().ShowHint("");
    Panel().allTurnButton->Object().SetActive(false);
    long cents = 0;  // each card shows whole ones
    for (const auto& card : smallBoxes) cents += std::lround(Money(card->Price()).ToDouble() * 100);
    Sound::Play("card/sum");
    Panel().UpdatePrice(float(cents) / 100, CurrentPace().sum);
    co_await Seconds{CurrentPace().sum};

    state = State::Finished;
    if (!progressingOpenChoose) {
        Panel().ShowHint("goOn");
        Panel().x2AdsButton->Object().SetActive(services::AdsInitializer::IsRewardedReady());
    }
    const auto isSeen = [this] { return clicked || progressingOpenChoose || state == State::Leaving; };
    co_await Until(isSeen);
    state = State::Leaving;
    co_await IntoCollection();
}

Routine HypervaneBox::CardsMove() {
    const Pace pace = CurrentPace();
    Transform& place = GetTransform();
    state = State::CardsFlying;
    Panel().closeButton->Object().SetActive(progressingOpenChoose);
    Panel().CollectionInfoUpdate(boxData->productData);  // for the last time before there are more
    if (auto* stream = services::TwitchChatters::Instance()) stream->lastBoxData = boxData;
    Book();
    animator->SetBool("open", true);
    Sound::Play("card/lid");
    Transform& light = Instantiate(*particleOpen, &place).GetTransform();
    light.SetRotation(noTurn);
    Tween::MoveLocal(place, {0, -0.16f, 0.04f}, pace.beforeCards / 2).SetDelay(pace.beforeCards / 2);
    co_await Seconds{pace.beforeCards};

    Sound::Play("card/flight");
    for (const auto& card : smallBoxes) {
        card->FlyOut(light.Position(), pace.flight);
        co_await Seconds{pace.flight / 2};
    }
    PlayerDatabase::AddNewSkillPoint(1, {}, true);
    co_await Seconds{pace.beforeCards / 2};
    co_await Tween::MoveLocal(place, Axis::Y, -0.7f, 0.1f);
}

Routine HypervaneBox::IntoCollection() {
    constexpr float apart = 0.06f;
    Panel().Clear();
    const Vec3 to = Stage().supriseBoxOpenCamera->ScreenRay(Panel().CollectionPlace()).At(0.7f);
    float delay = 0;
    for (const auto& card : smallBoxes) card->FlyAway(to, std::exchange(delay, delay + apart));
    co_await Seconds{ToyCarsPack::awayTime};
    for (const auto& card : smallBoxes) {
        if (card->newPacks) Panel().AddToCollectionInfo();
        Destroy(&card->Object());
        co_await Seconds{apart};
    }
}

void HypervaneBox::WhenDestroyed() {
    for (const auto& card : smallBoxes)
        if (card) Destroy(&card->Object());
}

const ToyCarsPack& HypervaneBox::ExpensiveCard() const {
    return **std::max_element(smallBoxes.begin(), smallBoxes.end(),
                              [](const auto& a, const auto& b) { return a->Price() < b->Price(); });
}

void HypervaneBox::OnClickX2AdsButton() {
    if (state != State::Finished) return;
    core::CarDataSO& car = *ExpensiveCard().SelectedCarData->productData.carDataSO;
    services::AdsInitializer::TryShowRewarded([&car](bool watched) {
        if (!watched) return;
        Panel().x2AdsButton->Object().SetActive(false);
        if (CollectionSaveDataBase* record = CollectionSaveData(car)) record->AddCount(1);
        ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("Opening", "twice", {{"car", car.CarName()}}), false,
                                                   ui::MessageDisplayerColorType::Green, false);
        core::GAFerrow::SendEvent("Rewarded_BoxOpen_Get2xCar");
    });
}

// Turning cards

void HypervaneBox::EachFrame() {
    OpenedBox::EachFrame();
    if (state != State::Turning) return;
    ToyCarsPack* card = Interface::HasPointer() || lookedAt ? nullptr : CardAt(Input::PointerPosition());
    if (card && card->openPack) card = nullptr;
    if (pointedAt.Get() != card) {
        if (pointedAt && !pointedAt->openPack) pointedAt->ShowHalo(false);
        if (card) card->ShowHalo(true);
        pointedAt = card;
    }
    if (clicked && !lookedAt) ClickOn(CardAt(Input::PointerPosition()));
    TurnWhileHeld();
}

/// Held down, the button for all cards turns them one after the other.
void HypervaneBox::TurnWhileHeld() {
    constexpr float apart = 0.5f;  // seconds
    if (!Panel().allTurnButton->IsPressed()) {
        untilTurn = apart;
        turnsWhileHeld = false;
        return;
    }
    untilTurn -= Time::delta;
    if (untilTurn > 0 || lookedAt) return;
    untilTurn = apart;
    turnsWhileHeld = true;
    ClickOn(nullptr);
}

ToyCarsPack* HypervaneBox::CardAt(Vec2 pixel) const {
    const Ray ray = Stage().supriseBoxOpenCamera->ScreenRay(pixel);
    for (const auto& card : smallBoxes)
        if (card->IsUnder(ray)) return card;
    return nullptr;
}

std::vector<Ref<ToyCarsPack>> HypervaneBox::Unturned() const {
    std::vector<Ref<ToyCarsPack>> cards;
    for (const auto& card : smallBoxes)
        if (!card->openPack) cards.push_back(card);
    return cards;
}

/// Beside the cards: any that is left.
void HypervaneBox::ClickOn(ToyCarsPack* card) {
    auto left = Unturned();
    if (!card && !left.empty()) card = Random::Pick(left);
    if (card && !card->openPack) StartRoutine(Turn(card, true));
}

Routine HypervaneBox::Turn(Ref<ToyCarsPack> card, bool alone) {
    const SoundClip sound = card->Effect().audio;
    const Color color = LocalizationExtension::GetRarityColor(card->Rarity());
    const ProductData& car = card->SelectedCarData->productData;
    // Of equal cards the one that is turned first is the new one.
    for (const auto& other : smallBoxes)
        if (!other->openPack && other->SelectedCarData == card->SelectedCarData && other->newPacks)
            std::swap(other->newPacks, card->newPacks);
    card->openPack = true;
    ++turning;
    Panel().ShowHint("");
    if (card->IsInLastThree()) {
        if (business::LinnetReports* reports = business::LinnetReports::current) {
            ++reports->rarityCarCount;
            if (alone && boxData->productData.supriseBoxType == QualityType::Basic)
                reports->unlockedRareCarBefore = true;
        }
        LookAt(card);
        card->Tremble(trembleTime);
        // Its main hit falls on the turn.
        const float early = std::min(sound.Moment(), trembleTime);
        co_await Seconds{trembleTime - early};
        Sound::Play(sound);
        co_await Seconds{early};
        Stage().StartCameraEffect();
    } else {
        Sound::Play(sound);
    }
    if (alone) PlayerDatabase::AddNewSkillPoint(Experience(*card), color, true);
    if (car.addToSteamStatOutOfTheBox) SteamAchievementsAndStats::AddStatInt(car.statName, 1);
    card->TurnOver();
    co_await Seconds{ToyCarsPack::turningTime};
    Panel().MoveToPoint(int(card->Rarity()));
    if (lookedAt == card) {
        co_await Seconds{0.25f};
        LookAt(nullptr);
        co_await Seconds{0.25f};
    }
    --turning;
}

void HypervaneBox::LookAt(ToyCarsPack* card) {
    ToyCarsPack& moved = card ? *card : *lookedAt;
    const Transform& place = *moved.GetTransform().Parent();
    const Vec3 close = Vec3(-place.LocalPosition().x / 2, 0, -0.17f) / place.LocalScale();
    Tween::MoveLocal(moved.GetTransform(), card ? close : Vec3(0), 0.25f).SetEase(Ease::OutBack);
    for (const auto& other : smallBoxes)
        if (other.Get() != &moved) other->Dim(card);
    lookedAt = card;
}

void HypervaneBox::AllTurnCard() {
    if (state != State::Turning || turnsWhileHeld) return;
    Panel().allTurnButton->Object().SetActive(false);
    StartRoutine(AllTurnCourutine());
}

/// One after the other, the rare ones last; the experience comes in one piece.
Routine HypervaneBox::AllTurnCourutine() {
    std::vector<Ref<ToyCarsPack>> left = Unturned();
    const auto byPrice = [](const auto& a, const auto& b) { return a->Price() < b->Price(); };
    const auto isCommon = [](const auto& card) { return !card->IsInLastThree(); };
    std::stable_sort(std::stable_partition(left.begin(), left.end(), isCommon), left.end(), byPrice);
    int experience = 0;
    for (const auto& card : left) {
        experience += Experience(*card);
        card->openPack = true;  // nobody else turns it
    }
    turning += 1;
    for (const auto& card : left) {
        if (card->IsInLastThree()) {
            const auto isFree = [this] { return turning == 1; };
            co_await Until(isFree);
        }
        StartRoutine(Turn(card, false));
        co_await Seconds{0.1f};
    }
    turning -= 1;
    PlayerDatabase::AddNewSkillPoint(experience, Color(), true);

    std::map<int, int> alike;
    for (const auto& card : smallBoxes) ++alike[card->SelectedCarData->productData.specialId];
    for (const auto& [car, count] : alike)
        if (count >= 3 && count <= 5) SteamAchievementsAndStats::AddStatInt(Text("d", count - 2), 1);
}

}  // namespace collection
