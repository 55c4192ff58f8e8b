#pragma once

#include "client/interaction/BaseInputEventHandler.h"

// The keys that switch parts of the interface.
class UIInputEventHandler : public BaseInputEventHandler
{
public:
    void OnCreate() override;

private:
    void toggle_helpmode(const Context& context); // for as long as the key is held
    void toggle_menu(const Context& context);
    void start_input(const Context& context);
    void cancel_input(const Context& context);
    void toggle_techtree_view(const Context& context);
};
