using System.Globalization;

namespace Kelvo.Engine;

/// <summary>Groups of sounds and the exposed parameters that set their levels.</summary>
public sealed class Mixer : EngineObject
{
    private readonly List<MixerGroup> groups = [];
    private readonly Dictionary<string, (MixerGroup group, float authored)> exposed = [];

    /// <summary>The groups, parents before their children.</summary>
    public IReadOnlyList<MixerGroup> Groups => groups;

    /// <summary>The groups whose path contains the text; "" gives all.</summary>
    public MixerGroup[] FindGroups(string text) => [.. groups.Where(g => g.Path.Contains(text, StringComparison.Ordinal))];

    /// <summary>Returns null for an unknown name.</summary>
    public MixerGroup? Group(string name) => groups.Find(g => g.Name == name);

    /// <summary>The value is in decibels. Returns false, and 0, when no such parameter is exposed.</summary>
    public bool GetFloat(string parameter, out float decibels)
    {
        var known = exposed.TryGetValue(parameter, out var p);
        decibels = known ? p.group.Decibels : 0;
        return known;
    }

    public bool SetFloat(string parameter, float decibels)
    {
        if (!exposed.TryGetValue(parameter, out var p)) return false;
        p.group.Decibels = decibels;
        return true;
    }

    /// <summary>Sets the parameter back to its authored level.</summary>
    public bool ClearFloat(string parameter) => exposed.TryGetValue(parameter, out var p) && SetFloat(parameter, p.authored);

    /// <summary>Each map is a group. Its <c>level</c> is in decibels, and <c>set</c> names the parameter that changes the level.</summary>
    internal static Mixer Read(YamlNode file)
    {
        // Its levels are changed by code and must outlast the scene.
        var mixer = new Mixer { Flags = ObjectFlags.KeptLoaded };
        mixer.AddGroups(file, null);
        return mixer;
    }

    private void AddGroups(YamlNode map, MixerGroup? parent)
    {
        foreach (var (key, value) in map.Entries)
        {
            if (value.IsMap) AddGroup(key.Text!, value, parent);
            else ReadSetting(key, value, parent);
        }
    }

    private void AddGroup(string name, YamlNode map, MixerGroup? parent)
    {
        var group = new MixerGroup(this, name, parent);
        groups.Add(group);
        AddGroups(map, group);
        if (map["set"]?.Text is { } parameter) exposed[parameter] = (group, group.Decibels);
    }

    private static void ReadSetting(YamlNode key, YamlNode value, MixerGroup? group)
    {
        // The parameter is exposed once the whole group is read, since it keeps the authored level.
        if (group != null && key.Text == "set") return;
        if (group == null || key.Text != "level" || !float.TryParse(value.Text, CultureInfo.InvariantCulture, out var level))
            throw key.Error($"a group of sounds has no \"{key.Text}: {value}\"");
        group.Decibels = level;
    }
}
