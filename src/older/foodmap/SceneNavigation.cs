using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Shows a developer which objects of the active scene have scripts. Texts are left out.</summary>
public sealed class SceneNavigation : Script
{
    [NotCopied] public List<Entry> objectsWithBehaviours = [];

    public void UpdateList() => objectsWithBehaviours =
    [
        .. from root in Scenes.Active?.Roots ?? []
           from place in root.GetComponentsInChildren<Transform>(includeInactive: true)
           let scripts = place.GetComponents<Script>()
           where scripts.Length > 0 && !place.GetComponent<RichText>()
           select new Entry(place.SceneObject, scripts),
    ];

    public sealed record Entry(SceneObject SceneObject, Script[] Behaviours);
}
