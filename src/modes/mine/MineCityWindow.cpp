/*
 * Shows the mines of one city page by page and leads from a mine to its dialogs. A page is
 * requested first, and OnPageLoaded then binds its mines to the fixed MineItem widgets, which
 * listen to their mine and redraw when it changes. Editing a defence runs from EditDefence through
 * OnDefenceLoaded to SaveDefence, with a server request at either end. GameManager carries the
 * page and the battle's outcome across the change of scene.
 */
#include "modes/mine/MineCityWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/PageIndicator.h"
#include "app/ui/TipPool.h"
#include "battle/BattleResult.h"
#include "config/modes/MineConfig.h"
#include "game/GameManager.h"
#include "modes/arena/EnemyZhenRongWindow.h"
#include "modes/mine/MineDefenceZhenrongView.h"
#include "modes/mine/MineDetailWindow.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineOccupyedWindow.h"
#include "modes/mine/MineRoom.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/mine/scenery/Rock.h"
#include "net/records/StandardStatus.h"
#include "platform/ui/Fade.h"
#include "player/ZhenRongInfo.h"

// --- One mine

void MineItem::OnCreate() {
    OnClick(gameObject, {this, &MineItem::ClickOnItem});
    gameObject->SetActive(false);
}

void MineItem::DataBind(const std::shared_ptr<MineInfo>& mine) {
    const Handler<> onChange{this, &MineItem::UpdateDisplay};
    // The old mine must lose its listener before m_mine is replaced, or it would go on updating
    // this item. Binding the same mine again removes and adds the listener, so it isn't registered
    // twice.
    if (m_mine) m_mine->RemoveListener(onChange);
    m_mine = mine;
    if (m_mine) m_mine->AddListener(onChange);
    UpdateDisplay();
}

void MineItem::UpdateDisplay() {
    // An item without a mine, or with a mine that has no config, is hidden. The return below
    // protects the lines that read both.
    gameObject->SetActive(m_mine && m_mine->config);
    if (!gameObject->ActiveSelf()) return;
    room->Show(*m_mine);
    ownerLevelLb->text = std::to_string(m_mine->ownerLv);
    // The label's parent is the note behind it, so the whole plate disappears unless an enemy owns
    // the mine.
    ownerLevelLb->gameObject->Parent()->SetActive(m_mine->ownerType == MineOwnerType::Enemy);
    titleLb->text = TextManger::GetMineTitle(m_mine->config->type);
    titleLb->color =
        m_mine->ownerType == MineOwnerType::Empty ? Color::Bytes(255, 226, 156) : Color::Bytes(236, 222, 200);
    extraRewardIcon->gameObject->Parent()->SetActive(m_mine->AnyExtraAward());
    // The icon shows the first extra reward only, named by its type id. The list is read only once
    // AnyExtraAward has confirmed a reward.
    if (m_mine->AnyExtraAward()) extraRewardIcon->name = std::to_string(m_mine->extraReward.front().typeId);
    extraRewardGlow->enabled = m_mine->ownerType == MineOwnerType::Self;
}

void MineItem::ClickOnItem() {
    // The callback remembers the mine that was clicked, since the item may be bound to another one
    // before the answer arrives.
    if (m_mine) m_mine->GetDetailInfo({this, [this, mine = m_mine] { OnRefreshDetail(mine); }});
}

void MineItem::OnRefreshDetail(const std::shared_ptr<MineInfo>& mine) {
    // Drops a late answer: if the window is closed or the player has turned the page, the details
    // would belong to a mine no longer shown here.
    if (m_window->IsShown() && mine == m_mine) m_window->mineDetailWindow->Show(mine);
}

// --- The window with the mines of a city

void MineCityWindow::Init() {
    OnClick(prePageBtn, {this, [this] { ShowPage(curDisplayPage - 1); }});
    OnClick(nextPageBtn, {this, [this] { ShowPage(curDisplayPage + 1); }});
    for (MineItem* item : mineItemList) item->Init(*this);
    mineDetailWindow->Init(*this);
    enemyZhenRongWindow->Init();
    myDefenceZhenRongView->Init();
    occupyedWindow->Init();
    // The window for a conquered mine has no editor of its own; its request for a defence is
    // passed on to this window.
    occupyedWindow->onSetDefence = [this](const std::shared_ptr<MineInfo>& mine) { EditDefence(mine); };
    FullScreenWindow::Init();
}

