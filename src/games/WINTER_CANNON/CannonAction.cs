using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>The base of actions that the traffic runs again and again: bad input is told only the first time.</summary>
public abstract class CannonAction : InstantAction
{
    private bool complained;

    protected void Complain(string text)
    {
        if (!complained) Log.Warning(text);
        complained = true;
    }
}
