#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"

class StorageProgressBar;

// A window with a bar for how full a storage is. Whoever opens it fills the bar.
class StoragePanel : public WindowBase {
public:
    Ref<StorageProgressBar> progressBar;

    void Fields(FieldVisitor& fields) override;
};
