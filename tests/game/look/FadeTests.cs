/*
 * Checks the many actions and components that change alpha or colour over time or at once. Most
 * tests pass an action as graph text to Run, which enters it in a state machine on the test tree,
 * then step the host and compare the materials. The machine stays in Work while an action runs,
 * and reaches Finished when it ends or Done when it sends its finish event. Frames last a sixtieth
 * of a second, so many expectations are exact frame counts. Some fades spend one frame before they
 * start to move, which explains counts such as 31 for half a second.
 */
using JD2;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Look;

/// <summary>
/// Alphas and Shown list the tree in walking order: 0 is the root, 1 Arm, 2 Hand, which is a child
/// of Arm, and 3 Leg.
/// </summary>
public sealed class FadeTests : LookTest
{
    /// <summary>
    /// The rows differ in reach: the whole tree, the root alone, or only what is below it. An alpha
    /// of −2 ends as 0. The state is Finished straight after Run, so a setter needs no frame, and
    /// the shared material stays red because the change goes to other materials.
    /// </summary>
    [Theory]
    [InlineData("WJ_SetAlpha: { alpha: 0.5 }", 0.5f, 0.5f)]
    [InlineData("WJ_SetAlpha: { alpha: -2, isRecursive: false }", 0, 1)]
    [InlineData("QZ_SetAlpha: { alpha: 0.5 }", 0.5f, 0.5f)]
    [InlineData("QZ_RecursiveSetAlpha: { alpha: 0.5 }", 1, 0.5f)]
    [InlineData("Tovan_SetAlphaVar: { objs: $things, alpha: 0.5 }", 0.5f, 1)]
    public void Setters_reach_their_parts_and_leave_the_shared_material(string action, float root, float below)
    {
        Assert.Equal("Finished", Run(action, "things: { kind: array of object, value: [self] }").ActiveState);
        Assert.Equal([root, below, below, below], Alphas);
        Assert.Equal(Color.Red, Shared.Color);
    }

    /// <summary>
    /// The channel picks the component that carries the alpha: 3 is the last part of a colour, 0 is
    /// a plain number read as a vector. The first setter leaves such a material alone and does not
    /// even replace it with a copy. The second changes the shader where needed, or writes _Alpha
    /// where the shader has it.
    /// </summary>
    [Theory]
    [InlineData("puzzle", "Unlit/AlphaSelfIllumWithFade", "_Color", 3)]
    [InlineData("SVG/Complex/Default", "SVG/Complex/Default", "_Alpha", 0)]
    public void A_material_without_a_colour_fades_all_the_same(string shader, string after, string property, int channel)
    {
        Shared.Shader = Shader.Find(shader)!;
        Run("QZ_SetAlpha: { alpha: 0.25 }");
        Assert.Same(Shared, Shown[0]);
        Run("WJ_SetAlpha: { alpha: 0.25 }");
        Assert.Equal((after, 0.25f), (Shown[0].Shader.Name, Shown[0].GetVector(property)[channel]));
    }

    [Fact]
    public void Captions_and_rounded_rectangles_fade_with_their_own_shaders()
    {
        var caption = Child(Root, "Word").AddComponent<RichText>();
        var panel = Child(Root, "Panel").AddComponent<RoundRectMesh>();
        Run("WJ_AppearDisappearGO: { objs: [self], dissappare: true, recursive: true, timeToFinish: 0.1 }");
        Host.StepSeconds(0.2f);
        Assert.Equal(("text", 0f, 0f), (caption.FontMaterial.Shader.Name, caption.FontMaterial.Color.a, panel.color.a));
    }

    /// <summary>
    /// A caption has two alphas, its own colour's and its font material's, and what is seen is
    /// their product. Raising just one would leave it hidden, so each action must bring both to 1,
    /// also from a half-transparent colour.
    /// </summary>
    [Theory]
    [InlineData("WJ_SetAlpha: { alpha: 1 }")]
    [InlineData("JW_COO_AplhaSetter: { objs: [self], appare: true, recursive: true }")]
    [InlineData("JW_COO_AplhaSetter: { objs: [self], appare: true, recursive: true }", 0.5f)]
    [InlineData("JD3_WJ_AppareDissappareGO: { sceneObjects: [self], recursive: true, timeToFinish: 0.1 }")]
    [InlineData("FadeCaptionColour: { GO: Word, FromColor: \"#ff000000\", ToColor: \"#ff0000\", time: 0.1 }")]
    public void A_hidden_caption_in_a_transparent_colour_appears(string action, float alpha = 0)
    {
        var caption = Child(Root, "Word").AddComponent<RichText>(word => word.Color = new(1, 0, 0, alpha));
        caption.FontMaterial.Color = new(1, 1, 1, 0);
        Run(action);
        Host.StepSeconds(0.2f);
        Assert.Equal((Color.Red, 1f), (caption.Color, caption.FontMaterial.Color.a));
    }

