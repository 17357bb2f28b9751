/*
 * Runs the detail window of one beast, with a level page and a feeding page of which one is open
 * at a time. Show stores the beast, notes its level and stage, builds its piece, starts listening
 * and opens the level page. When the beast changes, OnBeastGrown compares it with the noted values
 * to find the gain, then UpdateDisplay redraws the window and the open page. Hide closes the pages
 * and the dialog and drops the beast.
 */
#include "player/beasts/BeastInfoWindow.h"

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/GrowingNumber.h"
#include "app/ui/SideSheet.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIDisplayFighterControl.h"
#include "config/lords/BeastConfig.h"
#include "platform/base/Numbers.h"
#include "platform/field/Field.h"
#include "player/BeastInfo.h"
#include "player/DisplayFighter.h"
#include "player/beasts/BeastEvolveWindow.h"
#include "player/beasts/BeastLvUpWindow.h"
#include "player/beasts/BeastPainting.h"
#include "player/beasts/BeastStageUpWindow.h"
#include "player/fighters/FighterAttrDisplay.h"
#include "player/items/BuyTipOpt.h"
#include "player/items/SkillItems.h"
#include "skills/SkillInfo.h"

namespace {

// UpdateDisplay pairs this array with attrLbList by index, so the order here is the order of the
// labels.
constexpr FighterAttrEnum Attributes[] = {FighterAttrEnum::Power_physical, FighterAttrEnum::Power_magical,
                                          FighterAttrEnum::Armor_physical, FighterAttrEnum::Armor_magical,
                                          FighterAttrEnum::Hp};

std::string AttrText(const BeastInfo& beast, FighterAttrEnum type) {
    // A beast without growth for this attribute gets a blank label. Otherwise the value is growth
    // times level, rounded: 1.2 at level 7 is 8.4, shown as 8.
    const float* growth = beast.config->growAttrValueMap.Find(type);
    if (!growth) return "";
    return Format("{0}：{1}", TextManger::GetAttrDesc(type), RoundHalfEven(*growth * static_cast<float>(beast.curLv)));
}

// Fills every slot, also those past the end of skills, so that nothing of an earlier beast stays
// behind: with 4 slots and 2 skills, the last two are bound to null.
void ShowSkills(const std::vector<BaseSkillItem*>& items, const std::vector<std::shared_ptr<SkillInfo>>& skills,
                const OrderedMap<int, int>& lockSkillMap) {
    for (size_t i = 0; i < items.size(); ++i) {
        const std::shared_ptr<SkillInfo> skill = i < skills.size() ? skills[i] : nullptr;
        items[i]->DataBind(skill);
        // Only a locked skill found in lockSkillMap names the stage that unlocks it. The other
        // slots get an empty tip, which replaces an older one.
        const int* stage = skill && skill->IsLock() ? lockSkillMap.Find(skill->typeId) : nullptr;
        items[i]->SetAddTip(
            stage ? EngineUtils::ColorSurrondText(Theme::Cost, Format(TextManger::BeastSkillStage, *stage)) : "");
    }
}

}  // namespace

void BeastInfoWindow::Init() {
    pages->Init({this, &BeastInfoWindow::OnPageChange});
    lvUpWindow->Init();
    stageUpWindow->Init();
    beastEvolveWindow->Init();
    FullScreenWindow::Init();
}

