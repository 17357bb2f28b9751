#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Reply.h"

namespace local_server {

struct Mail {
    int id = 0;
    int typeId = 0;    // id of the text template; 1000 for a text of its own
    int64_t time = 0;  // Unix time; SendMail replaces 0 by the current time
    bool isRead = false;
    std::vector<std::string> words;                // arguments of the template, or the text itself
    std::vector<std::pair<int, int>> attachments;  // type id and count
};

struct Mails {
    std::vector<Mail> mails;
};

// Type of the mails with rewards of an event that the player has earned but not claimed; their only word is its name.
constexpr int UnclaimedRewardMailType = 18;

// Adds a mail to a lord's list:
//     SendMail(request.world, lord, {.typeId = 11, .words = {std::to_string(rank)}, .attachments = {{Diamond, 50}}});
void SendMail(World& world, Role& role, Mail mail);

// Registers a function that sends mails which are due, such as daily awards. It is called before each request of the
// player. A feature whose time also passes outside of the role must register one if its requests can be refused.
//     static const DueMailSender rankAwardMail([](const Request& request) { ... SendMail(...); });
struct DueMailSender {
    explicit DueMailSender(void (*send)(const Request& request));
};

void SendDueMails(const Request& request);
void WriteMails(const Request& request, Body& body);

}  // namespace local_server
