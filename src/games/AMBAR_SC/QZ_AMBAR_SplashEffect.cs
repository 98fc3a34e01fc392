using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// When this script is enabled, its object grows a little and then shrinks to nothing. After that, the descendant "PS_Splash" is active for
/// a second, and is then destroyed together with "PS_Tail", the object's trail. The object's graph must first move "PS_Splash" to another
/// parent, because everything below the object has shrunk too.
/// </summary>
[AlsoNamed("VanishingSplash")]
public sealed class QZ_AMBAR_SplashEffect : Script
{
    private const float GrowShare = 0.1f, Swell = 1.15f, SplashSeconds = 1;

    /// <summary>The seconds for growing and shrinking together.</summary>
    public float unscaleTime = 0.5f;
    public float timeForBig, timeForSmall, startScale, bigScale, currentScale, timer, timerForBig, timerForSmall;

    private SceneObject? splash;

    protected override void OnStart()
    {
        timeForBig = GrowShare * unscaleTime;
        timeForSmall = (1 - GrowShare) * unscaleTime;
        startScale = Transform.LocalScale.x;
        bigScale = Swell * Transform.LocalScale.x;
        splash = SceneObject.FindChild("PS_Splash");
    }

    protected override void OnUpdate()
    {
        if (Blend(startScale, bigScale, ref timerForBig, timeForBig)) return;
        if (Blend(bigScale, 0, ref timerForSmall, timeForSmall)) return;
        Resize(0);
        if (splash) splash.SetActive(true);
        if (timer >= SplashSeconds)
        {
            Destroy(splash);
            Destroy(this);
            Destroy(SceneObject.FindChild("PS_Tail"));
        }
        timer += Time.Delta;
    }

    /// <summary>Returns false once the change of size is over.</summary>
    private bool Blend(float from, float to, ref float passed, float seconds)
    {
        if (seconds <= 0) return false;
        var share = passed / seconds;
        // A share is compared with a time here, so the last sixtieth of the change is left out, for old scenes.
        if (1 - share <= Time.Delta) return false;
        Resize(float.Lerp(from, to, share));
        passed += Time.Delta;
        return true;
    }

    private void Resize(float scale)
    {
        currentScale = scale;
        var size = Transform.LocalScale;
        // The x scale of a mirrored object is negative. Its y scale must not follow, or the object would turn upside down.
        Transform.LocalScale = size with { x = scale, y = MathF.CopySign(scale, size.y) };
    }
}
