using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Receives the messages and results of a duel.</summary>
internal interface IDuelOutput
{
    /// <summary>Sends a packet. Players who reconnect get the reliable packets that they missed.</summary>
    /// <param name="packet">The buffer is reused after the call.</param>
    void Send(int peerId, ReadOnlySpan<byte> packet, DeliveryIntent intent);

    /// <summary>Closes the player's connection once everything sent has gone out.</summary>
    void Close(int peerId);

    /// <summary>Called when the race starts. From now on, players who leave before the finish lose the duel.</summary>
    void Begin(IReadOnlyList<DuelSeat> players);

    /// <summary>Called when the player can no longer lose the duel, for example because the rival has left.</summary>
    void Release(DuelSeat player);

    /// <summary>Stores the results of all these players, or of none, and sets their rewards.</summary>
    void SaveResults(IReadOnlyList<DuelSeat> players);

    /// <summary>Increases the player's rewards after a watched advert. Returns the added research points.</summary>
    DuelRewards Boost(DuelSeat player);
}
