/*
 * Plays a two-frame GIF of one second in a headless host and checks what VideoPlayer shows and
 * tells. The constructor hooks the player's events to one list, so a test can compare which came
 * and in what order. Host.Step moves the game on, while WaitUntil stands wherever a result need
 * not be there at once.
 */
namespace Kelvo.Engine.Tests;

public sealed class VideoTests : HeadlessTest
{
    private readonly List<string> told = [];
    private readonly VideoPlayer player;

    public VideoTests()
    {
        player = new SceneObject("Screen").AddComponent<VideoPlayer>();
        player.Ready += _ => told.Add("ready");
        player.Begun += _ => told.Add("started");
        player.Sought += _ => told.Add("sought");
        player.Ended += _ => told.Add("ended");
        player.Failed += (_, why) => told.Add(why);
    }

    /// <summary>One pixel: red for half a second, then blue for half a second.</summary>
    internal static byte[] RedThenBlue()
    {
        byte[] file = [.. "GIF89a"u8, 1, 0, 1, 0, 0x80, 0, 0, 255, 0, 0, 0, 0, 255];
        // The two frames differ only in the byte called code.
        foreach (var code in (byte[])[0x44, 0x4C])
            file = [.. file, 0x21, 0xF9, 4, 0, 50, 0, 0, 0, 0x2C, 0, 0, 0, 0, 1, 0, 1, 0, 0, 2, 2, code, 1, 0];
        return [.. file, 0x3B];
    }

    [Fact]
    public void Shows_each_frame_for_its_time_and_tells_its_end()
    {
        player.Clip = AnimatedPicture.Read(RedThenBlue(), "a.gif");
        Assert.Equal(1, player.Length);
        player.Play();
        WaitUntil(() => player.Playing);
        Assert.Equal(Color.Red, player.Texture!.GetPixel(0, 0));
        Host.Step(30);
        WaitUntil(() => player.Texture.GetPixel(0, 0) == Color.Blue);
        // With these, 62 steps have run, enough to pass the end. The player then stops and its
        // time stays at 1, the length of the clip.
        Host.Step(32);
        Assert.Equal((false, 1.0), (player.Playing, player.Seconds));
        // Seeking after the end shows the red frame again without a second "started".
        player.Seconds = 0.2;
        WaitUntil(() => player.Texture.GetPixel(0, 0) == Color.Red);
        Assert.Equal(["ready", "started", "ended", "sought"], told);
    }

    [Fact]
    public void A_damaged_frame_ends_it_and_names_the_file()
    {
        // Two frames of 0.1 seconds, of which the first can be drawn, so "ready" and "started"
        // come before the failure.
        player.Clip = new(1, 1, [0.1, 0.1], null, (frame, _) =>
        {
            if (frame == 1)
                throw new InvalidDataException("a.gif: frame 1 is damaged");
        });
        player.Play();
        WaitUntil(() => told.Count == 3);
        // Further steps would bring a second message if the failure were told more than once.
        Host.Step(10);
        Assert.Equal(["ready", "started", "a.gif: frame 1 is damaged"], told);
        Assert.Equal(["a.gif: frame 1 is damaged"], Host.Errors);
        Assert.False(player.Playing);
    }

    [Fact]
    public void The_sound_follows_a_change_of_speed()
    {
        // 48000 samples at 48000 a second last one second, as long as the pictures.
        var sound = new AudioClip("tone", new float[48000], 1, 48000);
        player.Clip = AnimatedPicture.Read(RedThenBlue(), "a.gif", sound);
        player.Play();
        WaitUntil(() => player.Playing);
        player.Speed = 0.5f;
        Host.Step();
        Assert.Equal(0.5f, player.GetComponent<AudioSource>()!.Pitch);
    }

    [Fact]
    public void A_copy_has_the_same_clip()
    {
        player.Clip = AnimatedPicture.Read(RedThenBlue(), "a.gif");
        Assert.Same(player.Clip, EngineObject.Clone(player).Clip);
    }

    [Fact]
    public void Plays_from_an_address_and_tells_when_it_cannot()
    {
        var file = Path.Combine(Folders.Persistent, "a.gif");
        File.WriteAllBytes(file, RedThenBlue());
        player.Address = file;
        // Preparing loads the clip and tells "ready", but does not start it.
        player.Prepare();
        WaitUntil(() => player.Prepared);
        Assert.False(player.Playing);
        File.WriteAllText(file, "text");
        // The same address is set again and has to be read anew, or the old pictures would play
        // and no error would come.
        player.Address = file;
        player.Play();
        WaitUntil(() => told.Count > 1);
        Assert.Equal(["ready", "These are no moving pictures"], told);
    }
}
