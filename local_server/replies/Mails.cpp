#include "replies/Mails.h"

#include <algorithm>

#include "Records.h"
#include "replies/Mines.h"

namespace local_server {

namespace {

constexpr int CustomMail = 1000;

Mail& FindMail(const Request& request) {
    int id = request.Int("id");
    for (Mail& mail : request.role->Of<Mails>().list) {
        if (mail.id == id) return mail;
    }
    Refuse("邮件不存在");
}

std::vector<void (*)(const Request&)>& Due() {
    static std::vector<void (*)(const Request&)> due;
    return due;
}

}  // namespace

DueMail::DueMail(void (*send)(const Request& request)) {
    Due().push_back(send);
}

void SendMail(World& world, Role& role, Mail mail) {
    mail.id = world.NewId();
    if (mail.time == 0) mail.time = world.Now();
    role.Of<Mails>().list.push_back(std::move(mail));
}

// The client forgets the texts of mails when it reloads the list, so a mail with an attachment stays unread until it is
// claimed.
void WriteMails(const Request& request, Body& body) {
    for (const auto send : Due()) send(request);
    body.List(request.role->Of<Mails>().list, [&](const Mail& mail) {
        body.Int(mail.id).Int(mail.time).Short(mail.typeId).Short(mail.read && mail.attachments.empty());
    });
}

static const Reply mails(1301, [](Request& request, Body& body) { WriteMails(request, body); });

static const Reply mailDetail(1302, [](Request& request, Body& body) {
    Mail& mail = FindMail(request);
    mail.read = true;
    body.Short(0).Short(mail.typeId);
    if (mail.typeId == CustomMail) {
        body.Text(mail.words.empty() ? "" : mail.words.front());
    } else {
        body.List(mail.words, [&](const std::string& word) { body.Text(word); });
    }
    WriteItemsIfAny(body, mail.attachments);
});

// Claims the attachment of a mail, then deletes the mail.
static const Reply takeAttachments(1303, [](Request& request, Body& body) {
    if (request.Int("typeId") == YieldMail) {
        WriteChanges(body, FetchYield(request, request.Int("id")));
        return;
    }
    Mail mail = FindMail(request);
    if (mail.attachments.empty()) Refuse("附件已经领取");
    std::erase_if(request.role->Of<Mails>().list, [&](const Mail& other) { return other.id == mail.id; });
    WriteChanges(body, request.role->Gain(mail.attachments));
});

}  // namespace local_server
