namespace Kelvo.ToolKit.FoodMap;

public sealed class NoInternetMenuCloseButton : Button
{
    protected override void OnMouseDownUI()
    {
        SceneManager.Instance?.LoadMap();
        base.OnMouseDownUI();
    }
}
