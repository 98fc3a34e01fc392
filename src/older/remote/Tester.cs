using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote.Shell;

/// <summary>Lists the shell's bundles for developers as soon as they are known, and downloads them all.</summary>
public sealed class Tester : Script
{
    private const int Attempts = 3;

    protected override void OnStart()
    {
        if (ShellManager.All.Count > 0)
        {
            ListAllBundles();
            return;
        }
        EngineConsole.Log("Bundle information was not loaded.");
        ShellManager.OnUpdated += ListAllBundles;
    }

    protected override void OnDestroy() => ShellManager.OnUpdated -= ListAllBundles;

    private static void ListAllBundles()
    {
        List("All", ShellManager.All);
        List("Downloaded, fast to load", ShellManager.Downloaded);
        List("Not downloaded, will load from the web", ShellManager.NotDownloaded);
        List("New", ShellManager.New);
        EngineConsole.Log("Start loading bundles:");
        foreach (var bundle in ShellManager.All) Download(bundle);
    }

    private static void Download(BundleVersion bundle)
    {
        if (ShellManager.DownloadBundle(bundle, Attempts) is { } progress) progress.OnComplited += OnBundleDownloaded;
        else EngineConsole.Log("Error in DownloadBundle!");
    }

    private static void List(string title, List<BundleVersion> bundles)
    {
        var lines = bundles.Select(bundle => "\n   " + bundle.ToDebugStr(addFieldNames: true));
        EngineConsole.Log($"{title}:{string.Concat(lines)}");
    }

    private static void OnBundleDownloaded(DownloadingProgress progress)
    {
        if (progress.result is not { Alive: true } bundle)
        {
            EngineConsole.Log($"Bundle \"{progress.name}\" was not loaded. Response code: {(int)progress.responseCode}");
            return;
        }
        var assets = string.Concat(bundle.AssetNames.Select(asset => "\n   " + asset));
        EngineConsole.Log($"Bundle Name: \"{bundle.Name}\" is downloaded. It contains next Assets:{assets}");
    }
}
