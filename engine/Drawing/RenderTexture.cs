namespace Kelvo.Engine;

/// <summary>A texture that cameras and <see cref="Graphics"/> draw into.</summary>
public class RenderTexture : Texture
{
    private const int MostFramesInPool = 120;
    private static readonly List<(RenderTexture texture, int frame)> Pool = [];

    static RenderTexture() => Statics.OnReset(() => { Pool.Clear(); Active = null; });

    public RenderTexture(int width, int height, int depthBits = 0, string name = "") : base(width, height, name) => DepthBits = depthBits;

    public int DepthBits { get; }

    /// <summary>The number of samples for each pixel, which make the edges of meshes smooth. Without multisampling it is 0.</summary>
    internal int Samples { get; init; }
    public override bool Readable => false;

    /// <summary>The texture that <see cref="Graphics"/> draws into and reads from. Null or a destroyed texture means the frame.</summary>
    public static RenderTexture? Active { get; set; }

    /// <summary>Frees the GPU's memory. Until something is drawn into the texture again, the texture is transparent.</summary>
    public new void Release()
    {
        if (Active == this) Active = null;
        base.Release();
    }

    /// <summary>
    /// Takes a texture from the pool, which may still hold an old picture. Give it back with <see cref="ReleaseTemporary"/>.
    /// </summary>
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
        // Code may give the same texture back twice. The pool must not hand it out to two callers then.
        foreach (var (pooled, _) in Pool)
            if (pooled == texture) return;
        Pool.Add((texture, Time.FrameCount));
    }

    /// <summary>Returns the pixels. Without an OpenGL context they are transparent.</summary>
    public Color32[] Read() => Graphics.Read(this, 0, 0, Width, Height);

    public override void Resize(int width, int height)
    {
        if (width == Width && height == Height) return;
        // Unlike Release, base.Release leaves an active texture active.
        base.Release();
        SetSize(width, height);
    }

    /// <summary>Destroys textures that have been in the pool for a long time.</summary>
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
