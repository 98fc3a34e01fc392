using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

public sealed class NoInternetMenuCloseButton : Button
{
    protected override void OnMouseDownUI()
    {
        SceneManager.Instance?.LoadMap();
        base.OnMouseDownUI();
    }

    /// <summary>The Escape key leads back from everywhere, also from here.</summary>
    protected override void OnUpdate()
    {
        if (Input.KeyPressed(Keys.Escape)) SceneManager.Instance?.LoadMap();
    }
}
