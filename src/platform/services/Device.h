#pragma once
#include <functional>
#include <string>
#include <vector>

// Functions of the operating system, set by the window. Without them, Device only stores the values.
struct DeviceHooks {
    std::function<bool(const std::string&)> openAddress;  // false if it can't be opened
    std::function<void(const std::string&)> setClipboard;
    std::function<std::string()> clipboard;
    std::function<void(int)> setFrameRate;
    std::function<void(bool)> setKeepScreenOn;
};

// The phone or computer that runs the game.
namespace Device {

struct Size {
    int width = 1280;
    int height = 720;
};

Size ScreenSize();
bool NetworkReachable();
std::string Identifier();  // created at the first start, then constant
std::string Clipboard();
void SetClipboard(const std::string& text);
bool OpenAddress(const std::string& address);  // false if it can't be opened or isn't a web address
void SetFrameRate(int framesPerSecond);
int FrameRate();
void SetKeepScreenOn(bool value);
bool KeepsScreenOn();
bool IsBackKeyHeld();
bool HasFocus();
bool TakeCloseRequest();  // true once after each press of the window's close button

// Ends the game after this frame; all components get OnQuit.
void Quit();
bool IsQuitRequested();

// Called by the SDL window, and by tests that simulate a device.
void SetHooks(DeviceHooks hooks);
void SetScreenSize(int width, int height);
void SetNetworkReachable(bool value);  // overrides the actual state of the network
void SetBackKeyHeld(bool value);
void RequestClose();
void SetFocus(bool value);
const std::vector<std::string>& OpenedAddresses();
void Reset();  // restores the initial state, except for the hooks

}  // namespace Device
