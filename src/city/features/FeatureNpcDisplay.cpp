/*
 * Chooses between the open and the locked look of a city feature once, when the component starts;
 * a subclass supplies both looks.
 */
#include "city/features/FeatureNpcDisplay.h"

#include "city/features/NewFeatureOpenManager.h"
#include "player/DisplayFighter.h"

void FeatureNpcDisplay::OnStart() {
    if (NewFeatureOpenManager::IsFeatureOpen(featureType))
        ShowOpen();
    else
        ShowNotOpen();
}

void ModelFeatureDisplay::ShowOpen() {
    model->SetActive(true);
    if (auto* figure = model->FindInSubtree<DisplayFighter>()) {
        figure->ShowNpcIdle(true);
        figure->ShowFrozen(false);
    }
    // Exchanging the pointer for null keeps a repeated call, or a later ShowNotOpen, from touching
    // the destroyed object.
    if (blackModel) Destroy(std::exchange(blackModel, nullptr));
}

void ModelFeatureDisplay::ShowNotOpen() {
    if (auto* figure = model->FindInSubtree<DisplayFighter>()) {
        figure->ShowNpcIdle(false);
        figure->ShowFrozen(true);
    }
    model->SetActive(false);
    if (blackModel) blackModel->SetActive(true);
}
