namespace Kelvo.Engine;

/// <summary>
/// A renderer that makes its mesh itself: texts, images and whatever a game adds. Changes only mark it; the work is done once,
/// before the next drawing or when somebody asks for mesh or box.
/// </summary>
public abstract class Graphic : Renderer, ISizeListener
{
    /// <summary>For those who change themselves whenever they were changed.</summary>
    private const int MostRounds = 10;

    private static readonly List<Graphic> Dirty = [];
    private static int depth;

    private readonly Mesh ownMesh = new();
    private Mesh? replaced;
    private Color color = Color.White;
    private bool geometryDirty = true, materialDirty = true, listed, working;
    private WorldBox box;

    static Graphic() => Statics.Begin(() =>
    {
        Dirty.Clear();
        DrawingStep.Layout += WorkOff;
    });

    [Authored]
    public virtual Color Color
    {
        get => color;
        set
        {
            if (color.Equals(value)) return;
            color = value;
            MarkGeometry();
        }
    }

    public float Alpha { get => Color.a; set => Color = Color.WithAlpha(value); }

    /// <summary>Whether a pointer stops at it.</summary>
    [Authored] public bool CatchesPointer { get; set; } = true;

    /// <summary>Where it draws, in own units: the rectangle of its object, else a point.</summary>
    public virtual Rect Area => Transform is Rectangle r ? r.Rect : default;

    /// <summary>The mesh is made anew before it is next seen.</summary>
    public void MarkGeometry()
    {
        geometryDirty = true;
        List();
    }

    public void MarkMaterial()
    {
        materialDirty = true;
        List();
    }

    /// <summary>Draws another mesh until the next own change.</summary>
    public void ReplaceMesh(Mesh? mesh) => replaced = mesh;

    public sealed override Bounds Bounds
    {
        get
        {
            Update();
            return box.Of(DrawnMesh, Transform);
        }
    }

    internal override Mesh? DrawnMesh => replaced is { Alive: true } ? replaced : ownMesh;

    /// <summary>The mesh that <see cref="BuildMesh"/> fills.</summary>
    protected Mesh OwnMesh => ownMesh;

    /// <summary>Fills the mesh for the present <see cref="Area"/>.</summary>
    protected abstract void BuildMesh(Mesh mesh);

    /// <summary>Puts the present settings into the material.</summary>
    protected virtual void UpdateMaterial() { }

    /// <summary>The mesh was made anew; here changes may be asked for and are worked off at once.</summary>
    protected virtual void Built() { }

    /// <summary>Works off the marks; what is marked during that work follows in the same call.</summary>
    protected void Update()
    {
        if (working || SceneObject == null) return;
        for (var rounds = 0; (geometryDirty || materialDirty) && rounds < MostRounds; rounds++)
        {
            var rebuild = geometryDirty;
            (working, geometryDirty) = (true, false);
            try
            {
                if (materialDirty)
                {
                    materialDirty = false;
                    UpdateMaterial();
                }
                if (rebuild)
                {
                    replaced = null;
                    BuildMesh(ownMesh);
                }
            }
            finally { working = false; }
            if (!rebuild || depth >= MostRounds) continue;
            depth++;
            try { Built(); }
            finally { depth--; }
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (geometryDirty || materialDirty) List();
    }

    void ISizeListener.SizeChanged() => MarkGeometry();

    private void List()
    {
        if (listed || !IsActiveAndEnabled) return;
        listed = true;
        Dirty.Add(this);
    }

    private static void WorkOff()
    {
        for (var i = 0; i < Dirty.Count; i++)
        {
            var g = Dirty[i];
            g.listed = false;
            if (g.Alive && !g.Doomed) Activation.Guard(g, static g => ((Graphic)g).Update());
        }
        Dirty.Clear();
    }
}
