/*
 * Builds the toy cars from their plans and checks the meshes: size, normals, holes, the paintable
 * skin, and wheels built apart from the body. The car list is read from cars.json and read again
 * after ToyCars::Clear(), so the FaultyCars fixture changes one spot in a copy, points the data
 * folder at it and clears the list before asking again. Data folder, car list and noted problems
 * are global, which is why TearDown puts them back.
 */
#include "cars/CarBuilder.h"
#include "cars/ToyCars.h"
#include "cars/carPaint.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace cars {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

/// The first triangle that a ray meets, from whichever side. True when it is met from outside, or none is.
bool SeesOutside(const Mesh& mesh, const Ray& ray) {
    // Distances count in lengths of the ray's direction, which the caller keeps at 1. A ray that
    // meets nothing leaves outside true.
    float nearest = 1e9f;
    bool outside = true;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const Vec3 a = mesh.vertices[mesh.indices[i]].position;
        const Vec3 ab = mesh.vertices[mesh.indices[i + 1]].position - a;
        const Vec3 ac = mesh.vertices[mesh.indices[i + 2]].position - a;
        const Vec3 p = glm::cross(ray.direction, ac);
        const float facing = glm::dot(ab, p);
        // facing is the determinant that u, v and distance are divided by. Near zero the ray runs
        // along the triangle's plane, or the triangle has no area.
        if (std::abs(facing) < 1e-12f) continue;
        const Vec3 from = ray.origin - a, q = glm::cross(from, ab);
        const float u = glm::dot(from, p) / facing, v = glm::dot(ray.direction, q) / facing;
        const float distance = glm::dot(ac, q) / facing;
        // u and v are the shares of ab and ac at the meeting point: 0.5 and 0.5 lie on the far
        // edge, 0.7 and 0.5 beyond it.
        if (u < 0 || v < 0 || u + v > 1 || distance <= 0 || distance >= nearest) continue;
        nearest = distance;
        // Corners run counterclockwise seen from outside, so cross(ab, ac) points outwards,
        // against a ray that comes in.
        outside = glm::dot(glm::cross(ab, ac), ray.direction) < 0;
    }
    return outside;
}

TEST(ToyCars, EveryCarIsWellBuilt) {
    struct Grade {
        Detail detail;
        std::size_t least, most, mean;  // triangles
        float lowestView;               // how steep one may look and still see no hollow, -1..1 of the way up
    };
    for (const Grade& grade : {Grade{Detail::Far, 300, 1000, 680, 0.35f}, Grade{Detail::Near, 550, 1400, 1020, 0.35f},
                               Grade{Detail::Hand, 1300, 3800, 2500, -0.95f}}) {
        std::size_t sum = 0;
        for (const ToyCar& car : ToyCars::All()) {
            SCOPED_TRACE(car.name + ", grade " + std::to_string(int(grade.detail)));
            const Mesh mesh = BuildCar(car.plan, grade.detail);
            sum += mesh.TriangleCount();
            EXPECT_GE(mesh.TriangleCount(), grade.least);
            EXPECT_LE(mesh.TriangleCount(), grade.most);

            const Bounds bounds = mesh.GetBounds();
            EXPECT_NEAR(bounds.min.y, 0, 2e-4f) << "the wheels stand on the ground";
            EXPECT_GT(bounds.Size().x, 0.065f);
            EXPECT_LT(bounds.Size().x, 0.145f);

            int wrongNormals = 0;
            // Counts corners, not triangles. A triangle without area has a zero cross product, so
            // its three corners count as wrong.
            for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
                const Vertex* v[3];
                for (int k = 0; k < 3; k++) v[k] = &mesh.vertices[mesh.indices[i + k]];
                const Vec3 face = glm::cross(v[1]->position - v[0]->position, v[2]->position - v[0]->position);
                for (const Vertex* corner : v)
                    wrongNormals +=
                        !(glm::dot(corner->normal, face) > 0 && std::abs(glm::length(corner->normal) - 1) < 1e-3f);
            }
            EXPECT_EQ(wrongNormals, 0);

            int hollow = 0;
            for (int i = 0; i < 60; i++) {
                // Sixty directions, evenly spaced in height and turned by about 137.5 degrees from
                // one to the next, so that they don't line up. From a lowestView of 0.35 the
                // heights run from about 0.355 to 0.995.
                const float high = grade.lowestView + (1 - grade.lowestView) * (float(i) + 0.5f) / 60;
                const float wide = std::sqrt(1 - high * high), turn = float(i) * 2.39996f;
                const Vec3 from(wide * std::cos(turn), high, wide * std::sin(turn));
                // A point between 5 and 95 percent of the bounds along each axis. As 7, 5 and 6
                // share no divisor, the 60 targets differ.
                const Vec3 share = Vec3(i % 7, i % 5, i % 6) / Vec3(6, 4, 5) * 0.9f + 0.05f;
                const Vec3 target = bounds.min + bounds.Size() * share;
                // Starts half a unit from the target, well outside a car shorter than 0.145, and
                // looks back at it.
                hollow += !SeesOutside(mesh, {target + from * 0.5f, -from});
            }
            EXPECT_LE(hollow, 1) << "one sees a face from behind";  // the edge of a decal may stand out
        }
        EXPECT_LT(sum / ToyCars::All().size(), grade.mean);
    }
}

