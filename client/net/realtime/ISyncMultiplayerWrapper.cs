namespace Zorvik.Network;

/// <summary>One racer of a race over the network.</summary>
/// <param name="PlayerId">The number in the session.</param>
/// <param name="InitialRaceRanking">The place on the grid, from 0.</param>
/// <param name="IsLocal">Simulated on this device.</param>
/// <param name="IsHero">This device's own player.</param>
public sealed record RacerData(int PlayerId, int InitialRaceRanking, bool IsLocal, bool IsHero);

/// <summary>
/// Carries the messages of a race between the players. Its events may come on any thread. Only it knows who sent what, so it must drop what
/// a player says in the server's name, or about a car that someone else drives.
/// </summary>
public interface ISyncMultiplayerWrapper
{
    event Action<byte[]> ReceiveMessage;
    event Action<int> DisconnectPlayer;

    /// <summary>The old number, then the new one.</summary>
    event Action<int, int> ChangePlayerId;

    bool IsConnected { get; }

    /// <summary>Time to the server and back.</summary>
    int PingInMilliseconds { get; }

    /// <summary>Everybody who takes part.</summary>
    IReadOnlyList<RacerData> RacerDataArray { get; }

    void SendMessage(byte[] message, bool isReliable);
    void SimulationLocallySetted(int clientId);
    void NetworkError(int clientId, int causeId, int dataInMilliseconds);
}
