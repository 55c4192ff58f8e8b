#pragma once

struct ISelectableObject;

// What finds the thing under the pointer, as the candidates see it during a picking pass.
struct ISelectionDevice
{
    virtual ~ISelectionDevice() = default;

    // Whether the thing takes part in this pass, and under which id it has to draw itself; 0 when it doesn't.
    virtual bool IsSelectionCandidate(ISelectableObject& obj, int& id) = 0;
};
