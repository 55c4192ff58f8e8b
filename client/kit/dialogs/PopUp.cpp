/*
 * Sets up a dialog's window and moves its buttons between a horizontal and a vertical group. The
 * direction isn't stored: it is read from which group the accept button lies in.
 */
#include "client/kit/dialogs/PopUp.h"

void PopUp::Describe(engine::Fields& fields)
{
    fields(NAMED(content, acceptButton, rejectButton, inputField, horizButtonRoot, vertButtonRoot));
    fields.Optional(NAMED(blackCover));
}

void PopUp::OnCreate()
{
    AcceptLabel = acceptButton->object().GetInChildren<engine::Text>(engine::Inactive::Include);
    RejectLabel = rejectButton->object().GetInChildren<engine::Text>(engine::Inactive::Include);
    inputField->contentKind = engine::InputContent::Any;
    // Moves nothing, as the value is the present one, but activates the group in use and
    // deactivates the other.
    isButtonHorizontal(isButtonHorizontal());
    blockBackground(false);
}

void PopUp::blockBackground(bool on)
{
    if (blackCover)
        blackCover->enabled(on);
}

bool PopUp::isButtonVertical() const { return acceptButton->object().IsBelow(vertButtonRoot->object()); }

engine::LineLayout& PopUp::Buttons() const
{
    if (isButtonVertical())
        return *vertButtonRoot;
    return *horizButtonRoot;
}

void PopUp::isButtonVertical(bool on)
{
    if (on != isButtonVertical())
    {
        // Read before the move, since the getter asks whichever group holds the buttons at that
        // moment. Afterwards the same value is set on the new group.
        bool expand = isButtonExpandWidth();
        engine::SceneObject &from = Buttons().object(), &to = on ? vertButtonRoot->object() : horizButtonRoot->object();
        // Each child leaves this list when it gets its new parent, so the first one is always the
        // next to move.
        while (!from.children().empty())
            from.children().front()->SetParent(&to, engine::Placement::KeepLocal);
        isButtonExpandWidth(expand);
    }
    vertButtonRoot->object().active(on);
    horizButtonRoot->object().active(!on);
}
