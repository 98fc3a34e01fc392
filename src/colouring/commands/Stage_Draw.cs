using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// "draw": makes pictures paintable and waits until they are coloured. "begin" only switches the painting on, and "end" only switches it
/// off. With "begin end", the pictures open as without these words, but the command does not wait. With "final", the command waits until
/// another command ends the painting. With "auto", the pictures are paintable for one frame. A command without pictures only sets the
/// colour.
/// </summary>
public sealed partial class Stage_Draw : Stage
{
    private DrawEntry? autoEntry;
    private CameraFlight flight = new(default);

    /// <summary>Where the camera was when the command opened its pictures, which are the last entry of the sequence.</summary>
    private CameraPlace viewOfLastEntry;
    private int shownIndex = -1;

    private bool picturesHaveFadedOut;

    public override void Init(string cmd, string[] args)
    {
        if (Settings is not { } settings)
        {
            EngineConsole.Warning("\"draw\" needs a ContourAnalyzisSettings in the scene");
            is_finished = true;
            return;
        }
        bool begin = ArgsContain(args, "begin"), end = ArgsContain(args, "end");
        var pictures = GatherObjects<SceneObject>(include_this: true, include_nested: true, use_group: true);
        var entry = new DrawEntry(pictures, ArgsContain(args, "abs"));
        // The changes that an earlier "draw begin" has made to the settings end with a "draw end" or a "draw" without pictures. But while
        // the child paints, a "draw" without pictures only sets the colour, and the child keeps the brush.
        var restores = end || (entry.is_empty && !currently_drawing);
        if (restores) RevertGlobalChanges();
        else if (!entry.is_empty) ChangeSettings(settings, args);
        entry.MarkerScale = settings.MarkerScale;
        entry.EraserScale = settings.EraserScale;
        if (!entry.is_empty) Open(entry, args, begin, end);
        settings.MarkerColor = Recolored(settings.MarkerColor, args);
        is_finished = begin || end || entry.is_empty;

        // A command that only sets the colour must not stop the painting that another thread of the script waits for.
        if (entry.is_empty) return;
        sequence.Final = ArgsContain(args, "final");
        sequence.Script = is_finished ? null : scenario_player;
        sequence.Story = scenario_player;
    }

    public override void Update()
    {
        if (autoEntry != null)
        {
            autoEntry.End(force: true, fade_direction: 0);
            Finish();
        }
        if (is_finished) return;
        if (CurrentEntry is not { } entry || Settings is not { } settings)
        {
            Finish();
            return;
        }
        // Nobody can paint while a script runs at higher speed, so AutoWin paints the picture at once. It paints only one layer. If the
        // colour is more than half transparent, one layer usually does not count as painted, so AutoWin would not help.
        if (Time.Scale > 1 && settings.MarkerColor.a >= 128)
        {
            entry.AutoWin();
            settings.DelayBeforeAccept = 0;
            settings.ZoneFadeDuration = 0;
        }
        if (!IsAtFinalEntry && entry is { next_on_complete: true, all_complete: true })
        {
            ScenarioStages.TriggerNextReaction();
            NextSequence();
        }
        if (SequenceIndex != shownIndex)
        {
            shownIndex = SequenceIndex;
            flight = new(IsAtLast ? viewOfLastEntry : CurrentEntry!.Framing());
        }
        // Another "draw" may have changed this meanwhile.
        sequence.Script = scenario_player;
        if (flight.Step(settings.CameraRelaxationTime) && IsAtLast) WaitForEnd(CurrentEntry!, settings);
    }

