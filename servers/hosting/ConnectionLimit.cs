using System.Collections.Concurrent;
using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Zorvik.Servers;

/// <summary>Limits the number of open connections per network, so that one network can't use up all connections.</summary>
internal sealed class ConnectionLimit
{
    private readonly ConcurrentDictionary<IPAddress, int> _open = new();

    public async Task HandleConnection(ConnectionContext connection, ConnectionDelegate next)
    {
        IPAddress from = ClientNetwork.Find((connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None);
        try
        {
            if (_open.AddOrUpdate(from, 1, static (_, count) => count + 1) <= RequestLimits.MaxConnectionsPerNetwork)
                await next(connection);
        }
        finally
        {
            if (_open.AddOrUpdate(from, 0, static (_, count) => count - 1) == 0)
                _open.TryRemove(new(from, 0));
        }
    }
}
