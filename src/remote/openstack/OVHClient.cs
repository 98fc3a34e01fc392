using System.Globalization;
using System.Net;
using System.Text;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote.OpenStack;

/// <summary>One object of a listing.</summary>
public sealed record OVHFileInfo(string Name, string Hash, int Bytes, string ContentType, DateTime LastModified);

/// <summary>
/// Lists, reads, writes and moves the objects in one container of an account, for tools that fill the store. The methods without "Async" in
/// their names block the calling thread, so the main thread must not call them.
/// </summary>
public class OVHClient(ICredential credential, IEndPointProvider endPointProvider)
{
    /// <summary>
    /// The store must answer within this time, and must not pause for longer. A whole transfer may take as long as it needs.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>Its own limit only ends uploads and log-ins that would never end.</summary>
    internal static readonly HttpClient Http = new() { Timeout = TimeSpan.FromMinutes(10) };

    /// <summary>The folder in the container to which all paths are relative. An empty text means the container itself.</summary>
    public string SelectedFolder = "";

    public ICredential Credential = credential;
    public IEndPointProvider EndPointProvider = endPointProvider;

    /// <summary>The name of the container.</summary>
    public string projectName => EndPointProvider.Project;
    public string SelectedPath => Join(ProjectPath, SelectedFolder);

    private string ProjectPath => Join(EndPointProvider.EndPoint.TrimEnd('/'), projectName);

    public async Task<List<OVHFileInfo>> FilesInfoListAsync(string remotePath)
    {
        var prefix = Join(SelectedFolder, remotePath.Trim('/'));
        var query = new QueryParams();
        query.AddParam("format", "json");
        query.AddParam("prefix", prefix == "" ? "" : prefix + "/");
        // Objects beyond this limit are missing in the result.
        query.AddParam("limit", "10000");
        query.AddParam("delimiter", "/");
        using var answer = await SendAsync(HttpMethod.Get, ProjectPath + query);
        var items = RecordJson.Read<List<OVHFileInfoModel>>(await LoadFileStringAsync(answer)) ?? [];
        // The store also lists the subfolders, as entries without a name.
        return [.. items.Where(item => item.name != "").Select(item => item.ToInfo())];
    }

    /// <summary>The result holds only the last part of each name.</summary>
    public async Task<List<string>> FilesListAsync(string remotePath)
    {
        var files = await FilesInfoListAsync(remotePath);
        return [.. files.Select(file => file.Name.Split('/')[^1])];
    }

    public async Task<byte[]> LoadFileAsync(string remotePath)
    {
        using var answer = await SendAsync(HttpMethod.Get, UrlOf(remotePath));
        return await LoadFileBytes(answer);
    }

    public async Task<Stream> LoadFileStreamAsync(string remotePath) => new MemoryStream(await LoadFileAsync(remotePath));

    public async Task<string> LoadTextAsync(string remotePath)
    {
        using var answer = await SendAsync(HttpMethod.Get, UrlOf(remotePath));
        return await LoadFileStringAsync(answer);
    }

    /// <summary>The local file changes only when the whole object has arrived.</summary>
    public async Task<bool> DownloadFileAsync(string remotePath, string localPath)
    {
        Folders.Replace(localPath, await LoadFileAsync(remotePath));
        return true;
    }

    public async Task<bool> UploadFileAsync(string remotePath, byte[] bytes)
    {
        using var answer = await SendAsync(HttpMethod.Put, UrlOf(remotePath), bytes);
        return answer.StatusCode == HttpStatusCode.Created;
    }

    public Task<bool> UploadFileAsync(string remotePath, string text, Encoding? encoding = null) =>
        UploadFileAsync(remotePath, (encoding ?? Encoding.UTF8).GetBytes(text));

    public async Task<bool> UploadFileAsync(string remotePath, Stream stream)
    {
        using var content = new MemoryStream();
        await stream.CopyToAsync(content);
        return await UploadFileAsync(remotePath, content.ToArray());
    }

    public async Task<bool> UploadFileFromAsync(string remotePath, string localPath) =>
        await UploadFileAsync(remotePath, await File.ReadAllBytesAsync(localPath));

    public async Task<bool> DeleteFileAsync(string remotePath)
    {
        using var answer = await SendAsync(HttpMethod.Delete, UrlOf(remotePath));
        return answer.StatusCode == HttpStatusCode.NoContent;
    }

    /// <summary>Deletes the source only after the copy was stored successfully.</summary>
    public async Task<bool> MoveFileAsync(string from, string to)
    {
        // An object that is moved onto itself would be deleted at the end.
        if (from.Trim('/') == to.Trim('/')) return false;
        var content = await LoadFileAsync(from);
        if (!await UploadFileAsync(to, content)) return false;
        return await DeleteFileAsync(from);
    }

