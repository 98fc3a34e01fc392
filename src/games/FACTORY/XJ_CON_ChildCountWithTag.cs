using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Counts and stores the children that have the given tag. If no tag is given, the children with the name ChildName are counted and stored.
/// </summary>
[AlsoNamed("CountMatchingChildren")]
public sealed class XJ_CON_ChildCountWithTag : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> tag = new(), ChildName = new();
    public Var<int> storeResult = new();
    public ArrayVar<SceneObject?> ArrayResult = new();

    protected override void Work()
    {
        if (sceneObject.Value is not { } parent) return;
        var found = Children.Of(parent).Where(Matches).ToList();
        ArrayResult.Items.Clear();
        ArrayResult.Items.AddRange(found);
        storeResult.Value = found.Count;
    }

    private bool Matches(SceneObject child)
    {
        var named = !string.IsNullOrEmpty(ChildName.Value);
        if (string.IsNullOrEmpty(tag.Value)) return named && child.Name == ChildName.Value;
        // If a tag is given, the name is only logged. The logs of older builds have the same line.
        if (named) EngineConsole.Log($"{tag.Value} {ChildName.Value}");
        return child.Tag == tag.Value;
    }
}
