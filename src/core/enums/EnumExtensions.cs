using Kelvo.Engine;

namespace Kelvo.ToolKit.Enums;

/// <summary>Translates enumeration values to and from text, platform numbers and language tags.</summary>
public static partial class EnumExtensions
{
    private static VornAppPlatform? runtimePlatform;

    static EnumExtensions() => Statics.OnReset(() => runtimePlatform = null);

    /// <summary>
    /// The platform whose settings the game uses. The class <see cref="Device"/> names it, and says "android" on every computer. A name
    /// that the enumeration does not have counts as editor.
    /// </summary>
    public static VornAppPlatform Platform => runtimePlatform ??=
        Device.Platform.TryParseMember(out VornAppPlatform platform) ? platform : VornAppPlatform.editor;

    /// <summary>Returns the name of the value, or null for a number that has no name in the enumeration.</summary>
    public static string? ConvertToString<TEnum>(this TEnum value) where TEnum : struct, Enum => Enum.GetName(value);

    /// <summary>Accepts the exact name of a member, or any number. Throws for every other text.</summary>
    public static TEnum ConvertToEnum<TEnum>(this string enumValue) where TEnum : struct, Enum
    {
        if (!enumValue.IsOneWord())
            throw new ArgumentException($"'{enumValue}' is neither a name nor a number.", nameof(enumValue));
        return Enum.Parse<TEnum>(enumValue);
    }

    public static TEnum ConvertToEnum<TEnum>(this string? enumValue, TEnum defaultValue) where TEnum : struct, Enum
    {
        if (string.IsNullOrEmpty(enumValue)) return defaultValue;
        try
        {
            return enumValue.ConvertToEnum<TEnum>();
        }
        catch (Exception e) when (e is ArgumentException or OverflowException)
        {
            EngineConsole.Log($"Can not convert '{enumValue}' to {typeof(TEnum).FullName} Message:{e.Message}");
            return defaultValue;
        }
    }

    /// <summary>Accepts only the exact name of a member, and no number or list. Use it for stored or downloaded text.</summary>
    public static bool TryParseMember<TEnum>(this string? name, out TEnum value) where TEnum : struct, Enum =>
        Enum.TryParse(name, out value) && Enum.GetName(value) == name;

    /// <summary>Tells whether a text has no commas and blanks. Enum.Parse would accept texts with commas and blanks as lists.</summary>
    internal static bool IsOneWord(this string text) => !text.Any(c => c == ',' || char.IsWhiteSpace(c));

    /// <summary>The value std stands for the usual store of the platform, which is google here. Other stores stay as they are.</summary>
    public static VornAppStore AutoDetect(this VornAppStore self) =>
        self == VornAppStore.std ? VornAppStore.google : self;

    /// <summary>Translates the engine's number for a platform.</summary>
    public static VornAppPlatform ToVornAppPlatform(this int enginePlatform) => enginePlatform switch
    {
        8 => VornAppPlatform.ios,
        11 => VornAppPlatform.android,
        18 or 19 or 20 => VornAppPlatform.wsa,
        31 => VornAppPlatform.tvos,
        _ => VornAppPlatform.editor,
    };
}
