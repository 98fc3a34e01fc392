namespace Kelvo.Engine;

/// <summary>
/// Queries over structs cannot all be compiled ahead, and an action that is the first to use them loses 5 to 15 ms.
/// Running the usual ones once, on any thread, compiles them.
/// </summary>
internal static class QueryWarmUp
{
    public static void Run()
    {
        Over<Vector2>();
        Over<Vector3>();
        Over<float>();
        Over<int>();
        Over<object?>();
    }

    private static void Over<T>()
    {
        T[] array = new T[3];
        List<T> list = [.. array];
        IEnumerable<T> lazy = array.SelectMany(_ => array), kept = array.Where(_ => true), sorted = array.OrderBy(_ => 0f);
        // The library runs other code for each kind of source.
        foreach (var source in (IEnumerable<T>[])[array, list, lazy, kept, sorted, array.Skip(1), lazy.Prepend(default!).Append(default!)])
        {
            Use(source);
            Use(source.Where(_ => true));
            Use(source.Select(_ => Vector2.Zero));
            Use(source.Select(_ => Vector3.Zero));
            Use(source.Select(_ => 0f));
            Use(source.Select(_ => 0));
        }
        Use(Enumerable.Range(0, 3).Select(_ => default(T)));
    }

    private static void Use<T>(IEnumerable<T> query)
    {
        foreach (var _ in query) { }
        _ = query.ToArray();
        _ = query.ToList();
        _ = query.FirstOrDefault();
        _ = query.MinBy(_ => 0f);
    }
}
