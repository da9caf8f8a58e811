using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>The services' side of the connection to a player.</summary>
internal interface IDuelConnection
{
    /// <summary>Whether the player's game runs in this process.</summary>
    bool IsOwn => false;

    /// <summary>Whether the connection stays on this machine, and so works without a network.</summary>
    bool IsLocal => IsOwn;

    /// <summary>Whether this machine has lost the network over which the player was connected.</summary>
    bool IsCutOff => false;

    /// <param name="packet">The buffer is reused after the call.</param>
    void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent);

    void Close();
}

/// <summary>A duel with the connections of its players. Packets may arrive on several threads.</summary>
internal sealed class DuelRoom(
    Func<IDuelOutput, Duel> make,
    Action<IReadOnlyList<DuelSeat>> begin,
    Action<IReadOnlyList<DuelSeat>> release,
    Action<IReadOnlyList<DuelSeat>> keep,
    Func<DuelSeat, DuelRewards> boost
) : IDuelOutput
{
    private readonly Lock _lock = new();
    private readonly Dictionary<int, IDuelConnection> _connections = [];
    private readonly Dictionary<int, ResendBuffer> _resendBuffers = [];
    private readonly RTPacket _incoming = new();
    private Duel? _duel;

    private Duel Duel => _duel ??= make(this);

    /// <summary>Updates the duel. Returns false if no player takes part any more.</summary>
    public bool Tick(DateTimeOffset time)
    {
        lock (_lock)
        {
            Duel.Tick(time);
            return !Duel.IsOver;
        }
    }

    /// <summary>Ends the duel and disconnects its players. Returns the players without a result.</summary>
    public IReadOnlyList<DuelSeat> Close()
    {
        lock (_lock)
        {
            IReadOnlyList<DuelSeat> left = Duel.Stop();
            foreach (IDuelConnection connection in _connections.Values)
                connection.Close();
            _connections.Clear();
            return left;
        }
    }

    /// <summary>Connects a player to the duel, and closes their previous connection. Players who have left the duel can't return.</summary>
    /// <param name="received">The number of reliable packets that the player has received. The missing ones are sent again.</param>
    /// <returns>The number of reliable packets received from the player, or null if joining isn't possible.</returns>
    public int? Join(int peerId, IDuelConnection connection, int received = 0)
    {
        lock (_lock)
        {
            ResendBuffer memory = FindMemory(peerId);
            if (
                Duel.IsOver
                || Duel.Find(peerId) is not { Finish: not (DuelFinish.Drop or DuelFinish.RageQuit) } player
                || memory.GetMissedPackets(received) is not { } missed
            )
                return null;
            if (_connections.Remove(peerId, out IDuelConnection? previous))
                previous.Close();
            _connections[peerId] = connection;
            foreach (byte[] packet in missed)
                connection.Send(packet, DeliveryIntent.RELIABLE);
            player.IsOwn = connection.IsOwn;
            player.IsLocal = connection.IsLocal;
            Duel.Connect(player);
            return memory.ReceivedCount;
        }
    }

    /// <param name="isBroken">Whether the connection broke, instead of being closed by the player's game.</param>
    public void Leave(int peerId, IDuelConnection connection, bool isBroken, DateTimeOffset time)
    {
        lock (_lock)
        {
            if (_connections.GetValueOrDefault(peerId) != connection)
                return;
            _connections.Remove(peerId);
            if (Duel.Find(peerId) is not { } player)
                return;
            Duel.Disconnect(player, time, isBroken ? () => connection.IsCutOff : null);
            if (isBroken)
                player.ClearMissed?.Invoke();
        }
    }

    /// <summary>Passes a player's packet to the duel. Drops invalid packets.</summary>
    public void Receive(int peerId, IDuelConnection connection, ReadOnlyMemory<byte> packet, DateTimeOffset time)
    {
        lock (_lock)
        {
            if (_connections.GetValueOrDefault(peerId) != connection)
                return;
            FindMemory(peerId).AddReceived(packet.Span);
            if (Duel.Find(peerId) is not { } player || !_incoming.TryRead(packet))
                return;
            try
            {
                Duel.Receive(player, _incoming, time);
            }
            catch (InvalidDataException)
            {
                // Drop a packet in which a value is missing.
            }
        }
    }

    void IDuelOutput.Send(int peerId, ReadOnlySpan<byte> packet, DeliveryIntent intent)
    {
        FindMemory(peerId).AddSent(packet);
        _connections.GetValueOrDefault(peerId)?.Send(packet, intent);
    }

    void IDuelOutput.Close(int peerId) => _connections.GetValueOrDefault(peerId)?.Close();

    void IDuelOutput.Begin(IReadOnlyList<DuelSeat> players) =>
        begin([.. players.Where(static player => player is { IsOwn: true, IsConnected: true })]);

    void IDuelOutput.Release(DuelSeat player)
    {
        if (player.IsOwn)
            release([player]);
    }

    void IDuelOutput.SaveResults(IReadOnlyList<DuelSeat> players) => keep(players);

    DuelRewards IDuelOutput.Boost(DuelSeat player) => boost(player);

    private ResendBuffer FindMemory(int peerId)
    {
        if (!_resendBuffers.TryGetValue(peerId, out ResendBuffer? memory))
        {
            memory = new ResendBuffer();
            _resendBuffers[peerId] = memory;
        }
        return memory;
    }
}
