using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Stores the name of the slot in which an item is worn. The names are the Russian words for hats, eyebrows, glasses, moustaches and shoes.
/// </summary>
[AlsoNamed("FindCostumeSlot")]
public sealed class JW_CRE_getTrueChildPos : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> trueParent = new();

    public static string SlotOf(string item)
    {
        if (item.Contains("SHL")) return "SHLYAPI";
        if (item.Contains("BRO")) return "BROVI";
        if (item.Contains("OCH")) return "OCHKI";
        if (item.Contains("USI")) return "USI";
        return "OBUV";
    }

    protected override void Work() => trueParent.Value = SlotOf(sceneObject.Value?.Name ?? "");
}

/// <summary>
/// Makes an item a child of parent. If the item is the left boot of a costume, the right boot is added, and sceneObject becomes the pair of
/// boots.
/// </summary>
[AlsoNamed("DressWithItem")]
public sealed class JW_CRE_setExcePos : InstantAction
{
    private const float HalfStride = 65;

    /// <summary>The names of two boots of a pair, such as "BOOT_1L" and "BOOT_1R", begin with the same six characters.</summary>
    private const int StemLength = 6;

    public Var<SceneObject?> sceneObject = new(), parent = new(), Food = new();
    public Var<bool> resetLocalPosition = false, resetLocalRotation = false;
    public Var<SceneObject?> boots = new();

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } item) return;
        item.SetParent(parent.Value?.Transform);
        if (resetLocalPosition.Value) item.LocalPosition = Vector3.Zero;
        if (resetLocalRotation.Value) item.LocalRotation = Quaternion.Identity;
        if (!item.Name.Contains("BOOT") || boots.Value is not { } template) return;

        var pair = EngineObject.Clone(template, item.Parent);
        pair.SetActive(false);
        var stem = item.Name[..Math.Min(StemLength, item.Name.Length)];
        // Food is the dressed character. Its costume is the last child of its first grandchild.
        var costume = Food.Value.Descend(0, 0, -1);
        // The logs of older builds have the same line. "Kostyum" is Russian for "costume".
        EngineConsole.Log($"{costume?.Name} kostyum");
        // The first child of "OBUV" has the left boots, and the second child has the right boots. Without a right boot, sceneObject stays
        // the left boot, and the empty pair stays in the scene, for old scenes.
        if (costume?.Find("OBUV").Descend(1)?.Find(stem + "R") is not { } right) return;
        pair.Name = "boots" + right.Name;
        pair.Transform.LocalPosition = Vector3.Zero;
        pair.Transform.LocalRotation = Quaternion.Identity;
        PutOn(right, pair, side: 1);
        PutOn(item, pair, side: -1);
        pair.SetActive(true);
        sceneObject.Value = pair;
    }

    // Both boots are drawn as left boots, so the right boot is mirrored.
    private static void PutOn(Transform boot, SceneObject pair, int side)
    {
        boot.SetParent(pair.Transform);
        boot.LocalPosition = new(HalfStride * side, 0, 0);
        boot.LocalScale = new(-side, 1, 1);
        boot.LocalRotation = Quaternion.Identity;
        boot.SceneObject.SetActive(true);
    }
}

/// <summary>
/// Goes down from an object to a child, from there to a child of this child, and so on, and stores the last one. The array has the index of
/// each child. An index beyond the last child starts again from the first child.
/// </summary>
[AlsoNamed("GetDescendantByArray")]
public sealed class JW_CRE_CHILDNUMNUM : InstantAction
{
    public OwnerVar sceneObject = new();
    public ArrayVar<int> childIndexes = new();
    public Var<SceneObject?> store = new();
    public string? NoChild;

    protected override void Work()
    {
        var reached = sceneObject.Value?.Transform;
        foreach (var index in childIndexes.Items)
        {
            reached = ChildAt(reached, index);
            if (reached) continue;
            store.Value = null;
            Send(NoChild);
            return;
        }
        store.Value = reached?.SceneObject;
    }

    private static Transform? ChildAt(Transform? parent, int index) =>
        parent is { ChildCount: > 0 } ? parent.Descend(index % parent.ChildCount) : null;
}
