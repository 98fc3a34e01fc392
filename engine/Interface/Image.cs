namespace Kelvo.Engine;

/// <summary>Tells from which side a partly filled image begins.</summary>
public enum FillSide { Left, Right, Bottom, Top }

/// <summary>Fills its rectangle with a picture. Without a picture, it fills the rectangle with its colour.</summary>
[Needs(typeof(Rectangle))]
public sealed class Image : Graphic
{
    private static readonly Vector3[] Corners = new Vector3[4];
    private static readonly Vector2[] Places = new Vector2[4];
    private static readonly Color[] Tints = new Color[4];
    private static readonly int MainTexId = Shader.PropertyId("_MainTex");
    private static Material? usual;

    private readonly MaterialValues shownValues = new();
    private Texture? picture;
    private float fillAmount = 1;
    private FillSide fillSide;
    private bool keepShape;

    /// <summary>True while this renderer's own material values contain a picture.</summary>
    private bool hasTexture;

    static Image() => Statics.OnReset(() => usual = null);

    public Image() => SharedMaterial = Usual;

    /// <summary>All images share this material. Each image sets its own texture in its renderer's material values.</summary>
    private static Material Usual => usual ??= new("KelvoUber/RGBA/TVC/Blend: Alpha") { Name = "Image" };

    /// <summary>The texture comes from a picture file or is made by code.</summary>
    [Authored]
    public Texture? Picture
    {
        get => picture;
        set
        {
            if (picture == value) return;
            picture = value;
            MarkMaterial();
            MarkGeometry();
        }
    }

    /// <summary>The visible share of the image, from 0 to 1.</summary>
    [Authored]
    public float FillAmount
    {
        get => fillAmount;
        set
        {
            value = Mathf.Clamp01(value);
            if (fillAmount == value) return;
            fillAmount = value;
            MarkGeometry();
        }
    }

    [Authored]
    public FillSide FillSide
    {
        get => fillSide;
        set
        {
            fillSide = value;
            MarkGeometry();
        }
    }

    /// <summary>True keeps the proportions of the picture, instead of stretching it over the whole rectangle.</summary>
    [Authored]
    public bool KeepShape
    {
        get => keepShape;
        set
        {
            keepShape = value;
            MarkGeometry();
        }
    }

    /// <summary>Gives the rectangle the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (picture && Transform is Rectangle r) r.SizeDelta = picture.ShownSize;
    }

    /// <summary>A texture of the material itself replaces the picture, whenever code sets it.</summary>
    internal override MaterialValues? Values
    {
        get
        {
            if (SharedMaterial?.MainTexture is not { Alive: true } texture || base.Values is not { IsEmpty: false } own) return base.Values;
            shownValues.Clear();
            shownValues.Add(own);
            shownValues.SetTexture(MainTexId, texture);
            return shownValues;
        }
    }

    internal override void Prepare(Camera camera)
    {
        if (picture is not VectorTexture drawing) return;
        var scale = Transform.WorldScale;
        // A mirrored image has a negative scale.
        var width = Area.width * MathF.Abs(scale.x);
        var height = Area.height * MathF.Abs(scale.y);
        // The width and height of a drawing are counted in the units of its file.
        var enlargement = MathF.Max(width / drawing.Width, height / drawing.Height);
        var pixelsPerFileUnit = enlargement * camera.PixelsPerUnit;
        // A drawing that is prepared for the scale 1 has PictureDensity.PixelsPerUnit pixels for each file unit.
        drawing.Prepare(pixelsPerFileUnit / PictureDensity.PixelsPerUnit);
    }

    protected override void UpdateMaterial()
    {
        // Code may have removed or destroyed the material.
        if (!SharedMaterial) SharedMaterial = Usual;
        // An image that never had a picture needs no texture. An image that has lost its picture gets a white texture instead.
        if (!picture && !hasTexture) return;
        hasTexture = picture is { Alive: true };
        var values = new MaterialValues();
        GetValues(values);
        values.SetTexture("_MainTex", picture ? picture : Texture.White);
        SetValues(values);
    }

    protected override void BuildMesh(Mesh mesh)
    {
        var r = Cut(keepShape ? Fitted(Area) : Area);
        var uv = Cut(new(0, 0, 1, 1));
        for (var i = 0; i < 4; i++)
        {
            Corners[i] = r.Corner(i);
            Places[i] = uv.Corner(i);
            Tints[i] = Color;
        }
        mesh.SetVertices(Corners);
        mesh.SetUv(0, Places);
        mesh.SetColors(Tints);
        mesh.SetTriangles(Mesh.QuadTriangles);
    }

    /// <summary>Returns the visible part of a rectangle.</summary>
    private Rect Cut(Rect r)
    {
        var w = r.width * fillAmount;
        var h = r.height * fillAmount;
        return fillSide switch
        {
            FillSide.Left => new(r.x, r.y, w, r.height),
            FillSide.Right => new(r.XMax - w, r.y, w, r.height),
            FillSide.Bottom => new(r.x, r.y, r.width, h),
            _ => new(r.x, r.YMax - h, r.width, h),
        };
    }

    private Rect Fitted(Rect r)
    {
        if (!picture) return r;
        var size = picture.ShownSize;
        size *= MathF.Min(r.width / size.x, r.height / size.y);
        return new(r.Center - size / 2, size);
    }
}
