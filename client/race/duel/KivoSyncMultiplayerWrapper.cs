using System.Text;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Network;

/// <summary>The race's access to a duel session: the grid, the messages between the games, and the duel server's responses.</summary>
public sealed class KivoSyncMultiplayerWrapper : ISyncMultiplayerWrapper, IDeletable
{
    private RacerData[] _racerData;
    private GSRTManager? _manager;
    private Listeners<Action<DateTime>> _startRaceSynchronized;
    private Listeners<Action<byte[]>> _receiveMessage;
    private Listeners<Action<int>> _disconnectPlayer;
    private Listeners<Action<int, int>> _changePlayerId;
    private Listeners<Action<DuelRewardsHolder>> _duelResultsUpdated;

    /// <param name="opponentCount">All cars except the player's.</param>
    public KivoSyncMultiplayerWrapper(int opponentCount)
    {
        _manager = GSRTManager.Instance;
        _manager.PlayerIdChanged += OnPlayerIdChanged;
        _manager.PacketReceived += OnPacketReceived;
        _manager.StartRaceSynchronized += OnStartRaceSynchronized;
        _manager.PlayerDisconnected += OnPlayerDisconnected;
        DuelRewardsHolder.ElementUpdated += OnResultsUpdated;
        _racerData = MakeGrid(opponentCount);
    }

    /// <summary>Raised with the start time, on the clock that both players share.</summary>
    public event Action<DateTime> StartRaceSynchronized
    {
        add => _startRaceSynchronized.Add(value);
        remove => _startRaceSynchronized.Remove(value);
    }

    public event Action<byte[]> ReceiveMessage
    {
        add => _receiveMessage.Add(value);
        remove => _receiveMessage.Remove(value);
    }

    public event Action<int> DisconnectPlayer
    {
        add => _disconnectPlayer.Add(value);
        remove => _disconnectPlayer.Remove(value);
    }

    public event Action<int, int> ChangePlayerId
    {
        add => _changePlayerId.Add(value);
        remove => _changePlayerId.Remove(value);
    }

    public event Action<DuelRewardsHolder> DuelResultsUpdated
    {
        add => _duelResultsUpdated.Add(value);
        remove => _duelResultsUpdated.Remove(value);
    }

    /// <summary>Whether the server has sent the start time.</summary>
    public bool IsConnected { get; private set; }
    public IReadOnlyList<RacerData> RacerDataArray => _racerData;
    public DuelRewardsHolder DuelRewardsHolder { get; } = new();

    /// <summary>The manager of the duel session; null after <see cref="Delete"/>.</summary>
    public GSRTManager? MultiplayerManagerComponent => _manager;
    public int PingInMilliseconds => Session?.InstantPingMS ?? 0;
    public int MaxPingMS => Session?.MaxPingMS ?? 0;
    public int MinPingMS => Session?.MinPingMS ?? 0;
    public int GlobalPingMS => Session?.GlobalPingMS ?? 0;
    public int PlayerId => Session?.PeerId ?? 0;

    /// <summary>The rival's id; negative if this game drives the rival's car.</summary>
    public int OpponentId => Session is { OpponentsPeerIds: [var opponent] } ? opponent : -PlayerId;
    public bool IsOpponentHuman => OpponentId >= 0;
    public KivoPublicPlayerProfile? OpponentPublicProfile => Session?.OpponentProfile;
    public int RandomSeed => Session?.RandomSeed ?? -1;

    /// <summary>Whether this game has taken over the car of a human rival who left.</summary>
    public bool SwitchedFromHumanToAI => Session?.SwitchedFromHumanToAI == true;

    /// <summary>Whether the rival has left, so the player can't lose.</summary>
    public bool CannotLose => Session?.CannotLose == true;

    private GSRTSessionInfo? Session => _manager?.RTSessionInfo;

    // Messages to the rival's game. The duel manager chooses how they are delivered, so `isReliable` has no effect.

    public void SendMessage(byte[] message, bool isReliable)
    {
        WarnIfEmpty(message);
        _manager?.SendBytesArrayToAll(OPCodes.MultiplayerData, message);
    }

    public void SendMessageToClient(int playerId, byte[] message, bool isReliable)
    {
        WarnIfEmpty(message);
        _manager?.SendBytesArrayToPlayer(OPCodes.MultiplayerData, message, playerId);
    }

