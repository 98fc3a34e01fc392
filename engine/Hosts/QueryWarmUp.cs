namespace Kelvo.Engine;

/// <summary>
/// LINQ queries over structs are compiled when they first run, which takes 5 to 15 ms. Running the usual queries once, on any thread,
/// compiles them before the game needs them.
/// </summary>
internal static class QueryWarmUp
{
    public static void Run()
    {
        Over<Vector2>();
        Over<Vector3>();
        Over<float>();
        Over<int>();
        // All classes share the compiled code of object.
        Over<object?>();
    }

    private static void Over<T>()
    {
        T[] array = new T[3];
        List<T> list = [.. array];
        IEnumerable<T> lazy = array.SelectMany(_ => array), kept = array.Where(_ => true), sorted = array.OrderBy(_ => 0f);
        // LINQ has separate code for each kind of source.
        IEnumerable<T>[] sources = [array, list, lazy, kept, sorted, array.Skip(1), lazy.Prepend(default!).Append(default!)];
        foreach (var source in sources)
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
