#pragma once

#include "engine/scene/Component.h"

// The pages of the deployment about policies and its registration: content/LegalPages.xml.
struct LegalPages
{
    std::string childPolicy, privacyPolicy, userAgreement, icpCode; // addresses
    std::string icpNumber;                                          // under which the operator is registered
    void Describe(engine::Fields& fields);

    static LegalPages Read();
    // By the name that links give it: "childPolicy", "privacyPolicy", "userAgreement" or "icp_code".
    static void Open(const std::string& name);
    static std::string Whole(const std::string& address); // one without a host is a page of the notice service
};

// Opens such a page: the one named, when its button is clicked, or those of the links in its text.
class LegalPageLink : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(page)); }
    void OnCreate() override;

private:
    std::string page;
};
