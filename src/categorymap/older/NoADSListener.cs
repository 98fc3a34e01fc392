using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Only outlives scenes.</summary>
public sealed class NoADSListener : Script
{
    protected override void OnWake() => Scenes.Keep(SceneObject);
}