TEST(ToyCars, RareOnesAreFewInEverySeries) {
    ASSERT_EQ(ToyCars::Rarities().size(), 7u);
    for (std::size_t series = 0; series < ToyCars::AllSeries().size(); series++) {
        std::vector<int> cars(7);
        // The seven counters need rarities from 0 to 6. Souvenirs are left out of the comparison.
        for (const ToyCar& car : ToyCars::All()) cars[car.rarity] += car.series == int(series) && !car.souvenir;
        EXPECT_GT(cars.front(), 0) << ToyCars::AllSeries()[series].id;
        EXPECT_THAT(cars, testing::Each(testing::Le(cars.front()))) << ToyCars::AllSeries()[series].id;
    }
    EXPECT_EQ(ToyCars::Find("303")->name, "Cliffhopper");
    EXPECT_EQ(ToyCars::Find("30x"), nullptr);
}

TEST(ToyCars, CanBePaintedOn) {
    for (const ToyCar& car : ToyCars::All()) {
        SCOPED_TRACE(car.name);
        const PaintLayout layout = PaintLayout::Of(car.plan);
        for (const Detail detail : {Detail::Far, Detail::Near, Detail::Hand}) {
            const Mesh mesh = BuildCar(car.plan, detail, {&layout, "Paint"});
            ASSERT_EQ(mesh.parts.back().material, "Paint");
            // The paintable triangles are the last part of the mesh, so they run to the end of the
            // index list.
            for (std::uint32_t i = mesh.parts.back().first; i < mesh.indices.size(); i += 3) {
                const Vertex* v[3];
                for (int k = 0; k < 3; k++) v[k] = &mesh.vertices[mesh.indices[i + k]];
                const Vec3 normal =
                    Normalized(glm::cross(v[1]->position - v[0]->position, v[2]->position - v[0]->position));
                for (int k = 0; k < 3; k++) {
                    ASSERT_EQ(v[k]->color, Color());
                    ASSERT_GT(std::min(v[k]->uv.x, v[k]->uv.y), 0);
                    ASSERT_LT(std::max(v[k]->uv.x, v[k]->uv.y), 1);
                    if (std::abs(normal.z) < 0.9f) continue;
                    // On the doors a brush paints as large as it is, and the two sides don't share their paint.
                    const Vec3 way = v[k]->position - v[(k + 1) % 3]->position;
                    // The layout measures in thousandths of the mesh's unit: with a side of 200,
                    // an edge over 0.1 of the texture must be 0.02 long on the car.
                    const float painted = glm::distance(v[k]->uv, v[(k + 1) % 3]->uv) * layout.Side() / 1000;
                    ASSERT_NEAR(painted, glm::length(Vec2(way.x, way.y)), 1e-5f);
                    // Faces towards negative z take the texture up to room.y, the opposite ones
                    // what lies beyond it.
                    ASSERT_EQ(v[k]->uv.y <= layout.room.y / layout.Side(), normal.z < 0);
                }
            }
        }
    }
}

TEST(ToyCars, AreFoundAsShapes) {
    EXPECT_TRUE(Shapes::Exists("car:101"));
    EXPECT_TRUE(Shapes::Exists("carwheel:403/2"));
    for (const char* name : {"car:100", "car:", "car:x", "carwheel:403", "carwheel:403/3", "carwheel:403/-"})
        EXPECT_FALSE(Shapes::Exists(name)) << name;
}