    public List<OVHFileInfo> FilesInfoList(string remotePath) => Execute(() => FilesInfoListAsync(remotePath));
    public List<string> FilesList(string remotePath) => Execute(() => FilesListAsync(remotePath));
    public Stream LoadFileStream(string remotePath) => Execute(() => LoadFileStreamAsync(remotePath));
    public byte[] LoadFile(string remotePath) => Execute(() => LoadFileAsync(remotePath));
    public string LoadText(string remotePath) => Execute(() => LoadTextAsync(remotePath));
    public bool DownloadFile(string remotePath, string localPath) => Execute(() => DownloadFileAsync(remotePath, localPath));
    public bool UploadFile(string remotePath, Stream stream) => Execute(() => UploadFileAsync(remotePath, stream));
    public bool UploadFile(string remotePath, byte[] bytes) => Execute(() => UploadFileAsync(remotePath, bytes));
    public bool UploadFile(string remotePath, string text, Encoding? encoding = null) =>
        Execute(() => UploadFileAsync(remotePath, text, encoding));
    public bool UploadFileFrom(string remotePath, string localPath) => Execute(() => UploadFileFromAsync(remotePath, localPath));
    public bool DeleteFile(string remotePath) => Execute(() => DeleteFileAsync(remotePath));
    public bool MoveFile(string from, string to) => Execute(() => MoveFileAsync(from, to));

    /// <summary>Returns null if the credential is refused.</summary>
    protected virtual async Task<HttpRequestMessage?> CreateRequestAsync(string url, HttpMethod method)
    {
        if (!await Credential.AuthAsync()) return null;
        var request = new HttpRequestMessage(method, url);
        Credential.Configure(request);
        return request;
    }

    internal static async Task<HttpResponseMessage> AnswerAsync(HttpRequestMessage request)
    {
        using var limit = new CancellationTokenSource();
        // The answer to an upload comes only when the whole upload has arrived.
        var isUpload = request.Content != null;
        if (!isUpload) limit.CancelAfter(Patience);
        return await Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token);
    }

    protected virtual Task<HttpResponseMessage> CreateResponseAsync(HttpRequestMessage request) => AnswerAsync(request);

    protected virtual async Task<byte[]> LoadFileBytes(HttpResponseMessage response)
    {
        await using var body = await response.Content.ReadAsStreamAsync();
        using var bytes = new MemoryStream();
        var piece = new byte[81920];
        while (true)
        {
            using var limit = new CancellationTokenSource(Patience);
            var count = await body.ReadAsync(piece, limit.Token);
            if (count == 0) return bytes.ToArray();
            bytes.Write(piece, 0, count);
        }
    }

    /// <summary>Reads the text as UTF-8, whatever character set the response names.</summary>
    protected virtual async Task<string> LoadFileStringAsync(HttpResponseMessage response)
    {
        using var reader = new StreamReader(new MemoryStream(await LoadFileBytes(response)), Encoding.UTF8);
        return await reader.ReadToEndAsync();
    }

    private static T Execute<T>(Func<Task<T>> action) => Task.Run(action).GetAwaiter().GetResult();

    /// <summary>
    /// If the store refuses the token, authenticates again and sends the request a second time. Every error status throws.
    /// </summary>
    private async Task<HttpResponseMessage> SendAsync(HttpMethod method, string url, byte[]? body = null)
    {
        var answer = await TrySendAsync(method, url, body);
        if (answer.StatusCode == HttpStatusCode.Unauthorized)
        {
            answer.Dispose();
            Credential.Expire();
            answer = await TrySendAsync(method, url, body);
        }
        return answer.EnsureSuccessStatusCode();
    }

    private async Task<HttpResponseMessage> TrySendAsync(HttpMethod method, string url, byte[]? body)
    {
        using var request = await CreateRequestAsync(url, method)
            ?? throw new HttpRequestException("The object store does not let this client in.");
        if (body != null) request.Content = new ByteArrayContent(body);
        return await CreateResponseAsync(request);
    }

    private string UrlOf(string remotePath)
    {
        var url = UrlHelper.BuildQuery(ProjectPath, queryString: "", Join(SelectedFolder, remotePath.TrimStart('/')));
        if (url == "") throw new ArgumentException($"\"{remotePath}\" leads out of the container");
        return url;
    }

    private static string Join(string left, string right) => left == "" || right == "" ? left + right : $"{left}/{right}";

    /// <summary>An object in the JSON list that the store sends.</summary>
    private sealed class OVHFileInfoModel
    {
        public string name = "", hash = "", content_type = "", last_modified = "";
        public int bytes;

        public OVHFileInfo ToInfo() =>
            new(name, hash, bytes, content_type,
                DateTime.Parse(last_modified, CultureInfo.InvariantCulture,
                    DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal));
    }
}
