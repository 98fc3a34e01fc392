using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JD2;

/// <summary>For an animation's events: fades its object and flips its box collider.</summary>
public sealed class TestEvents : Script
{
    public void Fade(float alpha)
    {
        SceneObject.SetAlpha(alpha);
        if (GetComponent<BoxCollider>() is { } box) box.Enabled = !box.Enabled;
    }
}
