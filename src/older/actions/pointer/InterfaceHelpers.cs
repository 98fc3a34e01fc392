using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Makes the canvas of its object ignore the pointer while the container holds a window.</summary>
public sealed class ZJ_CeckUIwnd : Script
{
    public bool isEnableRaycaster = true;
    public SceneObject? uiContainer;

    private PointerCatcher? catcher;

    protected override void OnStart() => catcher = GetComponent<PointerCatcher>();

    protected override void OnUpdate()
    {
        if (catcher) catcher.Enabled = isEnableRaycaster && (!uiContainer || uiContainer.Transform.ChildCount == 0);
    }
}

/// <summary>Starts the scene anew when a button calls <see cref="RestartScene"/>.</summary>
public sealed class XQ_UIController : Script
{
    public void RestartScene()
    {
        if (Scenes.Active is { } scene) Scenes.Load(scene.Name);
    }
}

/// <summary>Remembers the latest choice in a dropdown, also when the next scene has loaded.</summary>
public sealed class ChangeY : Script
{
    public Dropdown? myDropdown;

    static ChangeY() => Statics.OnReset(() => choice = 0);

    public static int choice { get; set; }

    protected override void OnStart() => myDropdown?.Changed.Add(Remember);
    protected override void OnDestroy() => myDropdown?.Changed.Remove(Remember);

    private void Remember(int index) => choice = index;
}
