#include "engine/base/files.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <sstream>

using engine::ReadText;
namespace fs = std::filesystem;

/// The floors of src/ as docs/architecture.md draws them, the top one first: a folder's name, then what it is.
static std::vector<std::string> DrawnFloors(const std::string& page) {
    std::istringstream drawing(page.substr(page.find("```", page.find("## Floors")) + 3));
    std::vector<std::string> floors;
    std::string line;
    for (std::getline(drawing, line); std::getline(drawing, line) && line != "```";) {
        std::istringstream words(line);
        words >> floors.emplace_back();
    }
    return floors;
}

TEST(Floors, NobodyCallsUpstairs) {
    const fs::path house = engine::DataFolder().parent_path();
    const std::vector<std::string> floors = DrawnFloors(ReadText(house / "docs/architecture.md"));
    const auto floorOf = [&](const fs::path& file) {  // counted from the top
        return std::find(floors.begin(), floors.end(), file.begin()->string()) - floors.begin();
    };
    std::vector<std::string> faults;
    for (const auto& entry : fs::recursive_directory_iterator(house / "src")) {
        const fs::path file = fs::relative(entry.path(), house / "src");
        if (!entry.is_regular_file() || !file.has_parent_path()) continue;
        if (floorOf(file) == std::ssize(floors)) faults.push_back(file.string() + " has no floor");
        std::istringstream text(ReadText(entry.path()));
        for (std::string line; std::getline(text, line);) {
            if (!line.starts_with("#include \"")) continue;
            const std::string included = line.substr(10, line.rfind('"') - 10);
            if (floorOf(included) < floorOf(file)) faults.push_back(file.string() + " includes " + included);
        }
    }
    EXPECT_THAT(faults, testing::IsEmpty());
    EXPECT_GT(floors.size(), 10u);
}
