namespace Kelvo.Engine;

/// <summary>Clips and animators, then timelines, then tweens.</summary>
internal static class AnimationStep
{
    public static void Run(float seconds) { }
}
