using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>Font size and line spacing for one language.</summary>
public class JD4_RichTextParams
{
    public VornAppUILang language;
    public int fontSize, line;

    public JD4_RichTextParams() { }
    public JD4_RichTextParams(VornAppUILang language) => this.language = language;

    internal virtual void ApplyTo(RichTextBase caption, bool onlyLine)
    {
        if (!onlyLine && fontSize > 0) caption.FontSize = fontSize;
        caption.LineSpacing = line;
    }
}

/// <summary>Font size, line spacing and character spacing for one language.</summary>
public sealed class RichTextParams : JD4_RichTextParams
{
    public int characterInterval;

    /// <summary>"YES" switches automatic sizing off. "NO" changes nothing, and does not switch it on again.</summary>
    public string DisableAutoSize = "NO";

    internal override void ApplyTo(RichTextBase caption, bool onlyLine)
    {
        base.ApplyTo(caption, onlyLine);
        if (!onlyLine) caption.CharacterSpacing = characterInterval;
        if (DisableAutoSize == "YES") caption.AutoSize = false;
    }
}

/// <summary>
/// Gives a caption a size and spacing for each language. For a language without a record, <see cref="startParams"/> are used.
/// </summary>
[AlsoNamed("TextSizeByLanguage")]
public sealed class QV_SetRichTextParams : Script
{
    public RichTextParams[] parameters = [];

    /// <summary>Sets the line spacing, and leaves the size and the character spacing alone.</summary>
    public bool onlyLine;

    /// <summary>
    /// The size and spacing for languages without a record. A scene can leave this field out. OnStart then fills it with the caption's own
    /// size and spacing.
    /// </summary>
    public RichTextParams? startParams;

    public void HandleLocalizeEvent()
    {
        var language = TextLanguage.Current;
        var own = Array.Find(parameters, p => p.language == language);
        // Empty startParams would make the words invisible, so the caption stays as it is.
        if (own == null && startParams is { fontSize: 0, line: 0 }) return;
        if (GetComponent<RichTextBase>() is { } caption) (own ?? startParams)?.ApplyTo(caption, onlyLine);
    }

    protected override void OnStart()
    {
        if (GetComponent<RichTextBase>() is { } text)
            startParams ??=
                new() { fontSize = (int)text.FontSize, line = (int)text.LineSpacing, characterInterval = (int)text.CharacterSpacing };
        HandleLocalizeEvent();
        Localization.Changed += HandleLocalizeEvent;
    }

    protected override void OnDestroy() => Localization.Changed -= HandleLocalizeEvent;
}
