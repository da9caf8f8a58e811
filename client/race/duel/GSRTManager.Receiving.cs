using System.Collections;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using static GameManager;
using static Zorvik.Network.GSRTServer;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

// Handles the duel server's messages, and the clock that both players share.
public sealed partial class GSRTManager
{
    private const long TicksPerMillisecond = TimeSpan.TicksPerMillisecond;

    private static readonly DateTime _latestTime = new(9000, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Longest time over which the clock requests are spread, in seconds.</summary>
    private const float MaxSynchronizationSeconds = 20f;

    private const float MaxFrameSeconds = 1f / 3f;

    private const int MaxPlayers = 2;

    /// <summary>
    /// The highest valid peer ID of a player. It is far below int.MaxValue, because the AI drivers on the grid get the IDs above those of the
    /// players.
    /// </summary>
    private const int MaxPeerId = 1_000_000;

    private Routine? _sendSynchronizationPacketsRoutine;
    private bool _isClockRepeaterFailSafeEnabled;

    // Seconds.
    private float _clockRepeaterFailSafeDurationSec;
    private float _clockRepeaterFailSafeTimer;

    internal void OnPacketReceived(RTPacket packet)
    {
        if (_backendRTComponent is null || _realTimeSessionInfo is not { } session)
        {
            Logger.LogWarning(nameof(GSRTManager), "Packet ignored, No backendRTComponent or no realTimeSessionInfo");
            return;
        }
        try
        {
            Handle(packet, session);
        }
        catch (InvalidDataException error)
        {
            Logger.LogError(nameof(GSRTManager), $"Packet ignored (code = {packet.OpCode}) : {error.Message}", error);
        }
    }

    private void Handle(RTPacket packet, GSRTSessionInfo session)
    {
        RTData data = packet.Data;
        switch (packet.OpCode)
        {
            case OPCodes.DeckSelection:
                session.OpponentProfile?.SelectDeck(data.GetInt(DataKeys.DeckIndex));
                break;
            case OPCodes.LoadScene:
                LoadSelectedRace(data, session);
                break;
            case OPCodes.SyncClock:
                StopSynchronization();
                _sendSynchronizationPacketsRoutine = StartRoutine(SendSynchronizationPacketsRoutine());
                Acknowledge(packet.OpCode);
                break;
            case OPCodes.StartRace:
                StartRace(data, session);
                Acknowledge(packet.OpCode);
                break;
            case OPCodes.DisconnectPlayer:
                int lost = data.GetInt(DataKeys.PlayerPeerID);
                if (lost == session.PeerId)
                {
                    Disconnect(nameof(GSRTManager) + " - OnPacketReceived(DisconnectPlayer)", triggerError: true);
                    SecondsToDecision = 0f;
                }
                else
                    RaisePlayerDisconnected(lost);
                Acknowledge(packet.OpCode);
                break;
            case OPCodes.ChangePlayerPeerId:
                int oldId = data.GetInt(DataKeys.PlayerPeerID);
                int newId = ValidatePeerId(data.GetInt(DataKeys.NewPeerID));
                session.CannotLose |= data.Has(DataKeys.CannotLose);
                session.ChangePeerId(oldId, newId);
                RaisePlayerIdChanged(oldId, newId);
                Acknowledge(packet.OpCode);
                break;
            case OPCodes.MainQuestRewards:
                _isClockRepeaterFailSafeEnabled = false;
                session.IsDecided = true;
                _packetReceived.Alive?.Invoke(packet);
                break;
            case OPCodes.MultiplayerData or OPCodes.SectorData or OPCodes.RaceData or OPCodes.SideQuestRewards or OPCodes.BoostRewards:
                _packetReceived.Alive?.Invoke(packet);
                break;
            case OPCodes.InitialClockSynchronization:
                SetClock(data, session, GetWaitedTicks(packet));
                break;
            case OPCodes.RepeatedClockSynchronization:
                MeasurePing(data, session, SharedTicks - GetWaitedTicks(packet));
                break;
            case OPCodes.ClockRepeater:
                _clockRepeaterFailSafeTimer = 0f;
                SendRepeatedSynchronizationToServer(data.GetInt(DataKeys.ClockIndex));
                break;
            default:
                Logger.LogError(nameof(GSRTManager), $"Packet op code not recognized (code = {packet.OpCode})");
                break;
        }
    }

    // Separate methods, because the lambdas' captures would otherwise be allocated for every packet.

    private void RaisePlayerDisconnected(int player) => Utils.InvokeEach(_playerDisconnected.Alive, handler => handler(player));

    private void RaisePlayerIdChanged(int oldId, int newId) => Utils.InvokeEach(_playerIdChanged.Alive, handler => handler(oldId, newId));

    /// <summary>Acknowledges a message. The acknowledgement's code is the message's code plus one.</summary>
    private void Acknowledge(int opCode) => SendReliableEmtpyPacketToServer(opCode + 1);

    /// <summary>Returns how long a packet has waited for the next frame, in ticks. This isn't part of the latency.</summary>
    private static long GetWaitedTicks(RTPacket packet) => (long)(packet.SecondsWaited * TimeSpan.TicksPerSecond);

    private void LoadSelectedRace(RTData data, GSRTSessionInfo session)
    {
        var opponent = new KivoPublicPlayerProfile();
        session.OpponentProfile = opponent;
        if (session.OnBoardingRaceIndex >= 0)
            MakeOpponent(opponent, session);
        else
            ReadOpponent(data.GetString(DataKeys.PlayersPublicProfiles), opponent, session);
        int raceUID = data.GetInt(DataKeys.SelectedRaceUID);
        session.RandomSeed = data.GetInt(DataKeys.RandomSeed);
        // Older hosts in some languages, such as Swedish, write the negative ID of an AI rival with a different minus sign. The ID is then read as 0.
        int[] sorted = Array.ConvertAll(GSRTExtensions.GetIntArray(data, DataKeys.SortedPeerIDs), id => id == 0 ? -session.PeerId : id);
        if (sorted.Length > MaxPlayers)
            throw new InvalidDataException("Too many players for a duel");
        foreach (int peerId in sorted)
            ValidatePeerId(peerId);
        foreach (int peerId in sorted)
            session.PlayerConnected(peerId);
        if (session.ChangedPeerIds is { } changed)
            sorted = Array.ConvertAll(sorted, id => changed.GetValueOrDefault(id, id));
        session.SortedPhysicalPlayersPeerIds = sorted;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeLoadingStartedEvent += OnGameModeLoading;
        if (Call(ref _loadMatchCallback) is { } callback)
            callback(true, opponent, raceUID);
        else
            Logger.LogError(nameof(GSRTManager), "\"LoadMatchCallback\" isn't set : this is not supposed to happen");
    }

    /// <summary>Creates the rival of a tutorial duel. Each race of the tutorial has its own driver.</summary>
    private static void MakeOpponent(KivoPublicPlayerProfile opponent, GSRTSessionInfo session)
    {
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is { } settings
            && KivoPlayerProfile.Current is { } player
        )
            opponent.GenerateKivoPilotProfile(settings.KivoOnBoardingSettings.GetOnBoardingPilotUID(session.OnBoardingRaceIndex), player);
        session.PlayerConnected(-session.PeerId);
        session.IsPlayingAlone = true;
    }

