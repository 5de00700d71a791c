#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class EntityData;
class Label;
class UIDialogPart;

// The game's one dialog, built from parts that a caller lists.
class UIDialog : public WindowBase {
public:
    using Action = std::function<void()>;

    // Each kind of part has a template of its own.
    enum class Kind {
        Label,
        ItemList,
        ItemListBuy,
        TextInput,
        Progressbar,
        StorageProgressbar,
        TimerProgressbar,
        VideoButton,
        ButtonDefault,
        ButtonBlue,
        ButtonRed,
        ButtonConfirm
    };

    // A part to be shown, and what fills it.
    struct Data {
        UIDialog::Kind Kind = UIDialog::Kind::Label;
        std::function<void(const UIDialogPart&)> Fill;

        bool IsButton() const { return Kind >= UIDialog::Kind::ButtonDefault; }
    };
    using Parts = std::vector<Data>;

    struct TypeLink {
        UIDialog::Kind Kind = UIDialog::Kind::Label;
        Ref<SceneObject> Prefab;
        void Fields(FieldVisitor& fields);
    };

    // ---- Parts ----
    static Data Label(const std::string& text);
    static Data ItemList(const std::string& message, const ::ItemList& items);
    // With buttons that buy what is missing. The offer takes this dialog's place, so the action may show it
    // again.
    static Data ItemListBuy(const std::string& message, const ::ItemList& items, Action onBought = {});
    static Data TextInput(const std::string& background, std::function<void(const std::string&)> onChange);
    static Data Progressbar(int current, int max);
    static Data StorageProgressbar(int current, int max);
    // The tag is a language key that takes the time left as its value.
    static Data TimerProgressbar(std::int64_t targetTime, int length, Action onTimerReached,
                                 Action onSpeedup = {}, const std::string& timeTag = {});
    static Data VideoButton(const SharedItem& received, Action onWatched = {});
    // With `callOnClose` the action also runs when the dialog closes in any way but a button.
    static Data Button(Kind kind, const std::string& text, Action onPressed, bool callOnClose = false,
                       const SharedItem& item = nullptr);
    static Data ButtonDefault(const std::string& text, Action onPressed, const SharedItem& item = nullptr) {
        return Button(Kind::ButtonDefault, text, std::move(onPressed), false, item);
    }
    static Data ButtonConfirm(Action onPressed, const SharedItem& item = nullptr) {
        return Button(Kind::ButtonConfirm, "", std::move(onPressed), false, item);
    }

    // ---- Showing ----
    // The cancel action runs when the dialog closes without a button.
    static void Show(const std::string& title, const Parts& parts, Action onCancel = {});
    static void Show(const std::string& title, const std::string& dialog, const Parts& buttons,
                     const ::ItemList& items = {}, const std::string& topDialog = {});
    // When nothing is in the way any more.
    static void ShowQueued(const std::string& title, const Parts& parts);
    static void ShowQueued(const std::string& title, const std::string& dialog, const Parts& buttons,
                           const ::ItemList& items = {}, const std::string& topDialog = {});

    // A question with its price: the player sees what is lacking, and can buy it at once or get some of it
    // for a video.
    static void ShowOffer(const std::string& title, const std::string& question, const ::ItemList& price,
                          const Action& onConfirm);
    // What a building needs before work on it can begin or end.
    static void ShowWork(const EntityData& built, const ::ItemList& needed, const Action& onConfirm);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const std::string& title, const Parts& parts);
    // For buttons: closes without the cancel actions, then runs the action.
    Action ExecuteAndClose(Action action);

    // Counts the dialogs that were shown in this window.
    int ShownCount() const { return shownCount; }

    Action onClose;

protected:
    void OnClose() override;

private:
    static Parts Compose(const std::string& dialog, const Parts& buttons, const ::ItemList& items,
                         const std::string& topDialog);
    // Whoever is still shown has been declined.
    void Replace();
    void PushEverything();
    void Pull(const Data& data);

    struct Shown {
        UIDialog::Kind Kind;
        Ref<UIDialogPart> Part;
    };

    Ref<::Label> titleText;
    Ref<SceneObject> elementPanel;
    Ref<SceneObject> buttonPanel;
    std::vector<TypeLink> links;
    std::vector<Shown> existing;
    std::vector<Shown> pool;
    Ref<::Button> closeButton;
    int shownCount = 0;
};
template <>
inline constexpr auto enumMembers<UIDialog::Kind> = Members<UIDialog::Kind>({{"Label", 0},
                                                                             {"ItemList", 1},
                                                                             {"ItemListBuy", 2},
                                                                             {"TextInput", 3},
                                                                             {"Progressbar", 4},
                                                                             {"StorageProgressbar", 5},
                                                                             {"TimerProgressbar", 6},
                                                                             {"VideoButton", 7},
                                                                             {"ButtonDefault", 8},
                                                                             {"ButtonBlue", 9},
                                                                             {"ButtonRed", 10},
                                                                             {"ButtonConfirm", 11}});
