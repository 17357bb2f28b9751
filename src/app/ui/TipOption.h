#pragma once

#include <functional>
#include <limits>

#include "platform/ui/Ui.h"

// A question with a confirm and a cancel button, or a notice with a confirm button alone.
class TipOption : public Component {
public:
    static constexpr int KeepDepth = std::numeric_limits<int>::max();  // pass as z to keep the dialog's z position

    Label* tipsLabel = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* cancelBtn = nullptr;
    GameObject* viewObj = nullptr;
    Panel* panel = nullptr;

    // Ask shows a question and ShowMessage a notice, each in a new dialog above all windows of the scene:
    //     TipOption::Ask(Format("购买需要花费{0}钻石", price), [this] { Buy(); });
    static void Ask(const std::string& tips, std::function<void()> confirmAction,
                    std::function<void()> cancelAction = nullptr);
    static void ShowMessage(const std::string& tips, std::function<void()> confirmAction = nullptr);

    static TipOption* Instance() { return s_instance.Get(); }  // the dialog that was initialised last

    void Init();
    void Show(const std::string& tips, std::function<void()> confirmAction, std::function<void()> cancelAction,
              int z = KeepDepth);
    void ShowSingleConfirmBtn(const std::string& tips, std::function<void()> confirmAction, int z = KeepDepth);
    void Hide();
    bool IsShown() const { return viewObj->IsActive(); }

    void OnConfirmBtn();
    void OnCancelBtn();

private:
    void OnCreate() override { Init(); }
    void ShowTips(const std::string& tips, int z);
    void CloseAndRun(std::function<void()> action);

    static Ref<TipOption> s_instance;
    std::function<void()> onConfirm;
    std::function<void()> onCancel;
    bool m_isTemporary = false;  // true if the dialog is destroyed once the player has answered
};
