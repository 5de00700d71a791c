#include "sdk/Scripts/Bank/Bank.h"

#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"

void Bank::Buy(const VirtualGood*) {
    UIDialog::Show(Language::Get("bank"), {UIDialog::Label(Language::Get("store_unreachable"))});
}