    [Fact]
    public void A_caption_that_was_tinted_before_takes_the_colour_of_its_fade()
    {
        var caption = Child(Root, "Word").AddComponent<RichText>();
        Run("SetColor: { obj: Word, color: \"#0000ff\" }");
        Run("FadeCaptionColour: { GO: Word, FromColor: \"#ffffff\", ToColor: \"#ff0000\", time: 0.1 }");
        Host.StepSeconds(0.2f);
        // The product is what is seen. Had the blue tint stayed in either factor, blue times red
        // would give black.
        Assert.Equal(Color.Red, caption.Color * caption.FontMaterial.Color);
    }

    /// <summary>
    /// The fade may change only the alpha on the way. A panel that ended up white would also be
    /// visible, so the whole colour is compared.
    /// </summary>
    [Theory]
    [InlineData("WJ_AppearDisappearGO")]
    [InlineData("JW_COO_AplhaSetter")]
    [InlineData("JW_HOL_Appeare_Dissapeare_Wait")]
    public void A_rounded_rectangle_appears_in_its_own_colour(string action)
    {
        var panel = Child(Root, "Panel").AddComponent<RoundRectMesh>();
        panel.color = Color.Red;
        Run(action + ": { objs: [Panel], appare: true, timeToFinish: 0.1 }");
        Host.StepSeconds(0.2f);
        Assert.Equal(Color.Red, panel.color);
    }

    /// <summary>
    /// The action text is left open so that the test can add the common settings and the closing
    /// brace. The idle frames are those a fade spends before it moves, one for all but the last
    /// row.
    /// </summary>
    [Theory]
    [InlineData("WJ_AppearDisappearGO: { objs: [self], dissappare: true", 1, 0)]
    [InlineData("AppareDissappareGO: { objs: [self], appare: true", 1, 1)]
    [InlineData("JD2_WJ_AppareDissappareGO: { objs: [self], dissappare: true", 1, 0)]
    [InlineData("JD2_WJ_AppareDissappareGOFixed: { objs: [self], appare: true", 1, 1)]
    [InlineData("XJ_AppDissappRichText: { objs: [self], dissappare: true", 1, 0)]
    [InlineData("JD3_WJ_AppareDissappareGO: { sceneObjects: [self], mode: Disappear", 0, 0)]
    public void A_fade_takes_its_time_and_ends_on_its_value(string action, int idleFrames, float end)
    {
        var machine = Run(action + ", recursive: true, timeToFinish: 1, finishEvent: DONE }");
        Host.Step(idleFrames + 15);
        // After 15 of 60 frames a quarter of the way is done: 0.25 when appearing, 0.75 when
        // disappearing. The other 45 frames lead to the event.
        Assert.All(Alphas, alpha => Assert.Equal(end == 1 ? 0.25f : 0.75f, alpha));
        Assert.Equal(45, Host.StepUntil(() => machine.ActiveState == "Done"));
        Assert.All(Shown, material => Assert.Equal(end, material.Color.a));
        AssertSilent();
    }

    /// <summary>
    /// The parts are opaque at the start and no frame is stepped after Run. The starting alpha of 0
    /// must therefore be written on entry, or the object would be seen for a frame before fading
    /// in.
    /// </summary>
    [Theory]
    [InlineData("WJ_AppearDisappearGO: { objs: [self], appare: true, timeToFinish: 1 }")]
    [InlineData("JW_COO_AplhaSetter: { objs: [self], appare: true, timeToFinish: 1 }")]
    [InlineData("JD3_WJ_AppareDissappareGO: { sceneObjects: [self], timeToFinish: 1 }")]
    [InlineData("WJ_SetColor: { FromColor: \"#ffffff00\", time: 1 }")]
    public void What_is_shown_and_fades_in_does_not_flash_up_before(string action)
    {
        Run(action);
        Assert.Equal(0, Alphas[0]);
    }

