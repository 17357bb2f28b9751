/*
 * Tests widgets of the interface and the lookups that supply their texts and icons. The fixture
 * starts an empty game for each test and keeps the object of the current UIRoot, below which tests
 * hang templates or widgets built by hand. A test then feeds a widget directly, lets time pass
 * where something animates, and reads labels, sprite names and active flags. Many expected values
 * depend on the config tables and on the naming of icons, so a change there shows up here.
 */
#include <gmock/gmock.h>

#include "Game.h"
#include "app/EventManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/AwardRoleItem.h"
#include "app/ui/Blinks.h"
#include "app/ui/FoldMenu.h"
#include "app/ui/PageIndicator.h"
#include "app/ui/PlayerFighterItem.h"
#include "app/ui/ProgressBars.h"
#include "app/ui/RewardView.h"
#include "app/ui/TagMenu.h"
#include "app/ui/ToolTips.h"
#include "app/ui/UIDisplayFighterControl.h"
#include "city/shops/ShopViewModel.h"
#include "config/ConfigManager.h"
#include "config/city/TaskConfig.h"
#include "config/fighters/FighterTraits.h"
#include "config/items/FighterEquipConfig.h"
#include "config/modes/ArenaAwardConfig.h"
#include "config/modes/MineConfig.h"
#include "net/records/NetAwards.h"
#include "net/records/NetItemInfo.h"
#include "platform/scene/Time.h"
#include "player/DisplayFighter.h"

using testing::ElementsAre;

namespace {

class DisplayTest : public Game {
protected:
    void SetUp() override {
        StartEmpty();
        root = UIRoot::Current()->gameObject;
    }

    template <class T>
    T* Make(const std::string& name) {
        return Templates::Create<T>("Prefabs/UI/" + name, root);
    }

    // Writes each award as icon name, X and count, so 5 of item 1000 become "1000X5". An award
    // without an icon name starts with the X.
    static std::vector<std::string> Describe(const AwardViewModel::List& awards) {
        std::vector<std::string> descriptions;
        for (const AwardViewModel& award : awards)
            descriptions.push_back(award.typeIconName + "X" + std::to_string(award.awardNum));
        return descriptions;
    }

    GameObject* root = nullptr;
};

}  // namespace

TEST_F(DisplayTest, RewardListsSkipUnknownItemsAndZeroCounts) {
    const int unknown = 9999;
    // Two of the four entries survive, in their order: item 300 with count 0 and the unknown 9999
    // are dropped. The third number of an entry has no effect on the text.
    EXPECT_THAT(Describe(AwardViewModel::TransformNetAward({{1000, 5, 9}, {300, 0, 9}, {300, 2, 9}, {unknown, 3, 3}})),
                ElementsAre("1000X5", "300X2"));
    EXPECT_THAT(Describe(AwardViewModel::TranslateNetItemInfo({{1001, 7}, {300, -1}})), ElementsAre("1001X7"));
    NetTaskRewardInfo task;
    task.gainStength = 6;
    task.gainLordExp = 20;
    task.rewardItemList = {{300, 1, 1}};
    EXPECT_THAT(Describe(AwardViewModel::TranslateNetTaskAward(task)), ElementsAre("X6", "X20", "300X1"));
    TaskConfig config;
    config.gold_reward = 10;
    config.rewardItemList = {{300, 2}};
    AwardViewModel::SetMainTaskConfig(config);
    // Filling the same config again must not append its rewards a second time: two entries remain,
    // not four.
    AwardViewModel::SetMainTaskConfig(config);
    EXPECT_THAT(Describe(config.awardModleList), ElementsAre("X10", "300X2"));
}

TEST_F(DisplayTest, RewardWindowHidesUnusedSlotsAndAcceptsTooManyRewards) {
    auto* window = Make<RewardView>("RewardView");
    window->Hide();
    window->Show("章节奖励", {{AwardViewType::Gold, 2000}, {AwardViewType::Item, 2, "4111"}});
    Seconds(0.5f);
    SavePicture("RewardView-two");
    EXPECT_TRUE(Sees("章节奖励"));
    EXPECT_TRUE(Sees("X2000"));
    EXPECT_FALSE(window->awardList[2]->IsActive());
    // A single reward shows its name; a reward with count 0 takes no place.
    window->Show("", {{AwardViewType::Gold, 0}, {AwardViewType::Item, 10, "300"}});
    Seconds(0.5f);
    SavePicture("RewardView-one");
    EXPECT_TRUE(Sees("万能魂石 X10"));
    EXPECT_FALSE(window->awardList[1]->IsActive());
    for (const size_t count : {5, 9, 14, 24}) {
        window->Show("签到奖励", AwardViewModel::List(count, {AwardViewType::Item, 2, "4111"}));
        Seconds(0.5f);
        SavePicture("RewardView-" + std::to_string(count));
    }
    window->Show("多", AwardViewModel::List(100, {AwardViewType::Diamond, 1}));
    // 100 rewards reach the last slot, and whatever exceeds the slots must not cause an error.
    EXPECT_EQ(window->awardList.back()->icon->name, IconData::DiamondIcon);
    EXPECT_TRUE(Tap("收下"));
    EXPECT_FALSE(window->IsShown());
}

