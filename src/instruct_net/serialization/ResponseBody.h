#pragma once

#include <any>
#include <string>

// The envelope of a reply: state code, message and data.
struct ResponseBody {
    int StateCode = 0;
    std::string StateDescription;
    std::string Vesion = "1.0";
    std::string Handler;
    std::any Data;
};
