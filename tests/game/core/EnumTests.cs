/*
 * Pins down how enum values turn into text and back: language tags, member names, and the names
 * and numbers a device reports. Lenient conversion falls back to a default and may write a console
 * line, which is counted through Host. The static import lets the data name languages without
 * their type.
 */
using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Enums.VornAppUILang;

namespace JollyDish.Tests.Core;

public sealed class EnumTests : GameTest
{
    [Theory]
    [InlineData(en, "en", "en")]
    [InlineData(zh, "zh-CN", "zh")]
    [InlineData(zhTW, "zh-TW", "zhTW")]
    [InlineData(ptBR, "pt-BR", "ptBR")]
    public void A_language_survives_the_way_through_its_tag(VornAppUILang language, string tag, string iso)
    {
        Assert.Equal((tag, iso), (language.ToBCP47Tag(), language.ToISO639_1()));
        Assert.Equal(language, tag.ConvertBCP47TagToVornAppLanguage());
    }

    /// <summary>
    /// Matching is exact, so other case, lists and spaces fall back to ru with one line. Empty and
    /// null fall back silently, while a number such as 1501 is accepted as a value.
    /// </summary>
    [Theory]
    [InlineData("EN", ru, 1)]
    [InlineData("en,ru", ru, 1)]
    [InlineData(" en ", ru, 1)]
    [InlineData("", ru, 0)]
    [InlineData(null, ru, 0)]
    [InlineData("1501", msMY, 0)]
    [InlineData("fr", fr, 0)]
    public void Text_that_is_no_member_gives_the_default_and_a_plain_line(string? text, VornAppUILang expected, int lines)
    {
        Assert.Equal(expected, text.ConvertToEnum(ru));
        Assert.Equal(lines, Host.Console.Count(line => line.Text.Contains("Kelvo.ToolKit.Enums.VornAppUILang")));
    }

    /// <summary>
    /// Stricter than ConvertToEnum: numbers are refused here too.
    /// </summary>
    [Theory]
    [InlineData("ru", true)]
    [InlineData("1", false)]
    [InlineData("ru, en", false)]
    [InlineData(" ru", false)]
    public void Stored_text_must_name_a_member(string text, bool valid) =>
        Assert.Equal(valid, text.TryParseMember<VornAppUILang>(out _));

    [Fact]
    public void Values_without_a_member_have_no_text()
    {
        Assert.Null(((VornAppUIViewMode)3).ConvertToString());
        Assert.Null(((VornAppUILang)17).ToBCP47Tag());
        Assert.Equal(ru, "419".ConvertBCP47TagToVornAppLanguage(ru));
        Assert.Equal(("uni", "zh_CN"), (none.ToISO639_1(), zh.ToXCodeLocalIdentifier()));
    }

    [Fact]
    public void Device_values_are_mapped()
    {
        // Several device languages may share one result, as Belarusian gives ru; those without a
        // match give none.
        Assert.Equal([ru, zhTW, none, none],
            new[] { "Belarusian", "ChineseTraditional", "Arabic", "Unknown" }.Select(l => l.ToVornAppUILang()));
        Assert.Equal([VornAppPlatform.wsa, VornAppPlatform.editor], new[] { 19, 7 }.Select(p => p.ToVornAppPlatform()));
        // Only std is replaced by detection; a store that is already chosen stays.
        Assert.Equal((VornAppStore.google, VornAppStore.amazon), (VornAppStore.std.AutoDetect(), VornAppStore.amazon.AutoDetect()));
    }
}
