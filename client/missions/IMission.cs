using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Missions.Conditions;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Missions;

/// <summary>
/// A task that the player does for a reward. All lists of missions share one instance per ID. The player's progress is stored in <see cref="Data"/>.
/// </summary>
public abstract class IMission
{
    [DtdSerializeField]
    internal int _uniqueID;

    /// <summary>Number of other missions that must be completed before this one can be drawn again.</summary>
    [DtdSerializeField]
    internal int _turnsBeforeRedraw = 3;

    [DtdSerializeField]
    internal MissionDuration _duration = MissionDuration.Medium;

    [DtdSerializeField]
    internal List<ICondition?>? _conditions = [];

    [DtdSerializeField]
    internal bool _isProcedural;

    [DtdSerializeField]
    internal bool _isDailyMission;

    [DtdSerializeField]
    internal MissionType _missionType;

    /// <summary>In hours.</summary>
    [DtdSerializeField]
    internal int _missionMaxDuration = 24;

    [DtdSerializeField]
    internal LocalizedString _localizedTitle = new();

    [DtdSerializeField]
    internal LocalizedString _descriptionSingular = new();

    [DtdSerializeField]
    internal LocalizedString _reward = new();

    /// <summary>The reward for each league, as the ID of a consumable in the purchase catalog.</summary>
    [DtdSerializeField]
    internal Dictionary<int, string>? _leagueRewardUIDs = [];

    /// <summary>The default reward, used if <see cref="LeagueRewardUIDs"/> contains none for the player.</summary>
    [DtdSerializeField]
    internal string _rewardUID = "";

    private Listeners<MissionChangedDelegate> _missionChangedEvent;
    private Listeners<Action<IMission>> _missionFinishedEvent;

    public delegate void MissionChangedDelegate(IMission mission);

    /// <summary>Called when the request for a reward has ended.</summary>
    /// <param name="rewards">Null if nothing was given.</param>
    /// <param name="newMission">The mission that has replaced this one; null if there is none.</param>
    public delegate void RewardReceivedCallback(bool success, List<RewardList>? rewards, IMission? newMission);

    public event MissionChangedDelegate MissionChangedEvent
    {
        add => _missionChangedEvent.Add(value);
        remove => _missionChangedEvent.Remove(value);
    }

    /// <summary>Raised when the mission is completed, once per run.</summary>
    public event Action<IMission> MissionFinishedEvent
    {
        add => _missionFinishedEvent.Add(value);
        remove => _missionFinishedEvent.Remove(value);
    }

    /// <summary>The mission's id; never 0.</summary>
    public virtual int UniqueID => _uniqueID;
    public int TurnsBeforeRedraw => _turnsBeforeRedraw;
    public MissionDuration Duration => _duration;

    /// <summary>Whether the mission is drawn from a pool.</summary>
    public bool IsProcedural => _isProcedural;
    public bool IsDailyMission => _isDailyMission;
    public MissionType MissionType
    {
        get => _missionType;
        set => _missionType = value;
    }

    /// <summary>Maximum duration in hours.</summary>
    public int MaxDuration => _missionMaxDuration;
    public LocalizedString LocalizedTitle => _localizedTitle;
    public LocalizedString Description => _descriptionSingular;
    public LocalizedString Reward => _reward;

    public virtual bool AllowedAsProcedural => true;
    public abstract IMissionData? Data { get; }
    public virtual int StepCount => 1;
    public string IdentifierToken => Data?.IdentifierToken ?? "";
    public string GlobalRewardUID => _rewardUID;
    public Dictionary<int, string>? LeagueRewardUIDs => _leagueRewardUIDs;

    public abstract bool IsFinished();

    /// <summary>Returns whether the player has already reached the goal, for example before the mission started.</summary>
    public virtual bool IsAlreadyFinished() => false;

    /// <summary>Returns the progress; 1 is complete. Some kinds of missions exceed 1.</summary>
    public abstract float GetProgress();

    /// <summary>Returns a description in English for the log and for analytics.</summary>
    public abstract string GenerateMissionDetailsString();

    /// <summary>Creates empty data of the mission's type.</summary>
    public abstract IMissionData MakeData();