    // Messages to the duel server.

    public void SendReadyToStartRace() => _manager?.SendIsReadyToServer();

    public void SendDeckSelection(int deckIndex) => _manager?.SendDeckSelection(deckIndex);

    public void PlayerPassedSector(int sectorIndex, long sectorTicks) =>
        _manager?.SendSectorPassedToServer(PlayerId, sectorIndex, sectorTicks);

    public void OpponentPassedSector(int sectorIndex, long sectorTicks) =>
        _manager?.SendSectorPassedToServer(OpponentId, sectorIndex, sectorTicks);

    public void PlayerFinishedRace(long chronoTicks, float safetyRating, float raceSafeness, float raceDifficultyFactor) =>
        _manager?.SendRaceFinishedToServer(PlayerId, chronoTicks, safetyRating, raceSafeness, raceDifficultyFactor);

    public void OpponentFinishedRace(long chronoTicks, float safetyRating, float raceSafeness, float raceDifficultyFactor) =>
        _manager?.SendRaceFinishedToServer(OpponentId, chronoTicks, safetyRating, raceSafeness, raceDifficultyFactor);

    public void PlayerAbandonRace() => _manager?.SendRaceAbandonedToServer(PlayerId);

    public void OpponentAbandonRace() => _manager?.SendRaceAbandonedToServer(OpponentId);

    public void PlayerGiveUpRace() => _manager?.SendGiveUpToServer();

    public void BoostDuelRewardsAdWatched() => _manager?.SendDuelRewardAdWatchedToServer();

