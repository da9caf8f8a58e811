using Zorvik.Kivo.Catalogs.League;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A driver's standing in the leagues, where a smaller tier is a better one. The backend decides it.</summary>
public sealed class KivoPlayerRanking
{
    private static readonly string[] _needed =
    [
        Keys.Ranking.CupsPoints.Value, Keys.Ranking.CupsVariance.Value, Keys.Ranking.MaxCupsPoints.Value, Keys.Ranking.LeagueTier.Value,
        Keys.Ranking.EliteLeagueTier.Value, Keys.Ranking.HighestLeagueReached.Value, Keys.Ranking.HighestEliteLeagueReached.Value,
        Keys.Ranking.LatestEliteLeagueDuelResults.Value, Keys.Ranking.PendingEliteSeasonRewards.Value, Keys.Ranking.MatchsCount.Value,
        Keys.Ranking.DuelsWon.Value, Keys.Ranking.WinLoseStreak.Value, Keys.Ranking.SafetyRating.Value,
    ];

    private int _cupsPoints;
    private Listeners<Action<int>> _cupsPointsChanged;
    private Listeners<Action> _leagueProgressionRewardCollected;

    /// <summary>How a season in the elite league ended.</summary>
    public readonly record struct EliteSeasonResult(int Tier, int CupsPoints, int Rank);

    public event Action<int> CupsPointsChanged { add => _cupsPointsChanged.Add(value); remove => _cupsPointsChanged.Remove(value); }

    public event Action LeagueProgressionRewardCollected
    {
        add => _leagueProgressionRewardCollected.Add(value);
        remove => _leagueProgressionRewardCollected.Remove(value);
    }

    public int CupsPoints
    {
        get => _cupsPoints;
        set
        {
            if (value == _cupsPoints) return;
            LatestDuelDeltaCupsPoints = value - _cupsPoints;
            _cupsPoints = value;
            MaxCupsPoints = Math.Max(MaxCupsPoints, value);
            ComputeAvailableLeagueProgressionRewardsCount();
            _cupsPointsChanged.Alive?.Invoke(value);
        }
    }

    public int CupsVariance { get; private set; }

    /// <summary>The most that the driver ever had.</summary>
    public int MaxCupsPoints { get; private set; }

    /// <summary>What the last duel changed.</summary>
    public int LatestDuelDeltaCupsPoints { get; private set; }

    /// <summary>Rewards of the leagues that are reached and not collected.</summary>
    public int AvailableLeagueProgressionRewardsCount { get; private set; }

    /// <summary>Places in the catalog's list.</summary>
    public List<int> LeagueProgressionRewardsConsumed { get; private set; } = [];

    public int LeagueTier { get; set; }

    /// <summary>Within the elite league.</summary>
    public int EliteLeagueTier { get; set; }
    public int HighestLeagueReached { get; private set; }
    public int HighestEliteLeagueReached { get; private set; }
    public DateTime LatestEliteLeagueDuelResults { get; private set; } = DateTime.MinValue;

    /// <summary>By the code of the season and its group.</summary>
    public IReadOnlyDictionary<string, EliteSeasonResult> PendingEliteSeasonRewards { get; private set; } =
        new Dictionary<string, EliteSeasonResult>();

    public int MatchsCount { get; private set; }
    public int DuelsWon { get; private set; }

    /// <summary>Below zero: duels lost in a row.</summary>
    public int WinLoseStreak { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float SafetyRating { get; private set; }

    /// <summary>Whether the backend has told it.</summary>
    public bool IsValid { get; private set; }

    // Asked for each time: changed game data brings another description.
    private static KivoLeagueCatalog? Leagues
    {
        get
        {
            if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is { } leagues) return leagues;
            Logger.LogError(nameof(KivoPlayerRanking), "Unable to get league catalog");
            return null;
        }
    }

    public void Clear()
    {
        _cupsPoints = CupsVariance = MaxCupsPoints = AvailableLeagueProgressionRewardsCount = 0;
        LeagueTier = EliteLeagueTier = HighestLeagueReached = HighestEliteLeagueReached = 0;
        LatestEliteLeagueDuelResults = DateTime.MinValue;
        LeagueProgressionRewardsConsumed = [];
        PendingEliteSeasonRewards = new Dictionary<string, EliteSeasonResult>();
        MatchsCount = WinLoseStreak = 0;
        SafetyRating = 0f;
        IsValid = false;
    }

