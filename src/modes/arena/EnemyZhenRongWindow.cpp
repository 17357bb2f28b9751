/*
 * Shows another player's lineup, either just to look at or with a button to fight him. Show stores
 * the lineup and opens the window, and UpdateDisplay copies the stored data into the widgets. Both
 * windows get their widgets from Build, which spreads them over the folds of a painted letter: the
 * player on the leftmost fold and one hero slot on each of the others. The fighting variant hands
 * Build a function that adds its button beneath the heroes, and passes a tap on it to onAction.
 */
#include "modes/arena/EnemyZhenRongWindow.h"

#include "app/ui/StarObj.h"
#include "config/fighters/FighterConfig.h"
#include "net/records/NetZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"

// The lineup is stored before the inherited Show runs, because UpdateDisplay reads it without a
// null check. A null player also clears the lineup that was shown before.
void EnemyZhenRongWindow::Show(std::shared_ptr<NetPlayerZhenInfo> player) {
    curPlayerZhen = std::move(player);
    curPlayerZhen ? Show() : Hide();
}

void EnemyZhenRongWindow::UpdateDisplay() {
    playerIcon->name = curPlayerZhen->icon;
    nameLb->text = curPlayerZhen->nickName;
    lordLvLb->text = "等级 " + std::to_string(curPlayerZhen->lordLv);
    powerLb->text = std::to_string(curPlayerZhen->powerNum);
    const auto& heroes = curPlayerZhen->shangzhenPlayerList;
    // The loop runs over the slots, not the heroes: with three heroes and four slots the last slot
    // is hidden, and a fifth hero would be left out.
    for (size_t i = 0; i < fighterItemList.size(); ++i)
        i < heroes.size() ? fighterItemList[i]->Show(heroes[i]) : fighterItemList[i]->Hide();
}

void FightEnemyZhenRongView::OnCreate() {
    EnemyZhenRongWindow::OnCreate();
    OnClick(confirmFightBtn, {this, &FightEnemyZhenRongView::OnConfirm});
}

// Calls onAction only after Hide has returned. Without an action a tap just closes the lineup.
void FightEnemyZhenRongView::OnConfirm() {
    Hide();
    if (onAction) onAction();
}

// --- Widget templates of both lineup windows

namespace {

constexpr int Folds = 5;
constexpr glm::vec2 Fold{188, 482};
constexpr float Slant = 8;  // slant of the letter's folds, alternately up and down

// The paper is painted once and its mesh is drawn again in later frames, which works because its
// shape depends on constants only.
class FoldedLetter : public Widget {
public:
    void Draw(Painter& painter) override {
        if (m_mesh.IsEmpty()) Paint();
        painter.Shadow({0, -10}, {Folds * Fold.x, Fold.y}, 4, 26, Ink::Black.WithAlpha(0.6f));
        painter.Draw(m_mesh);
    }
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }

private:
    // Edges count from 0 at the left border to Folds at the right one: edge 0 lies at 188 * -2.5 =
    // -470, edge 5 at 470. Odd edges move up by 8 and even ones down by 8. Neighbouring folds take
    // their common corners from here, so the zigzag has no gaps.
    static glm::vec2 FoldEdgePoint(int fold, float y) {
        const float x = Fold.x * (static_cast<float>(fold) - Folds / 2.0f);
        return {x, y + (fold % 2 ? Slant : -Slant)};
    }
    void Paint() {
        const Color light = Color::Bytes(253, 247, 232), dark = Color::Bytes(232, 218, 190);
        const Color creaseColor = Color::Bytes(150, 126, 92, 130);
        const float top = Fold.y / 2, bottom = -top;
        const auto addLine = [&](glm::vec2 from, glm::vec2 to, float width, Color color) {
            // The line's direction turned by 90 degrees and scaled to half the width, so that the
            // line spreads equally to both sides. The two points must differ, or the length to
            // divide by is zero.
            const glm::vec2 across = glm::vec2(from.y - to.y, to.x - from.x) / glm::distance(from, to) * (width / 2);
            m_mesh.Add(Ink::Shape(std::vector{from - across, to - across, to + across, from + across}, color));
        };
        for (int i = 0; i < Folds; ++i) {
            // Even folds darken towards the right and odd ones brighten, which makes the flat
            // paper look bent. The colours below follow the order of the corners.
            const Color left = i % 2 ? dark : light, right = i % 2 ? light : Color::Mix(light, dark, 0.6f);
            m_mesh.Add(Ink::Shape(std::vector{FoldEdgePoint(i, top), FoldEdgePoint(i + 1, top),
                                              FoldEdgePoint(i + 1, bottom), FoldEdgePoint(i, bottom)},
                                  std::vector{left, right, right, left}));
            for (const float y : {top - 16, bottom + 16})
                addLine(FoldEdgePoint(i, y), FoldEdgePoint(i + 1, y), 1.6f, Ink::Red.WithAlpha(0.7f));
            // Edge 0 is the border of the paper, not a crease, so only the four inner edges get a
            // line.
            if (i) addLine(FoldEdgePoint(i, top), FoldEdgePoint(i, bottom), 1.4f, creaseColor);
        }
    }