    /// <summary>
    /// Covers objects without anything to draw, no objects, no direction, and no duration. The
    /// event must still arrive after one frame, or the graph would hang; the 5 seconds in some rows
    /// would expose an action that waits anyway. Where only the duration is missing, the end value
    /// is still applied.
    /// </summary>
    [Theory]
    [InlineData("JD2_WJ_AppareDissappareGO: { objs: [Empty], appare: true, timeToFinish: 5", 1)]
    [InlineData("JD2_WJ_AppareDissappareGO: { objs: [self], timeToFinish: 5", 1)]
    [InlineData("JD2_WJ_AppareDissappareGO: { objs: [self], dissappare: true", 0)]
    [InlineData("JD3_WJ_AppareDissappareGO: { timeToFinish: 5", 1)]
    [InlineData("WJ_SetColor: { GO: Empty, time: 5", 1)]
    [InlineData("WJ_SetColor: { ToColor: \"#00000000\"", 0)]
    [InlineData("ZJ_SetRichTextTextColor: { time: 5", 1)]
    public void A_fade_with_nothing_to_do_ends_soon(string action, float alpha)
    {
        Child(Root, "Empty");
        var machine = Run(action + ", finishEvent: DONE }");
        Host.Step();
        Assert.Equal(("Done", alpha), (machine.ActiveState, Alphas[0]));
    }

    /// <summary>
    /// The variable is empty when the fade is entered, because GetChild comes later in the same
    /// state. The fade must look up its object after entry. One frame passes first, and 15 of 30
    /// frames then give 0.5.
    /// </summary>
    [Theory]
    [InlineData("WJ_SetColor: { GO: $part, FromColor: \"#ffffff\", ToColor: \"#ffffff00\", time: 0.5, finishEvent: DONE }")]
    [InlineData("JD2_WJ_AppareDissappareGO: { objs: [$part], dissappare: true, timeToFinish: 0.5, finishEvent: DONE }")]
    public void A_fade_takes_an_object_that_a_later_action_supplies(string action)
    {
        // The spaces after the line break are part of the graph text: they place GetChild in the
        // list of actions of the same state.
        var machine = Run(action + "\n      - GetChild: { store: $part }", "part: { kind: object }");
        Host.Step(16);
        Assert.Equal(("Work", 0.5f), (machine.ActiveState, Alphas[1]));
    }

    /// <summary>
    /// The opposite case: the object is known on entry and the variable then moves to Leg. Only Arm
    /// may turn blue, even when the colour is set again every frame.
    /// </summary>
    [Theory]
    [InlineData("WJ_SetColor: { GO: $part, FromColor: \"#ffffff\", ToColor: \"#0000ff\", time: 0.2 }")]
    [InlineData("SetColor: { obj: $part, color: \"#0000ff\", everyFrame: true }")]
    public void A_colour_stays_with_the_object_of_the_entry(string action)
    {
        var machine = Run(action, "part: { kind: object, value: Arm }");
        machine.Set("part", Host.Find("Leg"));
        Host.StepSeconds(0.3f);
        Assert.Equal([Color.Red, Color.Blue, Color.Red, Color.Red], Shown.Select(material => material.Color));
    }

    /// <summary>
    /// With several parts there is just one starting colour, that of the last part walked, here the
    /// green Leg. All parts, the red ones too, are therefore halfway between green and blue after
    /// 31 frames.
    /// </summary>
    [Theory]
    [InlineData("WJ_SetColor")]
    [InlineData("JD2_WJ_SetColor")]
    [InlineData("JD3_WJ_SetColor")]
    public void A_colour_fade_starts_from_the_last_coloured_part(string action)
    {
        Host.Find("Leg").GetComponent<Renderer>()!.Material!.Color = Color.Green;
        var machine = Run(action + ": { FromSelfColor: true, isRecursive: true, ToColor: \"#0000ff\", time: 1, finishEvent: DONE }");
        Host.Step(31);
        Assert.All(Shown, material => Assert.True(material.Color == new Color(0, 0.5f, 0.5f)));
        Assert.Equal(30, Host.StepUntil(() => machine.ActiveState == "Done"));
        Assert.All(Shown, material => Assert.Equal(Color.Blue, material.Color));
    }

