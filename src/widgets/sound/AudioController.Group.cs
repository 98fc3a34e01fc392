using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

public sealed partial class AudioController
{
    /// <summary>A group of sounds, whose volume can be changed together, and which can be muted together.</summary>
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

        /// <summary>The group of the mixer in which new sounds play. A change does not move the sounds that have already started.</summary>
        public MixerGroup? mixer_group { get; set; }

        /// <summary>
        /// The volume of every sound is multiplied by this volume. A change is heard at once, but a running fade overwrites it.
        /// </summary>
        public float volume
        {
            get => ownVolume;
            set
            {
                ownVolume = value;
                Update();
            }
        }

        /// <summary>While this is false, the sounds are muted, but they run on.</summary>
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

        /// <summary>True if at least one sound of the group plays. Paused sounds do not count.</summary>
        public bool isPlaying => ownSounds.Exists(static sound => sound.isPlaying);

        /// <summary>The sounds that have not ended yet. The oldest sound comes first.</summary>
        public IEnumerable<Sound> sounds
        {
            get
            {
                // The caller may start and end sounds during its loop, so the list is read by index.
                for (var i = 0; i < ownSounds.Count; i++)
                    if (ownSounds[i] is { stopped: false } sound) yield return sound;
            }
        }

        public Sound? Play(AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
            Play(clip, gameObj: null, spatial: 0, speed, loop, dontDestroy);

        public Sound? Play(SceneObject? gameObj, AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
            Play(clip, gameObj, spatial: gameObj ? 1 : 0, speed, loop, dontDestroy);

        /// <summary>
        /// If there is no clip, the result is null. A higher <paramref name="speed"/> also raises the pitch. With a negative speed, the
        /// clip plays backwards from its end. The value of <paramref name="spatial"/> has no effect, because all sound is 2D.
        /// </summary>
        public Sound? Play(AudioClip? clip, SceneObject? gameObj, float spatial, float speed = 1, bool loop = false,
            bool dontDestroy = false)
        {
            // Without the controller nothing would update the sound, or remove it at its end.
            if (!clip || Instance is not { } controller) return null;
            var groupOfClip = AudioMixerGroupSettings.instance.GetAudioMixerGroupName(clip);
            var player = gameObj ? gameObj : controller.SceneObject;
            var source = player.AddComponent<AudioSource>(s => s.PlayOnEnable = false);
            source.Group = groupOfClip == null ? mixer_group : VornAudioMixer.GetGroup(groupOfClip);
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

        /// <summary>Fades each sound from the present volume of that sound. The volume of the group stays.</summary>
        public void FadeAll(float duration, float volume)
        {
            foreach (var sound in ownSounds) sound.Fade(duration, volume);
        }

        /// <summary>Fades the volume of the group.</summary>
        public void Fade(float duration, float volume) => fade.Init(ownVolume, volume, duration);

        public bool Plays(string clip_name)
        {
            foreach (var sound in ownSounds)
                if (sound.isPlaying && sound.name == clip_name) return true;
            return false;
        }

        public IEnumerable<Sound> Find(AudioClip clip) => sounds.Where(sound => sound.clip == clip);

        public IEnumerable<Sound> Find(string clip_name) => sounds.Where(sound => sound.name == clip_name);

        /// <summary>Runs in every frame, and also when the volume of the group changes or the group is muted.</summary>
        public void Update()
        {
            // The result tells whether the fade must destroy its owner. A group is never destroyed.
            _ = fade.Update(ref ownVolume);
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
