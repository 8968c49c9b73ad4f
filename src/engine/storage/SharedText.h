#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

/// A long text that never changes, such as a picture in a saved game. Copies share it, and a save only refers to it: it
/// is copied, and made if it has to be, on the thread that writes the file.
///
///     paint = SharedText::Later([picture] { return ToBase64(picture->EncodePng()); });
class SharedText {
public:
    SharedText() = default;  // empty
    SharedText(std::string text);
    /// `make` is called once, by whoever reads the text first, on any thread. It may touch nothing that the game uses.
    static SharedText Later(std::function<std::string()> make);

    bool Empty() const { return !content; }  // without making it
    const std::string& Get() const;

    bool operator==(const SharedText& other) const { return content == other.content || Get() == other.Get(); }

private:
    struct Content;
    std::shared_ptr<Content> content;
};

void WriteSaved(class SaveWriter& out, const SharedText& value);  // like any text
void ReadSaved(class SaveReader& in, SharedText& value);

}  // namespace engine
