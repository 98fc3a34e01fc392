namespace Kelvo.Engine;

/// <summary>Tells how many bones may move a vertex.</summary>
public enum SkinQuality { Automatic = 0, OneBone = 1, TwoBones = 2, FourBones = 4 }

/// <summary>Draws a mesh whose vertices move with bones.</summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    private static readonly Matrix4 Unmoved = Matrix4.Identity;

    /// <summary>The mesh as the bones have bent it. Its vertices are places in the world.</summary>
    private readonly Mesh posed = new("posed");
    private Matrix4[] moves = [];
    private Vector3[] places = [];
    private Mesh? posedFrom;
    private int posedVersion;

    /// <summary>
    /// The sum of all versions at the last pose. Versions only grow, so any change of the mesh or a bone changes the sum. With −1 the mesh
    /// is posed anew in any case.
    /// </summary>
    private long posedSum = -1;

    public Mesh? SharedMesh { get; set; }

    /// <summary>The bones in the order of the mesh's bind poses. In place of a missing bone the renderer's own object counts.</summary>
    [Authored]
    public Transform?[] Bones
    {
        get;
        set
        {
            field = value;
            posedSum = -1;
        }
    } = [];

    public Transform? RootBone { get; set; }

    /// <summary>
    /// A box in the space of the root bone. If there is no root bone, the box is in the renderer's own space. Null means the box of the
    /// mesh.
    /// </summary>
    public Bounds? LocalBounds { get; set; }

    [Authored]
    public SkinQuality Quality
    {
        get;
        set
        {
            field = value;
            posedSum = -1;
        }
    }

    /// <summary>Code and files may set this value, but it has no effect.</summary>
    public bool UpdateWhenOffscreen { get; set; }

    public override Bounds Bounds
    {
        get
        {
            // LocalBounds moves with the root bone, and the box of the mesh moves with the object.
            var movesWith = LocalBounds != null && RootBone ? RootBone : Transform;
            var box = LocalBounds ?? SharedMesh?.Bounds ?? default;
            return box.Transformed(movesWith.LocalToWorld);
        }
    }

    internal override Mesh? DrawnMesh
    {
        get
        {
            if (SharedMesh is not { Alive: true } mesh) return null;
            return IsBent(mesh) ? posed : mesh;
        }
    }

    internal override ref readonly Matrix4 DrawnMatrix
    {
        get
        {
            if (SharedMesh is { } mesh && IsBent(mesh)) return ref Unmoved;
            return ref Transform.LocalToWorld;
        }
    }

    internal override void Prepare(Camera camera)
    {
        if (SharedMesh is not { Alive: true } mesh || !IsBent(mesh)) return;
        long sum = mesh.Version + (long)Transform.Version;
        foreach (var bone in Bones) sum += bone?.Version ?? 0;
        if (posedFrom == mesh && posedSum == sum) return;
        if (posedFrom != mesh || posedVersion != mesh.Version) posed.CopyFrom(mesh);
        posedFrom = mesh;
        posedVersion = mesh.Version;
        posedSum = sum;
        Pose(mesh);
    }

    private bool IsBent(Mesh mesh) => Bones.Length > 0 && mesh.BindPoseSpan.Length > 0 && mesh.WeightSpan.Length > 0;

    private void Pose(Mesh mesh)
    {
        var binds = mesh.BindPoseSpan;
        var vertices = mesh.VertexSpan;
        var weights = mesh.WeightSpan;
        if (moves.Length != binds.Length) moves = new Matrix4[binds.Length];
        if (places.Length != vertices.Length) places = new Vector3[vertices.Length];
        for (var i = 0; i < moves.Length; i++)
        {
            var bone = i < Bones.Length && Bones[i] is { Alive: true } living ? living : Transform;
            moves[i] = bone.LocalToWorld * binds[i];
        }
        var mostBones = Quality == SkinQuality.Automatic ? 4 : (int)Quality;
        for (var i = 0; i < places.Length; i++)
        {
            var weight = i < weights.Length ? weights[i] : default;
            places[i] = Moved(vertices[i], weight, mostBones);
        }
        posed.SetVertices(places);
    }

    /// <summary>Returns the vertex's place in the world. A vertex without weights moves with the renderer's object.</summary>
    private Vector3 Moved(Vector3 p, in BoneWeight w, int mostBones)
    {
        var sum = Vector3.Zero;
        var weight = 0f;
        Add(w.bone0, w.weight0);
        if (mostBones > 1) Add(w.bone1, w.weight1);
        if (mostBones > 2) { Add(w.bone2, w.weight2); Add(w.bone3, w.weight3); }
        return weight > 0 ? sum / weight : Transform.TransformPoint(p);

        void Add(int bone, float share)
        {
            if (share <= 0 || (uint)bone >= (uint)moves.Length) return;
            sum += moves[bone].MultiplyPoint3x4(p) * share;
            weight += share;
        }
    }
}