void MineCityWindow::Hide() {
    mineDetailWindow->Hide();
    enemyZhenRongWindow->Hide();
    myDefenceZhenRongView->Hide();
    occupyedWindow->Hide();
    FullScreenWindow::Hide();
}

void MineCityWindow::Show(const std::shared_ptr<MineCityInfo>& city, int page) {
    if (!city) return;
    m_city = city;
    nameLb->text = city->config ? city->config->name : "";
    // 0 means that no page is chosen yet. Without this reset, opening another city at the page
    // last shown would make ShowPage return early and load nothing.
    curDisplayPage = 0;
    maxPage = city->totalMinePage;
    FullScreenWindow::Show();
    ShowPage(page);
}

void MineCityWindow::ShowPage(int page) {
    if (page == curDisplayPage) return;
    // A page outside the range leaves the current one in place but still requests it again: with
    // maxPage 3, going from page 3 to 4 reloads page 3.
    if (minPage <= page && page <= maxPage) curDisplayPage = page;
    GameManager::m_instance->curChoosedPage = curDisplayPage;  // the player returns to this page after a battle
    RequestPage();
}

void MineCityWindow::RequestPage() {
    m_city->UpdatePageInfo(curDisplayPage, UntilHidden(&MineCityWindow::OnPageLoaded));
}

void MineCityWindow::UpdateDisplay() {
    // Unbinds every item first, so that places without a mine on the new page are hidden and don't
    // keep a mine of the old page.
    for (MineItem* item : mineItemList) item->DataBind(nullptr);
    for (const auto& [id, mine] : m_city->minePageInfo[curDisplayPage]) {
        const int positionIndex = mine->positionIndex;
        // Positions count from 1 and the list from 0: position 3 goes to item 2. A position
        // without a widget is skipped, which keeps the index within the list.
        if (positionIndex >= 1 && positionIndex <= std::ssize(mineItemList))
            mineItemList[static_cast<size_t>(positionIndex - 1)]->DataBind(mine);
    }
    const bool isPageLoaded = curDisplayPage > 0;
    pageLb->text = isPageLoaded ? std::to_string(curDisplayPage) + "/" + std::to_string(maxPage) : "";
    prePageBtn->SetActive(curDisplayPage > minPage);
    nextPageBtn->SetActive(isPageLoaded && curDisplayPage < maxPage);
}

// Called when a page is loaded. If the player has just conquered a mine, opens the editor for its defence lineup.
void MineCityWindow::OnPageLoaded() {
    Fade::FadeChange(gameObject);
    UpdateDisplay();
    GameManager& manager = *GameManager::m_instance;
    // Reads and clears the flag in one step, so only the first page loaded after a battle can open
    // the editor. It is cleared after a defeat or a robbery too.
    if (!std::exchange(manager.backFromMineBattle, false)) return;
    const bool hasOccupiedMine =
        manager.mineFightType == MineFightType::Occupy && manager.mineFightResult == BattleResult::Win;
    if (hasOccupiedMine && manager.mineBattleMine) EditDefence(manager.mineBattleMine);
}

void MineCityWindow::EditDefence(const std::shared_ptr<MineInfo>& mine) {
    // Must be set before the request, because OnDefenceLoaded gets no argument and takes the mine
    // from here.
    m_editedMine = mine;
    const Handler<> reloadMine{this, [mine] { mine->GetDetailInfo(nullptr); }};  // it may have been lost meanwhile
    mine->GetDefenceZhenRong(UntilHidden(&MineCityWindow::OnDefenceLoaded), reloadMine);
}

// The lineup is saved by the editor's button, and also by closing the editor.
void MineCityWindow::OnDefenceLoaded() {
    // The handler keeps the mine itself, so a later save still goes to the mine that was edited,
    // even if m_editedMine has changed by then.
    const Handler<> onSave{this, [this, mine = m_editedMine] { SaveDefence(mine); }};
    myDefenceZhenRongView->Show(m_editedMine, onSave, onSave);
}

