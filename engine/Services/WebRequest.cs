using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Kelvo.Engine;

/// <summary>
/// A request to a web address, or for a file of the game by its path. A request can be sent only once, and always ends within its time
/// limit. A routine can wait for the end.
/// </summary>
public sealed class WebRequest(string address, string method = "GET") : IKeepsWaiting
{
    private static readonly SocketsHttpHandler Handler = new()
    {
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        AutomaticDecompression = DecompressionMethods.All,
    };

    /// <summary>The client has no time limit, because each request has a <see cref="TimeLimit"/> of its own.</summary>
    private static readonly HttpClient Client = new(Handler) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>
    /// The number of the present game. Tests run many games in one process, and <see cref="Send"/> must not call back from an earlier game
    /// into a later game.
    /// </summary>
    private static int game;

    private readonly CancellationTokenSource stop = new();
    private MultipartFormDataContent? form;
    private bool sent;
    private long began;

    static WebRequest() => Statics.OnReset(() => game++);

    /// <summary>The address of the request. After a redirect, this is the address that has answered.</summary>
    public string Address { get; set; } = address;
    public string Method { get; set; } = method;
    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>The bytes to send. The header "Content-Type" tells the server what they are.</summary>
    public byte[]? Body { get; set; }

    /// <summary>The longest time in seconds for the whole request, including the download.</summary>
    public float TimeLimit { get; set; } = 10;

    /// <summary>The longest time in seconds in which the server may send nothing, even in the middle of a download.</summary>
    public float Patience { get; set; } = float.PositiveInfinity;

    /// <summary>The largest answer in bytes. Without a limit, an endless answer would fill the memory.</summary>
    public long SizeLimit { get; set; } = 16 << 20;

    public bool Done { get; private set; }
    public bool KeepWaiting => !Done;

    /// <summary>
    /// The progress of the download from 0 to 1. When the server does not tell the size, the progress stays 0 until the end.
    /// </summary>
    public float Progress { get; private set; }

    /// <summary>The HTTP status of the answer, or 0 without an answer.</summary>
    public int Status { get; private set; }

    /// <summary>
    /// True when there is no usable answer, for example because the machine is offline, the time is up or the answer is too large.
    /// </summary>
    public bool NetworkFailed { get; private set; }

    /// <summary>True when the server has answered with an error.</summary>
    public bool HttpFailed => Status >= 400;

    /// <summary>The reason of a failure, or null after a success.</summary>
    public string? Error { get; private set; }
    public byte[] Bytes { get; private set; } = [];

    /// <summary>The answer as a text. An answer that is far larger than any text of the game gives an empty text.</summary>
    public string Text
    {
        get
        {
            if (Bytes.Length > Folders.LargestText) return "";
            // Some servers put a byte order mark before the text. A StreamReader leaves it out, while GetString would keep it.
            using var reader = new StreamReader(new MemoryStream(Bytes), Encoding.UTF8);
            return reader.ReadToEnd();
        }
    }

    /// <summary>The answer as a picture, or null when the answer is no picture.</summary>
    public Texture? Picture => Texture.Decode(Bytes, Path.GetFileNameWithoutExtension(Address));

    /// <summary>The answer as a sound, or null when the answer is neither an Ogg file nor a WAV file.</summary>
    public AudioClip? Sound
    {
        get
        {
            var name = Path.GetFileNameWithoutExtension(Address);
            try { return WaveSound.IsWave(Bytes) ? WaveSound.Read(name, Bytes) : new AudioClip(name, Bytes); }
            catch (InvalidDataException) { return null; }
        }
    }

    public Dictionary<string, string> AnswerHeaders { get; } = new(StringComparer.OrdinalIgnoreCase);

    public WebRequest WithBody(string text, string type)
    {
        Body = Encoding.UTF8.GetBytes(text);
        Headers["Content-Type"] = type;
        return this;
    }

    /// <summary>Adds a field to a form. A request with a form sends the form instead of <see cref="Body"/>.</summary>
    public WebRequest WithField(string name, string value)
    {
        form ??= [];
        form.Add(new StringContent(value), name);
        return this;
    }

    public WebRequest WithFile(string name, string fileName, byte[] content, string type = "application/octet-stream")
    {
        var part = new ByteArrayContent(content);
        part.Headers.ContentType = MediaTypeHeaderValue.Parse(type);
        form ??= [];
        form.Add(part, name, fileName);
        return this;
    }

