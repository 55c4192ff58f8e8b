#pragma once

#include "engine/scene/Runtime.h"

namespace engine
{

// Reads templates, scenes and data records from XML, where the tree of elements is the tree of objects:
//     <template extends="ui/Panel">
//       <object name="title" rect="top"><Text text="Hello"/></object>
//       <object name="close" template="ui/Button"><Button clicked=".. Hide"/></object>
//       <Panel title="title"/>
//     </template>
// An element is an object, a component, or inside of a component the value of a list or record field. What a
// template takes over from another is changed by naming it again: the object by its name, the component by its
// class. References are bound last; "@ui/Row" refers to a whole template. What is wrong is logged with file and
// line, and the rest is built.
class Templates
{
public:
    Templates();
    ~Templates();
    static Templates& Current();

    // The template in "templates/<name>.xml" as an inactive tree outside of every scene, to be copied; none if
    // there is no such template. It is read once.
    SceneObject* Get(std::string_view name);
    // Builds the objects of "scenes/<name>.xml" below the root.
    void BuildScene(const std::string& name, SceneObject& root);

    // Attributes of <object> that the engine doesn't know go to this component, which is added for them.
    ComponentType* placement = nullptr;

    // Reads each template and scene of the package; returns the number of faults that were logged. References that are
    // not set are faults as well.
    int CheckAll();

    // Fills the described fields of a record from the attributes and elements of an XML file.
    template <typename Record>
    bool ReadRecord(std::string_view key, Record& record)
    {
        return ReadRecord(key, *FieldTypeOf<Record>().record(), &record);
    }

private:
    friend class TemplateReader;
    bool ReadRecord(std::string_view key, const FieldTable& fields, void* record);
    void CheckComponents(const std::string& file, const SceneObject& root);

    std::map<std::string, std::unique_ptr<SceneObject>, std::less<>> known; // none while it is being read
    int faults = 0;
    Templates* outer;
};

// Data that many share, read once from "<key>.xml" by the Describe of its type. A field of this type takes the key.
template <typename T>
class Asset
{
public:
    const T* get() const { return data.get(); }
    const T* operator->() const { return data.get(); }
    const T& operator*() const { return *data; }
    explicit operator bool() const { return data != nullptr; }
    const std::string& key() const { return name; }

    static Asset Load(std::string_view key)
    {
        static std::map<std::string, std::weak_ptr<const T>, std::less<>> loaded;
        Asset asset;
        asset.name = key;
        auto& known = loaded[asset.name];
        asset.data = known.lock();
        if (!asset.data)
        {
            auto record = std::make_shared<T>();
            if (Templates::Current().ReadRecord(key, *record))
                known = asset.data = std::move(record);
        }
        return asset;
    }

private:
    std::string name;
    std::shared_ptr<const T> data;
};

template <typename T>
struct FieldText<Asset<T>>
{
    static bool Read(std::string_view text, Asset<T>& value)
    {
        value = Asset<T>::Load(text);
        return bool(value);
    }
    static std::string Write(const Asset<T>& value) { return value.key(); }
};

} // namespace engine
