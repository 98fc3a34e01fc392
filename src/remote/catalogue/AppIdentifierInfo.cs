using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

public enum StoreItemType { Unknown = 0, App = 1, Bundle = 2 }

/// <summary>One of the maker's apps, with the tags by which it can be found and its name in the store.</summary>
public sealed class AppIdentifierInfo
{
    [Authored] private string _tag = "";
    [Authored] private string[] _aliases = [];
    [Authored] private string _currentTag = "";
    [Authored] private string _googlePackageName = "";

    // Only other platforms use these names.
    public string _amazonPackageName = "";
    public string _appleId = "";
    public string _appleBrand = "";

    private bool? isInstalled;
    private string? analyticsTag;

    public string Tag => _tag;

    /// <summary>The tag that the app has today. <see cref="Tag"/> may be an older tag.</summary>
    public string CurrentTag => _currentTag.Or(_tag);

    /// <summary>The tag by which the app was found.</summary>
    public string AnalyticsTag => analyticsTag ?? CurrentTag;

    /// <summary>Whether the app was found by the tag that it has today.</summary>
    public bool IsOriginalTagUsed => AnalyticsTag == CurrentTag;
    public string[] Aliases
    {
        get
        {
            // A tag that is already among the aliases keeps its place there.
            string[] all = _aliases.Contains(_tag) ? _aliases : [_tag, .. _aliases];
            return [.. all.Where(alias => !string.IsNullOrEmpty(alias)).Distinct()];
        }
    }

    public string AppId => _googlePackageName;
    public bool HasCurrentPlatformEntry => !string.IsNullOrEmpty(_googlePackageName);
    public VornAppBrand Brand => VornAppBrand.VORN;

    /// <summary>Only the entries of other platforms name a brand.</summary>
    public string? ConfigBrand => null;

    /// <summary>The tag of a bundle ends with "-bundle".</summary>
    public StoreItemType ItemType
    {
        get
        {
            if (_tag.IsNullOrEmpty()) return StoreItemType.Unknown;
            var isBundle = _tag.Split('-', StringSplitOptions.RemoveEmptyEntries) is [.., "bundle"];
            return isBundle ? StoreItemType.Bundle : StoreItemType.App;
        }
    }

    /// <summary>
    /// Makes a copy for an app that was found by this tag. The copy asks the device again whether the app is installed, because this may
    /// have changed.
    /// </summary>
    public AppIdentifierInfo With(string tag)
    {
        var copy = (AppIdentifierInfo)MemberwiseClone();
        copy.analyticsTag = tag;
        copy.isInstalled = null;
        return copy;
    }

    /// <summary>Asks the device at the first call and whenever forceCheck is true. A bundle of apps is never installed itself.</summary>
    public bool IsInstalled(bool forceCheck = false)
    {
        if (ItemType == StoreItemType.Bundle) return false;
        if (forceCheck || isInstalled == null) isInstalled = IsOnDevice();
        return isInstalled.Value;
    }

    private bool IsOnDevice() => HasCurrentPlatformEntry && Device.IsInstalled(UriUtil.GetAppLocalUri(AppId));
}
