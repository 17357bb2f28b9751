#pragma once
#include <string>

#include "config/ConfigTable.h"

struct MailConfig {
    static constexpr int CustomMail = 1000;

    int typeId = 0;
    std::string title;
    std::string fromName;
    std::string content;  // format string for the text of the mail

    void Read(const Row& row);
};

class MailDataBase : public ConfigTable<MailConfig, &MailConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
};
