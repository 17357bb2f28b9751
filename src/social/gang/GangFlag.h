#pragma once

#include "platform/ui/Ui.h"

// A gang's flag, which looks the same wherever it is seen: the sign and colour of its badge, and its name from the top
// down. Badges are "badge1" to "badge4"; of one that isn't known only the cloth is shown.
class GangFlag : public Widget {
public:
    static constexpr int Badges = 4;
    static std::string BadgeName(int index) { return "badge" + std::to_string(index); }
    static int BadgeIndex(const std::string& badge);  // 0 for an unknown one

    std::string badge;
    glm::vec2 cloth{130, 306};
    bool isDim = false;  // stands in the dark
    UprightText* nameLb = nullptr;

    // Its object stands at the middle of the cloth; the pole reaches so far below it.
    static GangFlag* Make(Layout& ui, glm::vec2 cloth, float below);
    void Resize(glm::vec2 clothSize, float below);

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    float Emblem() const { return cloth.x * 0.29f; }  // its radius
    float m_below = 0;
};

// The four flags that a gang can choose from, in the evening: the chosen one is raised into the light.
class BadgeChoice : public Component {
public:
    std::vector<GangFlag*> flags;
    GameObject* leftBtn = nullptr;
    GameObject* rightBtn = nullptr;

    static BadgeChoice* Make(Layout& ui, float middle, float foot);
    int Index() const { return m_index; }  // from 1
    void Show(int index);                  // nothing beyond the ends
    void ShowName(const std::string& name);

private:
    void OnCreate() override;
    void PaintPlace(Painter& painter) const;

    float m_middle = 0, m_foot = 0;
    int m_index = 1;
};
