using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

public sealed class PositionForSceneObject
{
    public Transform? Transform;

    /// <summary>The local position. The object keeps its depth.</summary>
    public Vector2 Position;
}

public sealed class SettingObjectsByLanguage
{
    public VornAppUILang Language;
    public List<PositionForSceneObject> PositionForSceneObjects = [];
}

/// <summary>Whenever it is shown, moves objects to their places for the language.</summary>
public sealed class QJ_SetPositionByLanguage : Script
{
    public List<SettingObjectsByLanguage> SettingObjectsByLanguages = [];

    protected override void OnEnable()
    {
        var language = AppState.instance.currentLang;
        var places = SettingObjectsByLanguages.Where(s => s.Language == language).SelectMany(s => s.PositionForSceneObjects);
        foreach (var place in places)
            if (place.Transform is { Alive: true } moved)
                moved.LocalPosition = new(place.Position.x, place.Position.y, moved.LocalPosition.z);
    }
}

/// <summary>
/// Belongs to the upper of two captions on a button. The lower caption is its first child. Each time the captions are shown, they move up
/// or down together until they are in the middle of the button.
/// </summary>
public sealed class QJ_SetTextOnCenter : Script
{
    /// <summary>The button. The middle of its 2D box is the middle for the captions.</summary>
    public Transform? TextControl;

    protected override void OnEnable() => StartRoutine(Centre());

    private IEnumerator Centre()
    {
        float height;
        do
        {
            height = Transform.WorldScale.y;
            // Other components may set the size of the captions at their start, which comes after OnEnable.
            yield return Wait.FrameEnd;
            MoveToMiddle();
        }
        // Many views grow from nothing when they open, and only the full size gives the right place.
        while (height == 0 || height != Transform.WorldScale.y);
    }

    private void MoveToMiddle()
    {
        if (!TextControl || Transform.ChildCount == 0) return;
        if (GetComponent<RichText>() is not { Characters: [var first, ..] }) return;
        if (Transform.GetChild(0).GetComponent<RichText>() is not { Characters: [.., var last] } lower) return;
        // The offset is not scaled with the button.
        var buttonMiddle = TextControl.Position.y + (TextControl.GetComponent<BoxCollider2D>()?.Offset.y ?? 0);
        var textMiddle = (Transform.TransformPoint(first.TopLeft).y + lower.Transform.TransformPoint(last.BottomLeft).y) / 2;
        Transform.Position += new Vector3(0, buttonMiddle - textMiddle, 0);
    }
}