void MineCityWindow::SaveDefence(const std::shared_ptr<MineInfo>& mine) {
    const auto onResult = [hideEditor = myDefenceZhenRongView->HideLater(), mine](StandardStatus status) {
        // After a failure the editor stays open with the player's lineup. It is hidden only once
        // the server has confirmed the save.
        if (status != StandardStatus::Success) return SimpleTip::ShowTip(TextManger::SaveZhenRongFail);
        hideEditor();
        // An empty lineup can be saved as well; the tip then says that nobody guards the mine.
        const bool isGuarded = !mine->curDefenceZhenRong->shangzhenFighterList.empty();
        SimpleTip::ShowTip(isGuarded ? TextManger::SaveZhenRongSuccess : "此矿目前无人驻守");
    };
    // The second handler reloads the mine and closes the editor if the mine has changed hands.
    mine->SaveZhenRong({this, onResult}, myDefenceZhenRongView->HideIfMineIsLost());
}

// --- Widget templates of this window

// Centres of the rooms, in the order of the mines' positions.
static constexpr glm::vec2 MinePositions[] = {{-422, -6},   {-154, 8},    {160, -2},   {432, 8},
                                              {-412, -246}, {-144, -262}, {150, -246}, {426, -258}};

// The position counts from 1 and also sets the room's seed, so each of the eight rooms gets its
// own: 11, 22 and so on up to 88.
MineItem* MineItem::Build(Layout& ui, int position) {
    MineItem* item = nullptr;
    ui.Stack(250, 200, [&] {
        item = ui.Here()->Add<MineItem>();
        ui.Here()->name = "MineItem" + std::to_string(position);
        ClickListener::Of(ui.Here());
        item->room = MineRoom::Make(ui, MineRoom::DefaultSize.x);
        item->room->seed = 11 * position;
        ui.At(92, -40, [&] {
            ui.Background(Skin::Note, {.height = 26, .padding = 6},
                          [&] { item->ownerLevelLb = ui.CenteredLabel(18, 26); });
        });
        ui.At(60, 46, [&] {
            ui.Stack(42, 42, [&] {
                item->extraRewardIcon = ui.Sprite(42, 42);
                item->extraRewardGlow = ui.Glow(item->extraRewardIcon);
            });
        });
        ui.At(0, -72, [&] { item->titleLb = ui.CenteredLabel(20, 250); });
    });
    return item;
}

// Builds the window and fills the pointers that Init uses without a check, so a dialog left out
// here would break Init.
static const Template<MineCityWindow> mineCityWindow("Prefabs/UI/MineCityWindow", [](MineCityWindow& window,
                                                                                     Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.At(0, 0, [&] {
            auto* background = ui.Add<EarthCrossSection>(Screen::Full, Screen::Full);
            background->hasCity = true;
        });
        int position = 0;
        for (const glm::vec2& minePosition : MinePositions)
            ui.At(minePosition.x, minePosition.y + 43,
                  [&] { window.mineItemList.push_back(MineItem::Build(ui, ++position)); });
        window.prePageBtn = PageIndicator::BuildArrow(ui, {-596, -70}, Skin::ArrowLeft, "minePreBtn", Align::Start);
        window.nextPageBtn = PageIndicator::BuildArrow(ui, {596, -70}, Skin::ArrowRight, "mineNextBtn", Align::End);
        ui.AtEdge(Align::Start, Align::Start, -460, 298, [&] {
            ui.Row({.width = 260, .gap = 18, .crossAlign = Align::End}, [&] {
                window.nameLb = ui.Label(62, 130, Ink::Black);
                window.pageLb = ui.Label(28, 80, Theme::SecondaryText);
            });
        });
        ui.CornerButtons(window.closeBtn);
    });
    window.mineDetailWindow = ui.Use<MineDetailWindow>("Prefabs/UI/MineDetailWindow");
    window.enemyZhenRongWindow = ui.Use<FightEnemyZhenRongView>("Prefabs/UI/FightEnemyZhenRongView");
    window.occupyedWindow = ui.Use<MineOccupyedWindow>("Prefabs/UI/MineOccupyedWindow");
    window.myDefenceZhenRongView = ui.Use<MineDefenceZhenrongView>("Prefabs/UI/MineDefenceZhenRongView");
});
