// The whole client against a head server that has lost its mind: its answers, and those of the outside services, come
// altered, late, with another status or not at all, while somebody clicks on whatever there is. Lives end in any way.
// The client must not crash or hang, and once the server is well again the player is in the lobby or finds there.
//     fuzz_lobby [SECONDS [SEED [log]]]
// Each session says how to play it again, then with its log.

#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "engine/ui/Canvas.h"
#include "tests/client/lobby/Visitor.h"
#include "tests/play/NearServers.h"

#include <nlohmann/json.hpp>
#include <random>

using Json = nlohmann::ordered_json;

namespace
{

// One random source serves the server's damage and the visitor's clicks alike, so the order of
// draws is part of what a seed stands for: a draw added anywhere changes all that follows it in a
// session.
struct Chaos
{
    std::mt19937 random;
    bool on = false;

    // The end must be above 0, as a remainder by zero is undefined. Results run from 0 to end - 1,
    // so callers of OneOf check for an empty list first.
    int Below(int end) { return int(random() % unsigned(end)); }
    bool Chance(int outOf) { return Below(outOf) == 0; }
    template <typename List>
    auto& OneOf(List& items)
    {
        return items[size_t(Below(int(std::size(items))))];
    }

    // Half of the draws are small, from 0 to 19, and the other half come from the extremes.
    int AnyNumber()
    {
        static constexpr int numbers[] = {0, 1, -1, 100, 100'000, 1'000'000'000, -1'000'000'000};
        return Chance(2) ? Below(20) : OneOf(numbers);
    }
    Json AnyValue()
    {
        static const Json values[] = {nullptr, Json::array(), Json::object(), -1, 0, 7, true, 1e300,
            std::numeric_limits<int>::max(), std::numeric_limits<int>::lowest(), "", "<color=red>", "{0}{99}",
            "<sprite=\"../../x\">", "bonus_age_99999999999", "9999-99-99T99:99:99", "normal", "open_session",
            std::string(20'000, 'w'), "\xED\xA0\x80"};
        return OneOf(values);
    }
    // Takes the root too, so a whole body can be replaced. The pointers hold only until the tree
    // changes, since replacing or growing a part destroys or moves what lies below it.
    static void Collect(Json& json, std::vector<Json*>& all)
    {
        all.push_back(&json);
        if (json.is_structured())
            for (Json& part : json)
                Collect(part, all);
    }
    std::string Alter(const std::string& body)
    {
        Json json = Json::parse(body, nullptr, false);
        // A body that is no JSON can only be cut; of the others, one in 30 is cut as well. Of 101
        // bytes, the first 50 remain, which usually leaves JSON that can't be parsed.
        if (json.is_discarded() || Chance(30))
            return body.substr(0, body.size() / 2);
        for (int changes = 1 + Below(3); changes > 0; changes--)
        {
            // Gathered anew for each of the one to three changes, because the one before may have
            // left old pointers dangling.
            std::vector<Json*> all;
            Collect(json, all);
            Json& chosen = *OneOf(all);
            // An array may grow by 2 or 700 copies of one of its own elements, which keeps the
            // type right and strains only the length. An empty one has nothing to copy and gets
            // another value instead.
            if (chosen.is_array() && !chosen.empty() && Chance(2))
                chosen.insert(chosen.end(), Chance(3) ? 700 : 2, Json(OneOf(chosen)));
            else
                chosen = AnyValue();
        }
        // One of the values is not valid UTF-8. The strict default handler would throw on it here,
        // in the test itself, so such bytes are replaced.
        return json.dump(-1, ' ', false, Json::error_handler_t::replace);
    }
    // The draws are independent, so one reply can have a wrong status, come late and be altered at
    // once.
    void Spoil(practice::WebReply& reply)
    {
        static constexpr int statuses[] = {204, 400, 401, 403, 404, 409, 410, 423, 429, 464, 500, 503};
        if (Chance(12))
            reply.status = OneOf(statuses);
        if (Chance(12))
            reply.late = std::chrono::milliseconds(Below(40'000));
        // Only ever adds a hang-up; one that the reply already had stays.
        reply.hangUp |= Chance(40);
        if (Chance(3))
            reply.body = Alter(reply.body);
    }
};

class SpoiledServer : public WithinTheProcess
{
public:
    SpoiledServer(practice::HeadServer& head, Chaos& chaos) : WithinTheProcess(head), chaos(chaos) {}

protected:
    practice::WebReply Ask(const practice::WebQuestion& question) override
    {
        // The question goes through unharmed and is answered before anything is spoiled. Damage
        // touches only the reply, so the client may be told of a failure where the server saw
        // none.
        practice::WebReply reply = WithinTheProcess::Ask(question);
        if (chaos.on)
            chaos.Spoil(reply);
        return reply;
    }

private:
    Chaos& chaos;
};

// One client with its own servers, all driven by one seed. Play may be called once the constructor
// is through; the hooks it sets are static and point back to this object.
class Session : Visitor
{
public:
    explicit Session(unsigned seed) : chaos{std::mt19937(seed)}
    {
        // Set before the client exists, so that whatever it asks while starting already goes
        // through the spoiled server. Chaos is still off then.
        engine::HttpClient::newCarrier = [this] { return std::make_unique<SpoiledServer>(servers.head, chaos); };
        client.emplace();
        SDKManager::endProgram = [this] { client->program.runtime.LoadScene("tempLobby"); }; // and is back at once
    }
    ~Session() override
    {
        // The client goes first, while the servers and the chaos it reaches through its carriers
        // are still there. The last hook is emptied because it captures this object.
        client.reset();
        SDKManager::sdk.reset();
        SDKManager::endProgram = [] {};
    }

    bool Play() // false when there is no way back into the lobby
    {
        static const std::string logins[] = {"practice", "practice", "lan", "somebody new", "banned"};
        // Signing in and the first way to the lobby happen without damage. A failure there ends
        // the session as a failure too.
        Begin(chaos.OneOf(logins));
        if (!FindLobby())
            return false;
        chaos.on = true;
        // 3000 frames of 0.05 seconds are 150 seconds on the client's clock, with a click in about
        // every fourth frame and a larger step about 20 times.
        for (int frames = 0; frames < 3000; frames++)
        {
            client->program.runtime.Frame(step);
            if (chaos.Chance(4))
                Fumble();
            if (chaos.Chance(150))
                GoSomewhere();
        }
        // Damage ends before the last search, so what keeps the player out of the lobby now is a
        // state the client was left in and not a new bad reply.
        chaos.on = false;
        return FindLobby();
    }

private:
    static constexpr double step = 0.05;

    bool Until(const std::function<bool()>& test) override
    {
        // Counts the client's time, not the wall's: at most about 2400 frames. The test comes
        // after a frame, so at least one always runs.
        for (double passed = 0; passed < 120; passed += step)
        {
            client->program.runtime.Frame(step);
            if (test())
                return true;
        }
        return false;
    }

    void Fumble()
    {
        // Both roots are searched, since clickable parts may also lie outside the current scene.
        // Inactive ones are left out.
        std::vector<engine::Element*> all;
        for (auto* root : {&client->program.runtime.sceneRoot(), &client->program.runtime.keptRoot()})
            root->ForEach<engine::IPointerClick>(engine::Inactive::Leave, [&](engine::IPointerClick& part)
                { all.push_back(&engine::Element::Of(dynamic_cast<engine::Component&>(part))); });
        // Nothing to click is no failure, but OneOf must not be given an empty list.
        if (all.empty())
            return;
        engine::Element& chosen = *chaos.OneOf(all);
        engine::Input& input = client->program.input;
        // The click takes the way of a real pointer, to the middle of the element, instead of
        // calling its handler. Pressing and releasing both fall between two frames.
        input.MouseMoved(engine::Canvas::LocalToScreen(chosen, chosen.rectangle().center()), {1, 0});
        input.MouseButton(engine::PointerButton::Left, true);
        input.MouseButton(engine::PointerButton::Left, false);
    }

    void GoSomewhere()
    {
        // A running session is left first; the lobby's steps apply only without one.
        if (client->session())
            return client->session()->QuitSession();
        auto* lobby = screen().GetInChildren<ILobby>();
        // While something blocks the lobby nothing is opened, as a player couldn't do so either.
        if (!lobby || lobby->hasBlockingAction())
            return;
        const auto& own = TribeSlotManager::Current().ownedTribes;
        // The draws 0 to 4 have their own cases and 5 falls to the default, which does nothing for
        // a player without tribes.
        switch (chaos.Below(6))
        {
            case 0: return lobby->OnMyExperiences();
            case 1: return lobby->OnViewQuests();
            case 2: return lobby->OnOpenStoreMenu(EProductType(chaos.Below(5)));
            case 3: return lobby->BrowseMemberTribeCandidates();
            case 4: return EndLife();
            default:
                if (!own.empty())
                    lobby->ViewTribesDetailsAndControl(TribeSlotManager::Tribe(chaos.OneOf(own)), true);
        }
    }

    // Makes up the end of a life without a session: fills the death manager directly and then
    // loads the scene that shows it.
    void EndLife()
    {
        static const std::string names[] = {"years_lived", "Farming", "bread", "", "<b>", "../x"};
        auto any = [this] { return chaos.AnyNumber(); };
        // Values in braces are evaluated from left to right, so a seed gives each field the same
        // number again. Ordinary call arguments would not promise that order.
        Protocol::Changes::LifeStatisticsUpdate life{any(), any(), double(any()), any(), {any(), any(), any()}};
        for (int more = chaos.Below(5); more > 0; more--)
        {
            life.foods.push_back({chaos.OneOf(names), any()});
            life.creations.push_back({chaos.OneOf(names), any()});
            life.activeWounds.push_back(chaos.OneOf(names));
            life.dailyQuests.push_back({chaos.OneOf(names), any(), any(), any(), any(), chaos.Chance(2)});
        }
        auto& info = PlayerDeathInfoManager::Current();
        info.HandleLifeStatisticsUpdate(life);
        // Any number from 0 to 19 is cast, whether or not the enumeration names it.
        info.deathReason = PlayerDeathInfoManager::DeathReason(chaos.Below(20));
        info.soulPoints = any();
        client->program.runtime.LoadScene("death");
    }

    // A sensible player, who accepts what he is told.
    bool FindLobby()
    {
        // Takes at most one step per frame, since the effect of a step may need later frames to
        // show. The lobby is tested first, so nothing is clicked once it is there.
        return Until(
            [this]
            {
                if (client->scene() == "tempLobby")
                    return true;
                // The order matters: a session is left before anything else, then a pop-up is
                // accepted, then the terms are ticked before the button that needs them. Elsewhere
                // than in the entry scene random clicks must find the way; in the entry scene
                // without the tick box it just waits.
                if (client->session())
                    client->session()->QuitSession();
                else if (popUp() && popUp()->isShowing())
                    popUp()->OnAccept();
                else if (auto* check = Find("check"); check && check->activeInTree())
                    check->Get<engine::Toggle>()->isOn(true), Find("click")->Get<engine::Button>()->Click();
                else if (client->scene() != "entry")
                    Fumble();
                return false;
            });
    }

    // Members are destroyed from the last to the first, so the client, which uses the two before
    // it, must stay at the end.
    Chaos chaos;
    NearServers servers;
    std::optional<Client> client;
};

} // namespace

int main(int count, char** arguments)
{
    using Clock = std::chrono::steady_clock;
    int seconds = count > 1 ? std::stoi(arguments[1]) : 60;
    unsigned seed = count > 2 ? unsigned(std::stoul(arguments[2])) : std::random_device()();
    // The time is checked only between sessions, so one that has begun is played to its end. Each
    // takes the next seed, and the printed command starts again at exactly that one.
    for (auto end = Clock::now() + std::chrono::seconds(seconds); Clock::now() < end; seed++)
    {
        fmt::print("again with: {} 1 {} log\n", arguments[0], seed);
        // Flushed before playing, or a crash could take the line with it that says how to repeat
        // it.
        std::fflush(stdout);
        std::optional<engine::LogCapture> quiet;
        // Any third argument, whatever its word, leaves the log visible.
        if (count <= 3)
            quiet.emplace();
        if (!Session(seed).Play())
            return fmt::print("There is no way back into the lobby\n"), 1;
    }
}
