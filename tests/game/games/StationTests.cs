/*
 * Checks the single steps of the wash and fuel stations: placing a vehicle, naming its clip,
 * hanging mud on it and fading it, measuring how full a letter is, and choosing the look of the
 * water. Most tests build a small tree of objects with Family, fill in an action and call Enter by
 * hand, with no graph around it. Actions that take time also need Update once per frame until they
 * report Finished. One test instead loads a small graph, because what it checks is a value that
 * the graph leaves out.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Pipes;
using static Kelvo.ToolKit.Games.XJ_WASH_GetCarAnimationNameByType;

namespace JollyDish.Tests.Games;

public sealed class StationTests : GameTest
{
    [Theory]
    [InlineData("BULDOSER", 2422, 19, 596, 0.9f)]
    [InlineData("SLEDGE", 0, 0, 0, 1)]
    public void A_vehicle_starts_and_stops_on_its_own_line(string name, float x, float y, float stop, float scale)
    {
        var car = new SceneObject(name);
        var end = new SceneObject("End");
        // The depth of 7 has to survive, while x and y are replaced. SLEDGE stands for a name
        // without a line of its own: it starts and stops at zero and keeps scale 1.
        car.Transform.Position = new(1, 1, 7);
        new XJ_WASH_LOCATE_CAR { Car = car, CarEnd = end }.Enter();
        Assert.Equal((new Vector3(x, y, 7), new Vector3(stop, y, 7)), (car.Transform.Position, end.Transform.Position));
        Assert.Equal(scale, car.Transform.LocalScale.x);
    }

    [Theory]
    [InlineData("BLUE_CAR")]
    [InlineData("BULDOSER")]
    [InlineData("PINK_CAR")]
    [InlineData("RED_CAR")]
    [InlineData("VIOLET_CAR")]
    [InlineData("YELLOW_BIKE")]
    [InlineData("YELLOW_CAR")]
    public void A_vehicle_also_feels_touches_on_what_stands_behind_its_driver(string name)
    {
        var camera = AddCamera();
        var car = EngineObject.Clone(Assets.Load<SceneObject>($"Games/WASH_STATION/{name}")!);
        car.SetActive(true);
        Host.Step();
        var back = car.Transform.FindDescendant("Back")!;
        var shown = back.GetComponent<Renderer>()!.Bounds;
        // A point 10 units under the upper edge of what is visible: with a height of 200 it lies
        // 90 above the centre. The camera then moves over it in x and y only, and the touch must
        // find the parent of Back.
        var top = shown.center + new Vector3(0, shown.Size.y / 2 - 10, 0);
        camera.Transform.Position += top with { z = 0 };
        Assert.Equal(back.Parent!.SceneObject, InputMT.Raycast(camera.WorldToScreen(top)));
    }

    [Theory]
    [InlineData("BLUE_CAR", AnimationType.FastMoving, "Car5_FastGo")]
    [InlineData("YELLOW_CAR", AnimationType.Stop, "Car4_Start_Stop")]
    [InlineData("YELLOW_CAR", AnimationType.FastStart, "Car4_StartFire")]
    [InlineData("SLEDGE", AnimationType.Start, "old")]
    public void Clips_are_named_by_vehicle_and_movement(string car, AnimationType type, string clip)
    {
        // The output is filled beforehand, so the SLEDGE case shows that a vehicle without clips
        // leaves the old name as it was.
        var action = new XJ_WASH_GetCarAnimationNameByType { Car = new SceneObject(car), AnimType = type, OutputAnimationName = "old" };
        action.Enter();
        Assert.Equal(clip, action.OutputAnimationName.Value);
    }

    [Fact]
    public void Mud_sticks_to_the_untagged_parts()
    {
        // Two parts share the name DOME, so only the tag can explain why the first gets nothing.
        // The three patches spread as 0, 1 and 2 over the parts.
        var car = Family("VIOLET_CAR", "DOME", "DOME", "BODY1");
        var mud = new ArrayVar<SceneObject?>([]);
        car.Transform.GetChild(0).SceneObject.Tag = "Glass";
        new XJ_WASH_CreateMud { sceneObject = car, mudHolder = Family("Mud", "0", "1", "2"), MudObjectsArray = mud }.Enter();
        Assert.Equal([0, 1, 2], car.Transform.Children.Select(part => part.ChildCount));
        Assert.Equal(new Vector3(-360, -53, -3), mud[2]!.Transform.LocalPosition);
    }

    [Fact]
    public void The_next_vehicle_gets_the_mud_of_the_last()
    {
        var holder = Family("Mud", "0", "1", "2");
        var mud = new ArrayVar<SceneObject?>([]);
        // Holder and array are shared by both vehicles. A patch hangs on a part and the part on
        // the vehicle, so the second round fails if any patch stays on the first vehicle.
        foreach (var car in new[] { Family("VIOLET_CAR", "DOME", "BODY1"), Family("YELLOW_CAR", "BODY4") })
        {
            new XJ_WASH_CreateMud { sceneObject = car, mudHolder = holder, MudObjectsArray = mud }.Enter();
            Assert.All(mud.Items, patch => Assert.Equal(car.Transform, patch!.Transform.Parent!.Parent));
        }
    }

    [Fact]
    public void Three_patches_fade_within_the_time_of_one()
    {
        var fade = new XJ_WASH_DisappearMud { sceneObjects = [Family("0"), Family("1"), Family("2")], timeToFinish = 1f };
        Host.StepSeconds(0.1f);
        fade.Enter();
        var frames = 0;
        // Nothing steps the host here, so each Update counts the frame time of the last step, a
        // sixtieth of a second. One second takes 60 or 61 updates; patches fading one after
        // another would take about 180, still below the limit of 200.
        while (!fade.Finished && frames < 200)
        {
            fade.Update();
            frames++;
        }
        Assert.InRange(frames, 60, 61);
    }

    /// <summary>
    /// The expected values show the start that is filled in: a goal of 0 begins at 1, other goals
    /// begin at 0. Halfway to 0.6 is therefore 0.3.
    /// </summary>
    [Theory, InlineData(0, 0.5f), InlineData(1, 0.5f), InlineData(0.6f, 0.3f)]
    public void A_fade_without_a_start_still_takes_its_time(float goal, float halfway)
    {
        var mud = Card("Mud", 0, 0, 10, 10);
        // The invariant format writes 0.6 with a point whatever the language of the machine, as
        // the YAML needs it.
        Author("resources/Fade.graph.yaml", FormattableString.Invariant($$"""
            states: { Fade: { do: [ FadeBetween: { sceneObjects: [self], timeToFinish: 1, ToAlpha: {{goal}} } ] } }
            """));
        mud.AddComponent<StateMachine>().Graph = Assets.Load<Graph>("Fade");
        Host.StepSeconds(0.5f);
        Assert.Equal(halfway, mud.GetComponent<Renderer>()!.Material!.Color.a, 0.05f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_letter_is_full_also_when_its_chains_stop_their_water_at_the_end(bool stops)
    {
        var letter = Family("Letter", "Stroke1", "Stroke2");
        foreach (var stroke in letter.Transform.Children)
        {
            var inlet = CentreLinePipes.Stroke(stroke, [new(0, 0), new(400, 0)], 20, new("tube"));
            stroke.SceneObject.AddComponent<JD4_PipeSystem>(chain =>
            {
                chain.StartingPipe = inlet;
                chain.activated = true;
                chain.deactivateSelf = stops;
                chain.AutoManualSegment = false;
                chain.FlowSpeed = 400;
            });
        }
        Host.Step();
        var measure = new XJ_WASH_GetProgress { sceneObject = letter, TotalLenght = 0f };
        measure.Enter();
        // A stroke of 400 units at a speed of 400 fills in about one second, or 60 frames, so 120
        // leave ample room. A chain that has switched itself off must still count as full.
        for (var frame = 0; frame < 120 && !measure.Finished; frame++)
        {
            Host.Step();
            measure.Update();
        }
        Assert.True(measure.Finished);
        Assert.Equal(100, measure.TotalLenght.Value);
    }

    [Theory]
    [InlineData("notes", 5)]
    [InlineData("milk", 3)]
    public void Fuel_colours_every_stroke_and_starts_the_first(string symbol, int index)
    {
        var letter = Family("Letter", "Stroke1", "Stroke2");
        var strokes = letter.Transform.Children.Select(child => child.SceneObject.AddComponent<JD4_PipeSystem>()).ToArray();
        // Each look carries its own index as its hue, so the hue found on a stroke tells which
        // entry was chosen. Both strokes get it, but only the first one runs.
        var fuels = Enumerable.Range(0, 6).Select(hue => new QY_GAS_CheckNameSymbol.WaterPArams { hueValue = hue }).ToArray();
        new QY_GAS_CheckNameSymbol { nameSymbol = symbol, letterGo = letter, waterArray = fuels }.Enter();
        Assert.Equal([((float)index, true), (index, false)], strokes.Select(stroke => (stroke.hueValue, stroke.activated)));
    }

    [Fact]
    public void Fuel_without_a_look_flows_too()
    {
        var letter = Family("Letter", "Stroke");
        var chain = letter.Transform.GetChild(0).SceneObject.AddComponent<JD4_PipeSystem>();
        new QY_GAS_CheckNameSymbol { nameSymbol = "fire", letterGo = letter }.Enter();
        Assert.True(chain.activated);
    }

    private static SceneObject Family(string name, params string[] children)
    {
        var parent = new SceneObject(name);
        // Children keep the order of the arguments, and names may repeat. Tests rely on this when
        // they take a child by its index.
        foreach (var child in children) new SceneObject(child).Transform.SetParent(parent.Transform);
        return parent;
    }
}
