#pragma once

#include "engine/time/Routine.h"
#include "workshop/StickersUI.h"

#include <filesystem>

namespace workshop {

/// The stickers that the player brought along, as files, or made of a painted car. They are kept for all games, one
/// picture each in the folder Paints/Stickers of the player.
class SpecialStickersUI : public StickerSheet {
public:
    // At most, and how large one may be.
    static constexpr std::size_t mostStickers = 100, mostOfCars = 20;
    static constexpr std::uintmax_t mostBytes = 4'000'000;

    void ImportImage();
    /// Keeps a file as a sticker, unless there are too many, or it is too large or no picture: then it says so.
    engine::Routine OnFilesSelected(std::filesystem::path file);
    void ConverCarIconToSticker();
    static std::filesystem::path FolderPath();

protected:
    void WhenEnabled() override;

private:
    engine::Routine Import();
    engine::Routine LoadStickers();
    void AddNewImportedSticker(std::shared_ptr<const engine::Picture> picture);
    static engine::Routine Keep(std::filesystem::path file, std::shared_ptr<const engine::Picture> picture);
    void Show(const std::filesystem::path& file, std::shared_ptr<const engine::Picture> picture);
    void RemoveButtonClick(StickerTemplate& one, const std::filesystem::path& file);

    engine::RoutineRef loading;
    bool loaded = false;
    engine::Ref<engine::SceneObject> convertCarIconToStickerButton;

    BOOST_DESCRIBE_CLASS(SpecialStickersUI, (StickerSheet), (ImportImage, ConverCarIconToSticker), (),
                         (convertCarIconToStickerButton))
};

}  // namespace workshop
