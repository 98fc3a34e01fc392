using Kelvo.Engine;

namespace Kelvo.ToolKit.RichTextFilters;

/// <summary>Runs filters over the caption beside it, at its start and after every change of the caption.</summary>
public sealed class RichTextPostProcessing : Script
{
    /// <summary>In running order. A warp belongs last, since the others rebuild the letters.</summary>
    public List<RichTextFilter?> filters = [];

    private RichTextBase? richText;
    private bool isApplyingNow;

    public void ApplyFilters()
    {
        // Filters change the caption themselves, which asks for another pass.
        if (isApplyingNow || !richText) return;
        isApplyingNow = true;
        try
        {
            foreach (var filter in filters)
                if (filter) filter.Apply(richText);
        }
        finally { isApplyingNow = false; }
    }

    public void OnTextChanged(RichTextBase sender)
    {
        if (ReferenceEquals(sender, richText)) ApplyFilters();
    }

    protected override void OnEnable()
    {
        richText = GetComponent<RichTextBase>();
        RichTextBase.TextChanged += OnTextChanged;
    }

    protected override void OnStart() => ApplyFilters();
    protected override void OnDisable() => RichTextBase.TextChanged -= OnTextChanged;
}
