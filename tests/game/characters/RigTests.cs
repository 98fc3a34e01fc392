/*
 * Runs the animated food and animal figures through real frames and checks where they stand, how
 * they move, what a touch hits and what their limbs and faces show. A typical test creates a
 * character by its id, starts a movement on its Puppet, lets the host step for a set time and then
 * reads the transform, mesh or texture of a named part. Time passes only through the Host calls,
 * so a value read before a step still belongs to the earlier frame. The pose 0.37 seconds into
 * PERS_PRIG, with the head 160 to 180 units up, serves several tests as a known point in the
 * middle of a jump.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests;

public sealed class RigTests : CharacterTest
{
    /// <summary>
    /// Throws when the object has no Character component, so a figure that was built wrongly fails
    /// here and not at a later assertion.
    /// </summary>
    private static Puppet PuppetOf(SceneObject character) => character.GetComponent<Character>()!.Puppet!;

    [Fact]
    public void Every_drawing_is_a_character_that_stands_where_it_is_put_and_can_be_touched()
    {
        // Guards the loop below, which would pass without checking anything if the lists came back
        // empty.
        Assert.True(Characters.Foods.Length >= 52);
        foreach (var id in Characters.Foods.Concat(Characters.Animals))
        {
            var character = Characters.Create(id)!;
            character.Transform.Position = new(-900, 400);
            Assert.Equal((id, true), (character.Name, character.GetComponent<PolygonCollider2D>()!.Contains(new(-900, 380))));
            // The character stands at y = 400, so the lowest edge of the left leg has to lie 240
            // to 260 units below its position.
            Assert.InRange(Part(character, "LEG_L").GetComponent<Renderer>()!.Bounds.Min.y, 140, 160);
            Assert.Equal(Characters.Template(id)!.Tag, character.Tag);
            // Ids without an entry in the dictionary are skipped here; for them only the tag of
            // the template counts.
            if (JW_OldNameComparer.dict.TryGetValue(id, out var old)) Assert.Equal(old.tag, character.Tag);
        }
        Host.Step(2);
        AssertSilent();
    }

    [Theory]
    [InlineData("EGG")]
    [InlineData("TIGER")]
    public void Every_movement_that_a_graph_can_draw_changes_the_figure_and_ends_at_rest(string id)
    {
        var character = Characters.Create(id)!;
        var puppet = PuppetOf(character);
        var head = Part(character, "GOLOVA");
        // The rest point is measured once and later compared to within 0.01, so the figure must
        // not stir on its own between the movements.
        puppet.lively = false;
        // A point away from the head's origin also shifts when the head merely turns or changes
        // its size, which its position alone would not show.
        var rest = head.LocalToWorld.MultiplyPoint3x4(new(100, 200));
        float Moved() => Vector3.Distance(rest, head.LocalToWorld.MultiplyPoint3x4(new(100, 200)));

        // The names come from the fields by reflection, so a newly added PERS_ field is tested
        // without a change here.
        foreach (var movement in typeof(WJ_RandFoodAnim).GetFields().Select(field => field.Name).Where(name => name.StartsWith("PERS_")))
        {
            Assert.True(puppet.Play(movement), movement);
            // The head must leave its rest by more than 3 units within 60 frames; the name is
            // handed over to tell which movement failed.
            Host.StepUntil(() => Moved() > 3, 60, movement);
            Host.StepSeconds(2.3f);
            Assert.True(Moved() < 0.01f && puppet.ShownMood == Mood.Calm, movement);
        }
        AssertSilent();
    }

    [Fact]
    public void A_finger_touches_a_jumping_character_in_the_air_and_on_the_ground()
    {
        var carrot = Characters.Create("CARROT")!;
        // Measured before the jump, 100 units over the top of the resting collider, so only a
        // collider that rises with the figure can reach it.
        var above = carrot.GetComponent<Collider2D>()!.Bounds.Max.y + 100;
        SceneObject? Touched(float y) => InputMT.Raycast(Camera.WorldToScreen(new(0, y)));

        Host.Step();
        Assert.Null(Touched(above));
        PuppetOf(carrot).Play("PERS_PRIG");
        Host.StepSeconds(0.37f);
        Assert.Same(carrot, Touched(above));
        // The same frame must also answer near the ground, so the touchable area has to cover both
        // places during the jump and not just move up.
        Assert.Same(carrot, Touched(-200));
        Host.StepSeconds(1);
        Assert.Null(Touched(above));
    }

    [Fact]
    public void A_movement_that_is_broken_off_or_copied_leaves_no_pose_and_no_face_behind()
    {
        var carrot = Characters.Create("CARROT")!;
        var puppet = PuppetOf(carrot);
        Mesh? Mouth(SceneObject character) => Part(character, "ROT_1").GetComponent<MeshFilter>()!.SharedMesh;
        var own = Mouth(carrot);
        puppet.Play("PERS_PRIG");
        Host.StepSeconds(0.37f);
        Assert.InRange(Part(carrot, "GOLOVA").At.y, 160, 180);
        // The movement swaps the mesh of the mouth, which is how a face left behind would be
        // noticed further down.
        Assert.NotSame(own, Mouth(carrot));

        // The copy is taken in mid-jump and starts no movement itself, while the original goes
        // straight into another one; both must drop the raised head and the borrowed mouth.
        var copy = EngineObject.Clone(carrot);
        puppet.Play("PERS_MORGANIE");
        Host.StepSeconds(0.2f);
        Assert.All([carrot, copy], character =>
        {
            Assert.InRange(Part(character, "GOLOVA").At.y, -5, 5);
            Assert.Same(own, Mouth(character));
        });
    }

    [Fact]
    public void A_movement_that_begins_anew_halfway_glides_back_to_its_start()
    {
        var carrot = Characters.Create("CARROT")!;
        PuppetOf(carrot).Play("PERS_PRIG");
        Host.StepSeconds(0.37f);
        var before = Part(carrot, "GOLOVA").At.y;
        PuppetOf(carrot).Play("PERS_PRIG");
        Host.Step();
        // One frame after the restart the head may have sunk by 40 units at most. A hard restart
        // would put it near 0 at once, far below the 160 or more it had.
        Assert.InRange(Part(carrot, "GOLOVA").At.y, before - 40, before);
        Host.StepSeconds(0.37f);
        Assert.InRange(Part(carrot, "GOLOVA").At.y, 160, 180);
    }

    [Fact]
    public void A_movement_that_plays_backwards_shows_each_of_its_poses()
    {
        var carrot = Characters.Create("CARROT")!;
        var jump = carrot.GetComponentInChildren<Animation>()!["PERS_PRIG"]!;
        PuppetOf(carrot).Play(jump.Name);
        jump.Speed = -1;
        jump.Time = jump.Length;
        // Played from its end at speed -1, the jump arrives at 0.37 seconds after Length - 0.37
        // seconds, so the pose must equal the one of forward play.
        Host.StepSeconds(jump.Length - 0.37f);
        Assert.InRange(Part(carrot, "GOLOVA").At.y, 160, 180);
    }

    [Fact]
    public void The_limbs_of_a_flat_character_stay_behind_its_body()
    {
        var carrot = Characters.Create("CARROT")!;
        // The depth scale of 0.01 shrinks the distances between the parts too, so their order
        // needs a gap that does not shrink with it.
        carrot.Transform.LocalScale = new(0.3f, 0.3f, 0.01f);
        Host.Step();
        // Cameras see no difference in depth below 0.01.
        Assert.All(["ARM_L", "LEG_R"], limb => Assert.True(Part(carrot, limb).Position.z > Part(carrot, "GOLOVA").Position.z + 0.02f));
    }

    [Fact]
    public void Idle_characters_blink_out_of_step_without_playing_or_making_garbage()
    {
        SceneObject[] foods = [Characters.Create("LEMON")!, Characters.Create("LEMON")!];
        var left = Part(foods[0], "GLAZ_L_CONTROL");
        var right = Part(foods[1], "GLAZ_L_CONTROL");
        // Each wait needs one eye nearly shut while the other is fully open, first one way and
        // then the other. Two lemons that blink together would meet neither.
        Host.StepUntil(() => left.LocalScale.y < 0.7f && right.LocalScale.y == 1);
        Host.StepUntil(() => right.LocalScale.y < 0.7f && left.LocalScale.y == 1);
        Assert.False(foods[0].IsAnimationPlaying(isRecursive: true));
        // The smallest object in each frame would make 7,200 bytes; the services around make a few now and then.
        Assert.InRange(Garbage.Of(() => Host.Step(300)), 0, 3000);
    }

    [Fact]
    public void Limbs_of_a_faded_character_lose_what_its_body_covers()
    {
        var tomato = Characters.Create("TOMATO")!;
        var leg = Part(tomato, "LEG_L").GetComponent<Renderer>()!;
        var values = new MaterialValues();
        int Solid(float alpha)
        {
            tomato.RecursiveSetAlpha(alpha);
            Host.Step();
            leg.GetValues(values);
            // Counts the clearly opaque pixels of the texture that the leg is drawn with: the
            // renderer's own value if it has one, otherwise the texture of the shared material.
            return (values.GetTexture("_MainTex") ?? leg.SharedMaterial!.MainTexture!).GetPixels32().Count(pixel => pixel.a > 128);
        }

        var whole = Solid(1);
        // At half alpha the leg must lose at least 100 pixels but keep half of them; at full alpha
        // the next line expects every pixel back.
        Assert.InRange(Solid(0.5f), whole / 2, whole - 100);
        Assert.Equal(whole, Solid(1));
    }

    [Fact]
    public void Limbs_of_a_copied_shadow_lose_what_its_body_covers()
    {
        var tomato = Characters.Create("TOMATO")!;
        new WJ_CreateShadowObject { obj = tomato, color = Color.Black.WithAlpha(0.5f) }.Enter();
        // Cloned after the shadow was made and before any step, so the cut-out texture has to turn
        // up on the copy's own leg.
        var copy = EngineObject.Clone(tomato);
        Host.Step();
        var leg = copy.GetComponentsInChildren<Picture>().First(picture => picture.Part == "LEG_L");
        var values = new MaterialValues();
        leg.GetComponent<Renderer>()!.GetValues(values);
        Assert.NotNull(values.GetTexture("_MainTex"));
    }

    [Fact]
    public void A_face_follows_the_finger_with_its_features_and_later_turns_to_its_object()
    {
        var head = new SceneObject("Head");
        var mouth = Child(head, "Mouth").Transform;
        var ball = new SceneObject("Ball");
        mouth.LocalPosition = new(0, -40);
        ball.Transform.Position = new(0, 500);
        var face = Child(head, "Face").AddComponent<FaceLooker>();
        face.childTransforms = [mouth];
        face.UseMouseEmulator = false;
        face.axisX = new(2, 0);
        Run(new FaceLookerController { sceneObject = head, lookMode = LookerBase.LookModes.MouseAndObject, targetObject = ball });
        // Takes x and y as the shift from the mouth's resting place at (0, -40), after letting the
        // given seconds pass.
        void Expect(float seconds, float x, float y)
        {
            Host.StepSeconds(seconds);
            Assert.InRange(Vector2.Distance(new(x, y - 40), mouth.LocalPosition), 0, 0.03f);
        }

        Host.Pointer.Press(Camera.WorldToScreen(new(50, 0)));
        Expect(1, 1, 0);
        Host.Pointer.Release();
        // For 1.8 seconds after the release the mouth still points to where the finger was; 1.2
        // seconds later it has turned up to the ball.
        Expect(1.8f, 1, 0);
        Expect(1.2f, 0, 1);
    }

    [Fact]
    public void A_character_goes_on_moving_without_its_face_and_lookers()
    {
        var hidden = Characters.Create("PEAR")!;
        var bare = Characters.Create("PANDA")!;
        Run(new WJ_DestroyFace { sceneObject = hidden, DisactiveFace = true });
        Run(new QY_Looker_control { parentSceneObject = hidden, lookState = QY_Looker_control.Look.Off, residualTimeFSM = 3f });
        Run(new DestroyFace { sceneObject = bare });
        PuppetOf(bare).Play("PERS_SMEH");
        Host.StepSeconds(2);
        Assert.False(Part(hidden, "CHEEK_L_CONTROL").SceneObject.ActiveSelf);
        // A pupil without a Looker yields the default (false, 0), which differs from the expected
        // 3, so a missing component fails as well.
        Assert.Equal((false, 3f), Part(hidden, "PUPIL_L").GetComponent<Looker>() is { } eye ? (eye.Enabled, eye.residualTime) : default);
        Assert.Equal(["FACE", "CHEEK_L_CONTROL", "CHEEK_R_CONTROL", "LEAVES"], ChildNames(Part(bare, "GOLOVA").SceneObject));
        AssertSilent();
    }
}
