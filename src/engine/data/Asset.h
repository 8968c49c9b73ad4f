#pragma once

#include "engine/object/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Data that many objects share: a product, a car, a colour set. One file in data/assets holds any number of them:
///
///     // data/assets/catalogue/cars/cars.json
///     { "CarDataSO": { "101": { "originalSpeed": 59, "handlingValue": 48 }, "102": { ... } } }
///
/// The id is the file's folder and the name: "catalogue/cars/101". References may leave the folder out.
class Asset : public Referable {
public:
    const std::string& Id() const { return id; }
    std::string Name() const { return id.substr(id.rfind('/') + 1); }
    std::string Folder() const { return id.substr(0, id.find_last_of('/') == std::string::npos ? 0 : id.rfind('/')); }

protected:
    virtual void WhenLoaded() {}  // all assets have their fields by then

private:
    friend class Assets;
    friend class TemplateStore;
    std::string id;

    BOOST_DESCRIBE_CLASS(Asset, (), (), (), ())
};

/// All assets, read from data/assets at the first question.
class Assets {
public:
    /// By id, or by name where it is the only one of that class. Null when there is none.
    template <class T>
    static T* Find(std::string_view id) {
        return dynamic_cast<T*>(Find(id, [](const Referable& r) { return dynamic_cast<const T*>(&r) != nullptr; }));
    }
    static Asset* Find(std::string_view id, bool (*fits)(const Referable&));

    /// In the order of the files' names and then as written; of one folder and what is below it, or of all.
    template <class T>
    static std::vector<T*> All(std::string_view folder = {}) {
        std::vector<T*> found;
        for (Asset* asset : In(folder))
            if (T* match = dynamic_cast<T*>(asset)) found.push_back(match);
        return found;
    }

    /// A copy of its own, kept until the program ends or Forget.
    template <class T>
    static T& Copy(const T& original) {
        return static_cast<T&>(CopyAsset(original));
    }
    static void Forget(Asset& copy);

    /// Drops everything; the next question reads the files again.
    static void Clear();

private:
    static std::vector<Asset*> In(std::string_view folder);
    static Asset& CopyAsset(const Asset& original);
    static void Load();
};

}  // namespace engine
