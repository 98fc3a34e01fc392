using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Destroys its object as soon as the object's audio source is silent.</summary>
[AlsoNamed("QV_RemoveSoundIfNotPlaying")]
public sealed class Omnix_DestroyOneShotAudio : Script
{
    private AudioSource? source;

    protected override void OnStart() => source = GetComponent<AudioSource>();

    protected override void OnUpdate()
    {
        if (!source || !source.Playing) Destroy(SceneObject);
    }
}
