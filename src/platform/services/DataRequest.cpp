/*
 * Copies the received bytes into a string, less a leading byte-order mark.
 */
#include "platform/services/DataRequest.h"

#include "platform/base/Text.h"

std::string DataRequest::Text() const {
    return std::string(Text::WithoutByteOrderMark(bytes));
}
