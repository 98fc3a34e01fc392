using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Raises mOnClick when a key is pressed, so that the key can stand for a second finger.</summary>
public sealed class MultiTouchEmulate : Script
{
    public Keys keyCode;
    public Notice mOnClick = new();

    protected override void OnUpdate()
    {
        if (Input.KeyPressed(keyCode)) mOnClick.Raise();
    }
}
