using Zorvik.Network;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Servers;

// Messages from players. Each game reports the cars that it drives: the player's own, and the car of an AI rival.
internal sealed partial class Duel
{
    /// <summary>Maximum size of the data that a car sends at once.</summary>
    private const int MaxPayloadBytes = 4096;

    /// <summary>The delivery of car data and clocks. Lost messages aren't sent again, because newer ones follow at once.</summary>
    private const DeliveryIntent RealTimeDelivery = DeliveryIntent.UNRELIABLE_SEQUENCED;

    /// <summary>Bytes per second that a player may send to the rival. A car sends about 1,200.</summary>
    private const int MaxRelayedBytesPerSecond = 64 * 1024;

    /// <param name="player">The player to whom the connection belongs, regardless of the packet's content.</param>
    public void Receive(DuelSeat player, RTPacket packet, DateTimeOffset time)
    {
        HandleSuspension(time);
        player.LastReceived = time;
        RTData said = packet.Data;
        switch (packet.OpCode)
        {
            case OPCodes.PlayerReady:
                player.SetReady();
                break;
            case OPCodes.MultiplayerData:
                Relay(player, packet.Payload.Span, time);
                break;
            case OPCodes.DeckSelection when player.Rival is { } rival:
                Send(rival, OPCodes.DeckSelection, _data.SetInt(DataKeys.DeckIndex, said.GetInt(DataKeys.DeckIndex)));
                break;
            case OPCodes.InitialClockSynchronization:
                Write(
                    player,
                    packet.OpCode,
                    _data.SetLong(DataKeys.ClientTime, said.GetLong(DataKeys.ClientTime)).SetLong(DataKeys.ServerClock, TicksOf(time)),
                    RealTimeDelivery
                );
                _data.Clear();
                break;
            case OPCodes.RepeatedClockSynchronization:
                // Both players measure the latency with this message.
                _data
                    .SetInt(DataKeys.PlayerPeerID, player.PeerId)
                    .SetLong(DataKeys.ClientTime, said.GetLong(DataKeys.ClientTime))
                    .SetLong(DataKeys.ServerClock, TicksOf(time));
                foreach (DuelSeat seat in _seats)
                    Write(seat, packet.OpCode, _data, RealTimeDelivery);
                _data.Clear();
                break;
            case OPCodes.BadConnection:
                // The race continues. Each game now drives the rival's car itself.
                break;
            case OPCodes.PlayerQuit when _stage is not Stage.Gathering:
                Leave(player, DuelFinish.RageQuit, time);
                break;
            case OPCodes.PlayerGiveUp when _stage is not Stage.Gathering:
                Leave(player, DuelFinish.PlayerGaveUp, time);
                break;
            case OPCodes.BoostRewardAdWatched:
                Boost(player);
                break;
            case OPCodes.SectorPassed or OPCodes.RaceFinished or OPCodes.RaceAbandoned when _stage is Stage.Racing:
                HandleReport(player, packet.OpCode, said, time);
                break;
        }
        // Don't wait for the next tick: the services may end together with this player's game.
        if (player is { Finish: not null, HasResult: false })
            SaveDueResults(time);
    }

    private void Relay(DuelSeat player, ReadOnlySpan<byte> payload, DateTimeOffset time)
    {
        if (time - player.RelayedSince >= TimeSpan.FromSeconds(1))
        {
            player.RelayedSince = time;
            player.RelayedBytes = 0;
        }
        if ((player.RelayedBytes += payload.Length) > MaxRelayedBytesPerSecond)
            return;
        // Payloads that start with 0 are the server's own.
        if (
            player.Rival is not { IsConnected: true } rival
            || rival.Rival != player
            || payload.Length is 0 or > MaxPayloadBytes
            || payload[0] == 0
        )
            return;
        _output.Send(rival.PeerId, _packet.Write(OPCodes.MultiplayerData, player.PeerId, RealTimeDelivery, [], payload), RealTimeDelivery);
    }

