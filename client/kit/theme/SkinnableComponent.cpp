/*
 * Listens for changes of theme on being enabled, then applies the theme already in force, which
 * the listener wouldn't be told of.
 */
#include "client/kit/theme/SkinnableComponent.h"

void SkinnableComponent::OnEnable()
{
    if (!themes)
        return;
    listener = themes->AddListener([this](const ThemeData& theme) { OnSkinComponent(theme); });
    if (const ThemeData* theme = themes->ActiveTheme())
        OnSkinComponent(*theme);
}