// The first two numbers are the first and last rank of a range. 1 to 1 becomes the words for first
// place, 4 to 10 prints both numbers, and a last rank of 0 leaves the range open, so 51 and 0 read
// as 51 and beyond.
TEST_F(DisplayTest, RankRewardRowsShowTheirRankRange) {
    EXPECT_EQ(AwardRoleItem::GetRankDesc({1, 1, {}}), "第一名");
    EXPECT_EQ(AwardRoleItem::GetRankDesc({4, 10, {}}), "4-10名");
    EXPECT_EQ(AwardRoleItem::GetRankDesc({51, 0, {}}), "51以后");
    auto* row = Make<AwardRoleItem>("AwardRoleItem");
    row->SetData(15);
    EXPECT_EQ(row->rank->text, "11-20名");
    EXPECT_EQ(row->awardItemList[0]->IsActive(), true);
}

TEST_F(DisplayTest, AttributeBonusesAreListedOnePerLineWithoutZeros) {
    auto* display = GameObject::CreateWith<AttrDisplay>("attributes", root);
    display->label = GameObject::CreateWith<Label>("label", root);
    // Hp and MaxHp share one text, so the same words appear twice. Dodge at 0.01 gets no line: a
    // value this close to zero counts as zero.
    display->ShowAttrMap({{FighterAttrEnum::Hp, 12.5f}, {FighterAttrEnum::Dodge, 0.01f}, {FighterAttrEnum::MaxHp, 3}});
    EXPECT_EQ(display->label->text, "生命上限+12.5\n生命上限+3\n");
    display->ShowAttr(ConfigManager::itemData.GetConfigByID(300));
    // Item 300 has no attributes to show, and the lines of the previous call must be gone as well.
    EXPECT_EQ(display->label->text, "");
    display->ShowAttr(ConfigManager::itemData.GetConfigByID(5111));
    EXPECT_THAT(display->label->text, testing::HasSubstr("物理攻击+"));
}

TEST_F(DisplayTest, SmallHeroPortraitShowsIconStageAndStars) {
    auto* face = Make<PlayerFighterItem>("PlayerFighterItem");
    const NetFighterBriefInfo hero{121, 30, 3, FighterStage::Blue};
    face->Show(&hero);
    Seconds(0.1f);
    SavePicture("PlayerFighterItem-hero");
    EXPECT_EQ(face->icon->name, "hero121");
    // The border's name ends in the number of the enum value, so reordering FighterStage would
    // change which sprite is requested.
    EXPECT_EQ(face->stageBorder->name, "stageBorder_" + std::to_string(static_cast<int>(FighterStage::Blue)));
    EXPECT_TRUE(face->star->enableStars[2]->IsActive());
    EXPECT_FALSE(face->star->enableStars[3]->IsActive());
    face->Show(nullptr);
    EXPECT_FALSE(face->IsActive());
}

// Tabs count from 1, and 0 means no previous tab. The first reset reports (1, 0); the click on 1
// changes nothing, 7 lies beyond the three tabs, the tap on the third tab reports (3, 1) and its
// repetition nothing. The last reset reports (1, 0) and not (1, 3), because a reset forgets the
// previous tab.
TEST_F(DisplayTest, TabMenuReportsCurrentAndPreviousTabOncePerChange) {
    struct Subscriber : Tracked {
        std::vector<std::pair<int, int>> received;
        void OnTag(int current, int previous) { received.emplace_back(current, previous); }
    } subscriber;
    TagMenu* menu = nullptr;
    {
        Layout ui(*GameObject::Create("tabs", root));
        menu = TagMenu::Build(ui, {"全部", "前排", "后排"});
    }
    menu->Init({&subscriber, &Subscriber::OnTag});
    menu->ResetToBegin();
    menu->ClickOnIndex(1);
    menu->ClickOnIndex(7);
    EXPECT_TRUE(Tap("后排"));
    EXPECT_TRUE(Tap("后排"));
    menu->ResetToBegin();
    EXPECT_THAT(subscriber.received, ElementsAre(std::pair(1, 0), std::pair(3, 1), std::pair(1, 0)));
    EXPECT_EQ(menu->tagList[0]->btnBG->name, Skin::SelectedTab);
    EXPECT_EQ(menu->tagList[2]->btnBG->name, Skin::UnselectedTab);
}

