/*
 * Picks the text for an error: some have their own, busy has an empty one, and the rest fall back
 * to `usual`.
 */
#include "client/head/HeadAnswer.h"

std::string ReasonOf(EHeadError error, const char* usual)
{
    switch (error)
    {
        case EHeadError::server_version_high: return "Update game!";
        case EHeadError::server_version_low: return "The servers are being upgraded. Please wait.";
        case EHeadError::too_late: return "There is a delay at the momenet. Please try again later.";
        case EHeadError::busy: return "";
        default: return usual;
    }
}