    public void NetworkError(int clientId, int causeId, int dataInMilliseconds)
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is IKivoRaceMode race)
            race.NetworkError(clientId, causeId, dataInMilliseconds);
        _manager?.SendBadConnectionToServer();
    }

    public void SimulationLocallySetted(int clientId) { }

    public void Disconnect() => _manager?.Disconnect(nameof(KivoSyncMultiplayerWrapper) + " - Disconnect()", triggerError: false);

    /// <summary>Stops listening to the session. Keeps the results, which other objects may still use.</summary>
    public void Delete()
    {
        if (_manager is { } manager && manager != null)
        {
            manager.PlayerIdChanged -= OnPlayerIdChanged;
            manager.PacketReceived -= OnPacketReceived;
            manager.StartRaceSynchronized -= OnStartRaceSynchronized;
            manager.PlayerDisconnected -= OnPlayerDisconnected;
        }
        DuelRewardsHolder.ElementUpdated -= OnResultsUpdated;
        _racerData = [];
        _manager = null;
        _startRaceSynchronized = default;
        _receiveMessage = default;
        _disconnectPlayer = default;
        _duelResultsUpdated = default;
    }

    /// <summary>
    /// Places the players in the middle of the grid and the other drivers around them. Both games create the same grid, because they use the duel's
    /// seed.
    /// </summary>
    private RacerData[] MakeGrid(int opponentCount)
    {
        int[] players = Session?.SortedPhysicalPlayersPeerIds ?? [PlayerId];
        int highest = Math.Max(0, players.Max());
        int lowest = players.Min();
        int fillers = Math.Max(0, opponentCount + 1 - players.Length);
        List<int> ids = [.. Enumerable.Range(highest + 1, fillers)];
        SharedRandom.State before = SharedRandom.Current;
        SharedRandom.Seed(RandomSeed);
        ids.Shuffle();
        SharedRandom.Current = before;
        ids.InsertRange((fillers + 1) / 2, players);

        int own = PlayerId;
        bool isAlone = !IsOpponentHuman;
        var grid = new RacerData[ids.Count];
        for (int place = 0; place < grid.Length; place++)
        {
            int id = ids[place];
            // Each of the two games simulates some of the other cars.
            bool isOwnShare = !players.Contains(id) && id % players.Length + lowest == own;
            bool isLocal = id == own || isAlone || isOwnShare;
            grid[place] = new RacerData(id, place, isLocal, id == own);
        }
        LogGrid(grid);
        return grid;
    }

    private static void LogGrid(RacerData[] grid)
    {
        var text = new StringBuilder($"Racer data array : (length = {grid.Length})");
        foreach (RacerData racer in grid)
        {
            text.Append(
                $"\nGrid position : {racer.InitialRaceRanking} - Player ID : {racer.PlayerId} - IsLocal : {racer.IsLocal} - IsHero : {racer.IsHero}"
            );
        }
        Logger.Log(nameof(KivoSyncMultiplayerWrapper), text.ToString());
    }

    private static void WarnIfEmpty(byte[] message)
    {
        if (message.Length == 0)
            Logger.LogWarning(nameof(KivoSyncMultiplayerWrapper), "Null or empty message will be sent !");
    }

    private void OnPlayerIdChanged(int oldId, int newId)
    {
        for (int i = 0; i < _racerData.Length; i++)
            if (_racerData[i].PlayerId == oldId)
                _racerData[i] = _racerData[i] with { PlayerId = newId };
        _changePlayerId.Alive?.Invoke(oldId, newId);
    }

    private void OnPacketReceived(RTPacket packet)
    {
        RTData data = packet.Data;
        switch (packet.OpCode)
        {
            case OPCodes.MultiplayerData:
                Receive(packet);
                break;
            case OPCodes.SectorData when TryFindDuellist(data, "sector", out bool isPlayer):
                DuelRewardsHolder.SectorTicksReceived(isPlayer, data.GetInt(DataKeys.SectorIndex), data.GetLong(DataKeys.SectorTicks));
                break;
            case OPCodes.RaceData when TryFindDuellist(data, "chrono", out bool isPlayer):
                DuelRewardsHolder.ChronoTicksReceived(isPlayer, data.GetLong(DataKeys.ChronoTicks));
                break;
            case OPCodes.SectorData or OPCodes.RaceData:
                break;
            case OPCodes.MainQuestRewards:
                DuelRewardsHolder.MainQuestRewardsReceived(
                    data.GetInt(DataKeys.DeltaSkillApplied),
                    data.GetInt(DataKeys.KivoTicketsEarned),
                    RnDHelpers.ReadRarity(data.GetInt(DataKeys.LootBoxRarity)),
                    (FinishState)data.GetInt(DataKeys.FinishState),
                    data.GetInt(DataKeys.XpEarned),
                    data.GetInt(DataKeys.BonusResourcePoints)
                );
                break;
            case OPCodes.SideQuestRewards:
                DuelRewardsHolder.SideQuestRewardsReceived(
                    data.GetInt(DataKeys.Sector1ResourcePoints),
                    data.GetInt(DataKeys.Sector2ResourcePoints),
                    data.GetInt(DataKeys.Sector3ResourcePoints)
                );
                break;
            case OPCodes.BoostRewards:
                Logger.Log(nameof(KivoSyncMultiplayerWrapper), "Rewards boosted by ad watched !");
                DuelRewardsHolder.BoostRewardsReceived(
                    data.GetInt(DataKeys.BonusResourcePoints),
                    data.GetInt(DataKeys.Sector1ResourcePoints),
                    data.GetInt(DataKeys.Sector2ResourcePoints),
                    data.GetInt(DataKeys.Sector3ResourcePoints)
                );
                break;
            default:
                throw new NotImplementedException(
                    $"This type of packet shouldn't have been send to the multiplayer wrapper (type = {packet.OpCode})"
                );
        }
    }

    /// <summary>Passes on messages from the rival's game, except those that only the server may send.</summary>
    private void Receive(RTPacket packet)
    {
        ReadOnlySpan<byte> bytes = packet.Payload.Span;
        if (packet.Sender != OpponentId || bytes.IsEmpty || bytes[0] == (byte)MessageType.ServerDisconnection)
            return;
        _receiveMessage.Alive?.Invoke(bytes.ToArray());
    }

    private bool TryFindDuellist(RTData data, string what, out bool isPlayer)
    {
        int id = data.GetInt(DataKeys.PlayerPeerID);
        isPlayer = id == PlayerId;
        if (isPlayer || id == OpponentId)
            return true;
        Logger.Log(nameof(KivoSyncMultiplayerWrapper), $"Received {what} value for player with peer ID = {id} should not happen");
        return false;
    }

    private void OnStartRaceSynchronized(DateTime startTime)
    {
        Utils.InvokeEach(_startRaceSynchronized.Alive, handler => handler(startTime));
        IsConnected = true;
    }

    private void OnPlayerDisconnected(int peerId) => _disconnectPlayer.Alive?.Invoke(peerId);

    private void OnResultsUpdated() => _duelResultsUpdated.Alive?.Invoke(DuelRewardsHolder);
}
