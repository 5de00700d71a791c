#pragma once

// What a controller needs of any stage.
class ITutorialStage {
public:
    virtual ~ITutorialStage() = default;

    virtual bool IsComplete() const = 0;
    // How many waits the stage stands for.
    virtual int GetCost() const = 0;
};
