namespace Zorvik.Network;

public enum DuelLinkState
{
    /// <summary>Also while a lost connection is being restored.</summary>
    Connecting = 0,
    Ready = 1,

    /// <summary>Refused, or lost permanently.</summary>
    Broken = 2,
}

/// <summary>The connection of one player to a duel. Received packets wait for the next frame.</summary>
public interface IDuelLink
{
    DuelLinkState State { get; }

    /// <param name="accessToken">Identifies the player to the duel.</param>
    void Connect(string host, int port, string accessToken);

    /// <summary>Sends a packet. The caller may reuse the bytes immediately.</summary>
    void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent);

    /// <param name="secondsWaited">Seconds since the packet arrived.</param>
    bool TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited);

    void Disconnect();
}

/// <summary>Opens connections to duels. The program selects the implementation at startup.</summary>
public interface IDuelConnector
{
    IDuelLink Open();

    /// <summary>Advances duels in the same process, which use the game's clock.</summary>
    void Step(double seconds);
}
