using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Turns a face towards the finger. Some time after the finger was lifted, the face turns to its look object or, without one, back.
/// </summary>
public sealed class FaceLooker : LookerBase
{
    /// <summary>The eyes, the mouth and other siblings of the face. They move together with the face.</summary>
    public List<Transform?> childTransforms = [];

    // Each feature keeps its localPos, which is its place as seen from the face.
    private (Transform feature, Vector3 localPos)[] features = [];

    /// <summary>Moves the face and its features back to their places in the character's drawing.</summary>
    internal void Recentre()
    {
        var placeInDrawing = Transform.Rest;
        var slid = (Transform.LocalPosition - placeInDrawing) with { z = 0 };
        foreach (var part in childTransforms.Append(Transform))
            if (part) part.LocalPosition -= slid;
        Restart();
    }

    protected override void OnStart()
    {
        base.OnStart();
        features = [.. childTransforms.Where(t => t).Select(t => (t!, t!.LocalPosition - Transform.LocalPosition))];
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        foreach (var (feature, localPos) in features)
            if (feature) feature.LocalPosition = Transform.LocalPosition + localPos;
    }

    protected override Vector3? SeenPoint() => PressedPoint();
}
