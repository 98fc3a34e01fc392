using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>Cross-fades to the music that <see cref="dicSoundScene"/> names for a scene.</summary>
public sealed class Omnix_BackGroundMusicManager : Script
{
    private const string SilentScene = "CARTOON_TEST";

    private static readonly ILog log = LogFactory.CreateFor<Omnix_BackGroundMusicManager>();

    public SerializableDictionaryBase<AudioClip, List<string>> dicSoundScene = [];
    public AudioSource? audioSource;

    /// <summary>The length of the cross-fade in seconds; 0 switches at once.</summary>
    public float timeFade;

    private AudioClip? currClip;
    private MixerGroup? mixerGroup;
    private Tween? fade;

    public string currSceneName { get; private set; } = "";

    public void SwitchMusic(string sceneName)
    {
        currSceneName = sceneName;
        if (!audioSource) return;
        if (sceneName == SilentScene)
        {
            // During a cross-fade two sources play. EndFade leaves only the new one, which is then muted.
            EndFade();
            audioSource.Mute = true;
            return;
        }
        audioSource.Mute = false;
        if (PlayerPrefs.GetString("Omnix/BackgroundMusic") != "on")
        {
            // The setting only prevents new music. Music that is already playing goes on.
            log.Debug("<color=red>Omnix_BackGroundMusicManager : </color> SceneName =  " + sceneName);
            return;
        }
        if (PlaysIn(currClip, sceneName)) return;
        if (dicSoundScene.Keys.FirstOrDefault(clip => PlaysIn(clip, sceneName)) is not { } next) return;
        currClip = next;
        CrossFade(next);
    }

    protected override void OnWake()
    {
        currClip = audioSource?.Clip;
        // If the mixer has several groups of this name, the last one counts.
        mixerGroup = audioSource?.Group?.Mixer.FindGroups("Master/sounds").LastOrDefault(group => group.Name == "music");
    }

    private bool PlaysIn(AudioClip? clip, string scene) => clip && dicSoundScene.GetValueOrDefault(clip)?.Contains(scene) == true;

    /// <summary>
    /// Ends a cross-fade that is still running. Its old source is destroyed, and its new source becomes <see cref="audioSource"/>.
    /// </summary>
    private void EndFade() => fade?.Complete();

    private void CrossFade(AudioClip clip)
    {
        EndFade();
        var old = audioSource!;
        // With a component as its argument, AddComponent adds a copy of this component.
        var next = timeFade > 0 ? SceneObject.AddComponent(old)! : old;
        next.Clip = clip;
        next.Group = mixerGroup;
        next.Seconds = 0;
        next.Play();
        if (next == old) return;
        next.Volume = 0;
        fade = Tweens.Run(0, 1, timeFade, Mix).With(Ease.Linear).For(this).Then(KeepNext);

        void Mix(float share)
        {
            old.Volume = 1 - share;
            next.Volume = share;
        }

        void KeepNext()
        {
            Destroy(old);
            audioSource = next;
        }
    }
}
