namespace Kelvo.Engine;

/// <summary>The only types that authored files can name.</summary>
public static class TypeRegistry
{
    public static Type? Component(string name) => null;
}
