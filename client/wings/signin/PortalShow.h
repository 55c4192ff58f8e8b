#pragma once

#include "client/wings/signin/PortalRequests.h"
#include "engine/ui/Text.h"

// Tries the head server's other doors in the gallery, and tells what it says there.
class PortalShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Try(const std::string& provider) { Start(SignIn(provider)); }

private:
    engine::Routine SignIn(std::string provider);

    engine::Ref<engine::Text> log;
};
