namespace Kelvo.Engine;

/// <summary>Keeps the text beside it in the current language.</summary>
public sealed class LocalizedText : Component
{
    private string term = "";

    [Authored] public string Term { get => term; set { term = value; if (Woken) Refresh(); } }

    /// <summary>Raised after the text was set; listeners may change it further.</summary>
    public event Action<LocalizedText>? Localized;

    public void Refresh()
    {
        if (term.Length == 0 || Localization.Text(term) is not { } text) return;
        if (GetComponent<IText>() is { } caption) caption.Text = text;
        Localized.Raise(this);
    }

    protected override void OnWake() => Refresh();
}

/// <summary>Anything that shows a text.</summary>
public interface IText
{
    string Text { get; set; }
}
