/*
 * Checks where the layout puts widgets, how it reacts to later changes, and which layout mistakes
 * the checker reports. The fixture gives each test a fresh UI root. Its helper builds a part of
 * known size, so expected edges can be worked out by hand: x runs from -200 to 200 and y, growing
 * upwards, from -100 to 100. Lambdas passed to the builder store widget pointers in locals of the
 * test, which then reads positions. After changing a widget, a test calls Ui::Arrange or
 * World::Frame before reading positions again.
 */
#include "platform/ui/Layout.h"

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

#include "platform/services/Device.h"
#include "platform/ui/SampleWindow.h"
#include "platform/ui/TemplateCheck.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class LayoutTest : public testing::Test {
protected:
    void SetUp() override { root = UIRoot::Create()->gameObject; }
    // Ends the world that the root and the parts belong to, so widget pointers are used only
    // within one test.
    void TearDown() override { World::Quit(); }

    // Builds a layout of 400 x 200 in the middle of the screen.
    GameObject* Build(const std::function<void(Layout&)>& build) {
        GameObject* object = GameObject::Create("part", root);
        // The callback has run and the part is arranged when this returns: tests read the captured
        // pointers and positions straight afterwards, without Ui::Arrange.
        World::Build([&] {
            Layout ui(*object);
            ui.Size(400, 200);
            build(ui);
        });
        return object;
    }
    // A position is the centre of the widget, so an edge lies half a size away. Top adds half the
    // height because y grows upwards.
    static float Left(const Widget* widget) { return Ui::PositionOf(widget->gameObject).x - widget->size.x / 2; }
    static float Right(const Widget* widget) { return Ui::PositionOf(widget->gameObject).x + widget->size.x / 2; }
    static float Top(const Widget* widget) { return Ui::PositionOf(widget->gameObject).y + widget->size.y / 2; }

    GameObject* root = nullptr;
};

}  // namespace

TEST_F(LayoutTest, FlexibleRowElementTakesTheRemainingWidth) {
    Sprite* icon = nullptr;
    Label *name = nullptr, *count = nullptr;
    GameObject* button = nullptr;
    Build([&](Layout& ui) {
        ui.Row({.gap = 10}, [&] {
            icon = ui.Sprite(60, 60);
            // The column has no width of its own, which makes it the element that stretches; the
            // label inside takes its width.
            ui.Column([&] { name = ui.Label(20); });
            count = ui.Label(16, 50);
            button = ui.Button("用", 80, 40);
        });
    });
    EXPECT_FLOAT_EQ(Left(icon), -200);
    EXPECT_FLOAT_EQ(Top(icon), 100);
    // Fixed widths 60 + 50 + 80 and three gaps of 10 leave 180 for the name.
    EXPECT_FLOAT_EQ(name->size.x, 400 - 60 - 50 - 80 - 30);
    EXPECT_FLOAT_EQ(Left(name), -130);
    EXPECT_FLOAT_EQ(Right(button->Get<Widget>()), 200);
    // The 60 high icon sets the row's height, so the row spans y 100 to 40 and its centre is 70.
    EXPECT_FLOAT_EQ(Ui::PositionOf(button).y, 70);  // vertically centred in the row

    // A hidden element gives up its width and its gap, so the name grows by 90 and the count moves
    // to the right edge.
    button->SetActive(false);
    Ui::Arrange();
    EXPECT_FLOAT_EQ(Right(count), 200);
}

TEST_F(LayoutTest, ColumnSpreadsAndAlignsItsElements) {
    Sprite *first = nullptr, *last = nullptr, *middle = nullptr;
    Build([&](Layout& ui) {
        // Between shares the free height among the gaps: 200 - 3 * 20 = 140, so 70 for each of the
        // two. The middle sprite then spans y 10 to -10.
        ui.Column({.width = 400, .height = 200, .align = Align::Between, .crossAlign = Align::End}, [&] {
            first = ui.Sprite(40, 20);
            middle = ui.Sprite(60, 20);
            last = ui.Sprite(40, 20);
        });
    });
    EXPECT_FLOAT_EQ(Top(first), 100);
    EXPECT_FLOAT_EQ(Right(middle), 200);
    EXPECT_FLOAT_EQ(Ui::PositionOf(middle->gameObject).y, 0);
    EXPECT_FLOAT_EQ(Top(last), -80);
}

