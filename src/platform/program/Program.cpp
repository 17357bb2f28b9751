#include "platform/program/Program.h"

#include "platform/base/Numbers.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/scene/World.h"
#include "platform/services/Files.h"
#include "platform/services/Http.h"
#include "platform/services/MainThreadQueue.h"
#include "platform/services/Settings.h"
#include "platform/services/TextStore.h"
#include "platform/ui/Painter.h"
#include "platform/ui/UIRoot.h"

void Program::Start(const std::string& assets, const std::string& writable) {
    Files::SetFolders(assets, writable);
    World::AddPoll(MainThreadQueue::Poll);
    World::AddPoll(Http::Poll);
    World::AddPoll(TextStore::SaveChanges);
    Scenes::Load(FirstScene);
}

bool Program::SetServer(const std::string& address) {
    const size_t colon = address.rfind(':');
    if (colon == std::string::npos || colon == 0 || !ParseInt(address.substr(colon + 1))) return false;
    Settings::Set("gameIp", address.substr(0, colon));
    Settings::Set("gamePort", address.substr(colon + 1));
    Settings::Set("resourceUrl", "http://" + address + "/resources/");
    return true;
}

void Program::Frame(float realSeconds) {
    World::Frame(realSeconds);
}

void Program::Draw(Painter& painter) {
    painter.Box({0, 0}, Screen::Largest, 0, Ink::Paper);
    Ui::Draw(painter);  // also draws the scene behind the interface
}

static int64_t s_heldFrame = -1;

void Program::HoldPicture() {
    s_heldFrame = Time::Frame();
}

bool Program::HoldsPicture() {
    return s_heldFrame == Time::Frame();
}

void Program::End() {
    World::Quit();
    Http::GiveUp();
    TextStore::Finish();
}
