/*
 * Ties window ids to the templates that UIFactory clones.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public enum WindowId { Unknown = 0, PrivacyBanner = 1 }

public sealed class WindowConfig
{
    public WindowId WindowId;
    public SceneObject? Template;
}

/// <summary>The authored list of all windows.</summary>
public sealed class WindowStaticData : DataAsset
{
    /// <summary>
    /// Each id may occur only once, since ToDictionary throws on a duplicate.
    /// </summary>
    public List<WindowConfig> Configs = [];
}