TEST_F(LayoutTest, TableSortsItsRowsAndSkipsHiddenRows) {
    Table* table = nullptr;
    Build([&](Layout& ui) { table = ui.Table(2, {.gap = 10}); });
    std::vector<GameObject*> rows;
    for (const char* name : {"3", "1", "4", "2"}) {
        GameObject* row = GameObject::Create(name, table->gameObject);
        row->Add<Widget>()->size = {100, 30};
        rows.push_back(row);
    }
    // With the fourth row hidden, the other three fill the two columns in creation order. The
    // third starts the second line, at 100 - 30 - 10 = 60.
    rows[3]->SetActive(false);
    Ui::Arrange();
    EXPECT_FLOAT_EQ(Left(rows[0]->Get<Widget>()), -200);
    EXPECT_FLOAT_EQ(Left(rows[1]->Get<Widget>()), -90);
    EXPECT_FLOAT_EQ(Top(rows[2]->Get<Widget>()), 60);

    // Sorting by name gives 1, 2, 3, 4, which are the indices 1, 3, 0, 2 of the vector. The row
    // shown again takes the second column, and "3" starts the second line.
    table->compare = [](GameObject* one, GameObject* other) { return one->name.compare(other->name); };
    rows[3]->SetActive(true);
    Ui::Arrange();
    EXPECT_THAT(table->Rows(), ElementsAre(rows[1], rows[3], rows[0], rows[2]));
    EXPECT_FLOAT_EQ(Left(rows[3]->Get<Widget>()), -90);
    EXPECT_FLOAT_EQ(Top(rows[0]->Get<Widget>()), 60);
}

TEST_F(LayoutTest, RowHeightGrowsWithItsText) {
    Label* text = nullptr;
    GameObject* row = GameObject::Create("row", root);
    World::Build([&] {
        Layout ui(*row);
        // Height 0 leaves the height to the content, while the width of 200 forces the text to
        // wrap.
        ui.Size(200, 0);
        text = ui.Paragraph(20);
    });
    const float before = row->Get<Widget>()->size.y;
    text->text = "人来人往的城里有许多可看的东西，还有许多可以做的事情";
    Ui::Arrange();
    EXPECT_GT(row->Get<Widget>()->size.y, before * 2);
    EXPECT_TRUE(text->TextFits());
    // The row must grow instead of the text shrinking to fit, so the font size stays as requested.
    EXPECT_FLOAT_EQ(text->FittedFontSize(), 20);
}

// A widget that has changed is arranged again before the next drawing, together with its neighbours.
TEST_F(LayoutTest, LayoutUpdatesAutomaticallyAfterChanges) {
    Label* name = nullptr;
    Sprite *icon = nullptr, *last = nullptr;
    GameObject *page = nullptr, *line = nullptr;
    Build([&](Layout& ui) {
        page = ui.Column({.gap = 10}, [&] {
            line = ui.Row({.gap = 10}, [&] {
                name = ui.Text("甲", 20);
                icon = ui.Sprite(40, 40);
            });
            last = ui.Sprite(40, 20);
        });
    });
    const float left = Left(icon), top = Top(last);
    name->text = "甲乙丙";
    Ui::Arrange();
    // Two more characters at size 20 widen the name by about 40. Glyph widths need not be exact,
    // hence the tolerance of 1.
    EXPECT_NEAR(Left(icon), left + 40, 1);

    icon->size.y = 100;
    Ui::Arrange();
    // The line grows from 40 to 100 high with its icon, pushing the next column element down by
    // 60.
    EXPECT_FLOAT_EQ(Top(last), top - 60);

    // Changes of a hidden object take effect when it is shown again.
    page->SetActive(false);
    name->text = "甲";
    line->SetActive(false);
    Ui::Arrange();
    page->SetActive(true);
    Ui::Arrange();
    // The hidden line takes neither height nor gap, so the last sprite moves to the top of the
    // column.
    EXPECT_FLOAT_EQ(Top(last), 100);
    line->SetActive(true);
    Ui::Arrange();
    EXPECT_FLOAT_EQ(Left(icon), left);
    // The icon is still 100 high, so the last sprite returns to its lowered place, not to its
    // first one.
    EXPECT_FLOAT_EQ(Top(last), top - 60);
}

