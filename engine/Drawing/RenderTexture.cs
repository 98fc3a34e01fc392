namespace Kelvo.Engine;

/// <summary>A texture that cameras and <see cref="Graphics"/> draw into. Reads give colours with straight alpha.</summary>
public class RenderTexture : Texture
{
    private const int MostFramesInPool = 120;
    private static readonly List<(RenderTexture texture, int frame)> Pool = [];

    static RenderTexture() => Statics.OnReset(() => { Pool.Clear(); Active = null; });

    public RenderTexture(int width, int height, int depthBits = 0, string name = "") : base(width, height, name) => DepthBits = depthBits;

    public int DepthBits { get; }

    /// <summary>The samples of each pixel; more than one smooths the edges of meshes.</summary>
    internal int Samples { get; init; }
    public override bool Readable => false;

    /// <summary>The target of immediate drawing, from which reads come too; null means the frame itself.</summary>
    public static RenderTexture? Active { get; set; }

    /// <summary>Gives the GPU's memory back; until something is drawn into it again it draws as empty.</summary>
    public new void Release()
    {
        if (Active == this) Active = null;
        base.Release();
    }

    /// <summary>The texture comes from a pool and its content is undefined. Give it back with <see cref="ReleaseTemporary"/>.</summary>
    public static RenderTexture GetTemporary(int width, int height, int depthBits = 0)
    {
        for (var i = Pool.Count - 1; i >= 0; i--)
        {
            var t = Pool[i].texture;
            if (t.Width != width || t.Height != height || t.DepthBits != depthBits || !t.Alive) continue;
            Pool.RemoveAt(i);
            t.Filter = TextureFilter.Bilinear;
            t.Wrap = TextureWrap.Clamp;
            return t;
        }
        return new(width, height, depthBits, "temporary");
    }

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (!texture) return;
        if (Active == texture) Active = null;
        foreach (var (pooled, _) in Pool)
            if (pooled == texture) return;
        Pool.Add((texture, Time.FrameCount));
    }

    /// <summary>The pixels, which are transparent with drawing off.</summary>
    public Color32[] Read() => Graphics.Read(this, 0, 0, Width, Height);

    public override void Resize(int width, int height)
    {
        if (width == Width && height == Height) return;
        base.Release();
        SetSize(width, height);
    }

    /// <summary>Frees what nobody has taken for a while.</summary>
    internal static void TidyPool()
    {
        for (var i = Pool.Count - 1; i >= 0; i--)
        {
            if (Time.FrameCount - Pool[i].frame < MostFramesInPool) continue;
            DestroyNow(Pool[i].texture);
            Pool.RemoveAt(i);
        }
    }
}
