using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

internal static class AnimationExtensions
{
    /// <summary>Stops the other clips and plays this clip. With a negative speed the clip plays backwards from its end.</summary>
    public static void Play(this Animation animation, AnimationState state, float speed)
    {
        state.Speed = speed;
        if (speed < 0) state.Time = state.Length;
        animation.Play(state.Name);
    }
}
