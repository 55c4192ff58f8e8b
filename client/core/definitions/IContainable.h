#pragma once

#include "client/contracts/ContentType.h"
#include "engine/base/Standard.h"

namespace engine
{
class SceneObject;
}

namespace Data
{

struct IContainer;

// A thing that can be put into a container.
struct IContainable
{
    virtual ~IContainable() = default;

    virtual bool containable() const = 0;
    virtual int weight() const = 0;
    virtual int volume() const = 0;
    virtual IContainer* container() const = 0; // where something goes that is deposited onto this thing
    virtual ContentType contentType() const = 0;
    virtual const std::vector<std::string>& allowedContainers() const = 0; // names or categories; empty: any
    virtual engine::SceneObject* gameObject() const = 0;
};

} // namespace Data