TEST_F(LayoutTest, MovingAWidgetInsideALayoutReportsABug) {
    Sprite *placed = nullptr, *free = nullptr;
    Label* apart = nullptr;
    Build([&](Layout& ui) {
        placed = ui.Sprite(40, 40);
        placed->size.y = 60;
        ui.At(0, 0, [&] { free = ui.Sprite(40, 40); });
        apart = ui.IgnoreLayout(ui.Label(20, 120));
    });
    EXPECT_FLOAT_EQ(apart->size.x, 120);  // the code may need it to choose the position
    // The offset is set on the parent, the object that At positions, not on the sprite inside it.
    free->gameObject->Parent()->localPosition.x = 70;
    apart->gameObject->localPosition.x = 80;
    placed->size.x = 50;
    Ui::Arrange();
    // Sizes set by code are kept, both the height set while building and the width set later.
    EXPECT_EQ(placed->size, glm::vec2(50, 60));
    EXPECT_FLOAT_EQ(Ui::PositionOf(free->gameObject).x, 70);
    EXPECT_FLOAT_EQ(Ui::PositionOf(apart->gameObject).x, 80);

    placed->gameObject->localPosition.x = 90;
    // The macro passes only if the statement raises exactly one nonfatal failure containing this
    // text. The layout also puts the widget back, as the next line checks.
    EXPECT_NONFATAL_FAILURE(Ui::Arrange(), "belongs to the layout");
    EXPECT_FLOAT_EQ(Left(placed), -200);
}

// A tween moves a widget from the position that the layout gives it, and the neighbours stay in place.
TEST_F(LayoutTest, TweensCanMoveWidgetsInsideALayout) {
    Widget *above = nullptr, *row = nullptr, *below = nullptr, *pin = nullptr, *button = nullptr, *next = nullptr;
    Build([&](Layout& ui) {
        ui.At(0, 0, [&] {
            ui.Table(1, {.gap = 10}, [&] {
                for (Widget** each : {&above, &row, &below}) *each = ui.Sprite(100, 30);
            });
        });
        pin = ui.Pin(Align::End, Align::Start, [&] { ui.Sprite(40, 40); })->Get<Widget>();
        ui.Row([&] {
            button = ui.Sprite(40, 40);
            next = ui.Sprite(40, 40);
        });
    });
    const float rowTop = Top(row), belowTop = Top(below), nextLeft = Left(next);
    for (Widget* widget : {row, pin, button}) {
        GameObject* object = widget->gameObject;
        const float start = object->localPosition.y;
        TweenPosition::Begin(object, 0.2f, object->localPosition + glm::vec3(0, 50, 0));
        // 20 frames of 0.02 s last 0.4 s, twice the tween's duration, so the checks also cover
        // arranging after the tween has ended.
        for (int frame = 0; frame < 20; ++frame) {
            World::Frame(0.02f);
            widget->size.x += 1;  // its surroundings are arranged again while it moves
            Ui::Arrange();
        }
        EXPECT_FLOAT_EQ(object->localPosition.y, start + 50);
    }
    EXPECT_FLOAT_EQ(Top(below), belowTop);
    // The button grew by 1 in each of 20 frames. Its neighbour follows this new width but not the
    // vertical move.
    EXPECT_FLOAT_EQ(Left(next), nextLeft + 20);

    above->gameObject->SetActive(false);
    Ui::Arrange();
    // Three rows with gaps are 110 high, two are 70. The centred table's top drops from 55 to 35,
    // and the row, now first, rises from 15 to 35. The tween's 50 stays on top of that.
    EXPECT_FLOAT_EQ(Top(row), rowTop + 50 + 20);  // the table, now shorter, is centred at its position
}

TEST_F(LayoutTest, TextDetectsWhetherItsBackgroundIsDark) {
    Label *onCard = nullptr, *onIcon = nullptr, *onButton = nullptr, *onTab = nullptr;
    Sprite* tab = nullptr;
    Build([&](Layout& ui) {
        ui.Card({.width = 300, .height = 180}, [&] {
            onCard = ui.Label(20);
            ui.Stack(60, 60, [&] {
                ui.Sprite(60, 60, "关羽");
                onIcon = ui.Label(16);
            });
            onButton = ui.Button("好", 80, 30)->Get<Button>()->label;
        });
        tab = ui.Tab("全部");
        onTab = tab->gameObject->FindInSubtree<Label>();
    });
    EXPECT_FALSE(Label::IsOnDarkBackground(*onCard));
    // The icon's sprite lies between this label and the light card, and the nearer background
    // decides.
    EXPECT_TRUE(Label::IsOnDarkBackground(*onIcon));
    EXPECT_TRUE(Label::IsOnDarkBackground(*onButton));
    EXPECT_FALSE(Label::IsOnDarkBackground(*onTab));
    // The answer follows the sprite's current name, with no arranging in between.
    tab->name = Skin::SelectedTab;
    EXPECT_TRUE(Label::IsOnDarkBackground(*onTab));
}

