using System.Data.Common;
using Zorvik.Network;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Servers;

// The end of the race: results are stored before they are sent.
internal sealed partial class Duel
{
    // How long storing a result is retried, and the delay between the attempts. The disk may be full for a moment.
    private static readonly TimeSpan _saveTimeout = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan _saveRetryDelay = TimeSpan.FromSeconds(0.5);

    private readonly HashSet<DuelSeat> _boosted = [];
    private DateTimeOffset? _firstFailure;
    private DateTimeOffset _lastFailure;

    private void SaveDueResults(DateTimeOffset time)
    {
        foreach (DuelSeat seat in _seats)
            if (
                seat is { Finish: DuelFinish.RaceComplete, Rival: { OwnTimes.IsOver: false } rival }
                && time - seat.FinishTime >= _maxFinishDelay
            )
                RunOutOfTime(rival, time);
        if (!HasNewResult(time) || time - _lastFailure < _saveRetryDelay)
            return;
        List<DuelSeat> settled = _seats.FindAll(seat => IsResultDue(seat, time));
        if (!TrySaveResults(settled, time))
            return;
        foreach (DuelSeat seat in settled)
            seat.HasResult = true;
        foreach (DuelSeat seat in settled)
        {
            DuelRewards rewards = seat.Rewards!;
            Send(
                seat,
                OPCodes.MainQuestRewards,
                _data
                    .SetInt(DataKeys.DeltaSkillApplied, rewards.Cups)
                    .SetInt(DataKeys.KivoTicketsEarned, rewards.Tickets)
                    .SetInt(DataKeys.LootBoxRarity, rewards.Rarity)
                    .SetInt(DataKeys.FinishState, (int)seat.Finish!)
                    .SetInt(DataKeys.XpEarned, rewards.Experience)
                    .SetInt(DataKeys.BonusResourcePoints, rewards.BonusPoints)
            );
            Send(seat, OPCodes.SideQuestRewards, SectorPoints(rewards));
        }
    }

    private bool TrySaveResults(List<DuelSeat> settled, DateTimeOffset time)
    {
        try
        {
            _output.SaveResults(settled);
            _firstFailure = null;
            return true;
        }
        catch (Exception error) when ((error is IOException or DbException) && time - (_firstFailure ??= time) < _saveTimeout)
        {
            _lastFailure = time;
            return false;
        }
    }

    private bool HasNewResult(DateTimeOffset time)
    {
        foreach (DuelSeat seat in _seats)
            if (IsResultDue(seat, time))
                return true;
        return false;
    }

    /// <summary>
    /// Returns whether the player's result is due. Players who have finished or broken down usually wait a while for the rival's time.
    /// </summary>
    private static bool IsResultDue(DuelSeat seat, DateTimeOffset time)
    {
        if (seat.HasResult || seat.Finish is not { } finish)
            return false;
        if (finish is not (DuelFinish.RaceComplete or DuelFinish.CarBroken) || seat.RivalTimes.IsOver)
            return true;
        bool hasFinishedFirst = finish is DuelFinish.RaceComplete && seat.Rival is not null;
        bool waits = seat.Box is null && (seat.IsConnected || hasFinishedFirst);
        return time - seat.FinishTime >= (waits ? _maxResultDelay : TimeSpan.Zero);
    }

    private void RunOutOfTime(DuelSeat player, DateTimeOffset time)
    {
        if (player.Finish is not null)
            return;
        player.Finish = DuelFinish.Timeout;
        player.FinishTime = time;
        GiveUp(player, player.PeerId, player.OwnTimes);
    }

    /// <summary>Increases the player's rewards after they have watched an advert, once per duel.</summary>
    private void Boost(DuelSeat player)
    {
        if (!player.HasResult || _boosted.Contains(player))
            return;
        DuelRewards added = _output.Boost(player);
        _boosted.Add(player);
        Send(player, OPCodes.BoostRewards, SectorPoints(added).SetInt(DataKeys.BonusResourcePoints, added.BonusPoints));
    }

    private RTData SectorPoints(DuelRewards rewards) =>
        _data
            .SetInt(DataKeys.Sector1ResourcePoints, rewards.SectorPoints[0])
            .SetInt(DataKeys.Sector2ResourcePoints, rewards.SectorPoints[1])
            .SetInt(DataKeys.Sector3ResourcePoints, rewards.SectorPoints[2]);
}
