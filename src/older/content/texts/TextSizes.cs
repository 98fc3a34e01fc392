using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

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
