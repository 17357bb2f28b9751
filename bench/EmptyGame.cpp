/*
 * Starts the program in a scene that holds only a UI root, then loads the tables and sets up the
 * game manager and the player's data.
 */
#include "EmptyGame.h"

#include <unistd.h>

#include "ShippedAssets.h"
#include "app/GameFactory.h"
#include "config/ConfigManager.h"
#include "platform/program/Program.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"

static const SceneTemplate emptyScene(EmptyGame::SceneName, [] { UIRoot::Create(); });

TemporaryFolder::TemporaryFolder()
    : path((std::filesystem::temp_directory_path() / ("game-bench-" + std::to_string(getpid()))).string()) {
    std::filesystem::create_directories(path);
}

EmptyGame::EmptyGame() {
    Program::Start(ShippedAssets(), temporaryFolder.path);
    Scenes::Load(SceneName);
    Program::Frame(0.01f);
    ConfigManager::InitAllData([] {}, false);
    GameFactory::CreateGameManager();
    UserInfo::Init();
}

EmptyGame::~EmptyGame() {
    // Runs before the member temporaryFolder is destroyed, so the program ends while its folder
    // still exists.
    Program::End();
}
