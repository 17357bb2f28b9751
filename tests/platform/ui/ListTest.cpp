/*
 * Tests a scrolling list that fills a few row objects from many numbers, and a second list without
 * a scroll view. Each test fills a list through Show, moves the view by calls or drags, and
 * compares the numbers read back from the visible labels or the row positions. The expected values
 * follow from the row template: rows of 90 by 40 units with a gap of 10 repeat every 100 units
 * across and every 50 units down. SetUp builds a new world for each test and TearDown ends it, so
 * no scroll position carries over.
 */
#include "platform/ui/List.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numeric>

#include "platform/services/Device.h"
#include "platform/ui/Input.h"
#include "platform/ui/Ui.h"

using testing::ElementsAre;

namespace {

class NumberRow : public Component {
public:
    Label* label = nullptr;
    void Show(int number) { label->text = std::to_string(number); }
};

// The name must equal the one passed to ui.List below, and the builder must set row.label, which
// NumberRow::Show uses without a null check.
const Template<NumberRow> numberRow("Test/NumberRow", [](NumberRow& row, Layout& ui) {
    ui.Size(90, 40);
    row.label = ui.Label(20);
});

class ListTest : public testing::Test {
protected:
    void SetUp() override {
        World::Build([&] {
            Layout ui(*UIRoot::Create()->gameObject);
            ui.At(0, 0, [&] {
                view = ui.Scroll({.width = 300, .height = 200},
                                 [&] { list = ui.List<NumberRow>("Test/NumberRow", 3, {.gap = 10}); });
            });
            ui.At(0, 250, [&] { few = ui.List<NumberRow>("Test/NumberRow", 2, {.width = 200, .height = 90}); });
        });
    }
    void TearDown() override { World::Quit(); }

    // Returns 0 to count - 1, so a row's text equals its index and Read can tell which rows are
    // shown.
    static std::vector<int> Numbers(int count) {
        std::vector<int> numbers(static_cast<size_t>(count));
        std::iota(numbers.begin(), numbers.end(), 0);
        return numbers;
    }
    // Reads what a player would see: labels outside their clip area or outside the given list are
    // left out. The result is empty if nothing is visible, so front() and back() need at least one
    // visible row.
    static std::vector<std::string> Read(const ListBase* from) {
        std::vector<std::string> texts;
        for (const Ui::VisibleWidget& shown : Ui::VisibleWidgets()) {
            const auto* label = dynamic_cast<const Label*>(shown.widget);
            if (label && shown.IsInClip() && label->gameObject->IsInSubtreeOf(from->gameObject))
                texts.push_back(label->text);
        }
        // Sorts by value, because as strings "10" would come before "2". Every label in the list
        // must therefore hold a number, or std::stoi throws.
        std::ranges::sort(texts, {}, [](const std::string& text) { return std::stoi(text); });
        return texts;
    }

    ScrollView* view = nullptr;
    List<NumberRow>* list = nullptr;
    List<NumberRow>* few = nullptr;
};

}  // namespace

TEST_F(ListTest, ListCreatesOnlyTheVisibleRows) {
    list->Show(Numbers(1000), &NumberRow::Show);
    // 1000 rows in 3 columns make 334 lines. They take 334 * 50 units less the gap after the last
    // one, and the view shows 200 of them, which leaves a range of 16490.
    EXPECT_FLOAT_EQ(view->Range(), 334 * 50 - 10 - 200);
    EXPECT_THAT(Read(list), ElementsAre("0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11"));
    view->Scroll(75);
    EXPECT_EQ(Read(list).front(), "3");
    EXPECT_EQ(Read(list).back(), "17");
    list->ScrollTo(500);
    Ui::Arrange();  // a new layout must keep the scroll position
    // Row returns null for a row that has no object at the moment, as for row 0 below, so this
    // must be an ASSERT before the pointer is used.
    ASSERT_TRUE(list->Row(500));
    EXPECT_NEAR(Ui::PositionOf(list->Row(500)->gameObject).y, 0, 0.1);
    EXPECT_EQ(list->Row(0), nullptr);
    view->Scroll(1e6f);
    EXPECT_EQ(Read(list).back(), "999");
    // 1000 rows were shown and the list was scrolled to its end, yet it holds fewer than 25
    // children: row objects don't pile up.
    EXPECT_LT(list->gameObject->Children().size(), 25u);
}

TEST_F(ListTest, LastRowLeavesTheCoveredSideOfALongPhone) {
    constexpr int CoveredUnits = 44;
    view->isHorizontal = true;
    // With 0 columns, the rows of this horizontal view form a single line, so 20 of them are 1990
    // units long.
    list->columns = 0;
    list->Show(Numbers(20), &NumberRow::Show);
    const float range = view->Range();
    Device::SetScreenSize(1600, 720);
    EXPECT_EQ(view->Range(), range);
    // The wider screen alone changes nothing. The range grows only once the view touches the right
    // edge of the screen, where 44 units are covered.
    view->gameObject->localPosition.x = Screen::HalfSize().x - view->size.x / 2;
    EXPECT_EQ(view->Range(), range + CoveredUnits);
    list->Show(Numbers(2), &NumberRow::Show);  // 190 units of 300
    EXPECT_EQ(view->Range(), 0);
    // Three rows take 290 units. They would fit into 300, but not into the 256 that stay
    // uncovered, so 34 units of scrolling remain.
    list->Show(Numbers(3), &NumberRow::Show);
    EXPECT_EQ(view->Range(), 290 - (300 - CoveredUnits));
    // TearDown doesn't reset the device, so the screen size must be restored here for the tests
    // that follow.
    Device::Reset();
}

