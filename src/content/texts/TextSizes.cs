using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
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
        if (!onlyLine) caption.FontSize = fontSize;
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

/// <summary>
/// Gives a caption a size and line spacing for each language of the app. When the app changes to a language without a record, the record
/// that was used last stays in use.
/// </summary>
public sealed class JD4_QV_SetRichTextParams : LocalizeListener
{
    public JD4_RichTextParams[] parameters = [];
    public bool onlyLine;

    private JD4_RichTextParams? record;

    public override void OnLocalize()
    {
        record = Array.Find(parameters, p => p.language == AppState.instance.currentLang) ?? record;
        if (GetComponent<RichTextBase>() is { } caption) record?.ApplyTo(caption, onlyLine);
    }
}

/// <summary>Gives a caption the font size for the language in the global "Omnix/GameLang", once at the start.</summary>
public sealed class ZJ_RichText_SetTextSizeByLang : Script
{
    public DictionaryStringFloat fontSizeByLang = [];

    /// <summary>The caption. When it is left out, the caption on the component's own object is used.</summary>
    public RichText? richTextObject;

    protected override void OnStart()
    {
        if (!richTextObject) richTextObject = GetComponent<RichText>();
        if (richTextObject && Globals.Find<string>("Omnix/GameLang") is { } language
            && fontSizeByLang.TryGetValue(language.Value, out var size))
            richTextObject.FontSize = size;
    }
}

public sealed class DictionaryStringFloat : SerializableDictionaryBase<string, float>;
