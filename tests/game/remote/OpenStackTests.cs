/*
 * Runs the OpenStack client and its credentials against a server that plays both the identity
 * service and the object store. Each login raises the token counter, and every other request must
 * carry the newest token, so a test can make the client's token stale by raising the counter
 * itself. The last login body is kept for inspection, and a flag makes the store stop accepting
 * writes. Written objects land in Objects under their full path.
 */
using System.Net;
using System.Text;
using Kelvo.ToolKit.Remote.OpenStack;

namespace JollyDish.Tests.Remote;

public sealed class OpenStackTests : StoreTest
{
    private const string Folder = "/v1/KVS/f/";
    /// <summary>
    /// These three fields are shared between the test and the code that answers requests, hence
    /// volatile.
    /// </summary>
    private volatile int tokens;
    private volatile string identity = "";
    private volatile bool full;

    /// <summary>An identity service and a store that take only the newest token.</summary>
    protected override void Answer(HttpListenerRequest ask, HttpListenerResponse answer)
    {
        using var body = new MemoryStream();
        ask.InputStream.CopyTo(body);
        var path = ask.Url!.AbsolutePath;
        var text = "";
        if (path.EndsWith("/auth/tokens"))
        {
            identity = Encoding.UTF8.GetString(body.ToArray());
            answer.Headers["X-Subject-Token"] = $"token{++tokens}";
            // The catalogue sends the client back to this same server for its objects, and the
            // far-off expiry leaves a 401 as the only sign that a token is no longer valid.
            text = $$$"""{"token":{"expires_at":"2099-01-01T00:00:00.0Z","catalog":[{"type":"object-store","name":"swift","endpoints":[{"region":"DE","interface":"public","url":"{{{Address}}}"}]}]}}""";
        }
        else if (ask.Headers["X-Auth-Token"] != $"token{tokens}") answer.StatusCode = 401;
        else if (ask.Url.Query.Contains("prefix=f%2Fa%2F"))
            text = """[{"name":"f/a/b.txt","hash":"h","bytes":3,"content_type":"text/plain","last_modified":"2026-01-02T03:04:05.000000"},{"subdir":"f/a/c/"}]""";
        else if (ask.HttpMethod == "PUT")
        {
            // In HTTP 202 is a success code too, but nothing is stored here, so the client has to
            // tell it from 201.
            answer.StatusCode = full ? 202 : 201;
            if (!full) Objects[path] = body.ToArray();
        }
        else if (ask.HttpMethod == "DELETE") answer.StatusCode = Objects.TryRemove(path, out _) ? 204 : 404;
        else if (Objects.TryGetValue(path, out var stored)) text = Encoding.UTF8.GetString(stored);
        else answer.StatusCode = 404;
        answer.Close(Encoding.UTF8.GetBytes(text), false);
    }

    private OVHClient Client()
    {
        // Building the client already logs in: the test reads the login body straight after this
        // call.
        var credential = new ReadWriteCredential(Address.TrimEnd('/'), "me", "pass", "project");
        return new(credential, new SmartEndPoint(credential, EndPointProject.Kelvo)) { SelectedFolder = "f" };
    }

    [Fact]
    public void Objects_are_written_listed_read_and_moved()
    {
        var client = Client();
        Assert.Equal("""{"auth":{"identity":{"methods":["password"],"password":{"user":{"domain":{"name":"Default"},"name":"me","password":"pass"}}},"scope":{"project":{"domain":{"name":"Default"},"id":"project"}}}}""", identity);
        Assert.True(client.UploadFile("a/ä b.txt", "Möhre"));
        Assert.Equal("Möhre", client.LoadText("a/ä b.txt"));
        // The listing holds f/a/b.txt and the subfolder f/a/c/. Only the file is returned, by its
        // name without the folder, and slashes around the argument make no difference.
        Assert.Equal(["b.txt"], client.FilesList("a"));
        Assert.Equal(["b.txt"], client.FilesList("/a/"));

        // The client's token is now out of date. The read gets a 401 and must log in again and
        // repeat the request for the text to come back.
        tokens++;
        Assert.Equal("Möhre", client.LoadText("a/ä b.txt"));

        // A move onto itself is refused, and a move whose copy was not stored must leave the
        // source alone; the successful move below depends on the object having survived both.
        Assert.False(client.MoveFile("a/ä b.txt", "a/ä b.txt"));
        full = true;
        Assert.False(client.MoveFile("a/ä b.txt", "c.txt"));
        full = false;
        Assert.True(client.MoveFile("a/ä b.txt", "c.txt"));
        Assert.Equal(Folder + "c.txt", Assert.Single(Objects.Keys));
        Assert.Throws<ArgumentException>(() => client.LoadText("../../x"));
        Assert.Throws<HttpRequestException>(() => client.LoadText("none"));
    }

    /// <summary>
    /// An empty address, one without a host and one with a foreign scheme make Auth return false
    /// instead of throwing.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("http://")]
    [InlineData("ftp://x/y")]
    public void An_address_that_leads_nowhere_lets_nobody_in(string address) =>
        Assert.False(((ICredential)new ReadOnlyCredential(new StringEndPoint(address, "KVS"))).Auth());

    /// <summary>
    /// A password credential with a plain http address of an outside host makes Auth throw, unlike
    /// the unusable addresses above.
    /// </summary>
    [Fact]
    public void The_password_needs_a_safe_address() =>
        Assert.Throws<HttpRequestException>(() =>
            ((ICredential)new ReadWriteCredential("http://example.com", "me", "pass", "project")).Auth());
}
