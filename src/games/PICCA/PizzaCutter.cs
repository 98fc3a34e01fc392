using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Meshes;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The cutting wheel. It waits where the next cut begins, or where a cut was broken off. While a finger is down, the wheel follows the
/// finger.
/// </summary>
public sealed class PizzaCutter : Script
{
    private const float Reach = 220, Margin = 60;

    /// <summary>The length of the line <see cref="score"/> at the scale 1.</summary>
    private const float LineLength = 16;

    /// <summary>The share of its way that the wheel covers in each frame, towards the finger and back to its waiting place.</summary>
    private const float FollowShare = 0.7f, ReturnShare = 0.2f;

    public Transform? wheel;

    /// <summary>The line from the edge to where a cut was broken off.</summary>
    public Transform? score;

    /// <summary>The place where the wheel waits, and the place where the cut ends.</summary>
    public Vector3 from, to;

    /// <summary>True when the present cut is half done.</summary>
    private bool brokenOff;

    /// <summary>True if the finger has cut something since it came down.</summary>
    private bool hasCut;

    /// <summary>The side of the pizza from which the present stroke comes: <see cref="CutStart"/> or <see cref="to"/>.</summary>
    private Vector3 strokeSide;

    private Vector3 NearerEnd => Vector2.Distance(Finger.Point, CutStart) <= Vector2.Distance(Finger.Point, to) ? CutStart : to;

    /// <summary>True if the finger is on the place where the wheel waits.</summary>
    public bool AtWheel => Vector2.Distance(Finger.Point, from) < Reach;

    /// <summary>The cut goes through the world's origin, so it starts opposite its end.</summary>
    private Vector3 CutStart => -to;

    /// <summary>Expects a cut. After the last cut, the scene switches this component off, and the next call switches it on again.</summary>
    public void Await(Vector3 start, Vector3 end)
    {
        Enabled = true;
        from = start;
        to = end;
        brokenOff = false;
        // If a cut has just been finished, the finger is still down. Judge must not call this cut wrong.
        hasCut = true;
        score?.SceneObject.SetActive(false);
        Hints.Next(Hint.Stroke(from, to));
    }

    /// <summary>The present stroke has cut right across. After the last cut, <see cref="Await"/> is not called again.</summary>
    public void EndCut() => hasCut = true;

    /// <summary>
    /// Returns the side from which the finger cuts. A cut may begin at either side. A broken-off cut may also go on at the wheel.
    /// </summary>
    public Vector3 BeginStroke()
    {
        var goesOn = brokenOff && AtWheel;
        strokeSide = goesOn ? CutStart : NearerEnd;
        // A broken-off cut stays until the new stroke has cut more.
        if (!brokenOff)
        {
            from = strokeSide;
            to = -strokeSide;
        }
        return strokeSide;
    }

    /// <summary>
    /// Remembers how far an unfinished cut has come, so that the child can go on from there. If the new stroke has come less far than the
    /// one before it, the cut stays as it was. Returns true if the two strokes came from opposite sides and meet: then the cut is done.
    /// </summary>
    public bool BreakOff(SceneObject blade)
    {
        var reached = blade.Transform.Position;
        if (MeetsOldCut(reached)) return true;
        var goal = -strokeSide;
        var isFurther = Vector2.Distance(reached, goal) < Vector2.Distance(from, to);
        if (isFurther)
        {
            from = reached;
            to = goal;
        }
        brokenOff = true;
        hasCut = true;
        Hints.Next(Hint.Stroke(from, to));
        Hints.ShowNow();
        ShowScore();
        return false;
    }

    protected override void OnUpdate()
    {
        if (InputMT.GetMouseButtonDown(0)) Press();
        Vector2 now = Transform.Position;
        var next = Finger.Follow() ? Vector2.Lerp(now, Finger.Point, FollowShare) : Vector2.Lerp(now, from, ReturnShare);
        Transform.Position = new(next.x, next.y, Transform.Position.z);
        wheel?.Rotate(0, 0, -Vector2.Distance(now, next));
    }

    private void Press()
    {
        BeginStroke();
        if (Finger.Point.Magnitude < KitchenStep.PizzaRadius + Margin) StartRoutine(Judge());
    }

    private bool MeetsOldCut(Vector3 reached)
    {
        var isFromOtherSide = strokeSide == to;
        var gap = Vector2.Distance(reached, CutStart) - Vector2.Distance(from, CutStart);
        // The two strokes need not touch, because a single stroke may end this far before its goal, too.
        return isFromOtherSide && gap <= Pizza_FollowMouse.GoalReach;
    }

    private void ShowScore()
    {
        if (!score) return;
        var way = (Vector2)(from - CutStart);
        score.SceneObject.SetActive(true);
        score.Position = ((CutStart + from) / 2) with { z = score.Position.z };
        score.EulerAngles = new(0, 0, MathF.Atan2(way.y, way.x) * Mathf.Rad2Deg);
        score.LocalScale = new(way.Magnitude / LineLength, 1, 1);
    }

    /// <summary>Shows the right stroke if the child touches the pizza without cutting anything.</summary>
    private IEnumerator Judge()
    {
        hasCut = false;
        while (InputMT.GetMouseButton(0)) yield return null;
        // A touch that is broken off, for example because the window loses the focus, is no mistake.
        if (Finger.IsBrokenOff) yield break;
        // The scene calls BreakOff a moment after the finger has come up.
        yield return Wait.Seconds(0.1f);
        // If the finger is down again, hasCut belongs to the new stroke, which is judged at its own end.
        if (hasCut || InputMT.GetMouseButton(0)) yield break;
        Audio.PlaySound("WRONG");
        Hints.ShowNow();
    }
}

/// <summary>
/// Tells the cutter where the next cut goes: along the first dotted line and on to the opposite edge, or, without dotted lines, at an
/// angle.
/// </summary>
public sealed class ShowCut : InstantAction
{
    public PizzaCutter cutter = null!;
    public Var<SceneObject?> lines = new();

    /// <summary>The angle from the x axis to the cut, in degrees clockwise.</summary>
    public Var<float> angle = 0f;
    public Var<float> radius = KitchenStep.PizzaRadius;

    protected override void Work()
    {
        var dotted = lines.Value?.Transform.GetChild(0).SceneObject;
        var edge = dotted ? DottedCuts.Ends(dotted).Outer : ZQ_MeshGen.RotateV2(Vector2.Right * radius.Value, -angle.Value);
        cutter.Await(edge, -edge);
    }
}
