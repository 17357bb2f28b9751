/*
 * Goes through the registered templates of the interface, creates each below the interface root,
 * and checks how it looks and reacts: opaque backgrounds, full-screen windows that catch all taps,
 * and buttons that return to their places after a change of screen size. A last test compares the
 * effect names in the config tables with the templates. Each object is destroyed before the next
 * is created, so that templates can't cover one another. Two of the tests also demand a minimum
 * count, because a loop over nothing would pass.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cstring>
#include <set>

#include "Game.h"
#include "app/GameFactory.h"
#include "app/ui/FullScreenWindow.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Format.h"
#include "platform/program/Program.h"
#include "platform/sdl/Snapshot.h"
#include "platform/services/Device.h"
#include "platform/ui/FullScreenUIAdapter.h"
#include "platform/ui/Input.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/TemplateCheck.h"

// Creates and draws every template of the interface and checks that it is legible. With PICTURES=folder in the
// environment, it saves a screenshot of each.
class TemplateTest : public Game {
protected:
    void Paint(const std::string& path) {
        GameObject* object = Templates::Create(path, UIRoot::Current()->gameObject);
        object->SetActive(true);
        const auto* window = object->Get<FullScreenWindow>();
        if (window && window->viewObj) window->viewObj->SetActive(true);
        // Empty labels get sample text, one line or several depending on their limit, because an
        // empty label would draw nothing to judge.
        for (Label* label : object->FindAllInSubtree<Label>(true)) {
            if (label->text.empty()) label->text = label->maxLines == 1 ? "文字" : "文字一行，又一行，再来一行。";
        }
        for (Sprite* sprite : object->FindAllInSubtree<Sprite>(true)) {
            if (sprite->name.empty()) sprite->name = "图";
        }
        if (std::getenv("PICTURES")) {
            Seconds(0.4f);
            // Cuts off the folder by its length alone, so the path must start with it; the calling
            // test has checked that. Slashes are then replaced to give a single file name.
            std::string name = path.substr(std::strlen(GameFactory::UIFolder));
            std::replace(name.begin(), name.end(), '/', '-');
            SavePicture(name);
        }
        ShowWhole(object);
        Snapshot(320, 180).Paint(Program::Draw);
        for (const Ui::VisibleWidget& shown : Ui::VisibleWidgets()) {
            if (!Ui::IsOpaqueBackground(shown)) continue;
            EXPECT_LT(Transparency(*shown.widget), 0.05f) << path;
        }
        Destroy(object);
    }
    // Transparency of the widget at its most transparent pixel, from 0 to 1.
    static float Transparency(Widget& widget) {
        // Draws the widget over a plain background of the given colour. What shines through
        // differs between black and white: an opaque pixel gives a difference of 0, a half
        // transparent one about 0.5, an empty one 1.
        const auto over = [&](Color behind) {
            Snapshot picture(320, 180);
            picture.Paint([&](Painter& painter) {
                painter.Box({0, 0}, Screen::MinSize, 0, behind);
                widget.Draw(painter);
            });
            return picture;
        };
        const Snapshot black = over({0, 0, 0, 1}), white = over({});
        float maxDifference = 0;
        // Leaves out the outermost pixels of the picture, where a widget's edge may be blended
        // with the background. One colour channel is enough, as black and white differ equally in
        // all three.
        for (int x = 1; x < 319; ++x)
            for (int y = 1; y < 179; ++y)
                maxDifference = std::max(maxDifference, white.PixelAt(x, y).r - black.PixelAt(x, y).r);
        return maxDifference;
    }
};

TEST_F(TemplateTest, AllUiTemplatesAreLegible) {
    StartEmpty();
    for (const std::string& path : Templates::AllPaths()) {
        if (!path.starts_with(GameFactory::UIFolder)) continue;
        EXPECT_THAT(CheckTemplate(path), testing::IsEmpty()) << path;
        Paint(path);
    }
}

// No object behind a full-screen window can be tapped, also if the window has opened above another one.
TEST_F(TemplateTest, FullScreenWindowsBlockTapsOnObjectsBehindThem) {
    StartEmpty();
    // A window may keep its visible part in a separate object; otherwise the window's own object
    // is the view.
    const auto viewOf = [](const FullScreenWindow* window) {
        return window->viewObj ? window->viewObj : window->gameObject;
    };
    int whole = 0;
    for (const std::string& path : Templates::AllPaths()) {
        if (!path.starts_with(GameFactory::UIFolder)) continue;
        GameObject* object = Templates::Create(path, UIRoot::Current()->gameObject);
        const std::vector<FullScreenWindow*> windows = object->FindAllInSubtree<FullScreenWindow>(true);
        // Hides all windows first, so that each is tested without another window of the same
        // template over it.
        for (const FullScreenWindow* window : windows) viewOf(window)->SetActive(false);
        for (const FullScreenWindow* window : windows) {
            const GameObject* view = viewOf(window);
            if (window->gameObject != object && !window->closeBtn) continue;  // skips windows that are pages of another
            SCOPED_TRACE(path + " " + window->gameObject->name);
            std::vector<GameObject*> opened;
            // Walks from the view up to the template's root and switches on what is off, since an
            // object can't be seen or tapped below an inactive parent. The list makes it possible
            // to restore just these objects afterwards.
            for (GameObject* part = viewOf(window); part != object->Parent(); part = part->Parent()) {
                if (part->ActiveSelf()) continue;
                part->SetActive(true);
                opened.push_back(part);
            }
            Ui::Arrange();
            const auto* widget = view->Get<Widget>();
            // Smaller windows are skipped, because objects beside them may be tapped.
            if (widget && widget->size == Screen::MinSize) {
                ++whole;
                std::set<std::string> behind;
                // Tests 32 columns from -620 to 620 and 18 rows from -340 to 340, so 576 points
                // around the centre of the screen.
                for (float x = -620; x < 640; x += 40) {
                    for (float y = -340; y < 360; y += 40) {
                        const GameObject* hit = Input::HitTest({x, y});
                        // A point where nothing is hit fails too. The names are collected in a
                        // set, so a failure shows each culprit once instead of hundreds of points.
                        if (!hit || !hit->IsInSubtreeOf(view)) behind.insert(hit ? hit->name : "nothing");
                    }
                }
                EXPECT_THAT(behind, testing::IsEmpty());
            }
            for (GameObject* part : opened) part->SetActive(false);
        }
        Destroy(object);
        Frames();
    }
    // Without this, the test would pass unnoticed if the size condition above skipped all windows.
    EXPECT_GT(whole, 60);
}

// Each template is shown on a 16:9 screen, then on another shape, then on 16:9 again.
TEST_F(TemplateTest, ButtonsReturnToTheirPositionsAfterScreenSizeChanges) {
    StartEmpty();
    // Writes positions and sizes with one decimal, so that tiny rounding differences don't count
    // and a failure shows the name of the button that moved.
    const auto positionsOf = [](GameObject* object) {
        std::string all;
        for (const Widget* widget : object->FindAllInSubtree<Widget>(true)) {
            if (!widget->Get<ClickListener>()) continue;
            const glm::vec2 position = Ui::PositionOf(widget->gameObject), size = widget->size;
            all += Format("{0} {1:F1} {2:F1} {3:F1} {4:F1}\n", widget->gameObject->name, position.x, position.y, size.x,
                          size.y);
        }
        return all;
    };
    for (const std::string& path : Templates::AllPaths()) {
        if (!path.starts_with(GameFactory::UIFolder)) continue;
        GameObject* object = Templates::Create(path, UIRoot::Current()->gameObject);
        ShowWhole(object);
        for (auto* adapter : object->FindAllInSubtree<FullScreenUIAdapter>(true)) adapter->onResize = {};  // needs data
        Frames();
        const std::string before = positionsOf(object);
        // First a wider screen, then a taller one, then 16:9 again. Positions are compared only
        // after the last, which also leaves the right screen size for the next template.
        for (const auto& [width, height] : {std::pair(1680, 720), {1280, 960}, {1280, 720}}) {
            Device::SetScreenSize(width, height);
            Frames();
        }
        EXPECT_EQ(positionsOf(object), before) << path;
        Destroy(object);
        Frames();
    }
}

TEST_F(TemplateTest, EffectsNamedInTheTablesHaveTemplates) {
    StartEmpty();
    std::set<std::string> names;
    for (const auto& [id, skill] : ConfigManager::skillData.ConfigMap()) {
        // The set drops repeated names, as many skills may share an effect.
        names.insert({skill.mainEffectName, skill.castEffectName, skill.hitEffectName_1, skill.hitEffectName_2,
                      skill.hitEffectName_3});
    }
    for (const auto& [id, view] : ConfigManager::fighterViewConfig.ConfigMap()) names.insert(view.normalHitEffectName);
    // An empty name stands for no effect, so it needs no template.
    names.erase("");
    // Fails if the tables weren't loaded, in which case the loop below would have nothing to
    // check.
    EXPECT_GT(names.size(), 30u);
    for (const std::string& name : names) EXPECT_TRUE(Templates::Find(GameFactory::EffectFolder + name)) << name;
}
