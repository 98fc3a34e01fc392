using System.Net;

namespace Kelvo.ToolKit.Remote;

/// <summary>The end of a request. A failed request also gives a response and does not throw.</summary>
public record Response
{
    public bool IsError { get; init; }
    public string? ErrorMessage { get; init; }
    public string Url { get; init; } = "";

    /// <summary>This is 0 if there was no answer.</summary>
    public HttpStatusCode StatusCode { get; init; }

    /// <summary>The answer as text. This is null if the answer was read as something else, such as a picture.</summary>
    public string? Content { get; init; }

    /// <summary>The text from the first "{" on, because some stores put a byte-order mark or a blank before a JSON record.</summary>
    public string? Json
    {
        get
        {
            var begin = Content?.IndexOf('{') ?? -1;
            return begin < 0 ? null : Content![begin..];
        }
    }

    public int Size { get; init; }
}

/// <summary>
/// The response to a request that reads a text, writes or deletes. Response(Result) is the copy constructor that every record has, so the
/// new response begins as a copy of Result.
/// </summary>
public sealed record RestResponse(Response Result) : Response(Result);

/// <summary>The answer of <see cref="RestRequest.GetRestResult"/>: a response whose payload has not been read yet.</summary>
public sealed record RestResult : Response;

public interface IRestResponse<out T>
{
    bool IsError { get; }
    string? ErrorMessage { get; }
    string Url { get; }
    HttpStatusCode StatusCode { get; }
    string? Content { get; }
    T? Data { get; }
    int Size { get; }
}

public sealed record RestResponse<T>(Response Result) : Response(Result), IRestResponse<T>
{
    /// <summary>This is null after a failure.</summary>
    public T? Data { get; init; }
}
