#include "engine/storage/SharedText.h"

#include "engine/storage/SaveList.h"

#include <mutex>

namespace engine {

struct SharedText::Content {
    std::string text;
    std::function<std::string()> make;
    std::once_flag made;
};

SharedText::SharedText(std::string text) {
    if (text.empty()) return;
    content = std::make_shared<Content>();
    content->text = std::move(text);
}

SharedText SharedText::Later(std::function<std::string()> make) {
    SharedText later;
    later.content = std::make_shared<Content>();
    later.content->make = std::move(make);
    return later;
}

const std::string& SharedText::Get() const {
    static const std::string nothing;
    if (!content) return nothing;
    std::call_once(content->made, [this] {
        if (!content->make) return;
        content->text = content->make();
        content->make = nullptr;  // with all that it holds
    });
    return content->text;
}

void WriteSaved(SaveWriter& out, const SharedText& value) { out.Text(value.Get()); }
void ReadSaved(SaveReader& in, SharedText& value) { value = std::string(in.Text()); }

}  // namespace engine
