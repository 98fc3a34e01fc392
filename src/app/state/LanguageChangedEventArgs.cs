using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.App;

/// <summary>The interface changed its language.</summary>
public sealed class LanguageChangedEventArgs(VornAppUILang previous, VornAppUILang current) : EventArgs
{
    public VornAppUILang PreviousLanguage => previous;
    public VornAppUILang CurrentLanguage => current;
}

public delegate void LanguageChangedEventHandler(LanguageChangedEventArgs e);
