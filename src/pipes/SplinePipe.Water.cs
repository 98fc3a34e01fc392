using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

// The look of the water in this pipe: texture, colours, waves and front. The pipe's chain sets them in every frame.
public abstract partial class SplinePipe
{
    private static readonly int WaterTex = Shader.PropertyId("_WaterTex"), WaterPlacement = Shader.PropertyId("_WaterTex_ST");
    private static readonly int Hue = Shader.PropertyId("_H"), Saturation = Shader.PropertyId("_S"), Value = Shader.PropertyId("_V");
    private static readonly int Colorization = Shader.PropertyId("_Colorization");
    private static readonly int WaveAmpl = Shader.PropertyId("_WaveAmpl"), WavePhase = Shader.PropertyId("_WavePhase");
    private static readonly int FillAmount = Shader.PropertyId("_FillAmount"), FillFade = Shader.PropertyId("_FillFade");

    /// <summary>Null until the pipe is built.</summary>
    public Material? ActiveMaterial => activeMaterial;

    /// <summary>0 when the front is at the first path point, and 1 when the front is at the last path point.</summary>
    public float ProgressRelative => activeMaterial ? activeMaterial.GetFloat(FillAmount) : 0;

    public void SetWaterParams(Texture? water_frame, float scale, Color color)
    {
        if (!activeMaterial) return;
        var tiling = scale == 0 ? 1 : 1 / scale;
        activeMaterial.SetTexture(WaterTex, water_frame);
        activeMaterial.SetVector(WaterPlacement, activeMaterial.GetVector(WaterPlacement) with { x = tiling, y = tiling });
        activeMaterial.Color = color;
    }

    public void SetWaterParams(Texture? water_frame, float scale, Color color, float hue, float saturation, float value)
    {
        if (!activeMaterial) return;
        SetWaterParams(water_frame, scale, color);
        activeMaterial.SetFloat(Hue, hue);
        activeMaterial.SetFloat(Saturation, saturation);
        activeMaterial.SetFloat(Value, value);
    }

    public void ShiftWater(Vector2 tiles)
    {
        // A texture moves against its offset.
        if (activeMaterial)
            activeMaterial.SetVector(WaterPlacement, activeMaterial.GetVector(WaterPlacement) with { z = -tiles.x, w = -tiles.y });
    }

    /// <summary>Does nothing on a balloon, whose shader does not know this value.</summary>
    public void SetPipeColorization(float colorization)
    {
        if (activeMaterial && !isBallon) activeMaterial.SetFloat(Colorization, colorization);
    }

    /// <summary>Does nothing on a tube, whose shader draws no waves.</summary>
    public void SetWave(float ampl, float phase)
    {
        if (!activeMaterial || !isBallon) return;
        activeMaterial.SetFloat(WaveAmpl, ampl);
        activeMaterial.SetFloat(WavePhase, phase);
        Choose(activeMaterial, ampl > 0, "WAVE_ON", "WAVE_OFF");
    }

    public void SetAbsoluteProgress(float progress, float InflationLength)
    {
        if (!activeMaterial) return;
        var span = ProgressMax - ProgressMin;
        var relative = (progress - ProgressMin) / (span > float.Epsilon ? span : 1);
        // The fade is a share of final_distance, which is nearly the same as span, for old scenes.
        var fade = final_distance > 0 ? InflationLength / final_distance : 0;
        activeMaterial.SetFloat(FillAmount, relative);
        activeMaterial.SetFloat(FillFade, fade);
        // Behind its front the water fades in. So the pipe is full only when the front is as far beyond the end as the fade is long.
        var isPartlyFilled = relative > 0 && relative < 1 + fade;
        Choose(activeMaterial, isPartlyFilled, "PARTIALLY_FILLED", "NOT_PARTIALLY_FILLED");
    }

    private static void Choose(Material material, bool first, string keyword, string otherwise)
    {
        material.SetKeyword(keyword, first);
        material.SetKeyword(otherwise, !first);
    }
}
