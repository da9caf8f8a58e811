using Zorvik.Network;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Servers;

// The end of the race: results are kept first, then told.
internal sealed partial class Duel
{
    private static readonly Predicate<DuelSeat> _isDue = static seat => !seat.HasResult && IsSettled(seat);

    private readonly HashSet<DuelSeat> _boosted = [];

    private void Settle(DateTimeOffset time)
    {
        foreach (DuelSeat seat in _seats)
        {
            if (seat.HasResult || seat.Finish is not (DuelFinish.RaceComplete or DuelFinish.CarBroken) || seat.RivalTimes.IsOver
                || time - seat.FinishTime < _longestWait) continue;
            if (seat.Rival is { } rival) RunOutOfTime(rival, time);
            else GiveUp(seat, seat.RivalPeerId, seat.Substitute);
        }
        if (!_seats.Exists(_isDue)) return;
        List<DuelSeat> settled = _seats.FindAll(_isDue);
        _outlet.Keep(settled);
        foreach (DuelSeat seat in settled) seat.HasResult = true;
        foreach (DuelSeat seat in settled)
        {
            DuelRewards rewards = seat.Rewards!;
            Send(seat, OPCodes.MainQuestRewards, _data.SetInt(DataKeys.DeltaSkillApplied, rewards.Cups)
                .SetInt(DataKeys.KivoTicketsEarned, rewards.Tickets).SetInt(DataKeys.LootBoxRarity, rewards.Rarity)
                .SetInt(DataKeys.FinishState, (int)seat.Finish!).SetInt(DataKeys.XpEarned, rewards.Experience)
                .SetInt(DataKeys.BonusResourcePoints, rewards.BonusPoints));
            Send(seat, OPCodes.SideQuestRewards, SectorPoints(rewards));
        }
    }

    /// <summary>Whoever has driven to the end is measured against the rival; whoever left has lost.</summary>
    private static bool IsSettled(DuelSeat seat) =>
        seat.Finish is { } finish && (finish is not (DuelFinish.RaceComplete or DuelFinish.CarBroken) || seat.RivalTimes.IsOver);

    private void RunOutOfTime(DuelSeat player, DateTimeOffset time)
    {
        if (player.Finish is not null) return;
        (player.Finish, player.FinishTime) = (DuelFinish.Timeout, time);
        GiveUp(player, player.PeerId, player.Own);
    }

    /// <summary>Once a duel.</summary>
    private void Boost(DuelSeat player)
    {
        if (!player.HasResult || !_boosted.Add(player)) return;
        DuelRewards added = _outlet.Boost(player);
        Send(player, OPCodes.BoostRewards, SectorPoints(added).SetInt(DataKeys.BonusResourcePoints, added.BonusPoints));
    }

    private RTData SectorPoints(DuelRewards rewards) => _data.SetInt(DataKeys.Sector1ResourcePoints, rewards.SectorPoints[0])
        .SetInt(DataKeys.Sector2ResourcePoints, rewards.SectorPoints[1]).SetInt(DataKeys.Sector3ResourcePoints, rewards.SectorPoints[2]);
}
