#pragma once

#include "client/contracts/IKnowledge.h"
#include "client/core/actions/SkillType.h"
#include "client/core/actions/UserAction.h"

struct IObject;

namespace Data::Actions
{

enum class ActionCategory : uint8_t
{
    Create,
    Disassemble,
};

// Something that a player can do. Names are ids of StringManager: of a full name or a category, 0 for none.
struct IAction
{
    virtual ~IAction() = default;

    virtual int actionId() const = 0; // by which the server knows it
    virtual ActionCategory category() const = 0;
    virtual UserAction action() const = 0;
    virtual SkillType skill() const = 0;
    virtual int skillLevel() const = 0;
    virtual uint32_t toolId() const = 0;
    virtual uint32_t targetId() const = 0;
    virtual uint32_t productId() const = 0;
    virtual uint32_t soundId() const = 0;
    virtual int range() const = 0; // in tiles
    virtual float cost() const = 0;
    virtual bool hintResult() const = 0; // the hint book shows what comes out

    // What the hint book shows as made by the action; 0 when it shows nothing.
    virtual uint32_t icbProductId() const = 0;
    virtual uint32_t icbRemainId() const = 0;

    // Whether it can be done with what the hands hold on a target. Any of them may be none.
    virtual bool Match(const IObject* mainHand, const IObject* offhand, const IObject* target) const = 0;

    virtual bool HasAnyUnknown(const IKnowledge& service) const = 0;
};

// An action that answers by its values, whose common fields are named alike.
template <typename Values>
class ActionOf : public virtual IAction
{
public:
    explicit ActionOf(Values values) : v(std::move(values)) {}
    const Values& values() const { return v; }

    int actionId() const override { return v.actionId; }
    ActionCategory category() const override { return v.category; }
    UserAction action() const override { return v.action; }
    SkillType skill() const override { return v.skill; }
    int skillLevel() const override { return v.skillLevel; }
    uint32_t toolId() const override { return v.toolId; }
    uint32_t targetId() const override { return v.targetId; }
    uint32_t productId() const override { return v.productId; }
    uint32_t soundId() const override { return v.soundId; }
    float cost() const override { return v.cost; }
    bool hintResult() const override { return v.hintResult; }
    uint32_t icbProductId() const override
    {
        return v.category != ActionCategory::Disassemble && v.hintResult ? v.productId : 0;
    }

protected:
    Values v;
};

inline bool IsItemUnknown(const IKnowledge& service, uint32_t item) { return item && !service.HasKnowledgeOf(item); }

} // namespace Data::Actions
