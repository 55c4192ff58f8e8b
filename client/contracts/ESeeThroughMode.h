#pragma once

// Which walls are cut away so that one sees what is behind them.
enum class ESeeThroughMode
{
    none,
    all,
    automatic, // those that hide something near the own character
};
