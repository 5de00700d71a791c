#include "engine/base/Static.h"

namespace {

// Set before any constructor runs.
constinit Statics* first = nullptr;

}  // namespace

Statics::Statics() : next(std::exchange(first, this)) {}

void Statics::Reset() {
    for (Statics* each = first; each; each = each->next) each->ResetThis();
}
