using System.Net;
using System.Text;
using Kelvo.Engine;
using WebRequest = Kelvo.Engine.WebRequest;

namespace Kelvo.ToolKit.Remote;

public enum Method { GET = 0, POST = 1, PATCH = 2, DELETE = 3, PUT = 4 }

/// <summary>A web request. It is sent once and, when it has ended, read once. Reading also disposes of the request.</summary>
public class RestRequest(WebRequest request) : IDisposable
{
    private readonly string baseUrl = request.Address;
    private QueryParams? queryParams;

    public RestRequest(string url, Method method = Method.GET) : this(new WebRequest(url, method.ToString())) { }

    public WebRequest Request => request;

    /// <summary>The bundle that was loaded. Only a <see cref="BundleRequest"/> has one.</summary>
    public virtual Bundle? Bundle => null;

    public void AddHeader(string key, string value) => request.Headers[key] = value;

    public void AddHeaders(IReadOnlyDictionary<string, string> headers)
    {
        foreach (var (key, value) in headers) AddHeader(key, value);
    }

    /// <summary>If the request already has a body, the new body is ignored.</summary>
    public void AddBody(byte[] bytes, string contentType)
    {
        if (request.Body != null) return;
        request.Body = bytes;
        AddHeader("Content-Type", contentType);
    }

    public void AddBody(string text, string contentType) => AddBody(Encoding.UTF8.GetBytes(text), contentType);

    /// <summary>Sends a text as it is, and any other value as JSON.</summary>
    public void AddBody<T>(T data, string contentType) where T : class =>
        AddBody(data as string ?? RecordJson.Write(data), contentType);

    public void AddQueryParam(string key, string value, bool shouldUpdateRequestUrl = true)
    {
        queryParams ??= new();
        queryParams.AddParam(key, value);
        if (shouldUpdateRequestUrl) UpdateRequestUrl();
    }

    public void SetQueryParams(QueryParams replacement) => queryParams = replacement;

    /// <summary>Puts the parameters into the address, in place of those from an earlier call.</summary>
    public void UpdateRequestUrl() => request.Address = baseUrl + queryParams;

    /// <summary>Starts the request and returns at once. Later, <paramref name="completed"/> is called on the main thread.</summary>
    public virtual void Send(Action completed) => request.Send(_ => completed());

    public void Dispose() => request.Abort();

    public RestResponse GetText(Action<RestResponse>? callback, bool expectedBodyContent = true) =>
        End(new RestResponse(GetRestResult(expectedBodyContent)) { Content = request.Text }, callback);

    /// <summary>Reads only the text, so the response has no data.</summary>
    public RestResponse<T> GetText<T>(Action<IRestResponse<T>>? callback) =>
        End<RestResponse<T>>(new(GetRestResult(expectedBodyContent: true)) { Content = request.Text }, callback);

    public RestResponse Result(Action<RestResponse>? callback) => GetText(callback, expectedBodyContent: false);

    public RestResponse<byte[]> GetBytes(Action<IRestResponse<byte[]>>? callback) => GetPayload(callback, () => request.Bytes);
    public RestResponse<Texture> GetTexture(Action<IRestResponse<Texture>>? callback) => GetPayload(callback, () => request.Picture);
    public RestResponse<AudioClip> GetAudioClip(Action<IRestResponse<AudioClip>>? callback) => GetPayload(callback, () => request.Sound);

    public RestResponse<Bundle> GetAssetBundle(Action<IRestResponse<Bundle>>? callback)
    {
        var result = GetRestResult(expectedBodyContent: false);
        // The status 0 without a failure means that nothing was sent, because the bundle was already on this machine.
        if (Bundle && result.StatusCode == 0 && !request.NetworkFailed)
            result = result with { IsError = false, ErrorMessage = null, StatusCode = HttpStatusCode.OK };
        var data = result.IsError ? null : Bundle;
        return End<RestResponse<Bundle>>(new(result) { IsError = !data, Data = data }, callback);
    }

    public RestResponse<T> ParseJson<T>(Action<IRestResponse<T>>? callback) where T : class =>
        Parse(callback, RecordJson.Read<T>, $"object of type: {typeof(T).Name}");
    public RestResponse<T[]> ParseJsonArray<T>(Action<IRestResponse<T[]>>? callback) =>
        Parse(callback, RecordJson.Read<T[]>, $"an array of objects of type: {typeof(T).Name}");
    public RestResponse<N> ParseJsonNestedArray<N, T>(Action<IRestResponse<N>>? callback) where N : class, INestedResults<T> =>
        Parse(callback, JsonHelper.FromJsonNestedArray<T, N>, $"object of type: {typeof(N).Name}");
    public RestResponse<T> ParseXML<T>(Action<IRestResponse<T>>? callback) where T : class =>
        Parse(callback, XmlHelper.FromXml<T>, $"object of type: {typeof(T).Name}");

    /// <summary>A status outside 200 to 299 is an error. An empty body is an error only if a body is expected.</summary>
    public RestResult GetRestResult(bool expectedBodyContent)
    {
        var error = expectedBodyContent && request.Text == "" ? "Response has empty body" : null;
        if (request.Status is < 200 or > 299) error = $"Response failed with status: {(HttpStatusCode)request.Status}";
        return new()
        {
            IsError = error != null,
            ErrorMessage = error,
            Url = request.Address,
            StatusCode = (HttpStatusCode)request.Status,
            Size = request.Bytes.Length,
        };
    }

    private RestResponse<T> GetPayload<T>(Action<IRestResponse<T>>? callback, Func<T?> payload) where T : class
    {
        var result = GetRestResult(expectedBodyContent: false);
        var data = result.IsError ? null : payload();
        // Without data, the text shows what the server has answered instead.
        var text = data == null ? request.Text : null;
        return End<RestResponse<T>>(new(result) { IsError = data == null, Data = data, Content = text }, callback);
    }

    private RestResponse<T> Parse<T>(Action<IRestResponse<T>>? callback, Func<string, T?> parse, string what) where T : class
    {
        var response = new RestResponse<T>(GetRestResult(expectedBodyContent: true)) { Content = request.Text };
        if (response.IsError) return End<RestResponse<T>>(response, callback);
        try
        {
            var data = parse(request.Text) ?? throw new InvalidDataException("The text holds no value.");
            response = response with { Data = data };
        }
        catch (Exception e)
        {
            response = response with { IsError = true, ErrorMessage = $"Failed to parse {what} Exception message: {e.Message}" };
        }
        return End<RestResponse<T>>(response, callback);
    }

    private TResponse End<TResponse>(TResponse response, Action<TResponse>? callback)
    {
        try { callback?.Invoke(response); }
        finally { Dispose(); }
        return response;
    }
}