    /// <summary>
    /// The starting colour is read on entry. Halfway from red to blue is (0.5, 0, 0.5); reading the
    /// variable again would mix in green.
    /// </summary>
    [Fact]
    public void A_colour_fade_keeps_its_first_colour_when_the_graph_changes_the_variable()
    {
        var machine = Run("FadeColour: { FromColor: $first, ToColor: \"#0000ff\", time: 1 }", "first: { kind: color, value: \"#ff0000\" }");
        machine.Set("first", Color.Green);
        Host.Step(31);
        Assert.True(Shown[0].Color == new Color(0.5f, 0, 0.5f));
    }

    /// <summary>
    /// With no target colour, the fade leads back to what each part had before. The root and Leg
    /// differ on purpose, so one remembered colour for the whole tree would fail. The flash itself
    /// is there before any frame is stepped.
    /// </summary>
    [Fact]
    public void What_flashes_up_in_a_colour_returns_to_its_own_colours()
    {
        var caption = Child(Root, "Word").AddComponent<RichText>(word => word.Color = Color.Green);
        Host.Find("Leg").GetComponent<Renderer>()!.Material!.Color = Color.Green;
        Run("FadeColour: { isRecursive: true, FromColor: \"#0000ff\", time: 0.5 }");
        Run("FadeCaptionColour: { GO: Word, FromColor: \"#0000ff\", time: 0.5 }");
        Assert.Equal([Color.Blue, Color.Blue, Color.Blue], [Shown[0].Color, Shown[3].Color, caption.Color]);
        Host.StepSeconds(0.6f);
        Assert.Equal([Color.Red, Color.Green, Color.Green], [Shown[0].Color, Shown[3].Color, caption.Color]);
    }

    [Theory]
    [InlineData("WJ_SetColor: { FromSelfColor: true, ToColor: \"#0000ff\", time: 0.2 }")]
    [InlineData("JD3_WJ_SetColor: { FromSelfColor: true, ToColor: \"#0000ff\", time: 0.2 }")]
    [InlineData("QY_SetColorByTime: { go: Panel, color: \"#0000ff\", time: 0.2 }")]
    public void An_interface_image_fades_by_its_own_copy_of_the_material(string action)
    {
        var other = Child(Root, "Other").AddComponent<Image>();
        var image = Child(Root, "Panel").AddComponent<Image>();
        image.Material!.Color = Color.Red;
        // Adds the target to the rows that begin with a From setting. The last row names its panel
        // itself and stays as it is.
        Run(action.Replace("{ From", "{ GO: Panel, From"));
        Host.Step(7);
        Assert.True(image.SharedMaterial!.Color is { r: > 0.3f, b: > 0.3f });
        Host.StepSeconds(0.5f);
        // The image's own colour stays white because the fade works on the material. The second
        // image shows that the material common to both was not touched.
        Assert.Equal([Color.White, Color.Blue, Color.White], [image.Color, image.SharedMaterial!.Color, other.SharedMaterial!.Color]);
    }

    /// <summary>
    /// The panel is never activated, so the colour has to be stored in the component without
    /// relying on anything that happens when it is shown.
    /// </summary>
    [Theory]
    [InlineData("FadeColour: { GO: Panel, ToColor: \"#0000ff\", time: 0.1 }")]
    [InlineData("QY_SetColorByTime: { go: Panel, color: \"#0000ff\", time: 0.1 }")]
    public void A_rounded_rectangle_of_the_interface_takes_a_colour_even_before_it_is_shown(string action)
    {
        var panel = Child(Root, "Panel", active: false).AddComponent<RoundRectGraphic>();
        Run(action);
        Host.StepSeconds(0.3f);
        Assert.Equal(Color.Blue, panel.Color);
    }

    /// <summary>
    /// The panel has a green image and a red mesh. All three actions write to the mesh but differ
    /// in where they take the starting colour: JD2_WJ_SetColor begins with the mesh's red, the
    /// other two with the image's green.
    /// </summary>
    [Theory]
    [InlineData("WJ_SetColor", 0, 0.5f)]
    [InlineData("JD2_WJ_SetColor", 0.5f, 0)]
    [InlineData("JD3_WJ_SetColor", 0, 0.5f)]
    public void A_mesh_with_an_image_fades_as_a_mesh(string action, float red, float green)
    {
        var panel = Child(Root, "Panel");
        panel.AddComponent<Image>().Color = Color.Green;
        var mesh = panel.AddComponent<MeshRenderer>();
        mesh.SharedMaterial = Shared;
        Run(action + ": { GO: Panel, FromSelfColor: true, ToColor: \"#0000ff\", time: 1 }");
        Host.Step(31);
        Assert.True(mesh.SharedMaterial!.Color == new Color(red, green, 0.5f));
    }

