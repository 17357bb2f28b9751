/*
 * Keeps each role's mails and answers the requests to list, read and claim them. Other features
 * add mails with `SendMail`, or register a `DueMailSender` whose function runs in `SendDueMails`.
 * Yield mails aren't stored here: claims for them go to the mines.
 */
#include "replies/Mails.h"

#include <algorithm>

#include "Records.h"
#include "replies/Mines.h"

namespace local_server {

namespace {

constexpr int CustomMailType = 1000;

Mail& FindMail(const Request& request) {
    int id = request.Int("id");
    for (Mail& mail : request.role->Of<Mails>().mails) {
        if (mail.id == id) return mail;
    }
    Refuse("邮件不存在");
}

// The list is created on first use, because static `DueMailSender` objects of other source files
// may register before this file's statics exist.
std::vector<void (*)(const Request&)>& DueMailFunctions() {
    static std::vector<void (*)(const Request&)> functions;
    return functions;
}

}  // namespace

DueMailSender::DueMailSender(void (*send)(const Request& request)) {
    DueMailFunctions().push_back(send);
}

void SendMail(World& world, Role& role, Mail mail) {
    // Replaces any id that the caller has set.
    mail.id = world.NewId();
    if (mail.time == 0) mail.time = world.Now();
    role.Of<Mails>().mails.push_back(std::move(mail));
}

void SendDueMails(const Request& request) {
    for (const auto send : DueMailFunctions()) send(request);
}

// The client forgets the texts of mails when it reloads the list, so a mail with an attachment stays unread until it is
// claimed.
void WriteMails(const Request& request, Body& body) {
    // Runs first, so that mails due now are already in the list.
    SendDueMails(request);
    body.List(request.role->Of<Mails>().mails, [&](const Mail& mail) {
        body.Int(mail.id).Int(mail.time).Short(mail.typeId).Short(mail.isRead && mail.attachments.empty());
    });
}

static const Reply mailList(1301, [](Request& request, Body& body) { WriteMails(request, body); });

static const Reply mailDetail(1302, [](Request& request, Body& body) {
    Mail& mail = FindMail(request);
    mail.isRead = true;
    body.Short(0).Short(mail.typeId);
    if (mail.typeId == CustomMailType) {
        body.Text(mail.words.empty() ? "" : mail.words.front());
    } else {
        body.List(mail.words, [&](const std::string& word) { body.Text(word); });
    }
    WriteOptionalItems(body, mail.attachments);
});

// Claims the attachment of a mail, then deletes the mail.
static const Reply claimAttachments(1303, [](Request& request, Body& body) {
    // The id of such a mail belongs to a yield, so `FindMail` wouldn't find it.
    if (request.Int("typeId") == YieldMailType) {
        WriteItemChanges(body, CollectYield(request, request.Int("id")));
        return;
    }
    // A copy, because the stored mail is erased before its attachments are given.
    Mail mail = FindMail(request);
    if (mail.attachments.empty()) Refuse("附件已经领取");
    std::erase_if(request.role->Of<Mails>().mails, [&](const Mail& other) { return other.id == mail.id; });
    WriteItemChanges(body, request.role->GainItems(mail.attachments));
});

}  // namespace local_server
