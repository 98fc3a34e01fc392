using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

// This part finds out how much is painted, and in which colour. A pass on another thread copies the tiles into PaintingPixmap and measures
// them. A later frame takes over the results.
public sealed partial class ContourDrawable
{
    private ProcessingState? processingState;

    /// <summary>A copy of the picture needs these sums and <see cref="ContourCount"/> for the colour of its further frames.</summary>
    [Authored] private Vector4 colorSums;
    private bool changedSincePass;

    [NotCopied] public float Completeness { get; set; }

    /// <summary>True when enough is painted and the child has paused.</summary>
    [NotCopied] public bool IsComplete { get; set; }
    [NotCopied] public bool CompletenessIsCalculated { get; set; }

    /// <summary>
    /// Tells whether the next picture opens when this picture is complete. It is false if the picture was complete already when the child
    /// came back to it.
    /// </summary>
    [NotCopied] public bool NextOnComplete { get; set; }
    public int ContourWeight { get; private set; }
    [Authored] public int ContourCount { get; private set; }
    public bool ProcessingFinished => processingState is { done: true };

    public Color32 AverageColor
    {
        get => Average(colorSums);
        set => AssignAverageColor(value.r, value.g, value.b, 1);
    }

    /// <summary>
    /// The tint for further frames of the picture. White shows them as they are drawn, for as long as nothing is painted. The average
    /// colour is black then, and only the count tells such a picture from a black painting.
    /// </summary>
    internal Color FrameTint => ContourCount == 0 && AverageColor is { r: 0, g: 0, b: 0 } ? Color.White : AverageColor;

    public static void ProcessingThread_MainLoop(ProcessingState state) => state.Run();

    /// <summary>
    /// Sets the average colour from sums that are weighted by alpha. The siblings that show further frames of the picture get the same
    /// colour.
    /// </summary>
    public void AssignAverageColor(float r, float g, float b, float a)
    {
        colorSums = new(r, g, b, a);
        if (!RecolorSubstituteFrames || Transform.Parent is not { } parent) return;
        foreach (var sibling in parent.Children)
            if (IsFurtherFrame(sibling.SceneObject)) Tint(sibling.GetComponent<Renderer>()?.Material, FrameTint);
    }

    /// <summary>Starts a pass, unless there is one already. A finished pass counts too, until <see cref="StopProcessingThread"/>.</summary>
    public void StartProcessingThread()
    {
        if (processingState != null || !HasTemplate || deriv_info.ReproductionMode || deriv_info.Metadata?.RefMap == null) return;
        changedSincePass = false;
        processingState = NewPass(PaintingPixmap);
        ThreadPool.QueueUserWorkItem(ProcessingThread_MainLoop, processingState, preferLocal: false);
    }

    /// <summary>Cancels and forgets the pass. After this call, the pass no longer writes into the painting's map.</summary>
    public void StopProcessingThread()
    {
        processingState?.Cancel();
        processingState = null;
    }

    /// <summary>Changes the material's colour, but not its alpha.</summary>
    internal static void Tint(Material? material, Color color)
    {
        if (material && material.Has(ColorId)) material.Color = color.WithAlpha(material.Color.a);
    }

    private static Color32 Average(Vector4 sums)
    {
        // Without the small addition, a rounding error could make a pure colour one step darker.
        byte Part(float sum) => (byte)Math.Clamp(sum / sums.w + 0.001f, 0, 255);
        return sums.w > 0 ? new(Part(sums.x), Part(sums.y), Part(sums.z)) : default;
    }

    /// <summary>The name of a further frame begins with this object's name and "_".</summary>
    private bool IsFurtherFrame(SceneObject sibling)
    {
        if (!sibling.Name.StartsWith(SceneObject.Name + "_", StringComparison.Ordinal)) return false;
        // Next to "Page", the child may also paint a picture of its own that is called "Page_2".
        var isPaintedItself = sibling.GetComponent<ContourDrawable>() is { deriv_info.UseSource: false };
        return !isPaintedItself;
    }

    private ProcessingState NewPass(Pixmap<Color32> into) => new(painter!, into, PaintMask, deriv_info.Metadata?.RefMap,
        (byte)MathF.Round(Mathf.Clamp01(Settings.CompletenessAlphaThreshold) * 255));

    private void DropMeasurement()
    {
        StopProcessingThread();
        CompletenessIsCalculated = false;
    }

    private void MeasureAgain()
    {
        DropMeasurement();
        StartProcessingThread();
    }

    private void UpdateCompleteness()
    {
        var nonstop = Settings.NonstopCompletenessCalculations;
        // In nonstop mode, the next pass begins when the results of the previous pass have been taken over.
        var canMeasureAgain = processingState == null || CompletenessIsCalculated;
        if (nonstop && canMeasureAgain) MeasureAgain();
        if (ProcessingFinished && !CompletenessIsCalculated)
        {
            TakeOver(processingState!);

            // Tiles that were erased clean are dropped. If the child has painted since the pass began, they may hold new paint and must
            // stay. In nonstop mode all tiles stay, for old scenes.
            if (!nonstop && !changedSincePass) painter!.IntersectTileSet(NonemptyTiles!);
        }
        UpdateShare();
        // Between the two limits, the picture stays complete or incomplete as it is.
        if (Completeness > Settings.SufficientCompleteness)
        {
            // In spite of its name, TimeSinceMousePress is the moment of the last press.
            if (Time.Seconds > TimeSinceMousePress + Settings.DelayBeforeAccept) IsComplete = true;
        }
        else if (Completeness < Settings.ResetCompletenessAt)
        {
            NextOnComplete = true;
            IsComplete = false;
        }
    }

    private void UpdateShare() => Completeness = Math.Max(Share(ContourCount, deriv_info.Metadata?.TotalCount),
        Share(ContourWeight, deriv_info.Metadata?.TotalWeight));

    private static float Share(int part, int? total) => total > 0 ? (float)part / total.Value : 0;

    private void TakeOver(ProcessingState pass)
    {
        // Every painted cell has the weight 1 here, for old scenes.
        ContourWeight = pass.ref_count;
        ContourCount = pass.ref_count;
        AssignAverageColor(pass.Sums.x, pass.Sums.y, pass.Sums.z, pass.Sums.w);
        NonemptyTiles = pass.NonemptyTiles;
        CompletenessIsCalculated = true;
    }

    /// <summary>Updates the painting's map, texture and measurements, so that they include the last stamp.</summary>
    private void CollectPainting()
    {
        if (!deriv_info.ReproductionMode)
        {
            if (!ProcessingFinished || changedSincePass)
            {
                StopProcessingThread();
                changedSincePass = false;
                processingState = NewPass(PaintingPixmap);
                processingState.Run();
            }
            TakeOver(processingState!);
            // When the child comes back to the picture, this tells whether it was complete.
            UpdateShare();
        }
        UpdatePaintingTexture();
    }
}
