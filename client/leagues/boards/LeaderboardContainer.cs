/// <summary>Stores the boards that a screen has shown, to compare them with newer boards later. Each screen uses its own keys.</summary>
public sealed class LeaderboardContainer : TrueSingleton<LeaderboardContainer>
{
    // null until the first board is added.
    public Dictionary<string, LeagueBoard>? LeagueboardDictionary { get; private set; }
    public Dictionary<string, LeaderBoard>? EventBoardDictionary { get; private set; }
    public Dictionary<string, LeaderBoardRace>? RaceBoardDictionary { get; private set; }

    public void AddLeagueBoard(LeagueBoard board, string key)
    {
        LeagueboardDictionary ??= [];
        LeagueboardDictionary[key] = board;
    }

    public void AddEventBoard(LeaderBoard board, string key)
    {
        EventBoardDictionary ??= [];
        EventBoardDictionary[key] = board;
    }

    public void AddRaceBoard(LeaderBoardRace board, string key)
    {
        RaceBoardDictionary ??= [];
        RaceBoardDictionary[key] = board;
    }

    protected override void OnNullify()
    {
        base.OnNullify();
        LeagueboardDictionary = null;
        EventBoardDictionary = null;
        RaceBoardDictionary = null;
    }
}
