/*
 * Builds a mail link whose body lists the processor, graphics card, model, system and account, and
 * hands it to Outside when the button is clicked. The facts come from Linux system files; one that
 * can't be read, or has no fitting line, gives "unknown".
 */
#include "client/kit/settings/SupportButtonController.h"

#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/Outside.h"
#include "engine/draw/Graphics.h"
#include "engine/net/WebAddress.h"

#include <fstream>
#include <thread>

// What the system says of itself in its files, each a line: the first one that begins so, without that.
static std::string FactOf(const char* path, std::string_view beginning)
{
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(beginning))
        {
            // PRETTY_NAME="Some OS" loses its name, the equals sign and the first quote here, and
            // the last quote below, which leaves Some OS. With nothing after the separators, the
            // minimum turns npos into the line's size, so the line becomes empty.
            line.erase(0, std::min(line.size(), line.find_first_not_of("\t :=\"", beginning.size())));
            // If nothing but quotes is left, npos + 1 wraps to 0 and the result is empty.
            line.resize(line.find_last_not_of('"') + 1);
            return line;
        }
    return "unknown";
}

std::string SupportButtonController::Letter() const
{
    // An empty beginning fits any line, so the product name is simply the first line of its file.
    const std::string body = fmt::format(
        "\n\n\n\n________\n\nPlease Do Not Modify This\n\nProc count: {}\n\nProc type: {}\n\nGPU name: {}\n\nModel: "
        "{}\n\nOS: {}\n\nAccount: {}\n\n________",
        std::thread::hardware_concurrency(), FactOf("/proc/cpuinfo", "model name"), engine::Graphics::cardName(),
        FactOf("/sys/class/dmi/id/product_name", ""), FactOf("/etc/os-release", "PRETTY_NAME"),
        UserAccountManager::Current().accountId());
    // Encoded, because line breaks or an ampersand in the body would otherwise break the link.
    return "mailto:" + address + "?body=" + engine::UrlEncode(body);
}

void SupportButtonController::EmailUs() const { Outside::WriteMail(Letter()); }
