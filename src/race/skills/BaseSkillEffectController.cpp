#include "race/skills/BaseSkillEffectController.h"

#include "engine/data/describe.h"
#include "engine/graphics/Line.h"
#include "engine/graphics/Particles.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "race/skills/BaseSkillController.h"
#include "race/table/SkillManager.h"

namespace race {

using namespace engine;

void BaseSkillEffectController::Begin(CarController& newUser, BaseSkillController& newController) {
    user = &newUser;
    controller = &newController;
    SkillManager& manager = *SkillManager::Instance();
    skillObjectID = manager.SkillObjectID++;
    manager.SkillObjectList.emplace_back(this);
    if (rendererSkill) rendererSkill->SetOutline(CarController::SideColor(Owner().isPlayerCar), 3);
    Init();
    if (!sound.Empty()) Sound::PlayAt(sound, GetTransform().Position());
}

const core::BaseSkillDataSO& BaseSkillEffectController::Data() const { return controller->SkillData(); }

void BaseSkillEffectController::InvulnerableChecker(CarController& car) {
    if (car.invulnerability) InvulnerableEffect(car);
    else SkillEffect(car);
}

void BaseSkillEffectController::TakeOver(CarController& car) {
    if (car.ActiveSkillID != -1) car.baseSkillController->QuickRemoveSkill(car, car.ActiveSkillID);
    effectUsed = true;
    held = &car;
}

void BaseSkillEffectController::SkillEffect(CarController& car) {
    TakeOver(car);
    car.SetActiveSkill(*controller, skillObjectID);
    RemoveSkillWithDuration(car);
}

void BaseSkillEffectController::RemoveSkillWithDuration(CarController& car) { StartRoutine(WaitForEnd(&car)); }

Routine BaseSkillEffectController::WaitForEnd(Ref<CarController> car) {
    co_await Seconds(Data().SkillDuration);
    if (car) RemoveSkillEffect(*car);
}

void BaseSkillEffectController::RemoveSkillEffect(CarController& car) {
    held = nullptr;
    Restore(car, false);
    car.ClearActiveSkill();
    Leave();
}

void BaseSkillEffectController::QuickRemoveSkillEffect(CarController& car) {
    held = nullptr;
    Restore(car, true);
    World::Get().DestroyNow(&Object());
}

void BaseSkillEffectController::Restore(CarController& car, bool atOnce) {
    car.SetPace(1);
    car.SetStunned(false);
    if (!atOnce) return;
    for (Transform* part : {car.carModelPivotTransform.Get(), car.carModelTransform.Get()}) {
        Tweens::Stop(*part);
        part->SetLocalPosition(Vec3(0));
        part->SetLocalRotation(noTurn);
    }
    car.carModelTransform->SetLocalScale(car.modelSize);  // it may have been growing after a teleport
}

void BaseSkillEffectController::HangOn(CarController& car) {
    GetTransform().SetParent(car.carModelPivotTransform, false);
    GetTransform().SetLocalPosition(Vec3(0));
    GetTransform().SetLocalRotation(noTurn);
    PlayParticles();
}

void BaseSkillEffectController::PlayParticles() {
    for (Particles* particles : GetComponentsInChildren<Particles>()) {
        particles->Clear();
        particles->Play();
    }
}

void BaseSkillEffectController::Disarm() {
    for (Collider* collider : GetComponents<Collider>()) collider->SetEnabled(false);
}

void BaseSkillEffectController::Leave() {
    StopAllRoutines();
    Disarm();
    std::erase(SkillManager::Instance()->SkillObjectList, this);
    for (Particles* particles : GetComponentsInChildren<Particles>()) particles->Stop();
    for (Trail* trail : GetComponentsInChildren<Trail>()) trail->drawing = false;
    Tween::Scale(GetTransform(), 0.01f, 0.2f).SetEase(Ease::InQuad);
    Destroy(&Object(), 0.6f);
}

void BaseSkillEffectController::WhenDestroyed() {
    if (held) {
        Restore(*held, true);
        held->ClearActiveSkill();
    }
    if (SkillManager* manager = SkillManager::Instance()) std::erase(manager->SkillObjectList, this);
}

}  // namespace race
