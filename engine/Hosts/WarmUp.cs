namespace Kelvo.Engine;

/// <summary>Does slow work on other threads while the window opens, so that the first frames need not wait for it.</summary>
internal static class WarmUp
{
    private static readonly byte[] Drawing = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><g id="a"><path d="M0 0 h8 v8 z" fill="#fff" stroke="#000"/></g></svg>
        """u8.ToArray();

    public static void Begin()
    {
        // Loading any asset for the first time lists all asset files.
        Run(() => Assets.Load<TextAsset>(""));
        // Looking up any type for the first time lists all types.
        Run(() => TypeRegistry.Component("Camera"));
        // Drawing for the first time looks through all fonts of the system.
        Run(() => SvgReader.Read(new MemoryStream(Drawing)).Whole.Draw(8, 8));
        Run(ShaderProgram.WarmUp);
        Run(DecodeOneSound);
        // Building the first container of services compiles the code of its library.
        Run(Context.Rehearse);
        Run(QueryWarmUp.Run);
    }

    /// <summary>Decodes the beginning of some sound file, so that the first sound in the game plays without delay.</summary>
    private static void DecodeOneSound()
    {
        var file = Directory.EnumerateFiles(Assets.Folder, "*.ogg", SearchOption.AllDirectories).First();
        var ogg = File.ReadAllBytes(file);
        var (channels, _, _) = OggSound.ReadHeader(ogg);
        OggSound.Decode(ogg, new short[4096], channels, _ => { });
    }

    private static void Run(Action work) => Task.Run(() =>
    {
        // A failure is not reported here. The same work will fail again when the game needs it, and is reported then.
        try { work(); }
        catch (Exception) { }
    });
}
