using Zorvik.Kivo.Catalogs.League;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A driver's standing in the leagues, where lower tiers are better. The backend decides it.</summary>
public sealed class KivoPlayerRanking
{
    private static readonly string[] _requiredKeys =
    [
        Keys.Ranking.CupsPoints.Value,
        Keys.Ranking.CupsVariance.Value,
        Keys.Ranking.MaxCupsPoints.Value,
        Keys.Ranking.LeagueTier.Value,
        Keys.Ranking.EliteLeagueTier.Value,
        Keys.Ranking.HighestLeagueReached.Value,
        Keys.Ranking.HighestEliteLeagueReached.Value,
        Keys.Ranking.LatestEliteLeagueDuelResults.Value,
        Keys.Ranking.PendingEliteSeasonRewards.Value,
        Keys.Ranking.MatchsCount.Value,
        Keys.Ranking.DuelsWon.Value,
        Keys.Ranking.WinLoseStreak.Value,
        Keys.Ranking.SafetyRating.Value,
    ];

    private int _cupsVariance;
    private int _maxCupsPoints;
    private int _latestDuelDeltaCupsPoints;
    private int _availableLeagueProgressionRewardsCount;
    private int _highestLeagueReached;
    private int _highestEliteLeagueReached;
    private int _matchsCount;
    private int _duelsWon;
    private int _winsLoseStreak;
    private List<int> _leagueProgressionRewardsConsumed = [];
    private DateTime _latestEliteLeagueDuelResults = DateTime.MinValue;
    private IReadOnlyDictionary<string, EliteSeasonResult> _pendingEliteSeasonRewards = new Dictionary<string, EliteSeasonResult>();
    private float _safetyRating;
    private bool _isValid;
    private int _cupsPoints;
    private Listeners<Action<int>> _cupsPointsChanged;
    private Listeners<Action> _leagueProgressionRewardCollected;

    /// <summary>The result of a season in the elite league.</summary>
    public readonly record struct EliteSeasonResult(int Tier, int CupsPoints, int Rank);

