#include "login/accounts/RememberedAccount.h"

#include "app/EngineUtils.h"
#include "app/ui/TipPool.h"
#include "app/util/StringUtil.h"
#include "platform/services/Preferences.h"
#include "platform/services/Secrets.h"
#include "player/UserInfo.h"

static constexpr const char* GuestNameKey = "guestName";

bool RememberedAccount::Exists() {
    return Preferences::Has("userName");
}

std::string RememberedAccount::Name() {
    return Preferences::Text("userName").value_or("");
}

std::string RememberedAccount::Password() {
    return Secrets::Text("password").value_or("");
}

static void CopyGuestAccount(const std::string& name, const std::string& password) {
    StringUtil::CopyToClipboard("Caldrovin 账号：" + name + "，密码:" + password);
}

void RememberedAccount::CreateGuest(std::string& name, std::string& password) {
    name = EngineUtils::GetRandomAccount();
    password = EngineUtils::GetRandomAccount();
    Preferences::Set(GuestNameKey, name);
    CopyGuestAccount(name, password);
    MessageBox::ShowMessage("随机账号:", "已为你生成随机账号：" + name + ",密码：" + password + "，已复制到剪切板",
                            false, nullptr);
}

void RememberedAccount::Replace(const std::string& name, const std::string& password) {
    const std::string oldName = Name(), oldPassword = Password();
    if (oldName != name && !oldPassword.empty() && Preferences::Text(GuestNameKey) == oldName) {
        CopyGuestAccount(oldName, oldPassword);
        MessageBox::ShowMessage(
            "随机账号:", "原来的进度留在随机账号，已复制到剪切板\n账号：" + oldName + "\n密码：" + oldPassword, false,
            nullptr);
    }
    UserInfo::SaveAccountInfo(name, password);
}
