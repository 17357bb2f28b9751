#include "platform/base/Tracked.h"

#include <stdexcept>
#include <string>

#include "platform/base/Log.h"
#include "platform/base/ReportBug.h"

// Functions that don't depend on template parameters are here, so that they aren't compiled in every file.
const std::shared_ptr<bool>& Tracked::Life() const {
    if (!m_life) m_life = std::make_shared<bool>(!m_gone);
    return m_life;
}

std::shared_ptr<void> detail::Own(void* object, void (*destroy)(void*)) {
    return {object, destroy};
}

void detail::LogThrown(const char* what) {
    try {
        throw;
    } catch (const std::logic_error& error) {
        ReportBug(std::string(what) + ": " + error.what());
    } catch (const std::exception& error) {
        Log::Exception(std::string(what) + ": " + error.what());
    } catch (...) {
        Log::Exception(std::string(what) + ": unknown error");
    }
}
