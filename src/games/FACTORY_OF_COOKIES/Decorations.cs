using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Constraints;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Where the decorations lie on each cookie, by the cookie's name.</summary>
[AlsoNamed("CookieDecorationSpots")]
public sealed class ZJ_CreateDataCookies : DataAsset
{
    public PositionsDictionary dicPartPos = [];

    public sealed class PositionsDictionary : SerializableDictionaryBase<string, PartPosContainer>;

    public sealed class PartPosContainer
    {
        public List<PartPos> list = [];
    }

    public struct PartPos()
    {
        public Vector3 position, rotation, scale = Vector3.One;

        public PartPos(Transform of) : this()
        {
            position = of.LocalPosition;
            rotation = of.LocalEulerAngles;
            scale = of.LocalScale;
        }
    }
}

/// <summary>
/// Puts a copy of an effect on each decoration spot of a cookie. The copies become children of the cookie's fourth child.
/// </summary>
[AlsoNamed("DecorateCookie")]
public sealed class ZJ_AddPartToCookies : InstantAction
{
    private const int Holder = 3;

    public Var<SceneObject?> goCookis = new(), EtalonParticle = new();
    public ZJ_CreateDataCookies? data;

    protected override void Work()
    {
        if (goCookis.Value?.Transform is not { } cookie || !data || EtalonParticle.Value is not { } effect) return;
        if (cookie.ChildCount <= Holder || !data.dicPartPos.TryGetValue(cookie.Name, out var spots))
        {
            Log.Warning($"the cookie \"{cookie.Name}\" has no places for decorations");
            return;
        }

        // Spots are measured from the cookie. The cookie may still have to grow from scale 0, so its place in the world does not help.
        var holder = cookie.GetChild(Holder);
        var fromCookie = LocalPose.FullSizeMatrix(holder).Inverse * LocalPose.FullSizeMatrix(cookie);
        foreach (var spot in spots.list)
        {
            var copy = EngineObject.Clone(effect, holder);
            var onCookie = Matrix4.TRS(spot.position, Quaternion.Euler(spot.rotation), spot.scale);
            LocalPose.Of(fromCookie * onCookie).ApplyTo(copy.Transform);
            copy.SetActive(true);
        }
    }
}
