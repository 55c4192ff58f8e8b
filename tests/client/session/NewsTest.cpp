/*
 * Commits records as the server would and checks what the player gets to see: speech, failed
 * actions, notices of skills and blessings, and the answer to a report. Records go into the queue,
 * the broker passes them to the world news, the session news and the services, and the events that
 * these raise are written down as short strings. Take returns the strings and empties the list, so
 * each check covers what came since the last one. The fixture has already let the player in, with
 * two characters on the map, before a test begins.
 */
#include "client/core/text/Terms.h"
#include "client/objects/people/HumanoidController.h"
#include "client/protocol/broker/MessageQueue.h"
#include "client/session/CommandHandler.h"
#include "client/session/SessionNews.h"
#include "client/session/WorldNews.h"
#include "client/session/report/ReportSystem.h"
#include "client/session/services/GameServices.h"
#include "tests/client/objects/Island.h"

#include <gmock/gmock.h>

using namespace Protocol::Changes;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

// What the server commits, as far as it isn't about things, and what comes of it on the screen.
struct News : testing::Test, Island
{
    static constexpr uint64_t selfId = 7, otherId = 8;

    Terms terms;
    MessageBroker broker;
    Protocol::Command::CommandHandler& commands =
        engine::NewObject("commands").Add<Protocol::Command::CommandHandler>();
    GameSession& session = PrepareSession();
    // The broker stands above those who listen to it, so it is built before them and goes after
    // them. The same holds for the session.
    Game::Services::GameServices services{broker, session};
    WorldNews world{broker, map};
    SessionNews news{broker, map, session, services};
    MessageQueue queue{broker, [](uint64_t id) { ObjectManager::Current().RecycleObject(id); }};
    HumanoidUpdate self = Record<HumanoidUpdate>("person.adult", selfId, At(2, 2));
    HumanoidUpdate other = Record<HumanoidUpdate>("person.adult", otherId, At(3, 3));

    News()
    {
        // Listening starts before the first commit, and what that commit shows is cleared below,
        // so tests begin with an empty list.
        WriteDown();
        terms.Add(R"(<terms language="zh" name="Chinese"><family name="ui">
            <term key="Your {0:skillname} skill increased to level {1}">{0} {1}</term><term key="Hunting">Jagd</term>
            <term key="{0} activated the {1}! The tribe's life is extended and all players gain a power-up and Karma.">+{0} {1}</term>
            <term key="{0} extended the {1}! The tribe and the players' power-up will live longer, and all gain Karma">++{0} {1}</term>
            </family><family name="blessing"><term key="rain">Regen</term></family></terms>)");
        self.status.stamina = 5;
        // The number of the own character comes after its record, so the status must be remembered
        // until it is known whose it is.
        Commit({}, self, other, Connected{selfId});
        shown.clear();
    }
    // Called while the members are still being built: commands has to stand above session in the
    // class. The session must know its commands before the services and the news receive it.
    GameSession& PrepareSession()
    {
        auto& made = engine::NewObject("session").Add<GameSession>();
        made.commands = &commands;
        return made;
    }

    // What the interface would show.
    std::vector<std::string> shown;
    // Declared after the session and the list, so the subscriptions end before what they use.
    std::vector<engine::Connection> connections;
    std::vector<std::string> Take() { return std::exchange(shown, {}); }
    template <typename... Args, typename Print>
    void Show(engine::Event<Args...>& event, Print print)
    {
        // The printer is captured by value, for events come long after Show has returned.
        connections.push_back(event.Add([this, print](Args... args) { shown.push_back(print(args...)); }));
    }
    void WriteDown()
    {
        auto& people = Game::PlayerManager::Current();
        // Each event has its own form: a notice is its text and its sound with a bar between, a
        // failure has the number of its reason, and speech starts with a quotation mark and has
        // none at the end.
        Show(session.joined, [] { return "joined"; });
        Show(session.notified, [](auto& notice) { return notice.Message + "|" + notice.Sound; });
        Show(people.onActionFailed, [](auto&, auto reason) { return fmt::format("failed {}", int(reason)); });
        Show(people.onSaid, [](auto&, auto& text) { return "\"" + text; });
        Show(people.onSuspended, [](auto&, bool on) { return on ? "sleeps" : "wakes"; });
    }

