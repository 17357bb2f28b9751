/*
 * Turns instruction numbers into names by expanding INSTRUCTIONS into switch cases and adding the
 * hand-written enumerators.
 */
#include "instruct_net/Instructions.h"

std::string_view InstructionName(RequestInstruction inst) {
    switch (inst) {
#define NAME(number, name) \
    case RequestInstruction::name: return #name;
        INSTRUCTIONS(NAME)
#undef NAME
        case RequestInstruction::SdkLogin: return "SdkLogin";
        case RequestInstruction::SpecialBattleInfo: return "SpecialBattleInfo";
        case RequestInstruction::ChatToPerson: return "ChatToPerson";
    }
    // Reached by values without an enumerator, such as an unknown number cast to the enumeration.
    return "";
}

std::string_view InstructionName(ResponseInstruction inst) {
    switch (inst) {
// Login, for example, becomes the case Login_rp, which returns "Login_rp".
#define NAME(number, name) \
    case ResponseInstruction::name##_rp: return #name "_rp";
        INSTRUCTIONS(NAME)
#undef NAME
        case ResponseInstruction::BossBattleInfo_rp: return "BossBattleInfo_rp";
        case ResponseInstruction::ChatToPercen_rp: return "ChatToPercen_rp";
    }
    return "";
}
