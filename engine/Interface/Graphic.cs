namespace Kelvo.Engine;

/// <summary>
/// A renderer that builds its own mesh: texts, images and whatever a game adds. Changes only mark it dirty; it is rebuilt once, before the
/// next drawing or when its mesh or bounds are read.
/// </summary>
public abstract class Graphic : Renderer, ISizeListener
{
    /// <summary>The limit for graphics that mark themselves, or each other, dirty again in every rebuild.</summary>
    private const int MostRounds = 10;

    private static readonly List<Graphic> Dirty = [];

    /// <summary>Counts the calls of <see cref="Built"/> that lie in each other: a change made there may rebuild further graphics.</summary>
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

    /// <summary>Whether it receives pointer presses and blocks what lies behind it.</summary>
    [Authored] public bool CatchesPointer { get; set; } = true;

    /// <summary>The area that it draws, in own units: the rectangle of its object, else a point.</summary>
    public virtual Rect Area => Transform is Rectangle r ? r.Rect : default;

    /// <summary>Marks the mesh to be rebuilt before it is next drawn.</summary>
    public void MarkGeometry()
    {
        geometryDirty = true;
        Enlist();
    }

    public void MarkMaterial()
    {
        materialDirty = true;
        Enlist();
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

    /// <summary>Called after the mesh was rebuilt; changes made here are applied at once.</summary>
    protected virtual void Built() { }

    /// <summary>Rebuilds what is marked dirty, including what gets marked meanwhile.</summary>
    protected void Update()
    {
        if (working || SceneObject == null) return;
        for (var round = 0; round < MostRounds; round++)
        {
            if (!geometryDirty && !materialDirty) return;
            var hasNewMesh = Rebuild();
            if (!hasNewMesh || depth >= MostRounds) continue;
            depth++;
            try { Built(); }
            finally { depth--; }
        }
    }

    /// <summary>Rebuilds once what is marked dirty; returns whether that was the mesh.</summary>
    private bool Rebuild()
    {
        // Both marks are taken off first, so that those set meanwhile lead to another round.
        var isMeshOld = geometryDirty;
        var isMaterialOld = materialDirty;
        geometryDirty = false;
        materialDirty = false;
        working = true;
        try
        {
            if (isMaterialOld) UpdateMaterial();
            if (!isMeshOld) return false;
            replaced = null;
            BuildMesh(ownMesh);
            return true;
        }
        finally { working = false; }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (geometryDirty || materialDirty) Enlist();
    }

    void ISizeListener.SizeChanged() => MarkGeometry();

    private void Enlist()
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
            if (g.Alive && !g.IsMarked) Activation.Guard(g, static g => ((Graphic)g).Update());
        }
        Dirty.Clear();
    }
}