    /// <summary>Sets the mission's data. Data of another type counts as null.</summary>
    public abstract void LoadData(IMissionData? data);

    public virtual void OnGameModeStarted(IGameMode gameMode) { }

    public virtual void OnGameModeStopped(IGameMode gameMode) { }

    /// <summary>Completes the mission immediately, regardless of the player's progress.</summary>
    public virtual void ForceFinishMission() { }

    /// <summary>Starts tracking the player's actions.</summary>
    public virtual void Activate()
    {
        if (Data is { } data && string.IsNullOrWhiteSpace(data.IdentifierToken))
            data.IdentifierToken = MakeToken();
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    public virtual void Deactivate()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStopped -= OnGameModeStopped;
        game.GameModeStarted -= OnGameModeStarted;
    }

    /// <summary>Starts a new run of the mission.</summary>
    public void StartProgression()
    {
        if (Data is not { } data)
            return;
        data.DateStarted = ZorvikTime.UtcNow;
        data.IdentifierToken = MakeToken();
    }

    public void EndProgression()
    {
        if (Data is { } data)
            data.DateFinished = ZorvikTime.UtcNow;
    }

    public void SetStatus(bool isProcedural, bool isDailyMission)
    {
        _isProcedural = isProcedural;
        _isDailyMission = isDailyMission;
    }

    /// <summary>Returns whether the mission can be given to the player.</summary>
    public virtual bool IsValid() =>
        _conditions?.TrueForAll(static condition => condition?.Evaluate() != false) != false && !IsAlreadyFinished();

    /// <summary>Called when the settings that contain the mission were read.</summary>
    public void OnAfterDeserialize()
    {
        (_conditions ??= []).RemoveAll(static condition => condition is null);
        if (_isProcedural && !AllowedAsProcedural)
            Logger.LogError(GetType().Name, "This type of mission is not designed to be used as a procedural mission.");
    }

    public void OnDataChanged()
    {
        _missionChangedEvent.Alive?.Invoke(this);
        if (!IsFinished() || _missionFinishedEvent.Alive is not { } listeners || Data is not { } data || data.FinishSent)
            return;
        data.FinishSent = true;
        listeners(this);
    }

    public virtual string GetFormattedProgression() => $"{GetProgress() * 100f} %";

    public virtual string GetFormattedCompletedSteps() => $"{GetProgress() * StepCount}";

    public virtual string GetDescriptionString() => $"[{_duration.ToString().ToUpperInvariant()}] {GetType().Name}";

    /// <summary>Sets the description. Subclasses add the values for its placeholders.</summary>
    public virtual void SetLocalizedDescription(LocalizedRichText textComponent) =>
        textComponent.SetUniqueId(_descriptionSingular.Identifier);

    /// <summary>Returns the reward for the player's league. If there is none, returns the reward for a better league or the default reward.</summary>
    public string GetCurrentRewardUID()
    {
        int league = Math.Max(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0, 1);
        if (_leagueRewardUIDs is not { } table)
            return _rewardUID;
        int last = table.ContainsKey(league) || league >= table.Count ? league : 1;
        for (; league >= last; league--)
            if (table.GetValueOrDefault(league) is { Length: > 0 } reward)
                return reward;
        return _rewardUID;
    }

    /// <summary>Returns the reward's purchase context, or null if the purchase catalog doesn't contain the reward.</summary>
    public virtual QuorPurchaseContext? GetPurchaseContext()
    {
        string id = GetCurrentRewardUID();
        if (string.IsNullOrWhiteSpace(id))
            return null;
        ConsumableDescription? reward = DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetConsumable(id);
        return reward is null ? null : new QuorPurchaseContextMission(this, reward);
    }

    public IReadOnlyList<Reward>? GetRewards() => GetPurchaseContext()?.GetRewards(disregardPurchaseHistory: false);

    public void DebugLog(string text) => Logger.Log(GetType().Name, text);

    public void DebugLogWarning(string text) => Logger.LogWarning(GetType().Name, text);

    private static string MakeToken() => Guid.NewGuid().ToString();
}
