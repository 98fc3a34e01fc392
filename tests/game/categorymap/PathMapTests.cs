/*
 * Checks the graph actions that lay out and animate maps whose icons follow a path: placing icons,
 * tilting links, picking an icon to animate and building the strip of windows. No graph runs here;
 * each test creates the action, fills its variables and calls Enter, which does its work before
 * returning. Several tests enter the same action repeatedly, because counters and the last pick
 * must carry over from one call to the next.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;

namespace JollyDish.Tests.CategoryMap;

/// <summary>The actions for maps whose icons stand along a path.</summary>
public sealed class PathMapTests : GameTest
{
    /// <summary>
    /// The column width is icoStep times a factor that follows the screen's aspect. 1500 by 1000
    /// gives 300 × 1.5 = 450, while 2200 by 1000 gives 510, a factor of 1.7 and not the full 2.2.
    /// </summary>
    [Theory]
    [InlineData(2200, 510)]
    [InlineData(1500, 450)]
    public void Icons_stand_two_to_a_column_and_take_four_heights_in_turn(int width, float step)
    {
        Host.Resize(width, 1000);
        AddCamera();
        var icon = new SceneObject("Icon");
        var graphsCounter = new Var<int>(0);
        var place = new ZJ_SetIcoPosition
        {
            Owner = icon,
            icoStep = 300f,
            counterYpos = graphsCounter,
            yPosForIco = new([1, 2, 3, 4, 99]),
        };
        // Positions are in columns, with icons at the middle of theirs. At a step of 450 the first
        // two stand at x = 225, the next two at 675 and the last two at 1125.
        foreach (var (columns, y) in ((float, float)[])[(0.5f, 1), (0.5f, 2), (1.5f, 3), (1.5f, 4), (2.5f, 1), (2.5f, 2)])
        {
            place.Enter();
            Assert.Equal(0, Vector3.Distance(new(columns * step, y, -100), icon.Transform.LocalPosition), 0.01f);
        }
        Assert.Equal(4, graphsCounter.Value);

        // The map has returned from a game, and its graph places all icons anew.
        place.icoStep.Value = 300;
        // The variables live on between visits, so a new round needs them set back first. Without
        // that the seventh icon would carry on from the sixth instead of standing at half a step
        // and height 1.
        place.aspect.Value = 0;
        place.icoCounter.Value = 0;
        graphsCounter.Value = 0;
        place.Enter();
        Assert.Equal(0, Vector3.Distance(new(step / 2, 1, -100), icon.Transform.LocalPosition), 0.01f);
    }

    [Fact]
    public void Icons_with_a_graph_each_share_only_the_counters()
    {
        AddCamera();
        // These variables are shared by six separate actions. As a new action has no memory of its
        // own, the heights can run 1 2 3 4 1 2 only if the position in the sequence is kept in
        // them.
        Var<float> step = new(300), x = new(0), aspect = new(0);
        Var<int> icons = new(0), rows = new(0);
        List<float> heights = [];
        for (var i = 0; i < 6; i++)
        {
            var icon = new SceneObject("Icon");
            new ZJ_SetIcoPosition
            {
                Owner = icon,
                icoStep = step,
                posX = x,
                aspect = aspect,
                yPosForIco = new([1, 2, 3, 4]),
                icoCounter = icons,
                counterYpos = rows,
            }.Enter();
            heights.Add(icon.Transform.LocalPosition.y);
        }
        Assert.Equal([1, 2, 3, 4, 1, 2], heights);
    }

    /// <summary>
    /// With two heights the third icon wraps round to the first. An empty list must neither fail
    /// nor move the icon vertically, so it keeps the 7 it had.
    /// </summary>
    [Theory]
    [InlineData(2, "1 2 1")]
    [InlineData(0, "7 7 7")]
    public void Icons_take_fewer_heights_in_turn_and_without_any_keep_their_own(int heights, string taken)
    {
        AddCamera();
        var icon = new SceneObject("Icon");
        icon.Transform.LocalPosition = new(0, 7, 0);
        var place = new ZJ_SetIcoPosition { Owner = icon, icoStep = 300f, yPosForIco = new([.. ((float[])[1, 2, 3]).Take(heights)]) };
        List<float> seen = [];
        for (var i = 0; i < 3; i++)
        {
            place.Enter();
            seen.Add(icon.Transform.LocalPosition.y);
        }
        Assert.Equal(taken, string.Join(' ', seen));
    }

    /// <summary>
    /// Links are matched to icons by index. Pressing icon 4 turns link 3 by 2 degrees and link 4 by
    /// -2, which reads as 358. Icon 14 is the last one, so only the link before it tilts; icons 0
    /// and 3 are not at a bend.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(3, "")]
    [InlineData(4, "3:2 4:358")]
    [InlineData(14, "13:2")]
    public void A_pressed_icon_at_a_bend_tilts_its_links_until_it_is_released(int index, string tilted)
    {
        var map = new SceneObject("Map");
        var icons = Enumerable.Range(0, 15).Select(_ => Child(map, "Icon")).ToList();
        var links = Child(map, "CONNECTORS");
        icons.ForEach(_ => Child(links, "Link"));
        var bounce = new Omnix_MapIcoBounce { Owner = icons[index], startScale = Vector3.One, clickedScale = new Vector3(2, 3, 1) };
        bounce.Enter();
        Assert.Equal((new Vector3(2, 3, 1), tilted), (icons[index].Transform.LocalScale, Tilted()));
        // The same action is entered again with the other mode; it has to restore startScale and
        // also turn the links back to zero.
        bounce.mode = MapBounce.UnClicked;
        bounce.Enter();
        Assert.Equal((Vector3.One, ""), (icons[index].Transform.LocalScale, Tilted()));

        string Tilted() => string.Join(' ', links.Transform.Children
            .Where(link => link.LocalEulerAngles.z != 0).Select(link => $"{link.SiblingIndex}:{link.LocalEulerAngles.z:0}"));
    }

    [Fact]
    public void A_graph_may_ask_only_for_the_speed_of_the_picked_clip()
    {
        var map = new SceneObject("Map");
        Child(map, "Icon").AddComponent<Animation>().AddClip(new() { Name = "W_14" });
        // The output for the picked object is left unset on purpose: the action must cope with
        // that and still change the speed, here from 1 to 0.5.
        var pick = new Omnix_MapGetRandomAnim { Owner = map, speed = 1f };
        pick.Enter();
        Assert.Equal(0.5f, pick.speed.Value);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(6)]
    public void No_icon_is_picked_twice_in_a_row(int icons)
    {
        var map = new SceneObject("Map");
        for (var i = 0; i < icons; i++) Child(map, "Icon");
        var pick = new Omnix_MapGetRandomAnim { Owner = map, sceneObject = new Var<SceneObject?>(null) };
        // The first visit compares with null, so it also proves that something was picked. Twenty
        // visits make a repeat hard to miss: a free draw among three icons would avoid one less
        // than once in 2,000 times.
        for (var visit = 0; visit < 20; visit++)
        {
            var previous = pick.sceneObject.Value;
            pick.Enter();
            Assert.NotEqual(previous, pick.sceneObject.Value);
        }
    }

    /// <summary>
    /// Groups of windows repeat every 980, and arrPos gives the places inside a group. With two
    /// places the third window starts the next group at 980 and the fourth stands at 980 + 200 =
    /// 1180. Without places each window forms a group of its own.
    /// </summary>
    [Theory]
    [InlineData(4, "0 200 400 600 980")]
    [InlineData(2, "0 200 980 1180 1960")]
    [InlineData(0, "0 980 1960 2940 3920")]
    public void The_strip_has_a_window_for_each_icon_in_the_fixed_order(int places, string expected)
    {
        SceneObject template = new("Window"), strip = new("Strip"), icons = new("Icons");
        for (var i = 0; i < 3; i++)
        {
            var layer = Child(template, "Layer");
            Child(layer, "Back");
            Child(layer, "Front").AddComponent<MeshRenderer>().SharedMaterial = new("hue");
        }
        // The icons are listed in the reverse of the expected order, so the windows cannot simply
        // be following the container.
        foreach (var code in (string[])["JYR", "PNE", "SRH", "TEF", "WHS"]) Child(icons, code);
        var build = new ZJ_SetMapJD4
        {
            goEtalonWnd = template,
            goParent = strip,
            gameIcoContainer = icons,
            arrPos = new([.. Enumerable.Range(0, places).Select(place => new Vector3(200 * place, 0))]),
            arrColors = new([Color.White, Color.Black]),
        };
        build.Enter();
        // The map has returned from a game.
        build.Enter();
        var windows = strip.Transform.Children;
        // Five windows after two calls show that the second build replaces the first. The template
        // has three layers, so the icon moved into a window is its child 3.
        Assert.Equal(["Window0 WHS", "Window1 TEF", "Window2 SRH", "Window3 PNE", "Window4 JYR"],
            windows.Select(window => $"{window.Name} {window.GetChild(3).Name}"));
        Assert.Equal(expected, string.Join(' ', windows.Select(window => window.LocalPosition.x)));
        Assert.Equal(-450, Host.Find("JYR").Transform.Position.z);
    }
}
