#pragma once

// An entity that walks by itself, and holds still while a lesson moves it.
class TutorialActionMoveReactor {
public:
    virtual ~TutorialActionMoveReactor() = default;

    virtual void TutorialMoveBegin() = 0;
    virtual void TutorialMoveEnd() = 0;
};
