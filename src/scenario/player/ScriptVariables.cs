using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// Stores texts under names such as "[count]" and objects under names such as "{hero}". If the argument "brackets" is true, the methods add
/// the brackets to the given name. If it is false, the given name already has them.
/// </summary>
public sealed class ScriptVariables
{
    private readonly Dictionary<string, string> texts = [];
    private readonly Dictionary<string, EngineObject?> objects = [];

    public IReadOnlyDictionary<string, string> Texts => texts;
    public IReadOnlyDictionary<string, EngineObject?> Objects => objects;

    public string GetVar(string name, string dflt, bool brackets) => texts.GetValueOrDefault(TextKey(name, brackets), dflt);

    public int GetIntVar(string name, int dflt, bool brackets) =>
        int.TryParse(GetVar(name, "", brackets), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : dflt;

    public float GetFloatVar(string name, float dflt, bool brackets) =>
        float.TryParse(GetVar(name, "", brackets), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : dflt;

    /// <summary>0 is false, and any other whole number is true. Other texts give the default.</summary>
    public bool GetBoolVar(string name, bool dflt, bool brackets) => GetIntVar(name, dflt ? 1 : 0, brackets) != 0;

    public EngineObject? GetObjVar(string name, EngineObject? dflt, bool brackets) =>
        objects.GetValueOrDefault(ObjectKey(name, brackets), dflt);

    /// <summary>
    /// Stores nothing if the name is empty and gets no brackets. Scripts replace each name in their lines by its text, and an empty name
    /// cannot be replaced.
    /// </summary>
    public void SetVar(string name, string text, bool brackets)
    {
        var key = TextKey(name, brackets);
        if (key != "") texts[key] = text;
    }

    public void SetIntVar(string name, int value, bool brackets) => SetVar(name, value.ToString(CultureInfo.InvariantCulture), brackets);
    public void SetFloatVar(string name, float value, bool brackets) => SetVar(name, ScriptNumbers.Write(value), brackets);
    public void SetBoolVar(string name, bool value, bool brackets) => SetVar(name, value ? "1" : "0", brackets);

    public void SetObjVar(string name, EngineObject? value, bool brackets)
    {
        var key = ObjectKey(name, brackets);
        if (key != "") objects[key] = value;
    }

    public void Clear()
    {
        texts.Clear();
        objects.Clear();
    }

    private static string TextKey(string name, bool brackets) => brackets ? $"[{name}]" : name;
    private static string ObjectKey(string name, bool brackets) => brackets ? $"{{{name}}}" : name;
}
