namespace Zorvik.Kivo.Leaderboards;

/// <summary>The players of one reward tier of a season, or those ranked around the player.</summary>
public sealed class KivoUIGPSeasonLeaderboard : IKivoUIGPLeaderboard
{
    protected override bool NeedPLayer => CurrentLeaderboard is KivoLeaderBoardGPSeason { Tier: < 0 };
    protected override bool CanBeRanked => CurrentLeaderboard is { PlayerRank: > 0 };

    protected override bool InitializeLeaderboardItem(IKivoRankFieldGP rankField, int rank, int itemIndex)
    {
        AddRow(rankField, rank, itemIndex, CurrentLeaderboard!.Tier);
        return base.InitializeLeaderboardItem(rankField, rank, itemIndex);
    }
}
