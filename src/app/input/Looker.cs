using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Moves a pupil or a head a little towards the point that the child touches, or else towards an object.</summary>
public sealed class Looker : LookerBase
{
    protected override Vector3? SeenPoint() => PressedPoint() ?? ObjectPoint();
}
