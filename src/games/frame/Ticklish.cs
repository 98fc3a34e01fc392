using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Scenery that answers a tap with a sound and a wobble; a character giggles. It gets a collider when it has none.</summary>
public sealed class Ticklish : Script
{
    /// <summary>The path of the sound below "Sounds/".</summary>
    public string sound = "POP";

    /// <summary>Bounces in place of the wobble. An object that swings always does, since a wobble would leave it askew.</summary>
    public bool bounces;

    private AudioController.Sound? heard;

    protected override void OnStart()
    {
        if (!GetComponent<TouchArea>()) SceneObject.AddComponent<BoxCollider2D>();
    }

    private void OnMouseDownMT()
    {
        heard?.Destroy();
        var puppet = GetComponent<Character>()?.Puppet;
        heard = Audio.PlaySound(puppet ? "PERS_PodPalcem" : sound);
        var swings = GetComponent<Sway>() is { degrees: not 0 };
        if (puppet) puppet.Play("PERS_PodPalcem");
        else if (bounces || swings) Transform.Bounce();
        else Transform.Wobble();
    }
}
