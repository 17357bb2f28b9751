#pragma once

enum class MailState { Unread = 0, Read = 1 };

struct NetMailBrief {
    int id = 0;
    int timestamp = 0;  // Unix time at which the mail was sent
    int typeId = 0;
    MailState curState = MailState::Unread;
};
