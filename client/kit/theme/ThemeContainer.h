#pragma once

#include "client/kit/theme/ThemeData.h"
#include "engine/content/Templates.h"

// Names the theme that is in force. Widgets take the key of its file: themes="themes".
class ThemeContainer
{
public:
    ThemeContainer() = default;
    ThemeContainer(const ThemeContainer&) = delete;

    const ThemeData* ActiveTheme() const; // none when the index names none
    [[nodiscard]] engine::Connection AddListener(std::function<void(const ThemeData&)> listener) const;

    // For tools that edit themes.
    void UpdateThemes(); // after the list has changed
    void OnThemeChanged(const ThemeData& theme) const;
    void RaiseThemeChangedEvent() const;

    void Describe(engine::Fields& fields);
    std::vector<ThemeData> array;
    int activeThemeIndex = 0;

private:
    void LazyInit() const;

    mutable engine::Event<const ThemeData&> activeThemeChanged;
    mutable std::vector<engine::Connection> edits; // of each theme, from the first listener on
    mutable bool initialized = false;
};
