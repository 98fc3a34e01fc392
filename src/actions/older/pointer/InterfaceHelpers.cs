using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Keeps the pointer off its canvas while a window is open in the container.</summary>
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

/// <summary>Gives a button something to call that starts the scene anew.</summary>
public sealed class XQ_UIController : Script
{
    public void RestartScene()
    {
        if (Scenes.Active is { } scene) Scenes.Load(scene.Name);
    }
}

/// <summary>Remembers what was last chosen in a dropdown, across scenes.</summary>
public sealed class ChangeY : Script
{
    public Dropdown? myDropdown;

    static ChangeY() => Statics.OnReset(() => choice = 0);

    public static int choice { get; set; }

    protected override void OnStart() => myDropdown?.Changed.Add(Remember);
    protected override void OnDestroy() => myDropdown?.Changed.Remove(Remember);

    private void Remember(int index) => choice = index;
}
