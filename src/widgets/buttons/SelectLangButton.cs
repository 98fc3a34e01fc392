using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Makes its language that of the interface.</summary>
public sealed class SelectLangButton : ButtonWidget
{
    public VornAppUILang lang;

    protected override bool DoBreakTouch() => lang == AppState.instance.currentLang;

    protected override void DoTouch() => AppState.instance.currentLang = lang;
}
