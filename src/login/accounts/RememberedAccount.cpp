/*
 * Reads the remembered name from the preferences and its password from the secrets store, and
 * saves new ones through UserInfo. CreateGuest records the generated name under a key of its own,
 * by which IsGuest later recognises it. OnRegister and OnLogIn first show a guest account that is
 * about to be replaced, then save the new one. A login may instead park the save in
 * s_onRoleCreated until OnRoleCreated runs it.
 */
#include "login/accounts/RememberedAccount.h"

#include "app/EngineUtils.h"
#include "app/ui/TipPool.h"
#include "app/util/StringUtil.h"
#include "platform/services/Preferences.h"
#include "platform/services/Secrets.h"
#include "platform/services/TextStore.h"
#include "player/UserInfo.h"

static constexpr const char* GuestNameKey = "guestName";
static Handler<> s_onRoleCreated;  // set while a new account waits for its first role; does nothing after a log-out

bool RememberedAccount::Exists() {
    return Preferences::Has("userName");
}

std::string RememberedAccount::Name() {
    return Preferences::Text("userName").value_or("");
}

std::string RememberedAccount::Password() {
    return Secrets::Text("password").value_or("");
}

static bool IsGuest(const std::string& name) {
    // Comparing the optional itself means that a missing guest name matches nothing, not even an
    // empty name.
    return Preferences::Text(GuestNameKey) == name;
}

static void CopyGuestAccount(const std::string& name, const std::string& password) {
    StringUtil::CopyToClipboard("Caldrovin 账号：" + name + "，密码:" + password);
}

static std::string Credentials(const std::string& name, const std::string& password) {
    return "\n账号：" + name + "\n密码：" + password;
}

void RememberedAccount::CreateGuest(std::string& name, std::string& password) {
    name = EngineUtils::GetRandomAccount();
    password = EngineUtils::GetRandomAccount();
    Preferences::Set(GuestNameKey, name);
    CopyGuestAccount(name, password);
    MessageBox::ShowMessage("随机账号:", "已为你生成随机账号：" + name + ",密码：" + password + "，已复制到剪切板",
                            false, nullptr);
}

// If another account is about to replace a guest account, shows the player how to log in to the guest's one again.
static void ShowGuestAccount(const std::string& newName) {
    // Must run before Save, while these two still return the old account.
    const std::string name = RememberedAccount::Name(), password = RememberedAccount::Password();
    if (name == newName || password.empty() || !IsGuest(name)) return;
    CopyGuestAccount(name, password);
    MessageBox::ShowLastingMessage("随机账号:", "原来的进度留在随机账号，已复制到剪切板" + Credentials(name, password));
}

static void Save(const std::string& name, const std::string& password) {
    // Worked out before SaveAccountInfo, after which the stored values would be the new ones.
    const bool isNew = name != RememberedAccount::Name() || password != RememberedAccount::Password();
    UserInfo::SaveAccountInfo(name, password);
    if (!isNew) return;
    TextStore::CallIfNotSaved([=] {
        MessageBox::ShowLastingMessage("账号未保存",
                                       "手机存储空间不足，账号没能保存。\n请清理空间，并先记下账号和密码。" +
                                           (IsGuest(name) ? Credentials(name, password) : ""));
    });
}

void RememberedAccount::OnRegister(const std::string& name, const std::string& password) {
    ShowGuestAccount(name);
    Save(name, password);
}

void RememberedAccount::OnLogIn(const std::string& name, const std::string& password, bool hasRole) {
    ShowGuestAccount(name);
    // A generated name can't be mistyped, and a name equal to the remembered one has been saved
    // before, so neither waits for a role.
    if (hasRole || IsGuest(name) || Name() == name)
        Save(name, password);
    else
        s_onRoleCreated = {UserInfo::Session(), [=] { Save(name, password); }};
}

void RememberedAccount::OnRoleCreated() {
    // Emptying the handler before the call makes a postponed save run once at most.
    std::exchange(s_onRoleCreated, {})();
}
