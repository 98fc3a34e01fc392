using System.Security.Cryptography;
using System.Text;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>Reads, writes and deletes the objects of a store. Every method runs its callback at the end, on the main thread.</summary>
public abstract class StorageServiceBase
{
    public void GetTextBlob(Action<RestResponse>? callback, string path) => Get(path, r => r.GetText(callback));
    public void GetJsonBlob<T>(Action<IRestResponse<T>>? callback, string path) where T : class => Get(path, r => r.ParseJson(callback));
    public void GetJsonArrayBlob<T>(Action<IRestResponse<T[]>>? callback, string path) => Get(path, r => r.ParseJsonArray(callback));
    public void GetXmlBlob<T>(Action<IRestResponse<T>>? callback, string path) where T : class => Get(path, r => r.ParseXML(callback));
    public void GetImageBlob(Action<IRestResponse<Texture>>? callback, string path) => Get(path, r => r.GetTexture(callback));
    public void GetAudioBlob(Action<IRestResponse<AudioClip>>? callback, string path) => Get(path, r => r.GetAudioClip(callback));

    // Only the methods for bytes and for bundles remove superfluous slashes. Old callers may depend on that.
    public void GetBlob(Action<IRestResponse<byte[]>>? callback, string path) => Get(CheckPath(path), r => r.GetBytes(callback));

    /// <summary>
    /// With <paramref name="kept"/>, the bundle is stored on this machine under that name and hash, and is not downloaded again.
    /// </summary>
    public void GetAssetBundle(Action<IRestResponse<Bundle>>? callback, string path, CachedAssetBundle? kept = null, uint crc = 0)
    {
        var request = CreateBundleRequest(CheckPath(path), kept, crc);
        request.Send(() => request.GetAssetBundle(callback));
    }

    public void GetAssetBundle(Action<IRestResponse<Bundle>>? callback, string path, Hash128 hash, uint crc = 0) =>
        GetAssetBundle(callback, path, new CachedAssetBundle(BundleCache.NameOf(path), hash), crc);

    /// <summary>
    /// Bundles are kept under their name and a hash. Bundles in two folders may have the same name and version, so the hash is made from
    /// the path too. The check sum has no default, because a single number could be taken for either of the two.
    /// </summary>
    public void GetAssetBundle(Action<IRestResponse<Bundle>>? callback, string path, int version, uint crc) =>
        GetAssetBundle(callback, path, HashOf($"{CheckPath(path)} {version}"), crc);

    /// <summary>Makes a request without sending it. <see cref="DownloadingProgress"/> sends it.</summary>
    public RestRequest GetAssetBundleRequest(string path, Hash128 hash, uint crc = 0) =>
        CreateBundleRequest(CheckPath(path), new(BundleCache.NameOf(path), hash), crc);

    public void PutTextBlob(Action<RestResponse>? callback, string text, string path, string filename, string contentType = "text/plain") =>
        PutBlob(callback, Encoding.UTF8.GetBytes(text), path, filename, contentType);

    public void PutImageBlob(Action<RestResponse>? callback, byte[] bytes, string path, string filename, string contentType) =>
        PutBlob(callback, bytes, path, filename, contentType);
    public void PutAudioBlob(Action<RestResponse>? callback, byte[] bytes, string path, string filename, string contentType) =>
        PutBlob(callback, bytes, path, filename, contentType);
    public void PutAssetBundle(Action<RestResponse>? callback, byte[] bytes, string path, string filename, string contentType) =>
        PutBlob(callback, bytes, path, filename, contentType);

    public void PutBlob(Action<RestResponse>? callback, byte[] bytes, string path, string filename, string contentType,
        Method method = Method.PUT)
    {
        // Only the file's own name goes to the store, without its folder on this machine.
        var request = CreateRequest(method, Join(path, Path.GetFileName(filename)));
        request.AddBody(bytes, contentType);
        request.Send(() => request.Result(callback));
    }

    /// <param name="filename">A name in the store, not a file on this machine. So it can contain folders.</param>
    public void DeleteBlob(Action<RestResponse>? callback, string path, string filename)
    {
        var request = CreateRequest(Method.DELETE, Join(path, filename));
        request.Send(() => request.Result(callback));
    }

    /// <summary>Removes superfluous slashes.</summary>
    public static string CheckPath(string? path) => string.Join('/', (path ?? "").Split('/', StringSplitOptions.RemoveEmptyEntries));

    protected abstract RestRequest CreateRequest(Method method, string path);
    protected abstract RestRequest CreateBundleRequest(string path, CachedAssetBundle? kept, uint crc);

    private void Get(string path, Action<RestRequest> read)
    {
        var request = CreateRequest(Method.GET, path);
        request.Send(() => read(request));
    }

    private static Hash128 HashOf(string text)
    {
        var bytes = SHA256.HashData(Encoding.UTF8.GetBytes(text));
        return Hash128.Parse(Convert.ToHexString(bytes, 0, 16));
    }

    private static string Join(string path, string filename) => path == "" ? filename : $"{path}/{filename}";
}
