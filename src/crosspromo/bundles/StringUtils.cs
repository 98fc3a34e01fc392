using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Takes bundle names apart: "STORE-prefab-TAG-TYPE-CODE-LANGUAGE", with or without the file suffix.</summary>
public static class StringUtils
{
    public const string TemplateBundlePrefix = CrossConstants.DefaultTemplateBundleName + "-";

    /// <summary>
    /// In spite of the name, returns the position after the word's last letter, at the first place where the text contains the word. The
    /// result is -1 when the text does not contain the word.
    /// </summary>
    public static int LastLetterInWordIndex(string? text, string? word)
    {
        if (string.IsNullOrEmpty(text) || string.IsNullOrEmpty(word)) return -1;
        var at = text.IndexOf(word, StringComparison.Ordinal);
        return at < 0 ? -1 : at + word.Length;
    }

    public static string GetAnalyticsBundleName(string? name) => name?[TagStart(name)..] ?? "";
    public static string GetAppTag(string? name) => Split(name).tag;

    public static string GetAppTagAndBundleType(string? name)
    {
        var (tag, type, _) = Split(name);
        return type == "" ? tag : $"{tag}-{type}";
    }

    /// <summary>Replaces the tag by "#".</summary>
    public static string GetBundleNameWithoutAppTag(string name)
    {
        var start = TagStart(name);
        var end = start + GetAppTag(name).Length;
        return $"{name[..start]}#{name[end..]}";
    }

    public static string GetBundleLoaderSceneObjectName(string name) =>
        GetBundleLoaderSceneObjectName(GetAppTagAndBundleType(name), GetLangFromBundleName(name));

    public static string GetBundleLoaderSceneObjectName(string tagAndType, VornAppUILang language) =>
        $"{CrossConstants.BundleLoaderSceneObjectName}_{tagAndType}-{Lower(language)}";

    public static VornAppUILang GetLangFromBundleName(string? name)
    {
        if (name?.Split('-') is not [_, .., var last]) return VornAppUILang.none;
        var word = last.Split(CrossConstants.BundleFileSuffix)[0];
        return Enum.TryParse(word, ignoreCase: true, out VornAppUILang language) ? language : VornAppUILang.none;
    }

    public static string GetTemplateObjName(string appTag, VornAppUILang language, string type) => $"{appTag}-{type}-{Lower(language)}";

    public static string GetIconObjName(string appTag, VornAppUILang language) =>
        GetTemplateObjName(appTag, language, CrossConstants.DefaultIcoBundleName);

    public static string GetBannerObjName(string appTag, VornAppUILang language) =>
        GetTemplateObjName(appTag, language, CrossConstants.DefaultBannerBundleName);

    /// <summary>The version of a bundle is the part CODE of its name.</summary>
    public static string GetBundleVersion(string? name) => Split(name).code;

    /// <summary>
    /// The code of a bundle contains hyphens itself, as in "a-1". The revision is the second piece, here 1. The result is -1 when the code
    /// has no second piece, and 0 when that piece is no number.
    /// </summary>
    public static int GetBundleRevisionFromBundleCode(string? code)
    {
        if (CPRemoteSettings.SplitWithoutEmptyEntries(code, '-') is not [_, var revision, ..]) return -1;
        return CPRemoteSettings.Integer(revision) ?? 0;
    }

    public static int GetBundleRevisionFromBundleName(string? name) => GetBundleRevisionFromBundleCode(GetBundleVersion(name));

    private static int TagStart(string name) => Math.Max(0, LastLetterInWordIndex(name, TemplateBundlePrefix));

    /// <summary>Only a whole piece counts as the type, since a tag such as "unicorn" contains the letters of the type "ico".</summary>
    private static (string tag, string type, string code) Split(string? name)
    {
        var pieces = GetAnalyticsBundleName(name).Split('-');
        // The search leaves out the first piece, which always belongs to the tag. The tag of an icon may contain the piece "banner".
        var at = Array.IndexOf(pieces, CrossConstants.DefaultIcoBundleName, startIndex: 1);
        if (at < 0) at = Array.IndexOf(pieces, CrossConstants.DefaultBannerBundleName, startIndex: 1);
        if (at < 0) return (string.Join('-', pieces), "", "");
        // The last piece is the language.
        var code = pieces.Skip(at + 1).SkipLast(1);
        return (string.Join('-', pieces[..at]), pieces[at], string.Join('-', code));
    }

    private static string Lower(VornAppUILang language) => language.ToString().ToLowerInvariant();
}
