using Kelvo.Engine;
using Kelvo.ToolKit.DevTools;

namespace JollyDishes;

/// <summary>Lays its children out in rows across the screen.</summary>
public sealed class Test_SetPositionFood : Script
{
    public void SetPositionFood()
    {
        foreach (var (child, place) in Transform.Children.Zip(ScreenRows.Places(step: new(250, 275), rightMargin: 100)))
        {
            child.Position = place;
            child.LocalScale = Vector3.One;
            child.SceneObject.ActiveSelf = true;
        }
    }
}

/// <summary>Keeps its object in development builds only.</summary>
public sealed class CheckDevelop : Script
{
    protected override void OnStart()
    {
        if (!Game.DebugBuild) Destroy(SceneObject);
    }
}
