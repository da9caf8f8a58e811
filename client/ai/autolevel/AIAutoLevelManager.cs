using Database;
using QuorProfile;
using RaceSettings;
using Zorvik.Catalogs;
using Zorvik.Common;
using Zorvik.Common.Player;

namespace AutoLevel;

/// <summary>
/// Counts the player's attempts at daily events. Can also predict the ratio of the player's race time to the best ghost's, but the game doesn't use
/// this yet.
/// </summary>
public sealed class AIAutoLevelManager : Singleton<AIAutoLevelManager>
{
    private const string CastFailed = "Player profile cast failed";

    [Authored]
    internal bool _enabled = true;

    /// <summary>The weight of a race by its age. The x-axis runs from 0 for old races to 1 for the latest.</summary>
    private AnimationCurve _ratioWeights = new();
    private float _discardRatioThreshold = 1f;
    private int _maxSavedRaces = 20;
    private List<int> _excludedEventsUID = [];
    private bool _loaded;

    // Null until the player's data is loaded. Only time attacks and derbies have a profile.
    private AIAutoLevelRaceModeProfile?[]? _profiles;
    private Dictionary<int, int>? _dailyEventsRetryCount;

    private static QuorAutoLevelProfile? StoredProfile => QuorPlayerProgressionHelper.FindProfile()?.AutoLevelProfile;

    /// <param name="playerIP">The performance index of the player's car.</param>
    /// <param name="suggestedIP">The performance index for which the race is made; below 1 if there is none.</param>
    public static float ComputeIPRatio(float playerIP, int suggestedIP) => suggestedIP < 1 ? 1f : playerIP / suggestedIP;

    public static void LogDBG(string message) => Logger.Log("AutoLevelDBG", message);

    /// <param name="requirements">Limits of the result; null for no limits.</param>
    public float GetExtrapolatedRatio(RaceModeType raceType, AIAutoLevelRaceRequirements? requirements)
    {
        if (!_enabled)
            return 1f;
        if (FindProfile(raceType) is { } profile)
        {
            return requirements is null
                ? profile._extrapolatedTimeRatio
                : Maths.Clamp(profile._extrapolatedTimeRatio, requirements.MinRatio, requirements.MaxRatio);
        }
        Logger.LogWarning(typeof(AIAutoLevelManager).FullName, "No AutoLevel profile found for this race type, AI Ratio = 1.0f.");
        return 1f;
    }

    /// <param name="bestGhostTime">In seconds, like the player's time.</param>
    /// <param name="rank">From 0 for the first position to 1 for the last.</param>
    public void SaveNewTime(RaceModeType raceType, float bestGhostTime, float playerTime, float rank)
    {
        const float first = 0.99f;
        const float last = 1.2f;
        if (!_enabled)
            return;
        if (FindProfile(raceType) is not { } profile)
        {
            Logger.LogWarning(nameof(AIAutoLevelManager), "No profile found");
            return;
        }
        float ratio = (playerTime / bestGhostTime + Maths.Lerp(first, last, Maths.Clamp01(rank))) / 2f;
        if (!IsRatioValid(raceType, ratio))
        {
            Logger.LogWarning(
                nameof(AIAutoLevelManager),
                FormattableString.Invariant($"Ratio {ratio} is not valid ({profile._extrapolatedTimeRatio})")
            );
            return;
        }
        profile._timeRatios.Insert(0, ratio);
        if (profile._timeRatios.Count > _maxSavedRaces)
            profile._timeRatios.RemoveAt(profile._timeRatios.Count - 1);
        PredictTimeRatio();
        Save();
    }

    public bool IsExcluded(IRaceEvent? raceEvent)
    {
        if (!_loaded)
            LoadSettings();
        return raceEvent is IUnique { UniqueID: var id } && _excludedEventsUID.Contains(id);
    }

    public void ClearData()
    {
        CreateProfiles();
        Save();
    }

    public int GetDailyEventRetryCount(int uniqueID) => _dailyEventsRetryCount?.GetValueOrDefault(uniqueID) ?? 0;

    public void AddDailyEventRetry(int uniqueID)
    {
        if (_dailyEventsRetryCount is not { } counts)
            return;
        CleanDailyEventRetries(counts);
        counts[uniqueID] = counts.GetValueOrDefault(uniqueID) + 1;
        Save();
    }

