using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

public enum ResetSelectionMode { Never, AtStart, Always }

/// <summary>Direction keys choose among the buttons below it. The enabled menu of highest priority is the one that they steer.</summary>
public sealed class InputMTMenu : Script
{
    public int Priority;
    public bool LoopX, LoopY;

    /// <summary>The degrees between the direction and a button that still counts as lying there.</summary>
    public float AngleLimit = 45;
    public float RepeatDelay = 0.35f, RepeatTime = 0.15f;
    public SceneObject? FistItem;

    /// <summary>The first step already moves on from the first item.</summary>
    public bool FirstImplicit;
    public ResetSelectionMode ResetSelection;
    public string ButtonName = "Submit";
    public SceneObject? Selected;

    /// <summary>Steps and presses move and press the pointer.</summary>
    public bool EmulateMouse;

    /// <summary>More trees whose buttons belong to this menu.</summary>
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
        if (ResetSelection == ResetSelectionMode.Always || ResetSelection == ResetSelectionMode.AtStart && !wasActivated)
            Selected = FistItem;
        wasActivated = true;
    }

    protected override void OnEnable() => InputMT.AddMenu(this);
    protected override void OnDisable() => InputMT.RemoveMenu(this);

    private void Visit(Transform at, Action<InputMTButton> visitor)
    {
        if (!at.SceneObject.ActiveInHierarchy) return;
        if (at.GetComponent<InputMTButton>() is { Enabled: true } button) visitor(button);
        // The buttons below another menu belong to that one.
        if (at != Transform && at.GetComponent<InputMTMenu>() is { Enabled: true }) return;
        foreach (var child in at.Children) Visit(child, visitor);
    }
}
