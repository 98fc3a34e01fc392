using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Opens an address that can differ from platform to platform.</summary>
public sealed class UriOpenButton : BaseOpenUrlButton
{
    public string defaultUri = "";

    [Authored] private VornAppPlatformAndStringDictionary? _uri;

    public VornAppPlatformAndStringDictionary uri { get => PlatformUris.Filled(ref _uri, defaultUri); set => _uri = value; }

    public override string GetUri() => uri.SafeGet(EnumExtensions.Platform, value: defaultUri);

    public sealed class VornAppPlatformAndStringDictionary : SerializableDictionaryBase<VornAppPlatform, string>;
}

/// <summary>
/// Holds an address for each platform, like <see cref="UriOpenButton"/>, but is no button. Other code asks for the address.
/// </summary>
public sealed class UriLabel : Script
{
    public UriLabelSettings uriSettings = new();

    public string GetUri() => uriSettings.uri.SafeGet(EnumExtensions.Platform, value: uriSettings.defaultUri);

    public sealed class UriLabelSettings
    {
        public string defaultUri = "";

        [Authored] private VornAppPlatformAndStringDictionary? _uri;

        public VornAppPlatformAndStringDictionary uri { get => PlatformUris.Filled(ref _uri, defaultUri); set => _uri = value; }

        /// <summary>Stays a type of its own, although <see cref="UriOpenButton"/> has an equal type.</summary>
        public sealed class VornAppPlatformAndStringDictionary : SerializableDictionaryBase<VornAppPlatform, string>;
    }
}

internal static class PlatformUris
{
    /// <summary>
    /// Fills an empty table with the default address for both phone platforms, so that other code can read the addresses from the table.
    /// </summary>
    public static T Filled<T>(ref T? table, string defaultUri) where T : SerializableDictionaryBase<VornAppPlatform, string>, new()
    {
        if (table is not { Count: > 0 }) table = new() { [VornAppPlatform.ios] = defaultUri, [VornAppPlatform.android] = defaultUri };
        return table;
    }
}
