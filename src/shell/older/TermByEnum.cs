namespace Kelvo.ToolKit.Shell;

/// <summary>The term of each value: "texts/PL_Menu_Info" for Info with the prefix Menu.</summary>
public sealed class TermByEnum<T>(string prefix) where T : struct, Enum
{
    private readonly Dictionary<T, string> terms = Enum.GetValues<T>().ToDictionary(value => value, value => $"texts/PL_{prefix}_{value}");

    public string GetTerm(T value) => terms[value];
}
