using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Times painting and baking once, so that slow machines get coarser paintings, and loads the next scene.</summary>
public sealed class PaintingPerformanceTest : Script
{
    private const string ModeKey = "PaintingTest:Mode", ResolutionKey = "PaintingTest:ASR", PixelsKey = "PaintingTest:MBR";

    /// <summary>Names the kind of painter that was measured. Stored results with another name are not used.</summary>
    private const string Mode = "CPU:RGBA";

    public int PaintingRepeats = 5, PaintingBrushID;

    /// <summary>The seconds that one stroke should take at most.</summary>
    public float PaintingTargetTime = 0.02f;

    /// <summary>The size of the brush and the length of the stroke, as shares of the screen's longer side.</summary>
    public float PaintingBrushSize = 0.1f, PaintingDrawLength = 1;
    public int BakingRepeats = 1;

    /// <summary>The side of the distance fields from which the test bakes, in pixels.</summary>
    public int BakingDerivSize = 64;

    /// <summary>The seconds that the baking of one picture should take at most.</summary>
    public float BakingMaxTime = 0.5f;

    /// <summary>The higher this value is, the softer are the edges of the baked picture.</summary>
    public float BakingAntialiasScale = 1;

    /// <summary>The size of the baked picture in pixels or, with BakingSizeRelative, as shares of the screen.</summary>
    public Vector2 BakingSize = new(256, 256);
    public bool BakingSizeRelative, TestOncePerInstall;
    public int levelLoad = 1;

    protected override void OnStart()
    {
        if (TestOncePerInstall && Settings.GetText(ModeKey) == Mode) Recall();
        if (!ContourAnalyzisSettings.PerformanceMeasured && ContourAnalyzisSettings.Instance is { } settings) Measure(settings);
        Scenes.Load(levelLoad);
    }

    private static void Recall()
    {
        ContourAnalyzisSettings.AutoSpatialResolution = Settings.GetFloat(ResolutionKey);
        ContourAnalyzisSettings.MaxBakingPixels = Settings.GetFloat(PixelsKey);
        EngineConsole.Log($"{ResolutionKey} = {ContourAnalyzisSettings.AutoSpatialResolution}");
        EngineConsole.Log($"{PixelsKey} = {ContourAnalyzisSettings.MaxBakingPixels}");
        ContourAnalyzisSettings.PerformanceMeasured = true;
    }

    /// <summary>Measures how long the work takes. The result is never 0, because other methods divide by it.</summary>
    private static double Seconds(Action work)
    {
        var watch = System.Diagnostics.Stopwatch.StartNew();
        work();
        return Math.Max(watch.Elapsed.TotalSeconds, 1e-6);
    }

    private static float Mean(string what, int repeats, Func<double> run)
    {
        var total = Enumerable.Range(0, repeats).Sum(_ => run());
        EngineConsole.Log($"{what} total: {total * 1000} ms");
        return (float)(total / repeats);
    }

    private void Measure(ContourAnalyzisSettings settings)
    {
        // In spite of the name, paintings get coarser when AutoSpatialResolution grows.
        if (PaintingRepeats >= 1) ContourAnalyzisSettings.AutoSpatialResolution = Math.Max(1, TimePainting(settings) / PaintingTargetTime);
        if (BakingRepeats >= 1) ContourAnalyzisSettings.MaxBakingPixels = BakedPixelsPerSecond() * BakingMaxTime;
        EngineConsole.Log($"AutoSpatialResolution = {ContourAnalyzisSettings.AutoSpatialResolution}");
        EngineConsole.Log($"MaxBakingPixels = {ContourAnalyzisSettings.MaxBakingPixels}");
        ContourAnalyzisSettings.PerformanceMeasured = true;
        if (!TestOncePerInstall) return;
        Settings.SetFloat(ResolutionKey, ContourAnalyzisSettings.AutoSpatialResolution);
        Settings.SetFloat(PixelsKey, ContourAnalyzisSettings.MaxBakingPixels);
        Settings.SetText(ModeKey, Mode);
        Settings.Save();
    }

    private float TimePainting(ContourAnalyzisSettings settings)
    {
        var preset = settings.BrushPresets[Math.Clamp(PaintingBrushID, 0, settings.BrushPresets.Length - 1)];
        var brushes = new CanvasBrushPreset.DrawableBrushCollection(preset.textures!);
        var screen = Math.Max(Screen.Width, Screen.Height);
        brushes.Update(PaintingBrushSize * screen * preset.scale, Color.Black);
        // The first stroke is slower than all others, so it does not count.
        Stroke();
        var seconds = Mean("Painting", PaintingRepeats, Stroke);
        brushes.Clear();
        return seconds;

        double Stroke()
        {
            var painter = new CanvasPainter_CPU { BackgroundColor = Color.White, TileSize = settings.UsableTileSize, Parent = Transform };
            painter.CanvasMaterial = CanvasPainter.DefaultCanvasMaterial;
            painter.CanvasMaterial.Queue = ContourDrawable.RenderQueue_Painter;
            var spacing = new StampSpacing();
            var taken = Seconds(() =>
            {
                painter.Begin();
                for (var x = 0; x < (int)(PaintingDrawLength * screen); x++)
                {
                    painter.Brush = spacing.BrushAt(new(x, 0), x == 0, preset, brushes);
                    painter.Paint(x, 0);
                }
                painter.End();
            });
            painter.Dispose();
            return taken;
        }
    }

    private float BakedPixelsPerSecond()
    {
        var size = Vector2.Max(Vector2.One, BakingSizeRelative ? Vector2.Scale(BakingSize, Screen.Size) : BakingSize);
        // Baking takes as long with random colours as with the distance fields of a picture.
        var randomFields = new Pixmap<Color32>(BakingDerivSize, BakingDerivSize);
        randomFields.Fill(_ => Color.FromHsv(Rng.Value, Rng.Value, Rng.Value));
        var fields = randomFields.ToTexture(mipmap: false);
        var seconds = Mean("Baking", BakingRepeats, () => Seconds(Bake));
        Destroy(fields);
        return (int)size.x * (int)size.y / seconds;

        void Bake()
        {
            ContourDrawable.BakeTextures("", size, fields, size * BakingAntialiasScale, ZoneMaterial: null, out _, out _, out var mask,
                out var zone);
            Destroy(mask);
            Destroy(zone);
        }
    }
}
