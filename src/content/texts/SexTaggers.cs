using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Content;

/// <summary>Tags its object "HE", "SHE" or "IT" by the gender of its name; in languages without genders it does nothing.</summary>
public sealed class JD1_SexTagger : Script
{
    public JD1_GameElements thisGameElement;

    protected override void OnStart()
    {
        if (JD1_LanguageData.Instance.GetFoodSex(AppState.instance.currentLangStr.ToLowerInvariant()) is { } table)
            SceneObject.Tag = table.GetValueOrDefault(thisGameElement).ToString();
    }
}

/// <summary>Tags a food by the second edition's list. It can write the gender into the object's name in place of its tag.</summary>
public sealed class JD2_SexTagger : Script
{
    public JD2_GameElements thisGameElement;
    public bool useOwnerName;

    protected override void OnStart()
    {
        if (JD2_LanguageData.Instance.GetFoodSex(AppState.instance.currentLangStr.ToLowerInvariant()) is not { } table) return;
        var gender = table.GetValueOrDefault(thisGameElement).ToString();
        if (useOwnerName) Name = gender;
        else SceneObject.Tag = gender;
    }
}
