#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Reply.h"

namespace local_server {

struct Mail {
    int id = 0;
    int typeId = 0;  // of its template; 1000 for a text of its own
    int64_t time = 0;
    bool read = false;
    std::vector<std::string> words;                // put into the template, or the text itself
    std::vector<std::pair<int, int>> attachments;  // type id and count
};

struct Mails {
    std::vector<Mail> list;
};

void SendMail(World& world, Role& role, Mail mail);
void WriteMails(const Request& request, Body& body);

}  // namespace local_server
