using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Decides which foods a <see cref="FoodLoader"/> loads, and what they are like.</summary>
public sealed record FoodLoadSettings(
    string? ApplicationLanguage, SceneObject FoodEtalon, SceneObject FoodParent, FoodCollider ColliderType, bool OldName, bool SetTag,
    bool ColliderOnHead, bool NoFoodDifferentColor, LetterContainer FoodCollection, List<Clip> Animations, List<string> FoodNames,
    List<string> ExceptionList, int LoadFoodCount)
{
    /// <summary>
    /// The number of foods that are expected. It is declared here with a setter, because each loaded food reduces it by one. If foods are
    /// still expected at the end, a warning is logged. This number does not limit how many foods are loaded.
    /// </summary>
    public int LoadFoodCount { get; set; } = LoadFoodCount;
}
