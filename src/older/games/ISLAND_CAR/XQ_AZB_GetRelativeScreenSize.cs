/*
 * Doubles the main camera's half width and half height to get the full view; without a main
 * camera, the stored values stay as they were.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores the size of the view in world units.</summary>
public sealed class XQ_AZB_GetRelativeScreenSize : InstantAction
{
    public Var<float> storeScreenWidth = new(), storeScreenHeight = new();

    protected override void Work()
    {
        if (Camera.Main is { } view)
        {
            storeScreenWidth.Value = 2 * view.HalfWidth;
            storeScreenHeight.Value = 2 * view.Size;
        }
    }
}
