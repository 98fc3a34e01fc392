using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stores a random child. With <see cref="noRepeat"/> each index comes once. After that, every visit stores any child and sends
/// <see cref="noChildren"/>.
/// </summary>
[AlsoNamed("GetRandomChild", "JD1_WJ_GetRandomChild", "JD2_WJ_GetRandomChild", "JD3_WJ_GetRandomChild")]
public sealed class WJ_GetRandomChild : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<bool> noRepeat = false;
    public Var<SceneObject?> storeResult = new();
    public string? noChildren;

    private readonly HashSet<int> used = [];

    protected override void Work()
    {
        var count = Children.Count(sceneObject.Value);
        if (count == 0) return;
        var index = Draws.Number(0, count, MayCome);
        storeResult.Value = Children.At(sceneObject.Value, index);

        // With noRepeat, a used index is drawn only when every index has been used.
        var isNew = used.Add(index);
        if (noRepeat.Value && !isNew) Send(noChildren);

        bool MayCome(int candidate) => !noRepeat.Value || !used.Contains(candidate);
    }
}