    [Fact]
    public void A_fade_goes_on_while_the_next_object_begins_its_own()
    {
        // The name beginning with Linear makes QX_SetColor treat these as vector materials and
        // fade _Alpha. Each part gets its own material, so one fade cannot show up on the other.
        foreach (var part in (string[])["Arm", "Leg"])
            Host.Find(part).GetComponent<Renderer>()!.Material = new(Shared) { Name = "Linear " + part };
        var machine = Run("QX_SetColor: { sceneObject: $part, alpha: 0.2, time: 0.5 }", "part: { kind: object, value: Arm }");
        Host.StepSeconds(0.2f);
        machine.Set("part", Host.Find("Leg"));
        // Enters the action again for Leg while Arm still has 0.3 seconds to go. The earlier fade
        // must run to its end and not be dropped or redirected.
        machine.RaiseEvent("AGAIN");
        Host.StepSeconds(0.6f);
        Assert.Equal((0.2f, 0.2f), (Shown[1].GetFloat("_Alpha"), Shown[3].GetFloat("_Alpha")));
    }

    [Fact]
    public void A_newer_vector_fade_is_not_undone_by_an_older_one()
    {
        Shared.Name = "Linear";
        Run("QX_SetColor: { alpha: 0.9, time: 1 }");
        Host.StepSeconds(0.2f);
        Run("QX_SetColor: { alpha: 0.2, time: 0.3 }");
        // This is 1.1 seconds after the first fade began, past the moment when it would have
        // written its 0.9. The newer value must still stand.
        Host.StepSeconds(0.9f);
        Assert.Equal(0.2f, Shown[0].GetFloat("_Alpha"));
    }

    /// <summary>
    /// Such a silhouette keeps an alpha in its colour and another in _Alpha. Setting the alpha to 1
    /// must restore both, whichever of them the earlier fade had lowered.
    /// </summary>
    [Fact]
    public void A_silhouette_that_has_disappeared_comes_back_with_its_colour()
    {
        Shared.Shader = Shaders.VectorFlat;
        Run("JD3_WJ_AppareDissappareGO: { sceneObjects: [self], mode: Disappear, timeToFinish: 0.1 }");
        Host.StepSeconds(0.2f);
        Assert.Equal(0, Alphas[0]);
        Run("QZ_SetAlpha: { alpha: 1 }");
        Assert.Equal((1, 1), (Alphas[0], Shown[0].GetFloat("_Alpha")));
    }

    /// <summary>
    /// Hiding and showing use different actions in each row, so both must agree on which of the two
    /// alphas they write.
    /// </summary>
    [Theory]
    [InlineData("WJ_SetAlpha: { alpha: 0 }", "JD3_WJ_AppareDissappareGO: { sceneObjects: [self], timeToFinish: 0.1 }")]
    [InlineData("JD3_WJ_AppareDissappareGO: { sceneObjects: [self], mode: Disappear, timeToFinish: 0.1 }", "WJ_SetAlpha: { alpha: 1 }")]
    public void A_hidden_silhouette_is_shown_by_any_other_fade(string hide, string show)
    {
        Shared.Shader = Shaders.VectorFlat;
        Run(hide);
        Host.StepSeconds(0.2f);
        Run(show);
        Host.StepSeconds(0.2f);
        Assert.Equal((1, 1), (Alphas[0], Shown[0].GetFloat("_Alpha")));
    }

    /// <summary>
    /// The colour becomes fully blue, its alpha included, while _Alpha remains 0. A tint that also
    /// raised _Alpha would make hidden things visible.
    /// </summary>
    [Theory]
    [InlineData("FadeColour: { ToColor: \"#0000ff\", time: 0.1 }")]
    [InlineData("SetColor: { color: \"#0000ff\" }")]
    [InlineData("Tint: { R: 0, G: 0, B: 1, A: 1 }")]
    public void A_tint_shows_nothing_that_is_hidden(string action)
    {
        Shared.Shader = Shaders.VectorFlat;
        Run("WJ_SetAlpha: { alpha: 0 }");
        Run(action);
        Host.StepSeconds(0.2f);
        Assert.Equal((Color.Blue, 0), (Shown[0].Color, Shown[0].GetFloat("_Alpha")));
    }

