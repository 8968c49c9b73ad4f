#pragma once

#include "workshop/PaintTools.h"

namespace workshop {

/// Lets the player write on things in a font of their own. It isn't kept.
class ImportResetFontController : public engine::Component {
public:
    static constexpr std::uintmax_t mostBytes = 5'000'000;

    void ImportFont();
    void ResetFont();
    /// Says so when the file is too large or no font; then the letters stay as they are.
    void Load(const std::filesystem::path& file);

private:
    engine::Routine Import();

    engine::Ref<PaintTools> text;  // that writes in it
    engine::Ref<engine::Label> fontName;
    std::string startFont;  // the name of the game's own

    BOOST_DESCRIBE_CLASS(ImportResetFontController, (engine::Component), (ImportFont, ResetFont), (),
                         (text, fontName, startFont))
};

}  // namespace workshop
