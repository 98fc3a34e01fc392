/*
 * Listens on a free loopback port and hands the requests, one after the other, to the function the
 * test gave. The constructor returns once the port is open, so Address can be used at once.
 * Closing the listener is what ends the loop in Serve.
 */
using System.Net;
using System.Net.Sockets;

namespace Kelvo.Engine.Tests;

/// <summary>A web server on this machine. The test answers, in the server's thread.</summary>
public sealed class LocalServer : IDisposable
{
    private const int MostTries = 10;
    private readonly HttpListener listener;
    private readonly Action<HttpListenerRequest, HttpListenerResponse> answer;

    public LocalServer(Action<HttpListenerRequest, HttpListenerResponse> answer)
    {
        this.answer = answer;
        listener = Open();
        Task.Run(Serve);
    }

    /// <summary>Ends in a slash.</summary>
    public string Address => listener.Prefixes.Single();

    public void Dispose() => listener.Close();

    private static HttpListener Open()
    {
        // FreePort lets go of its port before Start takes it, so Start can fail and is then tried
        // with a new port. The tenth failure goes to the caller.
        for (var tries = 1; ; tries++)
        {
            var listener = new HttpListener { Prefixes = { $"http://127.0.0.1:{FreePort()}/" } };
            try
            {
                listener.Start();
                return listener;
            }
            // Another program was faster.
            catch (HttpListenerException) when (tries < MostTries) { }
        }
    }

    private static int FreePort()
    {
        // Port 0 lets the system choose.
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        return ((IPEndPoint)free.LocalEndpoint).Port;
    }

    private void Serve()
    {
        try
        {
            while (true)
            {
                var context = listener.GetContext();
                // Nothing here closes the response, so the answer has to.
                answer(context.Request, context.Response);
            }
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { }
    }
}
