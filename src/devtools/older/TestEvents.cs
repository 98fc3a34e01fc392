using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JD2;

/// <summary>Lets an animation's events fade its object and flip its box collider.</summary>
public sealed class TestEvents : Script
{
    public void Fade(float alpha)
    {
        SceneObject.SetAlpha(alpha);
        if (GetComponent<BoxCollider>() is { } box) box.Enabled = !box.Enabled;
    }
}