    /// <summary>Reads the rival's profile. A rival without a player id is driven by this game.</summary>
    private static void ReadOpponent(string profiles, KivoPublicPlayerProfile opponent, GSRTSessionInfo session)
    {
        string ownId = GameManager.TryGetInstance?.PlayerProfile?.ServerUID ?? "";
        foreach (JSONNode? profile in JSONNode.Parse(profiles).AsArray)
        {
            if ((profile?[Keys.UID.Value]).AsText == ownId)
                continue;
            if (!opponent.SetFromJSON(profile))
                Logger.LogError(nameof(GSRTManager), "Failed to set opponent profile from received JSON : \n" + profile);
            else if (opponent.PlayerId.Length == 0)
            {
                session.PlayerConnected(-session.PeerId);
                session.IsPlayingAlone = true;
                opponent.SetAI(true);
            }
        }
    }

    private void OnGameModeLoading(GameModeRuntimeData mode)
    {
        if (mode.ModeType == DunvikGameModes.Duel)
            SendReliableEmtpyPacketToServer(OPCodes.LoadSceneAck);
        GameManager.Instance.GameModeLoadingStartedEvent -= OnGameModeLoading;
    }

    private IEnumerator SendSynchronizationPacketsRoutine()
    {
        float allowed = DuelSettings.SynchronizationTimeAllowedMS / 1000f - DuelSettings.MaxPingAllowedMS / 1000f;
        float window = Maths.Clamp(allowed, 0f, MaxSynchronizationSeconds);
        int count = DuelSettings.SynchronizationPacketsDesired;
        float delay = count < 1 ? window : window / count;
        float timer = 0f;
        for (int index = 0; index < count; index++)
        {
            SendInitialSynchronizationToServer(index);
            while (timer < delay)
            {
                timer += Clock.UnscaledFrameTime;
                yield return null;
            }
            timer = 0f;
        }
        _sendSynchronizationPacketsRoutine = null;
    }