    // Adds the records in the order given, closes them with FinalizeCommit and commits them all at
    // once. The cause says who did what and whether it failed; an empty one stands for a commit
    // that nobody's action brought about.
    template <typename... Records>
    void Commit(ReactionContext cause, Records... records)
    {
        (queue.AddChange(std::move(records)), ...);
        // The opening and the closing share one cause, so whoever handles either finds the same
        // one.
        InitializeCommit opening{std::make_shared<ReactionContext>(cause)};
        queue.AddChange(FinalizeCommit{opening.reactionContext});
        queue.CommitChanges(opening);
    }
};

} // namespace

TEST_F(News, TheOwnCharacterIsShownWithTheFirstCommit)
{
    EXPECT_EQ(Game::PlayerManager::Current().selfPlayer(), Find<HumanoidController>(selfId));
    ASSERT_TRUE(Game::PlayerManager::Current().selfStatus()) << "though it came before one was let in";
    EXPECT_EQ(Game::PlayerManager::Current().selfStatus()->stamina, 5);
    self.compass = {{{9, 9}, "home"}};
    Commit({}, self);
    EXPECT_EQ(Game::PlayerManager::Current().compass().at(0).name, "home");
    EXPECT_EQ(Game::PlayerManager::Current().selfStatus()->stamina, 5);
    // Being let in again with the same number is announced again; the first time was cleared by
    // the fixture.
    Commit({}, Connected{selfId});
    EXPECT_THAT(Take(), ElementsAre("joined"));

    engine::LogCapture log;
    // A number without a character is logged, and the player keeps the character it had, 7.
    Commit({}, Connected{99});
    EXPECT_TRUE(log.Has("99")) << "nobody has that number";
    EXPECT_EQ(Game::PlayerManager::Current().selfPlayerId(), selfId);
}

TEST_F(News, PeopleSpeak)
{
    // What the others say is shown, but the player's own words aren't repeated to them.
    other.saidText = "hello";
    self.saidText = "my own words";
    Commit({}, self, other);
    EXPECT_THAT(Take(), ElementsAre("\"hello"));

    // Words that the server puts in the character's mouth are shown, unlike its own. The text is
    // picked by language and cut at line breaks, with one event for each line. In this raw string
    // \n is a JSON escape, in the next text it is a real line break.
    self.saidTextFromServer = true;
    self.saidText = R"({"zh": "first\nthen the rest"})";
    Commit({}, self);
    EXPECT_THAT(Take(), ElementsAre("\"first", "\"then the rest"));
    // Each line is looked up by itself: the first is a key and becomes Jagd, the second has no
    // term and stays.
    self.saidText = "ui/Hunting\nunheard of";
    Commit({}, self);
    EXPECT_THAT(Take(), ElementsAre("\"Jagd", "\"unheard of"));

    self.saidText.clear();
    self.status.suspended = true;
    // The state is reported when it changes, so the second record, with the same state, adds
    // nothing.
    Commit({}, self, self);
    EXPECT_THAT(Take(), ElementsAre("sleeps"));
}

TEST_F(News, ActionsThatFailOrExhaust)
{
    using enum ActionFailureReason;
    ReactionContext action{.actorId = selfId, .type = ActionType::ACTION};
    Commit(action);
    EXPECT_THAT(Take(), IsEmpty());
    // The cause holds no error, yet an own action that leaves no stamina is reported as
    // LOW_STAMINA.
    self.status.stamina = 0;
    Commit(action, self);
    EXPECT_THAT(Take(), ElementsAre(fmt::format("failed {}", int(LOW_STAMINA))));
    // Stamina is still 0, but the error of the action itself is what is shown, and it is shown
    // alone.
    action.error = NO_SPACE;
    Commit(action);
    EXPECT_THAT(Take(), ElementsAre(fmt::format("failed {}", int(NO_SPACE))));
}

