using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Where a duel's messages and results go.</summary>
internal interface IDuelOutput
{
    /// <summary>Whoever has lost his line for a moment hears it when he comes back, if it must arrive.</summary>
    /// <param name="packet">Used again after the call.</param>
    void Send(int peerId, ReadOnlySpan<byte> packet, DeliveryIntent intent);

    /// <summary>Ends the player's connection, once all that was sent has gone out.</summary>
    void Close(int peerId);

    /// <summary>The race is on: from now on these players have left whatever they don't end.</summary>
    void Begin(IReadOnlyList<DuelSeat> players);

    /// <summary>The player can't lose any more: he has arrived first, his rival is out, or his own line may have been cut by the services.</summary>
    void Release(DuelSeat player);

    /// <summary>Keeps what the duel has brought all of these players, or nothing, and notes it with them.</summary>
    void SaveResults(IReadOnlyList<DuelSeat> players);

    /// <summary>Makes the most of the player's reward. Answers the research points that are added.</summary>
    DuelRewards Boost(DuelSeat player);
}
