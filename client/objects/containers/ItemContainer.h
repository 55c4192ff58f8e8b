#pragma once

#include "client/objects/containers/ContainerImpl.h"

class ContainerRowController;

// Single things in a container, laid out in the rows of its template: clothes in rows kept for them, the rest from
// the largest to the smallest.
class ItemContainer final : public ContainerImpl
{
public:
    ItemContainer(const IContainerData& dataObject, InstancedObject& mainObject);

    bool empty() const override { return count() == 0; }
    int count() const override;
    bool full() const override;
    Data::ContentType CurrentContentType() const override;
    Sum SumContents() const override;
    Data::IContainable* FirstItem(bool holdable) const override;
    Contents items() const override; // with what lies in containers in it
    Contents contained_items() const override;
    void Clear() override;
    void RemoveChild(InstancedObject& child) override;
    void SetContents(const Contents& contents, const std::string& rowSorting) override;

private:
    using Rows = std::vector<engine::Ref<ContainerRowController>>;

    template <typename Call>
    void ForEachItem(Call&& call) const;
    void PutOnClothes(Contents& contents);
    void FillRows(const Rows& rows, const Contents& contents);
    void Distribute(const Rows& rows, int items) const;
    void Put(Data::IContainable& item, ContainerRowController& row);

    Rows rows;
    std::string sortingPolicy; // "1;1,1;2,1": how many go in each row, for one thing, for two, for three and more
    bool isFilling = false;
};
