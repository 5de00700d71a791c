#include "game/Scripts/GUI/Windows/Storage/StoragePanel.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Storage/StorageProgressBar.h"

void StoragePanel::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("progressBar", progressBar);
}
