namespace Zorvik.Network;

/// <summary>A racer in a race over the network.</summary>
/// <param name="PlayerId">The ID in the session.</param>
/// <param name="InitialRaceRanking">The position on the grid, from 0.</param>
/// <param name="IsLocal">Whether the car is simulated on this device.</param>
/// <param name="IsHero">Whether this is the device's own player.</param>
public sealed record RacerData(int PlayerId, int InitialRaceRanking, bool IsLocal, bool IsHero);

/// <summary>
/// Sends the messages of a race between the players. Its events may be raised on any thread. The wrapper must drop messages that the sender has no
/// right to send, such as messages about another player's car.
/// </summary>
public interface ISyncMultiplayerWrapper
{
    event Action<byte[]> ReceiveMessage;
    event Action<int> DisconnectPlayer;

    /// <summary>Raised with the old and the new ID when a player's ID has changed.</summary>
    event Action<int, int> ChangePlayerId;

    bool IsConnected { get; }

    /// <summary>Round-trip time to the server.</summary>
    int PingInMilliseconds { get; }

    /// <summary>All drivers in the race, including AI drivers.</summary>
    IReadOnlyList<RacerData> RacerDataArray { get; }

    void SendMessage(byte[] message, bool isReliable);
    void SimulationLocallySetted(int clientId);
    void NetworkError(int clientId, int causeId, int dataInMilliseconds);
}
