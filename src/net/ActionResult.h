#pragma once

#include "net/ActionParam.h"

// What a reply holds, by key. Lists of records are results of their own:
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
