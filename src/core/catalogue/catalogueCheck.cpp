// What the data check asks of the catalogue: the game looks everything up by number or name, and never expects an empty
// list.

#include "cars/ToyCars.h"
#include "core/catalogue/AudioDataSO.h"
#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/BasePaintSlotScriptableObject.h"
#include "core/catalogue/BaseProductsScriptableObjects.h"
#include "core/catalogue/BaseSkillDataSO.h"
#include "core/catalogue/BrandsData.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/FurnitureData.h"
#include "core/catalogue/MusicDataScriptableObject.h"
#include "core/catalogue/PaintData.h"
#include "core/catalogue/TrackDataSO.h"
#include "core/catalogue/WorkerData.h"
#include "core/saves/PrefabDatabase.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"
#include "engine/data/values.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Shapes.h"
#include "engine/ui/Theme.h"

#include <boost/describe/enum_to_string.hpp>

#include <map>
#include <set>

namespace core {
namespace {

using engine::Asset;
using engine::Assets;
using engine::Text;

/// Takes note of faults of one asset.
class Check {
public:
    // The asset's id goes into the reader's title, so that each fault noted through it can be
    // traced to its asset.
    explicit Check(const Asset& asset) : reader("assets, " + asset.Id()) {}

    // Checking goes on after a fault, so one run can report several for the same asset. Callers
    // must therefore still guard against null after a failed test.
    void That(bool isTrue, const std::string& fault) {
        if (!isTrue) reader.Problem(fault);
    }
    void Picture(const std::string& name) {
        const auto rest = [&](std::string_view prefix) {
            // Gives what follows the prefix, or an empty string when the name doesn't start with
            // it. An empty result leaves the answer of IsPainted standing below.
            return name.starts_with(prefix) ? name.substr(prefix.size()) : std::string();
        };
        // A name without a known prefix must be a painted image. With a prefix the matching lookup
        // replaces that answer: "prints:flame" needs the file prints/flame.json in the data
        // folder, and "icon:flame" needs the theme entry "icons.flame".
        bool exists = engine::Image::IsPainted(name);
        if (const std::string icon = rest("icon:"); !icon.empty()) exists = engine::Theme::Has("icons." + icon);
        if (const std::string shape = rest("shape:"); !shape.empty()) exists = engine::Shapes::Exists(shape);
        if (const std::string print = rest("prints:"); !print.empty())
            exists = std::filesystem::exists(engine::DataFolder() / "prints" / (print + ".json"));
        That(exists, name.empty() ? "has no picture" : "there is no picture '" + name + "'");
    }
    void Name(const engine::TextEntry& name) {
        That(engine::Texts::Has(name.table, name.key),
             "has no name: there is no text '" + name.table + "/" + name.key + "'");
    }
    /// Nothing else may have the same value.
    template <class Key>
    void Unique(std::map<Key, std::string>& taken, const Key& key, const char* what, const Asset& asset) {
        // try_emplace keeps the first owner of a key. The second asset with the same key is the
        // one reported, and the message names the first.
        const auto [known, isNew] = taken.try_emplace(key, asset.Id());
        That(isNew, Text("has the ", what, " ", key, " of '", known->second, "'"));
    }

private:
    engine::DataReader reader;
};

using Numbers = std::map<int, std::string>;
using Names = std::map<std::string, std::string>;

// Tests only what the kind of box calls for; a product that is no surprise box passes through
// without a fault. A mega box has to meet both of the first two conditions.
void CheckBox(Check& check, const ProductData& box) {
    if (box.productType == ProductType::MegaSupriseBox)
        check.That(box.megaProductBoxProductBoxData, "a mega box needs the boxes that are in it");
    if (box.productType == ProductType::CarSupriseBox || box.productType == ProductType::MegaSupriseBox) {
        check.That(!box.productsOwnedList.empty(), "nothing comes out of it");
        for (const auto& car : box.productsOwnedList)
            check.That(car && car->productData.carDataSO, "holds what is no car");
    }
    if (box.productType != ProductType::SkillSupriseBox) return;
    // Gathers the levels found for each skill. Being sets, they ignore a card that is listed
    // twice.
    std::map<SkillType, std::set<int>> levels;
    // Unset cards and cards without skill data are left out here, so a box holding nothing else
    // ends up with no levels and is reported as empty.
    for (const auto& card : box.skillList)
        if (card && card->productData.skillDataSO)
            levels[card->productData.skillDataSO->skillType].insert(card->productData.skillDataSO->SkillLevel);
    check.That(!levels.empty(), "nothing comes out of it");
    // The set must match exactly: {1, 3} fails, and so would {1, 2, 3, 4}. A skill with no card at
    // all in the box isn't looked for.
    for (const auto& [skill, found] : levels)
        check.That(found == std::set{1, 2, 3}, "a skill in it is missing at a level: there are 1, 2 and 3");
}

/// What some maker sells or the season pass brings: all that is named in a list. The catalogue itself names nothing, as
/// it holds whatever is in its folder.
std::set<const ProductScriptableObjects*> OfferedProducts() {
    std::set<const ProductScriptableObjects*> offered;
    for (const BrandsScriptableObjects* maker : Assets::All<BrandsScriptableObjects>())
        if (const auto& products = maker->brandsData.productsOwnedBrand)
            for (const auto& product : products->productsOwnedBrandList) offered.insert(product.Get());
    // FillFromFolder collects entries whose ids lie under the catalogue's own id. Such a product
    // is there only because of its folder, so it doesn't count as offered; one from elsewhere must
    // have been named in the list.
    for (const BaseProductsScriptableObjects* list : Assets::All<BaseProductsScriptableObjects>())
        for (const auto& product : list->allProductsDataList)
            if (product && !product->Id().starts_with(list->Id())) offered.insert(product.Get());
    return offered;
}

/// A number stands for a series: its place in cars.json, and one more in QualityType.
void CheckSeries() {
    // Both strings list the names in order with a blank before each, so a single comparison finds
    // a series that is missing, added, misspelt or out of place: " A B" differs from " B A".
    std::string known, found;
    // None stands for no series and has no counterpart in cars.json, hence the shift by one
    // between the two.
    for (const QualityType type : engine::AllValues<QualityType>())
        if (type != QualityType::None) known += Text(' ', boost::describe::enum_to_string(type, ""));
    for (const cars::Series& series : cars::ToyCars::AllSeries()) {
        found += ' ' + series.id;
        for (const char* table : {"CarTypeTable", "Cars"})
            if (!engine::Texts::Has(table, series.id))
                engine::DataReader("cars.json").Problem(Text("there is no text '", table, '/', series.id, "'"));
    }
    if (found != known)
        engine::DataReader("cars.json").Problem("the series are" + found + ", but QualityType has" + known);
}

// Takes the map of numbers from outside because CheckFurniture goes on filling it: a product and a
// piece of furniture may not share a specialId either.
void CheckProducts(Numbers& numbers) {
    const std::set<const ProductScriptableObjects*> offered = OfferedProducts();
    // Filled while going through the products and read in the loop over the cars below, which
    // therefore has to come second. The first holds cars that a product refers to, the second
    // those listed as contents of a product.
    std::set<int> cars, inBoxes;
    for (const ProductScriptableObjects* asset : Assets::All<ProductScriptableObjects>()) {
        const ProductData& product = asset->productData;
        Check check(*asset);
        check.Unique(numbers, product.specialId, "number", *asset);
        check.That(product.productType != ProductType::None, "has no productType");
        check.That(product.unitPrice > 0, "costs nothing");
        const bool isSold = asset->Id().starts_with("catalogue/");  // clothes only hang there
        // A price left out of the data keeps the default of ProductData, so that value is taken as
        // a sign of omission. An article sold from the catalogue can't deliberately cost exactly
        // that much.
        check.That(!isSold || product.unitPrice != ProductData().unitPrice,
                   "has no unitPrice, or just what it would cost without");
        check.That(product.productPrefab, "needs a productPrefab, or a template 'goods/" + asset->Name() + "'");
        check.Picture(product.marketIcon);
        // A large-pack picture is checked whenever one is given, but only products marked isBigBox
        // must have one.
        if (!product.bigBoxMarketIcon.empty()) check.Picture(product.bigBoxMarketIcon);
        else check.That(!product.isBigBox, "a large pack needs a bigBoxMarketIcon");
        // Cars and skills must refer to their own data asset, and their product name isn't
        // checked. All other types need a name that exists in the text tables.
        if (product.productType == ProductType::Car) check.That(product.carDataSO, "has no carDataSO");
        else if (product.productType == ProductType::Skill) check.That(product.skillDataSO, "has no skillDataSO");
        else check.Name(product.name);
        if (product.productType == ProductType::RaceTrackBox) check.That(product.trackDataSO, "has no trackDataSO");
        if (product.carDataSO) cars.insert(product.carDataSO->specialId);
        CheckBox(check, product);
        // These three kinds must be offered through a maker or a list that names them. Lying in a
        // catalogue folder isn't enough.
        const bool isMadeForMakers = product.productType == ProductType::CarSupriseBox ||
                                     product.productType == ProductType::MegaSupriseBox ||
                                     product.productType == ProductType::SkillSupriseBox;
        check.That(!isMadeForMakers || offered.contains(asset), "no maker sells it");
        for (const auto& car : product.productsOwnedList)
            if (car && car->productData.carDataSO) inBoxes.insert(car->productData.carDataSO->specialId);
    }
    // Cars are numbered apart from products and furniture, so a car may bear the same number as
    // one of those.
    Numbers carNumbers;
    for (const CarDataSO* car : Assets::All<CarDataSO>()) {
        Check check(*car);
        check.Unique(carNumbers, car->specialId, "number", *car);
        // This finds catalogue cars that cars.json lacks; the loop at the end of the function
        // finds the reverse. Together they keep the two sets of numbers equal.
        check.That(cars::ToyCars::Find(car->specialId), "there is no such car in cars.json");
        check.That(engine::Texts::Has("Cars", std::to_string(car->specialId)),
                   "its card has no text in texts/en/Cars.json");
        // A car needs a product of its own and also a place in some product's contents. Either one
        // alone is reported.
        check.That(cars.contains(car->specialId), "no product sells this car");
        check.That(inBoxes.contains(car->specialId), "comes out of no box");
        check.That(car->carPrefabData.modelPrefab, "has no modelPrefab");
    }
    for (const cars::ToyCar& toy : cars::ToyCars::All())
        if (!carNumbers.contains(toy.id))
            engine::DataReader("cars.json").Problem(Text("the catalogue doesn't know car ", toy.id));
}

void CheckSkills() {
    for (const BaseSkillDataSO* skill : Assets::All<BaseSkillDataSO>()) {
        Check check(*skill);
        check.Name(skill->SkillName);
        // Tested directly instead of through Name, so that the message speaks of the description
        // and not of the name.
        check.That(engine::Texts::Has(skill->SkillInfoText.table, skill->SkillInfoText.key),
                   "no text tells what it does");
        check.Picture(skill->SkillIcon);
        check.That(skill->SkillParticleTransform, "has no SkillParticleTransform, so it does nothing in a race");
    }
}

// Must be given the same map that CheckProducts has filled, or a number shared between a product
// and a piece of furniture would go unnoticed.
void CheckFurniture(Numbers& numbers) {
    for (const FurnitureScriptableObject* asset : Assets::All<FurnitureScriptableObject>()) {
        const FurnitureData& furniture = asset->furnitureData;
        Check check(*asset);
        check.Unique(numbers, furniture.specialId, "number", *asset);
        check.That(furniture.furnitureType != FurnitureTypes::None, "has no furnitureType");
        check.That(furniture.unitPrice > 0, "costs nothing");
        check.That(furniture.prefab, "needs a prefab, or a template 'furniture/" + asset->Name() + "'");
        // The lookup goes by the id of the template, so it can be made only when there is a
        // prefab; a missing one has been reported just above.
        if (furniture.prefab)
            check.That(PrefabDatabase::GetPrefabWithID(furniture.prefab->Id()),
                       "its prefab needs a SaveableObject, or it is gone once a game is loaded");
        check.Name(furniture.name);
        check.Picture(furniture.marketIcon);
    }
}

void CheckBrands() {
    Names names;
    for (const BrandsScriptableObjects* asset : Assets::All<BrandsScriptableObjects>()) {
        const BrandsData& brand = asset->brandsData;
        Check check(*asset);
        check.Unique(names, brand.name, "name", *asset);
        check.Picture(brand.brandIcon);
        check.That(brand.productsOwnedBrand && !brand.productsOwnedBrand->productsOwnedBrandList.empty(),
                   "has no products");
        // Levels come in pairs, pack first and large pack second: three products need six entries,
        // and the product at place 2 has its own at 4 and 5.
        if (brand.productsOwnedBrand)
            check.That(
                brand.childProductsUnlockLevels.size() == 2 * brand.productsOwnedBrand->productsOwnedBrandList.size(),
                "childProductsUnlockLevels needs two levels for each product: for its pack and its large pack");
        if (!brand.productsOwnedBrand) continue;
        // Here i counts entries in the list of levels, not products. It moves two at a time and so
        // meets only the levels of the normal packs.
        for (std::size_t i = 0; const auto& product : brand.productsOwnedBrand->productsOwnedBrandList) {
            const std::string name = "its product '" + product->Id() + "' ";
            check.That(!product->productData.bigBoxMarketIcon.empty(),
                       name + "has no bigBoxMarketIcon for the large pack");
            // The first product comes with its maker, so the maker's own level applies and entry 0
            // isn't consulted. The second product takes entry 2, the third entry 4.
            const int sold = i == 0 ? brand.unlockLevel : brand.childProductsUnlockLevels.at(i);
            // CanBeOrdered tests the product's unlockLevel as well as the maker's entry. Were they
            // 5 and 3, the product would stay closed until level 5 although the maker lists it
            // from 3 on.
            check.That(product->productData.unlockLevel == sold,
                       name + "is sold from level " + std::to_string(sold) + " on, which must be its unlockLevel");
            i += 2;
        }
    }
}

void CheckPeopleAndPaints() {
    // One map for each kind: a worker, a paint and a paint slot may share a name, but two of the
    // same kind may not.
    Names workers, paints, designs;
    for (const WorkersScriptableObject* asset : Assets::All<WorkersScriptableObject>()) {
        const WorkerData& worker = asset->workerData;
        Check check(*asset);
        check.Unique(workers, worker.specialId, "specialId", *asset);
        check.That(!worker.name.empty(), "has no name");
        check.That(worker.salary > 0, "works for nothing");
        check.That(worker.workerPrefab, "has no workerPrefab");
        check.Picture(worker.avatar);
    }
    for (const PaintScriptableObject* asset : Assets::All<PaintScriptableObject>()) {
        Check check(*asset);
        check.Unique(paints, asset->paintData.paintName, "name", *asset);
        // The paint's name is also its key in the text table, so renaming a paint means renaming
        // its text too.
        check.That(engine::Texts::Has("Paints", asset->paintData.paintName), "has no name in texts/en/Paints.json");
        check.That(asset->paintData.paintMaterial, "has no paintMaterial");
        check.Picture(asset->paintData.paintIcon);
    }
    for (const PaintSlotScriptableObject* asset : Assets::All<PaintSlotScriptableObject>()) {
        const SlotData& slot = asset->slotData;
        Check check(*asset);
        check.Unique(designs, slot.name, "name", *asset);
        // Yields null both for a slot without a product and for a product that is no car, so one
        // test covers both along with isPaintable.
        const CarDataSO* car = slot.product ? slot.product->productData.carDataSO.Get() : nullptr;
        check.That(car && car->isPaintable, "has no product that is a car to be painted");
        check.Picture(slot.brandLogo);
    }
}

// The member pointer tells the compiler which catalogue type to go through, so a call names only
// the list. Every loaded catalogue of that type is tested, not just one.
template <class Catalogue, class List>
void CheckFilled(List Catalogue::*list) {
    // Where a catalogue fills itself through FillFromFolder, an empty list means that neither its
    // file nor its folder gave an entry.
    for (const Catalogue* catalogue : Assets::All<Catalogue>())
        Check(*catalogue).That(!(catalogue->*list).empty(), "is empty");
}

// The variable serves only to have its initializer run, which hands the check over under the name
// "assets". The tests themselves run when the lambda is called.
const bool registered = engine::DataCheck::Register("assets", [] {
    // Created anew for each run; kept any longer, it would make every asset clash with its own
    // earlier entry.
    Numbers numbers;
    CheckSeries();
    CheckProducts(numbers);
    CheckSkills();
    CheckFurniture(numbers);
    CheckBrands();
    CheckPeopleAndPaints();
    // A new kind of catalogue needs its own line here, as nothing finds the types by itself.
    CheckFilled(&BaseProductsScriptableObjects::allProductsDataList);
    CheckFilled(&BaseBrandsScriptableObjects::allBrandsDataList);
    CheckFilled(&BaseCarDataSO::allCarDataSOList);
    CheckFilled(&BaseFurnitureScriptableObject::allFurnitureDataList);
    CheckFilled(&BaseWorkersScriptableObject::allWorkerDataList);
    CheckFilled(&BasePaintSlotScriptableObject::allPaintSlotDataList);
    CheckFilled(&BaseOnlineOrderAllDataScriptableObject::orderImageList);
    CheckFilled(&MusicDataScriptableObject::musicList);
    CheckFilled(&AudioDataSO::m_Clips);
    CheckFilled(&BasePaintScriptableObject::allPaintDataList);
    CheckFilled(&BaseAllSkillDataSO::allSkillDataSOList);
    CheckFilled(&BaseTrackDataSO::allTrackDataSO);
});

}  // namespace
}  // namespace core
