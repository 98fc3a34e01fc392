using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A key in place of a second finger.</summary>
public sealed class MultiTouchEmulate : Script
{
    public Keys keyCode;
    public Notice mOnClick = new();

    protected override void OnUpdate()
    {
        if (Input.KeyPressed(keyCode)) mOnClick.Raise();
    }
}
