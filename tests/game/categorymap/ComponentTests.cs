/*
 * Tests single map components on scenes built by hand, without opening the map itself. Each test
 * makes a few objects, adds the component under test, steps the Host so that its start and frame
 * code run, and then reads transforms, materials, static state or stored preferences. The order
 * matters: stored values and authored resources are put in place before the component that reads
 * them is used, and a moved object shows its effect only after a further step. Positions and sizes
 * are small round numbers, so that the expected values can be worked out by hand.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.CategoryMap;

public class MapComponentTests : GameTest
{
    /// <summary>
    /// PositionSize is a centre offset and a size, while _PosSize holds the lower left corner and
    /// the size. With the icon at (10, 5) and a size of 4 by 2, the corner is (10 - 2, 5 - 1),
    /// which gives (8, 4, 4, 2).
    /// </summary>
    [Fact]
    public void A_mask_follows_its_object_and_leaves_other_shaders_alone()
    {
        var icon = new SceneObject();
        MeshRenderer Part(string shader) => Child(icon, shader).AddComponent<MeshRenderer>(part => part.SharedMaterial = new(shader));
        var vector = Part("SVG/Complex/Alpha");
        var tinted = Part("SVG/Complex/Mask_Color");
        var ordinary = Part("KelvoUber/RGBA/TC/Blend: Alpha");
        // This shader has no masked counterpart, so its name has to come out unchanged.
        var plain = Part("hue");
        icon.AddComponent<Omnix_MaskSettingsTool>().PositionSize = new(0, 0, 4, 2);
        icon.Transform.Position = new(10, 5, 0);
        Host.Step();
        Assert.Equal(("SVG/Complex/MaskAlpha", "hue"), (vector.SharedMaterial!.Shader.Name, plain.SharedMaterial!.Shader.Name));
        Assert.Equal("SVG/Complex/MaskAlpha", tinted.SharedMaterial!.Shader.Name);
        Assert.Equal(new Vector4(8, 4, 4, 2), vector.SharedMaterial.GetVector("_PosSize"));
        Assert.Equal(new Vector4(8, 4, 4, 2), ordinary.SharedMaterial!.GetVector("_PosSize"));
    }

    [Fact]
    public void A_mask_follows_its_object_also_after_a_picture_was_tinted()
    {
        var icon = new SceneObject();
        var picture = Child(icon, "Picture").AddComponent<MeshRenderer>(made => made.SharedMaterial = new("SVG/Complex/Alpha"));
        icon.AddComponent<Omnix_MaskSettingsTool>(mask => mask.PositionSize = new(0, 0, 4, 2));
        // The tint goes through Material but the check reads SharedMaterial, so the mask has to
        // write to the material that the renderer holds after the tint, not to one it remembered
        // at its start.
        picture.Material!.SetFloat("_Alpha", 0.5f);
        icon.Transform.Position = new(10, 5, 0);
        Host.Step();
        Assert.Equal(new Vector4(8, 4, 4, 2), picture.SharedMaterial!.GetVector("_PosSize"));
    }

    [Fact]
    public void A_masked_picture_stays_in_its_mask_when_it_shows_another_file()
    {
        foreach (var file in (string[])["Sun", "Moon"])
            Author($"resources/{file}.svg", "<svg viewBox='0 0 10 20'><rect width='10' height='20'/></svg>");
        var icon = new SceneObject();
        var picture = Child(icon, "Picture").AddComponent<Picture>(made => made.File = "Sun");
        icon.AddComponent<Omnix_MaskSettingsTool>(mask => mask.PositionSize = new(0, 0, 4, 2));
        // The file changes after the mask was added, so the new picture's material must get the
        // mask shader and rectangle too. The icon stays at the origin, which puts the corner at
        // (-2, -1).
        picture.File = "Moon";
        Host.Step();
        var shown = picture.GetComponent<MeshRenderer>()!.SharedMaterial!;
        Assert.Equal(("SVG/Complex/Mask_Color", new Vector4(-2, -1, 4, 2)), (shown.Shader.Name, shown.GetVector("_PosSize")));
    }

    [Fact]
    public void A_copy_of_a_masked_picture_keeps_its_tint_and_has_a_mask_of_its_own()
    {
        var icon = new SceneObject();
        var red = new Material("KelvoUber/RGBA/TC/Blend: Alpha") { Color = Color.Red };
        Child(icon, "Picture").AddComponent<MeshRenderer>(made => made.SharedMaterial = red);
        icon.AddComponent<Omnix_MaskSettingsTool>(mask => mask.PositionSize = new(0, 0, 4, 2));
        // The copy is made before the first step and then moved alone. Its rectangle becomes (8,
        // 4, 4, 2) while that of the first icon stays at (-2, -1, 4, 2), which fails if both write
        // to one shared material. The red colour must survive the change of shader.
        var copy = EngineObject.Clone(icon);
        copy.Transform.Position = new(10, 5, 0);
        Host.Step();
        var shown = copy.GetComponentInChildren<MeshRenderer>()!.SharedMaterial!;
        Assert.Equal(("SVG/Complex/Mask_Color", Color.Red), (shown.Shader.Name, shown.Color));
        Assert.Equal(new Vector4(8, 4, 4, 2), shown.GetVector("_PosSize"));
        Assert.Equal(new Vector4(-2, -1, 4, 2), icon.GetComponentInChildren<MeshRenderer>()!.SharedMaterial!.GetVector("_PosSize"));
    }

    [Fact]
    public void A_mask_moves_with_the_page_from_the_place_of_its_object()
    {
        var view = new SceneObject().AddComponent<Rectangle>();
        var page = Child(view.SceneObject, "Page").AddComponent<Rectangle>();
        // Both anchors sit in the lower left corner of the view, so the page shifts when the view
        // is resized, even though its AnchoredPosition stays the same.
        page.AnchorMin = Vector2.Zero;
        page.AnchorMax = Vector2.Zero;
        var icon = new SceneObject();
        icon.Transform.Position = new(10, 5, 0);
        var picture = Child(icon, "Picture").AddComponent<MeshRenderer>(made => made.SharedMaterial = new("SVG/Complex/Alpha"));
        icon.AddComponent<Omnix_MaskSettingsTool>(mask => mask.PositionSize = new(0, 0, 4, 2));
        icon.AddComponent<Omnix_MaskGetScrollParams>(mask => mask.contentSceneObject = page.SceneObject);
        Host.Step();
        // The icon is no child of the page, so only Omnix_MaskGetScrollParams can pass the
        // movement on: the corner goes from 8 to 8 - 3 = 5. Widening the view by 40 later moves
        // its left edge, and the page with it, by another 20, from 5 to -15.
        page.AnchoredPosition = new(-3, 0);
        Host.Step();
        Assert.Equal(new Vector4(5, 4, 4, 2), picture.SharedMaterial!.GetVector("_PosSize"));
        // In a wider window, the page stands further to the left.
        view.SizeDelta = new(140, 100);
        Host.Step();
        Assert.Equal(new Vector4(-15, 4, 4, 2), picture.SharedMaterial.GetVector("_PosSize"));
    }

    /// <summary>
    /// Here the icon is a child of the page that also moves masks. The page itself stays in place,
    /// so the mask must follow only the icon's own move to (10, 5). The result is the plain (8, 4,
    /// 4, 2), with nothing added for the page.
    /// </summary>
    [Fact]
    public void A_masked_icon_stays_in_its_mask_on_a_page_that_moves_masks()
    {
        var page = new SceneObject().AddComponent<Rectangle>();
        var icon = Child(page.SceneObject, "Icon");
        var picture = Child(icon, "Picture").AddComponent<MeshRenderer>(made => made.SharedMaterial = new("SVG/Complex/Alpha"));
        icon.AddComponent<Omnix_MaskSettingsTool>(mask => mask.PositionSize = new(0, 0, 4, 2));
        page.SceneObject.AddComponent<Omnix_MaskGetScrollParams>(mask => mask.contentSceneObject = page.SceneObject);
        Host.Step();
        // The page lays out its icons after its start.
        icon.Transform.Position = new(10, 5, 0);
        Host.Step(2);
        Assert.Equal(new Vector4(8, 4, 4, 2), picture.SharedMaterial!.GetVector("_PosSize"));
    }

    [Fact]
    public void Pictures_show_what_a_component_changes_in_their_material()
    {
        Author("resources/Sky.svg", "<svg viewBox='0 0 10 20'><rect width='10' height='20'/></svg>");
        // One material is shared by the picture, the parallax and the mask setter. The last two
        // write to it, and the test reads the renderer to see that both changes reach what is
        // drawn.
        var look = new Material("in rectangle");
        var sky = new SceneObject().AddComponent<Picture>(picture => picture.Material = look);
        sky.Show("Sky");
        var renderer = sky.GetComponent<MeshRenderer>()!;
        var page = new SceneObject().AddComponent<Omnix_MapParallax>(parallax => parallax.lstMaterial = [look]);
        var mask = page.SceneObject.AddComponent<ButtonMaskSetter>();
        mask.Material = look;
        mask.Renderer = renderer;
        // This step runs while the page is still at zero, so the move by -1000 that follows is
        // measured from there and gives a texture offset of 0.1.
        Host.Step();
        page.Transform.Position = new(-1000, 0, 0);
        Host.Step();
        Assert.Equal(0.1f, renderer.SharedMaterial!.MainTextureOffset.x, 0.001f);
        // The picture is 10 by 20 and centred on the origin, hence the corner (-5, -10).
        Assert.Equal(new Vector4(-5, -10, 10, 20), renderer.SharedMaterial.GetVector("_PosSize"));
    }

    [Fact]
    public void A_strip_takes_the_stored_order_and_skips_unknown_codes()
    {
        var strip = new SceneObject();
        // Each window holds a MASK, which holds an icon named after the first three letters of the
        // game. The check reads window and icon together, so a strip that moved one without the
        // other would fail.
        foreach (var game in (string[])["NUMBER_CAKE", "FUN_SHOOTING", "ROLLER_COASTER"])
            Child(Child(Child(strip, game), "MASK"), game[..3]);
        // XXX matches no window. It must leave no gap and must not stop the codes after it from
        // being placed.
        PlayerPrefs.SetString("Omnix/GamesOrder", "ROL_XXX_NUM_FUN");
        new Omnix_MapIconsSettings { Owner = strip }.Enter();
        Assert.Equal(["ROLLER_COASTER ROL", "NUMBER_CAKE NUM", "FUN_SHOOTING FUN"],
            strip.Transform.Children.Select(window => $"{window.Name} {window.GetChild(0).GetChild(0).Name}"));
    }

    /// <summary>
    /// The strip has room for ten windows before it grows: a last index of 11 means 12 windows, so
    /// 2 further ones, which add 2 * 200 to the width and 2 * 110 to the position. Entering again
    /// with 11 must add nothing, and 12 must give 3 * 200 over the first width, not on top of the
    /// earlier gain.
    /// </summary>
    [Fact]
    public void A_strip_is_widened_once_for_its_further_windows()
    {
        var strip = new SceneObject("Strip", typeof(Rectangle));
        // Only the first eight of the fifteen windows start active, so the settings also have to
        // switch on the others up to the last index.
        for (var i = 0; i < 15; i++) Child(strip, "Window", active: i < 8);
        var rectangle = (Rectangle)strip.Transform;
        var width = rectangle.SizeDelta.x;
        var settings = new Omnix_MapIconsSettings { Owner = strip };
        foreach (var (last, windows, further) in ((int, int, int)[])[(11, 12, 2), (11, 12, 2), (12, 13, 3)])
        {
            settings.maxGameIndex = last;
            settings.Enter();
            Assert.Equal(windows, strip.Transform.Children.Count(window => window.SceneObject.ActiveSelf));
            Assert.Equal((110 * further, 200 * further), (rectangle.AnchoredPosition.x, rectangle.SizeDelta.x - width));
        }
    }

    [Fact]
    public void A_free_map_rests_under_a_resting_finger_and_returns_to_its_border()
    {
        InputMT.GetMouseButton();
        var camera = AddCamera();
        camera.Size = 384;
        var scroll = camera.SceneObject.AddComponent<Omnix_CustomMapScroll>();
        scroll.leftBorderX = -500;
        scroll.rightBorderX = 200;
        Host.TouchDown(0, new(800, 300));
        Host.Step(2);
        Host.TouchMove(0, new(700, 300));
        // The finger has gone 100 pixels to the left and now rests. After 30 steps the camera must
        // stand at 115, without drifting on while the touch lasts.
        Host.Step(30);
        Assert.Equal(115, camera.Transform.Position.x, 0.01f);
        // At that rate another 400 pixels would carry the camera well past rightBorderX, so after
        // the release it has to settle on 200.
        Host.TouchMove(0, new(300, 300));
        Host.Step(2);
        Host.TouchUp(0, new(300, 300));
        Host.StepSeconds(3);
        Assert.Equal(200, camera.Transform.Position.x, 0.1f);
    }

    [Fact]
    public void A_free_map_stays_where_a_graph_puts_it_at_the_start()
    {
        var camera = AddCamera();
        camera.SceneObject.AddComponent<Omnix_CustomMapScroll>();
        // The component gets two steps to start before the camera is placed from outside. Without
        // any touch it must not pull the camera back, although 1000 is far from where it began.
        Host.Step(2);
        camera.Transform.Position = new(1000, 0, 0);
        Host.StepSeconds(1);
        Assert.Equal(1000, camera.Transform.Position.x);
    }

    [Fact]
    public void A_free_map_rests_behind_an_open_view()
    {
        var camera = AddCamera();
        camera.SceneObject.AddComponent<Omnix_CustomMapScroll>();
        Host.Step(2);
        // The blocked case has to come first. The camera is not put back between the rounds, so a
        // drag that worked would leave it above zero and spoil a later check that it did not move.
        foreach (var (open, moves) in new[] { (VornAppUIViewMode.HelpView, false), (default, true) })
        {
            AppState.instance.uiViewMode = open;
            Host.Drag(new Vector2(700, 300), new Vector2(300, 300), 10);
            Assert.Equal(moves, camera.Transform.Position.x > 0);
        }
    }

    [Fact]
    public void Two_icons_in_view_hop_in_turn()
    {
        AddCamera().Size = 384;
        var page = new SceneObject();
        for (var i = 0; i < 5; i++)
        {
            var icon = Child(page, $"{i}");
            // Only the first two icons are in view.
            icon.Transform.Position = new(i * 400, 0, 0);
            icon.AddComponent<BoxCollider>();
            icon.AddComponent<Animation>().AddClip(new() { Name = "HOP" });
        }
        page.AddComponent<Map_PlayIconsAnimations>();
        var previous = "";
        for (var hop = 0; hop < 12; hop++)
        {
            var hopping = "";
            // A scale above 1 marks the hopping icon, and the condition also stores its name. The
            // second wait lets all icons shrink back, so that one hop is not counted twice. With
            // two icons in view, a name that differs from the previous one means that they take
            // strict turns.
            Host.StepUntil(() => (hopping = page.Transform.Children.FirstOrDefault(icon => icon.LocalScale.x > 1)?.Name ?? "") != "");
            Assert.NotEqual(previous, hopping);
            previous = hopping;
            Host.StepUntil(() => page.Transform.Children.All(icon => icon.LocalScale.x <= 1));
        }
    }

    [Fact]
    public void The_last_icons_in_view_hop_as_often_as_the_first()
    {
        AddCamera().Size = 384;
        var page = new SceneObject();
        for (var i = 0; i < 40; i++)
        {
            var icon = Child(page, $"{i}");
            // Only the first eight icons are in view.
            icon.Transform.Position = new(i < 8 ? 0 : 2000, 0, 0);
            icon.AddComponent<BoxCollider>();
            icon.AddComponent<Animation>().AddClip(new() { Name = "HOP" });
        }
        page.AddComponent<Map_PlayIconsAnimations>();
        var hopsOfLastFour = 0;
        for (var hop = 0; hop < 60; hop++)
        {
            Host.StepUntil(() => page.Transform.Children.Any(icon => icon.LocalScale.x > 1));
            if (page.Transform.Children.First(icon => icon.LocalScale.x > 1).SiblingIndex >= 4) hopsOfLastFour++;
            Host.StepUntil(() => page.Transform.Children.All(icon => icon.LocalScale.x <= 1));
        }
        // The icons with index 4 to 7 are half of the eight in view, so about 30 of the 60 hops
        // should be theirs. The range leaves room for chance, but a choice that leans to the first
        // icons falls below 20.
        Assert.InRange(hopsOfLastFour, 20, 40);
    }

    [Fact]
    public void A_promo_icon_that_is_dragged_locks_all_until_it_is_gone()
    {
        new SceneObject().AddComponent<InputMT>();
        var icon = new SceneObject().AddComponent<Map_CrossScrollConnection>().SceneObject;
        Host.Step();
        // A press alone does not lock. The lock comes only when the icon has moved while pressed,
        // here by 2 units, because a plain tap must stay possible.
        icon.SendMessage("OnMouseDownMT");
        Host.Step();
        Assert.False(OpenUIViewPromo.lockPromoTouches);
        icon.Transform.Position = new(2, 0, 0);
        Host.Step();
        Assert.True(OpenUIViewPromo.lockPromoTouches);
        // Switching the icon off releases the static lock at once, with no step between. The
        // finger's release arrives afterwards and must neither fail nor log anything.
        icon.SetActive(false);
        Assert.False(OpenUIViewPromo.lockPromoTouches);
        icon.SendMessage("OnMouseUpMT");
        AssertSilent();
    }

    /// <summary>
    /// An entry names its platform by text or by number, and in the first case the later one, given
    /// by number, wins. An entry for another platform, a link with the file scheme and text that is
    /// not valid JSON each leave defaultUri in use.
    /// </summary>
    [Theory]
    [InlineData("""[{"Platform":"android","Link":"https://a.test"},{"Platform":11,"Link":"https://b.test"}]""", "https://b.test")]
    [InlineData("""[{"Platform":"ios","Link":"https://a.test"}]""", "https://own.test")]
    [InlineData("""[{"Platform":"android","Link":"file:///etc"}]""", "https://own.test")]
    [InlineData("[{", "https://own.test")]
    public void The_privacy_link_is_the_last_safe_one_of_this_platform(string stored, string link)
    {
        PlayerPrefs.SetString(QJ_UriOpenPrivacyPolicy.PrivacyPolicyLinkKey, stored);
        Assert.Equal(link,
            new SceneObject().AddComponent<QJ_UriOpenPrivacyPolicy>(button => button.defaultUri = "https://own.test").GetUri());
    }

    [Fact]
    public void A_view_without_a_template_blocks_nothing()
    {
        var button = new SceneObject().AddComponent<SuperOpenUIButton>();
        button.modeUIView = VornAppUIViewMode.InfoView;
        button.uriUIView = "UI/None";
        // The parental gate and the touch effect are switched off so that neither takes part in
        // the touch. UI/None yields no view, so isShowUIView must stay false, or the app would
        // count as covered by a view that is not there.
        button.widgetSettings.parentalGate = false;
        button.widgetSettings.isTouchEffect = false;
        button.Touch();
        Assert.False(AppState.instance.isShowUIView);
    }

    /// <summary>
    /// A volume of 0 is a real setting and must not be taken for a missing one. Only globals
    /// without the key give the full volume of 1.
    /// </summary>
    [Theory]
    [InlineData("JollyDishes/SystemVolume: 0.5", 0.5f)]
    [InlineData("JollyDishes/SystemVolume: 0", 0)]
    [InlineData("Other: 0", 1)]
    public void The_settings_button_clicks_at_the_volume_that_the_globals_give(string globals, float volume)
    {
        Author("globals.yaml", globals);
        Author("resources/Sounds/POP.ogg", GameSound("POP"));
        var button = new SceneObject();
        button.AddComponent<WJ_SettingsButton>().ClickSound = "POP";
        button.SendMessage("OnMouseDownMT");
        button.SendMessage("OnMouseUpAsButtonMT");
        Assert.Equal(volume, Assert.Single(PlayingSounds.All).Volume);
    }

    /// <summary>
    /// The window is twice as wide as high, so a camera size of 384 shows 768 to each side and 384
    /// upwards. Half the button and the indent give y = 384 - 40 - 10 = 334 and would give x =
    /// -708. The wide screen adds a tenth of the width of 1536, which is 153.6, and so x = -554.4.
    /// </summary>
    [Fact]
    public void An_upper_corner_stands_further_in_on_a_very_wide_screen()
    {
        Host.Resize(1536, 768);
        AddCamera().Size = 384;
        var button = new SceneObject();
        button.AddComponent<BoxCollider>().Size = new(100, 80, 1);
        button.AddComponent<WJ_ButtonPositioner>().indent = 10;
        Host.Step();
        Assert.True(Vector2.Distance(new(-554.4f, 334), button.Transform.LocalPosition) < 0.01f);
    }

    /// <summary>
    /// The pressed size grows away from zero on both axes while x keeps its sign. Adding 0.1 to x
    /// as it stands would give -1.9 and shrink the mirrored side. Leaving the button must restore
    /// the exact scale.
    /// </summary>
    [Fact]
    public void A_mirrored_button_does_not_turn_over_under_the_finger()
    {
        var button = new SceneObject();
        button.Transform.LocalScale = new(-2, 2, 1);
        button.AddComponent<WJ_BackButton>();
        button.SendMessage("OnMouseDownMT");
        Assert.Equal(new Vector3(-2.1f, 2.1f, 1), button.Transform.LocalScale);
        button.SendMessage("OnMouseExitMT");
        Assert.Equal(new Vector3(-2, 2, 1), button.Transform.LocalScale);
    }

    /// <summary>
    /// The size has to be used without the sign of the scale. Centred at (-974, 728), a button of
    /// 100 by 80 has its outer edges at -1024 and 768, while a width of -100 would push it
    /// outwards. BtnCloseLocation stands 50 further in on both axes.
    /// </summary>
    [Theory]
    [InlineData(typeof(WJ_ButtonPositioner), -974, 728)]
    [InlineData(typeof(BtnCloseLocation), -924, 678)]
    public void A_mirrored_button_stays_inside_its_corner(Type placer, float x, float y)
    {
        AddCamera();
        var button = new SceneObject();
        button.Transform.LocalScale = new(-1, 1, 1);
        button.AddComponent<BoxCollider2D>().Size = new(100, 80);
        button.AddComponent(placer);
        Host.Step();
        Assert.Equal(new Vector3(x, y), button.Transform.LocalPosition);
    }
}
