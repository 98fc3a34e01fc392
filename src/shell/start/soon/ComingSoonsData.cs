using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>How a card lets the user ask for its category: in a cloud on the card, or in a view that a tap opens.</summary>
public enum WantType { Cloud = 0, PopUp = 1 }

public sealed class ComingSoonSettings
{
    public WantType WantType;
}

public sealed class ComingSoonSettingsByCategory : SerializableDictionaryBase<StartScreenCategory, ComingSoonSettings>;

/// <summary>The settings of the cards. Every category that has a card needs an entry.</summary>
public sealed class ComingSoonsData : DataAsset
{
    public ComingSoonSettingsByCategory Settings = [];

    /// <summary>Categories without new settings keep their present settings.</summary>
    public void SetSettings(IReadOnlyDictionary<StartScreenCategory, ComingSoonSettings?> changes)
    {
        foreach (var (category, settings) in changes)
            if (settings != null) Settings[category] = settings;
    }
}

/// <summary>
/// Applies the remote settings of the cards. They can arrive before or after the start screen opens. Without them, the authored settings
/// hold.
/// </summary>
public sealed class ComingSoonSettingsSetter : Script
{
    public ComingSoonsData data = null!;

    protected override void OnWake()
    {
        RemoteConfig.Initialized += TakeSoon;
        if (RemoteConfig.IsInitialized) TakeRemoteSettings();
    }

    protected override void OnDestroy() => RemoteConfig.Initialized -= TakeSoon;

    /// <summary>Whichever thread reports the remote values, the settings are taken on the main thread.</summary>
    private void TakeSoon() => MainThreadQueue.Dispatch(TakeRemoteSettings);

    private void TakeRemoteSettings()
    {
        var name = RemotesData.StartScreenRemotes.ComingSoonSettings.EventName;
        if (RemoteRecord.Load<Dictionary<StartScreenCategory, ComingSoonSettings?>>(name) is { } settings) data.SetSettings(settings);
    }
}
