using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

public static class GamesInView
{
    /// <summary>The game whose icon is nearest to the middle of the view.</summary>
    public static SceneObject? Middle()
    {
        if (Camera.Main is not { } camera) return null;
        var x = camera.Transform.Position.x;
        return Search.All<LoadLevelButton>().MinBy(icon => MathF.Abs(icon.Transform.Position.x - x))?.SceneObject;
    }
}
