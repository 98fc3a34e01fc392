using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public sealed partial class AudioController
{
    /// <summary>Sounds with a common volume, switch and mixer group.</summary>
    public sealed class Group
    {
        private readonly List<Sound> ownSounds = [];
        private float ownVolume = 1;
        private bool switchedOn = true;
        private FadeInfo fade;

        internal Group(string name)
        {
            this.name = name;
            mixer_group = VornAudioMixer.GetGroup(name);
        }

        public string name { get; set; }

        /// <summary>It counts for sounds that are started from now on; without one they go straight to the loudspeaker.</summary>
        public MixerGroup? mixer_group { get; set; }

        /// <summary>Multiplies that of every sound, at once.</summary>
        public float volume
        {
            get => ownVolume;
            set
            {
                ownVolume = value;
                Update();
            }
        }

        /// <summary>The sounds run on silently while this is off.</summary>
        public bool enabled
        {
            get => switchedOn;
            set
            {
                switchedOn = value;
                Update();
            }
        }

        public int SoundsCount => ownSounds.Count;

        /// <summary>Whether any of its sounds runs; a paused one does not.</summary>
        public bool isPlaying => ownSounds.Exists(static sound => sound.isPlaying);

        /// <summary>Live ones, oldest first.</summary>
        public IEnumerable<Sound> sounds
        {
            get
            {
                for (var i = 0; i < ownSounds.Count; i++)
                    if (ownSounds[i] is { stopped: false } sound) yield return sound;
            }
        }

        public Sound? Play(AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
            Play(clip, gameObj: null, 0, speed, loop, dontDestroy);

        public Sound? Play(SceneObject? gameObj, AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
            Play(clip, gameObj, gameObj ? 1 : 0, speed, loop, dontDestroy);

        /// <summary>The result is null without a clip. The speed is the pitch too; a negative one plays from the end backwards.</summary>
        public Sound? Play(AudioClip? clip, SceneObject? gameObj, float spatial, float speed = 1, bool loop = false,
            bool dontDestroy = false)
        {
            // Only the controller moves fades on and clears up, wherever the source sits.
            if (!clip || Instance is not { } controller) return null;
            var own = AudioMixerGroupSettings.instance.GetAudioMixerGroupName(clip);
            var player = gameObj ? gameObj : controller.SceneObject;
            var source = player.AddComponent<AudioSource>(s => s.PlayOnEnable = false);
            source.Group = own == null ? mixer_group : VornAudioMixer.GetGroup(own);
            source.SpatialBlend = spatial;
            source.Clip = clip;
            source.Loop = loop;
            source.Pitch = speed;
            source.Play();
            var sound = new Sound(this, source) { dontDestroy = dontDestroy };
            ownSounds.Add(sound);
            sound.Update();
            return sound;
        }

        public void StopAll(bool forse = false)
        {
            for (var i = ownSounds.Count - 1; i >= 0; i--)
                if (forse || !ownSounds[i].dontDestroy) Remove(i);
        }

        /// <summary>Every sound from its own volume.</summary>
        public void FadeAll(float duration, float volume)
        {
            foreach (var sound in ownSounds) sound.Fade(duration, volume);
        }

        /// <summary>The group's own volume.</summary>
        public void Fade(float duration, float volume) => fade.Init(ownVolume, volume, duration);

        public bool Plays(string clip_name)
        {
            foreach (var sound in ownSounds)
                if (sound.isPlaying && sound.name == clip_name) return true;
            return false;
        }

        public IEnumerable<Sound> Find(AudioClip clip) => sounds.Where(sound => sound.clip == clip);

        public IEnumerable<Sound> Find(string clip_name) => sounds.Where(sound => sound.name == clip_name);

        /// <summary>The controller calls this once a frame, and whenever the group changes.</summary>
        public void Update()
        {
            // A group outlives its fades, whatever volume they end with.
            fade.Update(ref ownVolume);
            for (var i = ownSounds.Count - 1; i >= 0; i--)
            {
                ownSounds[i].Update();
                if (ownSounds[i].stopped) Remove(i);
            }
        }

        private void Remove(int index)
        {
            ownSounds[index].Destroy();
            ownSounds.RemoveAt(index);
        }
    }
}
