using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public sealed partial class AudioController
{
    /// <summary>A straight way from one volume to another, in game time.</summary>
    public struct FadeInfo
    {
        public bool active;

        /// <summary>The owner goes when the fade ends.</summary>
        public bool self_destruct;

        public double time_start;
        public float duration;
        public float volume_start, volume_end;

        /// <summary>
        /// A negative end volume fades to silence and then destroys the owner; a negative duration ends a running fade where it is.
        /// </summary>
        public void Init(float volume_start, float volume_end, float duration)
        {
            self_destruct = volume_end < 0;
            active = duration >= 0;
            time_start = Time.Now;
            this.duration = Math.Abs(duration);
            this.volume_start = Mathf.Clamp01(volume_start);
            this.volume_end = Mathf.Clamp01(volume_end);
        }

        /// <summary>The result is true when the owner must go.</summary>
        public bool Update(ref float volume)
        {
            if (!active) return false;
            var t = Mathf.Progress(Time.Now - time_start, duration);
            volume = volume_start + (volume_end - volume_start) * t;
            if (t < 1) return false;
            active = false;
            return self_destruct;
        }
    }
}
