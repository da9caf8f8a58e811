namespace Zorvik.Network;

/// <summary>The address of a duel, and the token for joining it.</summary>
public sealed record RTSessionAddress(string Host, int Port, string AccessToken);

/// <summary>The player's connection to a duel. It sends packets immediately, and receives them once per frame.</summary>
public sealed class BackendRTComponent : Component
{
    private readonly RTPacket _outgoing = new();
    private readonly RTPacket _incoming = new();
    private IDuelLink? _link;
    private RTSessionAddress? _address;
    private Action<bool>? _onReady;
    private Action<RTPacket>? _onPacket;
    private bool _wasReady;

    /// <summary>Opens the connections to duels. Set by the program at its start.</summary>
    public static IDuelConnector? DuelConnector { get; set; }

    /// <summary>Whether a broken connection to the duel is being restored.</summary>
    public bool IsReturning => _wasReady && _link is { State: DuelLinkState.Connecting };

    /// <param name="onReady">Called with true when the duel's server responds, and with false when the connection has failed.</param>
    /// <param name="onPacket">Called with each received packet. The packet object is reused for the next one.</param>
    public void Configure(RTSessionAddress address, Action<bool> onReady, Action<RTPacket> onPacket)
    {
        _address = address;
        _onReady = onReady;
        _onPacket = onPacket;
    }

    public void Connect()
    {
        Disconnect();
        if (_address is null || DuelConnector is null)
            throw new InvalidOperationException("The duel's address is missing");
        _link = DuelConnector.Open();
        _link.Connect(_address.Host, _address.Port, _address.AccessToken);
    }

    public void Disconnect()
    {
        IDuelLink? link = _link;
        _link = null;
        _wasReady = false;
        link?.Disconnect();
    }

    public void SendData(int opCode, DeliveryIntent intent, RTData data, ReadOnlySpan<int> targets) =>
        _link?.Send(_outgoing.Write(opCode, sender: 0, intent, targets, data), intent);

    public void SendBytes(int opCode, DeliveryIntent intent, ReadOnlySpan<byte> bytes, ReadOnlySpan<int> targets) =>
        _link?.Send(_outgoing.Write(opCode, sender: 0, intent, targets, bytes), intent);

    protected override void OnFrame()
    {
        // A handler may end the session, or start the next one.
        IDuelLink? link = _link;
        while (link is not null && link == _link && link.TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited))
        {
            if (!_incoming.TryRead(packet))
            {
                Logger.LogError(nameof(BackendRTComponent), $"Received {packet.Length} bytes that aren't a packet");
                continue;
            }
            _incoming.SecondsWaited = secondsWaited;
            _onPacket?.Invoke(_incoming);
        }
        if (link is null || link != _link)
            return;
        if (link.State == DuelLinkState.Ready && !_wasReady)
        {
            _wasReady = true;
            _onReady?.Invoke(true);
        }
        else if (link.State == DuelLinkState.Broken)
        {
            Disconnect();
            _onReady?.Invoke(false);
        }
    }

    protected override void OnDestroy() => Disconnect();
}
