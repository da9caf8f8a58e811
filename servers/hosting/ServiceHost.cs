using System.Collections.Concurrent;
using System.Net;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A service: a function from request to reply.</summary>
public delegate Task<ServiceReply> Service(ServiceRequest request, CancellationToken abort);

/// <summary>The entry point of the services: finds the function for a path. Requests may arrive on several threads.</summary>
public sealed class ServiceHost : IDisposable
{
    private const long LogIntervalMilliseconds = 60_000;

    private readonly Dictionary<string, Service> _services = [];

    // When each kind of line, and each error, was last logged.
    private readonly ConcurrentDictionary<string, long> _lastLogged = [];

    /// <summary>
    /// Raised for exceptions in services, invalid requests, and exceptions that games report. The same error raises it at most once a minute.
    /// </summary>
    public event Action<ServiceRequest?, Exception>? Failed;

    /// <summary>Raised with a line to write to the hosting player's log.</summary>
    public event Action<string>? LineLogged;

    /// <summary>Raised shortly before the services end, while players on other machines can still be notified.</summary>
    internal event Action? Closing;

    /// <summary>Raised when no more requests arrive, so that services can release their resources.</summary>
    public event Action? Ended;

    /// <summary>Maximum size of a request in bytes, also after decompression.</summary>
    public int MaxRequestBytes { get; init; } = RequestLimits.Bytes;

    /// <summary>Connects a game in the same process to the duels.</summary>
    public IDuelConnector? Duels => LocalDuels;

    internal LocalDuels? LocalDuels { get; set; }

    /// <summary>Registers a service for a path and the paths below it. Call this before the first request arrives.</summary>
    public ServiceHost Add(string path, Service service)
    {
        _services.Add(path.TrimEnd('/'), service);
        return this;
    }

    public ServiceHost Add(string path, Func<ServiceRequest, ServiceReply> service) =>
        Add(path, (request, _) => Task.FromResult(service(request)));

    /// <summary>Returns whether a player on another machine must still be notified that the services are closing.</summary>
    public Func<bool> GuestTest { get; internal set; } = static () => false;

    public void Dispose() => Interlocked.Exchange(ref Ended, null)?.Invoke();

    /// <param name="kind">At most one line of each kind is logged per minute. Null to log every line.</param>
    internal void LogLine(string line, string? kind = null)
    {
        if (kind is null || ShouldLog(kind))
            LineLogged?.Invoke(line);
    }

    internal void RaiseClosing() => Closing?.Invoke();

    internal void LogError(Exception error, ServiceRequest? request = null)
    {
        // Identify the error by the line of our own code, because its message may differ each time.
        string? line = error.StackTrace?.Split('\n').FirstOrDefault(static line => line.Contains(nameof(Zorvik)));
        string place = $"{error.GetType().Name} {line ?? error.StackTrace}";
        if (ShouldLog(place))
            Failed?.Invoke(request, error);
    }

    private bool ShouldLog(string place)
    {
        long now = Environment.TickCount64;
        if (_lastLogged.TryGetValue(place, out long last) && now - last < LogIntervalMilliseconds)
            return false;
        _lastLogged[place] = now;
        return true;
    }

    /// <param name="isOwn">Whether the caller is in the same process.</param>
    internal async Task<ServiceReply> HandleRequest(
        string method,
        string path,
        IEnumerable<KeyValuePair<string, string>> headers,
        Stream body,
        CancellationToken abort,
        bool isOwn = false,
        IPAddress? from = null
    )
    {
        ServiceRequest? request = null;
        try
        {
            if (Find(path, out string rest) is not { } service)
                return new ServiceReply([], Status: 404);
            request = await ServiceRequest.Read(method, path, headers, body, MaxRequestBytes, abort);
            request.RemainingPath = rest;
            request.IsOwn = isOwn;
            request.From = from ?? IPAddress.Loopback;
            return await service(request, abort);
        }
        catch (Exception error) when (!abort.IsCancellationRequested)
        {
            LogError(error, request);
            return new ServiceReply([], Status: request is null ? 400 : 500);
        }
    }

    private Service? Find(string path, out string rest)
    {
        for (int end = path.TrimEnd('/').Length; end >= 0; end = end == 0 ? -1 : path.LastIndexOf('/', end - 1))
        {
            if (!_services.TryGetValue(path[..end], out Service? service))
                continue;
            rest = path[end..].Trim('/');
            return service;
        }
        rest = "";
        return null;
    }
}
