#pragma once

#include "client/core/definitions/DataObject.h"

namespace zell::objdef
{
struct ProgressiveCreationContextDef;
}

namespace Data
{

// The site of something that is made bit by bit. It stands where the result will stand.
class ProgressiveCreationContext final : public DataObjectOf<ProgressiveCreationContext, ObjectState>
{
public:
    static constexpr std::string_view kindName = "ProgressiveCreationContext";
    using Table = zell::objdef::ProgressiveCreationContextDef;

    ContentType contentType() const override { return ContentType::Empty; }
};

} // namespace Data
