#include "platform/base/Log.h"
#include <iostream>
void Log::Line(std::string_view t, Place) { std::cerr << t << "\n"; }
void Log::Exception(std::string_view t, Place) { std::cerr << t << "\n"; }
void Log::Error(std::string_view t, Place) { std::cerr << t << "\n"; }