    [Fact]
    public void A_picture_that_could_not_fade_keeps_its_colour_for_the_next_shader()
    {
        Root.GetComponent<Renderer>()!.Material = new("KelvoUber/RGBA/T/Blend: Alpha");
        Run("JD2_WJ_AppareDissappareGOFixed: { objs: [self], dissappare: true, timeToFinish: 0.1 }");
        Host.StepSeconds(0.2f);
        Run("WJ_SetAlpha: { alpha: 1 }");
        // The comparison covers all four channels, so nothing of the earlier fade to 0 may remain
        // in the colour.
        Assert.Equal(Color.White, Shown[0].Color);
    }

    [Fact]
    public void A_fade_after_a_wait_begins_with_what_is_there_then()
    {
        var hand = Host.Find("Hand");
        hand.GetComponent<Renderer>()!.Material!.Color = Color.Clear;
        var machine = Run("JW_HOL_Appeare_Dissapeare_Wait: { objs: [Arm/Hand], recursive: true, dissappare: true, waiting: 0.5, "
            + "timeToFinish: 0.5, finishEvent: DONE }");
        Host.StepSeconds(0.3f);
        // The hand turns opaque during the wait. At 0.7 seconds, 0.2 of the 0.5 seconds of fading
        // have passed, so its alpha is near 0.6. A start value read on entry would have been 0.
        hand.GetComponent<Renderer>()!.Material!.Color = Color.White;
        Host.StepSeconds(0.4f);
        Assert.Equal("Work", machine.ActiveState);
        Assert.InRange(Alphas[2], 0.4f, 0.8f);

        // A copy added below the hand in mid-fade must end at 0 as well, so the walk cannot be
        // fixed when the fade begins.
        var late = EngineObject.Clone(Host.Find("Leg"), hand).GetComponent<Renderer>()!;
        Host.StepSeconds(0.5f);
        Assert.Equal(("Done", 0, 0), (machine.ActiveState, Alphas[2], late.SharedMaterial!.Color.a));
    }

    /// <summary>
    /// A speed of 3 per second is 0.05 per frame, so the way from 1 to 0.25 takes 15 frames. With a
    /// shader named, the fade moves from the colour to _Alpha and the colour stays opaque.
    /// </summary>
    [Theory]
    [InlineData("", 0.25f, 0)]
    [InlineData(", shader: SVG/Complex/Alpha", 1, 0.25f)]
    public void An_object_fades_at_a_speed_with_its_own_shader_or_another(string shader, float colour, float vector)
    {
        var machine = Run($"ChangeColor: {{ imageGO: Arm, a: 0.25, moveSpeed: 3{shader} }}");
        Assert.Equal(15, Host.StepUntil(() => machine.ActiveState == "Finished"));
        Assert.Equal((colour, vector), (Alphas[1], Shown[1].GetFloat("_Alpha")));
    }

    /// <summary>
    /// The alpha is already 1, so the action finishes on entry in spite of its 5 seconds and its
    /// order to wait.
    /// </summary>
    [Fact]
    public void A_vector_fade_to_where_it_is_ends_at_once()
    {
        Shared.Name = "Linear";
        Assert.Equal("Finished", Run("QX_SetColor: { alpha: 1, time: 5, waitEndAction: true }").ActiveState);
    }

    /// <summary>
    /// Only Arm's material has a name that begins with Linear, so it alone gets the fading shader,
    /// and the root keeps the very same material. Half a second is 30 frames; the range allows for
    /// a slightly early or late end.
    /// </summary>
    [Fact]
    public void Vector_materials_are_chosen_by_name_and_arrive_in_time()
    {
        Host.Find("Arm").GetComponent<Renderer>()!.Material = new(Shared) { Name = "Linear sleeve" };
        var machine = Run("QX_SetColor: { changeColorType: ALL_CHILD, alpha: 0.2, time: 0.5, waitEndAction: true }");
        Assert.InRange(Host.StepUntil(() => machine.ActiveState == "Finished"), 28, 31);
        Assert.Equal(("SVG/LinearAtlas/Alpha", 0.2f), (Shown[1].Shader.Name, Shown[1].GetFloat("_Alpha")));
        Assert.Same(Shared, Shown[0]);
    }

