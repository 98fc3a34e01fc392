/*
 * Checks the text helpers of StringUtils by comparing what they return with results written out in
 * full. A table holds one edge case per row, so a failing row points at the rule that broke. The
 * tests share no fields, but one sets the current culture before it joins numbers, and one hands a
 * waiting character from call to call through a ref variable.
 */
using System.Globalization;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class StringUtilsTests
{
    /// <summary>
    /// Both \r\n and \n\r are one break, but \n\n is two, which leaves an empty line between b and
    /// c.
    /// </summary>
    [Theory]
    [InlineData("a\r\nb\n\nc", "a|b||c")]
    [InlineData("a\n\rb", "a|b")]
    [InlineData("", "")]
    public void Every_line_break_counts_once(string text, string lines) =>
        Assert.Equal(lines, string.Join('|', StringUtils.SplitLines(text)));

    /// <summary>
    /// A missing or an empty separator gives false, the whole text as the first part and an empty
    /// second part.
    /// </summary>
    [Theory]
    [InlineData("=", true, "key", "value=x")]
    [InlineData(":", false, "key=value=x", "")]
    [InlineData("", false, "key=value=x", "")]
    public void A_text_splits_at_the_first_separator(string separator, bool found, string before, string after)
    {
        Assert.Equal(found, StringUtils.SplitBy("key=value=x", separator, out var s0, out var s1));
        Assert.Equal((before, after), (s0, s1));
    }

    /// <summary>
    /// A negative index counts from the end, so -3 in five letters is 2. The end is exclusive, -10
    /// stops at the first letter, and a start behind the end gives an empty text.
    /// </summary>
    [Theory]
    [InlineData(-3, null, "llo")]
    [InlineData(1, -1, "ell")]
    [InlineData(-10, 2, "he")]
    [InlineData(3, 2, "")]
    public void Slices_count_from_both_ends(int start, int? end, string expected) =>
        Assert.Equal(expected, StringUtils.Slice("hello", start, end));

    [Fact]
    public void Only_leading_empty_parts_bring_no_separator()
    {
        Assert.Equal("a", StringUtils.Join(",", ["", "a"]));
        Assert.Equal("a,,b,", StringUtils.Join(",", ["a", null, "b", ""]));
    }

    [Fact]
    public void Joined_numbers_look_the_same_everywhere()
    {
        // German writes 1.5 as 1,5, so a join that followed the current culture would fail here.
        CultureInfo.CurrentCulture = new("de-DE");
        Assert.Equal("1.5,2", StringUtils.Join(",", new[] { 1.5f, 2 }));
    }

    [Fact]
    public void Halves_of_a_character_are_joined_and_removed_together()
    {
        var previous = '\0';
        Assert.Null(StringUtils.InputCharOrPair('\ud83c', ref previous));
        Assert.Equal("\ud83c\udf55", StringUtils.InputCharOrPair('\udf55', ref previous));
        // The letter a cannot complete the waiting first half, which is dropped and leaves
        // previous at zero.
        Assert.Null(StringUtils.InputCharOrPair('\ud83c', ref previous));
        Assert.Equal(("a", '\0'), (StringUtils.InputCharOrPair('a', ref previous), previous));
        Assert.Equal(("a", "", ""),
            (StringUtils.StringMinusCodepoint("a\ud83c\udf55"), StringUtils.StringMinusCodepoint("b"),
                StringUtils.StringMinusCodepoint(null)));
    }

    /// <summary>
    /// The fallback is -1. A whole number may have a thousands separator or zeros behind the point,
    /// and 1e99, too large for a float, falls back instead of becoming infinite.
    /// </summary>
    [Theory]
    [InlineData("1,000", 1000, -1)]
    [InlineData("12.00", 12, 12)]
    [InlineData("12.5", -1, 12.5)]
    [InlineData("1e3", -1, 1000)]
    [InlineData("1e99", -1, -1)]
    [InlineData(" -7 ", -7, -7)]
    [InlineData("x", -1, -1)]
    public void Numbers_read_the_same_everywhere(string text, int whole, float real) =>
        Assert.Equal((whole, real), (StringUtils.ParseInt(text, -1), StringUtils.ParseFloat(text, -1)));

    /// <summary>
    /// A number that begins with a digit takes one point, so 1.2.3 is cut into 1.2 and .3, while
    /// .5.3 stays whole. An open string ends at the line break, which is a token of its own.
    /// </summary>
    [Theory]
    [InlineData("a = b1 // note\n3.5", "Identifier:a Symbol:= Identifier:b1 Comment: note Newline:\n Number:3.5")]
    [InlineData("1.5e-3 1.2.3 .5.3 12e 1e+x", "Number:1.5e-3 Number:1.2 Number:.3 Number:.5.3 Number:12e Number:1e+ Identifier:x")]
    [InlineData("\"a\\\"b\"+\"open\r\nx", "String:a\\\"b Symbol:+ String:open Newline:\r\n Identifier:x")]
    [InlineData("/*a\nb*/.", "Comment:a\nb Symbol:.")]
    public void Texts_are_cut_into_tokens(string text, string expected)
    {
        BlockToken[] blocks = [new("//"), new("/*", "*/"), new("\"", escape: "\\\"")];
        var tokens = StringUtils.IterTokens(text, block_toks: blocks, skip: TokenType.Whitespace);
        Assert.Equal(expected, string.Join(' ', tokens.Select(token => $"{token.type}:{token.Body}")));
    }
}
