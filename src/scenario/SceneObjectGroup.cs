using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>In a script, a group stands for those of its children that pass the filter.</summary>
public sealed class SceneObjectGroup : Script
{
    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(100);

    /// <summary>An empty name accepts all names. An empty tag accepts all tags.</summary>
    public string FilterName = "";
    public string FilterTag = "";
    public int FilterLayers = ~0;

    /// <summary>
    /// Whether the children of the children are searched too. This does not depend on whether their parent passes the filter.
    /// </summary>
    public bool FilterChildren;
    public bool FilterInverse;
    public bool FilterRegex;

    /// <summary>Whether the name is searched in the object's whole path.</summary>
    public bool FilterPath;

    public bool CanPass(SceneObject o) => Fits(o) != FilterInverse;

    public void WalkFiltered(Action<Transform> action, Transform? start = null)
    {
        foreach (var child in FilteredChildren(start)) action(child);
    }

    /// <summary>
    /// Gives the children in order, and parents before their children. Without a start, the search begins at the group itself.
    /// </summary>
    public IEnumerable<Transform> FilteredChildren(Transform? start = null)
    {
        var parent = start ? start : Transform;
        foreach (var child in parent.Children)
        {
            // A destroyed child stays in the scene until the frame ends, and the next line of the script may run before.
            if (child.IsMarked) continue;
            if (CanPass(child.SceneObject)) yield return child;
            if (!FilterChildren) continue;
            foreach (var below in FilteredChildren(child)) yield return below;
        }
    }

    private bool Fits(SceneObject o)
    {
        if (!Layers.IsIn(FilterLayers, o.Layer)) return false;
        if (FilterTag != "" && o.Tag != FilterTag) return false;
        if (FilterName == "") return true;
        var name = FilterPath ? ObjectUtils.HierarchyPath(o.Transform)! : o.Name;
        if (FilterRegex) return Matches(name);
        return FilterPath ? name.Contains(FilterName) : name == FilterName;
    }

    /// <summary>A pattern that is malformed or takes too long matches nothing.</summary>
    private bool Matches(string name)
    {
        try { return Regex.IsMatch(name, FilterName, RegexOptions.None, Patience); }
        catch (Exception e) when (e is ArgumentException or RegexMatchTimeoutException) { return false; }
    }
}
