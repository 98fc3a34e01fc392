using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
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

        foreach (var spot in spots.list)
        {
            var copy = EngineObject.Clone(effect, cookie).Transform;
            copy.LocalPosition = spot.position;
            copy.LocalEulerAngles = spot.rotation;
            copy.LocalScale = spot.scale;
            // Spots are measured from the cookie, so the copy is placed first and becomes a child of the holder afterwards.
            copy.SetParent(cookie.GetChild(Holder));
            copy.SceneObject.SetActive(true);
        }
    }
}
