using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Gives its caption the material that suits the font of each language.</summary>
public sealed class SetTextMaterialByLanguage : FontMaterialPicker
{
    protected override void OnStart()
    {
        Localization.Changed += Apply;
        Apply();
    }

    protected override void OnDestroy() => Localization.Changed -= Apply;

    private void Apply() => Dress(GetComponent<RichTextBase>());
}

/// <summary>Silences the console for the rest of the run.</summary>
public sealed class DebugLogDisabler : Script
{
    protected override void OnStart() => EngineConsole.Enabled = false;
}

/// <summary>A key in place of a second finger.</summary>
public sealed class MultiTouchEmulate : Script
{
    public Keys keyCode;
    public Notice mOnClick = new();

    protected override void OnUpdate()
    {
        if (Input.KeyPressed(keyCode)) mOnClick.Raise();
    }
}

public sealed class EmptyBehaviour : Script;

/// <summary>Tells the reader that a component needs one of two others; nothing checks it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RequireAnyComponent(Type first, Type second) : Attribute
{
    public readonly Type m_Type0 = first, m_Type1 = second;
}

/// <summary>Lists the objects of the active scene that carry scripts.</summary>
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
