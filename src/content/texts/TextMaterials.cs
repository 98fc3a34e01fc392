using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content
{
    /// <summary>The base of components that give a caption the material that suits its font.</summary>
    public abstract class FontMaterialPicker : Script
    {
        public Material?[] materials = [];

        /// <summary>The material that the caption has got. It is [Authored], so that a copy of a faded caption stays faded.</summary>
        [Authored] private Material? given;

        /// <summary>Returns the first material whose name contains the name of the font.</summary>
        public Material? GetMaterial(string fontName) =>
            Array.Find(materials, material => material && material.Name.Contains(fontName, StringComparison.Ordinal));

        /// <summary>Gives the caption the material for its font. Without such a material the caption does not change.</summary>
        public void Dress(RichTextBase? caption)
        {
            if (!caption || GetMaterial((caption.Font ?? Font.Default).Name) is not { } material) return;
            // A caption that was faded or tinted has its own copy of the material. It keeps the copy, or the fade would be undone.
            if (material == given && caption.SharedFontMaterial.SourceName() == material.SourceName()) return;
            given = material;
            caption.ChangeSkin(material);
        }
    }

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
}

namespace JollyDishes
{
    /// <summary>Gives a caption a font and the material that suits it, when it is shown and when the language changes.</summary>
    public sealed class SetRichTextMaterial : FontMaterialPicker
    {
        /// <summary>Is given only to captions in the world. Captions in the interface keep their font.</summary>
        public Font? fontAsset;

        public void ChangeLangViaMsg()
        {
            var caption = GetComponent<RichTextBase>();
            if (fontAsset && caption is RichText && (caption.Font ?? Font.Default).Name != fontAsset.Name) caption.Font = fontAsset;
            Dress(caption);
        }

        protected override void OnWake() => Localization.Changed += ChangeLangViaMsg;

        // Other scripts may still change the caption's font in the frame in which this script is enabled.
        protected override void OnEnable() => StartRoutine(AtFrameEnd());

        protected override void OnDestroy() => Localization.Changed -= ChangeLangViaMsg;

        private IEnumerator AtFrameEnd()
        {
            yield return Wait.FrameEnd;
            ChangeLangViaMsg();
        }
    }
}

/// <summary>
/// Gives a caption the material that suits its font, and does so again whenever other code changes the font, the material or the list of
/// materials. Scenes that name "SetRichTextMaterial" without a namespace mean this class, and not the one in JollyDishes.
/// </summary>
public sealed class SetRichTextMaterial : FontMaterialPicker
{
    protected override void OnUpdate() => Dress(GetComponent<RichTextBase>());
}
