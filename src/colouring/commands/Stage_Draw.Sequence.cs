using Kelvo.Engine;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.Colouring;

// This part holds the sequence: the pictures that "draw" has opened since the last "enddraw". Buttons may page through the sequence.
public sealed partial class Stage_Draw
{
    private static DrawSequence sequence = new();

    static Stage_Draw() => Statics.OnReset(ForgetSequence);

    public static bool currently_drawing => Runs(sequence.Script);

    /// <summary>Tells whether the script with the latest "draw" still runs. It has not yet decided which paintings it keeps.</summary>
    public static bool StoryGoesOn => sequence.Story is { Threads.Count: > 0 } story && Runs(story);

    public static int SequenceCount => sequence.Entries.Count;
    public static DrawEntry? CurrentEntry => (uint)sequence.Index < SequenceCount ? sequence.Entries[sequence.Index] : null;

    /// <summary>
    /// Setting the index ends the current entry and begins the new entry. An index beyond the last entry asks "draw" to finish.
    /// </summary>
    public static int SequenceIndex
    {
        get => sequence.Index;
        set
        {
            sequence.GoFurther = value >= SequenceCount;
            // In an empty sequence, the index becomes −1. Math.Clamp would throw an exception instead.
            value = Math.Min(Math.Max(value, 0), SequenceCount - 1);
            if (value == sequence.Index) return;
            CurrentEntry?.End(force: false, fade_direction: value < sequence.Index ? -1 : 1);
            sequence.Index = value;
            CurrentEntry?.Begin(force: false);
        }
    }

    /// <summary>Tells whether a button may offer the next picture.</summary>
    public static bool NextIsPossible
    {
        get
        {
            if (!currently_drawing || Settings is not { } settings) return false;
            if (IsAtFinalEntry) return false;
            // For old scenes this is true, although NextSequence does nothing without a current entry.
            if (CurrentEntry is not { } entry) return true;
            // NextSequence accepts exactly the required completeness, but this does not, for old scenes.
            return entry.completeness > settings.RequiredCompleteness;
        }
    }

    public static bool PrevIsPossible
    {
        get
        {
            if (!currently_drawing || Settings is not { } settings) return false;
            if (IsAtFirst) return false;
            var last = SequenceCount - 1;
            var previous = SequenceIndex - 1;
            var stepsBack = last - previous;
            return settings.MaxUndoSteps < 0 || stepsBack <= settings.MaxUndoSteps;
        }
    }

    public static bool IsTransitionaryState =>
        sequence.Entries.Exists(entry => entry.is_transitionary_state) || CurrentEntry is { is_painting_state: false };

    private static ContourAnalyzisSettings? Settings => ContourAnalyzisSettings.Instance;
    private static bool IsAtFirst => SequenceIndex == 0;
    private static bool IsAtLast => SequenceIndex == SequenceCount - 1;

    /// <summary>
    /// True at the pictures of a "draw final". Only another command ends them, so nothing happens when they are complete.
    /// </summary>
    private static bool IsAtFinalEntry => sequence.Final && IsAtLast;

    /// <summary>
    /// Opens the next entry if the current entry is painted enough. Entries without a visible picture are skipped, but not the last entry.
    /// After the last entry, "draw" is asked to finish.
    /// </summary>
    public static void NextSequence()
    {
        if (!currently_drawing || Settings is not { } settings) return;
        if (CurrentEntry is not { } entry || entry.completeness < settings.RequiredCompleteness) return;
        do
        {
            SequenceIndex++;
        }
        while (!CurrentEntry.is_active && !IsAtLast);
    }

    public static void PrevSequence()
    {
        if (!currently_drawing || CurrentEntry == null) return;
        do
        {
            SequenceIndex--;
            if (CurrentEntry.is_active) return;
        }
        while (SequenceIndex > 0);

        // No earlier entry has a visible picture, so the sequence goes forwards again. NextSequence allows this, because the completeness
        // of an entry without a visible picture is 1.
        NextSequence();
    }

    /// <summary>Ends and saves the pictures that are still being painted, and frees what only painting needs.</summary>
    public static void MakeUndrawable()
    {
        foreach (var entry in sequence.Entries)
        {
            entry.End(force: false, fade_direction: 0);
            foreach (var drawable in entry.drawables)
                if (drawable) drawable.MakeUndrawable();
        }
    }

    public static void ClearSequence()
    {
        MakeUndrawable();
        sequence.Entries.Clear();
        sequence.Index = -1;
    }

    public static void RevertGlobalChanges() => sequence.Saved?.Restore();

    /// <summary>
    /// Ends and saves the painting. With <paramref name="reset"/>, only the current pictures become unpainted instead, for old scenes.
    /// </summary>
    public static void ForceEndDraw(bool reset)
    {
        if (reset) CurrentEntry?.Reset();
        else MakeUndrawable();
        RevertGlobalChanges();
        ForgetSequence();
    }

    public static void OnLevelWasLoaded() => ForgetSequence();

    private static void ForgetSequence() => sequence = new();

    /// <summary>The script of a page that was left is hidden, and rests.</summary>
    private static bool Runs(ScenarioPlayer? script) => script is { IsMarked: false, IsActiveAndEnabled: true };

    private sealed class DrawSequence
    {
        public readonly List<DrawEntry> Entries = [];
        public int Index = -1;

        /// <summary>The script whose "draw" waits for the child. It may have been destroyed meanwhile.</summary>
        public ScenarioPlayer? Script;

        /// <summary>The script with the latest "draw". It may have ended, or it may have more pictures for the child.</summary>
        public ScenarioPlayer? Story;

        /// <summary>
        /// True if the latest "draw" had the argument "final". Such a "draw" waits until another command ends the painting.
        /// </summary>
        public bool Final;

        /// <summary>True if the entry after the last entry was asked for.</summary>
        public bool GoFurther;
        public DrawSettings? Saved;
    }

    /// <summary>Remembers the settings that a command changes, so that they can be restored afterwards.</summary>
    private sealed class DrawSettings(ContourAnalyzisSettings settings)
    {
        private readonly float zoneFadeDuration = settings.ZoneFadeDuration, delayBeforeAccept = settings.DelayBeforeAccept;
        private readonly float markerScale = settings.MarkerScale, eraserScale = settings.EraserScale;
        private readonly float sufficientCompleteness = settings.SufficientCompleteness;
        private readonly bool nonstop = settings.NonstopCompletenessCalculations;
        private readonly int markerBrush = settings.MarkerBrushPresetID, eraserBrush = settings.EraserBrushPresetID;
        private readonly CanvasPainter.PaintModes paintMode = settings.PaintMode;

        public void Restore()
        {
            settings.ZoneFadeDuration = zoneFadeDuration;
            settings.DelayBeforeAccept = delayBeforeAccept;
            settings.MarkerScale = markerScale;
            settings.EraserScale = eraserScale;
            settings.SufficientCompleteness = sufficientCompleteness;
            settings.NonstopCompletenessCalculations = nonstop;
            settings.MarkerBrushPresetID = markerBrush;
            settings.EraserBrushPresetID = eraserBrush;
            settings.PaintMode = paintMode;
        }
    }
}