    /// <summary>
    /// A time of 0 puts the end value in place in the first frame, while 0.5 still shows the start
    /// value there. The extra 0.04 seconds are more than two frames, enough for the component to be
    /// removed.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.8f)]
    [InlineData(0, 0.2f)]
    public void The_fading_component_removes_itself_at_its_end_value(float time, float first)
    {
        var fader = Root.AddComponent<InterpolateAlpha>();
        fader.fromAlpha = 0.8f;
        fader.toAlpha = 0.2f;
        fader.time = time;
        fader.isRecursive = true;
        Host.Step();
        Assert.Equal(first, Alphas[3]);
        Host.StepSeconds(time + 0.04f);
        Assert.Equal((false, 0.2f), (fader.Alive, Alphas[3]));
    }

    [Fact]
    public void What_fades_in_when_it_is_shown_does_not_flash_before()
    {
        var arm = Host.Find("Arm");
        arm.SetActive(false);
        arm.AddComponent<InterpolateAlpha>().time = 1;
        // The arm is switched on from within a frame, and StepUntil stops as soon as it is active.
        // Its alpha must already be 0 by then.
        Root.Transform.CallLater(() => arm.SetActive(true), 0.1f);
        Host.StepUntil(() => arm.ActiveInHierarchy);
        Assert.Equal(0, Alphas[1]);
    }

    /// <summary>
    /// Adding the controller changes nothing by itself. Once its alpha is set, only its own object
    /// follows and the children stay opaque.
    /// </summary>
    [Fact]
    public void An_object_that_a_clip_can_fade_is_visible_until_it_does()
    {
        var fader = Root.AddComponent<VornKit.Anim.AlphaController>();
        Host.Step();
        Assert.Equal([1, 1, 1, 1], Alphas);
        fader.alpha = 0.5f;
        Host.Step();
        Assert.Equal([0.5f, 1, 1, 1], Alphas);
    }

    [Fact]
    public void So_can_captions_and_panels_from_their_first_frame_on()
    {
        var panel = Child(Root, "Panel");
        var word = Child(Root, "Word");
        var oldWord = Child(Root, "Old word");
        // The controllers are added before there is anything to fade, so they must find the panel
        // and the captions that arrive later in the same frame.
        foreach (var part in (SceneObject[])[panel, word]) part.AddComponent<VornKit.Anim.AlphaController>().alpha = 0.5f;
        oldWord.AddComponent<AlphaController>().alpha = 0.5f;
        var rectangle = panel.AddComponent<RoundRectMesh>();
        var caption = word.AddComponent<RichText>();
        var oldCaption = oldWord.AddComponent<RichText>();
        Host.Step();
        // The older controller writes to the renderer's property values and not to a material, so
        // the caption's alpha is read from there.
        var values = new MaterialValues();
        oldCaption.GetValues(values);
        Assert.Equal((0.5f, 0.5f, 0.5f), (rectangle.color.a, caption.SharedMaterial!.Color.a, values.GetColor("_Color").a));
    }

    [Fact]
    public void Actions_of_every_frame_make_no_garbage()
    {
        Run("WJ_SetAlpha: { alpha: 0.5, everyFrame: true }");
        Run("WJ_SetColor: { isRecursive: true, time: 100 }");
        Run("AppareDissappareGO: { objs: [self], appare: true, recursive: true, timeToFinish: 100 }");
        Run("WJ_CreateShadowObject: { color: \"#112233\", everyFrame: true }");
        Run("WJ_SetShaderAndColor: { shaderName: outline, everyFrame: true }");
        Run("WJ_SetOutlineShaderParameters: { objs: [self], OutlineSize: 2, recursive: true, everyFrame: true }");
        Run("XJ_MakeOutline: { isRecursive: true, SetOutlineByTime: true, _Time: 100 }");
        // The first 100 frames let one-time allocations happen before measuring. The fades last
        // 100 seconds, so they are still running during the measured frames.
        Host.Step(100);
        Assert.Equal(0, Garbage.Of(() => Host.Step(100)));
        AssertSilent();
    }

    /// <summary>
    /// An inner walk starts while the outer one is under way, so the two must not share their
    /// position. Below leaves out its starting object and Of includes it, which is why Hand comes
    /// twice: once under Arm and once by itself.
    /// </summary>
    [Fact]
    public void Walks_may_nest()
    {
        List<string> seen = [];
        foreach (var part in Subtree.Below(Root))
            foreach (var inner in Subtree.Of(part)) seen.Add(inner.Name);
        Assert.Equal(["Arm", "Hand", "Hand", "Leg"], seen);
    }
}
