/*
 * Checks the parts that play clips, swap textures, pass on clip events and put a controller back.
 * The tests share only the arm object, which xUnit builds anew for each test along with the class.
 * They attach components to it or to its children, step the host so that the components react, and
 * read the result from the renderer, the animation, the message bus or the transform.
 */
using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class AnimEventTests : GameTest
{
    private readonly SceneObject arm;

    public AnimEventTests() => arm = new("Arm");

    [Fact]
    public void Clips_start_after_their_delay_and_repeat()
    {
        var wave = new Clip { Name = "WAVE", Length = 0.5f };
        var nod = new Clip { Name = "NOD", Length = 1.5f };
        var animation = arm.AddComponent<Animation>(a => a.AddClip(wave));
        var hidden = Child(arm, "Hidden", active: false).AddComponent<Animation>(a => a.AddClip(nod));
        // The first item holds another Clip object of the same name, so the running animation has
        // to be found by name. The second must be found on an inactive child, and the empty third
        // must do no harm.
        var manager = new SceneObject("Manager").AddComponent<AnimClipsPlayManager>(m => m.animClipItems =
        [
            new() { clip = new Clip { Name = "WAVE", Length = 0.5f }, frameStart = 30, repeat = 3, speed = -1 },
            new() { clip = nod, frameStart = 60 },
            new(),
        ]);
        Assert.Same(hidden, manager.animClipItems[1].animation);
        // The longest item decides: 60 frames count as 1 second, plus 1.5 for NOD, makes 2.5,
        // while WAVE ends at 0.5 + 3 * 0.5 = 2. A speed scale of -2 counts by its size and halves
        // this to 1.25.
        Assert.Equal(2.5f, manager.GetTotalAnimationLength());
        manager.useScaleSpeed = true;
        manager.scaleSpeed = -2;
        Assert.Equal(1.25f, manager.GetTotalAnimationLength());
        manager.useScaleSpeed = false;

        var plays = 0;
        var played = false;
        for (var frame = 0; frame < 240; frame++)
        {
            Host.Step();
            if (frame == 28)
                Assert.Equal(0, plays);
            // At speed -1 the clip runs from its end, so a time above 0.49 of 0.5 marks a fresh
            // pass. This counts repeats that follow each other without a frame at rest.
            if (animation.IsPlaying && (!played || animation["WAVE"]!.Time > 0.49f))
                plays++;
            played = animation.IsPlaying;
        }
        Assert.Equal((3, 3), (plays, manager.animClipItems[0].playCounter));
        Assert.False(played);
    }

    [Fact]
    public void A_texture_follows_the_index_and_gives_way_to_the_renderers_own()
    {
        var own = new Texture(1, 1, "own");
        var a = new Texture(1, 1, "a");
        var b = new Texture(1, 1, "b");
        var renderer = arm.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = new Material("KelvoUber/RGBA/TC/Blend: Alpha") { MainTexture = own };
        // Off is the renderer's own state here, so giving way to it shows nothing, although the
        // material has a texture.
        renderer.Enabled = false;
        var textures = arm.AddComponent<KvAnimReplaceTextures>(t =>
        {
            t.textures = [a, b];
            // The fraction is cut off, not rounded: 1.7 means index 1, where rounding would give 2
            // and run past the two textures. In the same way 0.9 below shows the first one.
            t.activeTextureIndex = 1.7f;
        });
        string Shown() => renderer.Enabled ? renderer.Material!.MainTexture!.Name : "nothing";

        Host.Step();
        Assert.Equal("b", Shown());
        foreach (var (index, shown) in new[] { (0.9f, "a"), (2, "nothing"), (0, "a"), (-1, "nothing"), (1, "b") })
        {
            textures.activeTextureIndex = index;
            Host.Step();
            Assert.Equal(shown, Shown());
        }
        // Passes only if the material holds b at this point, which proves that the later return to
        // the own texture is a real change.
        Assert.Equal(own, renderer.Material!.MainTexture == b ? own : null);

        // Disabling must restore both the renderer's off state and its texture, and enabling must
        // apply the index again; both happen without a step.
        textures.Enabled = false;
        Assert.Equal("nothing", Shown());
        Assert.Equal(own, renderer.Material.MainTexture);
        textures.Enabled = true;
        Assert.Equal("b", Shown());
    }

    [Fact]
    public void A_copy_made_while_another_texture_shows_finds_its_own_again()
    {
        var renderer = arm.AddComponent<MeshRenderer>();
        var own = new Texture(1, 1, "open eyes");
        renderer.SharedMaterial = new Material("KelvoUber/RGBA/TC/Blend: Alpha") { MainTexture = own };
        var blink = arm.AddComponent<KvAnimReplaceTextures>(t => t.textures = [new(1, 1, "closed eyes")]);
        blink.activeTextureIndex = 0;
        Host.Step();

        // The material holds the closed eyes at this moment, so a copy that took its own texture
        // from there would never find the open eyes again. The copy has to take over what the
        // source remembered.
        var copy = EngineObject.Clone(blink);
        Host.Step();
        string Shown() => copy.GetComponent<Renderer>()!.Material!.MainTexture!.Name;
        Assert.Equal("closed eyes", Shown());
        // The code that has made the texture for the first object does this when that object goes.
        EngineObject.DestroyIfUnused(own);
        Host.Step();
        copy.activeTextureIndex = -1;
        Host.Step();
        Assert.Equal("open eyes", Shown());
    }

    [Fact]
    public void Events_of_a_clip_reach_the_named_part_through_the_bus()
    {
        var hand = Child(Child(arm, "Sleeve"), "Hand");
        var other = Child(arm, "Other");
        var clip = new Clip
        {
            Name = "GO",
            Length = 1,
            Events =
            {
                new(0, "ReplaceTexture", "Hand", Int: 1), new(0, "ReplaceTexture", "Nobody", Int: 1),
                new(0.1f, "TransparentEffect", "Hand", 5, 0.5f)
            },
        };
        arm.AddComponent<KvAnimEventDecorator>().isTrace = true;
        var parts = new[] { hand, other }.Select(part =>
        {
            part.AddComponent<MeshRenderer>().SharedMaterial = new Material("KelvoUber/RGBA/TC/Blend: Alpha");
            return part.AddComponent<KvAnimReplaceTextures>(t => t.textures = [new(1, 1), new(1, 1)]);
        }).ToArray();
        ClipEvent? faded = null;
        // The bus name is the event's function name with AE_ in front. Subscribing comes before
        // the animation is added, so that no event can be missed.
        Messenger.Subscribe<ClipEvent>("AE_TransparentEffect", e => faded = e);

        arm.AddComponent<Animation>(a => a.Clip = clip);
        Host.StepSeconds(0.2f);
        Assert.Equal([1f, -1f], parts.Select(part => part.activeTextureIndex));
        Assert.Equal(("Hand", 5, 0.5f), (faded!.Text, faded.Int, faded.Float));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_controller_returns_to_where_its_text_says()
    {
        // German writes decimals with a comma, which also separates the numbers in this text. The
        // 1.5 below shows that the format does not follow the culture.
        CultureInfo.CurrentCulture = new("de-DE");
        var at = arm.Transform;
        at.LocalPosition = new(0, 1.5f, -2);
        at.LocalRotation = Quaternion.Euler(0, 0, 90);
        at.LocalScale = new(2, 3, 1);
        var text = ControllerReseter.MakeParameters(at, true, true, true);
        // The rotation is written as a quaternion: for 90 degrees around z its z part is the sine
        // of 45 degrees, about 0.707.
        Assert.StartsWith("Arm:p=0,1.5,-2;r=0,0,0.70", text);
        at.LocalPosition = default;
        at.LocalRotation = Quaternion.Identity;
        at.LocalScale = Vector3.One;
        ControllerReseter.ResetController(text, at);
        Assert.Equal((new Vector3(0, 1.5f, -2), new Vector3(2, 3, 1)), (at.LocalPosition, at.LocalScale));
        Assert.Equal(90, at.LocalEulerAngles.z, 0.01f);

        // The component sits on a child, yet the text addresses its parent by name. Spaces, the
        // unknown key and the entry without a value are skipped, and the scale stays because no s
        // is given. The Leg text names another object and changes nothing.
        Child(arm, "Reseter").AddComponent<ControllerReseter>().ResetController("Arm: p = 1, 2, 3 ;x=1;nothing");
        ControllerReseter.ResetController("Leg:p=9,9,9", at);
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2, 3, 1)), (at.LocalPosition, at.LocalScale));
        // Two numbers are too few for a scale. The position before it in the text must not be
        // applied either, so the whole text is read before the transform changes.
        Assert.ThrowsAny<Exception>(() => ControllerReseter.ResetController("Arm:p=7,7,7;s=1,2", at));
        Assert.Equal(new Vector3(1, 2, 3), at.LocalPosition);

        ClipEvent[] events =
        [
            new(1, "ResetController", "Arm:late"), new(0, "Other", "Arm:"), new(0, "ResetController", "Armada:"),
            new(0, "ResetController", "Arm:now")
        ];
        // The earliest match wins, not the first in the list: the event at 1 loses to the one at
        // 0. The colon belongs to the match, so Armada does not pass for Arm.
        Assert.Same(events[3], ControllerReseter.FindResetEvent(events, at));
    }
}
