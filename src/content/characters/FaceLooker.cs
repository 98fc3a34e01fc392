using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Turns a face towards the finger. Some time after the finger was lifted, the face turns to the object that it is set to watch, or back.
/// </summary>
public sealed class FaceLooker : LookerBase
{
    /// <summary>Eyes, mouth and the like: siblings that slide along.</summary>
    public List<Transform?> childTransforms = [];

    private (Transform feature, Vector3 localPos)[] features = [];

    /// <summary>Takes the face and its features back to where they were drawn.</summary>
    internal void Recentre()
    {
        var slid = Transform.At with { z = 0 };
        foreach (var part in childTransforms.Append(Transform))
            if (part) part.At -= slid;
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

    protected override Vector3? SeenPoint() => considerMouse ? PressedPoint() : ObjectPoint();
}
