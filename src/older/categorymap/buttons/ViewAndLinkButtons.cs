using System.Text.Json;
using System.Text.Json.Serialization;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;
using EnumExtensions = Kelvo.ToolKit.Enums.EnumExtensions;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Opens its view at the scene's root, even over another view or while the interface is locked.</summary>
public sealed class SuperOpenUIButton : OpenUIView
{
    /// <summary>The state that notes the open view. Null stands for the app's own state.</summary>
    public AppState? _appStateOverrided;

    protected override bool DoBreakTouch() => !widgetSettings.canExecute;

    protected override void DoTouch()
    {
        // DoTouch may run some frames after DoBreakTouch, so the setting may have changed.
        if (!widgetSettings.canExecute) return;
        _appStateOverrided ??= State;
        MarkViewOpen();
        _appStateOverrided.uiViewMode |= modeUIView;
        Messenger.Dispatch(AMEvents.beforeCreateUIView, modeUIView);
        this.PassGate(Spawn, GiveUp);
    }

    private void Spawn()
    {
        if (GetHandleUIView() is { } template) MarkViewOpen(Clone(template));
        else GiveUp();
    }

    private void GiveUp()
    {
        _appStateOverrided?.uiViewMode &= ~modeUIView;
        Cancel();
    }
}

public enum ApplicationPlatform { editor = 0, ios = 8, android = 11, wsa = 18, tvos = 31 }

public sealed class PrivacyPolicyLink
{
    public ApplicationPlatform Platform;
    public string Link = "";
}

/// <summary>Opens the privacy policy of the running platform. A stored list of links replaces the authored list.</summary>
public sealed class QJ_UriOpenPrivacyPolicy : BaseOpenUrlButton
{
    public const string PrivacyPolicyLinkKey = "pu_privacyPolicyLink";

    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true, Converters = { new JsonStringEnumConverter() } };

    public string defaultUri = "";
    public List<PrivacyPolicyLink> privacyPolicyLinks = [];

    public override string GetUri()
    {
        ReadStoredLinks();
        // ApplicationPlatform has the same numbers as the app's own enumeration of platforms.
        var platform = (ApplicationPlatform)EnumExtensions.Platform;
        // A stored list may contain null in place of a link. If the list has several links for the platform, the last link counts.
        var uri = privacyPolicyLinks.FindLast(link => link?.Platform == platform)?.Link;
        // The stored links come from a server, so only secure web pages are opened.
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
