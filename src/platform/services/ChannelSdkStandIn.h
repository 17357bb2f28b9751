#pragma once
#include <string>
#include <utility>
#include <vector>

#include "platform/services/ChannelSdk.h"

// A stub for builds without an app store's SDK. Records its calls, and replies immediately with the results set in its
// fields.
class ChannelSdkStandIn : public ChannelSdk {
public:
    enum class PaymentResult { Success, Failed, Cancel, NoAnswer };

    static ChannelSdkStandIn& Instance();

    ChannelUser user;        // account of the next login; if empty, the device's own account
    std::string loginError;  // if set, logins fail with this error
    PaymentResult paymentResult = PaymentResult::Success;
    bool hasExitDialog = false;

    std::vector<std::string> calls;  // names of the calls in order: "Init", "Login", …
    std::vector<std::pair<ChannelOrder, ChannelRole>> payments;
    std::vector<std::pair<std::string, ChannelRole>>
        roleReports;  // name of each reporting call, and the role it reported

    void SwitchAccount(const ChannelUser& user);  // simulates a change of the account in the channel's own interface
    void ConfirmExit();                           // simulates a confirmed exit dialog

    void SetListener(ChannelSdkListener* listener) override;
    void Init() override;
    void Login() override;
    void Logout() override;
    void Pay(const ChannelOrder& order, const ChannelRole& role) override;
    void CreateRole(const ChannelRole& role) override;
    void EnterGame(const ChannelRole& role) override;
    void UpdateRole(const ChannelRole& role) override;
    bool HasExitDialog() override;
    void Exit() override;
    void ExitGame() override;

private:
    template <class Call>
    void CallLater(Call call);

    ChannelSdkListener* m_listener = nullptr;
};