TEST_F(LayoutTest, LayoutCheckReportsOverlappingButtonsAndCutOffTexts) {
    EXPECT_THAT(CheckTemplate("Test/SampleWindow"), IsEmpty());
    EXPECT_THAT(CheckTemplate("Test/SampleCard"), IsEmpty());
    EXPECT_THAT(CheckTemplate("Test/Nothing"), ElementsAre(HasSubstr("no template")));

    GameObject* part = Build([&](Layout& ui) {
        ui.At(0, 0, [&] { ui.Button("甲", 100, 40); });
        ui.At(60, 0, [&] { ui.Button("乙", 100, 40); });
    });
    // The buttons span x -50 to 50 and 10 to 110, so they share 40 units. ElementsAre demands
    // exactly one fault, here and for the cut-off text below.
    EXPECT_THAT(FindLayoutFaults(part), ElementsAre(HasSubstr("cover each other")));
    part = Build([&](Layout& ui) {
        ui.Label(20, 60)->text = "这个名字比它的位置长得多";
        // The buttons of a stack may overlap: only one of them is shown at a time.
        ui.Stack(100, 40, [&] {
            ui.Button("领取", 100, 40);
            ui.Button("已领取", 100, 40);
        });
    });
    EXPECT_THAT(FindLayoutFaults(part), ElementsAre(HasSubstr("cut off")));
    part = Build([&](Layout& ui) { ui.Card({.width = 100, .height = 40}, [&] { ui.Button("出战", 180, 60); }); });
    // Contains allows further faults besides the button being larger than its card.
    EXPECT_THAT(FindLayoutFaults(part), testing::Contains(HasSubstr("leaves")));
}

// A full-screen object follows the screen's size: backgrounds cover it, edges keep their contents, the rest stays in
// the middle.
TEST_F(LayoutTest, FullScreenLayoutAdaptsToTheShapeOfTheScreen) {
    Widget *shade = nullptr, *close = nullptr, *tab = nullptr, *text = nullptr;
    GameObject* window = GameObject::Create("window", root);
    World::Build([&] {
        Layout ui(*window);
        ui.FullScreen();
        shade = ui.Add<Widget>(Screen::Full, Screen::Full);
        ui.Pin(Align::End, Align::Start, [&] { close = ui.Add<Widget>(40, 40); });
        ui.AtEdge(Align::Start, Align::End, -600, -300, [&] { tab = ui.Add<Widget>(40, 40); });
        ui.At(100, 50, [&] { text = ui.Add<Widget>(40, 40); });
    });
    const auto positionOf = [](const Widget* widget) { return Ui::PositionOf(widget->gameObject); };
    struct Case {
        int width, height;
        glm::vec2 size, outward;
    };
    // Outward is how far edge contents move from their place on a 1280 x 720 screen. For 2400 x
    // 1080 the width is 1600, so 800 - 640 - 44 = 116. At 1360 x 720 the extra 40 per side is less
    // than 44, so nothing moves. At 3000 x 1000 the width stops at 1680 instead of 2160.
    constexpr Case Cases[] = {
        {1280, 720, {1280, 720}, {0, 0}},   {2400, 1080, {1600, 720}, {116, 0}},  // 44 units at each side stay free
        {1024, 768, {1280, 960}, {0, 120}}, {3000, 1000, {1680, 720}, {156, 0}},  // longer than any phone
        {1360, 720, {1360, 720}, {0, 0}},   {640, 360, {1280, 720}, {0, 0}},
    };
    for (const Case& device : Cases) {
        SCOPED_TRACE(device.width);
        Device::SetScreenSize(device.width, device.height);
        // A frame alone must pick up the new screen size; Ui::Arrange is not called here.
        World::Frame(0.02f);
        EXPECT_EQ(shade->size, device.size);
        EXPECT_EQ(positionOf(shade), glm::vec2(0));
        EXPECT_EQ(positionOf(close), glm::vec2(604, 324) + device.outward);
        EXPECT_EQ(positionOf(tab), glm::vec2(-600, -300) - device.outward);
        EXPECT_EQ(positionOf(text), glm::vec2(100, 50));
    }
    // The screen size is not part of the world that TearDown ends, so it is reset here. The checks
    // above are EXPECT, not ASSERT, so a failure still reaches this line.
    Device::Reset();
}
