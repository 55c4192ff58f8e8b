/*
 * Checks the search for paths and the walking of them against maps drawn as text. A DrawnMap
 * answers the questions of the search, and a Walker joins such a map to a TravellingPath, which
 * moves it through the ITraveller setters. The walking tests feed in reports as a server would
 * send them, each with a tile, way points and a stamp, where no way points means that the
 * traveller rests. FollowPath then lets time pass, so a position read before it shows what the
 * report alone has done.
 */
#include "client/contracts/IdentifierUtils.h"
#include "client/map/MapUtils.h"
#include "client/map/PassGrid.h"
#include "client/map/TravellingPath.h"

#include <gtest/gtest.h>

using Path = MapUtils::Path;

namespace
{

// A drawn map: '#' cannot be entered, the first line is the northernmost, its first tile is (0, lines - 1).
struct DrawnMap : Map::IWeightedGraph
{
    std::vector<std::string> lines;
    explicit DrawnMap(std::vector<std::string> drawn) : lines(std::move(drawn)) {}

    bool IsOpen(TilePosition tile) const
    {
        int line = int(lines.size()) - 1 - tile.y;
        return line >= 0 && line < int(lines.size()) && tile.x >= 0 && tile.x < int(lines[line].size()) &&
               lines[line][tile.x] != '#';
    }
    // Judges the target alone, not the tiles beside a diagonal step, so paths on these maps may
    // cut the corner of a wall.
    float Cost(TilePosition from, TilePosition to) const override
    {
        return IsOpen(to) ? Distance(from, to) : impossible;
    }
    float Distance(TilePosition from, TilePosition to) const override { return Map::PassGrid::Distance(from, to); }
    // Tiles off the map are handed out too; Cost() is what rules them out.
    void GetNeighbours(TilePosition tile, std::vector<TilePosition>& neighbours) const override
    {
        neighbours.clear();
        for (TilePosition direction : Map::PassGrid::Directions)
            neighbours.push_back(tile + direction);
    }
};

struct Walker : ITraveller
{
    const Map::IWeightedGraph* grid;
    engine::Vector2 at{0, 0};
    float walkingSpeed = 0;
    bool flipped = false;
    // Path and walker refer to each other: the path gets the walker here, and the walker answers
    // most questions about its movement from the path.
    TravellingPath path{*this};
    explicit Walker(const Map::IWeightedGraph& grid) : grid(&grid) {}

    engine::Vector2 position2d() const override { return at; }
    void position2d(engine::Vector2 value) override { at = value; }
    TilePosition gridPosition() const override { return ToTile(at); }
    // While walking, this is the way point nearest to the current tile, which need not be the tile
    // itself.
    TilePosition positionOnPath() const override
    {
        return path.isMoving() ? path.findClosestWayPoint(gridPosition()) : gridPosition();
    }
    TilePosition pathDestPos() const override { return path.GetPathDestPosition().value_or(gridPosition()); }
    float speed() const override { return walkingSpeed; }
    void speed(float value) override { walkingSpeed = value; }
    void visualFlipped(bool facesLeft) override { flipped = facesLeft; }
    bool moveInWater() const override { return false; }
    bool moveInLowAir() const override { return false; }
    const Map::IWeightedGraph* navigationGrid() const override { return grid; }
    // The id goes up before the new path is set, so the path already carries the id that is
    // returned. It wraps from 65535 to 0.
    uint16_t SetPathToDest(std::vector<TilePosition> way, bool interrupted) override
    {
        path.currentPathId(uint16_t(path.currentPathId() + 1));
        path.SetPathToDest(std::move(way), interrupted);
        return path.currentPathId();
    }
    uint16_t currentPathId() const override { return path.currentPathId(); }
    bool isMoving() const override { return path.isMoving(); }
    bool isDashing() const override { return false; }
    engine::SceneObject* transform() const override { return nullptr; }
    int8_t faceDirOverride() const override { return 0; }
    void faceDirOverride(int8_t) override {}
    bool arrivedDestOnServer() const override { return path.currPathDoneOnServer(); }