    public event Action<int> CupsPointsChanged
    {
        add => _cupsPointsChanged.Add(value);
        remove => _cupsPointsChanged.Remove(value);
    }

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
            if (value == _cupsPoints)
                return;
            _latestDuelDeltaCupsPoints = value - _cupsPoints;
            _cupsPoints = value;
            _maxCupsPoints = Math.Max(_maxCupsPoints, value);
            ComputeAvailableLeagueProgressionRewardsCount();
            _cupsPointsChanged.Alive?.Invoke(value);
        }
    }

    public int CupsVariance => _cupsVariance;

    /// <summary>The most cups that the driver has ever had.</summary>
    public int MaxCupsPoints => _maxCupsPoints;

    /// <summary>The latest change in the number of cups, usually from a duel.</summary>
    public int LatestDuelDeltaCupsPoints => _latestDuelDeltaCupsPoints;

    /// <summary>Number of league rewards that were reached and not collected.</summary>
    public int AvailableLeagueProgressionRewardsCount => _availableLeagueProgressionRewardsCount;

    /// <summary>The league rewards that were collected, by their indices in the catalog's list.</summary>
    public List<int> LeagueProgressionRewardsConsumed => _leagueProgressionRewardsConsumed;

    public int LeagueTier { get; set; }

    /// <summary>The tier within the elite league.</summary>
    public int EliteLeagueTier { get; set; }
    public int HighestLeagueReached => _highestLeagueReached;
    public int HighestEliteLeagueReached => _highestEliteLeagueReached;
    public DateTime LatestEliteLeagueDuelResults => _latestEliteLeagueDuelResults;

    /// <summary>The results of elite seasons whose rewards haven't been collected, by the season's code.</summary>
    public IReadOnlyDictionary<string, EliteSeasonResult> PendingEliteSeasonRewards => _pendingEliteSeasonRewards;

    public int MatchsCount => _matchsCount;
    public int DuelsWon => _duelsWon;

    /// <summary>Number of duels won in a row; negative for duels lost in a row.</summary>
    public int WinLoseStreak => _winsLoseStreak;

    /// <summary>How fairly the driver drives, from 0 to 1.</summary>
    public float SafetyRating => _safetyRating;

    /// <summary>Whether the backend has sent the ranking.</summary>
    public bool IsValid => _isValid;

    private static KivoLeagueCatalog? Leagues
    {
        get
        {
            if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is { } leagues)
                return leagues;
            Logger.LogError(nameof(KivoPlayerRanking), "Unable to get league catalog");
            return null;
        }
    }

    public void Clear()
    {
        _cupsPoints = 0;
        _cupsVariance = 0;
        _maxCupsPoints = 0;
        _availableLeagueProgressionRewardsCount = 0;
        LeagueTier = 0;
        EliteLeagueTier = 0;
        _highestLeagueReached = 0;
        _highestEliteLeagueReached = 0;
        _latestEliteLeagueDuelResults = DateTime.MinValue;
        _leagueProgressionRewardsConsumed = [];
        _pendingEliteSeasonRewards = new Dictionary<string, EliteSeasonResult>();
        _matchsCount = 0;
        _winsLoseStreak = 0;
        _safetyRating = 0f;
        _isValid = false;
    }

    /// <summary>Reads the ranking. Changes nothing if a required value is missing.</summary>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.Ranking.Value] is not { } ranking)
        {
            Logger.LogError(nameof(KivoPlayerRanking), "An error happened while trying to retrieve player ranking JSON.");
            return false;
        }
        if (!Array.TrueForAll(_requiredKeys, ranking.HasKey))
        {
            Logger.LogError(nameof(KivoPlayerRanking), "An error happened while trying to retrieve a data from the player ranking.");
            return false;
        }
        int cups = Int(Keys.Ranking.CupsPoints);
        // The first time, there is no previous value to compare with.
        if (_isValid && cups != _cupsPoints)
            _latestDuelDeltaCupsPoints = cups - _cupsPoints;
        _cupsPoints = cups;
        _cupsVariance = Int(Keys.Ranking.CupsVariance);
        _maxCupsPoints = Int(Keys.Ranking.MaxCupsPoints);
        JSONNode? consumed = ranking[Keys.Ranking.LeagueProgressionRewardsConsumed.Value];
        _leagueProgressionRewardsConsumed = [.. consumed.AsArray.Select(static place => place.AsInt).Distinct()];
        if (consumed is not null)
            ComputeAvailableLeagueProgressionRewardsCount();
        LeagueTier = Int(Keys.Ranking.LeagueTier);
        EliteLeagueTier = Int(Keys.Ranking.EliteLeagueTier);
        _highestLeagueReached = Int(Keys.Ranking.HighestLeagueReached);
        _highestEliteLeagueReached = Int(Keys.Ranking.HighestEliteLeagueReached);
        _latestEliteLeagueDuelResults = GSExtensions.GetDate(ranking, Keys.Ranking.LatestEliteLeagueDuelResults.Value);
        _pendingEliteSeasonRewards = GetPendingEliteSeasonRewards(ranking);
        _matchsCount = Int(Keys.Ranking.MatchsCount);
        _duelsWon = Int(Keys.Ranking.DuelsWon);
        _winsLoseStreak = Int(Keys.Ranking.WinLoseStreak);
        _safetyRating = ranking[Keys.Ranking.SafetyRating.Value].AsFloat;
        _isValid = true;
        return true;

        int Int(Server.Parameter key) => ranking[key.Value].AsInt;
    }

    public static Dictionary<string, EliteSeasonResult> GetPendingEliteSeasonRewards(JSONNode ranking)
    {
        var rewards = new Dictionary<string, EliteSeasonResult>();
        foreach (JSONNode? reward in ranking[Keys.Ranking.PendingEliteSeasonRewards.Value].AsArray)
        {
            if (
                reward?[Keys.Ranking.EliteSeasonPartitionCode.Value] is not { } code
                || reward[Keys.Ranking.EliteLeagueTier.Value] is not { } tier
            )
            {
                Logger.LogError(nameof(KivoPlayerRanking), $"Wrong pending elite rewards formatting :\n{reward}");
                continue;
            }
            var result = new EliteSeasonResult(
                tier.AsInt,
                reward[Keys.Ranking.CupsPoints.Value].AsInt,
                reward[Keys.Ranking.Rank.Value].AsInt
            );
            if (!rewards.TryAdd(code.AsText, result))
            {
                Logger.LogWarning(nameof(KivoPlayerRanking), $"Pending elite season rewards already contain entry for {code.AsText} key");
            }
        }
        return rewards;
    }

    /// <summary>Counts the rewards that the player has reached but not collected. The catalog lists the rewards by ascending cups.</summary>
    public void ComputeAvailableLeagueProgressionRewardsCount()
    {
        _availableLeagueProgressionRewardsCount = 0;
        if (Leagues?.Configuration?.LeagueProgressionRewards is not { } rewards)
            return;
        for (int i = 0; i < rewards.Count && rewards[i].CupsPoints <= _maxCupsPoints; i++)
            if (!_leagueProgressionRewardsConsumed.Contains(i))
                _availableLeagueProgressionRewardsCount++;
    }

    public ILeagueElement? GetLeagueElement()
    {
        if (Leagues is not { Description: { } ladder } leagues)
            return null;
        return LeagueTier == leagues.Configuration?.EliteLeagueIndex
            ? ladder.GetEliteLeague(EliteLeagueTier, clampEliteLeagueIndex: true)
            : ladder.GetLeague(LeagueTier, clampLeagueIndex: true);
    }

    public void TriggerLeagueProgressionRewardCollectedEvent() => _leagueProgressionRewardCollected.Alive?.Invoke();

    public void OverrideSafetyRatingValue(float value) => _safetyRating = value;

    /// <summary>Called when the backend has moved the player to another league.</summary>
    internal void SetLeague(int tier)
    {
        LeagueTier = tier;
        _highestLeagueReached = Math.Min(_highestLeagueReached, tier);
    }

    /// <summary>Called when the player enters the elite league for the first time.</summary>
    internal void EnterEliteLeague(int tier)
    {
        EliteLeagueTier = tier;
        _highestEliteLeagueReached = tier;
    }

    internal void SetEliteLeague(int tier)
    {
        EliteLeagueTier = tier;
        _highestEliteLeagueReached = Math.Min(_highestEliteLeagueReached, tier);
    }
}
