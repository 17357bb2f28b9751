// Replies 2201 to 2211: the chat.
#include "instruct_net/replies/Chat.h"

static const Registered<Rp_ChatLogin> chatLogin(ResponseInstruction::ChatLogin_rp);
// Both kinds of sent message share a layout but have separate reply objects, so the result of one
// doesn't overwrite that of the other.
static const Registered<Rp_ChatSendResult> sendToPersonResult(ResponseInstruction::ChatToPercen_rp);
static const Registered<Rp_ChatSendResult> sendToGroupResult(ResponseInstruction::ChatToMulti_rp);
static const Registered<Rp_ChatRecevied> chatReceived(ResponseInstruction::ChatReceived_rp);
static const Registered<Rp_GlobalNotice> globalNotice(ResponseInstruction::GlobalNotice_rp);
