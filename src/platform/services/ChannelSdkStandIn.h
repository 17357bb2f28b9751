#pragma once
#include <string>
#include <utility>
#include <vector>

#include "platform/services/ChannelSdk.h"

// Stands where a build has no channel. It keeps what it was given and answers at once, as its fields tell.
class ChannelSdkStandIn : public ChannelSdk {
public:
    enum class Payment { Success, Failed, Cancel, NoAnswer };

    static ChannelSdkStandIn& Instance();

    ChannelUser user;        // who logs in; the device's own account when empty
    std::string loginError;  // not empty: logging in fails with it
    Payment payment = Payment::Success;
    bool hasExitDialog = false;

    std::vector<std::string> calls;  // "Init", "Login", ... in order
    std::vector<std::pair<ChannelOrder, ChannelRole>> payments;
    std::vector<std::pair<std::string, ChannelRole>> roles;  // with the call that reported them

    void SwitchAccount(const ChannelUser& user);  // the player changes the account in the channel's own screens
    void ConfirmExit();                           // the player confirms the exit dialog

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
    void Answer(Call call);

    ChannelSdkListener* m_listener = nullptr;
};
