#include "sdk/Scripts/Tools/Events.h"

#include <exception>

#include "engine/base/ClassInfo.h"

std::string Extensions::DescribeFailure() {
    try {
        throw;
    } catch (const std::exception& error) {
        return Classes::Get(typeid(error)).name + ": " + error.what();
    } catch (...) {
        return "Unknown failure";
    }
}