    // A report about somebody else's walk.
    void Report(TilePosition tile, const Path& wayPoints, uint32_t stamp)
    {
        path.SetSpeed(2);
        // The first flag is false because this isn't the own character; the id of 0 goes with
        // that, as only the own character's tests count paths.
        path.UpdatePath(IdentifierUtils::Encode(tile), false, 0, wayPoints, stamp, false);
    }
};

const DrawnMap meadow(std::vector<std::string>(12, std::string(12, '.')));

} // namespace

TEST(MapUtils, FindsTheWayRoundWalls)
{
    DrawnMap map({
        ".....",
        ".###.",
        "...#.",
    });
    // (3, 0) is closed, so the way to a goal two tiles off leads west and over the top, with
    // diagonals past the wall's corners.
    EXPECT_EQ(MapUtils::CalculatePath(map, {2, 0}, {4, 0}),
        (Path{{2, 0}, {1, 0}, {0, 1}, {1, 2}, {2, 2}, {3, 2}, {4, 1}, {4, 0}}));
    // Already being there still gives two way points, a start and an end.
    EXPECT_EQ(MapUtils::CalculatePath(map, {2, 0}, {2, 0}), (Path{{2, 0}, {2, 0}}));
}

TEST(MapUtils, AnUnreachableGoalBehindADetourStillGivesAPath)
{
    // The tile closest to the goal is (8, 7). The only way there goes over (1, 10), farther north than a search for
    // that tile alone would look.
    std::vector<std::string> lines(11, ".##########");
    // The northernmost line, y = 10: the goal (8, 10) has closed tiles on all sides, and (1, 10)
    // joins the columns x = 0 and x = 2.
    lines[0] = "...#####.##";
    lines[1] = lines[2] = ".#.########";
    // This is y = 7, the open row that is reached down column 2 and passes three tiles below the
    // goal.
    lines[3] = ".#.........";
    DrawnMap map(lines);
    Path path = MapUtils::CalculatePath(map, {0, 0}, {8, 10});
    EXPECT_EQ(path.front(), TilePosition(0, 0));
    EXPECT_EQ(path.back(), TilePosition(8, 7));

    EXPECT_TRUE(MapUtils::CalculateLimitedPath(map, {0, 0}, {8, 10}, MapUtils::Unreachable::NoPath, {}).empty());
    // Within two tiles of the start only column 0 is open, which makes (0, 2) the nearest tile to
    // the goal that can be reached.
    Path limited = MapUtils::CalculateLimitedPath(
        map, {0, 0}, {8, 10}, MapUtils::Unreachable::GoNear, {.min_dx = -2, .max_dx = 2, .min_dy = -2, .max_dy = 2});
    EXPECT_EQ(limited.back(), TilePosition(0, 2));
}

TEST(MapUtils, WalksNextToAnObject)
{
    using enum ENeighbourGrid;
    DrawnMap map({
        "......",
        "..#...",
        "......",
    });
    // The goal is the object's own closed tile, so the path ends beside it. Of the two sides
    // allowed, (3, 1) is two steps away and (2, 2) is farther.
    EXPECT_EQ(MapUtils::CalculatePath(map, {5, 1}, {2, 1}, NorthAndEast), (Path{{5, 1}, {4, 1}, {3, 1}}));
    EXPECT_EQ(MapUtils::CalculatePath(map, {3, 1}, {2, 1}, East), (Path{{3, 1}, {3, 1}}));
    // The tile north of (2, 5) is off the map. With a side asked for, there is no falling back to
    // a tile nearby.
    EXPECT_TRUE(MapUtils::CalculatePath(map, {5, 1}, {2, 5}, North).empty());
}

