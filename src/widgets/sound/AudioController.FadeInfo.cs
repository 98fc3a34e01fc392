using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public sealed partial class AudioController
{
    /// <summary>Changes the volume of its owner, a sound or a group, evenly from one value to another.</summary>
    public struct FadeInfo
    {
        public bool active;

        /// <summary>If true, the owner is to be destroyed at the end of the fade.</summary>
        public bool self_destruct;

        public double time_start;

        /// <summary>The seconds of the fade. If <see cref="Init"/> gets a negative duration, it loses its sign, for old code.</summary>
        public float duration;
        public float volume_start, volume_end;

        /// <summary>
        /// If <paramref name="volume_end"/> is negative, the fade goes to silence, and then the owner is destroyed. If
        /// <paramref name="duration"/> is negative, a running fade stops, and the volume stays as it is.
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

        /// <summary>The result is true when the owner must be destroyed.</summary>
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
