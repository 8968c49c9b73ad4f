#include "customers/looks/DemoCharacterCreator.h"

#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/text/Texts.h"
#include "engine/ui/Interface.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(DemoCharacterCreator)

namespace {

/// The colour of people.json that a category is dyed with.
std::string ColorOf(const std::string& category) {
    static const std::map<std::string, std::string> others{
        {"feet", "shoes"}, {"overall", "over"}, {"hair back", "hair"}, {"hair front", "hair"}, {"face", "frame"}};
    const auto other = others.find(category);
    return other == others.end() ? category : other->second;
}

int Wrap(int index, std::size_t count) { return (index % int(count) + int(count)) % int(count); }

/// What a figure can wear of a category.
std::vector<std::string> Fitting(const std::string& category, const std::string& figure) {
    std::vector<std::string> names;
    for (const world::Category& one : world::People::Get().Categories())
        for (const world::Piece& piece : one.pieces)
            if (one.category == category && (piece.figure.empty() || piece.figure == figure))
                names.push_back(piece.name);
    return names;
}

std::size_t IndexOf(const std::string& category) {
    const std::vector<world::Category>& all = world::People::Get().Categories();
    return std::size_t(std::ranges::find(all, category, &world::Category::category) - all.begin());
}

}  // namespace

void DemoCharacterCreator::WhenStarted() {
    FurnitureInteract::WhenStarted();
    SetHasButton(true, first);
    SetInteractionText(Phrase::Entry("LinnetGeneralTable/Use"), first);
}

// The screen

/// Where something is in the way, they stand before it and are smaller by as much: in the glass all looks the same.
float DemoCharacterCreator::FreeShare() const {
    constexpr float step = 0.05f;
    const LayerMask obstacles = LayerMask::Of({"Default", "Wall", "Furniture", "Interactable", "Glass", "Carryable"});
    const Vec3 eye = seat->GetTransform().Position(), middle = standPoint->Position() + up * 0.95f;
    const auto isFree = [&](float share) {
        return Physics::OverlapBox(glm::mix(eye, middle, share), Vec3(0.25f, 0.8f, 0.25f) * share,
                                   GetTransform().Rotation(), obstacles, Triggers::Without)
            .empty();
    };
    float share = 4 * step;
    while (share < 1 && isFree(share + step)) share += step;
    return share;
}

/// A second click while it closes means the first.
bool DemoCharacterCreator::CanSit() { return !panel->Object().IsActive(); }

void DemoCharacterCreator::OnSeated() {
    // Beside the panel, which changes sides with the language.
    Vec3 view = seat->GetTransform().LocalEulerAngles();
    view.y = std::abs(std::remainder(view.y, 360.0f)) * (Interface::RightToLeft() ? -1.0f : 1.0f);
    seat->GetTransform().SetLocalEulerAngles(view);
    MakeRows();
    panel->Open();
    const float share = FreeShare();
    const Vec3 place = glm::mix(seat->GetTransform().Position(), standPoint->Position(), share);
    character = &Instantiate(*personPrefab, place, standPoint->Rotation()).Need<world::Person>();
    character->GetTransform().SetLocalScale(Vec3(share));
    if (look.figure.empty()) UpdateCharacterView(0);
    else Show();
    SetColorPickerObject("top");
}

void DemoCharacterCreator::OnLeft() {
    if (character) Destroy(&std::exchange(character, nullptr)->Object());
    if (panel) panel->Close();
}