    private void StopSynchronization()
    {
        _sendSynchronizationPacketsRoutine?.Stop();
        _sendSynchronizationPacketsRoutine = null;
    }

    private void SetClock(RTData data, GSRTSessionInfo session, long waited)
    {
        long requestTime = data.GetLong(DataKeys.ClientTime);
        long server = data.GetLong(DataKeys.ServerClock);
        session.NewInitialSynchronizationRTTValue((int)((SteadyTicks - waited - requestTime) / TicksPerMillisecond));
        if (ZorvikTime.TryGetInstance is { } clock)
            clock._InitializeReference(ReadTime(server).AddTicks(waited).AddMilliseconds(session.InitialSyncRttMS * 0.5f));
    }

    private static int ValidatePeerId(int peerId) =>
        peerId is <= MaxPeerId and >= -MaxPeerId ? peerId : throw new InvalidDataException($"Invalid peer ID {peerId}");

    private DateTime ReadTime(long ticks) =>
        ticks >= 0 && ticks <= _latestTime.Ticks - _baseDateTime.Ticks
            ? _baseDateTime.AddTicks(ticks)
            : throw new InvalidDataException("Invalid race time");

    private void MeasurePing(RTData data, GSRTSessionInfo session, long now)
    {
        int peerId = data.GetInt(DataKeys.PlayerPeerID);
        long requestTime = data.GetLong(DataKeys.ClientTime);
        long server = data.GetLong(DataKeys.ServerClock);
        if (peerId == session.PeerId)
            session.NewPingValue(2 * (int)((server - requestTime) / TicksPerMillisecond), _pingChanged.Alive);
        if (session.IsPlayingAlone || peerId != session.PeerId)
            session.NewLatencyValue((int)((now - requestTime) / TicksPerMillisecond), _latencyChanged.Alive);
    }

    private void StartRace(RTData data, GSRTSessionInfo session)
    {
        DateTime start = ReadTime(data.GetLong(DataKeys.StartRaceTime));
        StopSynchronization();
        _isClockRepeaterFailSafeEnabled = DuelSettings.IsClientClockRepeaterFailSafeEnabled;
        _clockRepeaterFailSafeTimer = 0f;
        if (session.IsPlayingAlone && session.ChangedPeerIds is { } changed)
        {
            foreach ((int oldId, int newId) in changed)
            {
                if (_playerDisconnected.Alive is not { } disconnected)
                    break;
                Logger.Log(nameof(GSRTManager), $"Forcing disconnect for peer IDs {oldId} and {newId}");
                disconnected(oldId);
                disconnected(newId);
            }
        }
        _startRaceSynchronized.Alive?.Invoke(start);
    }

    /// <summary>Leaves the session when the server hasn't sent a clock message for too long.</summary>
    private void WatchClockRepeater()
    {
        if (!_isClockRepeaterFailSafeEnabled)
            return;
        _clockRepeaterFailSafeTimer += Maths.Clamp(Clock.UnscaledFrameTime, 0f, MaxFrameSeconds);
        if (_clockRepeaterFailSafeTimer <= _clockRepeaterFailSafeDurationSec)
            return;
        _isClockRepeaterFailSafeEnabled = false;
        Disconnect(
            FormattableString.Invariant($"{nameof(GSRTManager)} - _clockRepeaterFailSafeTimer : {_clockRepeaterFailSafeTimer:F2}"),
            triggerError: true
        );
    }
}
