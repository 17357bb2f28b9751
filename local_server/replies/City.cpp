#include "Reply.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Lottery.h"
#include "replies/Mails.h"
#include "replies/Mines.h"
#include "replies/SignIn.h"
#include "replies/Tasks.h"

namespace local_server {

// The main data of a role in one reply, collected from its features.
static const Reply totalInfo(1601, [](Request& request, Body& body) {
    const Role& role = *request.role;
    body.Short(role.lordTypeId).Short(role.level).Int(role.exp);
    body.List(role.beasts, [&](const Beast& beast) { body.Short(beast.typeId).Short(beast.level).Short(beast.lucky); });
    WriteSignIn(request, body);
    WriteProgress(request, body, CommonBattle);
    WriteProgress(request, body, EliteBattle);
    WriteLotteryInfo(request, body);
    WriteMails(request, body);

    WriteMineCities(request, body);
    body.List(CurrentMainTasks(request), [&](int taskId) { body.Int(taskId); });
    body.List(PendingGuides(request), [&](int guideId) { body.Int(guideId); });
});

static const Reply playerIcon(1829, [](Request& request, Body& body) { body.Text(request.role->icon); });

static const Reply choosePlayerIcon(1830, [](Request& request, Body& body) {
    request.role->icon = request.Text("icon");
    body.Byte(1);
});

}  // namespace local_server
