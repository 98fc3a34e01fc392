using Kelvo.Engine;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A character whose body is a colouring page. Until the page is painted, the character sleeps and fills its card. When the page is
/// painted, the character wakes up and gets arms and legs.
/// </summary>
public sealed class ColouringPage : Script
{
    /// <summary>
    /// The brightness of a pixel in the page's texture tells how far the pixel is from the nearest edge of a field. For each unit of
    /// distance, the brightness changes by 12. White has the brightness 255.
    /// </summary>
    private const float LevelsPerUnit = 12;
    private const float AwakeScale = 0.64f, GrowSeconds = 0.35f;

    /// <summary>The local z of the figure, which stands a little in front of its card.</summary>
    private const float FigureDepth = -2;
    private static readonly Vector2 RoomOnCard = new(350, 370);
    private static readonly Color TwiceAsOpaque = Color.White.WithAlpha(2);
    private static readonly int EdgeWidth = Shader.PropertyId("_AA_Size");

    /// <summary>The texture of the page, which tools/pages has made. The texture has the name of the character's food.</summary>
    public Texture fields = null!;

    /// <summary>
    /// The skin is shown instead of the character's body. It consists of the paper, the sheet on the paper, and the lines on top.
    /// </summary>
    public Transform skin = null!;
    public ContourDrawable sheet = null!;
    public Renderer paper = null!, lines = null!;

    /// <summary>
    /// If this is on, the page rehearses painting when the scene starts. One page in each scene does so. After that, no page stutters when
    /// it is opened.
    /// </summary>
    public bool rehearses;

    private Puppet puppet = null!;
    private SceneObject[] limbs = [];

    /// <summary>The rectangle around the drawn body, in the figure's space.</summary>
    private Rect body;

    /// <summary>0 while the character sleeps and fills its card, and 1 when the character is awake.</summary>
    private float life;

    public SceneObject Figure { get; private set; } = null!;
    public bool IsOpen { get; private set; }

    /// <summary>
    /// True when enough of the small cells of the page are painted. Shape.TotalCount is the number of all cells, and sheet.ContourCount is
    /// the number of painted cells.
    /// </summary>
    public bool IsPainted => sheet.ContourCount > Shape.TotalCount * ContourAnalyzisSettings.Instance?.RequiredCompleteness;

    /// <summary>World positions along a stroke through the part of the page that has the least paint.</summary>
    public Vector3[] NextStroke
    {
        get
        {
            var path = Shape.PaintPaths!.MinBy(AverageOpacity)!;
            var zone = sheet.DrawingZoneFullRect;
            return [.. path.Points.Select(point => sheet.Transform.TransformPoint(zone.Min + point.Mul(zone.Size)))];
        }
    }

    private ContourMetadata Shape => sheet.deriv_info.Metadata!;

    /// <summary>Opens the page for painting. The variable "{sheet}" tells the script which sheet to use.</summary>
    public void Open()
    {
        IsOpen = true;
        sheet.Prepare();
        ScenarioPlayer.SetObjVar("sheet", sheet.SceneObject, brackets: true);
    }

    /// <summary>Ends the painting. An unfinished page keeps its paint too.</summary>
    public void Close()
    {
        IsOpen = false;
        Stage_Draw.ForceEndDraw(reset: false);
    }

    protected override void OnWake()
    {
        Figure = Characters.Create(fields.Name, Transform)!;
        puppet = Figure.GetComponent<Character>()!.Puppet!;
        // The card takes the taps with a collider of its own. The character's colliders would catch some of them.
        foreach (var collider in Figure.GetComponentsInChildren<TouchArea>()) Destroy(collider);
        // Cheeks are half transparent, which suits the character's own colour, but turns muddy on green paint.
        foreach (var cheek in (string[])[Rig.CheekL, Rig.CheekR]) Part(cheek).GetComponent<Renderer>()!.Material!.Color = TwiceAsOpaque;
        string[] names = [Rig.ArmL, Rig.ArmR, Rig.LegL, Rig.LegR, Rig.Shadow];
        limbs = [.. names.Select(name => Part(name).SceneObject)];
        PutOnSkin();

        paper.Material!.MainTexture = fields;
        lines.Material!.MainTexture = fields;
        var data = sheet.deriv_info;
        data.DstMat = OwnedAssets.Keep(SceneObject, "page", new Material(data.DstMat!) { MainTexture = fields });
        data.MetadataFile = Assets.Load<BytesAsset>($"Games/COLOURING/Pages/{fields.Name}_SHAPE");
        data.SrcPath = "colouring/" + fields.Name;
    }

    protected override void OnStart()
    {
        if (rehearses) sheet.Rehearse();
        sheet.ForceLoadUserPainting();
        life = IsPainted ? 1 : 0;
    }

    protected override void OnUpdate()
    {
        var alive = IsPainted && !IsOpen;
        life = Mathf.MoveTowards(life, alive ? 1 : 0, Time.Delta / GrowSeconds);
        puppet.mood = alive || IsOpen ? Mood.Calm : Mood.Asleep;
        puppet.lively = !IsOpen;
        foreach (var limb in limbs) limb.SetActive(alive);

        var share = Mathf.SmoothStep(0, 1, life);
        var cardScale = RoomOnCard.Div(body.Size).min();
        var scale = Mathf.Lerp(cardScale, AwakeScale, share);
        Figure.Transform.LocalScale = new(scale, scale, 1);
        Figure.Transform.LocalPosition = Vector2.Lerp(-body.Center * cardScale, default, share).To3D(FigureDepth);
        KeepEdgesOnePixelWide();
    }

    private Transform Part(string name) => Figure.Transform.FindDescendant(name)!;

    private void PutOnSkin()
    {
        Bounds? box = null;
        string[] names = [Rig.Head, Rig.Leaves];
        foreach (var name in names)
        {
            var shown = Part(name).GetComponent<Renderer>();
            if (!shown || !shown.SceneObject.ActiveSelf) continue;
            var own = shown.Bounds.Transformed(Figure.Transform.WorldToLocal);
            if (box is { } others) own.Encapsulate(others);
            box = own;
            shown.Enabled = false;
        }
        body = box!.Value.ToRect();
        // The first line puts the skin to its place in the figure's space. The second line lets the skin move with the head.
        skin.SetParent(Figure.Transform, keepWorld: false);
        skin.SetParent(Part(Rig.Head));
    }

    /// <summary>
    /// The soft edge of the fields is always one screen pixel wide, whether the page is small on the wall or large on the easel.
    /// </summary>
    private void KeepEdgesOnePixelWide()
    {
        if (Camera.Main is not { } camera) return;
        var unitsPerPixel = 2 * camera.Size / Screen.Height / Math.Max(0.01f, Figure.Transform.WorldScale.y);
        paper.Material!.SetFloat(EdgeWidth, unitsPerPixel * LevelsPerUnit / 255);
        lines.Material!.SetFloat(EdgeWidth, unitsPerPixel * LevelsPerUnit / 255);
    }

    /// <summary>Returns the average opacity of the paint along the path, from 0 to 255.</summary>
    private double AverageOpacity(PaintPath path)
    {
        // The hint hand may ask for a stroke before the script has started the painting. Then there is nothing to measure yet.
        if (!sheet.DrawingEnabled) return 0;
        var painting = sheet.PaintingPixmap;
        var sum = 0;
        foreach (var point in path.Points)
        {
            var x = (int)(point.x * painting.w);
            var y = (int)(point.y * painting.h);
            sum += painting.Get(x, y, default).a;
        }
        return (double)sum / path.Points.Count;
    }
}
