/*
 * Builds object trees and data records from XML, and checks a whole package of them. Templates
 * keeps one finished tree for each template name and makes a TemplateReader for each file it
 * reads. The reader starts from an empty object or a copy of another template, which may read
 * further files through Get, then applies attributes and elements on top, and binds the references
 * of templates and scenes at the end. Faults are logged and counted in the Templates that owns the
 * reader, while reading goes on with what is left.
 */
#include "engine/content/Templates.h"

#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/scene/RenderLayer.h"

#include <pugixml.hpp>

namespace engine
{

static Templates* current = nullptr;

// Reads one file. Texts of references wait until all objects are there.
class TemplateReader
{
public:
    TemplateReader(Templates& templates, std::string key) : templates(templates), key(std::move(key)) {}

    bool Open(const char* rootName)
    {
        auto read = Resources::Current().Read(key);
        if (!read)
        {
            // Read has logged the missing file already, so here it is just counted.
            templates.faults++;
            return false;
        }
        // The source text is kept beside the parsed document because Fault counts its line breaks
        // to find a line number.
        text = std::move(*read);
        auto result = document.load_buffer(text.data(), text.size());
        if (!result)
            Fault(result.offset, "{}", result.description());
        else if (rootName && root().name() != std::string_view(rootName))
            Fault(root().offset_debug(), "the root element must be <{}>", rootName);
        else
            return true;
        return false;
    }
    pugi::xml_node root() const { return document.document_element(); }

    std::unique_ptr<SceneObject> ReadTemplate(std::string_view name)
    {
        auto object = Base(root(), "extends");
        // "ui/Button" becomes "Button"; without a slash, npos + 1 wraps to 0 and the whole name
        // stays. Set before Fill, so that a name attribute on the root wins over it.
        object->name = name.substr(name.rfind('/') + 1);
        Fill(*object, root());
        BindReferences();
        return object;
    }

    void ReadScene(SceneObject& scene)
    {
        Fill(scene, root());
        BindReferences();
    }

    // Attributes come first, so an element for the same field is applied over them. The instance
    // is the start of the record that the fields lie in; the owner is the component that its
    // references are bound for, null when a data record is read.
    void ReadFields(const FieldTable& fields, void* instance, pugi::xml_node element, Component* owner)
    {
        for (pugi::xml_attribute attribute : element.attributes())
            if (const FieldTable::Field* field = Known(fields, attribute.name(), element))
                ReadText(*field->type, field->In(instance), attribute.value(), element, owner, field->name);

        // The elements of one name are the items of a list, or one record.
        std::set<std::string_view> done;
        // The first element of a name handles all its siblings of that name. With three <item>
        // elements the first one sizes the list to 3 and reads all of them, and the other two are
        // skipped here.
        for (pugi::xml_node child : element.children())
        {
            if (child.type() != pugi::node_element || !done.insert(child.name()).second)
                continue;
            const FieldTable::Field* field = Known(fields, child.name(), child);
            if (!field)
                continue;
            const FieldType::List* list = field->type->list();
            if (!list)
            {
                ReadValue(*field->type, field->In(instance), child, owner);
                continue;
            }
            auto items = element.children(child.name());
            // The list gets its full size before an item is read, because a waiting reference
            // keeps the address of its item, and later growth might move it.
            list->Resize(field->In(instance), size_t(std::distance(items.begin(), items.end())));
            size_t index = 0;
            for (pugi::xml_node item : items)
                ReadValue(list->itemType(), list->Item(field->In(instance), index++), item, owner);
        }
    }

private:
    template <typename... Args>
    void Fault(ptrdiff_t offset, fmt::format_string<Args...> format, Args&&... args)
    {
        auto end = text.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(text.size()));
        const std::filesystem::path* file = Resources::Current().Find(key);
        Log::Error("{}:{}: {}", file ? file->string() : key, 1 + std::count(text.begin(), end, '\n'),
            fmt::format(format, std::forward<Args>(args)...));
        templates.faults++;
    }

    // Gives the object to start from: a copy of the named template, so that changes don't reach
    // the shared tree, or an empty object. After a fault it is the empty one too, so callers never
    // get null.
    std::unique_ptr<SceneObject> Base(pugi::xml_node element, const char* attribute)
    {
        if (auto name = element.attribute(attribute))
        {
            if (SceneObject* base = templates.Get(name.value()))
                return CopyApart(*base);
            Fault(element.offset_debug(), "there is no template '{}', or it contains itself", name.value());
        }
        return std::make_unique<SceneObject>();
    }

    void Fill(SceneObject& object, pugi::xml_node element)
    {
        // Attributes are applied before the children, and the children in the order of the file.
        for (pugi::xml_attribute attribute : element.attributes())
            SetAttribute(object, attribute, element);
        std::set<std::string_view> components;
        for (pugi::xml_node child : element.children())
        {
            if (child.type() != pugi::node_element)
                continue;
            if (child.name() == std::string_view("object"))
                FillChild(object, child);
            else if (components.insert(child.name()).second)
                FillComponent(object, child);
            else // an object has one of each, so this one would only overwrite the first
                Fault(child.offset_debug(), "<{}> stands twice in one object", child.name());
        }
    }

