#include "collection/CarLook.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/PlayerDatabase.h"
#include "engine/app/Loop.h"
#include "engine/base/files.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Window.h"
#include "engine/storage/storage.h"
#include "player/Player.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "support/StandIn.h"
#include "support/TestWorld.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PoppupManager.h"
#include "workshop/CustomizationSaveData.h"
#include "workshop/ImportResetFontController.h"
#include "workshop/PaintWorkbench.h"
#include "workshop/PaintableFurniture.h"
#include "workshop/SpecialStickersUI.h"

namespace workshop {
namespace {

using namespace engine;
using collection::CarLook;

class PaintingScreenTest : public SavedGame {
protected:
    PaintingScreenTest() {
        Scenes::Load("shop");
        RunSeconds(0.5f);
        CarLook::Repaint(CarId());  // pictures outlive a test
        SitDown();
    }

    void SitDown() {
        bench = &Instantiate(*Template::Find("furniture/paint_bench"), {0.6f, 0, 5.5f}, noTurn).Need<PaintWorkbench>();
        for (const int id : {101, 201})
            collection::PlayerCollectionsManager::Instance()->carsCollectionsSaveData.GetCollectionSaveData(id)->count =
                2;
        bench->OnInteract(*player::Player::LocalPlayer());
        RunSeconds(0.6f);
    }
    void PaintCar() {
        Click("Player interface/Bench screen/Screen/Buttons/Paint car");
        RunSeconds(0.6f);
    }
    static int CarId() { return 101; }
    static Paintable& Painted() { return *CustomizationManager::Instance()->paintable; }
    /// A place on the screen on its door, so far from the middle of that.
    static Vec2 OnCar(float aside = 0) {
        const Model& car = Painted().Need<Model>();
        return Vec2(Camera::Main()->WorldToScreen(car.WorldBounds().Center())) + Vec2(-aside - 25, -30);
    }
    static Picture Now() { return Painted().Painter().Painted(); }

