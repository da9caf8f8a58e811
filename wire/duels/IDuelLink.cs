namespace Zorvik.Network;

public enum DuelLinkState
{
    /// <summary>Also while a line that has broken is made anew.</summary>
    Connecting = 0,
    Ready = 1,

    /// <summary>Refused, or lost for good.</summary>
    Broken = 2,
}

/// <summary>Carries one player's packets to a duel and back. It is asked once a frame, so nothing comes in between.</summary>
public interface IDuelLink
{
    DuelLinkState State { get; }

    /// <param name="accessToken">Tells the duel who comes.</param>
    void Connect(string host, int port, string accessToken);

    /// <summary>The bytes belong to the caller again at once.</summary>
    void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent);

    /// <param name="secondsWaited">How long ago it arrived.</param>
    bool TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited);

    void Disconnect();
}

/// <summary>The way to the duels. The program chooses it at its start.</summary>
public interface IDuelConnector
{
    IDuelLink Open();

    /// <summary>Duels in the same process go by the game's clock.</summary>
    void Step(double seconds);
}
