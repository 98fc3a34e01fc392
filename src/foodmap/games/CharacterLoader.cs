using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Creates the guests of the current pizza level, which are inactive at first. The guests take the templates in turn.</summary>
public sealed class CharacterLoader : Script
{
    public List<SceneObject> aliensTemplates = [];
    public SceneObject? parent;

    public void CreateAliens()
    {
        if (aliensTemplates.Count == 0) return;
        var count = Globals.Get<int>("QV/PICCA/LEVELS/PersCount");
        for (var i = 0; i < count; i++)
            aliensTemplates[i % aliensTemplates.Count].Instantiate().SetParent(parent).SetActive(false);
    }
}
