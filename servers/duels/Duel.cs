using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Servers;

/// <summary>One duel, from the first player who connects to the last who leaves. The caller passes in the messages and the time.</summary>
internal sealed partial class Duel
{
    private enum Stage
    {
        Gathering,
        Loading,
        Synchronising,
        Racing,
        Over,
    }

    /// <summary>How long players who have finished or broken down wait for their result while the rival is still racing.</summary>
    private static readonly TimeSpan _maxResultDelay = TimeSpan.FromSeconds(15);

    /// <summary>Maximum time from when the first car finishes until the race ends.</summary>
    private static readonly TimeSpan _maxFinishDelay = TimeSpan.FromSeconds(90);

    /// <summary>How long a game may take to notice that these services were cut off from the network.</summary>
    private static readonly TimeSpan _maxCutOffNoticeDelay = TimeSpan.FromSeconds(8);

    /// <summary>
    /// If a game sends nothing for this long, its connection may be broken. If <see cref="Tick"/> isn't called for this long, this machine was
    /// suspended.
    /// </summary>
    private static readonly TimeSpan _silenceTimeout = TimeSpan.FromSeconds(2);

    private static readonly TimeSpan _maxRaceDuration = TimeSpan.FromMinutes(30);

    /// <summary>The lights go out this long after the race's start time.</summary>
    private static readonly TimeSpan _countdown = TimeSpan.FromSeconds(6);

    /// <summary>
    /// In a slow game, the lights may go out this much later. Players who disconnect before then count as having left before the race.
    /// </summary>
    private static readonly TimeSpan _maxStartDelay = TimeSpan.FromSeconds(2);

    private readonly DuelConfiguration _times;
    private readonly IDuelOutput _output;
    private readonly MinDuelTimes _minTimes;
    private readonly int _raceUID;
    private readonly int _seed;
    private readonly JsonObject _aiProfile;
    private readonly List<DuelSeat> _seats;
    private readonly RTPacket _packet = new();
    private readonly RTData _data = new();
    private Stage _stage;
    private DateTimeOffset _stageStart;
    private DateTimeOffset _lastClock;
    private DateTimeOffset _lastTick;

    /// <summary>The last time at which these services were, or may have been, cut off.</summary>
    private DateTimeOffset _cutOffUntil;
    private bool _hasBegun;
    private int _clockIndex;

    /// <param name="seats">One or two players.</param>
    /// <param name="substitute">The profile of an AI rival, in case one is needed.</param>
    /// <param name="pace">Faster times are rejected.</param>
    public Duel(
        DuelConfiguration times,
        IReadOnlyList<DuelSeat> seats,
        int raceUID,
        int seed,
        JsonObject substitute,
        IDuelOutput outlet,
        DateTimeOffset time,
        MinDuelTimes pace = default
    )
    {
        _minTimes = pace;
        _lastTick = time;
        _times = times;
        _seats = [.. seats];
        _raceUID = raceUID;
        _seed = seed;
        _aiProfile = substitute;
        _output = outlet;
        _stageStart = time;
        if (seats.Count == 2)
        {
            seats[0].Rival = seats[1];
            seats[1].Rival = seats[0];
        }
    }

    /// <summary>Whether no player takes part any more.</summary>
    public bool IsOver => _stage == Stage.Over;

    public DuelSeat? Find(int peerId)
    {
        foreach (DuelSeat seat in _seats)
            if (seat.PeerId == peerId)
                return seat;
        return null;
    }

    /// <summary>Marks the player as connected. Called when their game connects or reconnects.</summary>
    public void Connect(DuelSeat player)
    {
        player.IsConnected = true;
        player.LastReceived = _lastTick;
    }

    /// <param name="isCutOff">Returns whether this machine has lost its network. Null if the connection was closed on purpose.</param>
    public void Disconnect(DuelSeat player, DateTimeOffset time, Func<bool>? isCutOff = null)
    {
        player.IsConnected = false;
        player.DisconnectedSince = time;
        player.IsCutOff = isCutOff;
        CheckNetwork(player, time);
    }

