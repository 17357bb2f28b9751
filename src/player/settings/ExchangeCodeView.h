#pragma once
#include "app/ui/FullScreenWindow.h"

struct NetChangeItemInfo;
enum class ExchangeState;

// Here the player types a gift code. It stands over the settings.
class ExchangeCodeView : public FullScreenWindow {
public:
    TextInput* codeInput = nullptr;
    GameObject* okBtn = nullptr;

    void Init() override;
    void Show() override;

private:
    void OnOkBtnClick(GameObject*);
    void OnExchangeDone(ExchangeState state, const std::vector<NetChangeItemInfo>& awards);
};
