#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

// Asks once how a server shall be called, before it starts for the first time: template "wings/ServerName".
class SetServerNameUIController : public engine::Component
{
public:
    void Show(std::function<void(const std::string& name)> setNameCB);
    void Close();

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    bool fits() const;
    void OnConfirm();

    static constexpr int longest = 20;
    engine::Ref<engine::Text> descriptionText;
    engine::Ref<engine::InputField> nameInputField;
    engine::Ref<engine::Button> okButton, closeButton;
    std::function<void(const std::string& name)> named;
};
