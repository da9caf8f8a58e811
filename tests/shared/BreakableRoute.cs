using System.Net;
using System.Net.Sockets;

namespace Zorvik;

/// <summary>Leads from one port of this machine to another, until it breaks.</summary>
internal sealed class BreakableRoute : IDisposable
{
    private readonly TcpListener _door = new(IPAddress.Loopback, 0);
    private readonly List<TcpClient> _ends = [];
    private volatile bool _isBroken;

    public BreakableRoute(int port)
    {
        _door.Start();
        Port = ((IPEndPoint)_door.LocalEndpoint).Port;
        _ = Lead(port);
    }

    public int Port { get; }

    /// <summary>After so many bytes each new connection breaks by itself.</summary>
    public Func<int> Life { get; set; } = static () => int.MaxValue;

    /// <summary>A word and its answer take so long, as does getting through at all.</summary>
    public TimeSpan Ping { get; set; }

    /// <summary>Nothing that is under way arrives, and nobody gets through until it is mended.</summary>
    public void Break()
    {
        _isBroken = true;
        lock (_ends) _ends.ForEach(static end => end.Dispose());
    }

    public void Mend() => _isBroken = false;

    public void Dispose() => _door.Dispose();

    /// <param name="last">What was said before comes first.</param>
    private static async Task Bring(NetworkStream end, byte[] bytes, Task way, Task last)
    {
        await last;
        await way;
        await end.WriteAsync(bytes);
    }

    private async Task Lead(int port)
    {
        while (true)
        {
            TcpClient near = await _door.AcceptTcpClientAsync(), far = new();
            lock (_ends) _ends.AddRange([near, far]);
            if (_isBroken) near.Dispose();
            else await far.ConnectAsync(IPAddress.Loopback, port);
            if (_isBroken) continue;
            int left = Life();
            Task open = Task.Delay(Ping);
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
                        last = Bring(to.GetStream(), bytes[..length], Task.Delay(Ping / 2), last);
                    await last;
                }
            }
        }
    }
}