TEST_F(ListTest, ListKeepsItsScrollPositionUntilHidden) {
    list->Show(Numbers(100), &NumberRow::Show);
    view->Scroll(500);
    // 99 rows still leave a range of 1440, so position 500 stays valid. The 9 rows below are 140
    // units high, less than the view, which forces the position back to 0.
    list->Show(Numbers(99), &NumberRow::Show);
    EXPECT_FLOAT_EQ(view->Position(), 500);
    list->Show(Numbers(9), &NumberRow::Show);
    EXPECT_FLOAT_EQ(view->Position(), 0);
    list->Show(Numbers(100), &NumberRow::Show);
    view->Scroll(500);
    view->gameObject->SetActive(false);
    view->gameObject->SetActive(true);
    list->Show(Numbers(100), &NumberRow::Show);
    EXPECT_FLOAT_EQ(view->Position(), 0);
    // Starts from the far end, where neither of the two remaining rows would be visible if the
    // position weren't corrected.
    view->Scroll(1e6f);
    list->Show(Numbers(2), &NumberRow::Show);
    EXPECT_THAT(Read(list), ElementsAre("0", "1"));
    list->Clear();
    EXPECT_THAT(Read(list), ElementsAre());
}

// A flicked list goes on gliding while its rows are filled again, but not after a jump or with other contents.
TEST_F(ListTest, ListGlidesOnWhenItsRowsAreFilledAgain) {
    // Flicks the list, applies the change and tells whether the view still moves in the next
    // frame. The position is taken after the change, so that a jump made by the change itself
    // doesn't count as gliding.
    const auto glidesAfter = [&](const std::function<void()>& change) {
        list->Show(Numbers(1000), &NumberRow::Show);
        view->ResetPosition();
        Input::Drag({0, -60}, {0, 60});
        World::Frame(0.02f);
        change();
        const float position = view->Position();
        World::Frame(0.02f);
        return view->Position() > position;
    };
    EXPECT_TRUE(glidesAfter([&] { list->Show(Numbers(1001), &NumberRow::Show); }));
    EXPECT_TRUE(glidesAfter([&] { view->Scroll(50); }));  // for rows that were added before the visible ones
    EXPECT_FALSE(glidesAfter([&] { list->ScrollTo(500); }));
    EXPECT_FALSE(glidesAfter([&] {
        list->Clear();
        list->Show(Numbers(1000), &NumberRow::Show);
    }));
}

TEST_F(ListTest, ListWithoutScrollViewShowsAllRows) {
    // The handler may also take the index: number 2 at index 2 gives 2 * 10 + 2 = 22.
    few->Show(Numbers(3), [](NumberRow& row, int number, int index) { row.Show(number * 10 + index); });
    EXPECT_THAT(Read(few), ElementsAre("0", "11", "22"));
    few->Show(Numbers(1), &NumberRow::Show);
    EXPECT_THAT(Read(few), ElementsAre("0"));
}

TEST_F(ListTest, RightToLeftListStartsAtItsRightEdge) {
    view->isHorizontal = view->startsAtRight = true;
    list->columns = 0;
    list->Show(Numbers(20), &NumberRow::Show);
    // The view spans -150 to 150. Row 2 covers -140 to -50, while row 3 would end exactly at -150
    // and so isn't visible.
    EXPECT_THAT(Read(list), ElementsAre("0", "1", "2"));
    EXPECT_FLOAT_EQ(Ui::PositionOf(list->Row(0)->gameObject).x, 105);
    EXPECT_FLOAT_EQ(Ui::PositionOf(list->Row(1)->gameObject).x, 5);
    Input::Drag({0, 0}, {200, 0});  // rows move with the finger
    // The drag moves row 1 from 5 to 205, beyond the right edge, and row 2 from -95 to 105.
    EXPECT_EQ(Read(list).front(), "2");
    list->ScrollTo(10);
    EXPECT_NEAR(Ui::PositionOf(list->Row(10)->gameObject).x, 0, 0.1);
    view->Scroll(1e6f);
    EXPECT_FLOAT_EQ(Ui::PositionOf(list->Row(19)->gameObject).x, -105);
    list->Show(Numbers(2), &NumberRow::Show);
    EXPECT_FLOAT_EQ(Ui::PositionOf(list->Row(0)->gameObject).x, 105);
}

// A row that ends exactly at the edge of the view would look like the last one.
TEST_F(ListTest, LongHorizontalListClearlyCutsItsLastVisibleRow) {
    view->isHorizontal = true;
    list->columns = 0;
    list->cutsLastVisibleRow = true;
    // With the usual gap, rows end at 290, 390 and 490, so some of these widths would show a whole
    // row or nothing but a gap at the edge.
    for (float width = 300; width <= 500; width += 10) {
        SCOPED_TRACE(width);
        view->size.x = width;
        list->Show(Numbers(20), &NumberRow::Show);
        const GameObject* last = list->Row(std::stoi(Read(list).back()))->gameObject;
        // The part of the last row inside the view: the right edge of the view less the left edge
        // of the row, which lies 45 units left of its centre.
        const float visible = width / 2 - (Ui::PositionOf(last).x - 45);
        EXPECT_GE(visible, 22);
        EXPECT_LE(visible, 73);
    }
    list->Show(Numbers(3), &NumberRow::Show);  // all rows are visible: they keep their gap
    EXPECT_FLOAT_EQ(Ui::PositionOf(list->Row(1)->gameObject).x - Ui::PositionOf(list->Row(0)->gameObject).x, 100);
}
