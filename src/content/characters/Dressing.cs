using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>Gives a placeholder the look of a character's template. A part that the placeholder or the template lacks is skipped.</summary>
public static class Dressing
{
    public static void AsFood(SceneObject placeholder, SceneObject template)
    {
        if (placeholder.FirstChild() is not { } body || template.FirstChild() is not { } source) return;
        CopyHead(HeadOf(source), HeadOf(body));
        CopyPartsExceptHead(source, body);
        BindPuppet(placeholder);
    }

    public static void AsAnimal(SceneObject placeholder, SceneObject template, bool headOnly)
    {
        placeholder.Tag = template.Tag;
        CopyHead(template.FindChild(Rig.Head), placeholder.FindChild(Rig.Head));
        if (template.FindChild(Rig.Neck) is { } neck) placeholder.FindChild(Rig.Neck)?.Transform.Rest = neck.Transform.Rest;
        if (!headOnly && template.FindChild(Rig.AnimalBody) is { } body && placeholder.FindChild(Rig.AnimalRoot) is { } root)
            Copy(body, root);
        if (placeholder.FindChild(Rig.HeadGroup) is { } headGroup)
        {
            headGroup.Tag = template.Tag;
            CopyPartsExceptHead(template.FindChild(Rig.HeadGroup), headGroup);
        }
        BindPuppet(placeholder);
    }

    /// <summary>Copies the look object by object, down to the level where the numbers of children differ.</summary>
    public static void LevelByLevel(SceneObject? placeholder, SceneObject? template)
    {
        if (!placeholder || !template) return;
        CopyLook(template, placeholder);
        if (placeholder.Transform.ChildCount != template.Transform.ChildCount) return;
        foreach (var (part, source) in placeholder.Transform.Children.Zip(template.Transform.Children))
            LevelByLevel(part.SceneObject, source.SceneObject);
        placeholder.GetComponent<Puppet>()?.Bind();
    }

    public static SceneObject? FirstChild(this SceneObject? target) =>
        target && target.Transform.ChildCount > 0 ? target.Transform.GetChild(0).SceneObject : null;

    /// <summary>Some old foods have no part with the name of the head. Their head is the first child.</summary>
    private static SceneObject? HeadOf(SceneObject body) => body.FindChild(Rig.Head) ?? body.FirstChild();

    private static void BindPuppet(SceneObject placeholder) => placeholder.GetComponentInChildren<Puppet>(includeInactive: true)?.Bind();

    private static void CopyHead(SceneObject? from, SceneObject? to)
    {
        if (!from || !to) return;
        CopyLook(from, to);
        // Some templates keep the head's material on this child.
        if (from.FindChild("GOLOVA_child")?.GetComponent<MeshRenderer>() is { } skin)
            to.GetComponent<MeshRenderer>()?.SharedMaterial = skin.SharedMaterial;
        // The whole head is copied at once, so that the copied face refers to the copied eyes and not to the template's eyes.
        var copy = EngineObject.Clone(from, to);
        while (copy.FirstChild() is { } child) child.Transform.SetParent(to.Transform, keepWorld: false);
        EngineObject.DestroyNow(copy);
    }

    private static void CopyLook(SceneObject from, SceneObject to)
    {
        // The same part stands at different places in different drawings.
        to.Transform.Rest = from.Transform.Rest;
        if (from.GetComponent<SkinnedMeshRenderer>() is { } skin && to.GetComponent<SkinnedMeshRenderer>() is { } own)
        {
            own.SharedMaterials = skin.SharedMaterials;
            own.SharedMesh = skin.SharedMesh;
        }
        if (from.GetComponent<MeshFilter>() is { } filter) to.GetOrAddComponent<MeshFilter>().SharedMesh = filter.SharedMesh;
        if (from.GetComponent<MeshRenderer>() is not { } renderer) return;
        to.GetOrAddComponent<MeshRenderer>().SharedMaterials = renderer.SharedMaterials;
        if (from.GetComponent<Picture>() is not { } picture) return;
        var copy = to.GetOrAddComponent<Picture>();
        EngineObject.CopySettings(picture, copy);
        // A part can take its file from a picture above. Above the placeholder there may be a picture of another file.
        if (copy.File == "") copy.File = picture.Drawing?.Path ?? "";
    }

    /// <summary>Copies all children but the first. In a template, the first child is always the head, whatever its name is.</summary>
    private static void CopyPartsExceptHead(SceneObject? from, SceneObject to)
    {
        foreach (var child in from?.Transform.Children.Skip(1) ?? []) Copy(child.SceneObject, to);
    }

    private static void Copy(SceneObject part, SceneObject parent) => EngineObject.Clone(part, parent).Name = part.Name;
}
