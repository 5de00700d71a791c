#pragma once

#include <string>

namespace Links {

// Hands a link to the system: the browser, the mail client or a store opens it. False when it is no link or
// the system has nothing that opens links.
bool Open(const std::string& link);
bool CanOpen();

}  // namespace Links
