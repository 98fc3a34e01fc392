using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public enum PlayButtonType { Default = 0, WhiteTransparent = 1, RedYellow = 2, None = 3 }

public sealed class PlayButtonsSettings
{
    public PlayButtonType Type;
}

/// <summary>Holds the type of the play button that is in use. Components that show something near the button read it.</summary>
public sealed class PlayButtonsTypeConfig : DataAsset
{
    public PlayButtonsSettings Data = new() { Type = PlayButtonType.None };
}

public sealed class PlayButtonsData : SerializableDictionaryBase<PlayButtonType, SceneObject>;

/// <summary>Shows the play button of the type that the remote settings choose, and hides the buttons of the other types.</summary>
public sealed class PlayButtonVariants : Script
{
    public PlayButtonsTypeConfig Config = null!;
    public PlayButtonsData ButtonsVariants = [];
    public AspectRatioPresetsAggregator? PresetsAggregator;

    /// <summary>If the remote text is malformed, the present type stays, because a scene may have no button for the default type.</summary>
    public void FetchRemotes()
    {
        var remote = RemotesData.StartScreenRemotes.PlayButtonsType;
        if (RemoteRecord.Parse<PlayButtonsSettings>(remote.Value, remote.EventName.ToString()) is { } settings) Config.Data = settings;
    }

    public void PickVariant()
    {
        // The presets place the buttons for the shape of the screen.
        if (PresetsAggregator) PresetsAggregator.Setup();
        Apply(Config.Data.Type);
    }

    public void Apply(PlayButtonType type)
    {
        Hide(except: type);
        Show(type);
    }

    public void Hide(PlayButtonType except)
    {
        foreach (var (key, variant) in ButtonsVariants)
            if (key != except) variant.SetActive(false);
    }

    public void Show(PlayButtonType type)
    {
        if (ButtonsVariants.TryGetValue(type, out var variant)) variant.SetActive(true);
    }

    public void ShowAll()
    {
        foreach (var variant in ButtonsVariants.Values) variant.SetActive(true);
    }

    protected override void OnWake()
    {
        if (!Config) Config = new();
        FetchRemotes();
    }

    protected override void OnStart() => PickVariant();
}
