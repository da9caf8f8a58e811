using System.Collections.Concurrent;
using System.Net;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A service: a function from request to reply.</summary>
public delegate Task<ServiceReply> Service(ServiceRequest request, CancellationToken abort);

/// <summary>The front door of the services: finds the function behind a path. Callers come in side by side.</summary>
public sealed class ServiceHost : IDisposable
{
    private const long LogIntervalMilliseconds = 60_000;

    private readonly Dictionary<string, Service> _services = [];

    // When something was last told, by where it went wrong.
    private readonly ConcurrentDictionary<string, long> _lastLogged = [];

    /// <summary>
    /// A service threw or got a body that makes no sense; the caller was told that something went wrong, but not what. The same again is
    /// told once a minute, for callers may send nonsense all day long.
    /// </summary>
    public event Action<ServiceRequest?, Exception>? Failed;

    /// <summary>Something that whoever runs the services wants to read.</summary>
    public event Action<string>? LineLogged;

    /// <summary>The services end soon. There is still a moment to tell those who use them from elsewhere.</summary>
    internal event Action? Closing;

    /// <summary>Nobody calls any more: services may give back what they hold.</summary>
    public event Action? Ended;

    /// <summary>Unpacked. Only who takes uploads needs more.</summary>
    public int MaxRequestBytes { get; init; } = RequestLimits.Bytes;

    /// <summary>The way to the duels for a game in the same process.</summary>
    public IDuelConnector? Duels => LocalDuels;

    internal LocalDuels? LocalDuels { get; set; }

    /// <summary>Answers a path and all below it that has no service of its own. Add all services before the first caller comes.</summary>
    public ServiceHost Add(string path, Service service)
    {
        _services.Add(path.TrimEnd('/'), service);
        return this;
    }

    public ServiceHost Add(string path, Func<ServiceRequest, ServiceReply> service) =>
        Add(path, (request, _) => Task.FromResult(service(request)));

    /// <summary>Tells whether somebody plays here from elsewhere at this moment.</summary>
    public Func<bool> GuestTest { get; internal set; } = static () => false;

    public void Dispose() => Interlocked.Exchange(ref Ended, null)?.Invoke();

    /// <param name="kind">Of this only one line is told in a minute: games that ask nonsense ask a lot of it.</param>
    internal void LogLine(string line, string? kind = null)
    {
        if (kind is null || ShouldLog(kind)) LineLogged?.Invoke(line);
    }

    internal void RaiseClosing() => Closing?.Invoke();

    internal void LogError(Exception error, ServiceRequest? request = null)
    {
        // What a library says of nonsense differs each time; the line of ours that asked it doesn't.
        string? line = error.StackTrace?.Split('\n').FirstOrDefault(static line => line.Contains(nameof(Zorvik)));
        string place = $"{error.GetType().Name} {line ?? error.StackTrace}";
        if (ShouldLog(place)) Failed?.Invoke(request, error);
    }

    private bool ShouldLog(string place)
    {
        long now = Environment.TickCount64;
        if (_lastLogged.TryGetValue(place, out long last) && now - last < LogIntervalMilliseconds) return false;
        _lastLogged[place] = now;
        return true;
    }

    /// <param name="isOwn">The caller is in the same process.</param>
    internal async Task<ServiceReply> HandleRequest(string method, string path, IEnumerable<KeyValuePair<string, string>> headers, Stream body,
        CancellationToken abort, bool isOwn = false, IPAddress? from = null)
    {
        ServiceRequest? request = null;
        try
        {
            if (Find(path, out string rest) is not { } service) return new ServiceReply([], Status: 404);
            request = await ServiceRequest.Read(method, path, headers, body, MaxRequestBytes, abort);
            (request.RemainingPath, request.IsOwn, request.From) = (rest, isOwn, from ?? IPAddress.Loopback);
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
            if (!_services.TryGetValue(path[..end], out Service? service)) continue;
            rest = path[end..].Trim('/');
            return service;
        }
        rest = "";
        return null;
    }
}
