/*
 * Creates the main city's windows ahead of time, one per frame, and keeps them for reuse. The
 * queue of types still to load is shared by the background routine and by direct requests: both
 * create windows through LoadUiNow, which takes the type off the queue. Returned windows go back
 * under the hidden parent instead of being destroyed.
 */
#include "app/ui/UiCacheMgr.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/ui/FullScreenWindow.h"

Ref<UiCacheMgr> UiCacheMgr::_instance;

void UiCacheMgr::OnCreate() {
    if (_instance) {
        Destroy(gameObject);
        return;
    }
    _instance = this;
    gameObject->KeepAcrossScenes();
    // Windows read the configuration tables when they are created, so preloading starts after the tables are loaded.
    EventManager::AddEventListener(CustomEventType::EndResourceLoad, {this, &UiCacheMgr::OnResourceReady});
}

void UiCacheMgr::OnDestroy() {
    // A surplus instance destroyed in OnCreate isn't the shared one and must not set the flag.
    // Once it is set, ReturnUi leaves windows where they are.
    if (_instance == this) _stopFlag = true;
}

void UiCacheMgr::OnResourceReady() {
    // If the event arrives again, the old routine must not work on the rebuilt queue beside the
    // new one.
    StopRoutines("preload");
    _uiToLoad.clear();
    for (const WindowDefinition& window : WindowDefinitions()) {
        // The index operator adds an empty entry for an unloaded type; the other methods treat it
        // like a missing one.
        if (!window.templateName.empty() && !_uiCaches[window.type]) _uiToLoad.push_back(window.type);
    }
    StartRoutine(StartBgLoad(), "preload");
}

Routine UiCacheMgr::StartBgLoad() {
    while (!_uiToLoad.empty()) {
        co_await NextFrame();
        if (_uiToLoad.empty()) break;  // a request has created the last window in the meantime
        const UIType type = _uiToLoad.front();
        if (!LoadUiNow(type)) EngineUtils::LogError("wrong ui name:" + (GameFactory::UIFolder + GetUiName(type)));
    }
}

GameObject* UiCacheMgr::GetUi(UIType type, GameObject* parentTransform) {
    const auto found = _uiCaches.find(type);
    GameObject* window = found == _uiCaches.end() ? nullptr : found->second.Get();
    if (!window) window = LoadUiNow(type);
    MoveObjToTransform(window, parentTransform);
    return window;
}

GameObject* UiCacheMgr::LoadUiNow(UIType type) {
    // Done before creation, even if that fails; otherwise StartBgLoad would try the same type
    // again forever.
    std::erase(_uiToLoad, type);
    const std::string name = GetUiName(type);
    GameObject* window = name.empty() ? nullptr : Templates::Create(GameFactory::UIFolder + name);
    MoveObjToTransform(window, UiTransformParent);
    // Cached before StartInit, so a request for the same type during initialization finds this
    // window instead of creating a second one.
    AddToCache(type, window);
    if (auto* view = window ? window->Get<FullScreenWindow>() : nullptr) view->StartInit();
    return window;
}

void UiCacheMgr::AddToCache(UIType type, GameObject* obj) {
    if (!obj) {
        EngineUtils::LogError("null obj to ui cache:" + std::string(WindowDefinitionOf(type).Name()));
        return;
    }
    Ref<GameObject>& cached = _uiCaches[type];
    if (!cached) cached = obj;
}

void UiCacheMgr::ReturnUi(GameObject* uiObj) {
    if (!_stopFlag) MoveObjToTransform(uiObj, UiTransformParent);
}

void UiCacheMgr::BackAllUi() {
    for (const auto& [type, window] : _uiCaches) ReturnUi(window.Get());
}

void UiCacheMgr::MoveObjToTransform(GameObject* obj, GameObject* parentTransform) {
    if (obj) obj->SetParent(parentTransform, GameObject::Placement::Keep);
}
