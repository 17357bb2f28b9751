#pragma once
#include "player/DisplayFighter.h"

class HorseView;

// The lord's model in a window. After Mount, lord and horse move as one.
class DisplayLord : public DisplayFighter {
public:
    void Init(int lordTypeId, int lordStage);
    bool IsTheSameLord(int lordTypeId, int lordStage) const;
    void Mount(HorseView& horse);  // takes ownership of the horse

    void SetAnimaBool(const std::string& name, bool value) override;
    void SetAnimaTrigger(const std::string& name) override;
    void ShowReact() override { SetAnimaTrigger("shout"); }

private:
    Ref<Animator> horseAnima;
    int curLordType = 0;
    int curLordStage = 0;
};
