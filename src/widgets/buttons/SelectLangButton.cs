/*
 * An accepted touch writes the button's language to the shared app state.
 */
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Switches the interface to the button's language.</summary>
public sealed class SelectLangButton : ButtonWidget
{
    public VornAppUILang lang;

    /// <summary>
    /// The current language is refused before any click or wobble.
    /// </summary>
    protected override bool DoBreakTouch() => lang == AppState.instance.currentLang;

    protected override void DoTouch() => AppState.instance.currentLang = lang;
}
