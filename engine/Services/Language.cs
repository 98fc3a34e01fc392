namespace Kelvo.Engine;

/// <summary>A language by its English name ("Chinese (Traditional)") and code ("zh-TW").</summary>
public sealed record Language(string Name, string Code)
{
    /// <summary>The spellings "zh-TW", "zhtw" and "ZhTw" are one code.</summary>
    internal static string Plain(string nameOrCode) => nameOrCode.Replace("-", "").Replace("_", "").ToLowerInvariant();
}
