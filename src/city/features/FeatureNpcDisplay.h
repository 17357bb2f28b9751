#pragma once

#include "config/city/NewFeatureOpenConfig.h"
#include "platform/scene/Component.h"
#include "platform/ui/Widget.h"

// Shows whether a feature is unlocked, updated each time the player enters the city.
class FeatureNpcDisplay : public Component {
public:
    FeatureType featureType = FeatureType::None;

    virtual void ShowOpen() {}
    virtual void ShowNotOpen() {}

private:
    void OnStart() override;
};

// Shows a different model for a locked and an unlocked feature.
class ModelFeatureDisplay : public FeatureNpcDisplay {
public:
    GameObject* model = nullptr;
    GameObject* blackModel = nullptr;  // model of the locked feature; may be null

    void ShowOpen() override;
    void ShowNotOpen() override;
};

// Dims the menu button of a feature while the feature is locked.
class MenuFeatureDisplay : public FeatureNpcDisplay {
public:
    void ShowOpen() override { gameObject->Get<Widget>()->SetAlpha(1); }
    void ShowNotOpen() override { gameObject->Get<Widget>()->SetAlpha(0.5f); }
};

// Shows an effect once the feature is unlocked.
class EffectFeatureDisplay : public FeatureNpcDisplay {
public:
    GameObject* effectObj = nullptr;

    void ShowOpen() override { effectObj->SetActive(true); }
    void ShowNotOpen() override { effectObj->SetActive(false); }
};
