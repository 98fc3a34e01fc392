/*
 * Checks playback, mixing, the sound device and the decoding of clips. Most tests play a constant
 * tone on one shared source; they either step the host, at 60 frames a second, and read the
 * source's position, or pull a block from the mixer and read its level. Device tests set the SDL
 * driver first and undo it in a finally block, since hint and device outlive the test. Decoding
 * tests poll the clip instead of stepping.
 */
using System.Buffers.Binary;
using System.Text;
using SDL;

namespace Kelvo.Engine.Tests;

public sealed class AudioTests : HeadlessTest
{
    private readonly AudioSource source;

    public AudioTests() => source = new SceneObject("Radio").AddComponent<AudioSource>();

    /// <summary>
    /// A constant level makes loudness readable from any single sample, and the length is exact:
    /// 0.5 seconds give 24000 samples.
    /// </summary>
    private static AudioClip Tone(float seconds, float level = 0.5f)
    {
        var samples = new float[(int)(seconds * 48000)];
        Array.Fill(samples, level);
        return new("tone", samples, 1, 48000);
    }

    [Fact]
    public void Sounds_last_as_long_as_their_clip()
    {
        source.Clip = Tone(0.5f);
        source.Play();
        Assert.True(source.Playing);
        // Half a second is 30 frames, so the clip still plays after 29 and has ended after 31.
        Host.Step(29);
        Assert.True(source.Playing);
        Assert.Equal(29 / 60f, source.Seconds, 3);
        Host.Step(2);
        Assert.Equal((false, 0), (source.Playing, source.Sample));
        source.Pitch = -2;
        source.Play();
        // Pitch -2 plays at twice the speed, so the 30 frames shrink to about 15.
        Assert.InRange(Host.StepUntil(() => !source.Playing), 14, 16);
    }

    [Fact]
    public void Play_goes_on_after_a_pause_and_starts_again_when_playing()
    {
        source.Clip = Tone(1);
        source.Seconds = 0.5f;
        source.Play();
        Host.Step(6);
        source.Pause();
        Host.Step(6);
        source.Play();
        // It began at 0.5 and ran 6 frames, which is 0.1 seconds; the 6 paused frames add nothing.
        Assert.Equal(0.6f, source.Seconds, 3);
        source.Play();
        Assert.Equal(0, source.Sample);
        source.Loop = true;
        Host.Step(90);
        Assert.True(source.Playing);
        // From 0, 90 frames are 1.5 seconds, which wraps once around the clip of one second.
        Assert.Equal(0.5f, source.Seconds, 3);
    }

    [Fact]
    public void Enabling_plays_and_disabling_stops()
    {
        source.Clip = Tone(1);
        source.SceneObject.SetActive(false);
        source.SceneObject.SetActive(true);
        Assert.True(source.Playing);
        source.Enabled = false;
        Assert.False(source.Playing);
        source.PlayOnEnable = false;
        source.Enabled = true;
        Assert.False(source.Playing);
    }

