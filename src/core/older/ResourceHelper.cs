using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class ResourceHelper
{
    /// <summary>
    /// The settings asset; where it is missing, each call gives a new one with defaults. The extension is not used, as assets are found
    /// without.
    /// </summary>
    public static T CreateFromResources<T>(string relativePath, string assetName, string assetExtension = "") where T : DataAsset, new() =>
        Assets.Load<T>(relativePath + assetName) ?? new T();

    public static string ToForwardSlashPath(string path) => path.ForwardSlashPath();
}