void BeastInfoWindow::Show(const std::shared_ptr<BeastInfo>& beast) {
    if (!beast || !beast->config) return;
    // Closes the pages and the dialog of the previous beast. It also nulls info, so the new beast
    // must be stored after it.
    Hide();
    info = beast;
    // The starting point for OnBeastGrown. Without it, the first update would count the difference
    // to another beast's level as a gain.
    m_displayedLevel = info->curLv;
    m_displayedStage = info->config->stage;
    powerLb->Set(info->power);
    if (m_beastPiece) Destroy(m_beastPiece->gameObject);
    m_beastPiece = GameFactory::CreateUIDisplayFighter(info->config->prefabName);
    GameFactory::InitWithParentTransform(m_beastPiece->gameObject, pieceParent);
    displayControl->SetCurDisplayFighter(m_beastPiece.Get());
    Show();
    Listen(*info, BeastInfo::BeastUpdateAll, &BeastInfoWindow::OnBeastGrown);
    Listen(*info, BeastInfo::BeastUpLuckyValue, &BeastInfoWindow::OnBeastFed);
    Listen(CustomEventType::User_ItemNum_Change, &BeastInfoWindow::UpdateNotify);
    Listen(CustomEventType::User_CurrencyNum_Change, &BeastInfoWindow::UpdateNotify);
    pages->Show(LvPage);
}

void BeastInfoWindow::Hide() {
    lvUpWindow->Hide();
    stageUpWindow->Hide();
    beastEvolveWindow->Hide();
    FullScreenWindow::Hide();
    info = nullptr;
}

void BeastInfoWindow::OnPageChange(int page, int) {
    if (!info) return;
    // The last stage has nothing to feed towards, so the player gets a tip and goes back to the
    // level page.
    if (page == StagePage && info->config->IsMaxStage()) {
        SimpleTip::ShowTip(Format(TextManger::BeastMaxStage, TextManger::GetBeastName(info->config->type)));
        pages->Show(LvPage);
    } else if (page == StagePage) {
        lvUpWindow->Hide();
        stageUpWindow->Show(info);
    } else {
        stageUpWindow->Hide();
        lvUpWindow->Show(info);
    }
}

// Shows the attributes gained by level-ups as floating texts. If the beast has reached a new stage, switches from the
// feeding page to the level page.
void BeastInfoWindow::OnBeastGrown() {
    if (!info->config) {  // unknown type id: the client's tables are older than the server's
        // Hide nulls info, which everything below uses.
        Hide();
        return;
    }
    // Takes the old level and stores the new one in one step, so each gain is reported once. Going
    // from 10 to 12 gives 2, and a growth of 1.5 then shows a gain of 3. An update without a new
    // level gives 0 and skips the effects.
    const int levels = info->curLv - std::exchange(m_displayedLevel, info->curLv);
    if (levels > 0) {
        FighterAttrMap gainedAttributes;
        for (const FighterAttrEnum type : Attributes) {
            gainedAttributes[type] = info->config->growAttrValueMap.Get(type) * static_cast<float>(levels);
        }
        attributeGainDisplay->Show(gainedAttributes);
        m_beastPiece->SetAnimaTrigger("shout");
    }
    UpdateDisplay();
    if (std::exchange(m_displayedStage, info->config->stage) != info->config->stage) pages->Show(LvPage);
}

void BeastInfoWindow::OnBeastFed() {
    m_beastPiece->ShowReact();
    UpdateNotify();
}

void BeastInfoWindow::UpdateDisplay() {
    const BeastConfig& config = *info->config;
    nameLb->text = Format("{0}{1}阶", TextManger::GetBeastName(config.type), config.stage);
    lvLb->text = Format("{0}级", info->curLv);
    powerLb->Show(info->power);
    painting->Show(&config);
    m_beastPiece->ShowStage(2 * config.stage);
    for (size_t i = 0; i < attrLbList.size(); ++i) attrLbList[i]->text = AttrText(*info, Attributes[i]);
    ShowSkills(activeSkillItemList, info->activeSkillList, config.lockActiveSkillMap);
    ShowSkills(passiveSkillitemList, info->passiveSkillList, config.lockPassiveSkillMap);
    UpdateNotify();
    // A hidden page is skipped because it may hold no beast: the feeding page nulls its own in
    // Hide, and its UpdateDisplay would dereference it.
    for (FullScreenWindow* page : std::initializer_list<FullScreenWindow*>{lvUpWindow, stageUpWindow})
        if (page->IsShown()) page->UpdateDisplay();
}

