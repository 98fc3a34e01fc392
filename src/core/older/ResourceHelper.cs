using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class ResourceHelper
{
    /// <summary>
    /// Loads the settings asset. When the asset is missing, each call returns new settings with default values. The extension has no
    /// effect, since assets are found by their names without one.
    /// </summary>
    public static T CreateFromResources<T>(string relativePath, string assetName, string assetExtension = "") where T : DataAsset, new() =>
        Assets.Load<T>(relativePath + assetName) ?? new T();

    public static string ToForwardSlashPath(string path) => path.ForwardSlashPath();
}
