/*
 * Defines the table of mail templates and copies the columns of each JSON row into MailConfig.
 */
#include "config/social/MailConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

MailDataBase ConfigManager::mailConfig("Configs/EmailConfig.json");

void MailConfig::Read(const Row& row) {
    typeId = row["typeId"];
    title = row["title"];
    fromName = row["fromName"];
    content = row["content"];
}
