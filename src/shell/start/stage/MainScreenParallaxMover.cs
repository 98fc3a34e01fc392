using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public sealed class ScreenLayer
{
    public SceneObject Layer = null!;
    public float LocalPositionMultiplier;

    /// <summary>
    /// The object that the layer follows. Without a leader, the layer follows its parent, and LocalPositionMultiplier must be less than 1.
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
            // Without a leader, the layer's own place in the world stands for the place of its parent. It includes the layer's own shift
            // from the last frame. So the layer comes to rest only after some frames, and only with a multiplier below 1.
            var leader = layer.Leader ?? moved;
            moved.SetLocalX(leader.Position.x * layer.LocalPositionMultiplier);
        }
    }
}