    /// <summary>Changes nothing when any part of the ranking is missing.</summary>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.Ranking.Value] is not { } ranking)
        {
            Logger.LogError(nameof(KivoPlayerRanking), "An error happened while trying to retrieve player ranking JSON.");
            return false;
        }
        if (!Array.TrueForAll(_needed, ranking.HasKey))
        {
            Logger.LogError(nameof(KivoPlayerRanking), "An error happened while trying to retrieve a data from the player ranking.");
            return false;
        }
        int cups = Int(Keys.Ranking.CupsPoints);
        // The first time there is nothing to compare with.
        if (IsValid && cups != _cupsPoints) LatestDuelDeltaCupsPoints = cups - _cupsPoints;
        _cupsPoints = cups;
        CupsVariance = Int(Keys.Ranking.CupsVariance);
        MaxCupsPoints = Int(Keys.Ranking.MaxCupsPoints);
        JSONNode? consumed = ranking[Keys.Ranking.LeagueProgressionRewardsConsumed.Value];
        LeagueProgressionRewardsConsumed = [.. consumed.AsArray.Select(static place => place.AsInt).Distinct()];
        if (consumed is not null) ComputeAvailableLeagueProgressionRewardsCount();
        LeagueTier = Int(Keys.Ranking.LeagueTier);
        EliteLeagueTier = Int(Keys.Ranking.EliteLeagueTier);
        HighestLeagueReached = Int(Keys.Ranking.HighestLeagueReached);
        HighestEliteLeagueReached = Int(Keys.Ranking.HighestEliteLeagueReached);
        LatestEliteLeagueDuelResults = GSExtensions.GetDate(ranking, Keys.Ranking.LatestEliteLeagueDuelResults.Value);
        PendingEliteSeasonRewards = GetPendingEliteSeasonRewards(ranking);
        MatchsCount = Int(Keys.Ranking.MatchsCount);
        DuelsWon = Int(Keys.Ranking.DuelsWon);
        WinLoseStreak = Int(Keys.Ranking.WinLoseStreak);
        SafetyRating = ranking[Keys.Ranking.SafetyRating.Value].AsFloat;
        return IsValid = true;

        int Int(Server.Parameter key) => ranking[key.Value].AsInt;
    }

    public static Dictionary<string, EliteSeasonResult> GetPendingEliteSeasonRewards(JSONNode ranking)
    {
        var rewards = new Dictionary<string, EliteSeasonResult>();
        foreach (JSONNode? reward in ranking[Keys.Ranking.PendingEliteSeasonRewards.Value].AsArray)
        {
            if (reward?[Keys.Ranking.EliteSeasonPartitionCode.Value] is not { } code
                || reward[Keys.Ranking.EliteLeagueTier.Value] is not { } tier)
            {
                Logger.LogError(nameof(KivoPlayerRanking), $"Wrong pending elite rewards formatting :\n{reward}");
                continue;
            }
            var result = new EliteSeasonResult(tier.AsInt, reward[Keys.Ranking.CupsPoints.Value].AsInt, reward[Keys.Ranking.Rank.Value].AsInt);
            if (!rewards.TryAdd(code.AsText, result))
            {
                Logger.LogWarning(nameof(KivoPlayerRanking),
                    $"Pending elite season rewards already contain entry for {code.AsText} key");
            }
        }
        return rewards;
    }

    /// <summary>The list of rewards rises with the cups.</summary>
    public void ComputeAvailableLeagueProgressionRewardsCount()
    {
        AvailableLeagueProgressionRewardsCount = 0;
        if (Leagues?.Configuration?.LeagueProgressionRewards is not { } rewards) return;
        for (int i = 0; i < rewards.Count && rewards[i].CupsPoints <= MaxCupsPoints; i++)
            if (!LeagueProgressionRewardsConsumed.Contains(i)) AvailableLeagueProgressionRewardsCount++;
    }

    public ILeagueElement? GetLeagueElement()
    {
        if (Leagues is not { Description: { } ladder } leagues) return null;
        return LeagueTier == leagues.Configuration?.EliteLeagueIndex
            ? ladder.GetEliteLeague(EliteLeagueTier, clampEliteLeagueIndex: true) : ladder.GetLeague(LeagueTier, clampLeagueIndex: true);
    }

    public void TriggerLeagueProgressionRewardCollectedEvent() => _leagueProgressionRewardCollected.Alive?.Invoke();

    public void OverrideSafetyRatingValue(float value) => SafetyRating = value;

    /// <summary>The backend has moved the player.</summary>
    internal void ReachLeague(int tier)
    {
        LeagueTier = tier;
        HighestLeagueReached = Math.Min(HighestLeagueReached, tier);
    }

    /// <summary>For the first time.</summary>
    internal void EnterEliteLeague(int tier) => EliteLeagueTier = HighestEliteLeagueReached = tier;

    internal void ReachEliteLeague(int tier)
    {
        EliteLeagueTier = tier;
        HighestEliteLeagueReached = Math.Min(HighestEliteLeagueReached, tier);
    }
}
