using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

public sealed class DictionariLanguagesMaterials : SerializableDictionaryBase<VornAppUILang, Material?>;

/// <summary>Gives a picture or caption another material in each language. With no entries at all, the material stays.</summary>
public sealed class SetMaterialByLanguage : LocalizeListener
{
    /// <summary>
    /// Used for languages without an entry, or with an empty entry. Without a default, the thing wears its own material there.
    /// </summary>
    public Material? DeffaultMaterial;
    public DictionariLanguagesMaterials languageMaterials = [];

    // Both are [Authored], so that a copy of a thing that wears a language's material has them too.
    [Authored] private Material? own;
    [Authored] private bool wearsOther;

    public override void OnLocalize()
    {
        if (languageMaterials.Count == 0 || GetComponent<Renderer>() is not { } renderer) return;
        var chosen = languageMaterials.GetValueOrDefault(TextLanguage.Current) ?? DeffaultMaterial;
        // While the thing wears its own material, a game may have coloured it, so it is left alone.
        var next = chosen ?? (wearsOther ? own : null);
        if (next is not null) renderer.ChangeSkin(next);
        wearsOther = chosen is not null;
    }

    protected override void OnWake()
    {
        own ??= GetComponent<Renderer>()?.SharedMaterial;
        base.OnWake();
    }
}
