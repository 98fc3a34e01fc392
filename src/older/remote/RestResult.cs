namespace Kelvo.ToolKit.Remote;

/// <summary>Adds the payload, which is one object or a list.</summary>
public sealed record RestResult<T>(Response Result) : Response(Result)
{
    public T? AnObject { get; init; }
    public T[]? AnArrayOfObjects { get; init; }
}
