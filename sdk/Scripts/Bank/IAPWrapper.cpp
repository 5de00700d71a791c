#include "sdk/Scripts/Bank/IAPWrapper.h"

#include "engine/base/Log.h"

void IAPWrapper::Purchase(const std::string& bundle) {
    if (!Instance) return Log::Error("Store not initialized ");
    Instance->Buy(bundle);
}
