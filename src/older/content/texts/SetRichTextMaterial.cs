using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDishes;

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
