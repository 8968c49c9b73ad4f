#include "engine/base/base64.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace engine {

TEST(Base64, TurnsBytesIntoTextAndBack) {
    const std::vector<std::uint8_t> bytes{0, 255, 62, 63, 7, 0};
    const std::string_view texts[] = {"", "AA==", "AP8=", "AP8+", "AP8+Pw==", "AP8+Pwc=", "AP8+PwcA"};
    for (std::size_t size = 0; size <= bytes.size(); ++size) {
        const std::vector<std::uint8_t> part(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(size));
        EXPECT_EQ(ToBase64(part), texts[size]);
        EXPECT_EQ(FromBase64(texts[size]), part);
    }
    for (const char* wrong : {"A", "AP8", "====", "A===", "AP8=AP8=", "AP8*", " AP8", "AP8+\n"})
        EXPECT_THROW(FromBase64(wrong), std::invalid_argument) << wrong;
}

}  // namespace engine
