using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public sealed class ScreenLayer
{
    public SceneObject Layer = null!;
    public float LocalPositionMultiplier;

    /// <summary>The object that the layer follows.</summary>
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
            // Without a leader, the layer's own x is multiplied again in every frame, for old scenes.
            var leader = layer.Leader ?? moved;
            moved.SetLocalX(leader.Position.x * layer.LocalPositionMultiplier);
        }
    }
}
