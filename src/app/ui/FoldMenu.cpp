/*
 * Slides a menu at each click. Its objects are activated before the tweens move them out, and
 * deactivated only once the first tween has finished moving back.
 */
#include "app/ui/FoldMenu.h"

void FoldMenu::OnStart() {
    OnClick(gameObject, {this, &FoldMenu::OnClickFold});
    if (!menuTweenList.empty()) menuTweenList[0]->onFinished.Add({this, &FoldMenu::OnTweenEnd});
}

void FoldMenu::OnClickFold() {
    if (menuObjList.empty()) return;
    // The first object stands for the whole menu: if it is active, the click folds.
    target = !menuObjList[0]->ActiveSelf();
    if (target) {
        for (GameObject* menu : menuObjList) menu->SetActive(true);
    }
    for (TweenPosition* tween : menuTweenList) target ? tween->PlayForward() : tween->PlayBackward();
    if (!arrow) return;
    arrow->name = target ? enableArrow : disableArrow;
    arrow->MakePixelPerfect();
}

void FoldMenu::OnTweenEnd() {
    // The tween also finishes after unfolding, when the menu has to stay visible.
    if (target) return;
    for (GameObject* menu : menuObjList) menu->SetActive(false);
}
