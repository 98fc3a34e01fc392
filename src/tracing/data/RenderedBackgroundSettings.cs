using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>How the guide of a letter looks and sounds.</summary>
public sealed class RenderedBackgroundSettings
{
    public float backgroundOutlineSizeMultiplier = 1.1f;
    public Color backgroundOutsideColor = new(0, 0.56f, 0.35f);

    /// <summary>The letter width for which the sizes of the dots are given.</summary>
    public float backgroundExampleForDotsWidth = 200;

    public float dotsWidth = 100, dotsLength = 50, dotsSpacesLength = 50;
    public Color dotsColorStart = new(0, 1, 0), dotsColorEnd = Color.White;

    /// <summary>The x axis of the texture runs along the stroke.</summary>
    public Texture? dotsTexture;

    public SceneObject? startCurveGO, endCurveGO, handGO, penGO;

    /// <summary>Sounds that play in a loop. The sounds and volumes of the first letter are used for the whole run of the game.</summary>
    public AudioClip? drawSound, eraseSound, badSound;

    public float audioEraceVolume = 1, audioDrawVolume = 1, audioErrorVolume = 1;
}

public sealed class ScriptableRenderedBackgroundSettings : DataAsset
{
    public RenderedBackgroundSettings renderSettings = new();
}