    /// <summary>Does everything that is due at this time.</summary>
    public void Tick(DateTimeOffset time)
    {
        HandleSuspension(time);
        _lastTick = time;
        TimeSpan waited = time - _stageStart;
        TimeSpan tolerance = TimeSpan.FromMilliseconds(_times.DisconnectionToleranceMS);
        if (_stage == Stage.Gathering)
        {
            if (waited.TotalMilliseconds >= _times.SendLoadTimeAllowedMS || _seats.TrueForAll(static seat => seat.IsConnected))
                LoadScene(time);
            return;
        }
        // A player against an AI rival may take any time to load, because no other player waits.
        bool isLate = _stage == Stage.Loading && waited.TotalMilliseconds >= _times.LoadingTimeAllowedMS;
        // Players who disconnect before the lights go out are replaced at once. Otherwise, their car would start without a driver and fall far
        // behind.
        List<DuelSeat> gone = _seats.FindAll(seat =>
            seat.Finish is null
            && (
                seat.IsConnected
                    ? isLate && seat is { IsReady: false, Rival: not null }
                    : time - seat.DisconnectedSince > (IsRace(seat.DisconnectedSince) ? tolerance : TimeSpan.Zero)
            )
        );
        foreach (DuelSeat lost in gone)
        {
            // The system may close the connection shortly before it reports that the network is gone.
            CheckNetwork(lost, time);
            Leave(lost, DuelFinish.Drop, time);
        }
        switch (_stage)
        {
            case Stage.Loading:
                if (!_seats.TrueForAll(static seat => seat.IsReady || seat.Finish is not null))
                    break;
                SendToAll(OPCodes.SyncClock, _data);
                SetStage(Stage.Synchronising, time);
                break;
            case Stage.Synchronising when waited.TotalMilliseconds >= _times.SynchronizationTimeAllowedMS:
                DateTimeOffset start = time.AddMilliseconds(_times.TimeBeforeStartMS);
                SendToAll(OPCodes.StartRace, _data.SetLong(DataKeys.StartRaceTime, TicksOf(start)));
                foreach (DuelSeat seat in _seats)
                    seat.LastReceived = time;
                SetStage(Stage.Racing, start);
                break;
            case Stage.Racing:
                if (!_hasBegun && IsRace(time - _maxStartDelay))
                {
                    _hasBegun = true;
                    _output.Begin(_seats.FindAll(static seat => seat is { Finish: null, CannotLose: false }));
                }
                if ((time - _lastClock).TotalMilliseconds >= _times.ClockRepeaterIntervalMS)
                {
                    _lastClock = time;
                    SendToAll(OPCodes.ClockRepeater, _data.SetInt(DataKeys.ClockIndex, _clockIndex++), withResult: false);
                }
                // Players can pause a tutorial duel for any time.
                if (waited > _maxRaceDuration)
                    foreach (DuelSeat seat in _seats.FindAll(static seat => seat.Box is null))
                        RunOutOfTime(seat, time);
                break;
        }
        SaveDueResults(time);
        foreach (DuelSeat seat in _seats)
            if (!seat.HasResult || seat.IsConnected || time - seat.DisconnectedSince <= tolerance)
                return;
        _stage = Stage.Over;
    }

    /// <summary>Ends the duel. Returns the players without a result. They haven't lost the duel.</summary>
    public IReadOnlyList<DuelSeat> Stop()
    {
        _stage = Stage.Over;
        return _seats.FindAll(static seat => !seat.HasResult);
    }

    /// <summary>Records whether these services may be cut off. If their machine was suspended, extends all time limits.</summary>
    private void HandleSuspension(DateTimeOffset time)
    {
        // A lost network can be detected only during the race. Until then, assume that the network may be lost.
        if (_stage != Stage.Racing || IsCutOff(time))
            _cutOffUntil = time;
        TimeSpan slept = time - _lastTick;
        if (slept <= _silenceTimeout)
            return;
        _cutOffUntil = time;
        _lastTick = time;
        _stageStart += slept;
        foreach (DuelSeat seat in _seats)
            seat.FinishTime += slept;
    }

    /// <summary>
    /// Records the time if this machine has lost the network over which the player was connected. The player isn't to blame for that.
    /// </summary>
    private void CheckNetwork(DuelSeat player, DateTimeOffset time)
    {
        if (player.IsCutOff?.Invoke() == true)
            _cutOffUntil = time;
    }

    /// <summary>
    /// Returns whether these services may have lost the network, because no remote game answers. A single closed connection isn't enough: the player
    /// may just have left.
    /// </summary>
    private bool IsCutOff(DateTimeOffset time)
    {
        int missing = 0;
        foreach (DuelSeat seat in _seats)
        {
            if (seat.IsOwn || seat.HasResult)
                continue;
            if (seat.IsConnected && time - seat.LastReceived <= _silenceTimeout)
            {
                if (seat.IsLocal)
                    continue;
                return false;
            }
            missing += seat.IsConnected ? 2 : 1;
        }
        return missing > 1;
    }

    private static long TicksOf(DateTimeOffset time) => (time - DateTimeOffset.UnixEpoch).Ticks;

    private void SetStage(Stage stage, DateTimeOffset time)
    {
        _stage = stage;
        _stageStart = time;
    }

