#pragma once

#include <functional>

#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class UITutorialInterface;

// Asks the player to say in the store how the game is.
class UIVoteInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    Ref<Button> noButton;
    Ref<Button> voteButton;

    void Fields(FieldVisitor& fields) override;
    // Not while a story is being told. The action runs if the player goes to the store.
    static void Show(std::function<void()> vote);
    void LoadData(std::function<void()> vote);
    void MakeReport();

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void Vote();
    void OnTutorialOpen(UITutorialInterface*) { Close(); }

    std::function<void()> onVote;
};
