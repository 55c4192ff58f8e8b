#pragma once

#include "engine/base/Standard.h"

// What is handed to the publisher's SDK and comes back from it, by name.
using ZQParam = std::vector<std::pair<std::string, std::string>>;

// The publisher's SDK, with accounts and payments. Everything is asked for by the name of an operation.
class ZQSDK
{
public:
    // 1: success; -1: failure; -2: the player has cancelled; some operations have codes of their own. `data` is a JSON
    // object. It comes on the main thread, never inside the call.
    using Back = std::function<void(int code, const std::string& msg, const std::string& data)>;
    static bool isSucc(int code) { return code == 1; }

    virtual ~ZQSDK() = default;
    virtual std::string invoke(const std::string& apiName, const ZQParam& param, Back callback) = 0;
    virtual bool isSupport(const std::string& apiName) const = 0;
};
