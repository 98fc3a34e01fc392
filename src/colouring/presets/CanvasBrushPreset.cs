using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Colouring;

/// <summary>One drawing tool: its stamps, how far apart they fall, and its sounds.</summary>
public sealed class CanvasBrushPreset
{
    public string? name;

    /// <summary>The way between two stamps, in brush sizes.</summary>
    public float interval;
    public float scale = 1;

    /// <summary>True chooses each next stamp at random. False takes the stamps in their order.</summary>
    public bool random = true;

    /// <summary>The stamps, in white with an alpha channel. Without textures the stamp is a disc.</summary>
    public List<Texture?>? textures;
    public AudioClip? paintSound, eraseSound;
    private SoundState paintSoundState, eraseSoundState;
    private Dictionary<ContourDrawable, DrawableBrushCollection> collections = [];

    public void Initialize()
    {
        if (textures is not { Count: > 0 }) textures = [null];
        collections = [];
    }

    public DrawableBrushCollection GetBrushCollection(ContourDrawable drawable)
    {
        if (collections.TryGetValue(drawable, out var known)) return known;
        var made = new DrawableBrushCollection(textures!);
        collections.Add(drawable, made);
        return made;
    }

    public void ClearBrushCollection(ContourDrawable drawable)
    {
        if (collections.Remove(drawable, out var collection)) collection.Clear();
    }

    /// <summary>The speed is the length that was painted in this frame, in canvas pixels.</summary>
    public void UpdateSound(bool is_eraser, float speed)
    {
        paintSoundState.Update(paintSound, is_eraser ? 0 : speed);
        eraseSoundState.Update(eraseSound, is_eraser ? speed : 0);
    }

    /// <summary>Lets the loops die away in frames in which nobody has painted with this tool.</summary>
    internal void Quieten()
    {
        // Update would start a loop that has not played yet.
        if (paintSoundState.sound) paintSoundState.Update(paintSound, 0);
        if (eraseSoundState.sound) eraseSoundState.Update(eraseSound, 0);
    }

    internal void StopSounds()
    {
        if (paintSoundState.sound) paintSoundState.sound.Destroy();
        if (eraseSoundState.sound) eraseSoundState.sound.Destroy();
    }

    /// <summary>A brush for each stamp, all of one size and colour.</summary>
    public sealed class DrawableBrushCollection(List<Texture?> textures)
    {
        public CanvasPainterBrush[] brushes { get; } = [.. textures.Select(texture => new CanvasPainterBrush(texture, 0, Color.White))];
        public int current_id { get; set; }

        /// <summary>After the last brush, the ids begin again with the first.</summary>
        public CanvasPainterBrush current_brush => brushes[current_id % brushes.Length];

        public void Update(float size, Color32 color)
        {
            foreach (var brush in brushes) brush.Set(brush.BrushTexture, size, color);
        }

        public void Clear()
        {
            foreach (var brush in brushes) brush.Clear();
        }
    }

    /// <summary>
    /// A looped sound. Its volume follows the fastest stroke of each frame, and never falls faster than PaintSoundDecay allows.
    /// </summary>
    public struct SoundState
    {
        public AudioController.Sound? sound;
        public int frame;
        public float max_speed, old_speed, avg_speed;

        private readonly bool IsPlaying => sound is { stopped: false };

        public void Update(AudioClip? clip, float speed)
        {
            if (!clip || ContourAnalyzisSettings.Instance is not { } settings) return;
            if (!IsPlaying)
            {
                // Another tool may be playing the same clip already.
                sound = Audio.FindSound(clip);
                if (!IsPlaying) sound = Audio.PlaySound(clip, volume: 0, loop: true);
            }
            if (sound == null) return;
            if (frame != Time.FrameCount)
            {
                sound.volume *= settings.PaintSoundDecay;
                BeginFrame();
            }
            max_speed = Math.Max(max_speed, speed);
            avg_speed = (max_speed + old_speed * settings.PaintSoundTau) / (settings.PaintSoundTau + 1);
            sound.volume = Mathf.Clamp01(Math.Max(sound.volume, avg_speed * settings.PaintSoundScale));
        }

        private void BeginFrame()
        {
            var previousSpeed = max_speed;
            var previousAverage = avg_speed;
            // Update averages the new speed with old_speed. The lower value makes the sound fade sooner when a stroke slows down.
            old_speed = Math.Min(previousSpeed, previousAverage);
            max_speed = 0;
            frame = Time.FrameCount;
        }
    }
}
