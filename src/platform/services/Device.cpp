/*
 * Holds the device's state in one variable and passes changes on to the hooks of the operating
 * system where these are set. The clipboard and display setters store the value before they call a
 * hook, so the state is kept without a window too. Screen size, focus, back key and close request
 * come in through setters and are then polled.
 */
#include "platform/services/Device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

#include <optional>
#include <utility>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/services/Http.h"
#include "platform/services/Preferences.h"
#include "platform/services/Settings.h"

namespace {

struct State {
    DeviceHooks hooks;
    Device::Size screen;
    // Empty means that the actual network is checked; a value from SetNetworkReachable wins until
    // Reset.
    std::optional<bool> isNetworkReachable;
    std::string clipboard;
    std::vector<std::string> openedAddresses;
    int frameRate = 60;
    bool keepsScreenOn = false;
    bool isBackKeyHeld = false;
    bool hasFocus = true;
    bool isCloseRequested = false;
    bool isQuitRequested = false;
};

State state;

// Looks for an interface that is up and running, isn't loopback and has an IPv4 or IPv6 address.
// This doesn't tell whether a server can be reached through it.
bool HasNetwork() {
    ifaddrs* firstInterface = nullptr;
    if (::getifaddrs(&firstInterface) != 0)
        return true;  // state unknown: assumes a network, so that requests are tried
    bool found = false;
    for (const ifaddrs* entry = firstInterface; entry; entry = entry->ifa_next) {
        const bool isUp = (entry->ifa_flags & (IFF_UP | IFF_RUNNING)) == (IFF_UP | IFF_RUNNING);
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        found = found || (isUp && !(entry->ifa_flags & IFF_LOOPBACK) && (family == AF_INET || family == AF_INET6));
    }
    ::freeifaddrs(firstInterface);
    return found;
}

}  // namespace

Device::Size Device::ScreenSize() {
    return state.screen;
}
// The override comes first. Then a resource server on this device counts as reachable even without
// a network, and only after that are the interfaces checked.
bool Device::NetworkReachable() {
    return state.isNetworkReachable ? *state.isNetworkReachable
                                    : Http::IsLoopback(Settings::Text("resourceUrl")) || HasNetwork();
}

std::string Device::Identifier() {
    static constexpr const char* key = "deviceIdentifier";
    if (!Preferences::Has(key)) Preferences::Set(key, Random::Identifier());
    return Preferences::Text(key).value_or("");
}

std::string Device::Clipboard() {
    // The system's clipboard takes precedence, as another app may have changed it since
    // SetClipboard.
    return state.hooks.clipboard ? state.hooks.clipboard() : state.clipboard;
}

void Device::SetClipboard(const std::string& text) {
    state.clipboard = text;
    if (state.hooks.setClipboard) state.hooks.setClipboard(text);
}

bool Device::OpenAddress(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://")) {
        Log::Error("Not a web address: " + address);
        return false;
    }
    // A refused address isn't recorded; without a hook, every web address counts as opened.
    if (state.hooks.openAddress && !state.hooks.openAddress(address)) return false;
    state.openedAddresses.push_back(address);
    return true;
}

void Device::SetFrameRate(int framesPerSecond) {
    state.frameRate = framesPerSecond;
    if (state.hooks.setFrameRate) state.hooks.setFrameRate(framesPerSecond);
}

void Device::SetKeepScreenOn(bool value) {
    state.keepsScreenOn = value;
    if (state.hooks.setKeepScreenOn) state.hooks.setKeepScreenOn(value);
}

int Device::FrameRate() {
    return state.frameRate;
}
bool Device::KeepsScreenOn() {
    return state.keepsScreenOn;
}
bool Device::IsBackKeyHeld() {
    return state.isBackKeyHeld;
}
bool Device::HasFocus() {
    return state.hasFocus;
}
bool Device::TakeCloseRequest() {
    // Reading clears the flag, so several presses between two calls count as one.
    return std::exchange(state.isCloseRequested, false);
}
void Device::Quit() {
    state.isQuitRequested = true;
}
bool Device::IsQuitRequested() {
    return state.isQuitRequested;
}

void Device::SetHooks(DeviceHooks hooks) {
    state.hooks = std::move(hooks);
}
void Device::SetScreenSize(int width, int height) {
    state.screen = {width, height};
}
void Device::SetNetworkReachable(bool value) {
    state.isNetworkReachable = value;
}
void Device::SetBackKeyHeld(bool value) {
    state.isBackKeyHeld = value;
}
void Device::RequestClose() {
    state.isCloseRequested = true;
}
void Device::SetFocus(bool value) {
    state.hasFocus = value;
}
const std::vector<std::string>& Device::OpenedAddresses() {
    return state.openedAddresses;
}
void Device::Reset() {
    // The hooks are moved into a new State before it replaces the old one. The other members get
    // their defaults, so the network override is dropped and the frame rate is 60 again, but no
    // hook is called to tell the system.
    state = {.hooks = std::move(state.hooks)};
}