void DemoCharacterCreator::MakeRows() {
    if (std::exchange(hasRows, true)) return;
    // A click on the name chooses what the colour picker dyes.
    const auto add = [this](const std::string& name, std::function<void(int)> step) {
        SceneObject& row = Instantiate(*rowPrefab, rows);
        auto& title = row.GetTransform().Find("Name")->Need<Button>();
        title.SetEntry("Mirror/" + name);
        if (name == "skin" || name == "eyes") title.onClick.Add(this, [step] { step(1); });
        else title.onClick.Add(this, [this, name] { SetColorPickerObject(name); });
        titles[name] = &title;
        for (const auto& [button, way] : {std::pair{"Back", -1}, std::pair{"On", 1}})
            row.GetTransform().Find(button)->Need<Button>().onClick.Add(this, [step, way = way] { step(way); });
    };
    add("skin", [this](int way) { StepSkin(way); });
    add("eyes", [this](int way) { StepEyes(way); });
    for (const world::Category& one : world::People::Get().Categories())
        add(one.category, [this, category = one.category](int way) { Step(category, way); });
    for (std::size_t i = 0; i < readyLooks.size(); ++i)
        readyLooks[i]->onClick.Add(this, [this, i] { UpdateCharacterView(int(i)); });
    closeButton->onClick.Add(this, &DemoCharacterCreator::Close);
    colorPickerControl->onChange.Add(this, &DemoCharacterCreator::SetColor);
}

void DemoCharacterCreator::Show() {
    const world::People& people = world::People::Get();
    world::Look made = people.Draw(std::uint32_t(look.seed));
    made.figure = look.figure;
    made.build = {};
    people.SetSkin(made, std::size_t(look.skin));
    if (!eyesPresets.empty()) made.colors["eye"] = eyesPresets[std::size_t(look.eyes) % eyesPresets.size()];
    for (const auto& [name, color] : look.dyed) made.colors[name] = color;
    made.naturalHair = made.colors["hair"];
    for (std::size_t i = 0; i < std::min(look.pieces.size(), people.Categories().size()); ++i)
        people.Choose(made, people.Categories()[i].category, look.pieces[i]);
    if (character) character->SetLook(made);
}

// What is tried on

void DemoCharacterCreator::Step(const std::string& category, int way) {
    const std::vector<std::string> all = Fitting(category, look.figure);
    std::string& worn = look.pieces.at(IndexOf(category));
    const auto now = int(std::ranges::find(all, worn) - all.begin());
    worn = all[std::size_t(Wrap(now + way, all.size()))];
    Show();
    SetColorPickerObject(category);
}

void DemoCharacterCreator::StepSkin(int way) {
    look.skin = Wrap(look.skin + way, world::People::Get().SkinCount());
    Show();
}

void DemoCharacterCreator::StepEyes(int way) {
    look.eyes = Wrap(look.eyes + way, std::max<std::size_t>(eyesPresets.size(), 1));
    Show();
}

void DemoCharacterCreator::SetColorPickerObject(const std::string& category) {
    chosenCategory = category;
    for (const auto& [name, title] : titles) title->SetLacquer(name == category ? "sun" : "milk");
    if (character) colorPickerControl->SetQuietly(character->GetLook().colors.find(ColorOf(category))->second);
}

void DemoCharacterCreator::SetColor(Color color) {
    look.dyed[ColorOf(chosenCategory)] = color;
    Show();
}

void DemoCharacterCreator::UpdateCharacterView(int index) {
    constexpr struct {
        const char* figure;
        int hat, top, bottom, hairBack, hairFront;
    } views[] = {{"man", 3, 2, 2, 1, 0},
                 {"man", 1, 1, 1, 1, 0},
                 {"man", 3, 1, 2, 1, 0},
                 {"woman", 3, 2, 2, 1, 0},
                 {"woman", 3, 2, 2, 1, 0}};
    const auto& ready = views[Wrap(index, std::size(views))];
    look.figure = ready.figure;
    look.seed = index;
    look.dyed.clear();
    look.pieces.clear();
    const std::map<std::string, int> chosen{{"hat", ready.hat},
                                            {"top", ready.top},
                                            {"bottom", ready.bottom},
                                            {"hair back", ready.hairBack},
                                            {"hair front", ready.hairFront}};
    for (const world::Category& one : world::People::Get().Categories()) {
        const std::vector<std::string> all = Fitting(one.category, look.figure);
        const auto piece = chosen.find(one.category);
        look.pieces.push_back(all[std::size_t(piece == chosen.end() ? 0 : piece->second) % all.size()]);
    }
    Show();
    SetColorPickerObject("top");
}

}  // namespace customers
