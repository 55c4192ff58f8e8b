#pragma once

#include "client/kit/theme/SelectableColorScheme.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A row of a PeopleTable, or the heads of its columns.
class PeopleRow : public engine::Component
{
public:
    static constexpr size_t maxColumns = 5;
    struct Content
    {
        std::vector<std::string> columns;
        engine::Sprite icon;
        bool isNew = false; // nobody has looked at it yet
    };

    // Columns without a head aren't there.
    void Show(const Content& content, int line, const std::vector<std::string>& heads);
    void Hide();
    int line() const { return index; } // -1 while it is hidden
    void SetSelected(bool selected);
    void SetSeen() { indicator->active(false); }
    engine::AuthoredEvent<>& clicked() const { return selectButton->clicked; }

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> background, icon;
    engine::Ref<engine::SceneObject> indicator;
    engine::Ref<engine::Button> selectButton;
    std::array<engine::Ref<engine::Text>, maxColumns> columns;
    SelectableColorScheme colors;
    int index = -1;
};
