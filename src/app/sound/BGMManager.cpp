/*
 * Gives the game one music player: the first component stays across scenes, starts with
 * GameManager's mute setting if there is one, and forwards requests to Sound.
 */
#include "app/sound/BGMManager.h"

#include "game/GameManager.h"
#include "platform/services/Sound.h"

Ref<BGMManager> BGMManager::s_instance;

void BGMManager::OnCreate() {
    if (s_instance) {
        // Without the return, the duplicate would replace the registered instance.
        Destroy(this);
        return;
    }
    s_instance = this;
    gameObject->KeepAcrossScenes();
    if (GameManager::m_instance) Mute(GameManager::m_instance->Mute);
}

void BGMManager::PlayBGM(const std::string& bgm) {
    Sound::PlayMusic(bgm);
}
void BGMManager::Stop() {
    Sound::StopMusic();
}
void BGMManager::Mute(bool value) {
    Sound::MuteMusic(value);
}