TEST_F(DisplayTest, PageIndicatorHighlightsTheDotOfTheCurrentPage) {
    auto* pages = GameObject::CreateWith<PageIndicator>("pages", root);
    // Draws the children as one character each: x for the current page, a dot for another page, a
    // space for a hidden dot.
    const auto dots = [&] {
        std::string shown;
        for (const GameObject* dot : pages->gameObject->Children()) {
            shown += !dot->IsActive() ? ' ' : dot->Get<Sprite>()->name == Skin::SelectedPageDot ? 'x' : '.';
        }
        return shown;
    };
    pages->Show(2, 5);
    EXPECT_EQ(dots(), ".x...");
    pages->PrePage();
    // One step back from page 2 leads to page 1; this second step must stay there and not wrap
    // around.
    pages->PrePage();
    EXPECT_EQ(dots(), "x....");
    // The five dots made earlier are reused: two of them are hidden rather than removed, hence the
    // two spaces at the end.
    pages->Show(3, 3);
    pages->NextPage();
    EXPECT_EQ(dots(), "..x  ");
    pages->Show(1, 1);
    EXPECT_EQ(dots(), "     ") << "a single page has no dot";
}

TEST_F(DisplayTest, FoldMenuHidesItsContentAfterTheFoldAnimation) {
    GameObject* button = GameObject::Create("button", root);
    auto* menu = button->Add<FoldMenu>();
    GameObject* content = GameObject::Create("menu", root);
    content->SetActive(false);
    auto* tween = content->Add<TweenPosition>();
    menu->menuObjList = {content};
    menu->menuTweenList = {tween};
    Frames();
    ClickListener::Of(button)->Click();
    EXPECT_TRUE(menu->IsUnfolded());
    Seconds(0.5f);
    ClickListener::Of(button)->Click();
    ClickListener::Of(button)->Click();  // a tap while the menu folds doesn't unfold it
    // The state flips as soon as folding begins, but the content stays active until the animation
    // is over, so the two differ for a while.
    EXPECT_FALSE(menu->IsUnfolded());
    EXPECT_TRUE(content->IsActive());
    Seconds(0.5f);
    EXPECT_FALSE(content->IsActive());
}

TEST_F(DisplayTest, TooltipFadeReversesFromItsCurrentAlpha) {
    auto* tip = GameObject::CreateWith<FixedToolTip>("tip", root);
    tip->text = GameObject::CreateWith<Label>("text", tip->gameObject);
    Frames();
    Widget* widget = tip->Get<Widget>();
    EXPECT_EQ(widget->Alpha(), 0);
    tip->ShowText("说明", {100, 50, 0});
    Frames(5);
    const float halfway = widget->Alpha();
    EXPECT_GT(halfway, 0);
    // An empty text starts the fade-out. One frame later the alpha must lie below the value
    // reached so far, so the tip neither jumps to 1 first nor finishes its fade-in.
    tip->ShowText("", {});
    Frames();
    EXPECT_LT(widget->Alpha(), halfway);
    tip->ShowText("说明", {100, 50, 0});
    Seconds(2);
    EXPECT_EQ(widget->Alpha(), 1);
    EXPECT_EQ(tip->gameObject->Position(), glm::vec3(100, 50, 0));
}

TEST_F(DisplayTest, ProgressBarsClampAndRoundValues) {
    auto* object = GameObject::Create("bar", root);
    auto* label = object->Add<Label>();
    auto* sprite = object->Add<Sprite>();
    auto* normal = object->Add<NormalProgressBar>();
    normal->bar = sprite;
    normal->numLb = label;
    normal->UpdateProgress(-5, 100);
    EXPECT_EQ(sprite->fillFraction, 0);
    EXPECT_EQ(label->text, "0/100");
    // A maximum of 0 must give an empty bar instead of a division by zero.
    normal->UpdateProgress(3, 0);
    EXPECT_EQ(sprite->fillFraction, 0);
    auto* simple = object->Add<SimpleProgressBar>();
    simple->text = label;
    // 0.1 percent is shown as 1%, so progress that has begun doesn't read as 0%.
    simple->ShowProgress(0.001f);
    EXPECT_EQ(label->text, "1%");
    auto* sized = object->Add<SizeProgressBar>();
    sized->BarSp = sprite;
    sized->FullSize = 200;
    // A third of 200 is 66.67, which is cut to 66.
    sized->UpdateProgress(1, 3);
    EXPECT_EQ(sprite->size.x, 66);
}

