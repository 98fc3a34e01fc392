using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>The base of actions that run again and again. Such an action warns of bad input only the first time.</summary>
public abstract class CannonAction : InstantAction
{
    private bool complained;

    protected void Complain(string text)
    {
        if (!complained) Log.Warning(text);
        complained = true;
    }
}