    void FillChild(SceneObject& parent, pugi::xml_node element)
    {
        std::string_view name = element.attribute("name").value();
        auto& children = parent.children();
        // Only direct children are searched. A named <object> without a template changes the child
        // that is already there, be it copied from the base or made earlier in this file. One
        // without a name, or with a template, becomes a new child.
        auto known = std::find_if(children.begin(), children.end(), [&](auto& c) { return c->name == name; });
        if (known != children.end() && !name.empty() && !element.attribute("template"))
            return Fill(**known, element);
        SceneObject& child = Adopt(Base(element, "template"), &parent);
        Fill(child, element);
    }

    void FillComponent(SceneObject& object, pugi::xml_node element)
    {
        ComponentType* type = ComponentType::Find(element.name());
        if (!type)
            return Fault(element.offset_debug(), "there is no component <{}>", element.name());
        // A component that came with the copied template is changed in place, so fields that this
        // element doesn't name keep their values from there.
        Component& component = FindOrAdd(object, *type);
        if (auto enabled = element.attribute("enabled"))
        {
            component.enabled(enabled.as_bool());
            // The enabled state is set on the component itself, not through the field table. Left
            // in place, the attribute would be looked up as a field by ReadFields.
            element.remove_attribute(enabled);
        }
        ReadFields(type->fields(), type->Instance(component), element, &component);
    }

    static Component& FindOrAdd(SceneObject& object, ComponentType& type)
    {
        for (auto& part : object.components())
            if (&part->type() == &type)
                return *part;
        return object.Add(type);
    }

    void SetAttribute(SceneObject& object, pugi::xml_attribute attribute, pugi::xml_node element)
    {
        std::string_view name = attribute.name(), value = attribute.value();
        // The argument chooses the type to read and supplies the value to start from. A text that
        // can't be read is logged, and the caller still sets what is returned.
        auto read = [&]<typename T>(T target)
        {
            if (!FieldText<T>::Read(value, target))
                Fault(element.offset_debug(), "{}=\"{}\" can't be read", name, value);
            return target;
        };
        // The names extends and template are passed over at the end of this chain because Base has
        // used them before Fill began. What remains unknown goes to the placement component.
        if (name == "name")
            object.name = value;
        else if (name == "tag")
            object.tag = value;
        else if (name == "active")
            object.active(read(true));
        else if (name == "layer")
            object.SetLayerInTree(RenderLayer::Of(value));
        else if (name == "position")
            object.position(read(Vector3(0)));
        else if (name == "angles")
            object.angles(read(Vector3(0)));
        else if (name == "scale")
            object.scale(read(Vector3(1)));
        else if (name != "extends" && name != "template")
            SetPlacement(object, name, value, element);
    }

    void SetPlacement(SceneObject& object, std::string_view name, std::string_view value, pugi::xml_node element)
    {
        // The field is looked up before the component is added, so a misspelt attribute doesn't
        // leave a placement component behind. With no placement type set, these attributes are all
        // faults.
        const FieldTable::Field* field = templates.placement ? templates.placement->fields().Find(name) : nullptr;
        if (!field)
            return Fault(element.offset_debug(), "an object has no '{}'", name);
        Component& component = FindOrAdd(object, *templates.placement);
        ReadText(*field->type, field->In(component.type().Instance(component)), value, element, &component, name);
    }

    const FieldTable::Field* Known(const FieldTable& fields, std::string_view name, pugi::xml_node element)
    {
        const FieldTable::Field* field = fields.Find(name);
        if (!field)
            Fault(element.offset_debug(), "<{}> has no field '{}'", element.name(), name);
        return field;
    }

    void ReadValue(const FieldType& type, void* value, pugi::xml_node element, Component* owner)
    {
        // The optional is unwrapped first: Make gives the place of the inner value, which is then
        // read by its own type and may itself be a record.
        if (const FieldType::Optional* optional = type.optional())
            ReadValue(optional->valueType(), optional->Make(value), element, owner);
        else if (const FieldTable* record = type.record())
            ReadFields(*record, value, element, owner);
        else
            ReadText(type, value, element.text().get(), element, owner, element.name());
    }

    void ReadText(const FieldType& type, void* value, std::string_view written, pugi::xml_node element,
        Component* owner, std::string_view name)
    {
        // References must be caught before anything is parsed, as their objects may stand further
        // down in the file. Just the address and the text are noted here.
        if (type.reference())
        {
            waiting.push_back({&type, value, owner, std::string(written), std::string(name), element.offset_debug()});
            return;
        }
        if (const FieldType::Optional* optional = type.optional())
            return ReadText(optional->valueType(), optional->Make(value), written, element, owner, name);
        std::string wrong;
        if (const FieldType::List* list = type.list()) // "1, 2, 3"
        {
            // Split would turn an empty text into one empty piece, so an empty list is made
            // separately. "1, 2, 3" gives "1", " 2" and " 3", hence the Trim. Items go through
            // ReadText again, so references in a list wait one by one and a bad item logs its own
            // fault.
            auto items = written.empty() ? std::vector<std::string_view>{} : Split(written, ',');
            list->Resize(value, items.size());
            for (size_t i = 0; i < items.size(); i++)
                ReadText(list->itemType(), list->Item(value, i), Trim(items[i]), element, owner, name);
        }
        else
            wrong = type.Read(value, written);
        if (!wrong.empty())
            Fault(element.offset_debug(), "{}=\"{}\" {}", name, written, wrong);
    }

