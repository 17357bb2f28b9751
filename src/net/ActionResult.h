#pragma once

#include "net/ActionParam.h"

// The decoded fields of a reply. Each element of a list of records is an ActionResult, too:
//
//     for (const ActionResult& award : result->List("awardList")) award.Int("typeId");
class ActionResult : public ActionParam {
public:
    using ActionParam::ActionParam;

    template <class T = ActionResult>
    const std::vector<T>& List(std::string_view key) const {
        return Get<std::vector<T>>(key);
    }
};
