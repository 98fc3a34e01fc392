using System.Text.Json;
using System.Text.Json.Serialization;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Opens its view at the scene's root, also over another view and while the interface is locked.</summary>
public sealed class SuperOpenUIButton : OpenUIView
{
    /// <summary>The state to ask; null stands for the app's own.</summary>
    public AppState? _appStateOverrided;

    protected override bool DoBreakTouch() => !widgetSettings.canExecute;

    protected override void DoTouch()
    {
        if (!widgetSettings.canExecute) return;
        _appStateOverrided ??= State;
        _appStateOverrided.uiViewMode |= modeUIView;
        Messenger.Dispatch(AMEvents.beforeCreateUIView, modeUIView);
        this.PassGate(Spawn, GiveUp);
    }

    private void Spawn()
    {
        if (GetHandleUIView() is { } template) Clone(template);
        else GiveUp();
    }

    private void GiveUp()
    {
        _appStateOverrided?.uiViewMode &= ~modeUIView;
        Messenger.Dispatch(AMEvents.cancelCreateUIView, modeUIView);
    }
}

public enum ApplicationPlatform { editor = 0, ios = 8, android = 11, wsa = 18, tvos = 31 }

public sealed class PrivacyPolicyLink
{
    public ApplicationPlatform Platform;
    public string Link = "";
}

/// <summary>Opens the privacy policy of the running platform; a stored list replaces the authored one.</summary>
public sealed class QJ_UriOpenPrivacyPolicy : BaseOpenUrlButton
{
    public const string PrivacyPolicyLinkKey = "pu_privacyPolicyLink";

    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true, Converters = { new JsonStringEnumConverter() } };

    public string defaultUri = "";
    public List<PrivacyPolicyLink> privacyPolicyLinks = [];

    public override string GetUri()
    {
        ReadStoredLinks();
        // The links have an enumeration of their own, whose names are the same.
        var platform = Enums.EnumExtensions.Platform.ToString();
        var uri = privacyPolicyLinks.FindLast(link => link?.Platform.ToString() == platform)?.Link;
        // The stored links come from a server, so nothing but a secure web page is opened.
        var isSafe = Uri.TryCreate(uri, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps;
        return isSafe ? uri! : defaultUri;
    }

    private void ReadStoredLinks()
    {
        if (PlayerPrefs.GetString(PrivacyPolicyLinkKey) is not { Length: > 0 } stored) return;
        try { privacyPolicyLinks = JsonSerializer.Deserialize<List<PrivacyPolicyLink>>(stored, Json) ?? privacyPolicyLinks; }
        catch (JsonException e) { EngineConsole.Error($"The stored privacy policy links are unreadable: {e.Message}"); }
    }
}

/// <summary>Plays a clip forwards and backwards in turn.</summary>
public sealed class PingPongAnimBtn : ButtonWidget
{
    public Animation? Animation;
    public string animationClipName = "";
    public bool reverse;

    protected override void DoStart() => Animation ??= GetComponent<Animation>();

    protected override bool DoBreakTouch() => !Animation || Animation[animationClipName] == null || Animation.IsPlaying;

    protected override void DoTouch()
    {
        if (Animation?[animationClipName] is not { } state) return;
        Animation.Play(animationClipName);
        state.Speed = reverse ? -1 : 1;
        state.Time = reverse ? state.Length : 0;
        reverse = !reverse;
    }
}
