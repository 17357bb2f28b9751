#pragma once
#include "app/BaseEventBody.h"

class Fighter;

enum class HurtType { None = 0, NormalAttackHurt = 1, PhysicalSkillHurt = 2, MagicSkillHurt = 3, DebuffHurt = 4 };

// A blow on its way. Its victim is the dispatcher; who hears it before it lands may change its amount and its marks.
class HurtEventBody : public BaseEventBody {
public:
    HurtEventBody(HurtType hurtType, Fighter* hurtFrom, BaseGameEntity* dispatcher, int hurtNum, bool isCrit,
                  bool isDodge, CustomEventType myType)
        : BaseEventBody(myType, dispatcher),
          hurtType(hurtType),
          hurtNum(hurtNum),
          isCrit(isCrit),
          isDodge(isDodge),
          hurtFrom(hurtFrom) {}

    HurtType hurtType;
    int hurtNum;
    bool isCrit;
    bool isDodge;
    Fighter* hurtFrom;  // none when nobody struck; it may be dead by now
};
