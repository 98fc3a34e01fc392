/*
 * Builds a page with one paintable picture, drags a pointer over it and reads the paint back, for
 * the tests that derive from it. The constructor runs SetUp, which makes the camera, pointer and
 * settings and then the picture; Relaunch runs it again after a restart. A test calls Open,
 * strokes with PaintRows or PaintAll, and then looks at the result through PaintAt or Measured, or
 * ends with Close. Settings and Picture are shared state that SetUp replaces, so a reference kept
 * from before Relaunch belongs to the earlier launch.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Scenarios;

namespace JollyDish.Tests.Colouring;

/// <summary>
/// A page on which a unit is a screen pixel. Its picture is 400 units square with 200 painting pixels a side;
/// the brush is 80 units wide, and all but the rightmost tenth takes paint.
/// </summary>
public abstract class PaintingTest : GameTest
{
    protected static readonly Color32 Red = new(255, 0, 0), Blue = new(0, 0, 255);

    protected PaintingTest(bool draw = false) : base(draw: draw) => SetUp();

    protected ContourAnalyzisSettings Settings { get; private set; } = null!;
    protected ContourDrawable Picture { get; private set; } = null!;
    protected static string FinalFile => Path.Combine(Folders.Persistent, "SavedTextures", "pages", "Picture.painting");

    protected static ContourDrawable AddPicture(string name, params PaintPath[] paths)
    {
        var fields = new Pixmap<Color32>(200, 200);
        // One painting pixel is two units wide, so the zone, pixels 0 to 179, ends 180 * 2 - 200 =
        // 160 units right of the centre.
        fields.Fill((x, _) => x < 180 ? new(255, 255, 0, 0) : default(Color32));
        var map = new Pixmap<int>(10, 10);
        map.Fill(i => i);
        var bytes = new MemoryStream();
        new ContourMetadata
        {
            // Nine of the ten columns of points lie in the zone: 9 * 10 = 90.
            TotalCount = 90,
            TotalWeight = 90,
            AverageRadius = 0.1f,
            RefMap = new(map),
            Points = [.. Enumerable.Range(0, 100).Select(i => new ContourPoint(i % 10, i / 10, 1))],
            PaintPaths = [.. paths],
        }.Write(new(bytes));

        var page = new SceneObject(name);
        var look = new Material("zone") { MainTexture = fields.ToTexture(false) };
        page.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(400, 400);
        page.AddComponent<MeshRenderer>().SharedMaterial = look;
        return page.AddComponent<ContourDrawable>(drawable =>
        {
            drawable.FillingAlphaMax = 0;
            drawable.deriv_info = new()
            {
                DstMat = look,
                GenerateDistanceFields = true,
                MaskDFSize = new(1600, 1600),
                MetadataFile = new(bytes.ToArray()),
                SrcPath = "pages/" + name,
            };
        });
    }

    protected static ScenarioPlayer Run(string script, params ContourDrawable[] pictures) =>
        new SceneObject("Player").AddComponent<ScenarioPlayer>(player => player.source_code = new()
        {
            lines = script.Replace("@0", Bound(0)).Replace("@1", Bound(1)).Split('\n'),
            objects = [.. pictures.Select(picture => picture.SceneObject)],
        });

    /// <summary>What the tiles hold at that point of the world.</summary>
    protected static Color32 PaintAt(ContourDrawable picture, float x, float y)
    {
        Vector2i at = (Vector2)picture.canvas_coodrsys!.Transform.InverseTransformPoint(new(x, y, 0));
        // Tiles hold pixels relative to their own origin, so the point is shifted for each of
        // them. Where no tile has a visible pixel, the result is the default colour with alpha 0.
        return picture.painter!.Tiles.Values.Select(tile => tile.pixmap!.Get(at.x - tile.Origin.x, at.y - tile.Origin.y, default))
            .FirstOrDefault(pixel => pixel.a > 0);
    }

    /// <summary>
    /// Counts from the middle of the screen: Pixel(-220, 0) is (292, 384), which is 20 pixels left
    /// of the picture.
    /// </summary>
    protected static Vector2 Pixel(float x, float y) => new(512 + x, 384 + y);

    /// <summary>The next launch: only the files are left.</summary>
    protected void Relaunch()
    {
        Host.Restart();
        SetUp();
    }

    protected void Open(bool goOn = false)
    {
        // Set before drawing is enabled, so that the choice between going on and starting afresh
        // is known by then.
        ScenarioPlayer.SetBoolVar("[DontDrawFromScratch]", goOn, false);
        Picture.DrawingEnabled = true;
        Host.StepUntil(() => Picture.FadeAlpha == 1);
    }

    /// <summary>Ends the painting, and waits until the finished picture is shown.</summary>
    protected void Close()
    {
        Picture.DrawingEnabled = false;
        Host.StepUntil(() => !Picture.IsLiving);
    }

    protected void PaintRows(params int[] heights)
    {
        foreach (var y in heights) Host.Drag(Pixel(-220, y), Pixel(220, y), 3);
    }

    /// <summary>
    /// The rows are 60 apart and the brush is 80 wide, so neighbours overlap by 20, and the outer
    /// rows reach 220, past the edge at 200.
    /// </summary>
    protected void PaintAll() => PaintRows(-180, -120, -60, 0, 60, 120, 180);

    protected float Measured()
    {
        WaitUntil(() => Picture.CompletenessIsCalculated);
        return Picture.Completeness;
    }

    private static string Bound(int index) => TextWithFields.MakeMeta(TextWithFields.TAG_OBJECT + index);

    private void SetUp()
    {
        AddCamera().Size = 384;
        new SceneObject("Pointer").AddComponent<MouseEmulator>();
        Settings = new SceneObject("Settings").AddComponent<ContourAnalyzisSettings>(settings =>
        {
            settings.MarkerKeepsUp = true;
            settings.MarkerColor = Red;
            settings.EraserScale = 2;
            settings.TileSize = 64;
            settings.BrushPresets = [new() { interval = 0.1f }];
        });
        Picture = AddPicture("Picture");
        Host.Step();
    }
}
