using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>The players of a season or of one of its grands prix. Seasons and grands prix have different row templates.</summary>
public sealed class LeaderboardUIPanel : IKivoUIGPLeaderboard
{
    [Authored]
    internal int _tier = -1;

    /// <summary>The reward tier that colours all rows. If negative, each row has the colours of its own tier.</summary>
    public int Tier
    {
        get => _tier;
        set => _tier = value;
    }

    protected override bool NeedPLayer => CurrentLeaderboard is KivoLeaderBoardGPSeason { Tier: < 0 };
    protected override bool CanBeRanked => ContentDescription is GPEventDescription ? CanBeRankedOnEvent(ContentUID) : CanBeRankedOnSeason;

    private bool CanBeRankedOnSeason => CurrentLeaderboard is { PlayerRank: > 0 };

    /// <summary>Sets the row template, which takes effect with the next board.</summary>
    public void SetItemModel(UILeaderboardItem itemModel) => LeaderboardItemTemplate = itemModel;

    protected override bool InitializeLeaderboardItem(IKivoRankFieldGP rankField, int rank, int itemIndex)
    {
        AddRow(rankField, rank, itemIndex, _tier);
        return base.InitializeLeaderboardItem(rankField, rank, itemIndex);
    }
}
