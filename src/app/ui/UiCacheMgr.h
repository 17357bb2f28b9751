#pragma once

#include <deque>
#include <map>

#include "app/ui/UIType.h"
#include "platform/scene/Component.h"

// The cache of the main city's windows. Each window is created once per run: one per frame after the tables are loaded,
// or immediately if it is requested earlier. Outside the main city, the windows are kept under a hidden parent.
class UiCacheMgr : public Component {
public:
    GameObject* UiTransformParent = nullptr;

    static UiCacheMgr* Instance() { return _instance.Get(); }

    // Returns the window of this type and makes it a child of parentTransform; null if it has no template.
    template <class T>
    T* GetUi(UIType type, GameObject* parentTransform) {
        GameObject* window = GetUi(type, parentTransform);
        return window ? window->Get<T>() : nullptr;
    }
    GameObject* GetUi(UIType type, GameObject* parentTransform);

    void ReturnUi(GameObject* uiObj);
    void BackAllUi();
    static std::string GetUiName(UIType type) { return std::string(WindowDefinitionOf(type).templateName); }

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnResourceReady();
    Routine StartBgLoad();
    GameObject* LoadUiNow(UIType type);
    void AddToCache(UIType type, GameObject* obj);
    static void MoveObjToTransform(GameObject* obj, GameObject* parentTransform);

    static Ref<UiCacheMgr> _instance;
    std::map<UIType, Ref<GameObject>> _uiCaches;
    std::deque<UIType> _uiToLoad;
    bool _stopFlag = false;
};
