#include "EmptyGame.h"

#include <unistd.h>

#include "ShippedAssets.h"
#include "app/GameFactory.h"
#include "config/ConfigManager.h"
#include "platform/program/Program.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"

static const SceneTemplate empty(EmptyGame::Scene, [] { UIRoot::Create(); });

Writable::Writable()
    : path((std::filesystem::temp_directory_path() / ("game-bench-" + std::to_string(getpid()))).string()) {
    std::filesystem::create_directories(path);
}

EmptyGame::EmptyGame() {
    Program::Start(ShippedAssets(), writable.path);
    Scenes::Load(Scene);
    Program::Frame(0.01f);
    ConfigManager::InitAllData([] {}, false);
    GameFactory::CreateGameManager();
    UserInfo::Init();
}

EmptyGame::~EmptyGame() {
    Program::End();
}
