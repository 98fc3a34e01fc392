using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Hides its object's children if the stored flag is 0. A child with a picture stays active: its picture is hidden and the child is moved
/// aside.
/// </summary>
public sealed class Omnix_FlagActivator : Script
{
    public const string flagKey = "map_isActiveFlag";

    protected override void OnStart()
    {
        if (PlayerPrefs.GetInt(flagKey, 1) != 0) return;
        foreach (var child in Transform.Children)
        {
            if (child.GetComponent<MeshRenderer>() is not { } renderer) child.SceneObject.SetActive(false);
            else
            {
                renderer.Enabled = false;
                child.LocalPosition += new Vector3(50, 0, 0);
            }
        }
    }
}
