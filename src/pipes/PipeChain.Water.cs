using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

// How the water looks.
public abstract partial class PipeChain
{
    public float WaveAmpl = 1, WaveFreq = 1;
    public float PipeColorization;
    public Color WaterColorTint = Color.White;
    public float WaterTexScale = 20, WaterTexFPS = 15;

    /// <summary>How many tiles the picture moves per second. So even water with a single frame seems to flow.</summary>
    public Vector2 WaterDrift;

    /// <summary>The folder with the frames of the water's animation. Without frames, the water only has its tint.</summary>
    public string WaterTexPath = "";

    /// <summary>The material of the water in balloons that have no water material of their own.</summary>
    public Material? WaterMaterial;

    private Texture[] frames = [];
    private int frame;
    private double nextFrameAt = -1;

    public Texture? current_tex => frames.Length > 0 ? frames[frame] : null;

    protected string? LoadedPath { get; private set; }

    /// <param name="compress">Has no effect, but old code passes it.</param>
    public static Texture[] LoadFrames(string? path, bool compress = false)
    {
        var loaded = string.IsNullOrEmpty(path) ? [] : Assets.LoadAll<Texture>(path);
        foreach (var texture in loaded) texture.Wrap = TextureWrap.Repeat;
        return loaded;
    }

    public virtual void UpdateWaterFrames()
    {
        var phase = (float)(Time.Now * WaveFreq % 1) * MathF.Tau;
        var drifted = new Vector2((float)(Time.Now * WaterDrift.x % 1), (float)(Time.Now * WaterDrift.y % 1));
        foreach (var pipe in pipes)
        {
            Paint(pipe);
            if (WaterDrift != Vector2.Zero) pipe.ShiftWater(drifted);
            pipe.SetPipeColorization(PipeColorization);
            pipe.SetWave(WaveAmpl, phase);
            var inflationLength = pipe.isBallon ? InflationLengthBallon : InflationLength;
            pipe.SetAbsoluteProgress(PipeProgress, inflationLength);
        }
        if (Time.Now > nextFrameAt && frames.Length > 0)
        {
            frame = (frame + 1) % frames.Length;
            nextFrameAt = Time.Now + 1 / WaterTexFPS;
        }
    }

    protected virtual void Paint(SplinePipe pipe) => pipe.SetWaterParams(current_tex, WaterTexScale, WaterColorTint);

    protected void LoadWater()
    {
        frames = LoadFrames(WaterTexPath);
        frame = 0;
        LoadedPath = WaterTexPath;
    }
}