    /// <summary>Sends the race to the players. Removes players who haven't connected.</summary>
    private void LoadScene(DateTimeOffset time)
    {
        foreach (DuelSeat absent in _seats.FindAll(static seat => !seat.IsConnected))
        {
            _seats.Remove(absent);
            if (absent.Rival is not { } left)
                continue;
            left.Rival = null;
            left.ClearMissed?.Invoke();
        }
        SetStage(_seats.Count == 0 ? Stage.Over : Stage.Loading, time);
        foreach (DuelSeat seat in _seats)
        {
            // The list of IDs is the same for both players, so that they build the same grid.
            JsonObject rival = seat.Rival?.Profile ?? _aiProfile;
            var profiles = new JsonArray(seat.Profile.DeepClone(), rival.DeepClone());
            string grid = seat.Rival is null
                ? string.Create(CultureInfo.InvariantCulture, $"{seat.PeerId};{seat.RivalPeerId}")
                : string.Join(';', _seats.Select(static each => each.PeerId).Order());
            Send(
                seat,
                OPCodes.LoadScene,
                _data
                    .SetString(DataKeys.PlayersPublicProfiles, profiles.ToJsonString())
                    .SetInt(DataKeys.SelectedRaceUID, _raceUID)
                    .SetInt(DataKeys.RandomSeed, _seed)
                    .SetString(DataKeys.SortedPeerIDs, grid)
            );
        }
    }

    /// <summary>Returns whether the race had started at the given time. Players who left earlier have no result.</summary>
    private bool IsRace(DateTimeOffset time) => _stage == Stage.Racing && time - _stageStart >= _countdown;

    /// <summary>
    /// Takes the player out of the race, and lets the rival's game drive the player's car. Players who leave a running race lose it, unless these
    /// services may have been cut off.
    /// </summary>
    private void Leave(DuelSeat player, DuelFinish finish, DateTimeOffset time)
    {
        bool isRace = IsRace(player.IsConnected ? time : player.DisconnectedSince - _maxStartDelay);
        player.HasLeftBeforeRace = !isRace;
        // Players whose connection broke haven't lost if these services may have been cut off, unless the rival had already finished.
        bool mayBeCutOff = player.LastReceived - _cutOffUntil < _maxCutOffNoticeDelay;
        bool hasLost = isRace && (finish is not DuelFinish.Drop || player.IsBeaten || !mayBeCutOff);
        if (player.Finish is null)
        {
            player.Finish = finish;
            player.FinishTime = player.IsConnected ? time : player.DisconnectedSince;
        }
        if (!player.OwnTimes.IsOver)
        {
            // Each game also reports a finish time for the rival's car. If the rival's game has reported one for this player's car, it counts unless
            // the player has lost.
            if (hasLost || player.Rival is { Finish: not null, SubstituteTimes.Chrono: <= 0 })
                GiveUp(player, player.PeerId, player.OwnTimes);
            else if (player.Rival is { } left)
            {
                if (left.SubstituteTimes.Chrono > 0)
                    SendChrono(player, player.PeerId, player.OwnTimes, left.SubstituteTimes.Chrono);
                if (left.Finish is null)
                    _output.Release(left);
            }
            if (player.Rival is { } rival)
                ReplaceRival(rival);
        }
        // The player may stay and watch the end.
        if (hasLost && finish is DuelFinish.PlayerGaveUp)
            return;
        Send(player, OPCodes.DisconnectPlayer, _data.SetInt(DataKeys.PlayerPeerID, player.PeerId));
        _output.Close(player.PeerId);
        Disconnect(player, time);
        if (hasLost)
            return;
        _seats.Remove(player);
        _output.Release(player);
    }

    /// <summary>Lets the player's own game drive the rival's car from its current position.</summary>
    private void ReplaceRival(DuelSeat player)
    {
        if (player.Rival is not { } rival || player.HasResult)
            return;
        player.SubstituteTimes = rival.OwnTimes.Copy();
        player.FormerRival = rival;
        player.Rival = null;
        player.ClearMissed?.Invoke();
        Send(player, OPCodes.DisconnectPlayer, _data.SetInt(DataKeys.PlayerPeerID, rival.PeerId));
        _data.SetInt(DataKeys.PlayerPeerID, rival.PeerId).SetInt(DataKeys.NewPeerID, player.RivalPeerId);
        if (player.CannotLose)
            _data.SetInt(DataKeys.CannotLose, 1);
        Send(player, OPCodes.ChangePlayerPeerId, _data);
    }

    private void SendToAll(int opCode, RTData data, bool withResult = true)
    {
        foreach (DuelSeat seat in _seats)
            if (withResult || !seat.HasResult)
                Write(seat, opCode, data);
        data.Clear();
    }

    private void Send(DuelSeat player, int opCode, RTData data)
    {
        Write(player, opCode, data);
        data.Clear();
    }

    private void Write(DuelSeat player, int opCode, RTData data, DeliveryIntent intent = DeliveryIntent.RELIABLE) =>
        _output.Send(player.PeerId, _packet.Write(opCode, PeerId, intent, [], data), intent);
}
