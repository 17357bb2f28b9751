#include "platform/services/Device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include <optional>

#include "platform/base/Random.h"
#include "platform/services/Http.h"
#include "platform/services/Preferences.h"
#include "platform/services/Settings.h"

namespace {

struct State {
    DeviceHooks hooks;
    Device::Size screen;
    std::optional<bool> reachable;
    std::string clipboard;
    std::vector<std::string> opened;
    int frameRate = 60;
    bool neverSleeps = false;
    bool backKeyHeld = false;
    bool focus = true;
    bool quitAsked = false;
};

State state;

bool HasNetwork() {
    ifaddrs* first = nullptr;
    if (::getifaddrs(&first) != 0) return true;  // state unknown: assumes a network, so that requests are tried
    bool found = false;
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        const bool runs = (entry->ifa_flags & (IFF_UP | IFF_RUNNING)) == (IFF_UP | IFF_RUNNING);
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        found = found || (runs && !(entry->ifa_flags & IFF_LOOPBACK) && (family == AF_INET || family == AF_INET6));
    }
    ::freeifaddrs(first);
    return found;
}

}  // namespace

Device::Size Device::ScreenSize() {
    return state.screen;
}
bool Device::NetworkReachable() {
    return state.reachable ? *state.reachable : Http::IsThisMachine(Settings::Text("resourceUrl")) || HasNetwork();
}

std::string Device::Identifier() {
    static constexpr const char* key = "deviceIdentifier";
    if (!Preferences::Has(key)) Preferences::Set(key, Random::Identifier());
    return Preferences::Text(key).value_or("");
}

std::string Device::Clipboard() {
    return state.hooks.clipboard ? state.hooks.clipboard() : state.clipboard;
}

void Device::SetClipboard(const std::string& text) {
    state.clipboard = text;
    if (state.hooks.setClipboard) state.hooks.setClipboard(text);
}

void Device::OpenAddress(const std::string& address) {
    state.opened.push_back(address);
    if (state.hooks.openAddress) state.hooks.openAddress(address);
}

void Device::SetFrameRate(int framesPerSecond) {
    state.frameRate = framesPerSecond;
    if (state.hooks.setFrameRate) state.hooks.setFrameRate(framesPerSecond);
}

void Device::SetNeverSleep(bool value) {
    state.neverSleeps = value;
    if (state.hooks.setNeverSleep) state.hooks.setNeverSleep(value);
}

int Device::FrameRate() {
    return state.frameRate;
}
bool Device::NeverSleeps() {
    return state.neverSleeps;
}
bool Device::BackKeyHeld() {
    return state.backKeyHeld;
}
bool Device::HasFocus() {
    return state.focus;
}
void Device::Quit() {
    state.quitAsked = true;
}
bool Device::QuitAsked() {
    return state.quitAsked;
}

void Device::SetHooks(DeviceHooks hooks) {
    state.hooks = std::move(hooks);
}
void Device::SetScreenSize(int width, int height) {
    state.screen = {width, height};
}
void Device::SetNetworkReachable(bool value) {
    state.reachable = value;
}
void Device::SetBackKeyHeld(bool value) {
    state.backKeyHeld = value;
}
void Device::SetFocus(bool value) {
    state.focus = value;
}
const std::vector<std::string>& Device::OpenedAddresses() {
    return state.opened;
}
void Device::Reset() {
    state = {.hooks = std::move(state.hooks)};
}
