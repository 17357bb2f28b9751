#pragma once
#include <functional>
#include <string>
#include <vector>

// What the real machine does when the device is asked; the window sets it. Without it the device only remembers.
struct DeviceHooks {
    std::function<void(const std::string&)> openAddress;
    std::function<void(const std::string&)> setClipboard;
    std::function<std::string()> clipboard;
    std::function<void(int)> setFrameRate;
    std::function<void(bool)> setNeverSleep;
};

// The phone or computer that the game runs on.
namespace Device {

struct Size {
    int width = 1280;
    int height = 720;
};

Size ScreenSize();
bool NetworkReachable();
std::string Identifier();  // made at the first start, then always the same
std::string Clipboard();
void SetClipboard(const std::string& text);
void OpenAddress(const std::string& address);  // outside the game
void SetFrameRate(int framesPerSecond);
int FrameRate();
void SetNeverSleep(bool value);
bool NeverSleeps();
bool BackKeyHeld();
bool HasFocus();

// The game ends after this frame, once everything had its OnQuit.
void Quit();
bool QuitAsked();

// The window's side, and the tests'.
void SetHooks(DeviceHooks hooks);
void SetScreenSize(int width, int height);
void SetNetworkReachable(bool value);  // instead of asking the machine
void SetBackKeyHeld(bool value);
void SetFocus(bool value);
const std::vector<std::string>& OpenedAddresses();

}  // namespace Device
