/*
 * Passes the theme in force to its listeners, and again when a tool edits it. Changes in the list
 * itself need UpdateThemes, and a new activeThemeIndex reaches listeners only through
 * RaiseThemeChangedEvent.
 */
#include "client/kit/theme/ThemeContainer.h"

void ThemeContainer::Describe(engine::Fields& fields)
{
    fields("theme", array);
    fields(NAMED(activeThemeIndex));
}

const ThemeData* ThemeContainer::ActiveTheme() const
{
    // An index outside the list, such as 2 with two themes, gives none.
    return activeThemeIndex >= 0 && activeThemeIndex < int(array.size()) ? &array[size_t(activeThemeIndex)] : nullptr;
}

engine::Connection ThemeContainer::AddListener(std::function<void(const ThemeData&)> listener) const
{
    LazyInit();
    return activeThemeChanged.Add(std::move(listener));
}

void ThemeContainer::LazyInit() const
{
    if (std::exchange(initialized, true))
        return;
    // Each listener refers to its element in the array, so these references go stale when the list
    // grows or is reordered.
    for (const ThemeData& theme : array)
        edits.push_back(theme.onChange.Add([this, &theme] { OnThemeChanged(theme); }));
}

void ThemeContainer::UpdateThemes()
{
    // Dropped first, so that no theme is listened to twice.
    edits.clear();
    initialized = false;
    LazyInit();
}

void ThemeContainer::OnThemeChanged(const ThemeData& theme) const
{
    // Edits of a theme that isn't in force change nothing on screen.
    if (&theme == ActiveTheme())
        RaiseThemeChangedEvent();
}

void ThemeContainer::RaiseThemeChangedEvent() const
{
    if (const ThemeData* theme = ActiveTheme())
        activeThemeChanged(*theme);
}
