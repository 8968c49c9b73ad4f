#pragma once

#include "engine/graphics/Material.h"
#include "engine/object/Component.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// Draws a shape at the place of its object:
///
///     "Model": { "shape": "shop/bin", "materials": { "Lid": "lacquer_red" }, "baked": true }
///
/// What stands still is merged with its neighbours, so that thousands of models cost a few draw calls; one that moves
/// is drawn by itself until it rests again. There is nothing to do for that.
class Model : public Component {
public:
    /// By the name that Shapes knows.
    void SetShape(std::string name);
    const std::string& Shape() const { return shape; }
    /// A mesh made at run time. Don't change it afterwards: hand over a new one.
    void SetMesh(std::shared_ptr<const Mesh> newMesh);
    const std::shared_ptr<const Mesh>& GetMesh() const;  // the near version; null when there is none

    Bounds LocalBounds() const;
    Bounds WorldBounds() const;

    // Each part of a shape is a slot, named after its material. Slots are counted and found by name, or by a word in
    // it.
    int SlotCount() const;
    int FindSlot(std::string_view word) const;  // -1 when there is none
    const std::string& SlotName(int slot) const;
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
    void SetTint(Color color);
    Color Tint() const { return tint; }

    /// A line of one colour round the object, `width` pixels wide in a picture 720 high. Width 0: none.
    void SetOutline(Color color, float width);
    float OutlineWidth() const { return outlineWidth; }

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class Renderer;
    friend class ModelTable;  // the renderer's
    void Changed();

    std::string shape;
    std::map<std::string, Ref<Material>> materials;  // by slot
    Color tint;
    /// Light worked out for each corner. For rooms and furniture; small and moving things take one value for all.
    bool baked = false;
    bool castsShadow = true;
    /// Not drawn from farther away, in metres. 0: always drawn.
    float farthest = 0;
    Color outlineColor;
    float outlineWidth = 0;

    mutable std::shared_ptr<const Mesh> mesh;
    std::vector<std::unique_ptr<Material>> own;
    Ref<Material> cover;
    int entry = -1;  // in the renderer's table

    BOOST_DESCRIBE_CLASS(Model, (Component), (SetShape, SetTint, SetOutline), (),
                         (shape, materials, tint, baked, castsShadow, farthest, outlineColor, outlineWidth))
};

}  // namespace engine
