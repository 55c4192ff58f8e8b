/*
 * Drags the hand of a puppet with a simulated finger and checks the pose its arm takes. PosingTest
 * shows the template and scales it; the tests then read hand and shoulder as world positions and
 * press, move or release there, with a frame after each step so that the new pose can be read. The
 * press has to land on the hand for the drag to pull the arm.
 */
#include "client/customanim/RegisterCustomanim.h"
#include "client/customanim/editor/RegisterAnimationEditor.h"
#include "client/customanim/editor/ragdoll/RagdollUIController.h"
#include "client/hud/RegisterHud.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;

// The puppet alone on the screen, in the hands of a player.
struct PosingTest : KitTest
{
    RagdollUIController* puppet = nullptr;

    PosingTest()
    {
        RegisterHud();
        RegisterCustomanim();
        RegisterAnimationEditor();
        Show(R"(<object name="puppet" template="customanim/Puppet"/>)");
        puppet = &Get<RagdollUIController>("puppet");
        puppet->scale(1.8f);
        Frame();
        Frame();
    }

    Vector2 PlaceOf(std::string_view path) { return Vector2(canvas->child(path)->worldPosition()); }
    Vector2 Hand() { return PlaceOf("puppet/scaler/puppet/body/frontArm/lower/tip"); }
    Vector2 Shoulder() { return PlaceOf("puppet/scaler/puppet/body/frontArm"); }
    // How far the straight arm reaches in world units: 43 * 1.15 * 1.8, about 89. The 1.8 has to
    // change together with the scale set in the constructor.
    float ArmLength() const { return (23 + 20) * 1.15f * 1.8f; }

    void Hold(Vector2 place)
    {
        Press(place);
        Frame();
    }
    void Drag(Vector2 place)
    {
        Move(place);
        Frame();
    }
    void LetGo()
    {
        Release();
        Frame();
    }
};

TEST_F(PosingTest, AHandIsWhereTheFingerIsInTheSameFrame)
{
    Hold(Hand());
    float farthest = 0, widestTurn = 0, elbow = 0;
    for (int degree = -30; degree <= 150; degree += 3) // round the shoulder, nearer and farther
    {
        // The reach swings between 0.55 of the arm (at -30 and 90 degrees) and 0.95 (at 30 and
        // 150), so the finger stays within reach while the elbow has to bend and open on the way.
        float angle = glm::radians(float(degree)), reach = ArmLength() * (0.75f + 0.2f * std::sin(angle * 3));
        Vector2 finger = Shoulder() + reach * Vector2(std::sin(angle), -std::cos(angle));
        Drag(finger);
        farthest = std::max(farthest, glm::distance(Hand(), finger));
        // At the first position elbow still holds its initial 0, which is no measured angle.
        if (degree > -30)
            widestTurn = std::max(widestTurn, std::abs(puppet->rightArm->lowerAngleDegree() - elbow));
        elbow = puppet->rightArm->lowerAngleDegree();
    }
    EXPECT_LT(farthest, 1.5f);
    EXPECT_LT(widestTurn, 12) << "the elbow jumps";
}

TEST_F(PosingTest, AnArmThatIsTooShortStretchesAndRests)
{
    Hold(Hand());
    Drag(Hand() + Vector2(40, 40));
    Vector2 far = Shoulder() + Vector2(ArmLength() * 2, 0);
    Drag(far);
    EXPECT_LT(glm::distance(Hand(), Shoulder() + Vector2(ArmLength(), 0)), 2);
    Vector2 before = Hand();
    for (int i = 0; i < 5; i++)
        Drag(far);
    EXPECT_LT(glm::distance(Hand(), before), 0.1f) << "it trembles";
    LetGo();
    EXPECT_LT(glm::distance(Hand(), before), 0.1f);
}

TEST_F(PosingTest, AMirroredPuppetTakesMirroredPoses)
{
    auto pose = [&](float side)
    {
        Hold(Hand());
        Drag(Shoulder() + Vector2(side * 60, 20));
        LetGo();
        return std::pair(puppet->rightArm->upperAngleDegree(), puppet->rightArm->lowerAngleDegree());
    };
    auto right = pose(1);
    // The second pose has to start from a straight arm, not from the bend that the first one left.
    puppet->rightArm->Straighten();
    puppet->SetFlipState(true, true);
    Frame();
    auto left = pose(-1);
    EXPECT_NEAR(left.first, right.first, 0.5f);
    EXPECT_NEAR(left.second, right.second, 0.5f);
}

TEST_F(PosingTest, AJumpLimitsTheBody)
{
    puppet->animationKind(ECustomAnimKind::Jump);
    EXPECT_EQ(puppet->body->hingeConstraints->minRotationDegrees, -60);
    puppet->animationKind(ECustomAnimKind::Normal);
    EXPECT_EQ(puppet->body->hingeConstraints->minRotationDegrees, -85);
}
