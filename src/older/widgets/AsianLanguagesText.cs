using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Sets the characters of Asian languages further apart. Scenes call <see cref="TryApplyAsianSpacing"/> whenever the text has changed.
/// </summary>
public sealed class AsianLanguagesText : Script
{
    private const float AsianSpacing = 4, DefaultLineSpacing = -8, DefaultCharacterSpacing = 0;

    /// <summary>A language counts as Asian if its English name contains one of these words.</summary>
    public List<string> asianLanguages = ["Chinese", "Japanese", "Korean"];
    public RichTextBase? text;

    public void TryApplyAsianSpacing()
    {
        if (ShouldApplyAsianSpacing()) ApplySpacing(AsianSpacing, AsianSpacing);
        else ApplySpacing(DefaultLineSpacing, DefaultCharacterSpacing);
    }

    public bool ShouldApplyAsianSpacing() =>
        asianLanguages.Exists(language => Localization.CurrentLanguage.Contains(language, StringComparison.Ordinal));

    public void ApplySpacing(float lineSpacing, float characterSpacing)
    {
        if (text)
        {
            text.LineSpacing = lineSpacing;
            text.CharacterSpacing = characterSpacing;
        }
    }
}
