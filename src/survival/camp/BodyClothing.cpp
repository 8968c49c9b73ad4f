#include "survival/camp/BodyClothing.h"

#include "engine/animation/Morph.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(BodyClothing)
REGISTER_COMPONENT(Scarecrow)

const BodyClothing::ClothingItem* BodyClothing::PieceFor(ItemReference item) const {
    const auto found = std::find_if(m_Clothing.begin(), m_Clothing.end(),
                                    [&](const ClothingItem& piece) { return piece.Item == item; });
    return found == m_Clothing.end() ? nullptr : &*found;
}

void BodyClothing::ShowClothing(ItemReference item) {
    const ClothingItem* piece = PieceFor(item);
    if (!piece) return;
    std::erase_if(m_ActiveClothes, [&](const ClothingItem* worn) { return worn->Type == piece->Type; });
    m_ActiveClothes.push_back(piece);
    Update();
}

void BodyClothing::HideClothing(ItemReference item) {
    std::erase_if(m_ActiveClothes, [&](const ClothingItem* worn) { return worn->Item == item; });
    Update();
}

void BodyClothing::HideAllClothing() {
    m_ActiveClothes.clear();
    Update();
}

void BodyClothing::Update() {
    const auto isWorn = [&](const ClothingItem& piece) {
        return std::find(m_ActiveClothes.begin(), m_ActiveClothes.end(), &piece) != m_ActiveClothes.end();
    };
    for (const ClothingItem& piece : m_Clothing) {
        piece.Object->SetActive(isWorn(piece));
        for (const auto& part : piece.Hides) part->SetActive(true);
    }
    for (const ClothingItem* piece : m_ActiveClothes)
        for (const auto& part : piece->Hides) part->SetActive(false);
    for (const ClothingItem& wish : m_Clothing)
        for (const std::string& shape : wish.BlendshapesToEnable)
            for (const ClothingItem* piece : m_ActiveClothes)
                if (auto* morph = piece->Object->GetComponent<Morph>())
                    morph->SetWeight(shape, isWorn(wish) ? 1.0f : 0.0f);
}

// The scarecrow

/// What it would like to try on next; null when the character has nothing new for it.
std::shared_ptr<Item> Scarecrow::Next(player::ICharacter& character) const {
    auto* pockets = character.GetModule<Inventory>();
    if (!pockets) return nullptr;
    for (const auto& container : pockets->Containers())
        for (const ItemSlot& slot : container->Slots()) {
            const bool isNew = slot.HasItem() && m_Clothes->PieceFor(slot.GetItem()->Id()) &&
                               std::none_of(worn.begin(), worn.end(), [&](const std::shared_ptr<Item>& one) {
                                   return one->Id() == slot.GetItem()->Id();
                               });
            if (isNew) return slot.GetItem();
        }
    return nullptr;
}

void Scarecrow::SayWhatComes(player::ICharacter& character) {
    const std::shared_ptr<Item> next = Next(character);
    SetHasButton(next || !worn.empty());
    if (next) SetInteractionText(Phrase::Entry("Camp/tryOn", {{"name", next->Info().Title()}}));
    else SetInteractionText(Phrase::Entry("Camp/undress"));
    SetDescriptionText(next || !worn.empty() ? Phrase() : Phrase::Entry("Camp/feelsCold"));
}

void Scarecrow::OnHoverStart(player::ICharacter& character) {
    SayWhatComes(character);
    Interactable::OnHoverStart(character);
}

void Scarecrow::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    auto* pockets = character.GetModule<Inventory>();
    if (!pockets) return;
    if (const std::shared_ptr<Item> next = Next(character)) {
        const ClothingType type = m_Clothes->PieceFor(next->Id())->Type;
        if (!pockets->RemoveItem(*next, ItemContainerFlags::Everything)) return;
        GiveBack(*pockets, [&](const Item& one) { return m_Clothes->PieceFor(one.Id())->Type == type; });
        worn.push_back(next);
        m_Clothes->ShowClothing(next->Id());
    } else {
        GiveBack(*pockets, [](const Item&) { return true; });
    }
    if (!m_Sound.Empty()) Sound::Play(m_Sound);
    SayWhatComes(character);
}

/// What the pockets don't take stays on.
void Scarecrow::GiveBack(Inventory& pockets, const std::function<bool(const Item&)>& which) {
    std::erase_if(worn, [&](const std::shared_ptr<Item>& one) {
        if (!which(*one) || pockets.AddItem(one, ItemContainerFlags::Everything) == 0) return false;
        m_Clothes->HideClothing(one->Id());
        return true;
    });
}

void Scarecrow::LoadMembers(const SaveList& members) {
    members.Read(worn);
    std::erase_if(worn, [this](const std::shared_ptr<Item>& one) { return !one || !m_Clothes->PieceFor(one->Id()); });
    for (const std::shared_ptr<Item>& one : worn) m_Clothes->ShowClothing(one->Id());
}

}  // namespace survival
