/*
 * Two console commands that test whether servers answer, and the request helper they share.
 * Execute passes an address and a label to CheckConnection, which sends the request and leaves the
 * result to a callback. The callback writes one log entry, at debug level for success and at error
 * level otherwise.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.DevTools;

public static class RequestSender
{
    private static readonly ILog log = LogFactory.Create(typeof(RequestSender));

    /// <summary>Returns at once; the answer goes to the log.</summary>
    public static void CheckConnection(string address, string message) => new WebRequest(address).Send(answer =>
    {
        // Of the status codes, only 200 counts as success. A 204 without a network failure reaches
        // the last branch and is logged as an error.
        if (answer.Status == 200 || IsLocalFolder(address)) log.Debug($"{message} status: OK, for {address}");
        else if (answer.NetworkFailed) log.Error($"{message} fail, for {address}\n{answer.Error}");
        else log.Error($"{message} fail response code: {answer.Status}, for {address}");
    });

    /// <summary>A folder can stand in for the object store. It answers only for its files, and not for itself.</summary>
    private static bool IsLocalFolder(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsFile && Directory.Exists(uri.LocalPath);
}

public sealed class InternetConnectionState : ConsoleCommand
{
    public override string Path => "Tools/Check internet connection";
    public override bool IsListed => AppConfig.HomeUrl != "";

    public override void Execute() => RequestSender.CheckConnection(AppConfig.HomeUrl, "Check internet connection");
}

public sealed class StorageConnectionState : ConsoleCommand
{
    public override string Path => "Tools/Check storage connection";

    private static string KelvoStorageAccount => Client.ovhClient.Account;
    /// <summary>
    /// When Or yields the KELVO account, both checks request the same endpoint and their log
    /// entries differ only in the label.
    /// </summary>
    private static string PaxStorageAccount => AppConfig.ObjectStore.paxAccount.Or(KelvoStorageAccount);

    public override void Execute()
    {
        // Neither request waits for the other, so the answers can be logged in either order.
        RequestSender.CheckConnection(StorageServiceClient.GetPrimaryEndpoint(KelvoStorageAccount), "Check storage KELVO connection");
        RequestSender.CheckConnection(StorageServiceClient.GetPrimaryEndpoint(PaxStorageAccount), "Check storage PAX connection");
    }
}
