using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Does nothing but outlive scenes.</summary>
public sealed class NoADSListener : Script
{
    protected override void OnWake() => Scenes.Keep(SceneObject);
}
