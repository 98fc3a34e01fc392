using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Lists clips that always play in a certain group of the mixer, whatever code plays them.</summary>
public sealed class AudioMixerGroupSettings : DataAsset, IStoreHooks
{
    public const string Path = "AudioMixers/" + nameof(AudioMixerGroupSettings);

    private static AudioMixerGroupSettings? loadedSettings;
    private readonly Dictionary<AudioClip, string> clipsToGroupName = [];

    public LabeledAudioClipGroup[]? audioGroups;

    static AudioMixerGroupSettings() => Statics.OnReset(() => loadedSettings = null);

    /// <summary>If the app has no file with these settings, they are empty.</summary>
    public static AudioMixerGroupSettings instance =>
        loadedSettings ??= LoadOrNew<AudioMixerGroupSettings>(Path);

    public string? GetAudioMixerGroupName(AudioClip audioClip) => clipsToGroupName.GetValueOrDefault(audioClip);

    void IStoreHooks.BeforeStoring() { }

    // A clip that is listed twice belongs to its first group.
    void IStoreHooks.AfterLoading()
    {
        clipsToGroupName.Clear();
        foreach (var group in audioGroups ?? [])
            foreach (var clip in group.clips ?? [])
                if (clip) clipsToGroupName.TryAdd(clip, group.groupName);
    }
}

public sealed class LabeledAudioClipGroup
{
    public string groupName = "";
    public AudioClip?[]? clips;
}
