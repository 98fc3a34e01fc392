using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>Waits until the back key is pressed and released. The press that has opened a view must not close it again.</summary>
internal sealed class BackKeyPress
{
    private bool held;

    /// <summary>
    /// Must be called every frame. Returns true when the key is released, if it was also pressed since the view was last covered.
    /// </summary>
    public bool Take(bool isCovered = false)
    {
        held = !isCovered && (held || Input.KeyPressed(Keys.Escape));
        if (!held || !Input.KeyReleased(Keys.Escape)) return false;
        held = false;
        Input.Swallow();
        return true;
    }
}
