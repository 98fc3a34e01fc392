/*
 * Checks the actions that recolour, outline, shadow or swap the materials of a tree of objects. A
 * test either runs an action from its text form in a state machine on Root, where $ names bind its
 * fields to variables, or creates the action and calls Enter itself. Results are mostly read from
 * Shown, whose order is Root, Arm, Hand, Leg, so lists of expected values follow that order and
 * parts added by a test come last. Steps of the host in between give time to effects that are not
 * finished when the action has been entered.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Look;

public sealed class MaterialActionTests : LookTest
{
    [Fact]
    public void Shader_name_and_channels_are_written_back()
    {
        // Both fields are bound to variables, so the corrected values can be read from the
        // machine: RGBA in the name comes back as RGB+A and 1.5 is limited to 1. B is left out and
        // counts as 0 in the colour.
        var machine = Run("JD3_WJ_SetShaderAndColor: { shaderName: $name, R: $r, G: 0.5, A: 1 }",
            "name: \"KelvoUber/RGBA/TC/Color: HSV\", r: 1.5");
        Assert.Equal(("KelvoUber/RGB+A/TC/Color: HSV", 1f), (machine.Get<string>("name"), machine.Get<float>("r")));
        Assert.All(Shown, m => Assert.Equal(("KelvoUber/RGB+A/TC/Color: HSV", new Color(1, 0.5f, 0)), (m.Shader.Name, m.Color)));
    }

    /// <summary>
    /// The shared material starts as opaque red, and alpha must stay 1 in every row. A fade without
    /// ToColor ends in the red that the part had; one without FromColor starts from white, and 9999
    /// keeps it practically there during the two steps.
    /// </summary>
    [Theory]
    [InlineData("Tint: { shaderName: \"KelvoUber/RGB+A/TC/Color: HSV\" }", "(1, 0, 0, 1)")]
    [InlineData("Tint: { R: 0, G: 0, B: 1 }", "(0, 0, 1, 1)")]
    [InlineData("DarkenBehind: { R: 0, G: 0, B: 1 }", "(0, 0, 1, 1)")]
    [InlineData("MakeShadow: {}", "(0, 0, 0, 1)")]
    [InlineData("FadeLetterColour: {}", "(1, 0, 0, 1)")]
    [InlineData("FadeColour: { isRecursive: true, FromColor: \"#0000ff\" }", "(1, 0, 0, 1)")]
    [InlineData("FadeColour: { isRecursive: true, ToColor: \"#0000ff\", time: 9999 }", "(1, 1, 1, 1)")]
    public void A_colour_that_is_left_out_makes_nothing_invisible(string action, string expected)
    {
        Run(action);
        Host.Step(2);
        Assert.Equal(expected, $"{Shown[^1].Color}");
    }

    [Fact]
    public void An_outline_without_a_look_of_its_own_is_a_thin_black_line()
    {
        Run("DrawOutline: {}");
        Assert.Equal((Color.Black, 2f), (Shown[0].GetColor("_OutlineColor"), Shown[0].GetFloat("_OutlineSize")));
    }

    [Fact]
    public void Only_tagged_parts_change_their_hue_and_the_list_is_kept()
    {
        Host.Find("Hand").Tag = "Paint";
        // The first visit fills the list while only Hand has the tag.
        var machine = Run("QX_SetMeshColor: { tag: Paint, meshType: BOTH, H: $h, oneFillArray: true, " +
            "shader: \"KelvoUber/RGBA/TC/Color: HSV\" }", "h: 0.25");
        // Leg is tagged after the list was filled, so the second visit must pass it over. The
        // changed h proves that this visit really took place: Hand ends with 0.5 and not 0.25.
        Host.Find("Leg").Tag = "Paint";
        machine.Set("h", 0.5f);
        machine.RaiseEvent("AGAIN");
        Assert.Equal([0, 0, 0.5f, 0], Shown.Select(m => m.GetFloat("_H")));
    }

    [Theory]
    [InlineData("QX_SetMeshColor: { sceneObject: Arm, meshType: BOTH, H: 0.5 }", "_H")]
    [InlineData("QX_PUS_HSVFromArray: { sceneObject: Arm, H: 0.5 }", "_H")]
    [InlineData("Omnix_SetFanfareColor: { sceneObject: Arm, Hparameter: [0.5] }", "_H")]
    [InlineData("QX_SetColor: { sceneObject: Arm, changeColorType: ALL_CHILD, alpha: 0.5 }", "_Alpha")]
    public void A_thing_and_its_parts_take_their_look_before_they_are_shown(string action, string property)
    {
        Shared.Name = "Linear";
        Shared.Shader = Shaders.Hue;
        var arm = Host.Find("Arm");
        // The action has to reach renderers in a hidden subtree. Arm is shown again before the
        // reading, because Shown asks for renderers without includeInactive. The slice 1..3 holds
        // Arm and Hand, so a child must change along with its parent.
        arm.SetActive(false);
        Run(action);
        arm.SetActive(true);
        Assert.Equal([0.5f, 0.5f], Shown[1..3].Select(m => m.GetFloat(property)));
    }

    [Fact]
    public void Tagged_captions_and_rounded_rectangles_take_a_colour_too()
    {
        var card = Child(Root, "Card").AddComponent<RoundRectMesh>();
        var word = Child(Root, "Word").AddComponent<RichText>();
        card.SceneObject.Tag = word.SceneObject.Tag = "Paint";
        // Root has no tag and keeps its red. The rectangle takes the colour in its own field, the
        // caption in its font material.
        Run("ColourTaggedParts: { tag: Paint, meshType: BOTH, typeToChnageColor: COLOR, color: \"#0000ff\" }");
        Assert.Equal((Color.Red, Color.Blue, Color.Blue), (Shown[0].Color, card.color, word.FontMaterial.Color));
    }

    [Fact]
    public void A_list_of_parts_is_not_kept_from_a_visit_without_an_object()
    {
        // The variable part holds no object on the first visit, so nothing is found. If that empty
        // result were kept because of oneFillArray, the second visit would not colour Leg.
        var machine = Run("QX_SetMeshColor: { sceneObject: $part, meshType: BOTH, H: 0.5, oneFillArray: true, " +
            "shader: \"KelvoUber/RGBA/TC/Color: HSV\" }", "part: { kind: object }");
        machine.Set("part", Host.Find("Leg"));
        machine.RaiseEvent("AGAIN");
        Assert.Equal([0, 0, 0, 0.5f], Shown.Select(m => m.GetFloat("_H")));
    }

    /// <summary>
    /// The rows leave their braces open because the test appends the arguments they share. In the
    /// last row sourceName keeps the name Root instead of SHADOW, and the requested RGB+A shader
    /// arrives as RGBA.
    /// </summary>
    [Theory]
    [InlineData("WJ_CreateShadowObject: {", "KelvoUber/RGB+A/TC/Color: Silhouette Alpha", "SHADOW")]
    [InlineData("JD2_WJ_CreateShadowObject: {", "KelvoUber/RGBA/TC/Color: Silhouette Alpha", "SHADOW")]
    [InlineData("JD1_WJ_CreateShadowObject: {", "KelvoUber/RGBA/TC/Color: Silhouette Alpha", "SHADOW")]
    [InlineData("JD3_WJ_CreateShadowObject: {", "SVG/Color", "SHADOW")]
    [InlineData("JD1_WJ_CreateShadowObject: { sourceName: true, OptionallyShader: \"KelvoUber/RGB+A/TC/Color: HSV\",",
        "KelvoUber/RGBA/TC/Color: HSV", "Root")]
    public void A_shadow_loses_named_parts_and_keeps_the_shape(string action, string shader, string name)
    {
        var picture = Shared.MainTexture = new Texture(4, 4);
        // Now there are two Arms, each with a Hand, and the list names Arm twice. Tail matches
        // nothing and must do no harm. Root and Leg remain, which gives the 2 renderers expected
        // after the step that lets the removal take effect.
        EngineObject.Clone(Host.Find("Arm"), Root).Name = "Arm";
        Run(action + " color: \"#0000ff\", namesForDestroy: [Arm, Arm, Tail] }");
        Host.Step();
        Assert.Equal((name, 2), (Root.Name, Shown.Length));
        Assert.All(Shown, m => Assert.Equal((shader, Color.Blue, picture), (m.Shader.Name, m.Color, m.MainTexture)));
    }

    [Fact]
    public void The_shadow_of_a_caption_is_its_letters_in_one_colour()
    {
        var word = Child(Root, "Word").AddComponent<RichText>();
        word.Color = Color.Green;
        word.FontMaterial.SetKeyword("OUTLINE_ON", true);
        // The green of the letters has to give way to white, with the shadow colour in the font
        // material alone, and the outline must be switched off or it would bring a second colour.
        Run("WJ_CreateShadowObject: { color: \"#0000ff\" }");
        var look = word.FontMaterial;
        Assert.Equal((Color.White, Color.Blue, false), (word.Color, look.Color, look.IsKeywordEnabled("OUTLINE_ON")));
    }

    [Fact]
    public void An_outline_leaves_particles_alone()
    {
        var look = Child(Root, "Steam").AddComponent<Particles>().SharedMaterial;
        Run("DrawOutline: { isRecursive: true }");
        // Same compares references, so even an equal copy of the material on the particles would
        // fail.
        Assert.Same(look, Host.Find("Steam").GetComponent<Particles>()!.SharedMaterial);
    }

    [Fact]
    public void The_shadow_of_a_rounded_rectangle_is_its_shape_in_one_colour()
    {
        var card = Child(Root, "Card").AddComponent<RoundRectMesh>();
        card.roundRect.gradientColor0 = Color.Red;
        card.roundRect.borderSize = 10;
        card.roundRect.shadowPosition = new(5, -5);
        // The copy is made before the card becomes a shadow and must keep its red gradient. This
        // fails if the action writes into look data that both rectangles share.
        var model = EngineObject.Clone(card.SceneObject).GetComponent<RoundRectMesh>()!;
        Run("WJ_CreateShadowObject: { color: \"#0000ff\" }");
        Host.Step();
        var look = card.materialForRendering!;
        string[] colors = ["_GradientColor0", "_BorderColor", "_ShadowColor"];
        // Gradient and border turn white, so the blue of the card is the one tint left, and the
        // drop shadow becomes fully transparent.
        Assert.Equal([Color.White, Color.White, Color.Clear], colors.Select(name => look.GetColor(name)));
        Assert.Equal((Color.Blue, Color.Red), (card.color, model.roundRect.gradientColor0));
    }

    [Fact]
    public void A_lasting_shadow_also_darkens_a_new_skin()
    {
        Run("WJ_CreateShadowObject: { color: \"#0000ff\", everyFrame: true }");
        // The new material arrives after the action was entered, so a single pass on entering
        // would leave this skin as it is. With everyFrame the action has to notice and darken it
        // within two steps.
        Root.GetComponent<Renderer>()!.Material = new(Shared);
        Host.Step(2);
        Assert.Equal((Shaders.SilhouetteWithAlphaTexture, Color.Blue), (Shown[0].Shader, Shown[0].Color));
    }

    [Fact]
    public void A_changed_material_shows_on_pictures_too()
    {
        var look = new Material("outline");
        var picture = new SceneObject("Star").AddComponent<Picture>(p =>
        {
            p.File = "Pictures/HAND";
            p.Material = look;
        });
        // The value is set on the material but read from the renderer of the picture, so a picture
        // that draws with a material of its own must pick up the change. The outline colour is not
        // given and becomes black.
        new ChangeShader { mat = look, OutlineSize = 9 }.Enter();
        var shown = picture.GetComponent<Renderer>()!.SharedMaterial!;
        Assert.Equal((9, Color.Black), (shown.GetFloat("_OutlineSize"), shown.GetColor("_OutlineColor")));
    }

    [Fact]
    public void A_pale_shadow_of_a_character_has_no_face()
    {
        var food = Characters.Create("CARROT")!;
        Renderer Part(string name) => food.Transform.FindDescendant(name)!.GetComponent<Renderer>()!;
        var body = Part("GOLOVA");
        var pupil = Part("PUPIL_L");
        // With alpha 0.3 the pupil is switched off but not destroyed: its renderer can still be
        // read after the two steps, while that of the body stays enabled.
        new WJ_CreateShadowObject { obj = food, color = Color.Black.WithAlpha(0.3f) }.Enter();
        Host.Step(2);
        Assert.Equal((true, false), (body.Enabled, pupil.Enabled));
    }

    [Fact]
    public void A_character_that_becomes_a_shadow_again_loses_no_more_parts()
    {
        var food = Characters.Create("CARROT")!;
        int Darken(Color color)
        {
            new WJ_CreateShadowObject { obj = food, color = color, namesForDestroy = new(["SHADOW"]) }.Enter();
            Host.Step(2);
            // Inactive parts are counted too, so hiding a part does not lower the number, only
            // removing it does.
            return food.GetComponentsInChildren<Renderer>(includeInactive: true).Length;
        }

        // Arguments are evaluated from left to right, so the black pass comes first and its count
        // is what the blue pass must reproduce.
        Assert.Equal(Darken(Color.Black), Darken(Color.Blue));
    }

    [Fact]
    public void An_outline_blends_in_real_time_and_skips_named_subtrees()
    {
        // With game time standing still, the blend can only advance on real time.
        Time.Scale = 0;
        var machine = Run("XJ_MakeOutline: { OutlineColor: \"#0000ff\", OutlineSize: 8, isRecursive: true, " +
            "UnprocessedObjectsNames: [Arm], SetOutlineByTime: true, _Time: 1 }");
        Host.Step(15);
        // Fifteen steps are a quarter of the one second. The size grows evenly, 8 * 0.25 = 2,
        // while alpha follows a smooth curve: 3 * 0.25² - 2 * 0.25³ = 0.156.
        Assert.Equal(0.156f, Shown[0].GetColor("_OutlineColor").a, 0.01f);
        Assert.Equal(2, Shown[0].GetFloat("_OutlineSize"), 0.05f);
        Host.StepUntil(() => machine.ActiveState == "Finished", 50);
        // Naming Arm also spares Hand below it, so both keep 0.
        Assert.Equal([8, 0, 0, 8], Shown.Select(m => m.GetFloat("_OutlineSize")));

        // The second blend starts from the 8 reached before, so halfway to 0 it stands at 4.
        Run("XJ_MakeOutline: { OutlineSize: 0, SetOutlineByTime: true, _Time: 1 }");
        Host.Step(30);
        Assert.Equal(4, Shown[0].GetFloat("_OutlineSize"), 0.05f);
    }

    [Theory]
    [InlineData("WJ_SetOutlineShaderParameters", 1, 1)]
    [InlineData("WJ_SetOutlineShaderParametersColorMode", 1, 1)]
    [InlineData("SetOutlineShaderParameters", 0, 0)]
    public void Outline_values_that_are_left_out(string action, float red, float influence)
    {
        Shared.Shader = Shader.Find("outline")!;
        Run(action + ": { objs: [self], OutlineSize: 7 }");
        // The variables start at 9, a value no row expects, so a 9 would reveal that nothing was
        // read. Only OutlineSize was given; red and influence come out as 1 or 0 depending on the
        // action that wrote them.
        var read = Run("GetOutlineShaderParameters: { objs: [self], R: $r, OutlineSize: $s, TextureInfluence: $t }",
            "r: 9.0, s: 9.0, t: 9.0");
        Assert.Equal((red, 7f, influence), (read.Get<float>("r"), read.Get<float>("s"), read.Get<float>("t")));
    }

    [Fact]
    public void Random_materials_repeat_only_after_all_were_used()
    {
        string[] names = ["Blue", "DarkRed", "Red"];
        Var<Material?>[] materials = [.. names.Select(name => new Var<Material?>(new(Shared) { Name = name }))];
        // One action serves all thirty draws, because what was already used has to be remembered
        // between calls of Enter.
        var action = new WJ_SetRandMaterial { materials = materials, noRepeat = true, sceneObject = Root };
        // Three draws make a round, and each sorted round must equal the full list. That is why
        // names is written in alphabetical order.
        for (var round = 0; round < 10; round++) Assert.Equal(names, names.Select(_ => Next()).Order().ToArray());

        string Next()
        {
            action.Enter();
            return Shown[0].Name;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_new_skin_spares_the_eyes_and_an_unknown_name_changes_nothing(bool isShown)
    {
        var skin = new Material(Shared) { Name = "Fur" };
        Host.Find("Hand").GetComponent<Renderer>()!.Material = new(Shared) { Name = "BLIK1_CTRL" };
        Root.SetActive(isShown);
        // Hand wears a material with the name of an eye part and must keep it. With isShown false
        // the skin has to reach a hidden tree, which is shown again only so that Shown can list
        // it.
        new WJ_SetMaterials { SceneObject = Root, material = skin }.Enter();
        Root.SetActive(true);
        // The one material on offer is called Skin, so Scales finds no match and the furs must
        // stay.
        new WJ_SetMaterial { SceneObject = Root, materials = [Shared], Name = "Scales" }.Enter();
        Assert.Equal(["Fur", "Fur", "BLIK1_CTRL", "Fur"], Shown.Select(m => m.Name));
    }

    [Fact]
    public void A_character_in_a_new_skin_keeps_its_drawing_and_its_face()
    {
        var food = Characters.Create("CARROT")!;
        Material Of(string part) => food.Transform.FindDescendant(part)!.GetComponent<Renderer>()!.SharedMaterial!;
        var head = Of("GOLOVA");
        var eye = Of("GLAZ_L_CONTROL");
        // The new material has no texture of its own, so the head has to bring its drawing along.
        // The eye must keep the very same material object, and the ground shadow must not get the
        // new shader.
        new WJ_SetMaterials { SceneObject = food, material = new Material("KelvoUber/RGBA/TC/Color: HSV") }.Enter();
        Assert.Equal(("KelvoUber/RGBA/TC/Color: HSV", head.MainTexture), (Of("GOLOVA").Shader.Name, Of("GOLOVA").MainTexture));
        Assert.Same(eye, Of("GLAZ_L_CONTROL"));
        Assert.NotEqual("KelvoUber/RGBA/TC/Color: HSV", Of("SHADOW").Shader.Name);
    }

    [Fact]
    public void A_look_alike_dresses_what_mirrors_it()
    {
        var models = new SceneObject("Models");
        var target = new SceneObject("Target");
        Root.Transform.SetParent(models.Transform);
        Child(models, "Stranger");
        var body = Child(Child(target, "Root"), "Body");
        // Body lies below an object called Root and takes the material and mesh of the model Root,
        // although its own name differs. Arm and Leg are matched by name; Hat has no counterpart
        // and stays without a material.
        SceneObject[] parts = [body, Child(body, "Arm"), Child(body, "Leg"), Child(body, "Hat")];
        var dressed = Array.ConvertAll(parts, part => part.AddComponent<MeshRenderer>());
        var filter = body.AddComponent<MeshFilter>();
        new MatSetter { Atlases = models, To = target }.Enter();
        Assert.Equal([Shown[0], Shown[1], Shown[3], null], dressed.Select(renderer => renderer.SharedMaterial));
        Assert.Same(Root.GetComponent<MeshFilter>()!.SharedMesh, filter.SharedMesh);
    }

    [Fact]
    public void A_caption_takes_the_given_values_only()
    {
        var caption = Child(Root, "Word").AddComponent<RichText>();
        caption.FontMaterial.EnableKeyword("UNDERLAY_ON");
        // Size and colour are not mentioned and stay as they were. The underlay, switched on
        // beforehand and not mentioned either, is gone afterwards. The three rotation numbers are
        // stored as a vector whose fourth part is 0.
        Run("XJ_RichTextControls: { SceneObject: Word, Text: Yum, FontRegister: UpperCase, OutlineEnabled: true, " +
            "OutlineThickness: 0.5, EnvMatrixRotation: [10, 20, 30] }");
        var material = caption.FontMaterial;
        Assert.Equal(("YUM", 100f, Color.White), (caption.Text, caption.FontSize, material.Color));
        Assert.Equal(["OUTLINE_ON"], material.Keywords);
        Assert.Equal((0.5f, new Vector4(10, 20, 30, 0)), (material.GetFloat("_OutlineWidth"), material.GetVector("_EnvMatrixRotation")));
    }

    [Fact]
    public void A_picture_on_a_caption_is_tiled()
    {
        Author("resources/Tile.svg", "<svg width=\"8\" height=\"8\"><rect width=\"8\" height=\"8\"/></svg>");
        var caption = Child(Root, "Word").AddComponent<RichText>();
        Run("XJ_RichTextControls: { SceneObject: Word, UseSurface: true, FaceTexture: Tile, Tiling: [3, 2] }");
        var material = caption.FontMaterial;
        Assert.Equal(new Vector2(3, 2), material.GetTextureScale("_FaceTex"));
        // A scale of 3 by 2 repeats the picture only if its texture wraps around, so the action
        // has to set that as well.
        Assert.Equal(TextureWrap.Repeat, material.GetTexture("_FaceTex")!.Wrap);
    }

    [Fact]
    public void A_rounded_rectangle_takes_the_given_values_only()
    {
        var panel = Child(Root, "Panel").AddComponent<RoundRectMesh>(p => p.roundRect.gradientPosition = new(1, 2));
        Run("QX_RoundRectMesh: { go: Panel, size: [4, 2], gradientX: 5, debugLog: true }");
        // Only gradientX is given, so the y of the gradient position keeps its 2.
        Assert.Equal((new Vector2(4, 2), new Vector2(5, 2)), (panel.size, panel.roundRect.gradientPosition));
        // The log is compared as a whole, so blank lines and their order count too.
        Assert.Equal(["", "", "gradientY is None", "pivot is None", "", "borderRadius is None"], Host.Console.Select(line => line.Text));
    }

    [Fact]
    public void A_resized_panel_can_be_measured_at_once()
    {
        var panel = Child(Root, "Panel").AddComponent<RoundRectMesh>();
        new QX_RoundRectMesh { go = panel.SceneObject, size = new Vector2(300, 200) }.Enter();
        // No step lies between Enter and the reading, so the mesh must be rebuilt before Enter
        // returns.
        Assert.Equal(new(300, 200), panel.GetComponent<Renderer>()!.Bounds.Size);
    }
}
