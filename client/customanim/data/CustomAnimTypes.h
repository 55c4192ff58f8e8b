#pragma once

// What a track of an animation moves.
enum class ECustomAnimatable
{
    Head,
    LeftArm,
    RightArm,
    LeftLeg,
    RightLeg,
    Flip, // which way the character faces
    Body,
    Speech,
};

enum class ECustomAnimKind
{
    Normal,
    Jump,
};

// What a track shows past its last recording. Set while editing, never stored.
enum class ECustomAnimBorder
{
    Stop,
    Repeat,
    Mirror,
};
