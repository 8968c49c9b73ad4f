/*
 * Holds a player's settings as one JSON object in memory and stores it in the user's folder. Every
 * access goes through `Store::Get`, which first changes files if the folder has changed. Setters
 * only mark a change; `Save` hands a finished text to `Background`, and the store's end writes
 * whatever is still open or has failed.
 */
#include "engine/storage/KeyValues.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"

#include <nlohmann/json.hpp>

#include <thread>
#include <utility>

namespace engine {
namespace {

using Json = nlohmann::json;

/// The values of the folder that is the player's at the moment.
class Store {
public:
    static Json& Values() { return Get().values; }
    static Store& Get() {
        static Store store;
        // On the first call `file` is empty, so this also does the first reading. Later, the old
        // folder's changes are written before the new values replace them.
        if (const auto current = UserFolder() / "settings.json"; current != store.file) {
            store.Write();
            store.Read(current);
        }
        return store;
    }
    ~Store() { Write(); }

    void WriteSoon() {
        if (!std::exchange(changed, false)) return;
        // The text is made here and the path copied, so the background work doesn't touch values
        // that the game may be changing.
        writing = Background::Run([file = file, text = ToText()] { WriteFile(file, text); });
    }
    // Waits for a running write first, so that two don't meet in the same file and its failure is
    // known. A failed write is repeated even if nothing has changed since.
    void Write() {
        while (writing && !writing->IsDone()) std::this_thread::yield();
        const bool again = writing && writing->Failed();
        writing = nullptr;
        if (!std::exchange(changed, false) && !again) return;
        try {
            WriteFile(file, ToText());
        } catch (const FileError& e) {
            LogError("Settings are not stored. ", e.what());
        }
    }

    KeyValues::Trouble TakeTrouble() {
        if (std::exchange(wasDamaged, false)) return KeyValues::Trouble::Damaged;
        // `toldFailure` is not reset, so later failures are not reported here again.
        const bool fails = !toldFailure && writing && writing->IsDone() && writing->Failed();
        if (!fails) return KeyValues::Trouble::None;
        toldFailure = true;
        LogError("Settings are not stored. ", writing->Failure());
        return KeyValues::Trouble::NotStored;
    }

    bool changed = false;

private:
    // Text that isn't valid UTF-8 gets replacement characters; by default the library would throw.
    std::string ToText() const { return values.dump(4, ' ', false, Json::error_handler_t::replace) + "\n"; }

    void Read(const std::filesystem::path& from) {
        file = from;
        values = Json::object();
        changed = false;
        std::error_code missing;
        if (!std::filesystem::exists(file, missing)) return;
        try {
            // Parsed into a local, so that after a failure `values` is still the empty object.
            Json read = Json::parse(ReadText(file));
            if (!read.is_object()) throw FileError("it holds no values by name");
            values = std::move(read);
        } catch (const std::exception& e) {
            wasDamaged = true;
            const auto kept = file.string() + ".damaged";
            std::error_code lost;
            // Moved aside because the next write would otherwise replace the damaged file. The
            // error code keeps a failed rename from throwing; it goes into the warning.
            std::filesystem::rename(file, kept, lost);
            LogWarning("The settings can't be read and start afresh. ", e.what(), ". The old file ",
                       lost ? "can't be kept: " + lost.message() : "is kept as " + kept);
        }
    }

    std::filesystem::path file;
    Json values;
    std::shared_ptr<Background::Task> writing;
    bool wasDamaged = false, toldFailure = false;
};

template <class T>
void Set(std::string_view key, const T& value) {
    Store& store = Store::Get();
    Json& kept = store.Values()[std::string(key)];
    // The library holds 1 and 1.0 to be equal, so the kinds are compared too. Otherwise `SetFloat`
    // over a stored 1 would be lost and `GetFloat` would still give the fallback. A new key starts
    // as null and so counts as changed.
    if (Json next = value; kept != next || kept.type() != next.type()) {
        kept = std::move(next);
        store.changed = true;
    }
}

// The pointer holds only until the values change or another folder is read.
const Json* Find(std::string_view key) {
    const Json& values = Store::Values();
    const auto found = values.find(key);
    return found == values.end() ? nullptr : &*found;
}

}  // namespace

bool KeyValues::Has(std::string_view key) { return Find(key) != nullptr; }

int KeyValues::GetInt(std::string_view key, int fallback) {
    const Json* found = Find(key);
    if (!found || !found->is_number_integer()) return fallback;
    const auto value = found->get<std::int64_t>();
    // A stored 3000000000 doesn't fit an int and gives the fallback, not a cut-off number.
    return std::in_range<int>(value) ? static_cast<int>(value) : fallback;
}

float KeyValues::GetFloat(std::string_view key, float fallback) {
    const Json* found = Find(key);
    // A whole 2 in the file gives the fallback. `SetFloat` with 2 is written as 2.0 and so comes
    // back as a fraction.
    return found && found->is_number_float() ? found->get<float>() : fallback;
}

std::string KeyValues::GetText(std::string_view key, std::string_view fallback) {
    const Json* found = Find(key);
    return found && found->is_string() ? found->get<std::string>() : std::string(fallback);
}

void KeyValues::SetInt(std::string_view key, int value) { Set(key, value); }
void KeyValues::SetFloat(std::string_view key, float value) { Set(key, value); }
void KeyValues::SetText(std::string_view key, std::string_view value) { Set(key, value); }

void KeyValues::Remove(std::string_view key) {
    Store& store = Store::Get();
    if (store.Values().erase(std::string(key)) > 0) store.changed = true;
}

void KeyValues::RemoveAll() {
    Store& store = Store::Get();
    // Has to look before the clearing; emptying an empty store is no change.
    store.changed = store.changed || !store.Values().empty();
    store.Values().clear();
}

void KeyValues::Save() { Store::Get().WriteSoon(); }
KeyValues::Trouble KeyValues::TakeTrouble() { return Store::Get().TakeTrouble(); }

}  // namespace engine
