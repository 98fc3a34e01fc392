using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// The line "touch [var=NAME] [alpha=LEAST] [all] [cam=VARIABLE]" tests whether its object was pressed in this frame. The variable [touch],
/// or [NAME], gets the answer. With "alpha", a press hits the object only where its picture is at least this opaque. With "all", a press on
/// a child of the object counts too. With "cam", the variable's camera is used instead of the main camera.
/// Script lines that are indented below "touch" do the same for their own objects. For a line without an object, a press anywhere counts.
/// </summary>
public sealed class Stage_Touch : InstantStage
{
    /// <summary>Used for a line without "alpha". A press then hits the object anywhere in its box.</summary>
    private const float AnyOpacity = -1;

    /// <summary>Sets the variable to true on a hit. Otherwise the variable stays as it is.</summary>
    public static bool Test(Transform? target, float alpha, Ray ray, float distance, string name, bool recursive)
    {
        if (!target) return false;
        if (!ObjectUtils.DetectSpriteCollision(target, alpha, ray, distance, bounds: default, ownBox: true))
            return recursive && target.Children.Any(child => Test(child, alpha, ray, distance, name, recursive));
        ScenarioPlayer.SetBoolVar(name, true, brackets: true);
        return true;
    }

    public static bool Test(SceneObject? target, float alpha, Ray ray, float distance, string name, bool recursive) =>
        Test(target?.Transform, alpha, ray, distance, name, recursive);

    public static bool Test(SceneObject? target, float alpha, string name, bool recursive) =>
        Test(target?.Transform, alpha, name, recursive);

    /// <summary>Tests the real mouse pointer with the main camera. The scripted pointer does not count here.</summary>
    public static bool Test(Transform? target, float alpha, string name, bool recursive) =>
        Camera.Main is { } camera && Test(target, alpha, camera.ScreenRay(Input.MousePosition), camera.Far - camera.Near, name, recursive);

    protected override void Run(string cmd, string[] args)
    {
        var defaultName = FindArg(args, "var", "touch");
        List<(ScenarioEntry entry, string[] words)> lines = [(source!, args)];
        foreach (var line in source!.subentries ?? [])
        {
            if (line.val_data.Contains(Stage_Nested.IgnoreEntry)) continue;
            var text = RemoveComments(line.val_data);
            // A line without an object counts a press anywhere, and a comment must not do that.
            var isComment = text == "" && line is { val_data: not "", obj_data: null };
            if (!isComment) lines.Add((line, text.Split([' ', '\r', '\n', '\t'])));
        }
        // Several lines may share a variable, so all variables are set to false before the first test.
        foreach (var (_, words) in lines) ScenarioPlayer.SetBoolVar(FindArg(words, "var", defaultName), false, brackets: true);
        if (!InputMT.GetMouseButtonDown(0)) return;
        var camera = CameraIn(FindArg(args, "cam", "")) ?? Camera.Main;
        foreach (var (entry, words) in lines) TestLine(entry, words, FindArg(words, "var", defaultName), camera);
    }

    private void TestLine(ScenarioEntry line, string[] words, string name, Camera? camera)
    {
        // An object that was destroyed cannot be pressed any more, and the script must not wait for that.
        var thing = ObjectOf(SubstituteObj(line));
        if (thing == null)
        {
            ScenarioPlayer.SetBoolVar(name, true, brackets: true);
            return;
        }
        if (!camera) return;
        var ray = camera.ScreenRay(InputMT.mousePosition);
        foreach (var target in IterateGroup<Transform>(thing, use_group: true))
            Test(target, FindFloatArg(words, "alpha", AnyOpacity), ray, camera.Far - camera.Near, name, ArgsContain(words, "all"));
    }

    private Camera? CameraIn(string variable)
    {
        if (variable == "") return null;
        var thing = Locals.GetObjVar(variable, dflt: null, brackets: true)
            ?? ScenarioPlayer.GetObjVar(variable, dflt: null, brackets: true);
        return ObjectOf(thing)?.GetComponent<Camera>();
    }
}

/// <summary>The line "pressbtn" presses its sprite widget with the scripted pointer, for this frame and the next.</summary>
public sealed class Stage_PressBtn : Stage
{
    private int updatesLeft;

    public override void Init(string cmd, string[] args)
    {
        is_finished = true;
        if (OwnObject?.GetComponent<SpriteGUIWidget>() is not { } widget || MouseEmulator.Instance is not { } pointer) return;
        // The widget counts as the one under the pointer in this frame and in one more frame.
        SpriteGUIController.Instance?.EmulateMouseCollision(widget, frames: 1);
        pointer.SetButton(0, held: true);
        // The value 1 means that the button went down in this frame.
        pointer.SetButtonDelta(0, value: 1);
        // After the next frame, the pointer copies the real mouse again. This also releases the button, unless the user holds it.
        pointer.IgnoreUserThroughNextFrame();
        // The first update comes in the frame of the press, and the second in the next frame.
        updatesLeft = 2;
        is_finished = false;
    }

    public override void Update()
    {
        updatesLeft--;
        if (updatesLeft <= 0) is_finished = true;
    }
}

/// <summary>The line "setmousebtn [BUTTON] [0 or 1]" presses or releases a button of the scripted pointer.</summary>
public sealed class Stage_SetMouseBtn : InstantStage
{
    protected override void Run(string cmd, string[] args) =>
        MouseEmulator.Instance?.SetButton(IntArgAt(args, 0, 0), IntArgAt(args, 1, 0) != 0);
}
