using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests;

/// <summary>The player's file of remote values, and the game's way to them.</summary>
internal static class RemoteFile
{
    private static string Path => System.IO.Path.Combine(Folders.Persistent, "remote-values.json");

    /// <summary>Each time as if some seconds had gone by.</summary>
    public static void Write(string json)
    {
        var before = File.GetLastWriteTimeUtc(Path);
        File.WriteAllText(Path, json);
        if (before.Year > 2000) File.SetLastWriteTimeUtc(Path, before.AddSeconds(5));
    }

    public static void Delete() => File.Delete(Path);

    /// <summary>The values are there three frames later.</summary>
    public static void StartServices()
    {
        MainThreadQueue.Initialize();
        CloudBootstrap.Configure();
        CloudRemoteConfigBootstrap.Configure();
        EngineRemoteConfigBootstrap.Configure();
        RemoteConfigBootstrap.Configure();
    }
}
