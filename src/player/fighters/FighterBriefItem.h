#pragma once
#include "app/ui/StarObj.h"

class FighterInfo;
struct FighterConfig;
struct NetFighterBriefInfo;

// A hero as a small round wooden piece, with his stage as the ring's colour and a tag with his level. For use in other
// templates:
//
//     item.fighter = FighterBriefItem::Make(ui, 90);
//     item.fighter->star = ui.Stars<StarObj>(5, 14);
//
//     item.fighter->Init({this, &ZhenFaChangeFighterWindow::OnFighter});
//     item.fighter->Show(fighter);
class FighterBriefItem : public Component {
public:
    using Fighter = std::shared_ptr<FighterInfo>;

    PieceWidget* icon = nullptr;
    Label* lvLb = nullptr;
    StarObj* star = nullptr;  // null if no stars are shown

    static FighterBriefItem* Make(Layout& ui, float size);

    void Init(Handler<const Fighter&> onClick);
    void Show(const Fighter& fighter);              // hides the item if fighter is null
    void Show(const NetFighterBriefInfo& fighter);  // shows a hero of another player
    void UpdateDisplay();
    void Hide() { gameObject->SetActive(false); }
    const Fighter& info() const { return m_info; }

private:
    void Show(const FighterConfig* config, int stage, int level, int stars);
    void OnTap();

    Fighter m_info;
    Handler<const Fighter&> onClickAction;
};

// The golden rim on the piece of a hero with a high initial star rating, drawn behind everything else on the piece.
class EliteRim : public Widget {
public:
    static EliteRim* AddTo(PieceWidget* piece, Layout& ui);

    PieceWidget* piece = nullptr;

    void Draw(Painter& painter) override;
};
