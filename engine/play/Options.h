#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// What a program can be told on its command line.
struct Option
{
    std::string name;  // without the dashes
    std::string value; // names what follows it, for the help: "FILE"; empty for a switch
    std::string about;
};

// The command line, "--name value" and plain "--name" switches, read by whoever needs them.
class Options
{
public:
    Options() = default;
    // Ends the program after --help, and after an option that it doesn't know.
    Options(int count, char** words, const std::string& about, std::initializer_list<std::vector<Option>> known);

    bool Has(std::string_view name) const { return values.contains(name); }
    std::string Text(std::string_view name, std::string otherwise = {}) const;
    std::optional<double> Number(std::string_view name) const;

private:
    std::map<std::string, std::string, std::less<>> values;
};

} // namespace engine
