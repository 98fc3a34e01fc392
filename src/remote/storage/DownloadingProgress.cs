using System.Net;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

public delegate void OnComplitedContainer(DownloadingProgress progress);
public delegate void OnRetryContainer(DownloadingProgress progress);

/// <summary>The download of a bundle. A failed attempt is repeated, unless the store does not have the bundle.</summary>
public sealed class DownloadingProgress
{
    private readonly Func<RestRequest?>? requestCreator;
    private RestRequest? restRequest;
    private int offlineFailures;

    /// <summary>Downloads nothing. The bundle comes from memory, and is null if it was not found there.</summary>
    public DownloadingProgress(BundleVersion bundleVersion, Bundle? bundle)
    {
        this.bundleVersion = bundleVersion;
        result = bundle;
        isDone = true;
        responseCode = bundle ? HttpStatusCode.OK : 0;
        StartTimeUTC = Time.UtcNow;
        EndTimeUTC = StartTimeUTC;
    }

    /// <summary>
    /// Sends the request. The requestCreator makes a request for each further attempt. Without it there is only one attempt.
    /// </summary>
    public DownloadingProgress(RestRequest restRequest, BundleVersion bundleVersion, Func<RestRequest?>? requestCreator, int attempts,
        float attemptsDelay)
    {
        this.bundleVersion = bundleVersion;
        this.requestCreator = requestCreator;
        Attempts = requestCreator == null ? 1 : Math.Max(attempts, 1);
        AttemptsDelay = Math.Max(attemptsDelay, 0);
        StartTimeUTC = Time.UtcNow;
        isLoadedFromCache = BundleCache.IsCached(BundleCache.NameOf(restRequest.Request.Address), bundleVersion.GetHash128());
        Send(restRequest);
    }

    /// <summary>Raised once, at the end. After a failure, <see cref="result"/> is null.</summary>
    public event OnComplitedContainer? OnComplited;

    /// <summary>Raised before each further attempt.</summary>
    public event OnRetryContainer? OnRetry;

    public BundleVersion bundleVersion { get; }
    public string name => bundleVersion.Name;
    public string bundleSubpath => bundleVersion.Subpath;
    public BundleInfo bundleInfo => new(name, bundleSubpath);

    public bool isDone { get; private set; }
    public bool IsStopped { get; private set; }
    public bool isLoadedFromCache { get; }
    public Bundle? result { get; private set; }
    public HttpStatusCode responseCode { get; private set; }
    public float progress => isDone ? 1 : restRequest?.Request.Progress ?? 0;

    /// <summary>The number of attempts that are allowed in all. It becomes 0 when the store does not have the bundle.</summary>
    public int Attempts { get; private set; }
    public int AttemptsPast { get; private set; }

    /// <summary>The seconds before each further attempt. Like Attempts, it becomes 0 when the store does not have the bundle.</summary>
    public float AttemptsDelay { get; private set; }

    /// <summary>100, minus the percentage of attempts that failed while the machine was offline.</summary>
    public int ConnectionQuality => offlineFailures == 0 ? 100 : Math.Clamp((int)(100 - offlineFailures * 100f / AttemptsPast), 0, 100);

    public DateTime StartTimeUTC { get; }

    /// <summary>The time at which the download was done or stopped.</summary>
    public DateTime EndTimeUTC { get; private set; }

    /// <summary>The time since the start. A stopped download is never done, so its TimePast does not stop growing.</summary>
    public TimeSpan TimePast => (isDone ? EndTimeUTC : Time.UtcNow) - StartTimeUTC;
    public float TimePastInSeconds => (float)TimePast.TotalSeconds;

    /// <summary>
    /// Ends the download without a result. <see cref="isDone"/> stays false, and <see cref="OnComplited"/> is not raised.
    /// </summary>
    public void StopAndDispose()
    {
        IsStopped = true;
        EndTimeUTC = Time.UtcNow;
        restRequest?.Dispose();
    }

    private void Send(RestRequest request)
    {
        restRequest = request;
        request.Send(() => request.GetAssetBundle(OnResponseResult));
    }

    private void OnResponseResult(IRestResponse<Bundle> response)
    {
        if (IsStopped) return;
        AttemptsPast++;
        responseCode = response.StatusCode;
        if (response.Data)
        {
            End(response.Data);
            return;
        }
        if (responseCode == HttpStatusCode.NotFound)
        {
            Attempts = 0;
            AttemptsDelay = 0;
        }
        else if (!Network.Online) offlineFailures++;
        if (AttemptsPast < Attempts && requestCreator?.Invoke() is { } next) Retry(next);
        else End(null);
    }

    private async void Retry(RestRequest next)
    {
        Listeners.Each(OnRetry, static (listener, progress) => listener(progress), this);
        restRequest = next;
        await MainThread.Delay(AttemptsDelay);
        if (!IsStopped) Send(next);
    }

    private void End(Bundle? bundle)
    {
        isDone = true;
        result = bundle;
        EndTimeUTC = Time.UtcNow;
        Listeners.Each(OnComplited, static (listener, progress) => listener(progress), this);
    }
}
