#pragma once

#include "engine/base/Standard.h"

// Finds a text key without making a std::string of it.
struct TextHash : std::hash<std::string_view>
{
    using is_transparent = void;
};

// A map that is walked in the order in which its keys first came. A key that comes again keeps its place.
template <typename Key, typename Value>
class OrderedMap
{
public:
    Value& operator[](const Key& key)
    {
        auto [place, added] = places.try_emplace(key, items.size());
        if (added)
            items.emplace_back(key, Value());
        return items[place->second].second;
    }
    template <typename Other>
    const Value* Find(const Other& key) const
    {
        auto found = places.find(key);
        return found == places.end() ? nullptr : &items[found->second].second;
    }
    bool empty() const { return items.empty(); }
    size_t size() const { return items.size(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

private:
    using Hash = std::conditional_t<std::is_same_v<Key, std::string>, TextHash, std::hash<Key>>;
    std::vector<std::pair<Key, Value>> items;
    std::unordered_map<Key, size_t, Hash, std::equal_to<>> places;
};

// A set that is walked in the order in which its members were first added.
template <typename Item, typename Hash = std::hash<Item>>
class OrderedSet
{
public:
    bool Add(const Item& item)
    {
        bool added = known.insert(item).second;
        if (added)
            items.push_back(item);
        return added;
    }
    void Remove(const Item& item)
    {
        if (known.erase(item))
            items.erase(std::find(items.begin(), items.end(), item));
    }
    bool Has(const Item& item) const { return known.contains(item); }
    void Clear()
    {
        items.clear();
        known.clear();
    }
    bool empty() const { return items.empty(); }
    size_t size() const { return items.size(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

private:
    std::vector<Item> items;
    std::unordered_set<Item, Hash> known;
};
