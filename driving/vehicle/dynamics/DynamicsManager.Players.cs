namespace Zorvik.Vehicle;

/// <summary>The players of a network race.</summary>
public sealed partial class DynamicsManager
{
    private readonly List<NetworkClientPlayer> _networkClientPlayers = [];

    public NetworkClientPlayer? HeroNetworkClientPlayer { get; private set; }
    public int NetworkClientPlayerCount => _networkClientPlayers.Count;

    /// <summary>
    /// Number of vehicles in a network race that this device simulates, including the player's own. Counted at the start of the race.
    /// </summary>
    public int NetworkClientPlayerSimulatedLocallyCount { get; private set; }
    public int NetworkClientPlayerControlledRemotelyCount => NetworkClientPlayerCount - NetworkClientPlayerSimulatedLocallyCount;

    /// <summary>
    /// Whether only the vehicles of the player and their rival are synchronised over the network. A debug setting enables this in duels.
    /// </summary>
    public bool OnlySynchronizeVillainRemotely { get; set; }

    public bool TryAddNetworkClientPlayer(NetworkClientPlayer networkClientPlayer)
    {
        lock (_locker)
        {
            if (_networkClientPlayers.Contains(networkClientPlayer))
                return false;
            _networkClientPlayers.Add(networkClientPlayer);
            if (networkClientPlayer.IsHero)
                HeroNetworkClientPlayer = networkClientPlayer;
            return true;
        }
    }

    public bool TryRemoveNetworkClientPlayer(NetworkClientPlayer networkClientPlayer)
    {
        lock (_locker)
        {
            if (ReferenceEquals(HeroNetworkClientPlayer, networkClientPlayer))
                HeroNetworkClientPlayer = null;
            return _networkClientPlayers.Remove(networkClientPlayer);
        }
    }

    public void UpdateNetworkClientPlayerSimulatedLocallyCount()
    {
        int count = 0;
        foreach (NetworkClientPlayer player in _networkClientPlayers)
            if (player.IsSimulatedLocally)
                count++;
        NetworkClientPlayerSimulatedLocallyCount = count;
    }

    public NetworkClientPlayer? TryGetClientPlayer(Dynamics dynamics)
    {
        foreach (NetworkClientPlayer player in _networkClientPlayers)
            if (ReferenceEquals(player.Dynamics, dynamics))
                return player;
        return null;
    }

    public NetworkClientPlayer? TryGetClientPlayer(int clientID)
    {
        foreach (NetworkClientPlayer player in _networkClientPlayers)
            if (player.Id == clientID)
                return player;
        return null;
    }
}
