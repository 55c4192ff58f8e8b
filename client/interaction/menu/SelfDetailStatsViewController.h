#pragma once

#include "engine/event/Event.h"
#include "engine/ui/Text.h"

struct IObject;

// One line: a description, perhaps with a value.
class SelfDetailStatsRowController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Set(const std::string& description, const std::string& value);

private:
    engine::Ref<engine::Text> desc, number;
};

// Tells the player how warm and how sheltered the own character is, and how worn its clothes are.
class SelfDetailStatsViewController : public engine::Component
{
public:
    engine::Event<bool> onEnabled;

    void Describe(engine::Fields& fields) override;
    void OnEnable() override { onEnabled(true); }
    void OnDisable() override { onEnabled(false); }

    void Show(); // stays hidden without an own character
    void Hide() { object().active(false); }

private:
    void AddHeading(const std::string& text);
    void AddValue(const std::string& text, int value);
    void AddClothing(const std::string& place, IObject* piece);
    SelfDetailStatsRowController& NextRow();

    engine::Ref<engine::SceneObject> rows;
    engine::Ref<SelfDetailStatsRowController> rowTemplate;
    std::vector<engine::Ref<SelfDetailStatsRowController>> shown; // the first `used` of them
    size_t used = 0;
};
