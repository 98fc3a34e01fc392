using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Content;

/// <summary>Tags its object "HE", "SHE" or "IT" by the gender of the food's name. Does nothing in languages without genders.</summary>
public sealed class JD1_SexTagger : Script
{
    public JD1_GameElements thisGameElement;

    protected override void OnStart()
    {
        if (JD1_LanguageData.Instance.GetFoodSex(AppState.instance.currentLangStr.ToLowerInvariant()) is { } table)
            SceneObject.Tag = table.GetValueOrDefault(thisGameElement).ToString();
    }
}

/// <summary>Does the same as <see cref="JD1_SexTagger"/>, but with the foods of the second edition.</summary>
public sealed class JD2_SexTagger : Script
{
    public JD2_GameElements thisGameElement;

    /// <summary>Makes the gender the object's name, and leaves the object's tag alone.</summary>
    public bool useOwnerName;

    protected override void OnStart()
    {
        if (JD2_LanguageData.Instance.GetFoodSex(AppState.instance.currentLangStr.ToLowerInvariant()) is not { } table) return;
        var gender = table.GetValueOrDefault(thisGameElement).ToString();
        if (useOwnerName) Name = gender;
        else SceneObject.Tag = gender;
    }
}
