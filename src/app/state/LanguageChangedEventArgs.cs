/*
 * Carries the language before and after a switch to its handlers, both fixed when the event is
 * created.
 */
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.App;

public sealed class LanguageChangedEventArgs(VornAppUILang previous, VornAppUILang current) : EventArgs
{
    public VornAppUILang PreviousLanguage => previous;
    public VornAppUILang CurrentLanguage => current;
}

public delegate void LanguageChangedEventHandler(LanguageChangedEventArgs e);
