using Analytics;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Race;

// Analytics data that only duels report.
public sealed partial class DuelRaceMode
{
    public override global::Analytics.RaceType RetrieveRaceType() => global::Analytics.RaceType.Duel;

    protected override void SendRaceCompletedAnalytics() =>
        CountRace(static (service, player) => service.DuelRaceCompleted(player, KivoPlayerStats.MatchsCount + 1));

    /// <summary>Adds a comparison of the player with the rival to the analytics report.</summary>
    protected override void SetGameModeSpecificAnalyticsData(AnalyticsRaceParameters parameters)
    {
        if (_playerProfile is not { Ranking: { } ranking } player || _opponentPublicProfile is not { } opponent)
        {
            Logger.LogWarning(nameof(DuelRaceMode), "Unable to compute PIDifference parameter.");
            return;
        }
        parameters.PIDifference = RnDHelpers.ComputeCarStats(player.RndProfile).VehiclePI - (opponent.PerformanceStats?.VehiclePI ?? 0);
        parameters.CupsDifference = ranking.CupsPoints - opponent.Ranking.CupsPoints;
        parameters.TotalDuelsWon = ranking.DuelsWon;
        parameters.TotalDuelsLost = ranking.MatchsCount - ranking.DuelsWon;
        parameters.WinRatio = ranking.MatchsCount == 0 ? 0f : ranking.DuelsWon / (float)ranking.MatchsCount;
    }

    protected override void FillMultiplayerAnalytics(AnalyticsRaceParameters parameters)
    {
        if (_kivoSyncMultiplayerWrapper is not { } session)
            return;
        parameters.MeanPing = session.GlobalPingMS;
        parameters.MinPing = session.MinPingMS;
        parameters.MaxPing = session.MaxPingMS;
        parameters.SwitchedFromHumanToAI = session.SwitchedFromHumanToAI;
        parameters.MatchmakingTime = MatchMaker.TryGetInstance?.MatchmakingDurationMS ?? 0;
    }

    protected override void SetRewards(AnalyticsRaceParameters parameters)
    {
        if (DuelRewards is not { } rewards)
            return;
        if (!rewards.SideQuestRewardsApplied)
            Logger.Log(nameof(DuelRaceMode), "Side quest rewards are not initialized yet.");
        int[] sectors = [rewards.Sector1ResourcePoints, rewards.Sector2ResourcePoints, rewards.Sector3ResourcePoints];
        parameters.ResourcePointsReward = sectors.Sum() + rewards.BonusResourcePoints;
        parameters.KivoTicketsReward = rewards.KivoTickets;
        parameters.XpReward = rewards.XP;
        parameters.DeltaCupsPoints = rewards.DeltaCupsPoints;
        parameters.Sector1Won = sectors[0] > 0;
        parameters.Sector2Won = sectors[1] > 0;
        parameters.Sector3Won = sectors[2] > 0;
        parameters.SectorsWon = sectors.Count(static points => points > 0);
        if (rewards.Rarity != PartRarity.None)
            parameters.PartRewardRarity = $"{rewards.Rarity}";
        if (MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is { } safety)
            parameters.RaceSafeness = safety.GetRaceSafenessValue();
    }
}
