/*
 * Defines the replies that bring the tutorial list and confirm a completed tutorial.
 */
#pragma once

#include <vector>

#include "instruct_net/BaseResponse.h"

struct Rp_GetGuideInfo : StatusResponse<> {
    std::vector<int> guideList;
    void Fields(PacketBody& body) override { body(ShortList{guideList}); }
    void Apply() override;
};

struct Rp_CompleteGuide : StatusResponse<> {};
