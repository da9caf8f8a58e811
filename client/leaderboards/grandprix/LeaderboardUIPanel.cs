using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Shows players of a season or of one of its grands prix, each kind with rows of its own.</summary>
public sealed class LeaderboardUIPanel : IKivoUIGPLeaderboard
{
    [Authored] internal int _tier = -1;

    /// <summary>All rows have its colour; less than 0 for the one that each rank leads to.</summary>
    public int Tier { get => _tier; set => _tier = value; }

    protected override bool NeedPLayer => CurrentLeaderboard is KivoLeaderBoardGPSeason { Tier: < 0 };
    protected override bool CanBeRanked => ContentDescription is GPEventDescription ? CanBeRankedOnEvent(ContentUID) : CanBeRankedOnSeason;

    private bool CanBeRankedOnSeason => CurrentLeaderboard is { PlayerRank: > 0 };

    /// <summary>Rows look so from the next board on.</summary>
    public void SetItemModel(UILeaderboardItem itemModel) => LeaderboardItemTemplate = itemModel;

    protected override bool InitializeLeaderboardItem(IKivoRankFieldGP rankField, int rank, int itemIndex)
    {
        AddRow(rankField, rank, itemIndex, _tier);
        return base.InitializeLeaderboardItem(rankField, rank, itemIndex);
    }
}
