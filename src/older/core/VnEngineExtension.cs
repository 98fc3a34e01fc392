/*
 * Passes each call straight on to an extension method or static member and returns its result,
 * with no state and no checks of its own. Since no parameter here is marked "this", a call such as
 * self.SafeSet(key, value) binds to the extension method and does not come back to the wrapper.
 * What happens on null, missing or malformed input is therefore decided by the helper that is
 * called.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Core;

/// <summary>
/// Today's helpers under their older names. They are not extension methods, because calls would then be ambiguous with those of today.
/// </summary>
public static class VnEngineExtension
{
    /// <summary>
    /// Reads EnumExtensions.Platform anew on each access, so nothing is cached here.
    /// </summary>
    public static VornAppPlatform platform => EnumExtensions.Platform;

    public static string? ConvertToString<TEnum>(TEnum value) where TEnum : struct, Enum => value.ConvertToString();
    /// <summary>
    /// TEnum cannot be inferred from a string, so both the caller and the forwarded call have to
    /// name it. In the overload below, it follows from defaultValue.
    /// </summary>
    public static TEnum ConvertToEnum<TEnum>(string enumValue) where TEnum : struct, Enum => enumValue.ConvertToEnum<TEnum>();
    public static TEnum ConvertToEnum<TEnum>(string? enumValue, TEnum defaultValue) where TEnum : struct, Enum =>
        enumValue.ConvertToEnum(defaultValue);
    public static VornAppStore AutoDetect(VornAppStore self) => self.AutoDetect();
    public static VornAppPlatform ToVornAppPlatform(int enginePlatform) => enginePlatform.ToVornAppPlatform();
    public static string? ToBCP47Tag(VornAppUILang language) => language.ToBCP47Tag();
    public static string? ToXCodeLocalIdentifier(VornAppUILang language) => language.ToXCodeLocalIdentifier();
    public static string? ToLocalizerLanguageName(VornAppUILang language) => language.ToLocalizerLanguageName();
    public static string? ToISO639_1(VornAppUILang value) => value.ToISO639_1();
    /// <summary>
    /// Without a second argument, VornAppUILang.none is passed on as the default language.
    /// </summary>
    public static VornAppUILang ConvertBCP47TagToVornAppLanguage(string? value, VornAppUILang defaultLanguage = VornAppUILang.none) =>
        value.ConvertBCP47TagToVornAppLanguage(defaultLanguage);

    public static SceneObject? FindChild(SceneObject self, string nameObject) => self.FindChild(nameObject);
    public static string GetFullName(SceneObject self) => self.GetFullName();
    public static string GetRootName(SceneObject self) => self.GetRootName();
    public static SceneObject GetRootInstance(SceneObject self) => self.GetRootInstance();
    public static void ForComponentsInChildren<T>(SceneObject self, Action<T> callback) where T : class =>
        self.ForComponentsInChildren(callback);

    /// <summary>
    /// A call without a value passes default(U), for example 0 when U is int and null when U is a
    /// class.
    /// </summary>
    public static void SafeSet<T, U>(IDictionary<T, U> self, T key, U value = default!) => self.SafeSet(key, value);

    // SafeGet also has an overload whose last parameter is a second key. The name "value" chooses the right one.
    public static U SafeGet<T, U>(IDictionary<T, U> self, T key, U defVal = default!) => self.SafeGet(key, value: defVal);

    // The error message keeps its old wording.
    public static U? SafeGetByDefKey<T, U>(IDictionary<T, U> self, T key, T defKey) =>
        DictionaryExtensions.GetOr(self, key, defKey, complaint: "not contain");
    public static IDictionary<T, U> DefValueForEnumKey<T, U>(IDictionary<T, U> self, U defVal = default!, bool createInstance = false) =>
        self.SetValueForEnumKeys(defVal, createInstance);
    public static bool IsNullOrEmpty<T, U>(IDictionary<T, U>? self) => self.IsNullOrEmpty();
    /// <summary>
    /// The type of the argument picks the overload: a dictionary goes to the one above, and a list
    /// or an array comes here.
    /// </summary>
    public static bool IsNullOrEmpty<T>(IList<T>? self) => self.IsNullOrEmpty();

    public static string AddTime(string? message) => message.WithTime();
    public static DateTimeOffset ToUtcDateTime(string? strDateTime) => strDateTime.ToUtcDateTime();
    public static string GetForwardSlashPath(string path) => path.ForwardSlashPath();
    public static string ToAnalyticsValue(string? value) => value.ToAnalyticsValue();
}