TEST(ToyCars, WheelsOfRacingCarsFitWhereTheyBelong) {
    const CarPlan& plan = ToyCars::Find(504)->plan;  // with larger wheels behind
    const std::vector<CarWheel> wheels = CarWheels(plan);
    ASSERT_EQ(wheels.size(), 4u);
    Mesh car = BuildCarBody(plan, Detail::Near);
    for (const CarWheel& wheel : wheels) {
        EXPECT_NEAR(wheel.center.y, wheel.radius, 1e-5f);
        EXPECT_EQ(wheel.left, wheel.center.z > 0);
        const Mesh mesh = BuildCarWheel(plan, wheel.axle, Detail::Near);
        EXPECT_NEAR(mesh.GetBounds().max.y, wheel.radius, 1e-3f);
        // A wheel is built round its own centre and for its axle, not its side, so the left one is
        // turned by 180 degrees before it is moved into place.
        car.Append(mesh, Compose(wheel.center, FromEuler({0, wheel.left ? 180.0f : 0.0f, 0}), Vec3(1)));
    }
    const Bounds whole = BuildCar(plan, Detail::Near).GetBounds();
    EXPECT_LT(glm::distance(car.GetBounds().min, whole.min), 2e-3f);
    EXPECT_LT(glm::distance(car.GetBounds().max, whole.max), 2e-3f);
}

/// A data folder whose cars.json differs from the game's in one place.
class FaultyCars : public testing::Test {
protected:
    // Starts from the usual file, so changes don't add up, and replaces the first match. A failed
    // assertion leaves this method but not the test that called it.
    void Write(const std::string& from, const std::string& to) {
        std::string text = ReadText(usual / "cars.json");
        const std::size_t at = text.find(from);
        ASSERT_NE(at, std::string::npos) << from;
        // The temporary stream is closed at the end of this statement, so the file is complete
        // before the cars are read again.
        std::ofstream(folder / "cars.json") << text.replace(at, from.size(), to);
        SetDataFolder(folder);
        ToyCars::Clear();
        DataReader::ForgetProblems();
    }
    void SetUp() override {
        std::filesystem::create_directories(folder);
        ShowLogOnTerminal(false);
    }
    // The usual folder is set before the faulty one is deleted, and the list is cleared so that
    // the next test gets no cars from here.
    void TearDown() override {
        SetDataFolder(usual);
        std::filesystem::remove_all(folder);
        ToyCars::Clear();
        DataReader::ForgetProblems();
        ShowLogOnTerminal(true);
    }
    // Taken when the fixture is built, before Write() changes the data folder.
    const std::filesystem::path usual = DataFolder();
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "faulty-cars";
};

TEST_F(FaultyCars, AreLeftOutWithOneClearLine) {
    const std::size_t all = ToyCars::All().size();
    const struct {
        const char *from, *to, *complaint;
    } cases[] = {
        {"\"size\": [104, 46], \"sill\": 13", "\"size\": [104, -46], \"sill\": 13", "\"size\" is -46"},
        {"\"wheels\": { \"r\": [13], \"w\": 11", "\"wheels\": { \"r\": [0], \"w\": 11", "\"wheels.r\" is 0"},
        {"\"size\": [104, 46], \"sill\": 13", "\"size\": [104, 46], \"pit\": [-60, -9, 18, 12]", "\"pit\" must lie"},
        {"[[-52, 29], [-50, 33], [0, 33]", "[[-52, 29], [-50, 33], [-50, 33]", "\"line\" must rise"},
        {"\"paint\": { \"body\": \"#E0562B\"", "\"paint\": { \"body\": \"#E0562B shiny\"", "no finish \"shiny\""},
        {"\"body\": \"#E0562B\", \"stripe\": \"#FBE3B0\"", "\"body\": \"stripe\", \"stripe\": \"body\"",
         "leads back to itself"},
        {"[\"cyl\", \"lamp\", 13, 2, 10.5, \"x\", 2.8, 3]", "[\"cyl\", \"lamp\", 13, 2, 10.5, \"x\"]",
         "can't have 0 sizes"},
        {"[\"cyl\", \"lamp\", 13, 2, 10.5, \"x\", 2.8, 3]", "[\"tube\", \"lamp\", 13, 2, 10.5]", "no part \"tube\""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.complaint);
        Write(c.from, c.to);
        // Asking for the cars reads the changed file, which also fills the list of problems
        // checked below.
        EXPECT_EQ(ToyCars::All().size(), all - 1);
        EXPECT_EQ(ToyCars::Find(303), nullptr);
        EXPECT_THAT(DataReader::Problems(),
                    ElementsAre(testing::AllOf(HasSubstr("Cliffhopper"), HasSubstr(c.complaint))));
        SetDataFolder(usual);
    }
}

TEST_F(FaultyCars, ASeriesThatTheCodeDoesntKnowIsNamed) {
    std::filesystem::create_directories(folder / "assets");
    Write("\"Elite\"", "\"Tin\"");
    EXPECT_THAT(DataCheck::Run(), testing::Contains(HasSubstr("Champion Tin Extra")));
    ClearLog();
}

}  // namespace
}  // namespace cars
