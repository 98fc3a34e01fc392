using Kelvo.Engine;

namespace Kelvo.ToolKit.Enums;

/// <summary>Translates enumeration values to and from text, platform numbers and language tags.</summary>
public static partial class EnumExtensions
{
    private static VornAppPlatform? runtimePlatform;

    static EnumExtensions() => Statics.OnReset(() => runtimePlatform = null);

    /// <summary>
    /// The platform of the running build, worked out once. A desktop counts as a phone, since per-platform settings know only phones.
    /// </summary>
    public static VornAppPlatform Platform => runtimePlatform ??=
        Device.Platform.TryParseMember(out VornAppPlatform platform) ? platform : VornAppPlatform.editor;

    /// <summary>The member's name; it is null for a value without a member of its own.</summary>
    public static string? ConvertToString<TEnum>(this TEnum value) where TEnum : struct, Enum => Enum.GetName(value);

    /// <summary>Takes a member's exact name or any number; everything else throws.</summary>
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

    /// <summary>It serves stored or downloaded text: only the exact name of a member counts, no number and no list.</summary>
    public static bool TryParseMember<TEnum>(this string? name, out TEnum value) where TEnum : struct, Enum =>
        Enum.TryParse(name, out value) && Enum.GetName(value) == name;

    /// <summary>The runtime's own parser also takes lists and blanks.</summary>
    internal static bool IsOneWord(this string text) => !text.Any(c => c == ',' || char.IsWhiteSpace(c));

    /// <summary>Puts the usual store, which is google, in place of std.</summary>
    public static VornAppStore AutoDetect(this VornAppStore self) =>
        self == VornAppStore.std ? VornAppStore.google : self;

    public static VornAppPlatform ToVornAppPlatform(this int enginePlatform) => enginePlatform switch
    {
        8 => VornAppPlatform.ios,
        11 => VornAppPlatform.android,
        18 or 19 or 20 => VornAppPlatform.wsa,
        31 => VornAppPlatform.tvos,
        _ => VornAppPlatform.editor,
    };
}
