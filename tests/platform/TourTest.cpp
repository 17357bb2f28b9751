/*
 * Plays short step scripts against a small scene, and checks the result of the tour and the
 * screenshots it saves. The scene has a button, a label that shows how often it was pressed, and
 * an input. The steps find these by their visible texts, so script and scene must agree.
 */
#include "platform/program/Tour.h"

#include "platform/ScratchFolder.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ui.h"

namespace {

// Counts the presses of a button in a label, and hides the button after three.
class Counter : public Component {
public:
    Label* label = nullptr;
    void OnPress(GameObject* button) {
        label->text = "按了" + std::to_string(++m_count) + "次";
        button->SetActive(m_count < 3);
    }

private:
    int m_count = 0;
};

const SceneTemplate scene("TourTest", [] {
    auto* counter = GameObject::CreateWith<Counter>("counter");
    Layout ui(*GameObject::Create("page", UIRoot::Create()->gameObject));
    ui.FullScreen();
    ui.Land();
    // The handler writes to counter->label, which is set in the next line, before anything can be
    // pressed.
    OnClick(ui.Button("按钮"), {counter, &Counter::OnPress});
    counter->label = ui.Text("还没按过", 20);
    ui.Input("请输入");
});

const SceneTemplate bare("BareTourTest", [] { UIRoot::Create(); });

class TourTest : public ScratchFolder {
protected:
    ~TourTest() override { World::Quit(); }

    // Returns the tour's result: 0 if the steps succeeded, 1 if one failed.
    int Play(const std::string& steps, const std::string& scene = "TourTest") {
        Put("steps/1.txt", steps);
        Scenes::Load(scene);
        return Tour((folder / "steps").string(), (folder / "pictures").string()).Play();
    }
};

TEST_F(TourTest, PlaythroughRunsItsStepsAndSavesScreenshots) {
    // After the second tap the label reads 按了2次, so `gone` succeeds. `maybe` lets the tap on a
    // missing button pass.
    EXPECT_EQ(
        Play("# presses it twice\nscene TourTest\ntap 按钮\nwait 按了1次\ntap 按钮\n\nmaybe tap 没有\ngone 按了1次\n"
             "type 请输入 你好\npicture end\n"),
        0);
    EXPECT_EQ(Files::List("pictures"), std::vector<std::string>{"01-end.png"});
}

TEST_F(TourTest, PlaythroughFailsIfAScreenshotHasNoBackground) {
    EXPECT_EQ(Play("picture bare\n", "BareTourTest"), 1);
}

TEST_F(TourTest, FollowStepOfThePlaythroughTapsAButtonUntilItDisappears) {
    EXPECT_EQ(Play("follow 按钮\nwait 按了3次\nfollow 没有\n"), 0);
}

TEST_F(TourTest, PlaythroughFailsIfAStepTimesOutOrIsUnknown) {
    EXPECT_EQ(Play("within 0.2 wait 按了1次\n"), 1);
    EXPECT_EQ(Play("within 0.2 dance\n"), 1);
    // Both runs number their pictures from 1, so they leave a single file.
    EXPECT_EQ(Files::List("pictures"), std::vector<std::string>{"01-failed.png"});
}

}  // namespace
