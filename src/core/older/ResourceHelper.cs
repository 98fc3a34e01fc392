using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class ResourceHelper
{
    /// <summary>The settings asset, or a new one with defaults each time when it is missing. Resources have no extension.</summary>
    public static T CreateFromResources<T>(string relativePath, string assetName, string assetExtension = "") where T : DataAsset, new() =>
        Assets.Load<T>(relativePath + assetName) ?? new T();

    public static string ToForwardSlashPath(string path) => path.ForwardSlashPath();
}
