/*
 * Checks the glow, shadow, fade, recording and shader helpers, mostly through the state they leave
 * in objects. The constructor makes a new camera for each test, with one unit to a pixel, and
 * Square, Glow and Plane build the scenes. The effects work during a frame, so a test sets its
 * scene up first, calls Host.Step and then looks. Shadow drawing moves things for a moment and
 * puts them back; Witness, placed on the object of a plane, records how they are in between.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Effects;

public sealed class EffectTests : GameTest
{
    private readonly Camera camera;

    public EffectTests() : base(1920, 1080) => (camera = AddCamera()).Size = 540;

    /// <summary>
    /// The position is set after the parent and so is a place in the world. Each square gets a
    /// material of its own, so that fading one cannot change another.
    /// </summary>
    internal static SceneObject Square(float width, float height, Vector3 at = default, SceneObject? parent = null)
    {
        var square = parent ? Child(parent, "Square") : new("Square");
        square.Transform.Position = at;
        square.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(width, height);
        square.AddComponent<MeshRenderer>().SharedMaterial = new("Unlit/TintedTextureShader");
        return square;
    }

    internal static Glow2DObject Glow() => new SceneObject("Glow").AddComponent<Glow2DObject>(glow =>
    {
        glow.sizeMode = Glow2DObject.SizeMode.FitChildren;
        glow.BlurShader = Shader.Find("blur");
        glow.AccumShader = Shader.Find("accumulate");
    });

    /// <summary>
    /// Makes a plane at depth z and lets the caster throw its shadow on it, moved by distance;
    /// another caster can join the same plane through Cast.
    /// </summary>
    internal static Shadow2DPlane Plane(float z, SceneObject caster, float distance)
    {
        var plane = new SceneObject("Plane").AddComponent<Shadow2DPlane>();
        plane.Transform.Position = new(0, 0, z);
        Cast(caster, plane, distance);
        return plane;
    }

    private static void Cast(SceneObject caster, Shadow2DPlane plane, float distance) => caster.AddComponent<Shadow2DCaster>(made =>
    {
        made.ShadowPlane = plane;
        made.DistanceToPlane = distance;
    });

    [Fact]
    public void A_glow_fits_its_children_and_leaves_them_as_they_were()
    {
        var glow = Glow();
        glow.PixelsPerUnit = 100;
        var child = Square(2, 1, new(0, 0, 30), glow.SceneObject);
        Square(50, 50, parent: glow.SceneObject).SetActive(false);
        Host.Step(2);
        var shown = glow.GetComponent<Renderer>()!;
        // The glow adds 0.4 on each side of the 2 by 1 child, which gives 2.8 by 1.8, and the
        // texture has half of those 280 by 180 pixels. The inactive square of 50 must not count.
        Assert.Equal(new Vector2(140, 90), shown.SharedMaterial!.MainTexture!.Size);
        Assert.Equal(new Vector3(2.8f, 1.8f, 0), shown.Bounds.Size);
        Assert.Equal(30, child.Transform.Position.z);
        AssertSilent();
    }

    [Fact]
    public void The_glow_of_a_turned_card_lies_on_the_card()
    {
        var glow = Glow();
        glow.sizeMode = Glow2DObject.SizeMode.Static;
        glow.staticRect = new(0, 0, 100, 60);
        var card = Square(40, 20, new(50, 30), glow.SceneObject);
        // The card stands at the centre of staticRect, (50, 30), so the turn must take both
        // centres to the same x, 50 * cos 60 = 25.
        glow.Transform.Rotation = Quaternion.Euler(0, 60, 0);
        Host.Step();
        var shown = glow.GetComponent<Renderer>()!;
        Assert.Equal(0, Vector3.Distance(card.Transform.Position, shown.Bounds.center), 0.01f);
    }

    [Fact]
    public void A_glow_can_be_switched_off_and_on()
    {
        var glow = Glow();
        Square(200, 100, parent: glow.SceneObject);
        Host.Step(2);
        Assert.True(Glows());
        glow.Enabled = false;
        Host.Step(2);
        Assert.False(Glows());
        glow.Enabled = true;
        Host.Step();
        Assert.True(Glows());

        bool Glows() => glow.GetComponent<MeshFilter>()!.SharedMesh != null;
    }

    [Fact]
    public void A_glow_that_was_faded_with_its_children_still_has_its_own_colour()
    {
        var glow = Glow();
        Square(200, 100, parent: glow.SceneObject);
        Host.Step();
        Fading.SetAlpha(glow.SceneObject, 0.5f);
        glow.GlowColor = Color.Red;
        Host.Step();
        // Pure red has an alpha of 1, so the 0.5 of the fade must not stay in the glow's own
        // colour.
        Assert.Equal(Color.Red, glow.GetComponent<Renderer>()!.SharedMaterial!.Color);
    }

    /// <summary>
    /// 0.5 acts as a share of the screen, so 1920 becomes 960; 512 acts as a width in pixels, with
    /// the height 512 * 1080 / 1920 = 288. Without Fullscreen the texture follows the caster, here
    /// one pixel larger each way.
    /// </summary>
    [Theory]
    [InlineData(true, 0.5f, 960, 540)]
    [InlineData(true, 512, 512, 288)]
    [InlineData(false, 1, 300, 100)]
    public void A_shadow_texture_keeps_its_budget(bool fullscreen, float resolution, int width, int height)
    {
        var plane = Plane(100, Square(299, 99), 2);
        plane.Fullscreen = fullscreen;
        plane.MaxResolution = resolution;
        Host.Step(2);
        Assert.Equal(new Vector2(width, height), plane.cam.TargetTexture!.Size);
    }

    [Fact]
    public void A_light_enlarges_the_shadow_on_a_plane_at_any_depth()
    {
        var square = Square(10, 10, new(8, 0, 0));
        Plane(100, square, 2);
        var manager = Shadow2DManager.Instance!;
        var caster = square.GetComponent<Shadow2DCaster>()!;
        (manager.LightObject = new SceneObject("Light").Transform).Position = new(0, 0, 90);
        caster.ToShadow(100, 1, manager);
        // The light is 10 from the plane and the caster 2, so the factor is 10 / (10 - 2) = 1.25
        // and x = 8 becomes 10. The thing is flattened and put 0.005 behind the plane.
        Assert.Equal((new Vector3(10, 0, 100.005f), new Vector3(1.25f, 1.25f, 0)),
            (square.Transform.Position, square.Transform.LocalScale));
        caster.FromShadow(reset: true);
        Assert.Equal((new Vector3(8, 0, 0), Vector3.One), (square.Transform.Position, square.Transform.LocalScale));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_thing_in_a_basket_keeps_its_own_shadow(bool asFilter)
    {
        var apple = Square(10, 10, new(50, 0));
        var basket = Square(100, 50);
        var plane = Plane(100, apple, 2);
        Cast(basket, plane, 7);
        Shadow2DManager.Instance!.AsFilter = asFilter;
        Host.Step();
        apple.Transform.SetParent(basket.Transform);
        var witness = plane.SceneObject.AddComponent<Witness>(made => made.seen = apple);
        Host.Step(2);
        // Only the apple's own distance of 2 may move it; with the basket's 7 added through the
        // parent it would be at 59.
        Assert.Equal(new Vector2(52, 2), witness.place);
        Assert.Equal(new Vector3(50, 0), apple.Transform.Position);
    }

    [Fact]
    public void A_light_enlarges_a_thing_in_a_basket_only_by_its_own_height()
    {
        var basket = Square(100, 50);
        var apple = Square(10, 10, parent: basket);
        var plane = Plane(100, apple, 20);
        Cast(basket, plane, 50);
        Shadow2DManager.Instance!.LightObject = new SceneObject("Light").Transform;
        var witness = plane.SceneObject.AddComponent<Witness>(made => made.seen = apple);
        Host.Step(2);
        // A height of 20 under a light 100 away gives 100 / (100 - 20) = 1.25; the basket's factor
        // of 2 must not multiply this to 25.
        Assert.Equal(12.5f, witness.width, 0.001f);
    }

    [Fact]
    public void A_thing_on_a_card_is_as_faint_in_the_shadow_of_the_card_as_the_card_itself()
    {
        var card = Square(100, 100, new(0, 0, 50));
        var sun = Square(20, 20, parent: card);
        var floor = Plane(100, card, 2);
        Plane(40, sun, 1);
        Shadow2DManager.Instance!.ShadowFading = 1;
        // The sun also has a caster for the plane at 40, so the witness sits on the floor to read
        // the value used in the card's shadow.
        var witness = floor.SceneObject.AddComponent<Witness>(made => made.seen = sun);
        Host.Step(2);
        Assert.Equal(0.75f, witness.fade);
    }

    [Fact]
    public void A_thing_can_carry_the_plane_of_its_own_shadow()
    {
        var hero = Square(59, 39, new(20, 10));
        var plane = Plane(100, hero, 50);
        // As a child the plane follows its caster, so moving the hero for the shadow could take
        // the plane and its camera along. Several steps would let such a drift show.
        plane.Transform.SetParent(hero.Transform);
        var witness = plane.SceneObject.AddComponent<Witness>(made => made.seen = hero);
        Host.Step(3);
        Assert.True(witness.inView);
        Assert.Equal(new Vector2(60, 40), plane.cam.TargetTexture!.Size);
    }

    /// <summary>
    /// Under a scale of 0 no local position can hold the plane's place in the world, and a turn of
    /// 60 degrees swings the plane, 300 beside the card, by about 260 in depth. Once the card is
    /// back, the depth must be 90 again.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 60)]
    public void A_shadow_plane_keeps_its_place_in_front_of_a_card_that_pops_up_or_turns_over(float scale, float angle)
    {
        var card = Square(200, 200, new(300, 0, 100));
        var plane = Plane(90, Square(20, 20, new(300, 0, 50)), 2);
        plane.Transform.SetParent(card.Transform);
        card.Transform.LocalScale = Vector3.One * scale;
        card.Transform.LocalEulerAngles = new(0, angle, 0);
        Host.Step(2);
        card.Transform.LocalScale = Vector3.One;
        card.Transform.LocalEulerAngles = Vector3.Zero;
        Host.Step();
        Assert.Equal(90, plane.Transform.Position.z, 0.001f);
    }

    [Fact]
    public void Filter_mode_draws_in_slices_and_gives_the_main_camera_back()
    {
        var near = Plane(100, Square(10, 10), 2);
        var far = Plane(200, Square(10, 10), 2);
        Shadow2DManager.Instance!.AsFilter = true;
        Host.Step(2);
        // The main camera stands at z -1000, so the planes are 1100 and 1200 away. The slices run
        // from back to front and are cut 0.005 before each plane, with that plane's own camera in
        // between.
        Assert.Equal([(1199.995f, 10000), (0, 0.01f), (1099.995f, 1199.995f), (0, 0.01f), (0.3f, 1099.995f)],
            Camera.All.Select(c => (c.Near, c.Far)));
        Assert.Equal([far.cam, near.cam], Camera.All.Where(c => c.Near == 0));
        EngineObject.Destroy(Shadow2DManager.Instance.SceneObject);
        Host.Step(2);
        Assert.Equal((10000, ClearMode.Color), (Assert.Single(Camera.All).Far, camera.Clear));
    }

    [Fact]
    public void A_hundred_glows_and_shadows_leave_nothing_behind()
    {
        var square = Square(10, 10);
        List<EngineObject> made = [];
        for (var i = 0; i < 100; i++)
        {
            var glow = Glow();
            var plane = Plane(100, square, 2);
            Host.Step(2);
            foreach (var home in (SceneObject[])[glow.SceneObject, plane.SceneObject])
            {
                var own = home.GetComponentInChildren<Camera>()!;
                var material = home.GetComponent<Renderer>()!.SharedMaterial!;
                // Textures, materials and meshes are not parts of the object that uses them, so
                // they are listed here to see that they go with it.
                made.AddRange([own, own.TargetTexture!, material, home.GetComponent<MeshFilter>()!.SharedMesh!]);
                EngineObject.Destroy(home);
            }
            EngineObject.Destroy(square.GetComponent<Shadow2DCaster>());
            Host.Step(2);
        }
        Assert.DoesNotContain(made, thing => thing.Alive);
        Assert.Empty(Shadow2DManager.Instance!.Planes);
        Assert.All(Shadow2DManager.Instance.PlaneSlices, slice => Assert.Null(slice.plane));
    }

    [Fact]
    public void A_fade_also_reaches_the_parts_of_an_object_that_is_hidden_halfway()
    {
        var day = Square(1, 1);
        var sun = Square(1, 1);
        sun.Transform.SetParent(day.Transform);
        // The effect sits on Sky, so hiding day does not switch it off, and the fade must still
        // reach the hidden child.
        new SceneObject("Sky").AddComponent<VnTransparentEffect>(made => made.targetEffect = day).OnTransparent(0, 30);
        Host.Step(11);
        day.SetActive(false);
        Host.Step(30);
        Assert.Equal(0, sun.GetComponent<Renderer>()!.SharedMaterial!.Color.a);
    }

    [Fact]
    public void A_fade_runs_by_frames_with_its_inverse_and_drops_a_second_request()
    {
        var day = Square(1, 1);
        var night = Square(1, 1);
        var fade = day.AddComponent<VnTransparentEffect>(made =>
        {
            made.targetInvertedEffect = night;
            made.autoZ = true;
        });
        fade.OnTransparent(new ClipEvent(0, "", "Square", 30, 0));
        Host.Step(11);
        var late = Square(1, 1);
        late.Transform.SetParent(day.Transform);
        // This asks for full alpha at once while the first fade runs; the 0.6 below shows that it
        // is dropped.
        fade.OnTransparent(1, 0);
        Assert.Equal(0.6f, Alpha(day), 0.01f);
        Assert.Equal(0.4f, Alpha(night), 0.01f);
        // During the fade autoZ holds the object half a unit before the camera at -1000, and
        // afterwards it returns to 0.
        Assert.Equal(-999.5f, day.Transform.Position.z);
        Host.Step(17);
        Assert.Equal((0, 0, 0), (Alpha(day), Alpha(late), day.Transform.Position.z));

        static float Alpha(SceneObject o) => o.GetComponent<Renderer>()!.SharedMaterial!.Color.a;
    }

    [Fact]
    public void A_clip_fades_an_object_without_its_shared_material()
    {
        var sun = Square(1, 1);
        sun.AddComponent<AlphaController>();
        var animation = sun.AddComponent<Animation>();
        animation.AddClip(new Clip().Track("self", "AlphaController.alpha", Curve.Linear(0, 1, 1, 0)), "SET");
        animation.Play("SET");
        Host.Step(30);
        var renderer = sun.GetComponent<Renderer>()!;
        var values = new MaterialValues();
        renderer.GetValues(values);
        // After half a second the curve is at 0.5. The value goes to this renderer alone, so the
        // shared material keeps its 1.
        Assert.Equal((0.5f, 1), (values.GetColor("_Color").a, renderer.SharedMaterial!.Color.a));
    }

    [Fact]
    public void The_flash_fades_and_leaves_the_camera_to_others()
    {
        var flash = camera.SceneObject.AddComponent<Screenshotter>();
        Host.Step();
        // Far changes after the flash has already run for a frame, so putting back a camera state
        // remembered from then would show.
        camera.Far = 5000;
        flash.GrabFrame("");
        Host.Step(2);
        Assert.Equal(1, flash.Strength);
        Host.Step(5);
        Assert.Equal(1 - 0.1f / 0.15f, flash.Strength, 0.01f);
        Assert.Equal(5000, camera.Far);
    }

    [Fact]
    public void Every_fourth_frame_becomes_a_picture_and_time_runs_again_afterwards()
    {
        camera.Size = 9;
        var recorder = camera.SceneObject.AddComponent<AnimToPictures>(made => made.speed = 0.5f);
        // Five steps hold one full group of four and the start of the next, hence two pictures.
        Host.Step(5);
        recorder.Enabled = false;
        var files = Directory.GetFiles(Path.Combine(Folders.Persistent, "stickers/anim_pers1")).Order().ToArray();
        Assert.Equal(["pers_000.png", "pers_001.png"], files.Select(Path.GetFileName));
        Assert.Equal((9, 1), (Texture.Decode(File.ReadAllBytes(files[0]))!.Height, Time.Scale));
    }

    [Fact]
    public void A_material_moves_between_variants_and_keeps_its_other_switches()
    {
        var material = new Material("KelvoUber/RGBA/TV/Blend: Alpha");
        UberShader.UseConstantColor(material, true);
        UberShader.Set(material, "Color: HSV", alpha: true, color: false, vertex: false);
        UberShader.Set(material, "Nonsense");
        // Passing false removes neither the V nor the C that UseConstantColor added, and the
        // unknown name changes nothing.
        Assert.Equal("KelvoUber/RGBA/TVC/Color: HSV", material.Shader.Name);
        Assert.Equal(["Blend: Alpha", "Color: HSV", "Color: Silhouette Alpha", "Compose: Outline"], UberShader.Names);
        Assert.Equal(new(null, true, false, false), (UberShader.Info)"KelvoUber/RGB+A/X/Sprite");
        Assert.All(Enum.GetValues<GrayscaleMode>(), m =>
            Assert.Equal(m, UberShader.Vector4ToGrayscaleMode(UberShader.GrayscaleModeToVector4(m))));
    }

    [Fact]
    public void A_point_light_does_not_outlive_its_object()
    {
        var lamp = new SceneObject("Lamp", typeof(Light), typeof(KelvoUberLight));
        lamp.GetComponent<Light>()!.Range = 5;
        lamp.Transform.Position = new(1, 2, 3);
        Host.Step();
        // The last part is one over the squared range: 1 / 25 = 0.04.
        Assert.Equal((new Vector4(1, 2, 3, 0.04f), Vector4.One), (Global("_LightPosSize"), Global("_LightColor")));
        // Shader globals belong to no object, so the colour has to be cleared when the lamp goes.
        EngineObject.Destroy(lamp);
        Host.Step();
        Assert.Equal(default, Global("_LightColor"));

        static Vector4 Global(string name) => Shader.Globals.GetVector(Shader.PropertyId(name));
    }

    [Fact]
    public void A_description_gives_ranges_toggles_and_options()
    {
        Author("resources/ShaderInfos/hue.data.yaml", """
            type: ShaderInfo
            shader_name: hue
            prop_infos:
              - { name: _H, value: "2", meta: "0,1", context: Range }
              - { name: _S, value: "0.0005", context: Toggle }
              - { name: _V, value: "1.9", meta: "Add,Multiply", context: KeywordEnum }
              - { name: _Color, value: "1,0.5", context: Color }
            """);
        var material = new Material("hue");
        var info = ShaderInfo.Find("hue")!;
        ((ShaderInfo.FloatProperty)info["_H"]!).Set(material, 5);
        material.SetBool("_S", true);
        material.SetEnumName("_V", "Add");
        ((ShaderInfo.EnumProperty)info["_V"]!).Reset(material);
        // 5 is clamped to the top of the range. Reset returns to the described 1.9, which is cut
        // to option 1, Multiply, and a range is no enum and gives -1.
        Assert.Equal((1, "Multiply", -1), (material.GetFloat("_H"), material.GetEnumName("_V"), material.GetEnum("_H")));
        Assert.Equal(["_S_ON", "_V_MULTIPLY"], material.Keywords.Order());
        // The text names only red and green; blue becomes 0 and alpha 1.
        Assert.Equal(new Color(1, 0.5f, 0, 1), ((ShaderInfo.ColorProperty)info["_Color"]!).value);
    }

    /// <summary>Remembers how a thing is when the camera of this object is about to draw.</summary>
    private sealed class Witness : Script
    {
        public SceneObject seen = null!;
        public Vector2 place;
        public float width, fade;
        public bool inView;

        /// <summary>
        /// Things are moved only while the camera draws, so after Host.Step their old places are
        /// back and this hook is the moment to read them. The fade is taken from the renderer's own
        /// values, not from its material. A later draw overwrites an earlier one.
        /// </summary>
        protected override void OnBeforeCull(Camera camera)
        {
            var renderer = seen.GetComponent<Renderer>()!;
            var values = new MaterialValues();
            renderer.GetValues(values);
            place = seen.Transform.Position;
            width = renderer.Bounds.Size.x;
            fade = values.GetFloat(Shader.PropertyId("_Shadow2D_Fade"));
            inView = camera.Sees(renderer.Bounds);
        }
    }
}
