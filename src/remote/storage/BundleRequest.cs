using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>The name and version under which a downloaded bundle is kept on this machine.</summary>
public readonly record struct CachedAssetBundle(string Name, Hash128 Hash);

/// <summary>
/// Takes a bundle from earlier downloads, else from the store, where it is a zip file. A store that is a folder on this machine may also
/// hold it as a folder.
/// </summary>
public sealed class BundleRequest(string url, CachedAssetBundle? kept, uint crc)
    : StorageRequest(new WebRequest(url) { TimeLimit = LongestDownload, Patience = LongestSilence, SizeLimit = LargestBundle })
{
    private const float LongestDownload = 3600, LongestSilence = 15;
    private const long LargestBundle = 256 << 20;
    private Bundle? bundle;

    public override Bundle? Bundle => bundle;

    /// <summary>Unpacking happens on another thread, since bundles are large.</summary>
    public override async void Send(Action completed)
    {
        // However quickly the answer is there, the listener is never called inside this call.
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
        // A folder or cache that cannot be read is a download that failed.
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
