/*
 * Passes an address on to SdlInput and shows a toast, in fixed Chinese text, when that reports
 * failure.
 */
#include "client/kit/dialogs/Outside.h"

#include "client/kit/dialogs/NativeDialogs.h"
#include "engine/input/SdlInput.h"

void Outside::OpenPage(const std::string& address)
{
    if (!engine::SdlInput::OpenPage(address))
        NativeDialogs::Toast("页面暂时无法打开");
}

void Outside::WriteMail(const std::string& address)
{
    if (!engine::SdlInput::WriteMail(address))
        NativeDialogs::Toast("邮件程序暂时无法打开");
}
