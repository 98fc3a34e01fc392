namespace Kelvo.Engine;

/// <summary>Loads libraries and indexes on other threads while the window opens: the first frame must not wait for them.</summary>
internal static class WarmUp
{
    private static readonly byte[] Drawing = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><g id="a"><path d="M0 0 h8 v8 z" fill="#fff" stroke="#000"/></g></svg>
        """u8.ToArray();

    public static void Begin()
    {
        // The first asset that is asked for has all files listed.
        Run(() => Assets.Load<TextAsset>(""));
        // The first type that is asked for has all types listed.
        Run(() => TypeRegistry.Component("Camera"));
        // The first paint looks through all fonts of the system.
        Run(() => SvgReader.Read(new MemoryStream(Drawing)).Whole.Draw(8, 8));
        Run(ShaderProgram.WarmUp);
        Run(DecodeOneSound);
        Run(Context.Rehearse);
        Run(QueryWarmUp.Run);
    }

    /// <summary>Decodes the beginning of some sound, so that the first one that is played comes without delay.</summary>
    private static void DecodeOneSound()
    {
        var file = Directory.EnumerateFiles(Assets.Folder, "*.ogg", SearchOption.AllDirectories).First();
        var ogg = File.ReadAllBytes(file);
        var (channels, _, _) = OggSound.ReadHeader(ogg);
        OggSound.Decode(ogg, new short[4096], channels, _ => { });
    }

    private static void Run(Action work) => Task.Run(() =>
    {
        // What fails here fails again, and is reported, where it is needed.
        try { work(); }
        catch (Exception) { }
    });
}