    Mesh m_mesh;
};

}  // namespace

void EnemyZhenRongWindow::Build(EnemyZhenRongWindow& window, Layout& ui, const Layout::Build& belowLineup) {
    ui.FullScreen();
    window.viewObj = ui.Sheet({.width = Folds * Fold.x, .height = Fold.y}, [&] {
        ui.Here()->Get<Sprite>()->enabled = false;  // hides the standard background, since the letter replaces it
        ui.At(0, 0, [&] { ui.Add<FoldedLetter>(Folds * Fold.x, Fold.y); });
        // Takes the middle of a fold: fold 0 is centred at -376 and fold 4 at 376.
        const auto addOnFold = [&](int fold, float y, const Layout::Build& build) {
            ui.At(Fold.x * static_cast<float>(fold - 2), y, build);
        };
        const auto label = [&](float y, int font, Color color) {
            Label* newLabel = nullptr;
            // newLabel is used right after this call, so the code relies on At running the
            // function at once.
            addOnFold(0, y, [&] { newLabel = ui.Label(font, Fold.x - 24, color); });
            newLabel->alignment = Label::Alignment::Middle;
            return newLabel;
        };
        window.nameLb = label(184, 24, Theme::Text);
        window.nameLb->isName = true;
        addOnFold(0, 52, [&] { window.playerIcon = ui.Piece(152); });
        window.playerIcon->discMaterial = Ink::DiscMaterial::Lacquer;
        window.lordLvLb = label(-66, 24, Theme::SecondaryText);
        label(-122, 20, Theme::SecondaryText)->text = "战斗力";
        window.powerLb = label(-162, 38, Theme::Text);
        for (int i = 1; i < Folds; ++i) {
            // Slots are added from left to right, so fold i shows the hero with index i - 1 in
            // UpdateDisplay.
            addOnFold(i, i % 2 ? 56 : 50, [&] { window.fighterItemList.push_back(FighterBriefItem::Make(ui, 144)); });
            FighterBriefItem* item = window.fighterItemList.back();
            item->icon->discMaterial = Ink::DiscMaterial::Lacquer;
            ui.InFrontOf(item->gameObject, 0, -94, [&] {
                ui.Background(Skin::Note, {.height = 30, .padding = 5, .crossAlign = Align::Middle},
                              [&] { item->star = ui.Stars<StarObj>(FighterConfig::MaxStar, 20); });
            });
        }
        // The hero folds reach from -282 to 470, so their middle is at 94, half a fold right of
        // the letter's own middle.
        if (belowLineup) ui.At(Fold.x / 2, -168, belowLineup);
        ui.At(Folds * Fold.x / 2 - 34, Fold.y / 2 - 44, [&] { window.closeBtn = ui.CloseButton(46); });
    });
}

static const Template<EnemyZhenRongWindow> enemyZhenRong("Prefabs/UI/EnemyZhenRongWindow",
                                                         [](EnemyZhenRongWindow& window, Layout& ui) {
                                                             EnemyZhenRongWindow::Build(window, ui);
                                                         });

static const Template<FightEnemyZhenRongView> fightEnemyZhenRong(
    "Prefabs/UI/FightEnemyZhenRongView", [](FightEnemyZhenRongView& window, Layout& ui) {
        // The function sets confirmFightBtn while Build runs, so the button can be named only
        // afterwards.
        EnemyZhenRongWindow::Build(window, ui, [&] { window.confirmFightBtn = ui.Button("挑 战", 320, 76); });
        window.confirmFightBtn->name = "confirmFightBtn";
    });
