#pragma once

// How hard a server is to live on. Players read them as Beginner, Normal, Hard and Master.
enum class EGameDifficulty
{
    beginner,
    easy,
    normal,
    hard,
};
