using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

public enum ResetSelectionMode { Never, AtStart, Always }

/// <summary>
/// A menu whose buttons can be selected with the direction keys. The buttons lie below the menu's object in the scene. When several menus
/// are enabled, the keys steer the menu with the highest priority.
/// </summary>
public sealed class InputMTMenu : Script
{
    public int Priority;
    public bool LoopX, LoopY;

    /// <summary>
    /// A button can be selected when the angle between the key's direction and the way to the button is at most this many degrees.
    /// </summary>
    public float AngleLimit = 45;

    /// <summary>
    /// A direction key that is held moves the selection again after RepeatDelay seconds, and from then on every RepeatTime seconds.
    /// </summary>
    public float RepeatDelay = 0.35f, RepeatTime = 0.15f;

    /// <summary>The first item of the menu. Scenes contain the field in this spelling.</summary>
    public SceneObject? FistItem;

    /// <summary>
    /// When true and nothing is selected, the first key press selects the neighbour of FistItem instead of FistItem itself.
    /// </summary>
    public bool FirstImplicit;
    public ResetSelectionMode ResetSelection;

    /// <summary>The key that presses the selected button. <see cref="InputMTButton.ButtonName"/> tells which names there are.</summary>
    public string ButtonName = "Submit";
    public SceneObject? Selected;

    /// <summary>When true, the pointer moves to the selected button, and the keys that press the button also count as a click.</summary>
    public bool EmulateMouse;

    /// <summary>The buttons below these objects also belong to this menu.</summary>
    public Transform[]? ExtraHierarchies;
    private bool wasActivated;

    public void Process(Action<InputMTButton> visitor)
    {
        Visit(Transform, visitor);
        foreach (var extra in ExtraHierarchies ?? [])
            if (extra) Visit(extra, visitor);
    }

    public void OnActivation()
    {
        var resets = ResetSelection switch
        {
            ResetSelectionMode.Always => true,
            ResetSelectionMode.AtStart => !wasActivated,
            _ => false,
        };
        if (resets) Selected = FistItem;
        wasActivated = true;
    }

    protected override void OnEnable() => InputMT.AddMenu(this);
    protected override void OnDisable() => InputMT.RemoveMenu(this);

    private void Visit(Transform at, Action<InputMTButton> visitor)
    {
        if (!at.SceneObject.ActiveInHierarchy) return;
        if (at.GetComponent<InputMTButton>() is { Enabled: true } button) visitor(button);
        // The buttons below another enabled menu belong only to that other menu. A button on the same object as the other menu belongs to
        // both.
        if (at != Transform && at.GetComponent<InputMTMenu>() is { Enabled: true }) return;
        foreach (var child in at.Children) Visit(child, visitor);
    }
}
