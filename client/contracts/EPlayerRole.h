#pragma once

// What a player may do in a tribe. The lower value is the higher role.
enum class EPlayerRole
{
    owner,
    admin,
    member,
    guest,
};
