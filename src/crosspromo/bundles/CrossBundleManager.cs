using System.Collections;
using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The answer to a request for a template. After a failure, <paramref name="template"/> is null. In spite of its name,
/// <paramref name="completed"/> does not tell whether the request succeeded. It is false only if the request came while a failed download
/// was being repeated.
/// </summary>
public sealed record PromoTemplateLoadEventArgs(string bundleName, bool completed, SceneObject? template);

/// <summary>
/// Makes instances of the templates in promo bundles. Each bundle is downloaded and checked only once while the game runs.
/// </summary>
public sealed class CrossBundleManager : Script
{
    public const string MarkerObjName = "(tech)serverMarker", CacheStorageName = "cache";
    private const string LogSource = "CrossBundleManager";

    private readonly Dictionary<string, BundleData> bundles = [];
    private Dictionary<string, Color>? markerColors;

    public enum BundleState { InitialDownload = 0, RepeatedDownload = 1, Processing = 2, Unavailable = 3, Available = 4 }

    /// <summary>Testers can give each storage a colour. Icons and banners then show a marker in the colour of their storage.</summary>
    public Dictionary<string, Color> BundleStorageMarkersColors => markerColors ??= ReadMarkerColors();

    public static void DeleteCachedBundles()
    {
        try
        {
            var cache = new DirectoryInfo(BundleCache.Folder);
            ColorLogger.LogInfoMsg(LogSource, "Deleting cp bundles at ", cache.FullName, ":");
            if (!cache.Exists) return;
            foreach (var folder in cache.GetDirectories())
            {
                // A link to another folder does not come from a download.
                var isDownloaded = folder.LinkTarget == null;
                var isPromo = Regex.IsMatch(folder.Name, $"{AppBundleInfo.StoreName}-prefab-.*-(ico|banner)-.*");
                if (!isDownloaded || !isPromo) continue;
                folder.Delete(recursive: true);
                ColorLogger.LogInfoMsg(LogSource, "Deleted bundle named ", folder.Name, ";");
            }
            ColorLogger.LogInfoMsg(LogSource, "Finished deleting cp bundles.");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            ColorLogger.LogErrorMsg(LogSource, "Failed to delete cp bundles: ", e.Message, ".");
        }
    }

    /// <summary>
    /// The caller owns the instance. Each callback comes at most once. The success callback may still come after the failure callback, when
    /// a repeated download succeeds.
    /// </summary>
    public void GetTemplateAsync(string bundleName, Action<PromoTemplateLoadEventArgs>? success,
        Action<PromoTemplateLoadEventArgs>? failure)
    {
        var isNew = bundles.TryAdd(bundleName, new(bundleName));
        var data = bundles[bundleName];
        if (data.State == BundleState.Unavailable)
        {
            failure.Raise(new(bundleName, completed: true, template: null));
            return;
        }
        if (success != null) data.Success.Enqueue(success);
        if (data.State == BundleState.RepeatedDownload)
        {
            // The first download has failed, and the caller is told at once. If a repeated download succeeds, the success callback comes
            // too.
            failure.Raise(new(bundleName, completed: false, template: null));
            return;
        }
        data.Failure += failure;
        if (isNew) Download(data);
        else if (data.State == BundleState.Available) StartRoutine(GetTemplateFromBundleAsync(data, download: null));
    }

    private void Download(BundleData data)
    {
        var loader = new SceneObject(StringUtils.GetBundleLoaderSceneObjectName(data.Name)).AddComponent<CrossBundleLoader>();
        loader.FirstLoadFailed += (_, _) => ReportFailure(data, BundleState.RepeatedDownload);
        loader.LoadCompleted += (_, outcome) => OnLoadCompleted(data, outcome);
        loader.LoadAsync(data.Name);
    }

    private void OnLoadCompleted(BundleData data, PromoBundleLoadEventArgs outcome)
    {
        data.ActualName = outcome.ActualBundleName;
        data.Bundle = outcome.Bundle;
        data.Storage = outcome.Storage == "" ? CacheStorageName : outcome.Storage;
        if (data.Bundle) StartRoutine(GetTemplateFromBundleAsync(data, outcome));
        else ReportFailure(data, BundleState.Unavailable);
    }

