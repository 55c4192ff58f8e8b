#pragma once

#include "client/contracts/IWayBack.h"
#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

// A panel that asks for a name. Whether the name will do is for the caller to say.
class PickNamePopupController : public engine::Component, public virtual IWayBack
{
public:
    using Callback = std::function<void(bool ok, const std::string& name)>;

    // {0} and {1} in the placeholder stand for the two lengths.
    void Show(int minNameLen, int maxNameLen, const std::string& title, const std::string& placeholder, Callback named);

    bool GoBack() override { return Answer(false), true; }
    void Describe(engine::Fields& fields) override;

private:
    void Answer(bool ok);

    engine::Ref<engine::Text> title;
    engine::Ref<engine::InputField> nameInput;
    engine::Ref<SkinnableButton> okButton, cancelButton;
    engine::Connection ok, cancel, submitted;
    Callback callback;
};
