#pragma once

#include "client/kit/theme/SkinnablePanelBase.h"

// A box that only frames what is in it.
class SkinnablePanel : public SkinnablePanelBase
{
public:
    void Describe(engine::Fields& fields) override
    {
        SkinnablePanelBase::Describe(fields);
        fields(NAMED(borderType));
    }
    PanelBorder BorderType() const override { return borderType; }

private:
    PanelBorder borderType = Thick;
};
