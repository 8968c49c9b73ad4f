#include "engine/data/Template.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/ObjectLoader.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <set>

namespace engine {

REGISTER_ASSET(Template)

class TemplateStore {
public:
    static TemplateStore& Get() {
        static TemplateStore& store = *new TemplateStore;
        return store;
    }

    void Load() {
        if (loaded) return;
        loaded = true;
        for (const std::string& name : JsonFilesIn(DataFolder() / "templates")) {
            const std::string file = "templates/" + name + ".json";
            DataReader reader(file);
            try {
                Json& content = *(files[file] = std::make_unique<Json>(ReadJson(DataFolder() / file)));
                if (content.contains("templates"))
                    for (const auto& [entry, one] : content["templates"].items())
                        Add(name.substr(0, name.rfind('/') == std::string::npos ? 0 : name.rfind('/') + 1) + entry,
                            file, entry, one, reader);
                else Add(name, file, "", content, reader);
            } catch (const std::exception& e) {
                reader.Problem(e.what());
            }
        }
    }

    void Add(const std::string& id, const std::string& file, const std::string& entry, const Json& one,
             DataReader& reader) {
        if (id.ends_with('#')) {
            numbered[id] = {file, one.dump()};
            return;
        }
        auto made = std::make_unique<Template>();
        made->id = id;
        made->file = file;
        made->entry = entry;
        if (one.contains("number")) {
            ReadData(one["number"], made->number, reader);
        } else {
            std::uint32_t hash = 2166136261u;  // FNV-1a, so that the number stays the same in every build
            for (const char c : id) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
            made->number = static_cast<int>(hash & 0x7FFFFFFFu);
        }
        for (const Template* other : all) {
            if (other->id == id) reader.Problem("the id '" + id + "' is used twice");
            if (other->number == made->number)
                reader.Problem("'" + id + "' has the same number as '" + other->id + "'");
        }
        all.push_back(made.get());
        owned.push_back(std::move(made));
    }

    /// The template of this id out of one whose name has a # for the number.
    Template* MakeNumbered(std::string_view id) {
        const std::size_t first = id.find_last_not_of("0123456789") + 1;
        if (first == id.size()) return nullptr;
        const auto form = numbered.find(std::string(id.substr(0, first)) + "#");
        if (form == numbered.end()) return nullptr;
        const std::string file = form->second.file + " " + std::string(id);
        std::string text = form->second.content;
        for (std::size_t at = 0; (at = text.find('#', at)) != std::string::npos;) text.replace(at, 1, id.substr(first));
        DataReader reader(file);
        Add(std::string(id), file, "", *(files[file] = std::make_unique<Json>(Json::parse(text))), reader);
        return all.back();
    }

    const Json& Content(const Template& pattern) {
        const Json& file = *files.at(pattern.file);
        return pattern.entry.empty() ? file : file["templates"][pattern.entry];
    }

    bool loaded = false;
    std::vector<std::unique_ptr<Template>> owned;
    std::vector<Template*> all;
    std::unordered_map<std::string, std::unique_ptr<Json>> files;
    struct Numbered {
        std::string file, content;
    };
    std::unordered_map<std::string, Numbered> numbered;  // by id, which ends with #
};

const std::vector<Template*>& Template::All() {
    TemplateStore::Get().Load();
    return TemplateStore::Get().all;
}

Template* Template::Find(std::string_view id) {
    for (Template* pattern : All())
        if (pattern->Id() == id) return pattern;
    return TemplateStore::Get().MakeNumbered(id);
}

Template* Template::Find(int number) {
    for (Template* pattern : All())
        if (pattern->number == number) return pattern;
    return nullptr;
}

SceneObject& Template::Original() const {
    if (original) return *original;
    static std::vector<const Template*> inWork;
    if (std::find(inWork.begin(), inWork.end(), this) != inWork.end())
        throw std::logic_error("the template '" + Id() + "' contains itself");
    const World::Building asleep;
    ObjectLoader loader;
    inWork.push_back(this);
    SceneObject* made = nullptr;
    try {
        made = loader.Make(TemplateStore::Get().Content(*this), file, nullptr, true);
    } catch (const std::exception& e) {
        DataReader(file).Problem(e.what());
    }
    inWork.pop_back();
    if (!made) made = &World::Get().CreateTemplate(Name());
    made->templateId = Id();
    original = made;  // before its fields are read: they may lead back here
    loader.Fill();
    return *made;
}

std::string Template::Picture() const {
    std::set<const Template*> seen;  // a faulty one may begin with itself
    for (const Template* at = this; at && seen.insert(at).second;) {
        const Json& content = TemplateStore::Get().Content(*at);
        if (const auto model = content.find("Model"); model != content.end() && model->contains("shape"))
            return "shape:" + model->at("shape").get<std::string>();
        at = content.contains("template") ? Find(content["template"].get<std::string>()) : nullptr;
    }
    return "";
}

void Template::Clear() { TemplateStore::Get() = {}; }

}  // namespace engine
