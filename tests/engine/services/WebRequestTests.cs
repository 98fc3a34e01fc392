/*
 * Sends real requests to a small server on this machine and checks what WebRequest reports about
 * them. Answer echoes method, key, content type and body, so a test reads from the response what
 * was sent. Finish sends with a callback and waits, while SendAndWait is used where no callback
 * matters. The last test reads files in place of web addresses.
 */
using System.Net;
using System.Text;

namespace Kelvo.Engine.Tests;

public sealed class WebRequestTests : HeadlessTest
{
    private readonly LocalServer server = new(Answer);
    private readonly string address;

    public WebRequestTests()
    {
        address = server.Address;
        // The setting is static and one test changes it to None, so it is set anew before each
        // test.
        Network.Setting = Reach.Local;
    }

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    /// <summary>Answers with what it was asked; "/slow" never answers, "/moved" sends elsewhere.</summary>
    private static void Answer(HttpListenerRequest ask, HttpListenerResponse answer)
    {
        // Returning without closing the answer leaves the request open until its Patience runs
        // out.
        if (ask.Url!.AbsolutePath == "/slow") return;
        if (ask.Url.AbsolutePath == "/moved") answer.Redirect("/here");
        if (ask.Url.AbsolutePath == "/missing") answer.StatusCode = 404;
        using var body = new StreamReader(ask.InputStream);
        // The type is cut at the semicolon because a form adds its boundary there. A missing
        // header becomes an empty text, hence the two spaces in "POST  multipart/form-data".
        answer.Close(Encoding.UTF8.GetBytes($"{ask.HttpMethod} {ask.Headers["X-Key"]} {ask.ContentType?.Split(';')[0]} {body.ReadToEnd()}"),
            willBlock: false);
    }

    private WebRequest Finish(WebRequest request)
    {
        var calls = 0;
        request.Send(r =>
        {
            Assert.True(MainThread.IsCurrent);
            calls++;
        });
        // Send must return before the request is done. The callback then has to come once, on the
        // main thread.
        Assert.False(request.Done);
        WaitUntil(() => request.Done);
        Assert.Equal(1, calls);
        return request;
    }

    [Fact]
    public void Sends_body_and_headers_and_answers_on_the_main_thread()
    {
        var request = new WebRequest(address, "PATCH") { Headers = { ["X-Key"] = "k" } }.WithBody("{}", "application/json");
        Assert.Equal("PATCH k application/json {}", Finish(request).Text);
        Assert.Equal((200, false, false, 1f), (request.Status, request.HttpFailed, request.NetworkFailed, request.Progress));
        var form = Finish(new WebRequest(address, "POST").WithField("name", "Möhre").WithFile("file", "a.txt", "abc"u8.ToArray()));
        Assert.StartsWith("POST  multipart/form-data", form.Text);
        Assert.Contains("Möhre", form.Text);
        Assert.Contains("filename=a.txt", form.Text);
    }

    [Fact]
    public void Tells_errors_of_server_and_network_apart()
    {
        var missing = Finish(new WebRequest(address + "missing"));
        Assert.Equal((404, true, false), (missing.Status, missing.HttpFailed, missing.NetworkFailed));
        // The body of an error page can still be read.
        Assert.StartsWith("GET", missing.Text);
        var late = Finish(new WebRequest(address + "slow") { Patience = 0.1f });
        Assert.Equal((0, false, true), (late.Status, late.HttpFailed, late.NetworkFailed));
        // The echo of a bare GET is "GET" and three spaces, 6 bytes. Being over the limit of 3, it
        // counts as a network failure and leaves no bytes, not the first 3.
        Assert.True(Finish(new WebRequest(address) { SizeLimit = 3 }) is { NetworkFailed: true, Bytes.Length: 0 });
        Assert.EndsWith("/here", Finish(new WebRequest(address + "moved")).Address);
        Network.Setting = Reach.None;
        Assert.True(new WebRequest(address).SendAndWait().NetworkFailed);
    }

    [Fact]
    public void Reads_files_of_the_game_and_no_others()
    {
        var file = Path.Combine(Folders.Persistent, "a.txt");
        File.WriteAllText(file, "here");
        Assert.Equal("here", new WebRequest(file).SendAndWait().Text);
        Assert.Equal("here", new WebRequest("file://" + file).SendAndWait().Text);
        // A file that is not there gives 404, as a server would.
        Assert.Equal(404, new WebRequest(file + "x").SendAndWait().Status);
        // A path that climbs out of the folder, a system file as path and as address, and another
        // scheme: each must fail without giving any bytes.
        foreach (var foreign in (string[])[Path.Combine(Folders.Persistent, "../x.txt"), "/etc/hostname", "file:///etc/hostname",
            "ftp://127.0.0.1/a"])
            Assert.True(new WebRequest(foreign).SendAndWait() is { NetworkFailed: true, Bytes.Length: 0 });
    }
}
