using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class ResourceHelper
{
    /// <summary>
    /// Loads the settings asset. When the asset is missing, each call returns new settings with default values. The game finds assets by
    /// names without extensions, so the extension has no effect.
    /// </summary>
    public static T CreateFromResources<T>(string relativePath, string assetName, string assetExtension = "") where T : DataAsset, new() =>
        Assets.Load<T>(relativePath + assetName) ?? new T();

    public static string ToForwardSlashPath(string path) => path.ForwardSlashPath();
}
