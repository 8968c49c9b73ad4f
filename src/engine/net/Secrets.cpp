#include "engine/net/Secrets.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/storage/UserFiles.h"

#include <libsecret/secret.h>
#include <nlohmann/json.hpp>

#include <cstdlib>

namespace engine {
namespace {

using Json = nlohmann::json;

/// How the keyring finds them again: by their name, among those of this game.
const SecretSchema schema = {"org.scalestreet.Secret", SECRET_SCHEMA_NONE, {{"name", SECRET_SCHEMA_ATTRIBUTE_STRING}}};

/// Tests, and whoever plays from a folder of their own, have their secrets there.
bool HasKeyring() { return !IsUserFolderNamed() && std::getenv("DBUS_SESSION_BUS_ADDRESS"); }

/// Frees the error and tells whether there was one.
bool Failed(GError* error) {
    if (error) g_error_free(error);
    return error != nullptr;
}

std::filesystem::path File() { return UserFolder() / "secrets.json"; }

Json ReadFile() {
    std::error_code missing;
    if (!std::filesystem::exists(File(), missing)) return Json::object();
    try {
        if (Json all = Json::parse(ReadText(File()), nullptr, false); all.is_object()) return all;
        LogWarning(File().string(), " is damaged; the secrets in it are lost.");
    } catch (const FileError& e) {
        LogWarning(e.what());
    }
    return Json::object();
}

bool WriteFile(const Json& all) {
    try {
        WriteFile(File(), all.dump(), FileAccess::OnlyUser);
        return true;
    } catch (const std::exception& e) {
        LogError("A secret could not be stored. ", e.what());
        return false;
    }
}

}  // namespace

std::string Secrets::Get(std::string_view name) {
    const std::string key(name);
    if (HasKeyring()) {
        GError* error = nullptr;
        gchar* found = secret_password_lookup_sync(&schema, nullptr, &error, "name", key.c_str(), nullptr);
        const std::string secret = found ? found : "";
        secret_password_free(found);
        if (!Failed(error) && !secret.empty()) return secret;
    }
    const Json all = ReadFile();
    return all.contains(key) && all[key].is_string() ? all[key].get<std::string>() : "";
}

bool Secrets::Set(std::string_view name, std::string_view secret) {
    const std::string key(name), value(secret);
    if (HasKeyring()) {
        GError* error = nullptr;
        secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, ("Scale Street: " + key).c_str(), value.c_str(),
                                   nullptr, &error, "name", key.c_str(), nullptr);
        if (!Failed(error)) return true;
    }
    Json all = ReadFile();
    all[key] = value;
    return WriteFile(all);
}

void Secrets::Remove(std::string_view name) {
    const std::string key(name);
    if (HasKeyring()) {
        GError* error = nullptr;
        secret_password_clear_sync(&schema, nullptr, &error, "name", key.c_str(), nullptr);
        Failed(error);
    }
    if (Json all = ReadFile(); all.erase(key) > 0) WriteFile(all);
}

}  // namespace engine
