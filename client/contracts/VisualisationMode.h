#pragma once

// Where a world object is shown; its parts choose their look by it. The SET values are for one item of a set.
enum class VisualisationMode
{
    GROUND,
    SETGROUND,
    HAND,
    SETHAND,
    ARM,
    SETARM,
    CONTAINER,
    SETCONTAINER,
    FLATCONTAINER,
    SETFLATCONTAINER,
    WORN,
    SETWORN,
    SETHEAD,
    SET_FRONT_SHOE,
    SET_BACK_SHOE,
    SET_WORN_AT_ARM,
    FLATCONTAINER_NO_ROT
};
