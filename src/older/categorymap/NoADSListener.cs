using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Keeps its object when the scene changes, and does nothing else.</summary>
public sealed class NoADSListener : Script
{
    protected override void OnWake() => Scenes.Keep(SceneObject);
}
