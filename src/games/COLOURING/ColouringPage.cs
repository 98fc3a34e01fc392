using Kelvo.Engine;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A character whose body is a colouring page. Unpainted it sleeps and fills its card; painted it wakes up and grows arms and legs.
/// </summary>
public sealed class ColouringPage : Script
{
    /// <summary>The texture of the fields stores distances from their edges, 12 of its 255 levels for each unit.</summary>
    private const float LevelsPerUnit = 12;
    private const float WholeScale = 0.64f, GrowSeconds = 0.35f;
    private static readonly Vector2 Room = new(350, 370);
    private static readonly int EdgeWidth = Shader.PropertyId("_AA_Size");

    /// <summary>A page that tools/pages has made. It has the name of its food, and is read before the scene opens.</summary>
    public Texture fields = null!;

    /// <summary>What takes the place of the character's body: the sheet, with its paper below and its lines above.</summary>
    public Transform skin = null!;
    public ContourDrawable sheet = null!;
    public Renderer paper = null!, lines = null!;

    /// <summary>One page of each scene rehearses, so that no page stutters when it is opened.</summary>
    public bool rehearses;

    private Puppet puppet = null!;
    private SceneObject[] limbs = [];

    /// <summary>The extent of the drawn body in the figure's space.</summary>
    private Rect body;

    /// <summary>0 while it sleeps and fills the card, and 1 once it is awake.</summary>
    private float life;

    public SceneObject Figure { get; private set; } = null!;
    public bool IsOpen { get; private set; }

    public bool IsPainted => sheet.ContourCount > Shape.TotalCount * ContourAnalyzisSettings.Instance?.RequiredCompleteness;

    /// <summary>The way through the part that has the least paint, in the world.</summary>
    public Vector3[] NextStroke
    {
        get
        {
            var path = Shape.PaintPaths!.MinBy(PaintedShare)!;
            var zone = sheet.DrawingZoneFullRect;
            return [.. path.Points.Select(point => sheet.Transform.TransformPoint(zone.Min + point.Mul(zone.Size)))];
        }
    }

    private ContourMetadata Shape => sheet.deriv_info.Metadata!;

    /// <summary>Holds still, and tells the script which sheet to open.</summary>
    public void Open()
    {
        IsOpen = true;
        sheet.Prepare();
        ScenarioPlayer.SetObjVar("{sheet}", sheet.SceneObject, brackets: false);
    }

    public void Close() => IsOpen = false;

    protected override void OnWake()
    {
        Figure = Characters.Create(fields.Name, Transform)!;
        puppet = Figure.GetComponent<Character>()!.Puppet!;
        foreach (var collider in Figure.GetComponentsInChildren<TouchArea>()) Destroy(collider);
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
        var cardScale = Room.Div(body.Size).min();
        var scale = Mathf.Lerp(cardScale, WholeScale, share);
        Figure.Transform.LocalScale = new(scale, scale, 1);
        Figure.Transform.LocalPosition = Vector2.Lerp(-body.Center * cardScale, default, share).To3D(-2);
        SharpenEdges();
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
            own.Encapsulate(box ?? own);
            box = own;
            shown.Enabled = false;
        }
        body = box!.Value.ToRect();
        // The skin is placed in the figure's space, and from there on moves with the head.
        skin.SetParent(Figure.Transform, keepWorld: false);
        skin.SetParent(Part(Rig.Head));
    }

    /// <summary>The edges of the fields are a screen pixel soft, on the wall as on the easel.</summary>
    private void SharpenEdges()
    {
        if (Camera.Main is not { } camera) return;
        var unitsPerPixel = 2 * camera.Size / Screen.Height / Math.Max(0.01f, Figure.Transform.WorldScale.y);
        paper.Material!.SetFloat(EdgeWidth, unitsPerPixel * LevelsPerUnit / 255);
        lines.Material!.SetFloat(EdgeWidth, unitsPerPixel * LevelsPerUnit / 255);
    }

    private double PaintedShare(PaintPath path)
    {
        if (!sheet.DrawingEnabled) return 0;
        var painting = sheet.PaintingPixmap;
        var sum = 0;
        foreach (var point in path.Points) sum += painting.Get((int)(point.x * painting.w), (int)(point.y * painting.h), default).a;
        return (double)sum / path.Points.Count;
    }
}
