/*
 * Lists the bonds that the heroes of a lineup and of the formation can form together.
 * JiBanView::Show gets them from BondsOf, which asks the ZhenFaManager for the possible and the
 * active ones, counts the heroes present and sorts the result; each bond is then handed to a
 * JiBanItem. The item checks the required heroes again through IsInLineup to colour their names
 * and dim the pictures of missing ones.
 */
#include "player/formation/JiBanView.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/JiBanConfig.h"
#include "platform/base/StableSort.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"

namespace {

constexpr Color EnableColor = Ink::Red;
constexpr Color DisableColor = Theme::SecondaryText;

bool IsInLineup(int fighterTypeId, const ZhenRongInfo& lineup) {
    return lineup.IsFighterTypeInZhen(fighterTypeId) || UserInfo::ZhenFaManager->IsFighterTypeInZhenFa(fighterTypeId);
}

struct Bond {
    const JiBanConfig* config;
    bool active;
    // Number of required heroes who are present; it decides the order of inactive bonds only.
    std::ptrdiff_t activeFighterCnt;
};

std::vector<Bond> BondsOf(const ZhenRongInfo& lineup) {
    const ZhenFaManager& manager = *UserInfo::ZhenFaManager;
    const auto fighterTypes = manager.GetAllInZhenFighterTypes(lineup.shangzhenFighterList);
    const auto possibleBonds = manager.GetShangZhenJiBan(fighterTypes);
    // Holds only ids; the loop below looks each possible bond up in it.
    const std::vector<int> active = manager.GetAllActiveJiBan(fighterTypes, possibleBonds);
    std::vector<Bond> bonds;
    for (const auto& [id, same] : possibleBonds) {
        const JiBanConfig* config = ConfigManager::JiBanConfig.GetConfigByID(id);
        // A bond without a config has nothing to show, so it is left out.
        if (!config) continue;
        const auto isInLineup = [&](int type) { return fighterTypes.Contains(type); };
        bonds.push_back({config, std::ranges::count(active, id) > 0,
                         std::ranges::count_if(config->RequireFighterList, isInLineup)});
    }
    // Active bonds come first, inactive ones follow by heroes present: one with 2 comes before one
    // with 1. Two active bonds compare as equal whatever their counts, so they keep their order
    // only if the sort is stable.
    StableSort(bonds, [](const Bond& a, const Bond& b) {
        if (a.active != b.active) return a.active;
        return !a.active && a.activeFighterCnt > b.activeFighterCnt;
    });
    return bonds;
}

}  // namespace

void JiBanItem::Show(const JiBanConfig& config, bool active, const ZhenRongInfo& lineup) {
    std::string names;
    std::vector<const FighterConfig*> required;
    for (const int type : config.RequireFighterList) {
        const FighterConfig* fighter = ConfigManager::fighterConfig.GetConfigByID(type);
        // Skipped for both the names and the pictures, so the two stay in step.
        if (!fighter) continue;
        required.push_back(fighter);
        if (!names.empty()) names += ",";
        // Only heroes who are present get a colour of their own; the other names take the label's
        // colour set below.
        names += IsInLineup(type, lineup) ? EngineUtils::ColorSurrondText(EnableColor, fighter->name) : fighter->name;
    }
    fighters->Show(required, [&](PieceWidget& piece, const FighterConfig* fighter) {
        piece.name = fighter->iconName;
        piece.SetAlpha(IsInLineup(fighter->typeId, lineup) ? 1 : 0.28f);
    });
    NameLb->text = config.Name + ":" + names;
    NameLb->color = active ? Theme::Text : DisableColor;
    DescLb->text = config.Desc;
    DescLb->color = active ? Theme::Good : DisableColor;
    activeGlow->enabled = active;
}

void JiBanView::Show(const std::shared_ptr<ZhenRongInfo>& lineup) {
    if (!lineup) return;
    const std::vector<Bond> bonds = BondsOf(*lineup);
    EmptyLb->SetActive(bonds.empty());
    FullScreenWindow::Show();
    // The callback holds its own shared pointer, so the lineup lives for as long as the table
    // keeps the callback.
    ItemTable->Show(bonds,
                    [lineup](JiBanItem& item, const Bond& bond) { item.Show(*bond.config, bond.active, *lineup); });
}

static const Template<PieceWidget> jiBanFighter("Prefabs/UI/JiBanFighter",
                                                [](PieceWidget&, Layout& ui) { ui.Size(74, 74); });

static const Template<JiBanItem> jiBanItem("Prefabs/UI/JiBanItem", [](JiBanItem& item, Layout& ui) {
    ui.Card(880, 104);
    // Part of every card; JiBanItem::Show enables it for active bonds only.
    item.activeGlow = ui.Glow(ui.Here());
    ui.Row({.width = 850, .height = 78, .gap = 12}, [&] {
        item.fighters =
            Repeater<PieceWidget>::Make(ui, "Prefabs/UI/JiBanFighter", {.width = 330, .height = 74, .gap = 6});
        ui.Column({.gap = 6, .fill = true}, [&] {
            item.NameLb = ui.Label(23);
            item.DescLb = ui.Label(19);
        });
    });
});

static const Template<JiBanView> jiBanView("Prefabs/UI/JiBanView", [](JiBanView& window, Layout& ui) {
    ui.Window(window, "羁绊", 960, 620);
    ui.Stack(912, 520, [&] {
        ui.Scroll({.padding = 12, .crossAlign = Align::Middle},
                  [&] { window.ItemTable = ui.List<JiBanItem>("Prefabs/UI/JiBanItem", 1, {.gap = 14}); });
        window.EmptyLb = ui.Text("上阵与站阵的武将之间还没有羁绊", 22, Theme::SecondaryText)->gameObject;
    });
});
