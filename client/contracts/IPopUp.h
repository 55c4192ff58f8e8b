#pragma once

#include "engine/base/Standard.h"

// A box in the middle of the screen that wants an answer.
struct IPopUp
{
    enum Result
    {
        Accepted,
        Rejected
    };
    // The text is what the player has written, if he was asked to write.
    using Callback = std::function<void(Result result, const std::string& text)>;

    virtual ~IPopUp() = default;

    virtual bool isShowing() const = 0;
    // A button for each text that isn't empty; without any the box stays until it is closed. While a box shows, any
    // other is dropped: who must get an answer asks again once isShowing() is over.
    virtual void Show(const std::string& text, const std::string& acceptText, const std::string& rejectText,
        Callback answered, bool blockBackground = false) = 0;
    virtual void Close() = 0; // as if rejected
};
