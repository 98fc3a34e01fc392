namespace Kelvo.ToolKit.Core;

[Flags]
public enum TokenType
{
    None = 0, Identifier = 1, Number = 2, String = 4, Symbol = 8, Comment = 16, Whitespace = 32, Newline = 64, Object = 128,
    NonPrintable = Whitespace | Newline,
    Skippable = Comment | NonPrintable,
    All = 255,
}

/// <summary>A piece of the scanned text. For quoted texts and comments, the body is the piece without its delimiters.</summary>
public struct Token
{
    public TokenType type;
    public int min, max, bodyMin, bodyMax;
    public string? source;

    public readonly string? Data => source?[min..max];
    public readonly string? Body => source?[bodyMin..bodyMax];

    // Data and Body in lower case.
    public readonly string? data => Data?.ToLowerInvariant();
    public readonly string? body => Body?.ToLowerInvariant();

    public override readonly string ToString() => Data ?? "";

    public static explicit operator string?(Token token) => token.Data;
}

/// <summary>
/// Tells how a quoted text or a comment begins and ends. If no end is given, a comment ends at the end of its line, and a quoted text ends
/// at the mark with which it began or at the end of its line. There may be two escapes, such as \" and \\. An end mark that is part of an
/// escape does not end the text or the comment.
/// </summary>
public readonly record struct BlockToken(TokenType type, string start, string? end = null, string? escape = null, string? escape2 = null)
{
    public BlockToken(string start, string? end = null, string? escape = null, string? escape2 = null)
        : this(start.AsSpan().ContainsAny('"', '\'') ? TokenType.String : TokenType.Comment, start, end, escape, escape2) { }
}
