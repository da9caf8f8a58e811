using System.Diagnostics;
using System.Net.NetworkInformation;

namespace Engine;

/// <summary>The type of network connection.</summary>
public enum NetworkReach
{
    None,

    /// <summary>Connected through a mobile carrier, so data may be metered.</summary>
    Mobile,

    /// <summary>Connected through a local network, wired or wireless.</summary>
    Local,
}

/// <summary>Queries the network connection in the background, at most every five seconds.</summary>
internal static class NetworkWatch
{
    private static readonly TimeSpan _interval = TimeSpan.FromSeconds(5);

    private static volatile NetworkReach _reach;
    private static long _lastQueryTime;
    private static Task? _query;

    public static NetworkReach Reach
    {
        get
        {
            if (_query is { IsCompleted: false } || (_lastQueryTime != 0 && Stopwatch.GetElapsedTime(_lastQueryTime) < _interval))
                return _reach;
            _lastQueryTime = Stopwatch.GetTimestamp();
            _query = Task.Run(static () => _reach = Find());
            return _reach;
        }
    }

    private static NetworkReach Find()
    {
        try
        {
            IEnumerable<NetworkInterface> cards = NetworkInterface
                .GetAllNetworkInterfaces()
                .Where(static card => card.OperationalStatus == OperationalStatus.Up);
            return cards.Select(ReachOf).Append(NetworkReach.None).Max();
        }
        catch (NetworkInformationException)
        {
            return NetworkReach.None;
        }
    }

    private static NetworkReach ReachOf(NetworkInterface card) =>
        card.NetworkInterfaceType switch
        {
            NetworkInterfaceType.Loopback or NetworkInterfaceType.Tunnel => NetworkReach.None,
            NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 or NetworkInterfaceType.Ppp => NetworkReach.Mobile,
            _ => NetworkReach.Local,
        };
}
