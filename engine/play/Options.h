#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// The command line: "--name value" pairs and plain "--name" switches, read by whoever needs them.
class Options
{
public:
    Options() = default;
    Options(int count, char** words);

    bool Has(std::string_view name) const { return values.contains(name); }
    std::string Text(std::string_view name, std::string otherwise = {}) const;
    std::optional<double> Number(std::string_view name) const;

private:
    std::map<std::string, std::string, std::less<>> values;
};

} // namespace engine
