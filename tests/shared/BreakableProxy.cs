using System.Net;
using System.Net.Sockets;

namespace Zorvik;

/// <summary>Forwards connections from one local port to another. Tests can break the connections.</summary>
internal sealed class BreakableProxy : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly List<TcpClient> _clients = [];
    private volatile bool _isBroken;

    public BreakableProxy(int port)
    {
        _listener.Start();
        Port = ((IPEndPoint)_listener.LocalEndpoint).Port;
        _ = ForwardConnections(port);
    }

    public int Port { get; }

    /// <summary>Called for each new connection. Returns the number of bytes after which the connection breaks.</summary>
    public Func<int> GetMaxBytes { get; set; } = static () => int.MaxValue;

    /// <summary>Round-trip time of the data, and the delay of a new connection.</summary>
    public TimeSpan RoundTripTime { get; set; }

    /// <summary>Drops all connections, and refuses new connections until <see cref="Repair"/> is called.</summary>
    public void Break()
    {
        _isBroken = true;
        lock (_clients)
            _clients.ForEach(static end => end.Dispose());
    }

    public void Repair() => _isBroken = false;

    public void Dispose() => _listener.Dispose();

    /// <param name="last">The previous transfer, which has to arrive first.</param>
    private static async Task Forward(NetworkStream end, byte[] bytes, Task way, Task last)
    {
        await last;
        await way;
        await end.WriteAsync(bytes);
    }

    private async Task ForwardConnections(int port)
    {
        while (true)
        {
            TcpClient near = await _listener.AcceptTcpClientAsync();
            TcpClient far = new();
            lock (_clients)
                _clients.AddRange([near, far]);
            if (_isBroken)
                near.Dispose();
            else
                await far.ConnectAsync(IPAddress.Loopback, port);
            if (_isBroken)
                continue;
            int left = GetMaxBytes();
            Task open = Task.Delay(RoundTripTime);
            _ = Carry(near, far);
            _ = Carry(far, near);

            async Task Carry(TcpClient from, TcpClient to)
            {
                using (from)
                using (to)
                {
                    await open;
                    Task last = Task.CompletedTask;
                    byte[] bytes = new byte[100];
                    while (await from.GetStream().ReadAsync(bytes) is > 0 and int length && Interlocked.Add(ref left, -length) > 0)
                        last = Forward(to.GetStream(), bytes[..length], Task.Delay(RoundTripTime / 2), last);
                    await last;
                }
            }
        }
    }
}
