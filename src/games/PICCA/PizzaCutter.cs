using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The cutting wheel. It waits where the next cut begins, or where a cut was broken off. While a finger is down, the wheel follows the
/// finger.
/// </summary>
public sealed class PizzaCutter : Script
{
    private const float Reach = 220, Margin = 60;

    /// <summary>A stroke cuts right across even if it ends this far before its goal.</summary>
    private const float GoalReach = 200;

    /// <summary>The length of the line <see cref="score"/> at the scale 1.</summary>
    private const float LineLength = 16;

    /// <summary>The share of its way that the wheel covers in each frame, towards the finger and back to its waiting place.</summary>
    private const float FollowShare = 0.7f, ReturnShare = 0.2f;

    public Transform? wheel;

    /// <summary>The line from the edge to where a cut was broken off.</summary>
    public Transform? score;

    /// <summary>The place where the wheel waits, and the place where the cut ends.</summary>
    public Vector2 from, to;

    /// <summary>True when the present cut is half done.</summary>
    private bool brokenOff;

    /// <summary>True if the finger has cut something since it came down.</summary>
    private bool hasCut;

    /// <summary>The side of the pizza to which the present stroke goes: <see cref="to"/> or <see cref="CutStart"/>.</summary>
    private Vector2 farSide;

    /// <summary>True if a cut can begin at the finger, or go on there.</summary>
    public bool CanCut => IsNear(from) || IsNear(CutStart) || IsNear(to);

    /// <summary>True if the stroke has cut right across.</summary>
    public bool IsThrough
    {
        get
        {
            // A stroke that begins at the uncut side only has to meet the broken-off cut.
            var goal = brokenOff && farSide == CutStart ? from : farSide;
            return Vector2.Dot(goal - Finger.Point, farSide.Normalized) <= GoalReach;
        }
    }

    /// <summary>The cut goes through the world's origin, so it starts opposite its end.</summary>
    private Vector2 CutStart => -to;

    /// <summary>Expects a cut. After the last cut, the scene switches this component off, and the next call switches it on again.</summary>
    public void Await(Vector2 start)
    {
        Enabled = true;
        from = start;
        to = -start;
        brokenOff = false;
        // A finger that is already down was not meant for this cut, so it makes no mistake.
        hasCut = true;
        Hints.Next(Hint.Stroke(from, to));
    }

    /// <summary>A cut may begin at either side. A broken-off cut may also go on at the wheel.</summary>
    public void BeginStroke()
    {
        var goesOn = brokenOff && IsNear(from);
        var comesFromEnd = !goesOn && Vector2.Distance(Finger.Point, to) < Vector2.Distance(Finger.Point, CutStart);
        farSide = comesFromEnd ? CutStart : to;
        // A broken-off cut stays until the new stroke has cut more.
        if (brokenOff) return;
        from = -farSide;
        to = farSide;
    }

    /// <summary>Call this when the present stroke has finished a cut.</summary>
    public void EndCut()
    {
        hasCut = true;
        score?.SceneObject.SetActive(false);
    }

    /// <summary>
    /// Remembers how far an unfinished cut has come, so that the child can go on from there. If the new stroke has come less far than the
    /// one before it, the cut stays as it was.
    /// </summary>
    public void BreakOff()
    {
        var way = farSide.Normalized;
        var reached = way * Vector2.Dot(Finger.Point, way);
        var isFurther = Vector2.Distance(reached, farSide) < Vector2.Distance(from, to);
        if (isFurther)
        {
            from = reached;
            to = farSide;
        }
        brokenOff = true;
        hasCut = true;
        Hints.Next(Hint.Stroke(from, to));
        Hints.ShowNow();
        ShowScore();
    }

    protected override void OnUpdate()
    {
        if (InputMT.GetMouseButtonDown(0)) Press();
        Finger.KeepWhileMoving();
        Vector2 now = Transform.Position;
        var next = Finger.IsDown ? Vector2.Lerp(now, Finger.Point, FollowShare) : Vector2.Lerp(now, from, ReturnShare);
        Transform.Position = new(next.x, next.y, Transform.Position.z);
        wheel?.Rotate(0, 0, -Vector2.Distance(now, next));
    }

    private void Press()
    {
        BeginStroke();
        if (Finger.Point.Magnitude < KitchenStep.PizzaRadius + Margin) StartRoutine(Judge());
    }

    private static bool IsNear(Vector2 place) => Vector2.Distance(Finger.Point, place) < Reach;

    private void ShowScore()
    {
        if (!score) return;
        var way = from - CutStart;
        var middle = (CutStart + from) / 2;
        score.SceneObject.SetActive(true);
        score.Position = new(middle.x, middle.y, score.Position.z);
        score.EulerAngles = new(0, 0, MathF.Atan2(way.y, way.x) * Mathf.Rad2Deg);
        score.LocalScale = new(way.Magnitude / LineLength, 1, 1);
    }

    /// <summary>Shows the right stroke if the child touches the pizza without cutting anything.</summary>
    private IEnumerator Judge()
    {
        hasCut = false;
        while (InputMT.GetMouseButton(0)) yield return null;
        // A touch that is broken off, for example because the window loses the focus, is no mistake.
        if (hasCut || Finger.IsBrokenOff) yield break;
        Audio.PlaySound("WRONG");
        Hints.ShowNow();
    }
}
