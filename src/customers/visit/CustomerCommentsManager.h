#pragma once

#include "core/Singletons.h"
#include "engine/text/Texts.h"

namespace customers {

/// Something that customers say about the shop, in several words.
struct CustomerComentData {
    std::string comentName;
    float score = 0;  // stars of 5
    std::vector<engine::TextEntry> entries;

    BOOST_DESCRIBE_CLASS(CustomerComentData, (), (comentName, score, entries), (), ())
};

/// All of them, as a data asset.
class CustomerComentDataHolder : public engine::Asset {
public:
    std::vector<CustomerComentData> dataComent;

    /// Null when there is none of that name.
    const CustomerComentData* GetData(const std::string& comentName) const;

    BOOST_DESCRIBE_CLASS(CustomerComentDataHolder, (engine::Asset), (dataComent), (), ())
};

/// Hands on what customers say about the shop.
class CustomerCommentsManager : public core::pinnacrest::Singleton<CustomerCommentsManager> {
public:
    engine::Ref<CustomerComentDataHolder> dataHolder;
    engine::Event<const CustomerComentData&> onComment;

    /// Does nothing while there is no shop, or no such comment.
    static void Report(const std::string& comentName);

private:
    BOOST_DESCRIBE_CLASS(CustomerCommentsManager, (engine::Component), (dataHolder), (), ())
};

}  // namespace customers
