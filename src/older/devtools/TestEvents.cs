using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JD2;

/// <summary>The events of an animation call Fade. Each call also switches the box collider on or off.</summary>
public sealed class TestEvents : Script
{
    public void Fade(float alpha)
    {
        SceneObject.SetAlpha(alpha);
        if (GetComponent<BoxCollider>() is { } box) box.Enabled = !box.Enabled;
    }
}
