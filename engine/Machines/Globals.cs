namespace Kelvo.Engine;

/// <summary>The variables that all graphs share.</summary>
public static class Globals
{
    private static Dictionary<string, Variable>? all;

    static Globals() => Statics.OnReset(() => all = null);

    private static Dictionary<string, Variable> Declared => all ??= GlobalsFile.Read();

    /// <summary>The variables that have been read so far.</summary>
    internal static IReadOnlyCollection<Variable> All => all?.Values ?? (IReadOnlyCollection<Variable>)[];

    /// <summary>Reads the variables now. Otherwise they are read when code first asks for one.</summary>
    internal static void Load() => all ??= GlobalsFile.Read();

    /// <summary>Returns null for a name that is not declared.</summary>
    public static Variable? Find(string name) => Declared.GetValueOrDefault(name);
    public static Var<T>? Find<T>(string name) => Find(name) as Var<T>;

    /// <summary>Returns the value. For a name that is not declared, it returns 0, false, an empty text or null.</summary>
    public static T Get<T>(string name) => (T)Values.Convert(Find(name)?.Boxed, typeof(T))!;

    /// <summary>Returns the value, or <paramref name="undeclared"/> for a name that is not declared.</summary>
    public static T Get<T>(string name, T undeclared) => Find(name) == null ? undeclared : Get<T>(name);

    /// <summary>Returns false, and does nothing, when the name is not declared.</summary>
    public static bool Set(string name, object? value)
    {
        if (Find(name) is not { } variable) return false;
        variable.Boxed = value;
        return true;
    }

    /// <summary>Adds a variable that no file declares, or replaces one.</summary>
    public static Var<T> Append<T>(string name, T value)
    {
        var made = new Var<T>(value) { Name = name };
        Declared[name] = made;
        return made;
    }
}
