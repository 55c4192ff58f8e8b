#pragma once

#include "practice/Catalogue.h"
#include "practice/News.h"

namespace practice
{

// What a tribe has learnt of its age, and who works on what.
class Technology
{
public:
    using Error = zell::servermsg::EActionError;

    Technology(const Catalogue& catalogue, News& news, const std::string& techAge);

    void TellAll(Id newcomer);
    void TellChoice(Id newcomer, Id character) const; // what somebody works on
    Error Select(Id character, const zell::tech::TechNodeSelection& selection);
    void Learn(Id worker, int amount); // work helps what the worker has chosen, or is kept for that
    static constexpr int everything = std::numeric_limits<int>::max(); // that is still missing

private:
    template <typename Record>
    void Tell(Id to, const Record& record) const;
    bool IsLearnt(const zell::tech::TechNodeDefT& node) const;
    std::vector<const zell::tech::TechNodeDefT*> Open() const;
    void TellProgress(Id to);
    void TellStage(Id to);
    void SetUnused(int amount);
    void EnterNextAge();

    const Catalogue& catalogue;
    News& news;
    std::set<Id> members;
    zell::objdef::ETechAge age;
    std::map<std::string, int> learnt; // of this age, so far
    std::map<Id, std::string> chosen;  // of this age
    int unused = 0;                    // work for which nobody had chosen anything
    int stage = 0, stageProgress = 0;  // once all ages are over
};

} // namespace practice
