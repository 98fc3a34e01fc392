using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>Holds only a placeholder, because the games take their letters from <see cref="LetterContainer"/>.</summary>
public sealed class FoodAlphabet : Script
{
    public VornAppUILang gameLang;
    public List<FoodLetter.LetterProperties> LetterProperties = [];

    protected override void OnStart() => LetterProperties = [new() { name = "LetterName" }];
}

/// <summary>Marks an object as a letter of a <see cref="FoodAlphabet"/>.</summary>
public sealed class FoodLetter : Script
{
    public sealed class LetterProperties
    {
        public string name = "letterName";
        public string translit = "";
        public SceneObject? FoodSceneObject;
        public string? FoodLangName;
    }
}
