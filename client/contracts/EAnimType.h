#pragma once

// What the view of a world object is shown doing.
enum class EAnimType
{
    ground,
    held,
    moving,
    running,
    eating,
    drinking,
    riding,
    driving,
    free,
    endAnimType,
    doing,
};