// Also runs alone when items, currency or the beast's feeding value change, without redrawing the
// rest. It dereferences info, so a beast must be set.
void BeastInfoWindow::UpdateNotify() {
    LvNotifyObj->SetActive(info->CanUpLv());
    StageNotifyObj->SetActive(info->CanUpStage());
}

static const Template<BeastInfoWindow> beastInfoWindow("Prefabs/UI/BeastInfoWindow", [](BeastInfoWindow& window,
                                                                                        Layout& ui) {
    constexpr float PieceX = -225, PieceY = 90,
                    PieceRadius = 62;  // centre and radius of the beast's round wooden piece
    ui.FullScreen();
    ui.Land();
    ui.At(-576, 160, [&] { window.nameLb = ui.VerticalText(70, 340); });
    ui.At(PieceX, PieceY, [&] { window.painting = BeastPainting::Make(ui, 520, 380, PieceRadius); });
    ui.At(PieceX, PieceY, [&] {
        ui.Stack(2.4f * PieceRadius, 2.4f * PieceRadius, [&] {
            window.displayControl = ui.Here()->Add<UIDisplayFighterControl>();
            window.pieceParent = GameObject::Create("beast", ui.Here());
            // Lowers the beast by 0.92 of the radius, as BeastPainting does. Both are centred on
            // PieceX and PieceY, so the two offsets must change together to stay aligned.
            window.pieceParent->localPosition = {0, -0.92f * PieceRadius / Field::UnitsPerMeter, 0};
            window.pieceParent->localScale = glm::vec3(PieceRadius / Field::UnitsPerMeter / 1.2f);
            window.displayControl->targetTrans = window.pieceParent;
        });
    });
    ui.At(PieceX, PieceY + 60, [&] { window.attributeGainDisplay = AttrHudDisplay::Make(ui); });

    ui.At(PieceX, -228, [&] {
        ui.Column({.width = 690, .height = 230, .gap = 14}, [&] {
            ui.Row({.width = 690, .height = 64, .gap = 12}, [&] {
                const auto buildSkills = [&](const char* title, int count) {
                    ui.Text(title, 20, Theme::SecondaryText);
                    return ui.Repeat(count, [&](int) { return BaseSkillItem::Make(ui, 62); });
                };
                window.activeSkillItemList = buildSkills("主动", 3);
                ui.Space(18);
                window.passiveSkillitemList = buildSkills("被动", 4);
            });
            ui.Row({.width = 690, .gap = 14}, [&] {
                ui.Text("战斗力", 20, Theme::SecondaryText);
                window.powerLb = ui.Label(38, 160)->gameObject->Add<GrowingNumber>();
                window.lvLb = ui.Label(30, 160);
            });
            ui.Table(3, {.width = 690, .gap = 10}, [&] {
                window.attrLbList = ui.Repeat(std::ssize(Attributes), [&](int) { return ui.Label(21, 220); });
            });
        });
    });

    window.pages = SideSheet::Build(ui, window, {"升级", "喂养"}, [&] {
        window.lvUpWindow = BeastLvUpWindow::Make(ui);
        window.stageUpWindow = BeastStageUpWindow::Make(ui);
    });
    window.LvNotifyObj = ui.RedDot(window.pages->tagList[0]->gameObject);
    window.StageNotifyObj = ui.RedDot(window.pages->tagList[1]->gameObject);
    window.beastEvolveWindow = ui.Use<BeastEvolveWindow>("Prefabs/UI/BeastEvolveWindow");
    // The feeding page calls its dialogs without null checks, BuyWindow already in its Init, so
    // they must be set before the window is initialised or hidden.
    window.stageUpWindow->evolveWindow = window.beastEvolveWindow;
    window.stageUpWindow->BuyWindow = ui.Use<BeastBuyWindow>("Prefabs/UI/BeastBuyWindow");
    window.stageUpWindow->buyTipMenu = ui.Use<BuyTipOpt>("Prefabs/UI/BuyTipOpt");
});
