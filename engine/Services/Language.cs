namespace Kelvo.Engine;

/// <summary>A language by its English name ("Chinese (Traditional)") and code ("zh-TW").</summary>
public sealed record Language(string Name, string Code)
{
    /// <summary>Turns the spellings "zh-TW", "zh_TW" and "ZhTw" into the same text, so that they can be compared.</summary>
    internal static string Plain(string nameOrCode) => nameOrCode.Replace("-", "").Replace("_", "").ToLowerInvariant();
}
