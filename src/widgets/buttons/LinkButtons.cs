using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Opens a web page or a store, for grown-ups only unless the gate is switched off. Subclasses know the address.</summary>
public class BaseOpenUrlButton : ButtonWidget
{
    /// <summary>The button then also works while the interface is locked.</summary>
    public bool ignoreLockWidget;

    public virtual string GetUri() => "";

    protected override bool DoBreakTouch() => AppState.instance.lockWidgets && !ignoreLockWidget || base.DoBreakTouch();

    protected override void DoTouch()
    {
        var uri = GetUri();
        if (!string.IsNullOrEmpty(uri)) this.PassGate(() => VnCommonUtils.OpenUriWithAudit(this, uri));
    }
}

/// <summary>The maker's home page.</summary>
public sealed class UrlHomeButton : BaseOpenUrlButton
{
    public override string GetUri() => AppSettings.instance.ui.uriHome;
}

/// <summary>An address for each platform.</summary>
public sealed class UriOpenButton : BaseOpenUrlButton
{
    public string defaultUri = "";

    [Authored] private VornAppPlatformAndStringDictionary? _uri;

    public VornAppPlatformAndStringDictionary uri { get => PlatformUris.Filled(ref _uri, defaultUri); set => _uri = value; }

    public override string GetUri() => uri.SafeGet(EnumExtensions.Platform, value: defaultUri);

    public sealed class VornAppPlatformAndStringDictionary : SerializableDictionaryBase<VornAppPlatform, string>;
}

/// <summary>Holds the same table for code that only needs the address.</summary>
public sealed class UriLabel : Script
{
    public UriLabelSettings uriSettings = new();

    public string GetUri() => uriSettings.uri.SafeGet(EnumExtensions.Platform, value: uriSettings.defaultUri);

    public sealed class UriLabelSettings
    {
        public string defaultUri = "";

        [Authored] private VornAppPlatformAndStringDictionary? _uri;

        public VornAppPlatformAndStringDictionary uri { get => PlatformUris.Filled(ref _uri, defaultUri); set => _uri = value; }

        public sealed class VornAppPlatformAndStringDictionary : SerializableDictionaryBase<VornAppPlatform, string>;
    }
}

internal static class PlatformUris
{
    /// <summary>An empty table gets the default address for both phones.</summary>
    public static T Filled<T>(ref T? table, string defaultUri) where T : SerializableDictionaryBase<VornAppPlatform, string>, new()
    {
        if (table is not { Count: > 0 }) table = new() { [VornAppPlatform.ios] = defaultUri, [VornAppPlatform.android] = defaultUri };
        return table;
    }
}
