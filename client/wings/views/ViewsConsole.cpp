/*
 * Runs one typed command per Submit and puts its answer on top of the log. Do splits the line, and
 * the first word picks the command. Missing words and words that aren't numbers throw, and Submit
 * shows the text of the exception as the answer. "put", "first" and "last" work on the container,
 * "person" and "feed" on the one person with the id 1, and "tap" chooses among the views below
 * this object.
 */
#include "client/wings/views/ViewsConsole.h"

#include "client/objects/registry/ObjectManager.h"
#include "client/wings/views/ContainedInfo.h"
#include "client/wings/views/GameItemHelpers.h"
#include "client/wings/views/ObserverGestureController.h"
#include "engine/base/Text.h"

namespace
{

int ToNumber(const std::string& word)
{
    if (auto number = engine::ParseInt(word))
        return *number;
    // The word itself is the message, so "person x" is answered with "x".
    throw std::invalid_argument(word);
}

// "feed 3 8": so full he is, and so full he can be.
struct FeedChange : ObjectChange
{
    int satiety = 0, capacity = 0;

    void ParseData(const std::vector<std::string>& lines) override
    {
        // The two numbers are expected alone on the first line, as "3 8", without the name of the
        // command.
        auto words = Tokenize(lines.at(0));
        satiety = ToNumber(words.at(0));
        capacity = ToNumber(words.at(1));
    }
    bool IsReadyInFrame(ControlledObjectController&, bool) override { return true; }
    void Execute(ControlledObjectController& data) override
    {
        // The fields are set before the event goes out, so a listener that reads them from the
        // person finds the new values.
        data.Satiety = satiety;
        data.FoodCapacity = capacity;
        data.satietyChanged(satiety, capacity);
    }
};

} // namespace

void ViewsConsole::Describe(engine::Fields& fields)
{
    fields(NAMED(field, log, thing, container, people));
    fields.Operation("Submit", &ViewsConsole::Submit);
}

void ViewsConsole::Submit()
{
    std::string line = field->text(), answer;
    // Cleared before the command runs, so the field is empty after a failed one too.
    field->text("");
    try
    {
        answer = Do(line);
    }
    catch (const std::exception& fault)
    {
        answer = fault.what();
    }
    // The newest line stands on top, and of the older text only the first 500 bytes are kept,
    // which bounds the log.
    log->text(line + ": " + answer + "\n" + log->text().substr(0, 500));
}

std::string ViewsConsole::Do(const std::string& line)
{
    auto words = ObjectChange::Tokenize(line);
    // An empty line gives an empty command, which matches nothing and gets the list of commands.
    const std::string command = words.empty() ? "" : words.front();
    auto number = [&](size_t place) { return ToNumber(words.at(place)); };
    if (command == "put")
        return Put({words.begin() + 1, words.end()});
    if (command == "first")
        return TakeOut(container->PopFront());
    if (command == "last")
        return TakeOut(container->PopBack());
    if (command == "person")
    {
        // The id is always 1, so whoever had it has to go before the new person takes it.
        people->DestroyControlledObject(1);
        people->CreateControlledObject(1, number(1), "1");
        return "is there";
    }
    if (command == "feed")
    {
        auto* person = people->FindByInstanceId(1);
        if (!person)
            return "nobody is there";
        auto change = ObjectChange::Deserialize<FeedChange>(line);
        FrameCounter::Tick(); // as if the server had told it
        person->Commit(std::move(change));
        // Read back from the person rather than from the line, so the answer shows what the commit
        // has done.
        return fmt::format("{} of {}", person->Satiety, person->FoodCapacity);
    }
    if (command == "use")
        return fmt::format(
            "becomes {}", int(GameItemHelpers::GetToolTargetTransformation(GameItem(number(1)), GameItem(number(2)))));
    if (command == "tap")
        return Tap({number(1), number(2)});
    return "put, first, last, person, feed, use or tap";
}

std::string ViewsConsole::Put(const std::vector<std::string>& things)
{
    // All words are parsed before the first copy is made, so one bad word means that nothing is
    // put in.
    auto infos = ContainedInfo::Parse(things);
    if (!infos)
        return "things are numbers";
    for (const ContainedInfo& info : *infos)
    {
        auto& view = *engine::Copy(*thing, &object()).Get<DeprecatedObjectController>();
        // TakeOut and Tap answer with this name: 12 with the contents 7 and 9 becomes "12 with 2".
        view.object().name = fmt::format("{} with {}", info.objectId, info.contained.size());
        // The view that found no room is recycled, while those put in before it stay.
        if (!container->PushBack(view))
            return ObjectManager::Recycle(view), "it is full";
    }
    return fmt::format("{} lie there", container->containCount());
}

std::string ViewsConsole::TakeOut(DeprecatedObjectController* view)
{
    if (!view)
        return "it is empty";
    // The name is copied first, because the view mustn't be used any more once it is recycled.
    std::string name = view->object().name;
    ObjectManager::Recycle(*view);
    return name;
}

std::string ViewsConsole::Tap(engine::Vector2 place)
{
    auto candidates = object().GetAllInChildren<DeprecatedObjectController>();
    auto* meant = ObserverGestureController::FilterTapOnCandidates(place, candidates);
    return meant ? meant->object().name : "nobody";
}
