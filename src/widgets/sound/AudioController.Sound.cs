using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public sealed partial class AudioController
{
    /// <summary>
    /// One playing clip. Keep it and test it with <c>if (sound)</c>: it turns false when the clip is over or the sound destroyed.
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

        /// <summary>It is null once the sound is destroyed.</summary>
        public AudioSource? source { get; private set; }

        /// <summary>Outlives scenes and <see cref="StopAll"/>.</summary>
        public bool dontDestroy { get; set; }

        /// <summary>The seconds in which the sound dies away when its scene goes; a negative value lets it play on.</summary>
        public float unloadFade { get; set; }

        /// <summary>Its end takes the source's whole object with it.</summary>
        public bool owns_obj { get; set; }

        /// <summary>The volume goes from 0 to 1 and is heard at once.</summary>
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

        /// <summary>The seconds into the clip.</summary>
        public float time
        {
            get => source ? source.Seconds : 0;
            set
            {
                if (source) source.Seconds = value;
            }
        }

        /// <summary>A sound is stopped when it is over or destroyed; a paused one is not.</summary>
        public bool stopped => !clip || !source!.Playing && source.Sample == 0;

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
                // A sound that pauses at its first sample would count as over.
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

        /// <summary>Moves the fade on and applies the volumes.</summary>
        public void Update()
        {
            if (!source) return;
            if (fade.Update(ref ownVolume))
            {
                Destroy();
                return;
            }
            source.Volume = ownVolume * group.volume;
            source.Mute = !group.enabled;
        }
    }
}
