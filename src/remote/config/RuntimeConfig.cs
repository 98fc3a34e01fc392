/*
 * Turns the texts of the remote values into typed values. RemoteProvider picks an implementation
 * at each access: NullRuntimeConfig while the origin of RemoteValues is Default, otherwise
 * EngineRuntimeConfig. It calls HasKey first and then one getter, and answers a failed conversion
 * from its cache or with the default. Both implementations are shared instances without values of
 * their own.
 */
using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// The values that a remote service has delivered. A value that does not fit the type throws a FormatException or an OverflowException.
/// </summary>
public interface IRuntimeConfig
{
    string GetString(string key, string defaultValue);
    /// <summary>
    /// RemoteProvider catches only the two exception types named above, so any other type would
    /// reach the code that asked for the value.
    /// </summary>
    int GetInt(string key, int defaultValue);
    float GetFloat(string key, float defaultValue);
    bool GetBool(string key, bool defaultValue);
    /// <summary>
    /// Must agree with the getters: if this is true and a getter returns the default,
    /// RemoteProvider caches that default as a remote value.
    /// </summary>
    bool HasKey(string key);
    string[] GetKeys();
}

/// <summary>Used until a service has delivered values. Every value is the default.</summary>
public sealed class NullRuntimeConfig : IRuntimeConfig
{
    public static NullRuntimeConfig Instance { get; } = new();

    public string GetString(string key, string defaultValue) => defaultValue;
    public int GetInt(string key, int defaultValue) => defaultValue;
    public float GetFloat(string key, float defaultValue) => defaultValue;
    public bool GetBool(string key, bool defaultValue) => defaultValue;
    public bool HasKey(string key) => false;
    public string[] GetKeys() => [];
}

/// <summary>The values of <see cref="RemoteValues"/>.</summary>
public sealed class EngineRuntimeConfig : IRuntimeConfig
{
    private static readonly string[] Yes = ["1", "true", "t", "yes", "y", "on"], No = ["0", "false", "f", "no", "n", "off", ""];

    public static EngineRuntimeConfig Instance { get; } = new();

    public string GetString(string key, string defaultValue) => RemoteValues.Text(key) ?? defaultValue;

    /// <summary>
    /// The text "3000000000" throws an OverflowException, and "1,000" a FormatException.
    /// </summary>
    public int GetInt(string key, int defaultValue) =>
        RemoteValues.Text(key) is { } text ? int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture) : defaultValue;

    /// <summary>
    /// The invariant culture reads "0.5" alike on every device, while "0,5" throws.
    /// </summary>
    public float GetFloat(string key, float defaultValue) =>
        RemoteValues.Text(key) is { } text ? float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture) : defaultValue;

    public bool GetBool(string key, bool defaultValue) => RemoteValues.Text(key) is { } text ? ToBool(text) : defaultValue;

    public bool HasKey(string key) => RemoteValues.Has(key);
    public string[] GetKeys() => [.. RemoteValues.Keys];

    /// <summary>
    /// Compares the whole text without regard to case: "ON" is true, but "2" throws, so it is not
    /// mistaken for false.
    /// </summary>
    private static bool ToBool(string text)
    {
        if (Yes.Contains(text, StringComparer.OrdinalIgnoreCase)) return true;
        if (No.Contains(text, StringComparer.OrdinalIgnoreCase)) return false;
        throw new FormatException($"ConfigValue '{text}' is not a boolean value");
    }
}
