/*
 * Answers what a container needs to know about its contents by passing each question on to the
 * view's definition, so the view must have its data before it is asked. The container isn't stored
 * but read from the current parent on every call.
 */
#pragma once

#include "client/core/definitions/IContainer.h"
#include "client/objects/DataObjectView.h"

// Makes a view something that can lie in a container, as its definition says.
template <typename View>
class Containable : public View, public virtual Data::IContainable
{
public:
    bool containable() const override { return this->data->containable(); }
    int weight() const override { return this->data->weight(); }
    int volume() const override { return this->data->volume(); }
    Data::ContentType contentType() const override { return this->data->contentType(); }
    const std::vector<std::string>& allowedContainers() const override { return this->data->allowed_containers(); }
    engine::SceneObject* gameObject() const override { return View::gameObject(); }
    // Null without a parent, and also when the parent is of a kind that is no container.
    Data::IContainer* container() const override { return dynamic_cast<Data::IContainer*>(this->parent()); }
};
