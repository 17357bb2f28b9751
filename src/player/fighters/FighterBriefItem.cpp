/*
 * Builds a small hero piece and fills it either from a live FighterInfo or from the network record
 * of a hero. Both public Show overloads end in the private one, which writes the widgets. The live
 * hero is also kept in m_info, from which UpdateDisplay draws again and OnTap takes what it passes
 * on. EliteRim stands apart and draws its ring from the geometry of the piece it was added to.
 */
#include "player/fighters/FighterBriefItem.h"

#include <algorithm>

#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "net/records/NetFighterInfo.h"
#include "player/FighterInfo.h"

FighterBriefItem* FighterBriefItem::Make(Layout& ui, float size) {
    FighterBriefItem* item = nullptr;
    ui.Stack(size, size, [&] {
        item = ui.Here()->Add<FighterBriefItem>();
        item->icon = ui.Piece(size);
        // The tag grows with the piece within limits: size 100 gives a width of 37.2, while size
        // 90 would give 33.48 and is raised to 33.5.
        const float levelTagWidth = std::clamp(size * 0.372f, 33.5f, 46.0f);
        ui.At(size * 0.5f - levelTagWidth * 0.45f, size * -0.36f, [&] {  // beside the character
            ui.Background(
                Skin::Note,
                {.width = levelTagWidth, .height = levelTagWidth * 0.6f, .padding = 1, .crossAlign = Align::Middle},
                [&] { item->lvLb = ui.Label(static_cast<int>(levelTagWidth * 0.54f)); });
        });
    });
    item->gameObject->name = "FighterBriefItem";
    return item;
}

void FighterBriefItem::Init(Handler<const Fighter&> onClick) {
    onClickAction = std::move(onClick);
    OnClick(gameObject, {this, &FighterBriefItem::OnTap});
}

void FighterBriefItem::OnTap() {
    // Passes a copy of the pointer, so the handler's argument stays the same even if the handler
    // makes this item show another hero.
    if (m_info) onClickAction(Fighter(m_info));
}

void FighterBriefItem::Show(const Fighter& fighter) {
    m_info = fighter;
    UpdateDisplay();
}

void FighterBriefItem::UpdateDisplay() {
    if (!m_info) {
        Hide();
        return;
    }
    Show(m_info->configInfo, static_cast<int>(m_info->stage), m_info->level, m_info->star);
}

void FighterBriefItem::Show(const NetFighterBriefInfo& fighter) {
    // Without a live hero, taps do nothing, and a later UpdateDisplay would hide the item.
    m_info = nullptr;
    Show(ConfigManager::fighterConfig.GetConfigByID(fighter.typeId), static_cast<int>(fighter.curStage), fighter.curLv,
         fighter.curStar);
}

void FighterBriefItem::Show(const FighterConfig* config, int stage, int level, int stars) {
    // A null config leaves the icon without a name, but the level and the stage are still written.
    icon->name = config ? config->iconName : "";
    icon->stage = stage;
    lvLb->text = std::to_string(level);
    if (star) star->ShowCurStar(stars);
    gameObject->SetActive(true);
}

EliteRim* EliteRim::AddTo(PieceWidget* piece, Layout& ui) {
    EliteRim* rim = nullptr;
    ui.InFrontOf(piece->gameObject, 0, 0, [&] { rim = ui.Add<EliteRim>(1, 1); });
    rim->piece = piece;
    return rim;
}

void EliteRim::Draw(Painter& painter) {
    const float radius = piece->FaceRadius(), width = radius * 0.08f;
    // The ring's radius is half its width smaller than the face: a face radius of 50 gives a width
    // of 4 and a ring radius of 48.
    painter.Ring(piece->FaceCenter(), glm::vec2(radius - width / 2), width, Ink::Gold);
}
