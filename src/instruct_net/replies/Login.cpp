// Replies 2002, 2107 and 2913: login, creation of a role, heartbeat.
#include "instruct_net/replies/Login.h"

#include "login/payment/ChargeMgr.h"
#include "player/UserInfo.h"

void ResponseLogin::Fields(PacketBody& body) {
    body(data.status);
    if (data.status != LoginStaus::SUCCESS) return;
    body(FlagAsNumber{data.anyRole, 0});
    if (data.anyRole) body(data.nickname, data.userId, Short{data.vipLv}, data.totalPaid);
}

void ResponseLogin::Apply() {
    if (!data.anyRole) return;
    UserInfo::nickname = data.nickname;
    UserInfo::UserId = data.userId;
    UserInfo::chargeMgr->UpdateVipLv(data.vipLv);
    UserInfo::chargeMgr->UpdateChargeCnt(data.totalPaid);
}
static const Registered<ResponseLogin> login(ResponseInstruction::Login_rp);

// Unlike the statuses of other replies, this one is sent as an unsigned number.
void Rp_CreateRole::Fields(PacketBody& body) {
    auto number = static_cast<uint16_t>(status);
    body(number);
    status = static_cast<CreateRoleStatus>(number);
}
static const Registered<Rp_CreateRole> createRole(ResponseInstruction::CreateRole_rp);

static const Registered<Rp_HeartBeat> heartBeat(ResponseInstruction::HeartBeat_rp);
