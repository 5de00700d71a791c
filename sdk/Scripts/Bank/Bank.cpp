/*
 * Passes a bundle's tag on to IAPWrapper; a null bundle is only logged.
 */
#include "sdk/Scripts/Bank/Bank.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Bank/IAPWrapper.h"
#include "sdk/Scripts/Bank/VirtualGood.h"

void Bank::Buy(const VirtualGood* bundle) {
    if (!bundle) return Log::Error("Bundle do not exists");
    IAPWrapper::Purchase(bundle->tag());
}
