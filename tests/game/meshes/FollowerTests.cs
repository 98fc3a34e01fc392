/*
 * Checks that a follower moves, turns and rests correctly in relation to its lead, for
 * FollowerConstraint, Follower and MultipleFollower, and once for an object carried along a path.
 * The lead starts at (10, 0) and the follower at (30, 0), and most expected poses come from that
 * gap of 20. A test adds a rig, lets the host step so that it starts from the rest pose, then
 * moves or turns the lead, steps again and compares with AssertPose.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Constraints;
using Kelvo.ToolKit.Meshes;

namespace JollyDish.Tests.Meshes;

public sealed class FollowerTests : GameTest
{
    private readonly Transform lead, follower;

    public FollowerTests()
    {
        lead = new SceneObject("Lead").Transform;
        follower = new SceneObject("Follower").Transform;
        lead.Position = new(10, 0);
        follower.Position = new(30, 0);
    }

    private void AssertPose(float x, float y, float turn)
    {
        Assert.True(Vector2.Distance(new(x, y), follower.Position) < 0.01f, follower.Position.ToString());
        // Compares by the shortest way round, so -45 and 315 count as equal, and whole turns make
        // no difference.
        Assert.Equal(0, Mathf.DeltaAngle(turn, follower.EulerAngles.z), 0.1f);
    }

    private void MoveLead()
    {
        Host.Step();
        lead.Position = new(10, 4);
        lead.EulerAngles = new(0, 0, 90);
        Host.Step();
    }

    /// <summary>Turns the lead from 0 to the given angle, slowly enough for its turns to be counted.</summary>
    private void TurnLead(int to)
    {
        // A frame passes after each 30 degrees, and the angle has to be a multiple of 30 to be
        // reached.
        for (var angle = 0; angle <= to; angle += 30)
        {
            lead.EulerAngles = new(0, 0, angle);
            Host.Step();
        }
    }

    private FollowerConstraint Constrain(RelationType relation, float weight) => follower.SceneObject.AddComponent<FollowerConstraint>(
        c =>
        {
            c.RelationType = relation;
            c.TotalWeight = weight;
            c.TargetInfos = [new() { Target = lead }];
            // Stores the rest poses as they are at this moment, so a test that wants a special
            // rest scale or rotation sets it first. The target list must be filled before
            // SavePose(0), which refers to its first entry.
            c.SavePose();
            c.SavePose(0);
        });

    /// <summary>
    /// The lead goes up by 4 and turns by 90. An imitator adds the same to its own pose, giving
    /// (30, 4). A child's offset (20, 0) turns into (0, 20) and lands at (10, 24); half weight
    /// stops midway between that and the rest, at (20, 12) and 45 degrees.
    /// </summary>
    [Theory]
    [InlineData(RelationType.None, 1, 30, 0, 0)]
    [InlineData(RelationType.Imitator, 1, 30, 4, 90)]
    [InlineData(RelationType.Child, 1, 10, 24, 90)]
    [InlineData(RelationType.Child, 0.5f, 20, 12, 45)]
    public void Constraints_and_lead_followers_blend_by_weight(RelationType relation, float weight, float x, float y, float turn)
    {
        var constraint = Constrain(relation, weight);
        MoveLead();
        AssertPose(x, y, turn);

        // Brings the follower back to rest before the constraint goes, so that the second rig
        // starts from the same pose.
        constraint.SnapPose();
        EngineObject.DestroyNow(constraint);
        lead.Position = new(10, 0);
        lead.Rotation = Quaternion.Identity;
        var simple = follower.SceneObject.AddComponent<Follower>();
        simple.leadTransform = lead;
        // The cast relies on both enums giving the same numbers to matching relations.
        simple.connectionType = (ConnectionType)relation;
        simple.positionFollowWeight = simple.rotationFollowWeight = weight;
        MoveLead();
        AssertPose(x, y, turn);
    }

    /// <summary>
    /// A mirrored x equals a mirrored y plus half a turn, so a pose rebuilt from a matrix can swap
    /// the two. The scale is therefore checked along with the angle.
    /// </summary>
    [Theory]
    [InlineData(-1, 1, true, 45)]
    [InlineData(1, -1, true, 45)]
    [InlineData(-1, 1, false, 0)]
    public void A_flipped_child_stays_flipped(float scaleX, float scaleY, bool turns, float turn)
    {
        follower.LocalScale = new(scaleX, scaleY, 1);
        Constrain(RelationType.Child, 0.5f).UpdateRotation = turns;
        MoveLead();
        AssertPose(20, 12, turn);
        Assert.True(Vector3.Distance(new(scaleX, scaleY, 1), follower.LocalScale) < 0.001f, follower.LocalScale.ToString());
    }

    [Theory]
    [InlineData("Panel")]
    [InlineData("Lead")]
    [InlineData("Follower's panel")]
    public void A_child_keeps_its_place_when_something_appears_from_scale_zero(string what)
    {
        var panel = new SceneObject("Panel").Transform;
        if (what != "Follower's panel") lead.SetParent(panel);
        follower.SetParent(panel);
        follower.EulerAngles = new(0, 0, 180);
        var appearing = what == "Lead" ? lead : panel;
        // At scale zero the children of a panel fall together in one point, and their offset
        // cannot be worked out from world positions. The rest pose is taken in this state and must
        // still lead to the old place once the scale is one.
        appearing.LocalScale = Vector3.Zero;
        var constraint = Constrain(RelationType.Child, 0.5f);
        AssertKeepsItsPlace();

        EngineObject.DestroyNow(constraint);
        appearing.LocalScale = Vector3.Zero;
        follower.SceneObject.AddComponent<Follower>(f =>
        {
            f.leadTransform = lead;
            f.connectionType = ConnectionType.ConnectAsChild;
            f.positionFollowWeight = f.rotationFollowWeight = 1;
        });
        AssertKeepsItsPlace();

        void AssertKeepsItsPlace()
        {
            Host.Step(2);
            appearing.LocalScale = Vector3.One;
            Host.Step();
            AssertPose(30, 0, 180);
            Assert.Equal(Vector3.One, follower.LocalScale);
        }
    }

    /// <summary>
    /// The lead has turned by 270. Counted in full, half of it is 135; taken the short way, 270 is
    /// -90 and half of it is -45.
    /// </summary>
    [Theory]
    [InlineData(true, 135)]
    [InlineData(false, -45)]
    public void Smooth_rotation_follows_past_half_a_turn(bool smooth, float turn)
    {
        Constrain(RelationType.Imitator, 0.5f).SmoothRotation = smooth;
        TurnLead(270);
        AssertPose(30, 0, turn);
    }

    [Fact]
    public void A_target_without_a_valid_rotation_sends_its_follower_to_rest_for_that_frame()
    {
        Constrain(RelationType.Imitator, 0.5f);
        TurnLead(270);
        lead.EulerAngles = new(0, 0, float.NaN);
        Host.Step();
        AssertPose(30, 0, 0);
        lead.EulerAngles = new(0, 0, 270);
        Host.Step();
        // The turns counted before the invalid frame must survive it; counting afresh would read
        // 270 as -90 and give -45.
        AssertPose(30, 0, 135);
    }

    [Fact]
    public void A_follower_of_a_wheel_keeps_its_share_of_every_turn()
    {
        Constrain(RelationType.Imitator, 0.25f);
        for (var angle = 0; angle <= 750; angle += 30)
        {
            // The lead's angle falls back to 0 at each full turn while the follower goes on: at
            // 360 the lead reads 0 and the follower must stand at 90.
            lead.EulerAngles = new(0, 0, angle % 360);
            Host.Step();
            AssertPose(30, 0, angle * 0.25f);
        }
    }

    [Theory]
    [InlineData(RelationType.Child, 1, 90)]
    [InlineData(RelationType.Child, 0.5f, 270)]
    [InlineData(RelationType.Imitator, 0.25f, 720)]
    public void A_follower_whose_target_is_destroyed_goes_back_to_its_rest_pose(RelationType relation, float weight, int turn)
    {
        Constrain(relation, weight);
        TurnLead(turn);
        EngineObject.Destroy(lead.SceneObject);
        Host.Step(2);
        AssertPose(30, 0, 0);
    }

    [Fact]
    public void Turns_count_from_where_the_target_rests()
    {
        var constraint = Constrain(RelationType.Imitator, 0.5f);
        TurnLead(270);
        // From here 270 is the lead's rest and 135 the follower's. An unmoved lead adds nothing,
        // whereas turns still counted from the old zero would add another 135.
        constraint.SavePose();
        constraint.SavePose(0);
        Host.Step();
        AssertPose(30, 0, 135);

        TurnLead(180);
        // The lead has turned another 270 since its rest was saved. SnapPose(0) must drop that
        // count, or half of it would be added to the 135.
        constraint.SnapPose(0);
        constraint.TotalWeight = 0.5f;
        Host.Step();
        AssertPose(30, 0, 135);
    }

    [Fact]
    public void A_rig_that_was_stored_in_the_middle_of_a_movement_rests_where_its_data_says()
    {
        // No pose is saved here, so the rest data stays at zero. The lead at x 10 then counts as
        // moved by 10, and the follower lands at 0 + 10, not at its scene position 30.
        follower.SceneObject.AddComponent<FollowerConstraint>(c =>
        {
            c.RelationType = RelationType.Imitator;
            c.TargetInfos = [new() { Target = lead }];
        });
        Host.Step();
        AssertPose(10, 0, 0);
    }

    [Theory]
    [InlineData(typeof(Follower))]
    [InlineData(typeof(MultipleFollower))]
    public void What_a_graph_does_at_once_is_movement_already(Type rig)
    {
        Author("resources/Move.graph.yaml", "states: { Go: { do: [ Place: { x: 60 } ] } }");
        var machine = lead.SceneObject.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Move");
        Imitate(rig);
        Host.Step(2);
        // The graph moves the lead from 10 to 60 as it starts. The rig must take 10 as the rest,
        // which gives 30 + 50; with 60 as the rest the follower would stay at 30.
        AssertPose(80, 0, 0);
    }

    /// <summary>A hat may stand before its character in the scene, and then starts first.</summary>
    [Theory]
    [InlineData(typeof(FollowerConstraint))]
    [InlineData(typeof(Follower))]
    public void A_follower_does_not_lag_behind_a_character_that_started_later(Type rig)
    {
        Imitate(rig);
        Host.Step();
        // Added a frame after the rig, this script moves the lead in its late update. The follower
        // must read the lead after that, in the same frame, to reach 80.
        lead.SceneObject.AddComponent<LatePose>();
        Host.Step();
        AssertPose(80, 0, 0);
    }

    private void Imitate(Type rig)
    {
        if (rig == typeof(FollowerConstraint)) Constrain(RelationType.Imitator, 1);
        if (rig == typeof(Follower)) follower.SceneObject.AddComponent<Follower>(f =>
        {
            f.leadTransform = lead;
            CopyFully(f);
        });
        if (rig == typeof(MultipleFollower)) follower.SceneObject.AddComponent<MultipleFollower>(f =>
        {
            f.followData = [new() { leadTransform = lead }];
            CopyFully(f);
        });

        static void CopyFully(LeadFollower f)
        {
            f.connectionType = ConnectionType.CopyMovement;
            f.positionFollowWeight = 1;
        }
    }

    [Fact]
    public void A_copy_goes_on_counting_turns()
    {
        Constrain(RelationType.Imitator, 0.5f);
        TurnLead(270);
        var copy = EngineObject.Clone(follower.SceneObject);
        Host.Step();
        // A copy that began counting anew would read the lead's 270 as -90 and stand at -45.
        Assert.Equal(0, Mathf.DeltaAngle(135, copy.Transform.EulerAngles.z), 0.1f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_lead_that_was_scaled_with_two_numbers_still_turns_its_followers(int side)
    {
        lead.LocalScale = new(side, 1, 1);
        Constrain(RelationType.Child, 1);
        var simple = new SceneObject("Simple").AddComponent<Follower>(f =>
        {
            f.leadTransform = lead;
            f.connectionType = ConnectionType.ConnectAsChild;
            f.rotationFollowWeight = 1;
        });
        Host.Step();
        // The two-number scale leaves z at 0, which makes the lead's matrix impossible to invert.
        // The frame before this lets the rigs start while z is still 1.
        lead.LocalScale = new Vector2(side, 1);
        MoveLead();
        AssertPose(10, 24, 90);
        Assert.Equal(90, simple.Transform.EulerAngles.z, 0.1f);
    }

    [Fact]
    public void A_lead_that_rested_at_scale_zero_leaves_the_scale_alone()
    {
        lead.LocalScale = new(0, 1, 1);
        Constrain(RelationType.Imitator, 1);
        follower.SceneObject.AddComponent<MultipleFollower>(
            f =>
            {
                f.connectionType = ConnectionType.CopyMovement;
                f.followData = [new() { leadTransform = lead }];
            });
        Host.Step();
        // Growing from 0 to 2 has no finite ratio, so there is no factor to pass on to the
        // follower.
        lead.LocalScale = new(2, 2, 2);
        Host.Step();
        Assert.Equal(Vector3.One, follower.LocalScale);
    }

    [Fact]
    public void A_path_carries_the_object_until_it_is_disconnected()
    {
        var path = new SceneObject("Path").AddComponent<BezierPath>();
        path.Points = [new(0, 50), new(-100, 50), new(-200, 50), new(-300, 50)];
        var rider = follower.SceneObject.AddComponent<AnimatePath>();
        rider.pathComponents = [path];
        rider.normalize = true;
        rider.targetDistance = 50;
        rider.defaultAngle = 90;
        rider.connectPosition = rider.connectRotation = true;
        Host.Step();
        // The points lie evenly on a line, so 50 percent of the way is x -150. The path runs left,
        // at 180 degrees, and the default angle adds 90.
        AssertPose(-150, 50, 270);
        rider.connectPosition = rider.connectRotation = false;
        Host.Step();
        AssertPose(30, 0, 0);
    }

    /// <summary>Places its object when characters place their parts.</summary>
    private sealed class LatePose : Script
    {
        protected override void OnLateUpdate() => Transform.Position = new(60, 0);
    }
}