    private static void ChangeSettings(ContourAnalyzisSettings settings, string[] args)
    {
        // Another script may still wait for its pictures, or it was destroyed while it waited. Its factors must not be multiplied by these.
        if (sequence.Script != null) RevertGlobalChanges();
        // Old scripts expect that if "draw begin" comes twice before "draw end", only the changes of the second one are undone.
        sequence.Saved = new(settings);
        settings.MarkerScale *= FloatArgAt(args, 0, 1);
        settings.EraserScale *= FloatArgAt(args, 1, 1);
        settings.SufficientCompleteness *= FindFloatArg(args, "accuracy", 1);
        settings.MarkerBrushPresetID = FindIntArg(args, "marker_brush", settings.MarkerBrushPresetID);
        settings.EraserBrushPresetID = FindIntArg(args, "eraser_brush", settings.EraserBrushPresetID);
        var usualNonstop = settings.NonstopCompletenessCalculations ? 1 : 0;
        settings.NonstopCompletenessCalculations = FindIntArg(args, "nonstop", usualNonstop) != 0;
        settings.PaintMode = FindArg(args, "paint_mode", "").ToLowerInvariant() switch
        {
            "alpha" => CanvasPainter.PaintModes.Alpha,
            "alphamax" => CanvasPainter.PaintModes.AlphaMax,
            "add" => CanvasPainter.PaintModes.Add,
            _ => settings.PaintMode,
        };
    }

    /// <summary>"R=" sets the red part and "R+=" adds to it. G, B and A work in the same way, and after them H, S and V.</summary>
    private static Color32 Recolored(Color c, string[] args)
    {
        float Part(string name, float value) => FindFloatArg(args, name, value) + FindFloatArg(args, name + "+", 0);
        ColorHSV hsv = new Color(Part("R", c.r), Part("G", c.g), Part("B", c.b), Part("A", c.a));
        hsv = new(Part("H", hsv.h), Part("S", hsv.s), Part("V", hsv.v), hsv.a);
        hsv.Sanitize();

        // Half a step is added, so that the colour is rounded to bytes. Without it, every command would darken the marker a little.
        return (Color)hsv + new Color(1, 1, 1, 1) * (0.5f / 255);
    }

    private void Open(DrawEntry entry, string[] args, bool begin, bool end)
    {
        // The first pictures after an "enddraw" begin a new sequence.
        if (ScenarioPlayer.GetBoolVar(Stage_EndDraw.Closed, dflt: false, brackets: false))
        {
            ClearSequence();
            ScenarioPlayer.SetBoolVar(Stage_EndDraw.Closed, false, brackets: false);
        }
        if (FindIntArg(args, "reset", 0) != 0) entry.Reset();
        if (ArgsContain(args, "auto"))
        {
            autoEntry = entry;
            entry.Begin(force: false);
            return;
        }
        switch (begin, end)
        {
            case (true, false):
                entry.Begin(force: false);
                break;
            case (false, true):
                entry.End(force: true, fade_direction: 0);
                break;
            case (false, false):
            case (true, true):
                AddToSequence(entry);
                break;
        }
    }

    private void AddToSequence(DrawEntry entry)
    {
        sequence.Entries.Add(entry);
        shownIndex = SequenceCount - 1;
        SequenceIndex = shownIndex;
        viewOfLastEntry = CameraPlace.Now;

        // The camera already shows the new pictures, so this flight ends where it begins.
        flight = new(viewOfLastEntry);
    }

    private void WaitForEnd(DrawEntry entry, ContourAnalyzisSettings settings)
    {
        var isPaintedEnough = entry.completeness > settings.RequiredCompleteness;
        var mayGoOn = sequence.GoFurther && isPaintedEnough;
        sequence.GoFurther = false;
        if (!sequence.Final && (mayGoOn || entry.all_complete))
        {
            // End disables the drawing. So the reaction is triggered only once, although complete pictures take some frames to fade out.
            if (entry is { all_complete: true, drawing_enabled: true }) ScenarioStages.TriggerNextReaction();
            entry.End(force: false, fade_direction: 0);
        }
        // Old scripts expect that the command finishes one frame after the pictures have faded out.
        if (picturesHaveFadedOut) Finish();
        picturesHaveFadedOut = !entry.is_drawing;
    }

    private void Finish()
    {
        is_finished = true;
        sequence.Script = null;
        RevertGlobalChanges();
    }
}