TEST_F(News, SkillsAndBlessingsBecomeNotices)
{
    using Data::Actions::SkillType;
    // The first profile sets the levels to compare with and gives no notice. In the second Hunting
    // goes from 1 to 2 and is announced, while Mining is seen for the first time, at level 3, and
    // isn't.
    Commit({}, PlayerProfileUpdate{.skills = {{SkillType::Hunting, 1, 10}}});
    Commit({}, PlayerProfileUpdate{.skills = {{SkillType::Hunting, 2, 30}, {SkillType::Mining, 3, 90}}});
    EXPECT_THAT(Take(), ElementsAre("Jagd 2|skill_increased_clip"));

    // Nobody with the id 99 is on the map, so the notice has to take the name Ann from the cause.
    ReactionContext request{
        .actorId = 99, .actorFirstName = "Ann", .type = ActionType::REQUEST_BLESSING, .blessingId = 4};
    // The definition comes first, since the update and the request carry just the number 4, and
    // "rain" is needed to find the term Regen.
    Commit({}, BlessingDefinitions{{.id = 4, .name = "rain"}});
    Commit(request, BlessableUpdate{.activated = {{4, false, 0}}});
    EXPECT_THAT(Take(), ElementsAre("+Ann Regen|blessing_clip"));
    // The same request without a newly activated blessing means that a running one was extended,
    // hence the other text.
    Commit(request);
    EXPECT_THAT(Take(), ElementsAre("++Ann Regen|blessing_clip"));
}

namespace
{

// The text is also the state: while it isn't empty, the pop-up counts as showing. A test can
// therefore block it by writing a text, and free it with Close.
struct PopUp : engine::Component, virtual IPopUp
{
    std::string shown;
    bool isShowing() const override { return !shown.empty(); }
    void Show(const std::string& text, const std::string& accept, const std::string&, Callback, bool) override
    {
        shown = text + "|" + accept;
    }
    void Close() override { shown.clear(); }
};

// Keeps whom the form was opened against, as "8 Ann: " with the line that was said at the end, and
// tells its listeners when it opens and closes.
struct Form : engine::Component, virtual Game::Report::IReportMenu
{
    std::string against;
    void ShowAgainstPlayer(uint64_t id, const std::string& name, const std::string& line) override
    {
        against = fmt::format("{} {}: {}", id, name, line);
        onMenuVisibleChanged(true);
    }
    void ShowAgainstObject(IObject* object) override { against = object ? object->name() : "nothing"; }
    void Close() override { onMenuVisibleChanged(false); }
};

} // namespace

TEST_F(News, AReportIsSentAndAnswered)
{
    terms.Add(R"(<terms language="zh" name="Chinese"><family name="ui"><term key="OK">OK</term>
        <term key="reportsys_submitting">wait</term><term key="reportsys_submitted">thanks</term>
        <term key="reportsys_failed">failed</term></family></terms>)");
    auto& popUp = engine::NewObject("popup").Add<PopUp>();
    auto& form = engine::NewObject("form").Add<Form>();
    Game::Report::ReportSystem reports(commands, services.player, form, popUp);

    other.givenName = "Ann";
    // The name has to be committed before the report, which reads it from the character.
    Commit({}, other);
    reports.Report(Find<IObject>(otherId));
    EXPECT_EQ(form.against, "8 Ann: ");

    // Makes the pop-up look taken by someone else. The report must leave that text alone and wait,
    // checking again in later frames.
    popUp.shown = "something else";
    form.onSubmitReport({});
    form.onSubmitReport({});
    runtime.Frame(0.1);
    EXPECT_EQ(popUp.shown, "something else");
    popUp.Close();
    runtime.Frame(0.1);
    // Nothing stands after the bar: the text of waiting comes without a label for a button.
    EXPECT_EQ(popUp.shown, "wait|");
    // The answer is a commit whose cause is the player's own report. It replaces the waiting text
    // at once, without a frame in between, and now there is an OK to press.
    Commit({.error = ActionFailureReason::GENERAL, .actorId = selfId, .type = ActionType::PLAYER_REPORT});
    EXPECT_EQ(popUp.shown, "failed|OK");
}
