#pragma once
#include "app/ui/FullScreenWindow.h"

struct NetChangeItemInfo;
enum class ExchangeState;

// A dialog of the settings window to enter a gift code.
class ExchangeCodeView : public FullScreenWindow {
public:
    TextInput* codeInput = nullptr;
    GameObject* okBtn = nullptr;

    void Init() override;
    void Show() override;

private:
    void OnOkBtnClick();
    void OnExchangeDone(ExchangeState state, const std::vector<NetChangeItemInfo>& awards);
};
