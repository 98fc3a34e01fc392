/*
 * Sends the text calls of the blob service to a local HTTP server, which notes method, path, token
 * and body of each request and answers "pear". Answer turns the callback style of the service into
 * a plain return value, so the calls run one after another and the notes keep their order.
 */
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests.Remote;

public sealed class BlobServiceTests : GameTest
{
    [Fact]
    public void Writing_reading_and_deleting_reach_the_accounts_object_with_its_token()
    {
        List<string> asked = [];
        using var server = new LocalServer((request, response) =>
        {
            using var body = new StreamReader(request.InputStream);
            asked.Add($"{request.HttpMethod} {request.RawUrl} {request.Headers["X-Auth-Token"]} {body.ReadToEnd()}");
            response.Close("pear"u8.ToArray(), willBlock: true);
        });
        Network.Setting = Reach.Local;
        AppConfig.ObjectStore.endpoint = server.Address;
        var service = new StorageServiceClient(server.Address, "shop", "key").GetBlobService();

        // The directory part of the file name is dropped: "../elsewhere/a.txt" in the folder
        // "notes" ends up as notes/a.txt.
        Assert.False(Answer(done => service.PutTextBlob(done, "plum", "notes", "../elsewhere/a.txt")).IsError);
        Assert.Equal("pear", Answer(done => service.GetTextBlob(done, "notes/a.txt")).Content);
        Assert.False(Answer(done => service.DeleteBlob(done, "", "a.txt")).IsError);
        // The account "shop" appears as AUTH_shop. An empty folder adds no extra slash, and
        // requests without a body leave a trailing space in the note.
        Assert.Equal(["PUT /AUTH_shop/KVS/notes/a.txt key plum", "GET /AUTH_shop/KVS/notes/a.txt key ", "DELETE /AUTH_shop/KVS/a.txt key "],
            asked);
    }

    private RestResponse Answer(Action<Action<RestResponse>> ask)
    {
        RestResponse? answer = null;
        ask(response => answer = response);
        WaitUntil(() => answer != null);
        return answer!;
    }
}
