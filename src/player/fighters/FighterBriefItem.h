#pragma once
#include "app/ui/StarObj.h"

class FighterInfo;
struct FighterConfig;
struct NetFighterBriefInfo;

// A hero as a small carved piece: its ring tells his stage, a tag his level. Windows set it among other things:
//
//     item.fighter = FighterBriefItem::Make(ui, 90);
//     item.fighter->star = ui.Stars<StarObj>(5, 14);
//
//     item.fighter->Init({this, &ZhenFaChangeFighterWindow::OnFighter});
//     item.fighter->Show(fighter);
class FighterBriefItem : public Component {
public:
    using Fighter = std::shared_ptr<FighterInfo>;

    Carving* icon = nullptr;
    Label* lvLb = nullptr;
    StarObj* star = nullptr;  // may be absent

    static FighterBriefItem* Make(Layout& ui, float size);

    void Init(Handler<const Fighter&> onClick);
    void Show(const Fighter& fighter);              // hidden for none
    void Show(const NetFighterBriefInfo& fighter);  // of another player
    void UpdateDisplay();
    void Hide() { gameObject->SetActive(false); }
    const Fighter& info() const { return m_info; }

private:
    void Show(const FighterConfig* config, int stage, int level, int stars);
    void OnTap(GameObject*);

    Fighter m_info;
    Handler<const Fighter&> onClickAction;
};

// The golden rim of a hero who is born with many stars.
class EliteRim : public Widget {
public:
    void Draw(Painter& painter) override;
};
