using System.Globalization;
using Zorvik.Kivo.Leaderboards;

/// <summary>The times of a race, with the cars.</summary>
public class LeaderBoardRace(LeaderBoard.Order order = LeaderBoard.Order.Increase, IBoard? parent = null) : LeaderBoard(order, parent)
{
    public int RaceId { get; set; }

    public override void Clear()
    {
        base.Clear();
        RaceId = 0;
    }

    public override LeaderBoard Clone() => Fill(new LeaderBoardRace(SortOrder, Parent) { RaceId = RaceId });

    protected override RankField CreateRankField() => new RankFieldRace();

    /// <summary>Returns the entries as text, with the points for each rank.</summary>
    public override string ToString()
    {
        int players = LeaderBoardManager.GetMaxPlayerCountFromRace(RaceId);
        return $"Rank : {PlayerRank}\n" + string.Concat(RankFields.Select(Describe));

        string Describe(RankField row, int index)
        {
            if (SortOrder == Order.Increase && row.Value > 0f)
                return string.Create(CultureInfo.InvariantCulture, $"{row} - {EventBoard.ComputePlayerPoint(index + 1, players)}\n");
            return $"{row}\n";
        }
    }
}

/// <summary>The results of a league event, with the league points that each player gains or loses.</summary>
public sealed class LeaderBoardLeagueCompetition(LeaderBoard.Order order, IBoard? parent) : LeaderBoardRace(order, parent)
{
    protected override RankField CreateRankField() => new RankFieldLeagueCompetition();
}