TEST(MapUtils, AdjustsAPathToWhereTheTravellerStands)
{
    DrawnMap map({
        ".....",
        "...##",
        "...#.",
    });
    const Path path{{0, 0}, {1, 0}, {2, 0}};
    // Way points behind the traveller are dropped; at the last one it is doubled, so that a start
    // and an end remain.
    EXPECT_EQ(MapUtils::AdjustPath(map, {1, 0}, path), (Path{{1, 0}, {2, 0}}));
    EXPECT_EQ(MapUtils::AdjustPath(map, {2, 0}, path), (Path{{2, 0}, {2, 0}}));
    // From off the path, a way to it is searched first, here down column 2 to its end. If none
    // exists, as to the walled-in (4, 0), the result is empty.
    EXPECT_EQ(MapUtils::AdjustPath(map, {2, 2}, path), (Path{{2, 2}, {2, 1}, {2, 0}}));
    EXPECT_TRUE(MapUtils::AdjustPath(map, {2, 2}, {{4, 0}}).empty());
}

TEST(TravellingPath, WalksThePathInTheTimeOfTheServer)
{
    const Path path{{0, 0}, {1, 0}, {2, 0}};
    Walker late(meadow);
    // One tile behind the start: the server needs 2 / 2 = 1 second for the path, and the 3 tiles
    // from here must fit into that second, hence a speed of 3.
    late.at = {-1, 0};
    late.path.SetSpeed(2);
    late.SetPathToDest(path, false);
    EXPECT_FLOAT_EQ(late.walkingSpeed, 3);

    Walker walker(meadow);
    walker.path.SetSpeed(2);
    walker.SetPathToDest({{0, 0}, {1, 0}, {2, 0}, {2, 1}, {1, 1}}, false);
    EXPECT_FLOAT_EQ(walker.walkingSpeed, 2);
    walker.path.FollowPath(1.25f); // round the corner at (2, 0) within one frame
    EXPECT_EQ(walker.at, engine::Vector2(2, 0.5f));
    EXPECT_FALSE(walker.flipped);
    // One more tile at speed 2 leads from (2, 0.5) to (1.5, 1), on the westward leg, which turns
    // the picture.
    walker.path.FollowPath(0.5f);
    EXPECT_TRUE(walker.flipped);
    EXPECT_TRUE(walker.isMoving());
    // Far more time than the path needs: the walker stops on the last way point and its speed is
    // cleared.
    walker.path.FollowPath(5);
    EXPECT_EQ(walker.at, engine::Vector2(1, 1));
    EXPECT_FALSE(walker.isMoving());
    EXPECT_EQ(walker.walkingSpeed, 0);
}

TEST(TravellingPath, TheOwnCharacterKeepsItsPathUntilTheServerRests)
{
    Walker self(meadow);
    auto report = [&](uint16_t id, TilePosition tile, const Path& wayPoints, uint32_t stamp, bool interrupted)
    {
        self.path.SetSpeed(1);
        self.path.UpdatePath(IdentifierUtils::Encode(tile), true, id, wayPoints, stamp, interrupted);
    };
    // Sets the path id to 7, from which the walker's own path below counts on to 8.
    report(7, {0, 0}, {}, 1, false);
    EXPECT_EQ(self.SetPathToDest({{0, 0}, {1, 0}, {2, 0}}, false), 8);
    EXPECT_FALSE(self.arrivedDestOnServer());

    report(7, {5, 5}, {}, 2, false); // about the path before
    EXPECT_FALSE(self.arrivedDestOnServer());
    // The id fits but the way differs: the own path is kept unless the report says it was
    // interrupted, as the next one does.
    report(8, {0, 0}, {{0, 0}, {0, 1}}, 3, false);
    EXPECT_EQ(self.pathDestPos(), TilePosition(2, 0));
    report(8, {0, 0}, {{0, 0}, {0, 1}}, 4, true);
    EXPECT_EQ(self.pathDestPos(), TilePosition(0, 1));
    // The stamp repeats, yet a report of rest still counts: the path is done on the server while
    // the walker goes on to its end.
    report(8, {0, 1}, {}, 4, false);
    EXPECT_TRUE(self.arrivedDestOnServer());
    EXPECT_TRUE(self.isMoving()) << "it still walks the rest";

    // 1234 names no tile, so there is no place on the ground to walk to and the movement ends.
    self.path.UpdatePath(1234, true, 8, {}, 5, false); // somebody picked it up
    EXPECT_FALSE(self.isMoving());
}

