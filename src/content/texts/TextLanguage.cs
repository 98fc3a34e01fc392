using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

public static class TextLanguage
{
    /// <summary>The language of the captions. It is "none" when the app does not know the language's code.</summary>
    public static VornAppUILang Current => Localization.CurrentCode.ConvertBCP47TagToVornAppLanguage();
}
