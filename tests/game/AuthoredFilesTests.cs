using System.Reflection;
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests;

public sealed class AuthoredFilesTests : GameTest
{
    private const string Svg = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'>\n";

    /// <summary>
    /// Taken from the list of scenes, so a new scene is tested without a change here.
    /// </summary>
    public static TheoryData<string> AllScenes => [.. Scenes.Names];

    [Fact]
    public void Every_authored_file_loads_without_a_fault()
    {
        ProjectContext.Prepare();
        var faults = AuthoredCheck.Run();
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void No_two_actions_answer_to_one_name()
    {
        // Lists each action under its class name and under its further names, then keeps the names
        // that lead to more than one type. If A is also named B and there is a class B, the group
        // B holds two. Actions declared in this test assembly do not count.
        var shared =
            from type in TypeRegistry.All(typeof(MachineAction))
            where type.Assembly != GetType().Assembly
            from name in (type.GetCustomAttribute<AlsoNamedAttribute>()?.Names ?? []).Append(type.Name)
            group type.FullName by name into named
            where named.Count() > 1
            select $"{named.Key}: {string.Join(", ", named)}";
        Assert.False(shared.Any(), string.Join('\n', shared));
    }

    [Theory, MemberData(nameof(AllScenes))]
    public void A_scene_runs_for_some_seconds_in_silence(string scene)
    {
        // A fixed seed gives the same random choices in each run, so a failure can be repeated.
        Rng.Seed(1);
        StartGame(scene);
        Host.Step();
        Assert.Equal(scene, Scenes.Active?.Name);
        Host.StepSeconds(6);
        // Warnings count as much as errors, and both are put into the message.
        Assert.True(Host.Errors.Length + Host.Warnings.Length == 0, string.Join('\n', [.. Host.Errors, .. Host.Warnings]));
        // A sound without a group goes on when the player has switched the sounds off.
        Assert.Empty(Search.All<AudioSource>(includeInactive: true).Where(source => !source.Group).Select(source => source.Name));
    }

    /// <summary>
    /// The first text goes into the state A of a machine on the object A, the second must occur in
    /// the message. Most rows hold a misspelt name, a text where an object is wanted or a field
    /// without effect. An unquoted # after a space begins a comment in YAML, so the colour would be
    /// lost, and the message asks for quotation marks. The last row lacks a bracket; its empty text
    /// means that only the place of the fault is checked.
    /// </summary>
    [Theory]
    [InlineData("do: [ Call: { call: Speaker.Sai } ]", "\"Sai\"")]
    [InlineData("do: [ Call: { call: Speeker.Say } ]", "\"Speeker\"")]
    [InlineData("do: [ Field: { path: Camera.sise, set: 1 } ]", "\"sise\"")]
    [InlineData("do: [ Field: { path: Transform.Position.q, set: 1 } ]", "\"q\"")]
    [InlineData("do: [ Enable: { component: Camra } ]", "\"Camra\"")]
    [InlineData("do: [ Enable: { machine: Other } ]", "\"Other\"")]
    [InlineData("do: [ PlayAnimation: { animation: HOPP } ]", "no clip \"HOPP\"")]
    [InlineData("do: [ LoadScene: { scene: NOPE } ]", "no scene \"NOPE\"")]
    [InlineData("do: [ Delay: { sendEvent: LATER } ], on: { LATE: A }", "\"LATER\"")]
    [InlineData("do: [ Call: { call: StateMachine.RaiseEvent, with: HEY } ]", "\"HEY\"")]
    [InlineData("on: { MouseMT/Dwon: A }", "\"MouseMT/Dwon\"")]
    [InlineData("do: [ CheckIfEmpty: { Object: Eye } ]", "\"Eye\" is a text here, not an object")]
    [InlineData("do: [ Field: { path: AudioSource.clip, set: Sounds/POP } ]", "\"Sounds/POP\" is a text here, not an object")]
    [InlineData("do: [ Field: { path: Picture.material, set: RED } ]", "in a variable of the kind Material")]
    [InlineData("do: [ Call: { call: Pickup.Load, with: Eye } ]", "\"Eye\" is a text here, not an object")]
    [InlineData("do: [ WJ_AddComponent: { property: { on: Eye } } ]", "\"Eye\" is a text here, not an object")]
    [InlineData("do: [ WJ_DestroyComponents: { component: [Animation] } ]", "counts only with LightVersion: false")]
    [InlineData("do: [ SetValue: { value: #ff0000 } ]", "quotation marks")]
    [InlineData("do: [ SetValue: { value: #fff } ]", "quotation marks")]
    [InlineData("do: [ Glyde: { to: [1, 2] } ]", "perhaps Glide is meant")]
    [InlineData("do: [ Glide: { toObject: /A, to: [1, 2] } ]", "\"to\" has no effect")]
    [InlineData("do: [ Drag: { zed: 1 } ]", "Drag has no field \"zed\"; its fields: ")]
    [InlineData("do: [ Delay: { seconds: 1 ]", "")]
    public void A_faulty_state_is_told_with_file_and_line(string state, string told) =>
        AssertOneFault("scenes/A.yaml", $"- name: A\n  with: {{ StateMachine: {{ states: {{ A: {{ {state} }} }} }} }}", told);

    /// <summary>
    /// Here the whole file is given. In the rows with "at", the brackets are missing: within braces
    /// the comma ends the value, so "at: 0, -60" is read as at 0 and a second key -60. Rows with
    /// "template: Doll" rely on the variables and children that AuthorDoll writes. In the mesh,
    /// bones are counted from 0, so a list of one bone has no bone 1.
    /// </summary>
    [Theory]
    [InlineData("scenes/A.yaml", "- name: A\n  with: { Speaker: { line: HALLO } }", "no voice line")]
    [InlineData("scenes/A.yaml", "- name: A\n  with: { InputMTButton: { buttonName: Escape } }", "no key \"Escape\"")]
    [InlineData("scenes/A.yaml", "- name: A\n  with: { BackgroundMusicPlayer: { clipPath: POPP } }", "no sound \"POPP\"")]
    [InlineData("scenes/A.yaml", "- name: A\n  with: { Ticklish: { sound: POPP } }", "no sound \"Sounds/POPP\"")]
    [InlineData("scenes/A.yaml", "- template: Doll\n  children: [{ name: Eye, active: false }]", "\"Eye\" below Head")]
    [InlineData("scenes/A.yaml", "- template: Doll\n  with: { StateMachine: { variables: { freind: self } } }", "\"freind\"")]
    [InlineData("scenes/A.yaml", "- template: Doll\n  with: { StateMachine: { variables: { friend: /Nobody } } }", "\"/Nobody\"")]
    [InlineData("scenes/A.yaml", "- name: A\n  with: { StateMachine: { variables: { part: { kind: object } }, "
        + "states: { A: { do: [ QX_Dictionary: { key: $part, myDictionary: [{ key: Eye }] } ] } } } }", "\"Eye\" is a text here")]
    [InlineData("scenes/A.yaml",
        "- name: A\n  with: { StateMachine: { variables: { me: 1 }, states: { A: { do: [ SetValue: { value: me } ] } } } }",
        "written $me")]
    [InlineData("scenes/A.yaml", "- name: A\n  with: { StateMachine: { variables: { friend: { kind: object, value: /Nobody } }, "
        + "states: { A: { do: [ Bounce: { target: $friend } ] } } } }", "\"/Nobody\"")]
    [InlineData("scenes/A.yaml", "- template: Doll\n  children: [{ name: Haed, active: false }]", "no child \"Haed\"")]
    [InlineData("scenes/A.yaml", "- name: A\n  at: 0, -60", "2 or 3 numbers in brackets")]
    [InlineData("scenes/A.yaml", "-\n  { name: A, at: 0, -60 }", "[0, -60]")]
    [InlineData("resources/GamesOrder.data.yaml", "type: GamesOrder\ngames: [{ category: MAHT }]\ncategory: [MATH]", "only MATH")]
    [InlineData("scenes/A.yaml", "- name: A\n\twith: { Speaker: {} }", "not by a tab")]
    [InlineData("resources/A.clip.yaml", "tracks:\n  self trun.z: [[0, 1]]", "\"trun.z\"")]
    [InlineData("resources/A.mesh.yaml", "vertices: [[0, 0]]\nweights: [[1, 1]]\nbones: [[0, 0]]", "no bone 1")]
    [InlineData("resources/A.svg", Svg + "<circle r='4' visibility='hidden'/></svg>", "\"visibility\"")]
    [InlineData("resources/A.svg", Svg + "<circle r='4' style='paint-order: stroke'/></svg>", "\"paint-order\"")]
    [InlineData("resources/A.svg", Svg + "<defs><style/></defs></svg>", "<style>")]
    [InlineData("resources/A.svg", Svg + "<defs><pattern id='p'/></defs></svg>", "<pattern>")]
    [InlineData("resources/A.svg", Svg + "<clipPath clipPathUnits='objectBoundingBox'/></svg>", "\"clipPathUnits\"")]
    [InlineData("resources/A.svg", Svg + "<rect width='100%' height='9'/></svg>", "percent")]
    [InlineData("resources/A.svg", Svg + "<circle r='4' fill='url(#none)'/></svg>", "refers to nothing")]
    [InlineData("resources/A.svg", Svg + "<circle r='4' fill='blew'/></svg>", "no colour")]
    public void A_faulty_file_is_told_with_file_and_line(string file, string text, string told) => AssertOneFault(file, text, told);

    /// <summary>
    /// The variable holds objects, so the text Eye must be found in a plain list, in a copied one
    /// and in a list within a list. In the last row $parts itself is right and only [Eye] is told.
    /// </summary>
    [Theory]
    [InlineData("SetValue: { store: $parts, value: [Eye] }")]
    [InlineData("QX_ArrayCopy: { array: $parts, arrayCopy: [Eye] }")]
    [InlineData("QX_AddedArrayToArray: { storeArray: $parts, arrays: [$parts, [Eye]] }")]
    public void A_list_of_texts_is_told_where_objects_are_wanted(string action) =>
        AssertOneFault("scenes/A.yaml", "- name: A\n  with: { StateMachine: { variables: { parts: { kind: array of object } }, "
            + $"states: {{ A: {{ do: [ {action} ] }} }} }} }}", "\"Eye\" is a text here, not an object");

    /// <summary>A sound that no action can find under the written name would be silent without a word.</summary>
    [Theory]
    [InlineData("PlaySound: { clipName: SEA/shot_1 }", true)]
    [InlineData("PlaySound: { clipName: shot_1 }", false)]
    [InlineData("StopSounds: { nameSound: shot }", true)]
    [InlineData("StopSounds: { nameSound: SEA/shot_1 }", false)]
    [InlineData("WJ_MuteSound: { SoundName: shot_1 }", true)]
    [InlineData("WJ_MuteSound: { SoundName: shot }", false)]
    public void A_sound_is_started_by_its_path_and_stopped_by_its_name(string action, bool isRight)
    {
        // Playing needs the path below Sounds, with its folder. Stopping and muting go by the name
        // without the folder: StopSounds takes the shorter "shot", while WJ_MuteSound wants the
        // full "shot_1".
        Author("resources/Sounds/SEA/shot_1.ogg", GameSound("POP"));
        Author("scenes/A.yaml", $"- name: A\n  with: {{ StateMachine: {{ states: {{ A: {{ do: [ {action} ] }} }} }} }}");
        Assert.Equal(isRight, AuthoredCheck.Run().Length == 0);
    }

    [Fact]
    public void A_template_variable_keeps_its_kind_when_a_scene_sets_it()
    {
        AuthorDoll();
        // The scene gives bare values, and the kinds come from the template. "/Bear" has to become
        // the object, though Bear stands later in the file, and the whole number 2 has to stay a
        // float.
        Author("scenes/A.yaml",
            "- { name: Doll, template: Doll, with: { StateMachine: { variables: { friend: /Bear, speed: 2 } } } }\n- name: Bear");
        Host.Load("A");
        var machine = StateMachine.On(Host.Find("Doll"))!;
        Assert.Same(Host.Find("Bear"), machine.Variable<SceneObject>("friend").Value);
        Assert.Equal(2, machine.Variable<float>("speed").Value);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData(", BoxCollider: fit", true)]
    public void A_thing_that_waits_for_a_touch_needs_a_collider(string collider, bool isRight)
    {
        Author("resources/A.svg", Svg + "<circle r='4'/></svg>");
        // The collider text goes behind the closing brace of StateMachine, so that it becomes one
        // more component of Bell.
        Author("scenes/A.yaml",
            $"- name: Bell\n  with: {{ Picture: {{ file: A }}, StateMachine: {{ states: {{ A: {{ on: {{ MouseMT/Down: A }} }} }} "
                + $"}}{collider} }}");
        string[] expected = isRight ? [] : ["Bell waits for a touch, but has no collider"];
        // A fault reads like "scenes/A.yaml:2: Bell waits". The colon before the line number has
        // no space after it, so the split leaves the message as the second piece.
        Assert.Equal(expected, AuthoredCheck.Run().Select(fault => fault.Split(": ")[1]));
    }

    /// <summary>
    /// The friend has a kind but no value, and Eye lies below Head and not directly below the root.
    /// Several rows above depend on these names, and the template must have no fault of its own.
    /// </summary>
    private static void AuthorDoll() => Author("resources/Doll.yaml", """
        with: { StateMachine: { variables: { friend: { kind: object }, speed: 0.5 }, states: { Rest: {} } } }
        children: [{ name: Head, children: [{ name: Eye }] }]
        """);

    private static void AssertOneFault(string file, string text, string told)
    {
        AuthorDoll();
        Author(file, text);
        // Exactly one fault is allowed, so a mistake that is told twice fails the test as well.
        var fault = Assert.Single(AuthoredCheck.Run());
        Assert.Contains($"{file}:2: ", fault);
        Assert.Contains(told, fault);
    }
}
