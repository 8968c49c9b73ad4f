#pragma once
// Screens. They are data files: a tree of objects, each with an Element that says where it lies, and with what is seen
// and operated there. Theme.h holds the colours and sizes that a screen names.
//
//     { "name": "Close the day?", "Canvas": { "order": 10 },
//       "children": [
//         { "name": "Scrim", "Element": { "anchor": "all" }, "Surface": { "kind": "Scrim", "catchesPointer": true } },
//         { "name": "Panel", "Element": { "size": [420, -1] }, "Surface": { "kind": "Paper" },
//           "Column": { "padding": "panel", "gap": "inset" }, "PanelMotion": {},
//           "children": [
//             { "name": "Title", "Element": {}, "Label": { "text": "@DailyReport/close", "style": "heading" } },
//             { "name": "Buttons", "Element": {}, "Row": { "gap": "gap" },
//               "children": [
//                 { "name": "Wait", "Element": { "grow": 1 }, "Button": { "text": "@DailyReport/wait",
//                     "onClick": "/Close the day?/Panel:PanelMotion.Close" } },
//                 { "name": "Close", "Element": { "grow": 1 }, "Button": { "text": "@DailyReport/closeNow",
//                     "lacquer": "sun", "onClick": "/Shop:DayClock.EndDay" } } ] } ] } ] }

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ColorPicker.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Element.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PanelMotion.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ProgressRing.h"
#include "engine/ui/RarityTag.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Surface.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Theme.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiImage.h"
