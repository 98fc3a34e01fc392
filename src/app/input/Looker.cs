using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Moves a pupil or head a little towards where the child touches, or towards an object, and lets it drift back.</summary>
public sealed class Looker : LookerBase
{
    protected override Vector3? SeenPoint() => PressedPoint() ?? ObjectPoint();
}