    Ref<PaintWorkbench> bench;
};

TEST_F(PaintingScreenTest, ACarKeepsBrushStickerAndWordsThroughALoad) {
    PaintCar();
    const Picture before = Now();
    Drag(OnCar(-60), OnCar(60));
    const Picture stroke = Now();
    EXPECT_TRUE(stroke.pixels != before.pixels);
    Click("Player interface/Painting/Screen/Tools/Tabs/Stickers");
    RunFrames(3);
    Drag(OnCar(30), OnCar(30));
    const Picture sticker = Now();
    EXPECT_TRUE(sticker.pixels != stroke.pixels);
    Click("Player interface/Painting/Screen/Tools/Tabs/Text");
    RunFrames(3);
    Click("Player interface/Painting/Screen/Tools/Text page/Text");
    TypeText("Vroom");
    Drag(OnCar(), OnCar());
    const Picture all = Now();
    EXPECT_TRUE(all.pixels != sticker.pixels);
    Click("Player interface/Painting/Screen/File/Save");
    EXPECT_TRUE(Image::Get(CarLook::Body(CarId()))->picture.pixels == all.pixels);
    Drag(OnCar(), OnCar());  // not kept
    Click("Player interface/Painting/Screen/Steps/Close");
    RunSeconds(0.4f);
    ui::PoppupManager::Instance()->OtherButtonClick();  // throws it away
    RunSeconds(0.2f);
    EXPECT_TRUE(Image::Get(CarLook::Body(CarId()))->picture.pixels == all.pixels);

    bench->Close();
    SaveAndLoad();
    EXPECT_TRUE(Image::Get(CarLook::Body(CarId()))->picture.pixels == all.pixels);
}

TEST_F(PaintingScreenTest, ItsCardIsPaintedBesideIt) {
    Click("Player interface/Bench screen/Screen/Buttons/Paint card");
    RunSeconds(0.6f);
    const Picture before = Now();
    Drag(OnCar(-40), OnCar(40));
    const Picture painted = Now();
    EXPECT_TRUE(painted.pixels != before.pixels);
    Click("Player interface/Painting/Screen/File/Save");
    Click("Player interface/Painting/Screen/Steps/Close");
    EXPECT_TRUE(Image::Get(CarLook::Card(CarId()))->picture.pixels == painted.pixels);
    EXPECT_FALSE(CarLook::PaintedBody(CarId()));
}

TEST_F(PaintingScreenTest, TenStepsGoBackAndAResetBringsTheCarAsItCame) {
    PaintCar();
    const Picture before = Now();
    std::vector<Picture> steps;
    for (int i = 0; i < 10; ++i) {
        steps.push_back(Now());
        Drag(OnCar(float(i * 6 - 20)), OnCar(float(i * 6 - 20)));
        EXPECT_TRUE(Now().pixels != steps.back().pixels) << i;
    }
    for (; !steps.empty(); steps.pop_back()) {
        Click("Player interface/Painting/Screen/Steps/Undo");
        EXPECT_TRUE(Now().pixels == steps.back().pixels) << steps.size();
    }
    Drag(OnCar(-40), OnCar(40));
    Click("Player interface/Painting/Screen/File/Save");
    EXPECT_TRUE(CarLook::PlayersPaint(CarId()));
    Click("Player interface/Painting/Screen/Steps/Reset");
    EXPECT_FALSE(CarLook::PlayersPaint(CarId()));
    EXPECT_TRUE(Now().pixels == before.pixels);
}

/// What the player does to a kept painting and undoes leaves no trace, neither on the bench nor in a saved game.
TEST_F(PaintingScreenTest, UndoGivesBackWhatWasKept) {
    const auto click = [](const char* button) { Click(std::string("Player interface/Painting/Screen/") + button); };
    std::vector<std::pair<std::string, Picture>> paintings;
    for (const char* start : {"Paint car", "Paint card"}) {
        Click(std::string("Player interface/Bench screen/Screen/Buttons/") + start);
        RunSeconds(0.6f);
        const std::string shown = start == std::string("Paint car") ? CarLook::Body(CarId()) : CarLook::Card(CarId());
        const auto seen = [&] { return Image::Get(shown)->picture; };
        Drag(OnCar(-40), OnCar(40));
        click("File/Save");
        const Picture kept = Now();
        click("Steps/Reset");
        EXPECT_TRUE(seen().pixels != kept.pixels);
        Painted().ImportPaint(Picture(8, 8, {1, 0, 0, 1}));
        EXPECT_TRUE(seen().pixels == Now().pixels);
        click("Steps/Undo");
        click("Steps/Undo");
        EXPECT_TRUE(Now().pixels == kept.pixels);
        click("Steps/Close");
        RunSeconds(0.4f);
        EXPECT_FALSE(ui::PoppupManager::Instance()->IsOpen()) << start;
        paintings.emplace_back(shown, kept);
    }
    bench->Close();
    const auto poster = [] { return Ref(World::Get().Find("Blank poster")->GetComponent<PaintableFurniture>()); };
    poster()->StartPaint();
    poster()->ImportPaint(Picture(8, 8, {1, 0, 0, 1}));
    const Picture onPoster = Now();
    click("Steps/Reset");
    EXPECT_FALSE(poster()->paintSaveData.HasPaint());
    click("Steps/Undo");
    click("Steps/Close");
    for (const auto& [shown, kept] : paintings) EXPECT_TRUE(Image::Get(shown)->picture.pixels == kept.pixels) << shown;
    SaveAndLoad();
    for (const auto& [shown, kept] : paintings) EXPECT_TRUE(Image::Get(shown)->picture.pixels == kept.pixels) << shown;
    ASSERT_TRUE(poster()->paintSaveData.HasPaint());
    EXPECT_TRUE(poster()->paintSaveData.PaintedTexture()->pixels == onPoster.pixels);
}

/// Also right after the game has saved itself, when there is nothing else to lose.
TEST_F(PaintingScreenTest, WhoeverSavesAndGoesKeepsTheLastStrokes) {
    PaintCar();
    for (const bool keepsFirst : {false, true}) {
        Drag(OnCar(-40), OnCar(keepsFirst ? 40 : 0));
        EXPECT_FALSE(Painted().IsKept());
        core::LevelManager::Instance()->SaveCurrentGame(1);
        RunFrames(1);
        Background::Finish();
        RunFrames(1);
        ASSERT_FALSE(core::LevelManager::Instance()->IsSaving());
        if (keepsFirst) CustomizationManager::Instance()->SavePaintTexture();
        Window::closeWanted.Raise();
        RunSeconds(0.5f);
        Click("Director/Question/Panel/Buttons/Yes");
        EXPECT_TRUE(Waited([] { return RunFrames(1), Loop::ended; }));
        Loop::ended = false;
        EXPECT_TRUE(Painted().IsKept());
        RunSeconds(0.5f);  // on a fast disk the question is still closing, and covers the car
    }
}

/// Neither the sheet of stickers nor a window for files minds when the player goes on to another page.
TEST_F(PaintingScreenTest, PagesCanBeLeftAtAnyMoment) {
    const PretendedDesktop desktop;
    const std::filesystem::path brought = TemporaryFolder() / "brought.png";
    WriteFile(brought, Picture(5000, 10, Color()).EncodePng());
    WriteFile(SpecialStickersUI::FolderPath() / "earlier.png", Picture(8, 8, Color()).EncodePng());
    PaintCar();
    const auto click = [](const char* button) {
        Click(std::string("Player interface/Painting/Screen/Tools/") + button);
    };
    const auto stickers = [] { return Find("Own sheet").Object().GetComponentsInChildren<StickerTemplate>().size(); };
    click("Tabs/Stickers");
    RunFrames(3);
    click("Sticker page/Sheets/Own");
    click("Sticker page/Sheets/Shop's");
    Background::Finish();
    RunSeconds(0.2f);
    click("Sticker page/Sheets/Own");
    RunFrames(3);
    EXPECT_EQ(stickers(), 1u);

    PretendedDesktop::Pretend("zenity", "sleep 0.2; echo " + brought.string());
    click("Sticker page/Own sheet/Import");
    click("Tabs/Brush");
    PressKey(Key::Escape);
    EXPECT_TRUE(CustomizationManager::Instance()->paintable) << "Escape belongs to the window";
    EXPECT_TRUE(Waited([&] { return RunFrames(1), !CustomizationManager::Instance()->StopExitButton; }));
    RunSeconds(0.2f);
    Background::Finish();
    RunSeconds(0.2f);
    click("Tabs/Stickers");
    RunFrames(3);
    EXPECT_EQ(stickers(), 2u);
    PressKey(Key::Escape);
    EXPECT_FALSE(CustomizationManager::Instance()->paintable);
}

TEST_F(PaintingScreenTest, CustomersGetTheChosenBag) {
    const auto click = [](const char* control) {
        Click(std::string("Player interface/Painting/Screen/") + control);
        RunSeconds(0.6f);
    };
    const auto bag = [] {
        const CustomizationSaveData& designs = *CustomizationSaveData::Instance();
        return CustomizationSaveData::BagShape(*Assets::Find<core::ProductPaintSettingsScriptableObject>("painting"),
                                               designs.shoppingBagId, designs.isShoppingBagBlack);
    };
    PaintCar();
    EXPECT_EQ(bag(), "");
    click("Open bags");
    const auto models = Find("Player interface/Painting/Screen/Bags").GetComponentsInChildren<StickerTemplate>();
    models.at(1)->button->onClick.Raise();
    click("Bags/Colours/Black");
    click("Bags/Use");
    click("Bags/Head/Close");
    EXPECT_EQ(bag(), "goods/shopping_bag width=0.36 height=0.26 main='#262A33'");
    click("Open clothes");
    click("Clothes/People/Woman");
    click("Steps/Close");
    bench->Close();
    SaveAndLoad();
    EXPECT_EQ(bag(), "goods/shopping_bag width=0.36 height=0.26 main='#262A33'");
}

/// Files of exactly so many bytes: what follows behind a picture or a font belongs to neither.
TEST_F(PaintingScreenTest, TakesFilesUpToTheirLimit) {
    PaintCar();
    std::string told;
    const auto note = [&](const std::string& text) { told = text; };
    ui::MessageDisplayerUI::onLeftMessage.Add([&](std::string text, Color) { note(text); });
    ui::MessageDisplayerUI::onCenterMessage.Add([&](std::string text, ui::MessageDisplayerColorType) { note(text); });
    const std::filesystem::path file = TemporaryFolder() / "brought";
    const auto write = [&](std::vector<std::uint8_t> bytes, std::size_t size) {
        bytes.resize(size);
        WriteFile(file, bytes);
    };
    Click("Player interface/Painting/Screen/Tools/Tabs/Stickers");
    RunFrames(3);
    Click("Player interface/Painting/Screen/Tools/Sticker page/Sheets/Own");
    auto& own = *World::Get().FindAll<SpecialStickersUI>().front();
    const auto count = [] {
        std::error_code none;
        return std::distance(std::filesystem::directory_iterator(SpecialStickersUI::FolderPath(), none), {});
    };
    const auto bring = [&] {
        told.clear();
        own.StartRoutine(own.OnFilesSelected(file));
        for (int works = 0; works < 3; ++works) {  // the sheet is read first, then the file, then the sticker is kept
            RunSeconds(0.3f);
            Background::Finish();
        }
    };
    const std::vector<std::uint8_t> png = Picture(8, 8, Color()).EncodePng();
    ShowLogOnTerminal(false);
    write(png, 4'000'000);
    bring();
    EXPECT_EQ(count(), 1);
    write(png, 4'000'001);
    bring();
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(told, "This file is too big. 4 MB at most.");
    write({}, 100);
    bring();
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(told, "This file can't be read");

    auto& fonts = *World::Get().FindAll<ImportResetFontController>(true).front();
    std::vector<std::uint8_t> font;
    for (const auto& one : std::filesystem::directory_iterator(DataFolder() / "fonts"))
        if (one.path().extension() == ".ttf") font = ReadBytes(one.path());
    ASSERT_FALSE(font.empty());
    told.clear();
    write(font, 5'000'000);
    fonts.Load(file);
    EXPECT_EQ(told, "");
    // What an earlier test said at this moment of its own time would keep the next one back.
    ui::MessageDisplayerUI::ShowMessage_Center("", false, {}, false);
    RunSeconds(1);
    write(font, 5'000'001);
    fonts.Load(file);
    EXPECT_EQ(told, "This file is too big. 5 MB at most.");
    fonts.ResetFont();
    ShowLogOnTerminal(true);
    for (const char* expected : {"too large for a sticker", "is no sticker", "too large for a font"})
        EXPECT_TRUE(Complained(expected));
    ui::MessageDisplayerUI::onLeftMessage.Clear();
    ui::MessageDisplayerUI::onCenterMessage.Clear();
}

}  // namespace
}  // namespace workshop