    /// <summary>Removes events that are over.</summary>
    private static void CleanDailyEventRetries(Dictionary<int, int> counts)
    {
        List<Zorvik.Brenik.Catalogs.MapElement.DailyEvent> current = FlashEventTools.GetCurrentFlashEvents();
        foreach (int id in counts.Keys.Where(id => !current.Exists(each => each.UniqueID == id)).ToArray())
            counts.Remove(id);
    }

    protected override void OnWake()
    {
        base.OnWake();
        ReportIfDisabled();
    }

    protected override void OnFirstFrame()
    {
        _loaded = false;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
    }

    internal void OnGameModeStarted(IGameMode gameMode)
    {
        if (!_loaded)
            LoadSettings();
        if (gameMode is Map.Map && _profiles is null)
            Load();
    }

    private void LoadSettings()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description is not { } description)
        {
            Logger.LogError(SceneObject.Name, "Could not load settings from GameSettingsCatalog");
            return;
        }
        AutoLevelSettings settings = description.AiSettingsDescription.AutoLevelSettings;
        _ratioWeights = settings.RatioWeigths;
        _discardRatioThreshold = settings.DiscardRatioThreshold;
        _maxSavedRaces = settings.MaxSavedRaces;
        _excludedEventsUID = [.. settings.ExcludedEvents];
        _loaded = true;
    }

    private void Load()
    {
        CreateProfiles();
        if (StoredProfile is not { } storage)
        {
            Logger.LogError(nameof(AIAutoLevelManager), CastFailed);
            return;
        }
        if (storage.TimeRatios is { } ratios)
            FindProfile(RaceModeType.TimeAttack)!._timeRatios = [.. ratios];
        if (storage.DerbyTimeRatios is { } derbyRatios)
            FindProfile(RaceModeType.Derby)!._timeRatios = [.. derbyRatios];
        _dailyEventsRetryCount = storage.DailyEventsRetryCount ?? [];
        PredictTimeRatio();
        if (storage.TimeRatios is null || storage.DerbyTimeRatios is null)
            Save();
    }

    /// <summary>Saves the profiles. Does nothing before they were loaded.</summary>
    private void Save()
    {
        if (_profiles is null)
            return;
        if (StoredProfile is not { } storage)
        {
            Logger.LogError(nameof(AIAutoLevelManager), CastFailed);
            return;
        }
        storage.TimeRatios = [.. FindProfile(RaceModeType.TimeAttack)!._timeRatios];
        storage.DerbyTimeRatios = [.. FindProfile(RaceModeType.Derby)!._timeRatios];
        storage.DailyEventsRetryCount = _dailyEventsRetryCount ?? storage.DailyEventsRetryCount;
        QuorPlayerProgressionHelper.SaveProfile();
    }

    private void CreateProfiles()
    {
        _profiles = new AIAutoLevelRaceModeProfile?[(int)RaceModeType.Count + 1];
        _profiles[(int)RaceModeType.TimeAttack] = new AIAutoLevelRaceModeProfile();
        _profiles[(int)RaceModeType.Derby] = new AIAutoLevelRaceModeProfile();
    }

    private AIAutoLevelRaceModeProfile? FindProfile(RaceModeType raceType) => _profiles?[(int)raceType];

    /// <summary>Returns whether a ratio is close enough to the predicted one. False for NaN.</summary>
    private bool IsRatioValid(RaceModeType raceType, float ratio) =>
        MathF.Abs(FindProfile(raceType)!._extrapolatedTimeRatio - ratio) < _discardRatioThreshold;

    /// <param name="ratioIndex">0 for the latest.</param>
    private float ComputeWeight(int ratioIndex) => _ratioWeights.Evaluate(Maths.Clamp01(1f - (float)ratioIndex / _maxSavedRaces));

    /// <summary>Predicts the ratios as weighted averages of the stored ones.</summary>
    private void PredictTimeRatio()
    {
        foreach (AIAutoLevelRaceModeProfile? profile in _profiles ?? [])
        {
            if (profile is null)
                continue;
            float sum = 0f;
            float weights = 0f;
            for (int i = 0; i < profile._timeRatios.Count; i++)
            {
                float weight = ComputeWeight(i);
                sum += weight * profile._timeRatios[i];
                weights += weight;
            }
            profile._extrapolatedTimeRatio = MathF.Abs(weights) < Constants.Epsilon ? 1f : sum / weights;
        }
    }
}

/// <summary>The limits for the ratio of a race.</summary>
public sealed class AIAutoLevelRaceRequirements(float minRatio, float maxRatio)
{
    public float MinRatio { get; } = minRatio;
    public float MaxRatio { get; } = maxRatio;
}
