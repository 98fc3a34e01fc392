using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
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

    /// <summary>Makes the object bounce instead of wobble.</summary>
    public bool bounces;

    private AudioController.Sound? heard;

    protected override void OnStart()
    {
        if (!GetComponent<TouchArea>()) SceneObject.AddComponent<BoxCollider2D>().FitWithChildren();
    }

    private void OnMouseDownMT()
    {
        heard?.Destroy();
        var puppet = GetComponent<Character>()?.Puppet;
        heard = Audio.PlaySound(puppet ? "PERS_PodPalcem" : sound);
        if (puppet) puppet.AnswerTouch("PERS_PodPalcem");
        else if (bounces) Transform.Bounce();
        else Transform.Wobble();
    }
}

/// <summary>Makes a character giggle, for a machine that answers touches itself.</summary>
public sealed class Tickle : InstantAction
{
    /// <summary>The character's root.</summary>
    public OwnerVar target = new();

    protected override void Work()
    {
        Audio.PlaySound("PERS_PodPalcem", group_name: nameof(AudioMixerGroup.voice_back));
        target.Get<Character>()?.Puppet?.AnswerTouch("PERS_PodPalcem");
    }
}

public static class TouchAnswers
{
    /// <summary>Plays a movement. Whoever dances or walks goes on with it, and only bounces.</summary>
    public static void AnswerTouch(this Puppet puppet, string movement)
    {
        if (puppet.IsLooping) puppet.GetComponentInParents<Character>()?.Transform.Bounce();
        else puppet.Play(movement);
    }
}
