#pragma once
#include "battle/fighter/FighterView.h"

class HorseView;

// The body of a lord: a rider and his horse, which move as one.
class LordView : public FighterView {
public:
    GameObject* horsePos = nullptr;     // position of the horse; set by the template of the lord's model
    Animator* horseAnimator = nullptr;  // set by GameFactory::CreateLord
    std::vector<Renderer*> horseRenderList;

    void Init(Fighter* owner, FighterUI* ui, GameObject* trans) override;
    void SetAnimatorTrigger(const std::string& triggerName) override;
    void SetAnimatorBool(const std::string& boolName, bool value) override;
    void SetAnimatorInt(const std::string& intName, int value) override;
    void SetAnimaSpeed(float speed) override;
    void AnimaIgnoreTime(bool value) override;
    void ActTransform() override { SetAnimatorTrigger("transform"); }
    void SetAllRenderLayer(int layer) override;
    void Show() override { SetVisible(true); }
    void Hide() override { SetVisible(false); }

private:
    void SetVisible(bool value);
};
