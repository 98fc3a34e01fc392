using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Makes scenery answer a tap with a sound and a wobble. A character giggles instead. An object without a collider gets one.
/// </summary>
public sealed class Ticklish : Script
{
    /// <summary>The path of the sound below "Sounds/".</summary>
    public string sound = "POP";

    /// <summary>
    /// Makes the object bounce instead of wobble. An object that <see cref="Sway"/> turns always bounces, because a wobble would leave it
    /// askew.
    /// </summary>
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
        var isTurning = GetComponent<Sway>() is { degrees: not 0 };
        if (puppet is { IsLooping: false }) puppet.Play("PERS_PodPalcem");
        // Whoever dances or walks goes on with it, and only bounces.
        else if (puppet || bounces || isTurning) Transform.Bounce();
        else Transform.Wobble();
    }
}