    private void HandleReport(DuelSeat player, int opCode, RTData said, DateTimeOffset time)
    {
        int car = opCode == OPCodes.RaceAbandoned && !said.Has(DataKeys.PlayerPeerID) ? player.PeerId : said.GetInt(DataKeys.PlayerPeerID);
        bool isOwn = car == player.PeerId;
        // The player's game also reports a time for the rival's car. That time counts only if the rival's connection is lost before the rival's own
        // game reports a time.
        if (car == player.Rival?.PeerId && opCode == OPCodes.RaceFinished)
            player.SubstituteTimes.Chrono = said.GetLong(DataKeys.ChronoTicks);
        // Ignore the player's own car once its race has ended, and a human rival's car. An AI rival's car may finish after the player.
        bool isIgnored = isOwn ? player.Finish is not null : player.Rival is not null || car != player.RivalPeerId;
        if (isIgnored)
            return;
        DuelTimes times = isOwn ? player.OwnTimes : player.SubstituteTimes;
        if (times.IsOver)
            return;
        switch (opCode)
        {
            case OPCodes.SectorPassed:
                int sector = said.GetInt(DataKeys.SectorIndex);
                long ticks = said.GetLong(DataKeys.SectorTicks);
                if ((uint)sector >= DuelTimes.SectorCount || ticks <= 0 || ticks < _minTimes.Sector)
                    break;
                // The best time of several laps counts.
                if (times.Sectors[sector] == 0 || ticks < times.Sectors[sector])
                    SendSector(player, car, times, sector, ticks);
                break;
            case OPCodes.RaceFinished when isOwn && said.GetLong(DataKeys.ChronoTicks) is > 0 and var chrono && chrono < _minTimes.Race:
                // This time is impossible, so the car counts as not finished. The time of an AI rival may be this short, because the game makes it up
                // when the player is out.
                player.Finish = DuelFinish.CarBroken;
                player.FinishTime = time;
                GiveUp(player, car, times);
                break;
            case OPCodes.RaceFinished when said.GetLong(DataKeys.ChronoTicks) is > 0 and var chrono:
                if (isOwn)
                {
                    float safeness = said.GetFloat(DataKeys.RaceSafenessValue);
                    player.Safeness = float.IsFinite(safeness) ? Math.Clamp(safeness, 0f, 1f) : 0f;
                    // A rival who has already won stays the winner. If this player then reports a faster time, the server's clock counts instead.
                    if (player.Rival is { HasResult: true, OwnTimes.Chrono: > 0 and var best } && chrono <= best)
                        chrono = (time - _stageStart).Ticks;
                    // The reported time may be longer than the race has lasted. The car then finishes only when that time has passed.
                    DateTimeOffset arrival = _stageStart.AddTicks(Math.Min(chrono, _maxRaceDuration.Ticks));
                    player.Finish = DuelFinish.RaceComplete;
                    player.FinishTime = arrival > time ? arrival : time;
                    if (!player.RivalTimes.IsOver)
                        _output.Release(player);
                }
                SendChrono(player, car, times, chrono);
                break;
            case OPCodes.RaceAbandoned:
                if (isOwn)
                {
                    player.Finish = DuelFinish.CarBroken;
                    player.FinishTime = time;
                }
                GiveUp(player, car, times);
                break;
        }
    }

    /// <summary>Reports that the car won't finish.</summary>
    private void GiveUp(DuelSeat player, int car, DuelTimes times)
    {
        for (int sector = 0; sector < DuelTimes.SectorCount; sector++)
            if (times.Sectors[sector] == 0)
                SendSector(player, car, times, sector, -1L);
        SendChrono(player, car, times, -1L);
        if (car == player.PeerId && player.Rival is { Finish: null } rival)
            _output.Release(rival);
    }

    private void SendSector(DuelSeat player, int car, DuelTimes times, int sector, long ticks)
    {
        times.Sectors[sector] = ticks;
        SendCarData(
            player,
            car,
            OPCodes.SectorData,
            _data.SetInt(DataKeys.PlayerPeerID, car).SetInt(DataKeys.SectorIndex, sector).SetLong(DataKeys.SectorTicks, ticks)
        );
    }

    private void SendChrono(DuelSeat player, int car, DuelTimes times, long ticks)
    {
        times.Chrono = ticks;
        SendCarData(player, car, OPCodes.RaceData, _data.SetInt(DataKeys.PlayerPeerID, car).SetLong(DataKeys.ChronoTicks, ticks));
    }

    /// <summary>Sends data about a car to the player. The rival also gets the data about the player's own car.</summary>
    private void SendCarData(DuelSeat player, int car, int opCode, RTData data)
    {
        Write(player, opCode, data);
        if (car == player.PeerId)
            foreach (DuelSeat seat in _seats)
                if (seat.Rival == player)
                    Write(seat, opCode, data);
        data.Clear();
    }
}