TEST(TravellingPath, TheServersPlaceWins)
{
    struct Case
    {
        const char* what;
        TilePosition rest;
        engine::Vector2 at; // right after the report
        TilePosition destination;
    };
    // No time passes after the report, so an unchanged position means walking. (4, 2) lies on the
    // way to (5, 2) and shortens it, (2, 4) is two tiles off, (2, 7) is five.
    const Case cases[]{
        {"ahead: the path is cut", {4, 2}, {2, 2}, {4, 2}},
        {"near: walks there", {2, 4}, {2, 2}, {2, 4}},
        {"far: jumps", {2, 7}, {2, 7}, {2, 7}},
    };
    for (const Case& c : cases)
    {
        Walker other(meadow);
        other.Report({2, 2}, {}, 1);
        EXPECT_EQ(other.at, engine::Vector2(2, 2));
        other.Report({2, 2}, {{2, 2}, {3, 2}, {4, 2}, {5, 2}}, 2);
        other.Report(c.rest, {}, 3);
        EXPECT_EQ(other.at, c.at) << c.what;
        EXPECT_EQ(other.pathDestPos(), c.destination) << c.what;
    }

    // A resting place that cannot be reached here is jumped to, not only approached.
    DrawnMap walled({"..#..", "..#..", "..#.."});
    // Column 2 is closed from top to bottom, so (3, 0) has no way to it although it is only three
    // tiles off.
    Walker other(walled);
    other.Report({0, 0}, {{0, 0}, {1, 0}, {1, 1}}, 1);
    other.Report({3, 0}, {}, 2);
    EXPECT_EQ(other.at, engine::Vector2(3, 0));
}

TEST(TravellingPath, ANewServerPathIsJoinedOrJumpedTo)
{
    Walker other(meadow);
    other.Report({0, 0}, {{0, 0}, {1, 0}, {2, 0}, {3, 0}}, 1);
    // Half a second at speed 2 brings the walker to (1, 0), where the next path starts, so that
    // one is joined without a jump.
    other.path.FollowPath(0.5f);
    other.Report({1, 0}, {{1, 0}, {1, 1}, {1, 2}}, 2);
    EXPECT_EQ(other.at, engine::Vector2(1, 0));
    EXPECT_EQ(other.pathDestPos(), TilePosition(1, 2));
    other.Report({1, 0}, {{1, 0}, {5, 5}}, 2); // the same stamp again
    EXPECT_EQ(other.pathDestPos(), TilePosition(1, 2));
    other.Report({8, 8}, {{8, 8}, {8, 9}}, 3);
    EXPECT_EQ(other.at, engine::Vector2(8, 8));
}

TEST(IdentifierUtils, NamesTilesInIds)
{
    for (TilePosition tile : {TilePosition(0, 0), TilePosition(-1, -1), TilePosition(1 << 29, -(1 << 30))})
        EXPECT_EQ(IdentifierUtils::Decode(IdentifierUtils::Encode(tile)), tile);
    // x has 31 bits with a sign, so 1 << 30 is one beyond its range and comes back as the lowest
    // value.
    EXPECT_EQ(IdentifierUtils::Decode(IdentifierUtils::Encode({1 << 30, 5})), TilePosition(-(1 << 30), 5));
    EXPECT_FALSE(IdentifierUtils::Decode(0));
    EXPECT_FALSE(IdentifierUtils::Decode(1234));
}
