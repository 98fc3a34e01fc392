using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Remote;

/// <summary>Tests with an object store on this machine, whose objects and failures the test decides.</summary>
public abstract class StoreTest : GameTest
{
    private readonly LocalServer server;
    protected readonly ConcurrentDictionary<string, byte[]> Objects = new();
    protected readonly ConcurrentQueue<string> Asked = new();

    /// <summary>Statuses that the next answers have in place of the object.</summary>
    protected readonly ConcurrentQueue<int> Failures = new();
    protected volatile string? LastToken;

    protected StoreTest()
    {
        server = new(Answer);
        Network.Setting = Reach.Local;
        AppConfig.ObjectStore.endpoint = Address;
        AppConfig.ObjectStore.account = "us";
    }

    protected string Address => server.Address + "v1/";

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    internal static byte[] Zip(params (string name, string text)[] files)
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, text) in files)
            {
                var entry = zip.CreateEntry(name);
                // With the present time in it the check sum would vary, and now and then be too small to be accepted.
                entry.LastWriteTime = new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var writer = new StreamWriter(entry.Open());
                writer.Write(text);
            }
        }
        return stream.ToArray();
    }

    protected static byte[] Zip(string name, string text) => Zip((name, text));

    /// <summary>In the server's thread.</summary>
    protected virtual void Answer(HttpListenerRequest ask, HttpListenerResponse answer)
    {
        var path = ask.Url!.AbsolutePath["/v1/AUTH_us/KVS/".Length..];
        LastToken = ask.Headers["X-Auth-Token"];
        Asked.Enqueue(path);
        answer.StatusCode = Failures.TryDequeue(out var failure) ? failure : Objects.ContainsKey(path) ? 200 : 404;
        answer.Close(answer.StatusCode == 200 ? Objects[path] : "sorry"u8.ToArray(), false);
    }
}
