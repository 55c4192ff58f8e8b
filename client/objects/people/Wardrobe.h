#pragma once

#include "client/contracts/IObject.h"
#include "client/core/definitions/WearMode.h"
#include "client/objects/IWearable.h"
#include "engine/base/Living.h"

class HumanoidController;
class InstancedObject;
class PhantomObjectController;

// What a person wears, and the leaves that stand in for clothes. Every WearMode but NONE is a place for one piece.
class Wardrobe
{
public:
    using WearMode = Data::WearMode;

    explicit Wardrobe(HumanoidController& person) : person(person) {}

    IObject* worn(WearMode place) const { return pieces.at(size_t(place)).get(); }
    void PutOn(IObject& obj, WearMode place);
    void TakeOff(WearMode place);           // whoever takes the piece moves it
    bool LetGo(const InstancedObject& obj); // false when it isn't worn
    void TakeOffAll();
    void MoveToCurrentRig();

    int warmth() const;
    int bodyProtection() const; // without the feet
    int feetProtection() const;

private:
    void Set(WearMode place, IObject* value);
    void Hang(IObject& obj, WearMode place);
    void ShowLeaves();
    int Sum(std::initializer_list<WearMode> places, int (Data::IWearable::*value)() const) const;

    HumanoidController& person;
    std::array<engine::Lease<IObject>, size_t(WearMode::NONE)> pieces;
    engine::Ref<PhantomObjectController> secondShoe;
};
