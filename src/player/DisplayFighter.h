#pragma once
#include "platform/scene/Animator.h"

class Piece;
struct Seal;

// A hero's model as the windows and the city show it: the piece that he is in battle.
class DisplayFighter : public Component {
public:
    Animator* anima = nullptr;
    Piece* piece = nullptr;

    void Carve(const Seal& seal);  // by the template: makes the model
    virtual void SetAnimaBool(const std::string& name, bool value) { anima->Set(name, value); }
    virtual void SetAnimaTrigger(const std::string& name) { anima->Trigger(name); }
    virtual void ShowReact() { SetAnimaTrigger("attack"); }  // to a tap

    void ShowWin(bool value) { SetAnimaBool("win", value); }
    void ShowFrozen(bool value) { SetAnimaBool("frozen", value); }
    void ShowNpcIdle(bool value) { SetAnimaBool("npcIdle", value); }
    void ShowStage(int stage);  // its colour around the character
};
