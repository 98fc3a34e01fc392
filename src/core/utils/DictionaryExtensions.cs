using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class DictionaryExtensions
{
    /// <summary>Replaces the key's value, or adds one.</summary>
    public static void SafeSet<T, U>(this IDictionary<T, U> self, T key, U value = default!) => self[key] = value;

    /// <summary>Returns the stored value. When the key is missing, it is added with <paramref name="value"/>.</summary>
    public static U SafeGet<T, U>(this IDictionary<T, U> self, T key, U value = default!)
    {
        if (self.TryGetValue(key, out var stored)) return stored;
        self.Add(key, value);
        return value;
    }

    /// <summary>Does the same. With this method, the compiler takes a third argument for a value, and not for another key.</summary>
    public static U SafeGet<T, U>(this Dictionary<T, U> self, T key, U value = default!) where T : notnull =>
        ((IDictionary<T, U>)self).SafeGet(key, value: value);

    /// <summary>
    /// Returns the value of <paramref name="key"/> or, when that key is missing, the value of the key <paramref name="or"/>. Adds nothing.
    /// When keys and values have the same type, name the argument "or" in the call, so that the compiler chooses this method.
    /// </summary>
    public static U? SafeGet<T, U>(this IDictionary<T, U> self, T key, T or) => GetOr(self, key, or, complaint: "doesn't contain");

    /// <summary>When both keys are missing, an error with the caller's complaint is logged.</summary>
    internal static U? GetOr<T, U>(IDictionary<T, U> self, T key, T or, string complaint)
    {
        if (self.TryGetValue(key, out var value) || self.TryGetValue(or, out value)) return value;
        EngineConsole.Error($"Unexpected error: instance {self.GetType().Name} {complaint} default key: {or}".WithTime());
        return default;
    }

    /// <summary>
    /// Adds an entry for every member of the enumeration T. Each entry gets <paramref name="value"/> or, with
    /// <paramref name="createInstance"/>, a new instance.
    /// </summary>
    public static IDictionary<T, U> SetValueForEnumKeys<T, U>(this IDictionary<T, U> self, U value = default!, bool createInstance = false)
    {
        if (!typeof(T).IsEnum)
        {
            EngineConsole.Error("Bad EnumKey: " + typeof(T).Name);
            return self;
        }
        // A value that has two names is listed twice.
        foreach (var key in Enum.GetValues(typeof(T)).Cast<T>().Distinct())
            self.Add(key, createInstance ? Activator.CreateInstance<U>() : value);
        return self;
    }

    /// <summary>Writes every entry into the destination, over the values that are there.</summary>
    public static void CopyTo<T, U>(this Dictionary<T, U> self, Dictionary<T, U> destination) where T : notnull
    {
        foreach (var (key, value) in self) destination[key] = value;
    }

    public static Dictionary<T, U> MakeCopy<T, U>(this Dictionary<T, U> self, Dictionary<T, U> destination) where T : notnull
    {
        self.CopyTo(destination);
        return destination;
    }

    public static bool IsNullOrEmpty<T, U>([NotNullWhen(false)] this IDictionary<T, U>? self) =>
        self == null || self.Count == 0;
}
