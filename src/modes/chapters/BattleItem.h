#pragma once

#include <string>

#include "platform/ui/Layout.h"

class Gate;
class StarObj;
struct BattleConfig;

enum class BattleItemState {
    Completed = 0,
    PrepareTo = 1,  // the next battle to win
    Lock = 2
};

// A battle on the chapter's map: a village or gate with the flag of its owner.
class BattleItem : public Component {
public:
    Gate* gate = nullptr;
    Flag* flag = nullptr;
    StarObj* starObj = nullptr;
    GameObject* starBackground = nullptr;
    GameObject* tagBackground = nullptr;
    Label* tagLb = nullptr;
    GameObject* mistObj = nullptr;  // covers locked battles

    static constexpr float Width = 116;
    static constexpr float NextBattleScale = 1.5f;  // scale of the next battle to win; others have scale 1
    static BattleItem* Build(Layout& ui, glm::vec2 position);

    void Show(const BattleConfig* config, bool isBattled, bool isReady);
    void Hide();
    void ShowTag(const std::string& tag);
    void HideTag() { tagBackground->SetActive(false); }
    void SetNight(bool isNight);

    BattleItemState state() const { return m_state; }

private:
    void OnCreate() override;
    void OnBattleChosen();

    const BattleConfig* m_config = nullptr;
    BattleItemState m_state = BattleItemState::Lock;
};
