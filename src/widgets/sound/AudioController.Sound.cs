using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public sealed partial class AudioController
{
    /// <summary>
    /// One playing clip. Callers can keep the sound, and ask with <c>if (sound)</c> whether it still lives. The answer is false once the
    /// clip has ended or the sound was destroyed.
    /// </summary>
    public sealed class Sound
    {
        private float ownVolume = 1;
        private FadeInfo fade;

        internal Sound(Group group, AudioSource source)
        {
            this.group = group;
            this.source = source;
        }

        public Group group { get; }

        /// <summary>Null once the sound was destroyed.</summary>
        public AudioSource? source { get; private set; }

        /// <summary>If true, the sound plays on when its scene is unloaded, and also when <see cref="StopAll"/> is called.</summary>
        public bool dontDestroy { get; set; }

        /// <summary>
        /// When its scene is unloaded, the sound fades out within this many seconds. If the value is negative or <see cref="dontDestroy"/>
        /// is true, the sound plays on.
        /// </summary>
        public float unloadFade { get; set; }

        /// <summary>
        /// If true, the object of the source is destroyed together with the sound. If false, only the source is destroyed.
        /// </summary>
        public bool owns_obj { get; set; }

        /// <summary>The volume from 0 to 1. A change is heard at once, but a running fade overwrites it.</summary>
        public float volume
        {
            get => ownVolume;
            set
            {
                ownVolume = value;
                Update();
            }
        }

        public AudioClip? clip => source ? source.Clip : null;
        public string? name => clip?.Name;
        public float length => clip?.Length ?? 0;
        public bool isPlaying => source && source.Playing;

        public bool loop
        {
            get => source && source.Loop;
            set
            {
                if (source) source.Loop = value;
            }
        }

        public float pitch
        {
            get => source ? source.Pitch : 0;
            set
            {
                if (source) source.Pitch = value;
            }
        }

        /// <summary>The present place in the clip, in seconds from its start.</summary>
        public float time
        {
            get => source ? source.Seconds : 0;
            set
            {
                if (source) source.Seconds = value;
            }
        }

        /// <summary>
        /// True when the clip has ended or the sound was destroyed, but not while the sound is paused. A source that has ended is back at
        /// sample 0, and a paused source is not.
        /// </summary>
        public bool stopped
        {
            get
            {
                if (!clip) return true;
                return !source!.Playing && source.Sample == 0;
            }
        }

        /// <summary>True whenever the sound does not play, so also after its end. A sound that has ended cannot be resumed.</summary>
        public bool paused
        {
            get => !isPlaying;
            set
            {
                if (stopped || value == paused) return;
                if (!value)
                {
                    source!.Play();
                    return;
                }
                source!.Pause();
                // A sound that is paused at sample 0 would count as stopped.
                if (source.Sample == 0) source.Sample = 1;
            }
        }

        public static implicit operator bool([NotNullWhen(true)] Sound? sound) => sound is { stopped: false };

        public void Fade(float duration, float volume) => fade.Init(ownVolume, volume, duration);

        public void Destroy()
        {
            if (source) EngineObject.Destroy(owns_obj ? source.SceneObject : source);
            source = null;
        }

        public void Update()
        {
            if (!source) return;
            var mustEnd = fade.Update(ref ownVolume);
            if (mustEnd)
            {
                Destroy();
                return;
            }
            source.Volume = ownVolume * group.volume;
            source.Mute = !group.enabled;
        }
    }
}
