using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Servers;

/// <summary>
/// One duel, from the first player who comes to the last who leaves: messages and time in, messages out. It knows nothing of other duels
/// nor of how messages travel.
/// </summary>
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

    /// <summary>Whoever has finished or broken down waits no longer for the result. A rival who is still under way may drive on.</summary>
    private static readonly TimeSpan _maxResultDelay = TimeSpan.FromSeconds(15);

    /// <summary>Time from the first arrival to the end of the race.</summary>
    private static readonly TimeSpan _maxFinishDelay = TimeSpan.FromSeconds(90);

    /// <summary>A game may notice so much later that it has waited in vain for services that were cut off.</summary>
    private static readonly TimeSpan _maxCutOffNoticeDelay = TimeSpan.FromSeconds(8);

    /// <summary>A game that says nothing for longer may be cut off, and services that do nothing for longer have stood still.</summary>
    private static readonly TimeSpan _silenceTimeout = TimeSpan.FromSeconds(2);

    private static readonly TimeSpan _maxRaceDuration = TimeSpan.FromMinutes(30);

    /// <summary>From the start that both games hear of until the lights go out.</summary>
    private static readonly TimeSpan _countdown = TimeSpan.FromSeconds(6);

    /// <summary>In a slow game they go out so much later. Whoever leaves before says nothing.</summary>
    private static readonly TimeSpan _maxMessageDelay = TimeSpan.FromSeconds(2);

    private readonly DuelConfiguration _times;
    private readonly IDuelOutput _output;
    private readonly MinDuelTimes _minTimes;
    private readonly int _raceUID, _seed;
    private readonly JsonObject _aiProfile;
    private readonly List<DuelSeat> _seats;
    private readonly RTPacket _packet = new();
    private readonly RTData _data = new();
    private Stage _stage;
    private DateTimeOffset _stageStart, _lastClock, _lastTick;

    /// <summary>Until then these services were cut off, or may have been.</summary>
    private DateTimeOffset _cutOffUntil;
    private bool _hasBegun;
    private int _clockIndex;

    /// <param name="seats">One player, or two.</param>
    /// <param name="substitute">The profile of a rival without a player, should one be needed.</param>
    /// <param name="pace">Faster times are lies.</param>
    public Duel(DuelConfiguration times, IReadOnlyList<DuelSeat> seats, int raceUID, int seed, JsonObject substitute, IDuelOutput outlet,
        DateTimeOffset time, MinDuelTimes pace = default)
    {
        (_minTimes, _lastTick) = (pace, time);
        (_times, _seats, _raceUID, _seed, _aiProfile, _output, _stageStart) = (times, [.. seats], raceUID, seed, substitute, outlet, time);
        if (seats.Count == 2) (seats[0].Rival, seats[1].Rival) = (seats[1], seats[0]);
    }

    /// <summary>Nobody takes part any more.</summary>
    public bool IsOver => _stage == Stage.Over;

    public DuelSeat? Find(int peerId)
    {
        foreach (DuelSeat seat in _seats)
            if (seat.PeerId == peerId) return seat;
        return null;
    }

    /// <summary>The player's game has come, or has come back, which tells that it is there.</summary>
    public void Connect(DuelSeat player) => (player.IsConnected, player.LastReceived) = (true, _lastTick);

    /// <param name="isCutOff">Returns whether these services have lost the player's network. Null when the player's game has closed the connection.</param>
    public void Disconnect(DuelSeat player, DateTimeOffset time, Func<bool>? isCutOff = null)
    {
        (player.IsConnected, player.DisconnectedSince, player.IsCutOff) = (false, time, isCutOff);
        CheckNetwork(player, time);
    }

    /// <summary>Whatever is due at this time.</summary>
    public void Tick(DateTimeOffset time)
    {
        Wake(time);
        _lastTick = time;
        TimeSpan waited = time - _stageStart, tolerance = TimeSpan.FromMilliseconds(_times.DisconnectionToleranceMS);
        if (_stage == Stage.Gathering)
        {
            if (waited.TotalMilliseconds >= _times.SendLoadTimeAllowedMS || _seats.TrueForAll(static seat => seat.IsConnected)) LoadScene(time);
            return;
        }
        bool isLate = _stage == Stage.Loading && waited.TotalMilliseconds >= _times.LoadingTimeAllowedMS;
        // Until the lights go out the cars roll side by side: one that nobody drives would soon be far behind.
        List<DuelSeat> gone = _seats.FindAll(seat => seat.Finish is null && (seat.IsConnected ? isLate && !seat.IsReady
            : time - seat.DisconnectedSince > (IsRace(seat.DisconnectedSince) ? tolerance : TimeSpan.Zero)));
        foreach (DuelSeat lost in gone)
        {
            // The system may close the connection shortly before it reports that the network is gone.
            CheckNetwork(lost, time);
            Leave(lost, DuelFinish.Drop, time);
        }
        switch (_stage)
        {
            case Stage.Loading:
                if (!_seats.TrueForAll(static seat => seat.IsReady || seat.Finish is not null)) break;
                SendToAll(OPCodes.SyncClock, _data);
                SetStage(Stage.Synchronising, time);
                break;
            case Stage.Synchronising when waited.TotalMilliseconds >= _times.SynchronizationTimeAllowedMS:
                DateTimeOffset start = time.AddMilliseconds(_times.TimeBeforeStartMS);
                SendToAll(OPCodes.StartRace, _data.SetLong(DataKeys.StartRaceTime, TicksOf(start)));
                foreach (DuelSeat seat in _seats) seat.LastReceived = time;
                SetStage(Stage.Racing, start);
                break;
            case Stage.Racing:
                if (!_hasBegun && IsRace(time - _maxMessageDelay))
                {
                    _hasBegun = true;
                    _output.Begin(_seats.FindAll(static seat => seat is { Finish: null, CannotLose: false }));
                }
                if ((time - _lastClock).TotalMilliseconds >= _times.ClockRepeaterIntervalMS)
                {
                    _lastClock = time;
                    SendToAll(OPCodes.ClockRepeater, _data.SetInt(DataKeys.ClockIndex, _clockIndex++), withResult: false);
                }
                if (waited > _maxRaceDuration) foreach (DuelSeat seat in _seats) RunOutOfTime(seat, time);
                break;
        }
        SaveDueResults(time);
        foreach (DuelSeat seat in _seats)
            if (!seat.HasResult || seat.IsConnected || time - seat.DisconnectedSince <= tolerance) return;
        _stage = Stage.Over;
    }

    /// <summary>Answers who has no result: they have been left, not beaten.</summary>
    public IReadOnlyList<DuelSeat> Stop()
    {
        _stage = Stage.Over;
        return _seats.FindAll(static seat => !seat.HasResult);
    }

    /// <summary>While these services stand still with their machine, nobody's time runs out.</summary>
    private void Wake(DateTimeOffset time)
    {
        // Before the race nobody answers a clock, so a dead line can't be told from a live one. The lights go out when that doubt is over.
        if (_stage != Stage.Racing || IsCutOff(time)) _cutOffUntil = time;
        TimeSpan slept = time - _lastTick;
        if (slept <= _silenceTimeout) return;
        _cutOffUntil = _lastTick = time;
        _stageStart += slept;
        foreach (DuelSeat seat in _seats) seat.FinishTime += slept;
    }

    /// <summary>
    /// When a cable is pulled or a wireless network is lost, Windows closes all its connections at once. For these services that looks as if the
    /// player's game had ended.
    /// </summary>
    private void CheckNetwork(DuelSeat player, DateTimeOffset time)
    {
        if (player.IsCutOff?.Invoke() == true) _cutOffUntil = time;
    }

    /// <summary>
    /// Until he has his result, each player's game answers the clock every second. When nobody from elsewhere does, the line of these services may be
    /// dead. One player who has closed his own has left, but two don't do so at once.
    /// </summary>
    private bool IsCutOff(DateTimeOffset time)
    {
        int missing = 0;
        foreach (DuelSeat seat in _seats)
        {
            if (seat.IsOwn || seat.HasResult) continue;
            if (seat.IsConnected && time - seat.LastReceived <= _silenceTimeout)
            {
                if (seat.IsLocal) continue;
                return false;
            }
            missing += seat.IsConnected ? 2 : 1;
        }
        return missing > 1;
    }

    private static long TicksOf(DateTimeOffset time) => (time - DateTimeOffset.UnixEpoch).Ticks;

    private void SetStage(Stage stage, DateTimeOffset time) => (_stage, _stageStart) = (stage, time);

    /// <summary>Whoever hasn't come doesn't take part: the search may have been given up just before.</summary>
    private void LoadScene(DateTimeOffset time)
    {
        foreach (DuelSeat absent in _seats.FindAll(static seat => !seat.IsConnected))
        {
            _seats.Remove(absent);
            if (absent.Rival is not { } left) continue;
            left.Rival = null;
            left.ClearMissed?.Invoke();
        }
        SetStage(_seats.Count == 0 ? Stage.Over : Stage.Loading, time);
        foreach (DuelSeat seat in _seats)
        {
            // All get the same list, so that they build the same grid.
            JsonObject rival = seat.Rival?.Profile ?? _aiProfile;
            var profiles = new JsonArray(seat.Profile.DeepClone(), rival.DeepClone());
            string grid = seat.Rival is null ? string.Create(CultureInfo.InvariantCulture, $"{seat.PeerId};{seat.RivalPeerId}")
                : string.Join(';', _seats.Select(static each => each.PeerId).Order());
            Send(seat, OPCodes.LoadScene, _data.SetString(DataKeys.PlayersPublicProfiles, profiles.ToJsonString())
                .SetInt(DataKeys.SelectedRaceUID, _raceUID).SetInt(DataKeys.RandomSeed, _seed).SetString(DataKeys.SortedPeerIDs, grid));
        }
    }

    /// <summary>Whoever leaves before has no result: nothing has been driven yet.</summary>
    private bool IsRace(DateTimeOffset time) => _stage == Stage.Racing && time - _stageStart >= _countdown;

    /// <summary>
    /// The player races no more, and the rival's game drives the car on. Whoever leaves a race has lost it, unless it may have been the services'
    /// fault. Then the car has to be beaten, as after a rival who has only left the grid, but whoever is behind it hasn't lost.
    /// </summary>
    private void Leave(DuelSeat player, DuelFinish finish, DateTimeOffset time)
    {
        bool isRace = IsRace(player.IsConnected ? time : player.DisconnectedSince - _maxMessageDelay);
        player.IsReplacedByAI = !isRace;
        // A game that is lost may have waited for these services in vain, or for the circuit that they send.
        bool hasLost = isRace && (finish is not DuelFinish.Drop || player.IsBeaten || player.LastReceived - _cutOffUntil >= _maxCutOffNoticeDelay);
        if (player.Finish is null) (player.Finish, player.FinishTime) = (finish, player.IsConnected ? time : player.DisconnectedSince);
        if (!player.OwnTimes.IsOver)
        {
            // Whoever has arrived doesn't wait for the car. But it may have come in on his screen when the line was dead already.
            if (hasLost || player.Rival is { Finish: not null, SubstituteTimes.Chrono: <= 0 }) GiveUp(player, player.PeerId, player.OwnTimes);
            else if (player.Rival is { } left)
            {
                if (left.SubstituteTimes.Chrono > 0) SendChrono(player, player.PeerId, player.OwnTimes, left.SubstituteTimes.Chrono);
                if (left.Finish is null) _output.Release(left);
            }
            if (player.Rival is { } rival) Separate(rival);
        }
        // He may stay, and see how it ends.
        if (hasLost && finish is DuelFinish.PlayerGaveUp) return;
        Send(player, OPCodes.DisconnectPlayer, _data.SetInt(DataKeys.PlayerPeerID, player.PeerId));
        _output.Close(player.PeerId);
        Disconnect(player, time);
        if (hasLost) return;
        _seats.Remove(player);
        _output.Release(player);
    }

    /// <summary>From now on the player's own game drives the rival's car, from where it is.</summary>
    private void Separate(DuelSeat player)
    {
        if (player.Rival is not { } rival || player.HasResult) return;
        (player.SubstituteTimes, player.Left, player.Rival) = (rival.OwnTimes.Copy(), rival, null);
        player.ClearMissed?.Invoke();
        Send(player, OPCodes.DisconnectPlayer, _data.SetInt(DataKeys.PlayerPeerID, rival.PeerId));
        _data.SetInt(DataKeys.PlayerPeerID, rival.PeerId).SetInt(DataKeys.NewPeerID, player.RivalPeerId);
        if (player.CannotLose) _data.SetInt(DataKeys.CannotLose, 1);
        Send(player, OPCodes.ChangePlayerPeerId, _data);
    }

    private void SendToAll(int opCode, RTData data, bool withResult = true)
    {
        foreach (DuelSeat seat in _seats)
            if (withResult || !seat.HasResult) Write(seat, opCode, data);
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
