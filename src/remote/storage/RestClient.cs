using System.Text.RegularExpressions;

namespace Kelvo.ToolKit.Remote;

/// <summary>A service at a web address.</summary>
public abstract partial class RestClient(string url, bool forceHttps = false)
{
    public string Url { get; } = forceHttps ? HttpsUri(url) : url;

    public override string ToString() => Url;

    /// <summary>Changes "http" to "https", and removes slashes at the end of the address.</summary>
    public static string HttpsUri(string url)
    {
        const string plain = "http://";
        var isPlain = url.StartsWith(plain, StringComparison.OrdinalIgnoreCase);
        var safe = isPlain ? "https://" + url[plain.Length..] : url;
        return safe.TrimEnd('/');
    }

    /// <summary>
    /// Gives the host without "www.". This works for hosts of two parts, such as "example.org". A longer host is cut off after its second
    /// part. A text that is not a web address is returned unchanged.
    /// </summary>
    public static string DomainName(string url) => Host().Match(url) is { Success: true } match ? match.Groups[1].Value : url;

    [GeneratedRegex(@"^https?://(?:www\.)?([a-z0-9_-]+\.[a-z]+)", RegexOptions.IgnoreCase)]
    private static partial Regex Host();
}
