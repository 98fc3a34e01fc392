using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Where the decorations lie on each cookie, by the cookie's name.</summary>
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

/// <summary>For authors: records the particle effects of model cookies as their decoration spots.</summary>
public sealed class ZJ_GetPartPos : Script
{
    public ZJ_CreateDataCookies? scrObj;
    public SceneObject? parent;

    /// <summary>Throws at a cookie whose name is recorded already.</summary>
    public void getPos()
    {
        if (!scrObj || !parent) return;
        foreach (var cookie in parent.Transform.Children)
        {
            var effects = cookie.GetComponentsInChildren<Particles>(includeInactive: true);
            var spots = effects.Select(each => new ZJ_CreateDataCookies.PartPos(each.Transform));
            scrObj.dicPartPos.Add(cookie.Name, new() { list = [.. spots] });
        }
    }
}

/// <summary>Puts a copy of an effect on each of a cookie's spots; the cookie's fourth child holds them.</summary>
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
            // The spot is measured from the cookie, so the copy moves to the holder only now.
            copy.SetParent(cookie.GetChild(Holder));
            copy.SceneObject.SetActive(true);
        }
    }
}
