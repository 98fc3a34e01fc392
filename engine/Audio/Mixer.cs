using System.Globalization;

namespace Kelvo.Engine;

/// <summary>Holds groups of sounds. Code changes the levels of the groups by named parameters.</summary>
public sealed class Mixer : EngineObject
{
    private readonly List<MixerGroup> groups = [];
    private readonly Dictionary<string, (MixerGroup group, float authored)> exposed = [];

    /// <summary>The groups, parents before their children.</summary>
    public IReadOnlyList<MixerGroup> Groups => groups;

    /// <summary>The groups whose path contains the text. The text "" gives all groups.</summary>
    public MixerGroup[] FindGroups(string text) => [.. groups.Where(g => g.Path.Contains(text, StringComparison.Ordinal))];

    /// <summary>Returns null for an unknown name.</summary>
    public MixerGroup? Group(string name) => groups.Find(g => g.Name == name);

    /// <summary>Returns false and 0 decibels for an unknown parameter.</summary>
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

    /// <summary>Sets the parameter back to the level in the mixer's file.</summary>
    public bool ClearFloat(string parameter) => exposed.TryGetValue(parameter, out var p) && SetFloat(parameter, p.authored);

    /// <summary>Each map is a group. Its <c>level</c> is in decibels, and <c>set</c> names the parameter that changes the level.</summary>
    internal static Mixer Read(YamlNode file)
    {
        // Code changes the levels of the mixer, so the mixer must stay loaded when the scene changes.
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
        // AddGroup reads "set" later, when the level of the group is known.
        if (group != null && key.Text == "set") return;
        var isNumber = float.TryParse(value.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var level);
        if (group == null || key.Text != "level" || !isNumber)
            throw key.Error($"a group of sounds has no \"{key.Text}: {value}\"");
        group.Decibels = level;
    }
}
