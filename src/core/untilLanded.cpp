// What the catalogue asks of records whose own code is still on its way; that replaces this.

#include "core/Guid.h"
#include "core/PlayerDatabase.h"

#include <algorithm>
#include <random>

namespace core {
namespace {

template <class List, class Fits>
auto* FindIn(List& list, Fits fits) {
    const auto found = std::find_if(list.begin(), list.end(), fits);
    return found == list.end() ? nullptr : &*found;
}

}  // namespace

[[gnu::weak]] ProductSaveData* ProductsSaveDataHolder::GetProductBySpecialId(int specialId) {
    return FindIn(productsList, [&](const auto& one) { return one.specialId == specialId; });
}

[[gnu::weak]] BrandSaveData* BrandsSaveHolder::HasBrand(std::string_view brandName) {
    return FindIn(unlockedBrands, [&](const auto& one) { return one.brandName == brandName; });
}

}  // namespace core

[[gnu::weak]] decor::CarPaint& decor::CarPaintsSaveDataHolder::GetCarPaintData(int id) {
    CarPaint* known = core::FindIn(carPaintsSaveData, [&](const CarPaint& one) { return one.carDataSpecialId == id; });
    return known ? *known : carPaintsSaveData.emplace_back(CarPaint{id});
}

[[gnu::weak]] core::Guid core::Guid::Random() {
    Guid guid;
    for (std::uint8_t& byte : guid.bytes) byte = static_cast<std::uint8_t>(std::random_device()());
    return guid;
}

[[gnu::weak]] std::string core::Guid::ToText() const {
    std::string text;
    for (const std::uint8_t byte : bytes) text += {"0123456789abcdef"[byte / 16], "0123456789abcdef"[byte % 16]};
    return text;
}
