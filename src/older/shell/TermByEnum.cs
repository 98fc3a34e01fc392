namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Gives the key under which the text of an enum's value is found. With the prefix "Menu", Info has the key "texts/PL_Menu_Info".
/// </summary>
public sealed class TermByEnum<T>(string prefix) where T : struct, Enum
{
    private readonly Dictionary<T, string> terms = Enum.GetValues<T>().ToDictionary(value => value, value => $"texts/PL_{prefix}_{value}");

    public string GetTerm(T value) => terms[value];
}
