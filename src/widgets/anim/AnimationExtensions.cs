using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

internal static class AnimationExtensions
{
    /// <summary>Stops the other clips; a negative speed starts at the end.</summary>
    public static void Play(this Animation animation, AnimationState state, float speed)
    {
        state.Speed = speed;
        if (speed < 0) state.Time = state.Length;
        animation.Play(state.Name);
    }
}