    /// <summary>After a success or a failure, <paramref name="done"/> is called on the main thread.</summary>
    public WebRequest Send(Action<WebRequest>? done = null)
    {
        MarkAsSent();
        var asker = game;
        Task.Run(Work).ContinueWith(_ => MainThread.Run(Conclude), TaskScheduler.Default);
        return this;

        void Conclude()
        {
            if (asker != game) return;
            Done = true;
            done?.Invoke(this);
        }
    }

    public async Task<WebRequest> SendAsync()
    {
        MarkAsSent();
        await Task.Run(Work);
        Done = true;
        return this;
    }

    /// <summary>Blocks the calling thread until the request has ended.</summary>
    public WebRequest SendAndWait()
    {
        MarkAsSent();
        Task.Run(Work).Wait();
        Done = true;
        return this;
    }

    public void Abort() => stop.Cancel();

    private void MarkAsSent()
    {
        if (sent) throw new InvalidOperationException($"This request has been sent already: {Address}");
        sent = true;
    }

    /// <summary>Never throws. After a failure, the properties of the request tell what went wrong.</summary>
    private async Task Work()
    {
        try
        {
            began = Environment.TickCount64;
            RestartTimer();
            if (GameFile() is { } file) await ReadFile(file);
            else await Ask();
            if (HttpFailed) Error = $"HTTP {Status}";
        }
        catch (OperationCanceledException) { Fail("no answer in time, or aborted"); }
        catch (Exception e) { Fail(e.InnerException?.Message ?? e.Message); }
    }

    /// <summary>
    /// Sets when the request will be stopped: after <see cref="Patience"/> seconds from now, or earlier if <see cref="TimeLimit"/> ends
    /// earlier. Each part of the answer that arrives sets this time anew.
    /// </summary>
    private void RestartTimer()
    {
        var passed = (Environment.TickCount64 - began) / 1000.0;
        var wait = Math.Min(Patience, TimeLimit - passed);
        stop.CancelAfter(TimeSpan.FromSeconds(Math.Max(0, wait)));
    }

    private void Fail(string why)
    {
        Error = why;
        NetworkFailed = true;
        Status = 0;
        Bytes = [];
    }

    private async Task Ask()
    {
        if (!Network.Online) throw new HttpRequestException("there is no network");
        if (!Uri.TryCreate(Address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            throw new HttpRequestException("this is no web address");
        using var message = Compose(uri);
        using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, stop.Token);
        if (answer.RequestMessage?.RequestUri is { } reached) Address = reached.ToString();
        foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers)) AnswerHeaders[name] = string.Join(", ", values);
        await Read(await answer.Content.ReadAsStreamAsync(stop.Token), answer.Content.Headers.ContentLength);
        Status = (int)answer.StatusCode;
    }

    private HttpRequestMessage Compose(Uri uri)
    {
        var message = new HttpRequestMessage(new HttpMethod(Method), uri);
        if (form != null) message.Content = form;
        else if (Body != null) message.Content = new ByteArrayContent(Body);
        foreach (var (name, value) in Headers)
        {
            // The library accepts headers such as "Content-Type" only for the content itself. A form sets these headers without our help.
            var isAccepted = message.Headers.TryAddWithoutValidation(name, value);
            if (!isAccepted && form == null) message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private async Task Read(Stream from, long? length)
    {
        using var all = new MemoryStream();
        var piece = new byte[1 << 16];
        while (true)
        {
            var count = await from.ReadAsync(piece, stop.Token);
            if (count == 0) break;
            if (all.Length + count > SizeLimit) throw new InvalidDataException("the answer is too large");
            all.Write(piece, 0, count);
            RestartTimer();
            if (length > 0) Progress = (float)all.Length / length.Value;
        }
        Bytes = all.ToArray();
        Progress = 1;
    }

    /// <summary>
    /// Returns the path when the address is a file, and null for a web address. Only files in the game's own folders can be read.
    /// </summary>
    private string? GameFile()
    {
        var isFileAddress = Uri.TryCreate(Address, UriKind.Absolute, out var uri) && uri.IsFile;
        if (!isFileAddress && !Path.IsPathFullyQualified(Address)) return null;
        var path = Path.GetFullPath(isFileAddress ? uri!.LocalPath : Address);
        if (LiesIn(Assets.Folder) || LiesIn(Folders.Persistent)) return path;
        throw new UnauthorizedAccessException("this file does not belong to the game");

        bool LiesIn(string folder) => path.StartsWith(Path.GetFullPath(folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal);
    }

    private async Task ReadFile(string file)
    {
        if (Method != "GET") throw new HttpRequestException("files can only be read");
        Status = File.Exists(file) ? 200 : 404;
        if (Status != 200) return;
        await using var content = File.OpenRead(file);
        await Read(content, content.Length);
    }
}
