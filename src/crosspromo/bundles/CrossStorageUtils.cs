using System.Net;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Makes short names of servers and errors for analytics.</summary>
public static class CrossStorageUtils
{
    public const string UnknownStorage = "Unknown";

    /// <summary>In spite of the name, longer account names are cut to this length.</summary>
    public const int MinAccountLength = 5;

    private const string ProviderTag = "store_", AccountMark = "AUTH_";
    private const int RegionLength = 5;

    public static string GetCurrentStorageType() => Label(Client.ovhClient.PrimaryEndpoint, Client.ovhClient.Account);

    public static string GetStorageTypeFromUrl(string? url)
    {
        if (url?.Split(AccountMark, 2) is not [_, var rest]) return UnknownStorage;
        // The address of a file, such as "https://storage.gra.cloud.net/v1/AUTH_1/file", has a slash after the account. In any other
        // address, the storage counts as unknown.
        return rest.Split('/') is [var account, _, ..] ? Label(url, account) : UnknownStorage;
    }

    public static string BuildStorageLabel(string region, string account) => $"{ProviderTag}{region}_{account}";

    /// <summary>
    /// Short account names stay as they are. A longer name is replaced by the brand's name if the account is the game's own, and is cut
    /// otherwise.
    /// </summary>
    public static string ParseStorageAccount(string? text)
    {
        if (!IsWord(text)) return "";
        if (text!.Length <= MinAccountLength) return text;
        return text == AppConfig.ObjectStore.account ? GetStorageAccount() : text[..MinAccountLength];
    }

    /// <summary>Returns "gra" for "https://storage.gra.cloud.net/v1/AUTH_1", and an empty text for an address without "AUTH_".</summary>
    public static string ParseStorageRegion(string? text) =>
        IsWord(text) && text!.Split(AccountMark, 2) is [var address, _] ? GetStorageRegion(address) : "";

    /// <summary>The address "https://storage.gra.cloud.net" has the region "gra".</summary>
    public static string GetStorageRegion(string address)
    {
        if (address.Split("//", 2) is not [_, { Length: > 0 } host]) return "";
        var domain = address.Split("storage.", 2) is [_, var behind] ? behind : host;
        var region = domain.Split(".cloud.")[0];
        return region[..Math.Min(region.Length, RegionLength)];
    }

    public static string GetStorageAccount() =>
        PrjSettings.instance.Brand is VornAppBrand.KELVO or VornAppBrand.KELVOBRIMO ? "Kelvo" : "VornPax";

    /// <summary>Returns a text such as "404NotFound".</summary>
    public static string ParseErrorFromServerResponse(HttpStatusCode status, string? error) =>
        $"{(int)status}{GetFailureReason(status, error)}";

    public static string GetFailureReason(HttpStatusCode status, string? error) =>
        Network.Online ? GetFailureByStatusCode(status, error) : "NoInternet";

    public static string GetFailureByStatusCode(HttpStatusCode status, string? error)
    {
        if (Enum.IsDefined(status)) return status.ToString();
        if (string.IsNullOrEmpty(error)) return "Unknown";
        if (error.Contains("Exception message: ")) return "Exception";
        return error == "Response has empty body" ? "EmptyResponceBody" : "UnidentifiedError";
    }

    private static string Label(string address, string account)
    {
        var region = ParseStorageRegion(address);
        var owner = ParseStorageAccount(account);
        return region == "" || owner == "" ? UnknownStorage : BuildStorageLabel(region, owner);
    }

    private static bool IsWord(string? text) => !string.IsNullOrEmpty(text) && !text.Any(char.IsWhiteSpace);
}