    [Fact]
    public void A_loudspeaker_that_is_plugged_in_while_the_window_is_minimised_waits()
    {
        // The driver has to be chosen before the device is opened.
        SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "dummy");
        source.Clip = Tone(10);
        source.Play();
        try
        {
            SoundDevice.SetSilent(true);
            SoundDevice.Open();
            Assert.True(SoundMix.HasDevice);
            // The host is not stepped here, so only the device could move the sample, and while
            // silent it must not.
            Thread.Sleep(200);
            Assert.Equal(0, source.Sample);

            SoundDevice.SetSilent(false);
            Assert.True(SpinWait.SpinUntil(() => source.Sample > 0, Patience));
        }
        finally
        {
            SoundDevice.SetSilent(false);
            SoundDevice.Close();
            SDL3.SDL_ResetHint("SDL_AUDIO_DRIVER");
        }
    }

    /// <summary>The driver "none" does not exist, as on a computer without a loudspeaker.</summary>
    [Theory]
    [InlineData("dummy")]
    [InlineData("none")]
    public void The_first_sound_of_the_game_keeps_its_beginning_until_the_loudspeaker_is_open(string driver)
    {
        SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", driver);
        source.Clip = Tone(10);
        try
        {
            // Expecting the device before the sound plays is what holds the sample at 0 through
            // the next five frames.
            SoundDevice.Expect();
            source.Play();
            Host.Step(5);
            Assert.Equal(0, source.Sample);

            SoundDevice.Open();
            Assert.True(SpinWait.SpinUntil(HasGoneOn, Patience));
        }
        finally
        {
            SoundDevice.Close();
            SDL3.SDL_ResetHint("SDL_AUDIO_DRIVER");
        }

        // Steps a frame at each poll, because with the driver "none" no device opens that could
        // move the sound on.
        bool HasGoneOn()
        {
            Host.Step();
            return source.Sample > 0;
        }
    }

    [Fact]
    public void Groups_and_volumes_multiply()
    {
        var mixer = Assets.Load<Mixer>("AudioMixers/VornAudioMixer")!;
        Assert.Equal(["Master/sounds/music"], mixer.FindGroups("sounds/music").Select(g => g.Path));
        source.Clip = Tone(1);
        source.Volume = 0.5f;
        source.Group = mixer.Group("sfx");
        source.Play();
        // Tone level 0.5 times source volume 0.5.
        Assert.Equal(0.25f, Loudness(), 3);
        Assert.True(mixer.SetFloat("SoundVolume", -20));
        Loudness(); // Within one block the level glides to its new value.
        // -20 decibels are a factor of 0.1, which takes 0.25 to 0.025.
        Assert.Equal(0.025f, Loudness(), 3);
        mixer.SetFloat("sfxVolume", -80);
        Loudness();
        // -80 decibels must be exact silence; the plain factor of 0.0001 would still leave
        // 0.0000025.
        Assert.Equal(0, Loudness());
        Assert.True(mixer.ClearFloat("SoundVolume") && mixer.GetFloat("SoundVolume", out var level) && level == 0);
        Assert.False(mixer.SetFloat("Nothing", 0));
    }

    [Fact]
    public void A_clip_that_begins_several_times_at_once_is_no_louder()
    {
        var clip = Tone(1, level: 0.2f);
        AudioSource Play(float volume)
        {
            var played = source.SceneObject.AddComponent<AudioSource>();
            played.Clip = clip;
            played.Volume = volume;
            played.Play();
            return played;
        }
        // A source at volume 0 that begins first must not become the one that is heard in place of
        // the others.
        Play(volume: 0);
        var first = Play(volume: 1);
        for (var i = 0; i < 8; i++) Play(volume: 1);
        Assert.Equal(0.2f, Loudness(), 3);
        // When one of them is stopped, the others are still heard.
        first.Stop();
        Loudness(); // Within one block the next one takes its place.
        Assert.Equal(0.2f, Loudness(), 3);
        // A tenth of a second later a new start no longer counts as simultaneous, so it adds its
        // own 0.2.
        Host.Step(6);
        Play(volume: 1);
        Assert.Equal(0.4f, Loudness(), 3);
    }

    [Fact]
    public void Files_decode_to_the_length_that_they_tell()
    {
        var clip = Assets.Load<AudioClip>("Sounds/POP")!;
        source.Clip = clip;
        // The sample count is known before decoding ends; waiting for the last sample shows that
        // the file really reaches that length.
        Assert.True(SpinWait.SpinUntil(() => clip.Has(clip.SampleCount - 1), 5000));
        Assert.Contains(Enumerable.Range(0, clip.SampleCount), i => Math.Abs(clip.At(i).left) > 0.1f);
        Assert.Throws<InvalidDataException>(() => new AudioClip("none", "RIFF"u8.ToArray()));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Files_name_groups_by_their_mixer()
    {
        Author("resources/Mix.mixer.yaml", "Master: { level: -6, music: { set: MusicVolume } }");
        Author("resources/Radio.yaml", "with: { AudioSource: { group: Mix/music, volume: 0.5 } }");
        var radio = Assets.Load<SceneObject>("Radio")!.GetComponent<AudioSource>()!;
        Assert.Equal("Master/music", radio.Group?.Path);
        // -6 decibels are a factor of about 0.5, and the source's volume halves that again.
        Assert.Equal(0.25f, radio.Gain, 2);
    }

    /// <summary>
    /// Pulls one block of 128 stereo frames and returns its last value, by which time a change of
    /// level has finished gliding. Each call also moves the playing sounds on.
    /// </summary>
    private static float Loudness()
    {
        var stereo = new float[256];
        SoundMix.Fill(stereo, 48000);
        return stereo[^1];
    }

    /// <summary>
    /// 79920 decibels overflow a float to infinity. NaN fails the range check too, because it
    /// compares as less than 0.
    /// </summary>
    [Theory]
    [InlineData(1, 79920)]
    [InlineData(1, float.NaN)]
    [InlineData(float.NaN, 0)]
    public void No_level_sends_the_device_what_is_no_sound(float volume, float decibels)
    {
        source.Clip = Tone(1);
        source.Volume = volume;
        source.Group = new(new Mixer(), "all", null) { Decibels = decibels };
        source.Play();
        var samples = new float[64];
        SoundMix.Fill(samples, 48000);
        Assert.All(samples, sample => Assert.InRange(sample, 0, 5));
    }

    [Fact]
    public void Decoding_a_sound_that_lacks_a_piece_comes_to_an_end()
    {
        var sound = GameSound("TICK");
        const int inSecondPage = 98;
        // Cuts out 1 to 199 bytes from the same place, so that the gap ends at many different
        // points of the data.
        for (var missing = 1; missing < 200; missing++)
        {
            var clip = new AudioClip("cut", [.. sound[..inSecondPage], .. sound[(inSecondPage + missing)..]]);
            clip.Prepare();
            Assert.True(SpinWait.SpinUntil(() => clip.IsDecoded, Patience), $"without {missing} bytes it does not end");
        }
    }

    [Theory]
    [InlineData("\u0003vorbis", 7, 0x10000000)]
    [InlineData("\u0005vorbis", 13, 0x00FFFFFF)]
    [InlineData("OggS", 6, 9000)]
    public void A_sound_with_damaged_numbers_takes_little_memory_and_comes_to_an_end(string part, int offset, int number)
    {
        var sound = GameSound("TICK");
        // The last occurrence is taken, so for "OggS" the number lands in the header of the last
        // such page.
        var at = sound.AsSpan().LastIndexOf(Encoding.Latin1.GetBytes(part)) + offset;
        BinaryPrimitives.WriteInt32LittleEndian(sound.AsSpan(at), number);
        Seal(sound);
        var clip = new AudioClip("damaged", sound);
        // This counts allocations of all threads, so the decoder's are included wherever it runs.
        // The limit is 50 MiB.
        var before = GC.GetTotalAllocatedBytes();
        clip.Prepare();
        Assert.True(SpinWait.SpinUntil(() => clip.IsDecoded, Patience));
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 50 << 20);
    }

    /// <summary>Writes the check sum of each page anew, without which the decoder skips the page.</summary>
    private static void Seal(Span<byte> ogg)
    {
        while (ogg.Length > 0)
        {
            // An Ogg page has a header of 27 bytes, whose last byte counts the entries of the
            // length table after it. The page's size is header, table and the sum of the entries:
            // two entries of 255 and 10 give 27 + 2 + 265 = 294.
            var count = ogg[26];
            var size = 27 + count;
            foreach (var length in ogg.Slice(27, count)) size += length;
            var page = ogg[..size];
            // The sum is defined over the page with its own field at zero, so the old value has to
            // go first.
            page[22..26].Clear();
            var sum = 0u;
            foreach (var value in page)
            {
                sum ^= (uint)value << 24;
                // Shifts the highest bit out first; when that bit was 1, the product is the
                // polynomial, otherwise it is 0.
                for (var bit = 0; bit < 8; bit++) sum = sum << 1 ^ (sum >> 31) * 0x04C11DB7;
            }
            BinaryPrimitives.WriteUInt32LittleEndian(page[22..], sum);
            ogg = ogg[size..];
        }
    }
}