    // Runs once per template or scene, after Fill, when lists have their final size. Only
    // references written in this file wait here; those of a base were handled when its own file
    // was read. Bind answers with an empty text when all went well.
    void BindReferences()
    {
        for (Reference& reference : waiting)
        {
            std::string wrong = reference.owner
                                    ? reference.type->Bind(reference.field, *reference.owner, reference.text)
                                    : "a data record can't refer to objects";
            if (!wrong.empty())
                Fault(reference.offset, "{}=\"{}\" {}", reference.name, reference.text, wrong);
        }
    }

    struct Reference
    {
        const FieldType* type;
        // Points into the component or record being filled, which must stay where it is until the
        // references are bound.
        void* field;
        Component* owner;
        std::string text, name;
        // Kept so that a fault found while binding can still name the line where the reference was
        // written.
        ptrdiff_t offset;
    };
    Templates& templates;
    std::string key, text;
    pugi::xml_document document;
    std::vector<Reference> waiting;
};

Templates::Templates() : outer(std::exchange(current, this))
{
    // Asks for the current Templates at the time of the call, so the hook follows whichever
    // instance is innermost then.
    findTemplate = [](std::string_view name) { return Current().Get(name); };
}
Templates::~Templates() { current = outer; }
Templates& Templates::Current() { return *current; }

SceneObject* Templates::Get(std::string_view name)
{
    if (auto found = known.find(name); found != known.end())
        return found->second.get();
    // Reading may call Get for other names and add entries, but references into a std::map stay
    // valid. If A extends B and B extends A, reading B finds the empty entry of A, logs a fault
    // and starts from an empty object. A file that failed to open also stays none and isn't tried
    // again.
    auto& place = known[std::string(name)]; // stays none while it is read: a template can't contain itself
    TemplateReader reader(*this, fmt::format("templates/{}.xml", name));
    if (reader.Open("template"))
        place = reader.ReadTemplate(name);
    return place.get();
}

void Templates::BuildScene(const std::string& name, SceneObject& root)
{
    TemplateReader reader(*this, fmt::format("scenes/{}.xml", name));
    // If the file can't be opened or has another root element, the given root is left as it was.
    if (reader.Open("scene"))
        reader.ReadScene(root);
}

bool Templates::ReadRecord(std::string_view key, const FieldTable& fields, void* record)
{
    TemplateReader reader(*this, fmt::format("{}.xml", key));
    // A null root name accepts any root element. The result tells whether the file could be opened
    // and parsed; faults in single fields are logged and counted but don't make it false.
    if (!reader.Open(nullptr))
        return false;
    reader.ReadFields(fields, record, reader.root(), nullptr);
    return true;
}

int Templates::CheckAll()
{
    faults = 0;
    auto namesIn = [](std::string_view folder)
    {
        std::vector<std::string> names;
        // The folder is given with its slash. "templates/ui/Button.xml" has 23 characters; less 10
        // for the folder and 4 for the extension, 9 remain: "ui/Button".
        for (const std::string& key : Resources::Current().Keys(folder))
            if (key.ends_with(".xml")) // there may be notes beside them
                names.push_back(key.substr(folder.size(), key.size() - folder.size() - 4));
        return names;
    };
    for (const std::string& name : namesIn("templates/"))
        if (SceneObject* object = Get(name))
            CheckComponents("templates/" + name, *object);
    for (const std::string& name : namesIn("scenes/"))
    {
        // Each scene is built below a root of its own, which is gone before the next scene is
        // read.
        SceneObject scene;
        BuildScene(name, scene);
        CheckComponents("scenes/" + name, scene);
    }
    return faults;
}

void Templates::CheckComponents(const std::string& file, const SceneObject& root)
{
    // Inactive objects must be included, because templates are kept as inactive trees and would
    // otherwise be passed over.
    root.ForEach<Component>(Inactive::Include,
        [&](Component& component)
        {
            const ComponentType& type = component.type();
            auto tell = [&](const std::string& fault)
            {
                Log::Error("{}: {} on '{}' {}", file, type.name, PathOf(component.object()), fault);
                faults++;
            };
            // Two kinds of fault are gathered: fields that the type reports as unset, and what the
            // component finds wrong with itself, where an empty text means nothing.
            for (const std::string& field : type.fields().Unset(type.Instance(component)))
                tell(fmt::format("needs its '{}'", field));
            if (std::string fault = component.Fault(); !fault.empty())
                tell(fault);
        });
}

} // namespace engine
