#pragma once

#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

// Answers in the gallery what the name in a field means to the program.
class NameQuestions : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;

private:
    void Person();    // as servers write one: given and family name in Base64
    void Language();  // a code
    void Version();   // of a server, to be compared with ours
    void Category();  // with a rank: which of its members one should use
    void Chinese();   // whether it has such characters
    void Container(); // what may be put in

    engine::Ref<engine::InputField> field;
    engine::Ref<engine::Text> log;
};
