using MultiplayerSimulator;

namespace Zorvik.Tests.Leagues;

/// <summary>Simulated players in leagues. Each league is divided into groups of at most 50 players, called bubbles.</summary>
public sealed class LeaguePopulationTests : GameTest
{
    private readonly LeaguesManager _leagues = new();

    public LeaguePopulationTests()
    {
        foreach ((int id, float from, float to) in new[] { (1, 0f, 100f), (2, 100f, 200f), (3, 150f, 300f) })
        {
            _leagues.AddLeague(
                new League
                {
                    ID = id,
                    EloScoreIn = from,
                    EloScoreOut = to,
                }
            );
        }
    }

    private Player Add(float score)
    {
        var player = new Player { ID = _leagues.GetAllPlayers().Count, EloScore = score };
        _leagues.AddPlayer(player);
        return player;
    }

    [Theory]
    [InlineData(0f, 1)]
    [InlineData(100f, 2)]
    [InlineData(150f, 3)]
    [InlineData(300f, null)]
    public void EloScoreDeterminesTheLeague(float score, int? league)
    {
        Player player = Add(score);
        Assert.Equal(league, _leagues.FindBestLeagueForPlayer(player)?.ID);
        Assert.Equal(league is null ? [] : [player], _leagues.GetOpponents(player));
        Assert.Equal(league is null ? float.MinValue : score, _leagues.GetElescoreMax());
    }

    [Theory]
    [InlineData(50, new[] { 50 })]
    [InlineData(51, new[] { 26, 25 })]
    [InlineData(101, new[] { 34, 34, 33 })]
    [InlineData(120, new[] { 40, 40, 40 })]
    public void PlayersOfALeagueAreSpreadEvenlyOverItsBubbles(int players, int[] sizes)
    {
        for (int i = 0; i < players; i++)
            Add(i % 100);
        League league = _leagues.Leagues[0];
        Assert.Equal(Enumerable.Range(0, (players + 49) / 50), league.Bubbles.Select(static bubble => bubble.ID));
        Player last = league.Bubbles[^1].Players[^1];
        _leagues.SmoothBubbles();
        Assert.Equal(sizes, league.Bubbles.Select(static bubble => bubble.Players.Count));
        Assert.Same(last, league.Bubbles[0].Players[0]);
        Assert.All(_leagues.GetAllPlayers(), static player => Assert.Contains(player, player.Bubble!.Players));
    }

    [Fact]
    public void PlayersMoveLeaguesWhenTheirScoreChanges()
    {
        Player[] players = [Add(10f), Add(20f), Add(30f)];
        players[0].NextEloScore = 120f;
        players[1].NextEloScore = 500f;
        players[2].NextEloScore = 40f;
        foreach (Player player in players)
            player.UpdateEloScore();
        _leagues.RefreshLeaguesMembers();
        // No league accepts a score of 500, so this player stays in the first league.
        Assert.Equal([players[1], players[2]], _leagues.Leagues[0].Bubbles[0].Players);
        Assert.Equal([players[0]], _leagues.GetOpponents(players[0]));
        players[0].UpdateEloScore();
        Assert.Equal(float.MinValue, players[0].EloScore);

        _leagues.RefreshPlayersSkill(2f);
        Assert.All(players, static player => Assert.InRange(player.Skill, -2f, 2f));
        _leagues.Leagues[0].Bubbles.InsertRange(0, [new Bubble(), new Bubble()]);
        _leagues.CleanEmptyBubbles();
        Assert.Single(_leagues.Leagues[0].Bubbles);
        _leagues.RemoveAllPlayers();
        Assert.Empty(_leagues.GetAllPlayers());
        _leagues.RemoveAllLeagues();
        Assert.Empty(_leagues.Leagues);
    }
}
