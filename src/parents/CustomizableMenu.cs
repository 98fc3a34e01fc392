using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A menu for grown-ups. Its view comes in several designs. T is the component that the view has in every design.
/// </summary>
public abstract class CustomizableMenu<T>(string baseTemplatePath, string usualDesign) : IMenuDesign where T : class
{
    public Vector3 localPositionOffset = MenuViews.LocalPositionOffset;

    /// <summary>The view that this menu has shown most recently.</summary>
    public T? View { get; private set; }

    public virtual string BaseTemplatePath => baseTemplatePath;

    public virtual bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        design = MenuDesigns.Checked(design, usualDesign);
        var path = $"{BaseTemplatePath} ({design.ToLowerInvariant()})";
        if (MenuViews.Show(path, localPositionOffset) is not { } made) return false;
        if (made.GetComponent<T>() is not { } view)
        {
            // Without the expected component the view could never be closed.
            EngineObject.Destroy(made);
            return false;
        }
        View = view;
        Initialize(design, success, closed);
        return true;
    }

    /// <summary>Wires the callbacks to the new <see cref="View"/>.</summary>
    protected abstract void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed);
}

/// <summary>What a grown-up did with a menu.</summary>
public abstract class MenuEventArgs : EventArgs
{
    public string? Action;

    /// <summary>The design that was shown.</summary>
    public string? MenuType;
}

public static class MenuDesigns
{
    /// <summary>The usual design of each menu.</summary>
    public const string Gate = "standard", ContactUs = "contact_now_rabbit", Share = "share_panda", Rate = "yes_no_panda";

    /// <summary>
    /// Design names come from remote values and become part of a path. A name with a slash would lead to another folder, so the usual
    /// design takes its place.
    /// </summary>
    public static string Checked(string design, string usual)
    {
        var hasSlash = design.Contains('/') || design.Contains('\\');
        return design == "" || hasSlash ? usual : design;
    }
}
