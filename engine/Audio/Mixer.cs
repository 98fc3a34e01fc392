namespace Kelvo.Engine;

/// <summary>Groups of sounds and the exposed parameters that set their levels.</summary>
public sealed class Mixer : EngineObject
{
    private readonly List<MixerGroup> groups = [];
    private readonly Dictionary<string, (MixerGroup group, float authored)> exposed = [];

    /// <summary>Parents first.</summary>
    public IReadOnlyList<MixerGroup> Groups => groups;

    /// <summary>All groups whose path contains the text; "" gives all.</summary>
    public MixerGroup[] FindGroups(string text) => [.. groups.Where(g => g.Path.Contains(text, StringComparison.Ordinal))];

    /// <summary>None for an unknown name.</summary>
    public MixerGroup? Group(string name) => groups.Find(g => g.Name == name);

    /// <summary>In decibels; false, and 0, when no such parameter is exposed.</summary>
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

    /// <summary>Back to the authored level.</summary>
    public bool ClearFloat(string parameter) => exposed.TryGetValue(parameter, out var p) && SetFloat(parameter, p.authored);

    /// <param name="parameter">The exposed name under which code sets the group's level.</param>
    public MixerGroup AddGroup(string name, MixerGroup? parent = null, float decibels = 0, string? parameter = null)
    {
        var group = new MixerGroup(name, parent, decibels);
        groups.Add(group);
        if (parameter != null) exposed[parameter] = (group, decibels);
        return group;
    }
}
