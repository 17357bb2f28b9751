// Replies 2620 to 2622: beasts.
#include "instruct_net/replies/Beasts.h"

// The statics serve only to register the structs under their instructs; no other code here uses
// them.
static const Registered<Rp_BeastUpStage> beastUpStage(ResponseInstruction::BeastUpStage_rp);
static const Registered<Rp_BeastUpLv> beastUpLv(ResponseInstruction::BeastUpLv_rp);
static const Registered<Rp_BeastBuyItem> beastBuyItem(ResponseInstruction::BeastBuyItem_rp);
