// Replies 2105 and 2106: tutorials.
#include "instruct_net/replies/Guides.h"

#include "city/guide/GuideManager.h"

// The manager is initialized only after success, so a failed request can't replace its state with
// an empty or outdated list.
void Rp_GetGuideInfo::Apply() {
    if (status == StandardStatus::Success) GuideManager::instance().Init(guideList);
}
static const Registered<Rp_GetGuideInfo> guideInfo(ResponseInstruction::GetGuideInfo_rp);

static const Registered<Rp_CompleteGuide> completeGuide(ResponseInstruction::CompleteGuide_rp);
