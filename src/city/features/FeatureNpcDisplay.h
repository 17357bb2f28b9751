#pragma once

#include "config/city/NewFeatureOpenConfig.h"
#include "platform/scene/Component.h"
#include "platform/ui/Widget.h"

// A place of the city that shows whether its feature is open, each time the player enters.
class FeatureNpcDisplay : public Component {
public:
    FeatureType featureType = FeatureType::None;

    virtual void ShowOpen() {}
    virtual void ShowNotOpen() {}

private:
    void OnStart() override;
};

// With one model for each look.
class ModelFeatureDisplay : public FeatureNpcDisplay {
public:
    GameObject* model = nullptr;
    GameObject* blackModel = nullptr;  // may be missing

    void ShowOpen() override;
    void ShowNotOpen() override;
};

// A slip of the menu.
class SlipFeatureDisplay : public FeatureNpcDisplay {
public:
    void ShowOpen() override { gameObject->Get<Widget>()->SetAlpha(1); }
    void ShowNotOpen() override { gameObject->Get<Widget>()->SetAlpha(0.5f); }
};

// With an effect that is there once it is open.
class EffectFeatureDisplay : public FeatureNpcDisplay {
public:
    GameObject* effectObj = nullptr;

    void ShowOpen() override { effectObj->SetActive(true); }
    void ShowNotOpen() override { effectObj->SetActive(false); }
};
