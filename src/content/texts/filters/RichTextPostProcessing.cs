using Kelvo.Engine;

namespace Kelvo.ToolKit.RichTextFilters;

/// <summary>Runs filters over the caption on the same object, at its start and after every change of the caption.</summary>
public sealed class RichTextPostProcessing : Script
{
    /// <summary>
    /// The filters run in this order. A <see cref="WarpTextFilter"/> has to be the last, because the other filters rebuild the letters and
    /// would undo the warp.
    /// </summary>
    public List<RichTextFilter?> filters = [];

    private RichTextBase? richText;
    private bool isApplyingNow, hasStarted;

    public void ApplyFilters()
    {
        // A filter changes the caption, and each change calls this method again.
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
        if (hasStarted) ApplyFilters();
    }

    protected override void OnStart()
    {
        hasStarted = true;
        ApplyFilters();
    }

    protected override void OnDisable() => RichTextBase.TextChanged -= OnTextChanged;
}
