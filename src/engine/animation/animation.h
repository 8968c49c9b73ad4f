#pragma once
// Things that move by themselves.
//
//   a lid or door that opens and closes      ClipPlayer.h plays a clip forwards and backwards
//   a machine with several states            Animator.h, by a StateMachine.h that data describes
//   a figure of parts on a skeleton          Figure.h; its Animator plays the motions of Motion.h
//
// A door in a few lines of data:
//
//     // data/assets/doors.json
//     { "AnimationClip": {
//         "door_open":   { "tracks": { "Leaf.rotation": [0, 95, 0] } },
//         "door_closed": { "tracks": { "Leaf.rotation": [0, 0, 0] } } },
//       "StateMachine": { "door": {
//         "parameters": { "open": false },
//         "layers": [ { "states": [
//           { "name": "Closed", "clip": "door_closed", "next": [ { "state": "Open", "when": "open", "fade": 0.6 } ] },
//           { "name": "Open", "clip": "door_open", "next": [ { "state": "Closed", "when": "!open", "fade": 0.4 } ] }
//         ] } ] } } }
//
//     // in a template
//     { "name": "Door", "Animator": { "machine": "door" }, "children": [ { "name": "Leaf", ... } ] }
//
//     door->GetComponent<Animator>()->SetBool("open", true);
//
// One that moves a single object once is a tween's business, not an animator's.

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Figure.h"
#include "engine/animation/Morph.h"
#include "engine/animation/StateMachine.h"
