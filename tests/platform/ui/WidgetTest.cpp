/*
 * Tests labels, text lists, sliders, tweens and floating texts by placing them under a new UI root
 * and reading their state back. Time passes only through World::Frame, mostly by way of Frames, so
 * animations run in fixed steps. Touches come from Input, and drawing goes either to a painter
 * that records texts or to a Snapshot whose bytes are added up. World::Quit after each test ends
 * the world, so widgets needn't be destroyed one by one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numeric>

#include "platform/scene/Camera.h"
#include "platform/scene/Time.h"
#include "platform/sdl/Snapshot.h"
#include "platform/ui/Input.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Ui.h"

using testing::ElementsAre;

namespace {

class WidgetTest : public testing::Test {
protected:
    void SetUp() override { root = UIRoot::Create(); }
    void TearDown() override { World::Quit(); }

    // Places the widget directly under the root, at its centre unless a test moves it, so the
    // positions used by the tests are also screen positions.
    template <class T>
    T* Make() {
        return GameObject::CreateWith<T>("widget", root->gameObject);
    }
    // Advances in steps of 0.05 seconds, rounded up to whole steps. The margin of 0.001 prevents
    // an extra frame when the sum falls slightly short of its target: 0.45 seconds must give 9
    // frames, not 10.
    static void Frames(float seconds) {
        for (float past = 0; past < seconds - 0.001f; past += 0.05f) World::Frame(0.05f);
    }

    UIRoot* root = nullptr;
};

// Collects the texts that are drawn.
class TextRecorder : public Painter {
public:
    // Grows with each Text call in drawing order. A test that draws twice must clear it in
    // between.
    std::string text;
    float right = 0;  // right end of the last part

private:
    void Text(glm::vec2 position, std::string_view part, float size, Color, glm::vec2) override {
        text += part;
        // Takes position.x as the left end of the part and adds its measured width, so it holds
        // for text that is aligned to the left.
        right = position.x + Measure(part, size).x;
    }
    void Push(glm::vec2, float, glm::vec2, float) override {}
    void Pop() override {}
    void PushClip(glm::vec2, glm::vec2) override {}
    void PopClip() override {}
    void Box(glm::vec2, glm::vec2, float, Color, Color) override {}
    void Frame(glm::vec2, glm::vec2, float, float, Color) override {}
    void Shadow(glm::vec2, glm::vec2, float, float, Color) override {}
    void Ellipse(glm::vec2, glm::vec2, Color, Color) override {}
    void Ring(glm::vec2, glm::vec2, float, Color) override {}
    void Line(glm::vec2, glm::vec2, float, float, Color) override {}
    void Fan(std::span<const glm::vec2>, std::span<const Color>) override {}
    void Draw(const Mesh&, Color, float) override {}
    float UnitsPerPixel() const override { return 1; }
};

// Joins the coloured pieces of each line, so that tests can compare where lines break without
// regard to colours.
std::vector<std::string> Texts(const std::vector<Label::Line>& lines) {
    std::vector<std::string> texts;
    for (const Label::Line& line : lines) {
        std::string text;
        for (const Label::Segment& piece : line.segments) text += piece.text;
        texts.push_back(text);
    }
    return texts;
}

}  // namespace

TEST_F(WidgetTest, ColorTagsChangeTheTextColorAndTakeNoSpace) {
    const Color red = Color::Bytes(255, 0, 0), green = Color::Bytes(0, 255, 0, 128);
    // A width of 0 means no wrapping, hence one line. Colours are nested: [-] returns to the one
    // before, so 丁 is red again after the green 丙, and the second [-] returns to the default.
    // Eight digits include the opacity, here 80 for 128.
    const auto lines = Label::WrapText("甲[FF0000]乙[00ff0080]丙[-]丁[-]戊[12]", 20, 0, {});
    ASSERT_EQ(lines.size(), 1u);
    const auto& pieces = lines[0].segments;
    // An ASSERT, since the checks below would otherwise read beyond the pieces.
    ASSERT_EQ(pieces.size(), 5u);
    EXPECT_EQ(pieces[1].color, red);
    EXPECT_EQ(pieces[2].color, green);
    EXPECT_EQ(pieces[3].color, red);
    EXPECT_EQ(pieces[4].text, "戊[12]");  // "[12]" is no colour tag, so it stays in the text
    EXPECT_EQ(Label::WithoutTags("[FF0000]攻击[-]+5"), "攻击+5");

    auto* label = Make<Label>();
    label->text = "[FF0000]攻击[-]";
    EXPECT_FLOAT_EQ(label->TextSize().x, Painter::Measure("攻击", 20).x);
    label->text.clear();
    EXPECT_EQ(label->TextSize(), glm::vec2(0));
}

TEST_F(WidgetTest, LinesDoNotBreakInsideWordsOrBeforePunctuation) {
    const float five = Painter::Measure("一二三四五", 20).x;
    // Five characters fit, but the comma would then begin the second line, so 五 moves down with
    // it. The line feed forces the last break.
    EXPECT_THAT(Texts(Label::WrapText("一二三四五，六七\n八", 20, five, {})),
                ElementsAre("一二三四", "五，六七", "八"));
    // The first line ends at the comma although 三四 would still fit behind it.
    EXPECT_THAT(Texts(Label::WrapText("一二，三四五。", 20, five, {})), ElementsAre("一二，", "三四五。"));
    // The Latin letters are narrower, so 得到gold fits as a whole. With two more characters it
    // doesn't, and gold moves down undivided.
    EXPECT_THAT(Texts(Label::WrapText("得到gold", 20, five, {})).size(), 1u);
    EXPECT_THAT(Texts(Label::WrapText("一次得到gold", 20, five, {})), ElementsAre("一次得到", "gold"));
}

TEST_F(WidgetTest, LabelShrinksItsTextToFitItsSize) {
    auto* label = Make<Label>();
    label->text = "一二三四五";
    // Room for four characters at size 20. Five fit at about size 16, while ten would need about
    // size 8, which the label refuses.
    label->size = {Painter::Measure("一二三四", 20).x, 26};
    EXPECT_TRUE(label->TextFits());
    EXPECT_LT(label->FittedFontSize(), 20);
    label->text = "一二三四五六七八九十";
    EXPECT_FALSE(label->TextFits());
    // 0 lifts the limit on the number of lines.
    label->maxLines = 0;
    label->size.y = 60;
    EXPECT_TRUE(label->TextFits());  // the text fits because it wraps into several lines
    label->maxLines = 1;
    label->size.x = 0;  // 0: no width limit
    EXPECT_TRUE(label->TextFits());
    EXPECT_FLOAT_EQ(label->FittedFontSize(), 20);
}

TEST_F(WidgetTest, LongPlayerNamesWrapToStayLegible) {
    const std::string name = "诸葛南宫慕容司马欧阳上官";  // long enough to need two lines
    auto* label = Make<Label>();
    label->text = name;
    label->size = {Painter::Measure("一二三四五六", 20).x, 26};
    // Twelve characters in the width of six would have to shrink to about size 10 to stay on one
    // line.
    EXPECT_FALSE(label->TextFits());
    auto* place = Make<Label>();
    // As a name, the same text in the same size may take a second line, which keeps it at 14 or
    // more. A short name isn't affected and stays at 20.
    place->isName = true;
    place->text = name;
    place->size = label->size;
    EXPECT_TRUE(place->TextFits());
    EXPECT_GE(place->FittedFontSize(), 14);
    place->text = "诸葛孔明";
    EXPECT_FLOAT_EQ(place->FittedFontSize(), 20);

    auto* upright = Make<VerticalText>();
    upright->fontSize = 25;
    // The texts have 12 and 31 characters. Different heights give different numbers of columns,
    // and the longer text may shrink further, down to 9.
    for (const std::string& its : {name, name + name + "诸葛南宫慕容司"}) {
        for (const float height : {100.0f, 137.0f, 270.0f}) {
            upright->text = its;
            upright->size = {27, height};
            EXPECT_GE(upright->FittedFontSize(), its == name ? 14 : 9) << its << " " << height;
        }
    }
}

TEST_F(WidgetTest, ColumnsOfVerticalTextDoNotBeginWithPunctuation) {
    // Marks each new column with a bar: a Push with another x than the one before means that
    // drawing has moved to the next column.
    struct ColumnRecorder : TextRecorder {
        float columnX = 0;
        void Push(glm::vec2 position, float, glm::vec2, float) override {
            // exchange stores the new x and returns the old one. columnX isn't reset between the
            // two drawings; only the text is cleared.
            if (std::exchange(columnX, position.x) != position.x) text += '|';
        }
    } recorder;
    auto* letter = Make<VerticalText>();
    letter->fontSize = 20;
    // Each character takes 1.12 times the font size, so four need 89.6 units. The extra unit keeps
    // rounding from pushing the fourth one out.
    letter->size = {200, 4 * 20 * 1.12f + 1};  // four characters per column
    letter->text = "一二三四！五六七，八九十？！";
    letter->Draw(recorder);
    // 四 would fit into the first column, but ！ would then begin the second, so both move. The last
    // column takes both marks after 十.
    EXPECT_EQ(recorder.text, "|一二三|四！五六|七，八九|十？！");
    recorder.text.clear();
    letter->text = "升[FF0000]VIP12[-]！";  // without colours; a word that moves along isn't cut
    letter->size.y = 5 * 20 * 1.12f + 1;
    letter->Draw(recorder);
    EXPECT_EQ(recorder.text, "|升|VIP12！");
}

TEST_F(WidgetTest, TextListKeepsOnlyItsLastLines) {
    auto* list = Make<TextList>();
    list->maxLines = 2;
    for (const char* line : {"一", "二", "三"}) list->Add(line);
    EXPECT_THAT(list->Lines(), ElementsAre("二", "三"));
}

// A long word would move to a second line, which isn't visible.
TEST_F(WidgetTest, SingleLineTextListCutsLongWords) {
    auto* list = Make<TextList>();
    // 26 units of height leave room for one line. The width of 200 is centred on 0, so its right
    // edge is at 100, the limit checked below.
    list->size = {200, 26};
    list->Add("[2E5C8C]刘备[-]:" + std::string(60, '8'));
    TextRecorder recorder;
    list->Draw(recorder);
    EXPECT_THAT(recorder.text, testing::MatchesRegex("刘备:8888888+…"));
    EXPECT_LE(recorder.right, 100);
    // The newest line takes the only visible place, so nothing of the long one is drawn any more.
    list->Add("短");
    recorder.text.clear();
    list->Draw(recorder);
    EXPECT_EQ(recorder.text, "短");
}

TEST_F(WidgetTest, SliderAndToggleCallTheirHandlersOnlyOnChanges) {
    auto* slider = Make<Slider>();
    int calls = 0;
    slider->onChange.Add({slider, [&] { ++calls; }});
    slider->Set(0.5f);
    // The same value again isn't a change. The 7 is limited to 1, which is the second change.
    slider->Set(0.5f);
    slider->Set(7);
    EXPECT_EQ(calls, 2);
    EXPECT_FLOAT_EQ(slider->Value(), 1);
    slider->size = {230, 30};
    // The values match a track of 200 units, 15 shorter than the slider at each end: -50 lies 50
    // units along it, and 50 / 200 = 0.25.
    Input::Press({-50, 0});
    EXPECT_FLOAT_EQ(slider->Value(), 0.25f);
    Input::Move({50, 0});
    Input::Release({50, 0});
    EXPECT_FLOAT_EQ(slider->Value(), 0.75f);

    auto* toggle = Make<Toggle>();
    toggle->size = {30, 30};
    // Writes 100 or 200 instead of counting, so the result shows both that the handler ran and
    // that IsOn was already updated by then.
    toggle->onChange.Add({toggle, [&] { calls = toggle->IsOn() ? 100 : 200; }});
    toggle->Set(true);
    EXPECT_EQ(calls, 100);
    EXPECT_TRUE(Input::Tap(toggle->gameObject));
    EXPECT_EQ(calls, 200);

    auto* bar = Make<ProgressBar>();
    // A maximum of 0 gives an empty bar instead of a division by zero, and 5 of 4 is limited to a
    // full one.
    bar->Set(5, 0);
    EXPECT_EQ(bar->Value(), 0);
    bar->Set(5, 4);
    EXPECT_EQ(bar->Value(), 1);
}

TEST_F(WidgetTest, TweenReachesItsTargetAndCallsItsFinishHandler) {
    auto* tween = Make<TweenPosition>();
    GameObject* object = tween->gameObject;
    int finished = 0;
    tween->to = {100, 0, 0};
    tween->seconds = 0.5f;
    tween->delay = 0.2f;
    tween->ease = Tween::Ease::Linear;
    tween->onFinished.Add({tween, [&] { ++finished; }});
    Frames(0.1f);
    EXPECT_EQ(object->localPosition.x, 0);  // a tween doesn't start by itself

    Time::Pause();  // an unscaled tween runs while the game is paused
    tween->PlayForward();
    // Of the 0.45 seconds, 0.2 are delay. The remaining 0.25 are half of the duration, so the
    // object is halfway to 100.
    Frames(0.45f);
    EXPECT_NEAR(object->localPosition.x, 50, 0.01);
    EXPECT_EQ(finished, 0);
    // Now 0.75 seconds have passed, more than the 0.7 for delay and movement, so the tween has
    // ended.
    Frames(0.3f);
    EXPECT_EQ(object->localPosition.x, 100);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(tween->IsRunning());

    tween->delay = 0;
    // With scaled time, the same tween must wait: first because the game is paused, then because
    // its object is inactive. It runs only after both are lifted, and the finish handler is then
    // called for the backward run too.
    tween->usesUnscaledTime = false;
    tween->PlayBackward();
    Frames(1);
    EXPECT_EQ(object->localPosition.x, 100);
    Time::Resume();
    object->SetActive(false);
    Frames(1);
    EXPECT_EQ(object->localPosition.x, 100);
    object->SetActive(true);
    Frames(0.6f);
    EXPECT_EQ(object->localPosition.x, 0);
    EXPECT_EQ(finished, 2);

    tween->PlayForward();
    Frames(0.1f);
    // Stops the tween in the middle of its run and returns the object to the start, without
    // calling the finish handler.
    tween->Reset();
    Frames(1);
    EXPECT_EQ(object->localPosition.x, 0);
    EXPECT_EQ(finished, 2);
}

TEST_F(WidgetTest, RestartedTweenDropsItsPreviousFinishHandler) {
    std::vector<int> ended;
    GameObject* object = GameObject::Create("camera");
    for (int run : {1, 2}) {
        // The second Begin meets a tween on the same object that has run for 0.1 of its 0.2
        // seconds. It must take over without calling the first handler, neither now nor later.
        Tween* tween = TweenPosition::Begin(object, 0.2f, {run, 0, 0});
        // run is captured by value, because the handler is called after the loop variable may have
        // changed.
        tween->onFinished.Add({root, [&ended, run] { ended.push_back(run); }});
        Frames(run == 1 ? 0.1f : 0.3f);
    }
    EXPECT_THAT(ended, ElementsAre(2));
    EXPECT_EQ(object->localPosition.x, 2);
}

TEST_F(WidgetTest, ValueTweenAnimatesAnyNumber) {
    GameObject* object = Make<Widget>()->gameObject;
    float value = 0;
    // The handler is called with the start value within Begin, before any frame. A Ref is needed
    // for the last check, as a plain pointer wouldn't notice that the tween is gone.
    const Ref<TweenValue> tween = TweenValue::Begin(object, 10, 20, 0.2f, [&](float now) { value = now; });
    EXPECT_EQ(value, 10);
    Frames(0.3f);
    EXPECT_EQ(value, 20);
    EXPECT_FALSE(tween);  // the tween is removed when it ends
}

TEST_F(WidgetTest, FollowerTracksItsTargetAndFloatingTextsExpire) {
    auto* camera = GameObject::CreateWith<Camera>("camera");
    camera->gameObject->localPosition = {0, 0, -10};
    GameObject* target = GameObject::Create("target");
    target->localPosition = {1, 0, 0};
    auto* follower = Make<Follower>();
    follower->Follow(target);
    // The target is 10 metres in front of the camera and 1 metre to the side, so its offset on the
    // screen is the number of units per metre at that distance. Follow sets the position at once,
    // without a frame.
    EXPECT_NEAR(follower->gameObject->localPosition.x, camera->UnitsPerMeter(10), 0.01);

    auto* floating = Make<FloatingText>();
    floating->Add("-486");
    // The 0.5 makes this text end later than the first: it is still there after 1.2 seconds and
    // gone after 1.7.
    floating->Add("暴击", Ink::Gold, 0.5f);
    EXPECT_THAT(floating->VisibleTexts(), ElementsAre("-486", "暴击"));
    Frames(1.2f);
    EXPECT_THAT(floating->VisibleTexts(), ElementsAre("暴击"));
    Frames(0.5f);
    EXPECT_TRUE(floating->VisibleTexts().empty());
}

TEST_F(WidgetTest, FloatingNumbersInQuickSuccessionAreAddedUp) {
    auto* floating = Make<FloatingText>();
    // Successive numbers with the same start and sign are added up: -12 and -30 give -42, and a-5
    // and a-500 give a-505. Another sign or start begins a new text.
    for (const char* text : {"-12", "-30", "a-5", "a-500", "+7", "+1"}) floating->Add(text);
    EXPECT_THAT(floating->VisibleTexts(), ElementsAre("-42", "a-505", "+8"));
    Frames(0.5f);
    // After half a second, +2 is no longer added to +8 but shown as a text of its own.
    floating->Add("+2");
    EXPECT_EQ(floating->VisibleTexts().back(), "+2");
}

// Near the upper edge of the screen, new numbers replace old ones instead of being stacked beyond the edge.
TEST_F(WidgetTest, FloatingTextsStayOnTheScreen) {
    auto* floating = Make<FloatingText>();
    floating->gameObject->localPosition.y = 300;
    for (int i = 0; i < 10; ++i) {
        // Alternating signs keep neighbouring numbers from being added up, so that ten separate
        // texts compete for the space.
        floating->Add((i % 2 ? "-" : "+") + std::to_string(i));
        Frames(0.1f);
        Snapshot().Paint([&](Painter& painter) { floating->Draw(painter); });
    }
    const std::vector<std::string> shown = floating->VisibleTexts();
    EXPECT_LE(shown.size(), 5u);
    EXPECT_EQ(shown.back(), "-9");

    // At the left and right edge, numbers are drawn completely.
    Destroy(floating->gameObject);
    // Adds up all bytes of a picture with a single number at x, as a measure of how much was
    // drawn. The number is destroyed afterwards, or it would also count in the next picture.
    const auto painted = [&](float x) {
        auto* number = Make<FloatingText>();
        number->gameObject->localPosition.x = x;
        number->Add("-2681");
        Frames(0.2f);
        Snapshot picture = Snapshot::CreateForScreen();
        picture.Paint([&](Painter& painter) { Ui::Draw(painter); });
        Destroy(number->gameObject);
        // The start value sets the type of the sum, which as a plain int could overflow for a
        // whole screen.
        return std::accumulate(picture.Bytes().begin(), picture.Bytes().end(), int64_t{0});
    };
    constexpr double OneDigit = 60000;
    const int64_t middle = painted(0);
    // The centre of the number is 5 units from the edge, so it would be cut if it weren't moved
    // inwards. The sums may differ by 12000, a fifth of OneDigit, which allows for other pixel
    // positions.
    for (const float x : {-1.0f, 1.0f}) EXPECT_NEAR(painted(x * (Screen::HalfSize().x - 5)), middle, OneDigit / 5) << x;
}
