using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>Reads sounds and mixers from files.</summary>
internal static class SoundFiles
{
    [ModuleInitializer]
    internal static void Register()
    {
        AssetKinds.Register(".ogg", static f => new AudioClip(f.Name, f.Bytes(), f.ToString()));
        AssetKinds.Register(".mixer.yaml", static f => Mixer.Read(f.Yaml()));
        ValueReaders.Register(ReadGroup);
    }

    /// <summary>A group is written as the path of its mixer and its own name, as in "AudioMixers/Main/music".</summary>
    private static MixerGroup? ReadGroup(YamlNode node, AuthoredReader reader)
    {
        if (node.Text is "none" or "") return null;
        return FindGroup(node.Text ?? "") ?? throw node.Error($"there is no group of sounds \"{node}\"");
    }

    private static MixerGroup? FindGroup(string path)
    {
        var cut = path.LastIndexOf('/');
        if (cut <= 0) return null;
        var mixer = Assets.Load<Mixer>(path[..cut]);
        return mixer?.Group(path[(cut + 1)..]);
    }
}
