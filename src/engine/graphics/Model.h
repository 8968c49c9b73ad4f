#pragma once

#include "engine/animation/Animated.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Shapes.h"
#include "engine/object/Component.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// Draws a shape at the place of its object:
///
///     "Model": { "shape": "shop/roller_gate", "materials": { "shutter": "lacquer" }, "baked": true }
///
/// What stands still is merged with its neighbours, so that thousands of models cost a few draw calls; one that moves
/// is drawn by itself until it rests again. There is nothing to do for that.
class Model : public Component, public ColorAnimated {
public:
    /// By the name that Shapes knows.
    void SetShape(std::string name);
    const std::string& Shape() const { return shape.name; }
    /// A mesh made at run time. Don't change it afterwards: hand over a new one.
    void SetMesh(std::shared_ptr<const Mesh> newMesh);
    /// Null when there is none.
    std::shared_ptr<const Mesh> GetMesh(Detail detail = Detail::Near) const;

    Bounds LocalBounds() const;
    Bounds WorldBounds() const;

    // Each part of a shape is a slot, named after its material. Slots are counted and found by name, or by a word in
    // it.
    int SlotCount() const;
    int FindSlot(std::string_view word) const;  // -1 when there is none
    std::string SlotName(int slot) const;
    Material& GetMaterial(int slot) const;           // the one it wears now
    void SetMaterial(int slot, Material* material);  // null: the shape's own
    /// A copy that belongs to this object alone, made at the first call, to be changed freely.
    Material& OwnMaterial(int slot);
    Material& OwnMaterial(std::string_view word) { return OwnMaterial(FindSlot(word)); }
    /// Everything in one material: holograms, previews. Null: as before.
    void CoverWith(Material* material);
    /// What the slots wear, to put it back later.
    std::vector<Ref<Material>> Materials() const;
    void SetMaterials(const std::vector<Ref<Material>>& materials);

    /// Multiplied with everything; opacity below 1 makes the whole thing transparent.
    void SetColor(Color value);
    Color GetColor() const { return color; }
    Color AnimatedColor() const override { return color; }
    void SetAnimatedColor(Color value) override { SetColor(value); }

    /// A line of one colour round the object, `width` pixels wide in a picture 720 high. Width 0: none.
    void SetOutline(Color color, float width);
    float OutlineWidth() const { return outlineWidth; }
    bool CastsShadow() const { return castsShadow; }

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class Scenery;  // which draws it
    void Changed();
    Material& Wear(const std::string& slot) const;
    Material& MakeOwn(const std::string& slot, const Material& like);

    ShapeName shape;
    std::map<std::string, Ref<Material>> materials;  // by slot
    Color color;
    /// Light worked out for each corner. For rooms and furniture; small and moving things take one value for all.
    bool baked = false;
    bool castsShadow = true;
    /// Too small to be missed from afar: left out where others are drawn in their simpler version.
    bool onlyNear = false;
    Color outlineColor;
    float outlineWidth = 0;

    std::shared_ptr<const Mesh> made;  // at run time; none: the shape's
    std::vector<std::unique_ptr<Material>> own;
    Ref<Material> cover;
    int entry = -1;  // in Scenery

    BOOST_DESCRIBE_CLASS(Model, (Component), (SetShape, SetColor, SetOutline), (),
                         (shape, materials, color, baked, castsShadow, onlyNear, outlineColor, outlineWidth, made))
};

}  // namespace engine