TEST_F(DisplayTest, SecondCriticalHitDoesNotExtendTheScreenFlash) {
    auto* mask = GameObject::CreateWith<Widget>("mask", root);
    mask->gameObject->Add<MaskBlink>();
    EXPECT_FALSE(mask->enabled);
    EventManager::DispatchSimpleEvent(CustomEventType::Fighter_crit_hurt);
    Seconds(0.05f);
    EXPECT_TRUE(mask->enabled);
    EventManager::DispatchSimpleEvent(CustomEventType::Fighter_crit_hurt);
    // The next check comes 0.13 s after the first hit and 0.08 s after the second. The flash is
    // timed from the first, so it must be over.
    Seconds(0.08f);
    EXPECT_FALSE(mask->enabled);
}

TEST_F(DisplayTest, HeroModelAttacksWhenTappedAndRotatesBackAfterADrag) {
    GameObject* area = GameObject::Create("area", root);
    area->Add<Widget>()->size = {200, 200};
    GameObject* turned = GameObject::Create("model");
    auto* fighter = turned->Add<DisplayFighter>();
    fighter->anima = turned->Add<Animator>();
    World::Build([&] {
        auto* control = area->Add<UIDisplayFighterControl>();
        control->targetTrans = turned;
        control->SetCurDisplayFighter(fighter);
    });
    Frames();
    EXPECT_TRUE(Tap("area"));
    Frames();
    EXPECT_EQ(fighter->anima->Current(), "attack");
    // A horizontal drag turns the model one degree per unit, so 30 gives 30 degrees. The handlers
    // are called directly, without input events.
    ClickListener::Of(area)->dragHandler(area, {30, 0});
    EXPECT_NEAR(glm::degrees(glm::angle(turned->localRotation)), 30, 0.1f);
    ClickListener::Of(area)->dragEndHandler(area);
    Seconds(2);
    // Exact equality: the way back must end on the identity rotation itself, not merely near it.
    EXPECT_EQ(turned->localRotation, glm::quat(1, 0, 0, 0));
}

// An id without an entry yields a text and no null pointer, but the text differs by lookup: an
// item name is empty, an attribute reads 未定义属性 and a troop has the word null.
TEST_F(DisplayTest, TextAndIconLookupsHandleKnownAndUnknownIds) {
    EXPECT_EQ(TextManger::GetItemNameByItemId(1000), "金币");
    EXPECT_EQ(TextManger::GetItemNameByItemId(300), "万能魂石");
    EXPECT_EQ(TextManger::GetItemNameByItemId(-1), "");
    EXPECT_STREQ(TextManger::GetAttrDesc(FighterAttrEnum::MaxHp), "生命上限");
    EXPECT_STREQ(TextManger::GetAttrDesc(FighterAttrEnum::HealMulty), "未定义属性");
    EXPECT_STREQ(TextManger::GetTroopName(0), "null");
    EXPECT_STREQ(TextManger::GetBeastName(9), "玄武");
    EXPECT_STREQ(TextManger::GetShopTitle(ShopType::GangShop), "普通商店");
    EXPECT_STREQ(TextManger::GangPositions[3], "");
    EXPECT_EQ(TextManger::GetShopRefreshDesc(322), "是否花费{0:g}陨铁刷新该商店!");
    EXPECT_EQ(IconData::GetMineIcon(MineType::Exp_Big), "mine_5");
    EXPECT_EQ(IconData::GetMineIcon(MineType::Dimaond_Small), "mine_7");
    EXPECT_EQ(IconData::GetMineIcon(MineType::Dimaond_Big), "mine_8");
    EXPECT_EQ(IconData::GetJobTag(FighterProfession::HUNTER), "JobTag3");
    EXPECT_EQ(IconData::GetRareIcon(FighterRare::S), "S");
}

TEST_F(DisplayTest, GeneratedIconsShowACharacterForTheirHeroOrItem) {
    // Heroes and soldiers share the prefix hero, followed by their id; item icons are named by the
    // bare id.
    EXPECT_EQ(Skin::SealOf("hero121").text, "关");
    EXPECT_EQ(Skin::SealOf("hero201").text, "刀");  // a soldier's icon shows the character for his weapon
    EXPECT_EQ(Skin::SealOf("421").text, "铁");
    EXPECT_EQ(Skin::SealOf("5111").text, "刀");
    EXPECT_EQ(Skin::SealOf("1001").text, "钻");
    EXPECT_EQ(Skin::SealOf("4111").text, "典");
}
