#pragma once

#include "sdk/Scripts/Localization/LocaleBase.h"

class WorldText;

// For a text in the world.
class TextMeshLocale : public LocaleBase {
protected:
    void Write() override;

private:
    Ref<WorldText> _text;
};
