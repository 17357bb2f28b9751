#pragma once

#include "platform/ui/Ui.h"

// A gang's flag with its badge and its name in vertical text. The badges are "badge1" to "badge4"; with any other badge
// name, only the cloth is drawn.
class GangFlag : public Widget {
public:
    static constexpr int BadgeCount = 4;
    static std::string BadgeName(int index) { return "badge" + std::to_string(index); }
    static int BadgeIndex(const std::string& badge);  // 0 if the badge is unknown

    std::string badge;
    glm::vec2 flagSize{130, 306};
    bool isDimmed = false;  // draws the flag darkened
    VerticalText* nameLb = nullptr;

    // The object's position is the centre of the cloth; the pole extends below it by the given length.
    static GangFlag* Make(Layout& ui, glm::vec2 clothSize, float poleExtension);
    void Resize(glm::vec2 clothSize, float poleExtension);

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    float EmblemRadius() const { return flagSize.x * 0.29f; }  // radius of the emblem
    float m_poleLengthBelowCloth = 0;
};

// Chooses one of four badges. The selected flag is raised and brighter.
class BadgeChoice : public Component {
public:
    std::vector<GangFlag*> flags;
    GameObject* leftBtn = nullptr;
    GameObject* rightBtn = nullptr;

    static BadgeChoice* Make(Layout& ui, float centerX, float bottomY);
    int Index() const { return m_index; }  // number of the selected badge, starts at 1
    void Show(int index);                  // ignores an index out of range
    void ShowGangName(const std::string& name);

private:
    void OnCreate() override;
    void DrawSelectedFlagSlot(Painter& painter) const;

    float m_flagRowCenterX = 0, m_flagRowBottomY = 0;
    int m_index = 1;
};
