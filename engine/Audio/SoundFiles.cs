using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>The kinds of files that sounds come in.</summary>
internal static class SoundFiles
{
    [ModuleInitializer]
    internal static void Register()
    {
        AssetKinds.Register(".ogg", static f => new AudioClip(f.Name, f.Bytes()));
        AssetKinds.Register(".mixer.yaml", static f => Mixer.Read(f.Yaml()));
    }
}
