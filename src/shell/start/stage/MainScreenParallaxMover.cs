using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public sealed class ScreenLayer
{
    public SceneObject Layer = null!;
    public float LocalPositionMultiplier;

    /// <summary>
    /// The object that the layer follows. Without a leader, the layer follows its parent. The layer's own position in the world is then
    /// multiplied in every frame, so the layer needs some frames to reach its place, and its multiplier must be less than 1.
    /// </summary>
    public Transform? Leader;
}

/// <summary>When the pages slide, each layer moves by a different distance. The layers then seem to be near or far away.</summary>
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
