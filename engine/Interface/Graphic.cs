namespace Kelvo.Engine;

/// <summary>
/// A renderer that builds its own mesh, such as a text or an image. A change only marks the graphic dirty. The mesh is rebuilt before the
/// graphic is next drawn, or earlier when code asks for the bounds.
/// </summary>
public abstract class Graphic : Renderer, ISizeListener
{
    /// <summary>
    /// Graphics may make themselves or each other dirty again in every rebuild. After this many rounds the rebuilding ends.
    /// </summary>
    private const int MostRounds = 10;

    private static readonly List<Graphic> Dirty = [];

    /// <summary>How many calls of <see cref="Built"/> are running inside each other, see <see cref="TellBuilt"/>.</summary>
    private static int depth;

    private readonly Mesh ownMesh = new();
    private Mesh? shownMesh;
    private Color color = Color.White;
    private bool geometryDirty = true, materialDirty = true, listed, isRebuilding;
    private WorldBox box;

    static Graphic()
    {
        DrawingStep.Layout += WorkOff;
        Statics.OnReset(Dirty.Clear);
    }

    protected Graphic() => shownMesh = ownMesh;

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

    /// <summary>Whether this graphic receives presses of the pointer and keeps them from everything behind it.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>The rectangle of the object, in the object's own units. Without a rectangle, the area is empty.</summary>
    public virtual Rect Area => Transform is Rectangle r ? r.Rect : default;

    /// <summary>Makes the mesh dirty. It is rebuilt before the graphic is next drawn.</summary>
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

    /// <summary>From now on, draws this mesh instead of the graphic's own. With null, nothing is drawn.</summary>
    public void ReplaceMesh(Mesh? mesh) => shownMesh = mesh;

    public sealed override Bounds Bounds => box.Of(FreshMesh, Transform);

    /// <summary>The box of the drawn mesh, in local space.</summary>
    public Bounds LocalBounds => FreshMesh?.Bounds ?? default;

    internal override Mesh? DrawnMesh => shownMesh is { Alive: true } ? shownMesh : null;

    /// <summary>The drawn mesh, rebuilt first if it is dirty.</summary>
    internal Mesh? FreshMesh
    {
        get
        {
            Update();
            return DrawnMesh;
        }
    }

    /// <summary>The mesh that <see cref="BuildMesh"/> fills.</summary>
    protected Mesh OwnMesh => ownMesh;

    /// <summary>Fills the mesh for the present <see cref="Area"/>.</summary>
    protected abstract void BuildMesh(Mesh mesh);

    /// <summary>Puts the present settings into the material.</summary>
    protected virtual void UpdateMaterial() { }

    /// <summary>Called after the mesh was rebuilt. Changes that are made here take effect at once.</summary>
    protected virtual void Built() { }

    /// <summary>Rebuilds the mesh and the material until neither is dirty any more.</summary>
    protected void Update()
    {
        if (isRebuilding || SceneObject == null) return;
        for (var round = 0; round < MostRounds; round++)
        {
            if (!geometryDirty && !materialDirty) return;
            var hasNewMesh = Rebuild();
            if (hasNewMesh) TellBuilt();
        }
    }

    /// <summary>
    /// Calls <see cref="Built"/>. When Built asks for the bounds of another graphic, that graphic may be rebuilt at once, and its Built is
    /// called inside this call. Two graphics could call each other like this without end, so the depth of such calls is limited.
    /// </summary>
    private void TellBuilt()
    {
        if (depth >= MostRounds) return;
        depth++;
        try { Built(); }
        finally { depth--; }
    }

    /// <summary>Rebuilds the mesh and the material if they are dirty. Returns true when the mesh was rebuilt.</summary>
    private bool Rebuild()
    {
        // Both marks are cleared first. A mark that is set again during the rebuild then leads to another rebuild.
        var isMeshOld = geometryDirty;
        var isMaterialOld = materialDirty;
        geometryDirty = false;
        materialDirty = false;
        isRebuilding = true;
        try
        {
            if (isMaterialOld) UpdateMaterial();
            if (!isMeshOld) return false;
            BuildMesh(ownMesh);
            return true;
        }
        finally { isRebuilding = false; }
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
        var done = 0;
        for (var round = 0; round < MostRounds; round++)
        {
            // A rebuild may make further graphics dirty. They are added to the end of the list and belong to the next round.
            var end = Dirty.Count;
            for (; done < end; done++) WorkOff(Dirty[done]);
        }
        // What is still dirty after the last round waits for the next frame.
        Dirty.RemoveRange(0, done);
    }

    private static void WorkOff(Graphic g)
    {
        g.listed = false;
        var willBeDestroyed = g.IsMarked;
        if (g.Alive && !willBeDestroyed) Activation.Guard(g, static g => ((Graphic)g).Update());
    }
}
