using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>A tool for authors: stores where the particle effects lie on model cookies. The game puts decorations there.</summary>
public sealed class ZJ_GetPartPos : Script
{
    public ZJ_CreateDataCookies? scrObj;
    public SceneObject? parent;

    /// <summary>Throws when the asset already has a cookie of the same name.</summary>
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
