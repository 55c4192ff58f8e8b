#pragma once

#include "engine/base/Standard.h"

// A box in the middle of the screen that wants an answer.
struct IPopUp
{
    static constexpr int accepted = 0;

    virtual ~IPopUp() = default;

    virtual bool isShowing() const = 0;
    // A button for each text that isn't empty; without any the box stays until it is closed.
    virtual void Show(const std::string& text, const std::string& acceptText, const std::string& rejectText,
        const std::function<void(int result)>& answered) = 0;
    virtual void Close() = 0;
};
