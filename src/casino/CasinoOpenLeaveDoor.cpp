#include "casino/CasinoOpenLeaveDoor.h"

#include "core/GAFerrow.h"
#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "player/Player.h"
#include "ui/KordavelRunner.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CasinoOpenLeaveDoor)

void CasinoOpenLeaveDoor::WhenTriggerEntered(Collider& other) {
    if (!other.GetComponentInParent<player::Player>() || std::exchange(playerIn, true)) return;
    core::GAFerrow::SendEvent("CasinoEnter");
    // The same bed twice, from its start and from its middle: that makes it wide.
    for (std::size_t i = 0; i < ambianceCasino.size(); ++i) {
        if (ambianceCasino[i]->IsPlaying()) continue;
        ambianceCasino[i]->Play();
        ambianceCasino[i]->SetPosition(ambianceCasino[i]->clip.Length() * float(i) / float(ambianceCasino.size()));
    }
}

void CasinoOpenLeaveDoor::WhenTriggerLeft(Collider& other) {
    if (other.GetComponentInParent<player::Player>()) playerIn = false;
}

void CasinoOpenLeaveDoor::EachFrame() {
    if (!playerIn && volume == 0) return;
    const ui::KordavelRunner* settings = ui::KordavelRunner::Instance();
    volume = MoveTowards(volume, playerIn ? 1.0f : 0.0f, Time::delta / 0.5f);
    for (const Ref<AudioSource>& side : ambianceCasino) {
        side->volume = volume * (settings ? settings->appliedSettings.ambientVolume : 1);
        if (volume == 0) side->Stop();
    }
}

}  // namespace casino
