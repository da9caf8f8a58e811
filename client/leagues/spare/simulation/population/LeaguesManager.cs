namespace MultiplayerSimulator;

/// <summary>A simulated player whose score determines their league.</summary>
public sealed class Player
{
    /// <summary>No score.</summary>
    private const float None = float.MinValue;

    public int ID { get; set; }
    public float Skill { get; set; }
    public float EloScore { get; set; }

    /// <summary>Applied by <see cref="UpdateEloScore"/>.</summary>
    public float NextEloScore { get; set; }
    public Bubble? Bubble { get; set; }

    public void Clone(Player other)
    {
        ID = other.ID;
        Skill = other.Skill;
        EloScore = other.EloScore;
        Bubble = other.Bubble;
    }

    public void UpdateEloScore()
    {
        EloScore = NextEloScore;
        NextEloScore = None;
    }
}

/// <summary>A group of players from the same league who race against each other.</summary>
public sealed class Bubble
{
    public int ID { get; set; }
    public List<Player> Players { get; set; } = [];
}

/// <summary>Contains players with a score from <see cref="EloScoreIn"/> (inclusive) to <see cref="EloScoreOut"/> (exclusive).</summary>
public sealed class League
{
    public int ID { get; set; }
    public float EloScoreIn { get; set; }
    public float EloScoreOut { get; set; }
    public List<Bubble> Bubbles { get; set; } = [];
}

/// <summary>The initial leagues of a simulation.</summary>
public sealed class LeaguesMaker : DataAsset
{
    [Authored]
    internal List<LeagueMaker> _leaguesList = []; // Stored; nothing reads it.

    public List<LeagueMaker> LeaguesList
    {
        get => _leaguesList;
        set => _leaguesList = value;
    }

    [Storable]
    public sealed class LeagueMaker
    {
        [Authored]
        internal int _id;

        [Authored]
        internal float _eloScoreIn;

        [Authored]
        internal float _eloScoreOut;

        public int ID
        {
            get => _id;
            set => _id = value;
        }

        public float EloScoreIn
        {
            get => _eloScoreIn;
            set => _eloScoreIn = value;
        }

        public float EloScoreOut
        {
            get => _eloScoreOut;
            set => _eloScoreOut = value;
        }
    }
}

/// <summary>Assigns simulated players to leagues and bubbles. The caller simulates the races and scores.</summary>
public sealed class LeaguesManager
{
    /// <summary>Maximum number of players in a bubble.</summary>
    public const int BUBBLESIZE = 50;

    public List<League> Leagues { get; set; } = [];

    public void AddLeague(League league) => Leagues.Add(league);

    /// <summary>Adds a player to the league for their score. Does nothing if there is no such league.</summary>
    public void AddPlayer(Player player)
    {
        if (FindBestLeagueForPlayer(player) is { } league)
            Place(player, league);
    }

    /// <summary>Moves a player to a league. The player's bubble may change even if the league stays the same.</summary>
    /// <param name="league">null to do nothing.</param>
    public void MovePlayer(Player player, League? league)
    {
        if (league is null)
            return;
        player.Bubble?.Players.Remove(player);
        Place(player, league);
    }

    /// <summary>Returns the league for the player's score. Returns the last one if several leagues match.</summary>
    public League? FindBestLeagueForPlayer(Player player) =>
        Leagues.FindLast(league => league.EloScoreIn <= player.EloScore && player.EloScore < league.EloScoreOut);

    /// <summary>Moves all players to their leagues. Players without a matching league stay where they are.</summary>
    public void RefreshLeaguesMembers()
    {
        foreach (Player player in GetAllPlayers())
            MovePlayer(player, FindBestLeagueForPlayer(player));
    }

    public void RefreshPlayersSkill(float maxDelta)
    {
        foreach (Player player in GetAllPlayers())
            player.Skill += SharedRandom.Range(-1f, 1f) * maxDelta;
    }

    /// <summary>Distributes the players of each league evenly among as few bubbles as possible.</summary>
    public void SmoothBubbles()
    {
        foreach (League league in Leagues)
        {
            List<Player> players = [.. league.Bubbles.SelectMany(static bubble => bubble.Players)];
            if (players.Count == 0)
                continue;
            double bubbles = Math.Ceiling(players.Count / (double)BUBBLESIZE);
            int size = (int)Math.Ceiling(players.Count / bubbles);
            league.Bubbles = [];
            players.Reverse();
            foreach (Player[] group in players.Chunk(size))
            {
                var bubble = new Bubble { Players = [.. group] };
                foreach (Player player in group)
                    player.Bubble = bubble;
                league.Bubbles.Add(bubble);
            }
        }
    }

    public void CleanEmptyBubbles()
    {
        foreach (League league in Leagues)
            league.Bubbles.RemoveAll(static bubble => bubble.Players.Count == 0);
        GarbageManager.GCCollect();
    }

    /// <summary>Removes all players and bubbles from the leagues. Doesn't reset <see cref="Player.Bubble"/>.</summary>
    public void RemoveAllPlayers()
    {
        foreach (League league in Leagues)
        {
            foreach (Bubble bubble in league.Bubbles)
                bubble.Players = [];
            league.Bubbles = [];
        }
        GarbageManager.GCCollect();
    }

    public void RemoveAllLeagues()
    {
        Leagues = [];
        GarbageManager.GCCollect();
    }

    public List<Player> GetAllPlayers() =>
        [.. Leagues.SelectMany(static league => league.Bubbles).SelectMany(static bubble => bubble.Players)];

    /// <summary>Returns all players of the player's bubble, including the player.</summary>
    public List<Player> GetOpponents(Player player) => player.Bubble?.Players ?? [];

    /// <summary>Returns the highest score, or <see cref="float.MinValue"/> if there are no players.</summary>
    public float GetElescoreMax() => GetAllPlayers().Select(static player => player.EloScore).Append(float.MinValue).Max();

    private static void Place(Player player, League league)
    {
        Bubble? bubble = league.Bubbles.Find(static bubble => bubble.Players.Count < BUBBLESIZE);
        if (bubble is null)
        {
            bubble = new Bubble { ID = league.Bubbles.Count };
            league.Bubbles.Add(bubble);
        }
        bubble.Players.Add(player);
        player.Bubble = bubble;
    }
}
