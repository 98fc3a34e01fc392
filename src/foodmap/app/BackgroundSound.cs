using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Plays the tune of the map, or during a game the tune that the list of games names. If the next scene has the same tune, the tune plays
/// on without a break.
/// </summary>
[Needs(typeof(AudioSource))]
public sealed class BackgroundSound : Script
{
    /// <summary>The map that opens first when the child has pressed the play button.</summary>
    public const string FirstScene = CurrentMapName.Default;

    public AudioClip? backgroundAudioOnStartAndMap;
    public GamesOrder? gamesOrder;

    /// <summary>Games that play music of their own. During these games the tune from the list of games is not played.</summary>
    public List<string> sceneNameWithSelfBackgroundMusic =
        ["CAKE_FOR_MOMMY", "JOLLY_EGGS", "HALLOWEEN", "CHRISTMAS_GAME", "CREATION", "GAS_STATION", "SHOP", "PAROCHKI"];

    [Inject] private ISoundMaster? soundMaster;
    [Inject(Optional = true)] private SoundState? sounds;
    private AudioSource audioSource = null!;
    private AudioClip? tune;
    private bool hasSeenMap;

    /// <summary>True while a game has turned the tune off.</summary>
    private bool isTurnedOff;

    /// <summary>In spite of its name, true means that music is on.</summary>
    public bool MuteSound => IsMusicOn;

    private bool IsMusicOn => soundMaster?.MusicEnabled ?? true;

    protected override void OnWake()
    {
        audioSource = GetComponent<AudioSource>()!;
        tune = backgroundAudioOnStartAndMap;
        audioSource.Clip = tune;
        Scenes.Loaded += Follow;
        SettingsManager.ChangeSoundState += ApplySwitch;
        sounds?.OnMusicVolumeChange += ApplyVolume;
        Messenger.Subscribe(MusicEvents.Off, TurnOff);
        Messenger.Subscribe(MusicEvents.On, TurnOn);
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= Follow;
        SettingsManager.ChangeSoundState -= ApplySwitch;
        sounds?.OnMusicVolumeChange -= ApplyVolume;
        Messenger.Unsubscribe(MusicEvents.Off, TurnOff);
        Messenger.Unsubscribe(MusicEvents.On, TurnOn);
    }

    private void TurnOff() => Turn(off: true);
    private void TurnOn() => Turn(off: false);

    private void Turn(bool off)
    {
        isTurnedOff = off;
        ApplySettings();
    }

    private void ApplySwitch(bool _) => ApplySettings();
    private void ApplyVolume(object? sender, float volume) => ApplySettings();

    /// <summary>The tune is heard while neither a game nor the settings have turned it off.</summary>
    private void ApplySettings() => audioSource.Mute = isTurnedOff || !IsMusicOn;

    private void Follow(Scene scene, LoadMode mode)
    {
        // The last scene may have turned the music off and never on again. After an additive load, that scene is still open.
        if (mode == LoadMode.Single) TurnOn();
        // Without a SceneManager, no scene is known to be a map, but the first map needs its tune even then.
        var isMap = scene.Name == FirstScene || SceneManager.GetSceneType(scene.Name) == SceneType.Map;
        var clip = isMap ? backgroundAudioOnStartAndMap : ClipFor(scene.Name);
        // The tune of the map is chosen from the start, but begins only with the first map.
        var begins = isMap && !hasSeenMap;
        hasSeenMap |= isMap;
        if (clip == tune && !begins) return;
        tune = clip;
        audioSource.Stop();
        audioSource.Clip = clip;
        if (clip) audioSource.Play();
    }

    private AudioClip? ClipFor(string scene)
    {
        if (scene == "Start") return backgroundAudioOnStartAndMap;
        if (sceneNameWithSelfBackgroundMusic.Contains(scene)) return null;
        var order = gamesOrder ?? GamesOrder.Instance;
        // If a game is listed several times, its last entry counts. In a scene that is not listed, the current tune plays on.
        var index = order.vs.LastIndexOf(scene);
        return index < 0 ? tune : order.audioClips.ElementAtOrDefault(index);
    }
}
