#pragma once
#include "platform/scene/Animator.h"

class Piece;
struct Seal;

// A hero's model in windows and in the city: the same round wooden piece as in battle.
class DisplayFighter : public Component {
public:
    Animator* anima = nullptr;
    Piece* piece = nullptr;

    void CreateModel(const Seal& seal);  // called by the template: creates the model
    virtual void SetAnimaBool(const std::string& name, bool value) { anima->Set(name, value); }
    virtual void SetAnimaTrigger(const std::string& name) { anima->Trigger(name); }
    virtual void ShowReact() { SetAnimaTrigger("attack"); }  // plays the reaction to a tap

    void ShowWin(bool value) { SetAnimaBool("win", value); }
    void ShowFrozen(bool value) { SetAnimaBool("frozen", value); }
    void ShowNpcIdle(bool value) { SetAnimaBool("npcIdle", value); }
    void ShowStage(int stage);  // colours the piece's ring by the hero's stage
};
