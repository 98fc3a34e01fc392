using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>The name and version under which a downloaded bundle is kept on this machine.</summary>
public readonly record struct CachedAssetBundle(string Name, Hash128 Hash);

/// <summary>
/// Gets a bundle from earlier downloads or, if it is not there, from the object store. In the store, a bundle is a zip file. If the store
/// is a folder on this machine, a bundle may also be a folder.
/// </summary>
public sealed class BundleRequest(string url, CachedAssetBundle? kept, uint crc)
    : StorageRequest(new WebRequest(url) { TimeLimit = LongestDownload, Patience = LongestSilence, SizeLimit = LargestBundle })
{
    private const float LongestDownload = 3600, LongestSilence = 15;
    private const long LargestBundle = 256 * 1024 * 1024;
    private Bundle? bundle;

    public override Bundle? Bundle => bundle;

    /// <summary>Unpacking happens on another thread, since bundles are large.</summary>
    public override async void Send(Action completed)
    {
        // The callback must never run inside this call, even if the bundle is found at once.
        await Task.Yield();
        try
        {
            bundle = await Task.Run(Find);
            if (!bundle)
            {
                await Request.SendAsync();
                if (Request.Status == 200) bundle = await Task.Run(Unpack);
            }
        }
        // If a folder or the cache cannot be read, the download has failed.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { EngineConsole.Error(e.Message); }
        completed();
    }

    private Bundle? Find()
    {
        var isLocal = Uri.TryCreate(Request.Address, UriKind.Absolute, out var uri) && uri.IsFile;
        if (isLocal && Directory.Exists(uri!.LocalPath)) return Bundle.Load(uri.LocalPath);
        return kept is { } k ? BundleCache.Load(k.Name, k.Hash, crc) : null;
    }

    private Bundle? Unpack() => kept is { } k
        ? BundleCache.Store(k.Name, k.Hash, Request.Bytes, crc, Request.Address)
        : Bundle.FromBytes(Request.Bytes, BundleCache.NameOf(Request.Address), crc, Request.Address);
}
