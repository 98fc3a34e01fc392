namespace Kelvo.Engine;

/// <summary>Sets the text component on the same object to the text of a term in the current language.</summary>
public sealed class LocalizedText : Component
{
    private string term = "";

    [Authored] public string Term { get => term; set { term = value; if (Woken) Refresh(); } }

    /// <summary>Raised after the text was set. A listener may change the text again.</summary>
    public event Action<LocalizedText>? Localized;

    public void Refresh()
    {
        if (term.Length == 0 || Localization.Text(term) is not { } text) return;
        if (GetComponent<IText>() is { } caption) caption.Text = text;
        // The words may be the same as in the last language, but what depends on the language may change the look of the caption.
        GetComponent<Graphic>()?.MarkGeometry();
        Localized.Raise(this);
    }

    protected override void OnWake() => Refresh();
}

/// <summary>Anything that shows a text.</summary>
public interface IText
{
    string Text { get; set; }
}