    /// <summary><paramref name="download"/> is null when the bundle was already loaded for an earlier request.</summary>
    private IEnumerator GetTemplateFromBundleAsync(BundleData data, PromoBundleLoadEventArgs? download)
    {
        data.State = BundleState.Processing;
        var bundle = data.Bundle;
        var tag = StringUtils.GetAppTag(data.ActualName);
        var loading = Task.Run(() =>
        {
            if (!bundle) return null;
            return download != null ? PromoBundleCheck.Load(bundle, tag) : bundle.Load<SceneObject>(tag);
        });
        while (!loading.IsCompleted) yield return null;
        if (loading is not { IsCompletedSuccessfully: true, Result: { } template })
        {
            ColorLogger.LogErrorMsg(LogSource, Fault(data, isFirst: download != null, loading.Exception?.InnerException));
            if (download != null) CPBundleLoadingAnalytics.SendFailedProcessingAnalytics(data.Name, download.Attempt, data.Storage);
            BundleProcessingFailed(data);
            yield break;
        }
        if (download != null && data.Storage != CacheStorageName)
            CPBundleLoadingAnalytics.SendSuccessfulLoadAnalytics(data.Name, download.Attempt, data.Storage, download.DownloadSpeed);
        while (data.Success.TryDequeue(out var requester))
            requester.Raise(new(data.Name, completed: true, PrepareTemplateForUse(template, data)));
        data.State = BundleState.Available;
        data.Failure = null;
    }

    private static string Fault(BundleData data, bool isFirst, Exception? refusal)
    {
        const string wasFine = " even though it was fine previously. Does not suppose to happen.";
        if (!data.Bundle) return $"Lost bundle {data.Name} somewhere. Does not suppose to happen.";
        if (!isFirst && refusal != null) return $"Can not instantiate bundle's {data.Name} content{wasFine}";
        if (!isFirst) return $"Bundle {data.Name} somehow lost its content{wasFine}";
        if (refusal != null)
            return $"Can not instantiate bundle's {data.Name} content. Bundle is unusable and won't be reloaded. {refusal.Message}";
        return $"Bundle {data.Name} is supposed to contain asset named {StringUtils.GetAppTag(data.Name)} so we can process it, "
            + "but it does not contain it. Bundle is unusable and won't be reloaded.";
    }

    private static void BundleProcessingFailed(BundleData data)
    {
        if (data.Bundle) data.Bundle.Unload(withAssets: true);
        data.Bundle = null;
        ReportFailure(data, BundleState.Unavailable);
    }

    private static void ReportFailure(BundleData data, BundleState state)
    {
        var waiting = data.Failure;
        data.Failure = null;
        data.State = state;
        // For requests that had to wait, completed is true even after a failure.
        waiting.Raise(new(data.Name, completed: true, template: null));
    }

    private SceneObject PrepareTemplateForUse(SceneObject template, BundleData data)
    {
        var instance = Clone(template);
        CrossUtils.SetParent(instance.Transform, Transform, resetToParent: true);
        instance.AddComponent<ReApplyShadersBehaviour>();
        instance.AddComponent<PromoTrial>(trial => trial.bundle = data.Bundle!.Name);
        if (!BundleStorageMarkersColors.TryGetValue(data.Storage, out var color)) return instance;
        if (Assets.Load<SceneObject>("UI/bundleServerMark") is not { } mark) return instance;
        var marker = Clone(mark, instance.Transform);
        marker.Name = MarkerObjName;
        // The icon or the banner puts the marker in its place and then shows it.
        marker.ActiveSelf = false;
        if (marker.GetComponent<Renderer>()?.Material is { } material && material.Has("_Color")) material.Color = color;
        else Destroy(marker);
        return instance;
    }

    private static Dictionary<string, Color> ReadMarkerColors()
    {
        Dictionary<string, Color> colors = [];
        foreach (var (storage, text) in CPRemoteSettings.ParseRemoteSettingsString(CPRemoteSettings.ShowBundleStorageKey))
            if (HtmlColor(text) is { } color) colors[storage] = color;
        return colors;
    }

    /// <summary>Reads "#ff8800" and "orange" alike.</summary>
    private static Color? HtmlColor(string text)
    {
        if (Color.TryParse(text, out var color)) return color;
        // HTML knows both "gray" and "grey", but .NET only knows "gray".
        var name = text.Replace("grey", "gray", StringComparison.OrdinalIgnoreCase);
        var named = System.Drawing.Color.FromName(name);
        return named is { IsKnownColor: true, IsSystemColor: false } ? new Color32(named.R, named.G, named.B, named.A) : null;
    }

    /// <summary>One bundle and the callbacks that wait for it.</summary>
    private sealed record BundleData(string Name)
    {
        public readonly Queue<Action<PromoTemplateLoadEventArgs>> Success = [];
        public Action<PromoTemplateLoadEventArgs>? Failure;
        public BundleState State;
        public Bundle? Bundle;
        public string Storage = "", ActualName = "";
    }
}

/// <summary>Replaces the shaders of a downloaded template by the game's own shaders with the same names.</summary>
public sealed class ReApplyShadersBehaviour : Script
{
    public void Apply()
    {
        foreach (var renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
            foreach (var material in renderer.SharedMaterials)
                if (material && Shader.Find(material.Shader.Name) is { } own && own != material.Shader) material.Shader = own;
        Destroy(this);
    }

    protected override void OnStart() => Apply();
}
