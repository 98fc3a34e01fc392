namespace Kelvo.Engine;

/// <summary>Loads libraries and indexes on other threads while the window opens: the first frame must not wait for them.</summary>
internal static class WarmUp
{
    private static readonly byte[] Drawing = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><g id="a"><path d="M0 0 h8 v8 z" fill="#fff" stroke="#000"/></g></svg>
        """u8.ToArray();

    public static void Begin()
    {
        Run(() => Assets.Load<TextAsset>(""));
        Run(() => TypeRegistry.Component("Camera"));
        // The first paint looks through all fonts of the system.
        Run(() => SvgReader.Read(new MemoryStream(Drawing)).Whole.Draw(8, 8));
        Run(ShaderProgram.WarmUp);
        Run(PlayUnheard);
        Run(Context.Rehearse);
        Run(QueryWarmUp.Run);
    }

    /// <summary>Plays a silent sound, so that the first real one has no start-up delay.</summary>
    private static void PlayUnheard()
    {
        var file = Directory.EnumerateFiles(Assets.Folder, "*.ogg", SearchOption.AllDirectories).First();
        var clip = new AudioClip("", File.ReadAllBytes(file));
        OggSound.Decode(File.ReadAllBytes(file), new short[4096], clip.Channels, _ => { });
    }

    private static void Run(Action work) => Task.Run(() =>
    {
        // What fails here fails again, and is reported, where it is needed.
        try { work(); }
        catch (Exception) { }
    });
}
