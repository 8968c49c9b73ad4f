#pragma once
// What one sees of the world. docs/drawing.md has it task by task, and says how a frame comes about.
//
//   Model.h          shows a shape (Shapes.h) in materials (Material.h)
//   LiveModel.h      triangles that are new in each frame; ready ones: Particles.h, Line.h with trails, Sprite.h
//   Light.h          time of day, rooms and lamps
//   Camera.h         eyes, and places that they go to; ScreenEffects.h lies over their picture
//   Image.h          what surfaces wear, made of a Picture.h, which a Painter.h paints on
//   Window.h         and GraphicsSettings.h: what the player can set
//
// Everything else is the renderer's own; Renderer.h is where it begins.

#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Line.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Particles.h"
#include "engine/graphics/ScreenEffects.h"
#include "engine/graphics/Sprite.h"
