/*
 * Answers the requests that open a session: login by name and password, registration, and logins
 * through an app store. The logins find or create an `Account` in the world, give it a new session
 * id and write that id with the account's roles. A store login can take two steps:
 * `CheckChannelLogin` starts the session and returns its ids as JSON, then `baseLoginInfo` writes
 * the roles for it.
 */
#include "replies/Login.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>

#include "Digests.h"
#include "Password.h"
#include "Reply.h"
#include "replies/Roles.h"

namespace local_server {

namespace {

// Doesn't check whether the name is taken, so callers must look it up first. The reference points
// into `world.accounts`.
Account& CreateAccount(World& world, const std::string& name, const std::string& password) {
    Account& account = world.accounts.emplace_back();
    account.name = name;
    account.password = password;
    account.userId = world.NewId();
    return account;
}

// The password hash that is stored.
std::string ReadPasswordHash(const Request& request, const char* key, const std::string& name) {
    std::u16string password = DecodePassword(request.Text(key), request.world.tables.Setting("ClientPasswordKey"));
    if (name.empty() || password.empty()) Refuse("账号或密码不能为空");
    // The hash covers the raw UTF-16 bytes, two per code unit, so 6 units give 12 bytes. The name
    // in front makes equal passwords of two accounts hash differently.
    std::string_view bytes(reinterpret_cast<const char*>(password.data()), password.size() * sizeof(char16_t));
    return Sha256(name + "\n" + std::string(bytes));
}

// Overwrites the previous id, so an account has one session id at a time.
void StartSession(World& world, Account& account) {
    static const char* const HexDigits = "0123456789abcdef";
    account.sessionId.clear();
    for (int i = 0; i < 32; ++i) account.sessionId += HexDigits[world.random() % 16];
}

void WriteLogin(Body& body, const Account& account) {
    // The byte tells the client whether a role list follows; an account without roles gets none.
    body.Text(account.sessionId).Text(std::to_string(account.userId)).Byte(!account.roles.empty());
    if (account.roles.empty()) return;
    body.List(account.roles, [&](const Role& role) {
        body.Int(role.id).Text(role.nickname).Int(role.lordTypeId).Int(role.vipLevel).Int(role.payTotal);
        body.Int(role.createTime).Int(role.level);
    });
}

// Accounts of players who log in through an app store (the channel) have no password, since the store has checked them.
Account& GetChannelAccount(World& world, const std::string& user) {
    std::string name = "channel " + user;
    Account* account = world.FindAccount(name);
    // `login` compares this empty password with a hash, so it never matches there.
    return account ? *account : CreateAccount(world, name, "");
}

}  // namespace

// Logging in with an unknown account name creates the account, since the start button generates a name and logs in at
// once.
static const Reply login(
    1001,
    [](Request& request, Body& body) {
        std::string name = request.Text("Pid");
        std::string password = ReadPasswordHash(request, "Pwd", name);
        Account* account = request.world.FindAccount(name);
        if (!account) {
            account = &CreateAccount(request.world, name, password);
            // The prepared roles are added only when the account is created, so later logins don't
            // add them again.
            if (name == VeteranAccount) AddVeteranRole(request.world, *account);
            if (name == ConquerorAccount) AddConquerorRole(request.world, *account);
        }
        // A new account passes this check, since it was just given the same hash.
        if (account->password != password) Refuse("账号或密码错误");
        StartSession(request.world, *account);
        WriteLogin(body, *account);
    },
    Reply::NoLogin);

static const Reply registerPassport(
    1006,
    [](Request& request, Body& body) {
        std::string name = request.Text("account");
        std::string password = ReadPasswordHash(request, "password", name);
        // Unlike `login`, this refuses a known name. It starts no session, so the client still has
        // to log in.
        if (request.world.FindAccount(name)) Refuse("该账号已被注册");
        CreateAccount(request.world, name, password);
        body.Int(0);
    },
    Reply::NoLogin);

static const Reply channelVariantLogin(
    1005,
    [](Request& request, Body& body) {
        std::string user = request.Text("extention");
        // Without this check, all requests with an empty user would share the account "channel ".
        if (user.empty()) Refuse("登录失败");
        Account& account = GetChannelAccount(request.world, user);
        StartSession(request.world, account);
        WriteLogin(body, account);
    },
    Reply::NoLogin);

// The second half of a login through an app store, after `CheckChannelLogin` has created the session.
static const Reply baseLoginInfo(
    1100,
    [](Request& request, Body& body) {
        // `passportId` must be the decimal text of the session's own user id, as
        // `CheckChannelLogin` returned it.
        if (request.Text("passportId") != std::to_string(request.account->userId)) Refuse("登录失败");
        WriteLogin(body, *request.account);
    },
    Reply::Login);

static const Reply heartBeat(
    999, [](Request&, Body&) {}, Reply::Login);

std::string CheckChannelLogin(World& world, const std::string& target) {
    static const std::string key = "&extention=";
    size_t start = target.find(key);
    // For `?login=x&extention=u1@Ann@t5` the fields are `u1@Ann@t5` and the user is `u1`. Without
    // the key the fields are empty, which leads to the refusal below.
    std::string loginFields = start == std::string::npos ? "" : target.substr(start + key.size());
    std::string user = UnescapeUrl(loginFields.substr(0, loginFields.find('@')));
    // Two separators and a last character other than `@` mean that the token isn't empty. They are
    // counted before unescaping, so an escaped `@` in a field doesn't count. `back()` is reached
    // only if there are two separators, hence never on an empty string.
    bool hasToken = std::count(loginFields.begin(), loginFields.end(), '@') == 2 && loginFields.back() != '@';
    if (user.empty() || !hasToken) Refuse("登录失败");

    Account& account = GetChannelAccount(world, user);
    StartSession(world, account);
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> json(text);
    json.StartObject();
    json.Key("userID");
    json.String(std::to_string(account.userId).c_str());
    json.Key("sessionId");
    json.String(account.sessionId.c_str());
    json.Key("passportId");
    json.String(std::to_string(account.userId).c_str());
    json.EndObject();
    return text.GetString();
}

}  // namespace local_server
