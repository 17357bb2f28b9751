#pragma once

#include <deque>
#include <map>

#include "app/BaseEventBody.h"
#include "app/ui/UIType.h"

// Keeps the main city's windows: made and initialised once in a run, one a frame after the tables are loaded, or at
// once when one is asked for earlier. While the city is away they wait under a hidden parent.
class UiCacheMgr : public Component {
public:
    GameObject* UiTransformParent = nullptr;

    static UiCacheMgr* Instance() { return _instance.Get(); }

    // The window of this kind, placed under a parent; null when it has no template.
    template <class T>
    T* GetUi(UIType type, GameObject* parentTransform) {
        GameObject* window = GetUi(type, parentTransform);
        return window ? window->Get<T>() : nullptr;
    }
    GameObject* GetUi(UIType type, GameObject* parentTransform);

    void ReturnUi(GameObject* uiObj);
    void BackAllUi();
    static std::string GetUiName(UIType type) { return std::string(RowOf(type).prefab); }

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnResourceReady(BaseEventBody&);
    Routine StartBgLoad();
    GameObject* LoadUiNow(UIType type);
    void AddToCache(UIType type, GameObject* obj);
    static void MoveObjToTransform(GameObject* obj, GameObject* parentTransform);

    static Ref<UiCacheMgr> _instance;
    std::map<UIType, Ref<GameObject>> _uiCaches;
    std::deque<UIType> _uiToLoad;
    bool _stopFlag = false;
};
