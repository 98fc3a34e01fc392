using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public sealed class ScreenLayer
{
    public SceneObject Layer = null!;
    public float LocalPositionMultiplier;

    /// <summary>What the layer follows. Without a leader it goes by its own place in the world.</summary>
    public Transform? Leader;
}

/// <summary>Near things move more, far ones less when the pages slide.</summary>
public sealed class MainScreenParallaxMover : Script
{
    public List<ScreenLayer> ScreenLayers = [];

    protected override void OnLateUpdate()
    {
        foreach (var layer in ScreenLayers)
        {
            var moved = layer.Layer.Transform;
            var leader = layer.Leader ?? moved;
            moved.SetLocalX(leader.Position.x * layer.LocalPositionMultiplier);
        }
    }
}
