using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Gives a banner's label a fixed size in the languages where automatic sizing looks wrong.</summary>
public sealed class BannerRichTextLangAdaptator : Script
{
    /// <summary>The sizes are in the label's own units, not in points. A label that is scaled down shows them smaller.</summary>
    private static readonly Dictionary<VornAppUILang, int> Sizes = new()
    {
        [VornAppUILang.ja] = 502,
        [VornAppUILang.zh] = 669,
        [VornAppUILang.ko] = 826,
        [VornAppUILang.hi] = 715,
        [VornAppUILang.zhTW] = 576,
    };

    public static void SetSize(RichTextBase label, int size)
    {
        label.AutoSize = false;
        label.FontSize = size;
    }

    protected override void OnStart()
    {
        if (GetComponent<RichTextBase>() is { } label && Sizes.TryGetValue(AppState.instance.currentLang, out var size))
            SetSize(label, size);
    }
}
