using Zorvik.Localization;
using Zorvik.Missions.Conditions;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Missions;

/// <summary>
/// Something that the player does for a reward. There is one object for each number, made with the settings and shared by all lists; how far
/// the player has come lies in its data.
/// </summary>
public abstract partial class IMission
{
    [DtdSerializeField] internal int _uniqueID;

    /// <summary>So many others come before a drawn mission comes again.</summary>
    [DtdSerializeField] internal int _turnsBeforeRedraw = 3;
    [DtdSerializeField] internal MissionDuration _duration = MissionDuration.Medium;
    [DtdSerializeField] internal List<ICondition?>? _conditions = [];
    [DtdSerializeField] internal bool _isProcedural;
    [DtdSerializeField] internal bool _isDailyMission;
    [DtdSerializeField] internal MissionType _missionType;

    /// <summary>Hours.</summary>
    [DtdSerializeField] internal int _missionMaxDuration = 24;
    [DtdSerializeField] internal LocalizedString _localizedTitle = new();
    [DtdSerializeField] internal LocalizedString _descriptionSingular = new();
    [DtdSerializeField] internal LocalizedString _reward = new();

    private Listeners<MissionChangedDelegate> _missionChangedEvent;
    private Listeners<Action<IMission>> _missionFinishedEvent;

    public delegate void MissionChangedDelegate(IMission mission);

    /// <param name="rewards">None when nothing was given.</param>
    /// <param name="newMission">What has taken the place of the mission, if anything has.</param>
    public delegate void RewardReceivedCallback(bool success, List<RewardList>? rewards, IMission? newMission);

    public event MissionChangedDelegate MissionChangedEvent { add => _missionChangedEvent.Add(value); remove => _missionChangedEvent.Remove(value); }

    /// <summary>Once for each run.</summary>
    public event Action<IMission> MissionFinishedEvent { add => _missionFinishedEvent.Add(value); remove => _missionFinishedEvent.Remove(value); }

    /// <summary>Never 0.</summary>
    public virtual int UniqueID => _uniqueID;
    public int TurnsBeforeRedraw => _turnsBeforeRedraw;
    public MissionDuration Duration => _duration;

    /// <summary>Drawn from a pool.</summary>
    public bool IsProcedural => _isProcedural;
    public bool IsDailyMission => _isDailyMission;
    public MissionType MissionType { get => _missionType; set => _missionType = value; }

    /// <summary>Hours.</summary>
    public int MaxDuration => _missionMaxDuration;
    public LocalizedString LocalizedTitle => _localizedTitle;
    public LocalizedString Description => _descriptionSingular;
    public LocalizedString Reward => _reward;

    public virtual bool AllowedAsProcedural => true;
    public abstract IMissionData? Data { get; }
    public virtual int StepCount => 1;
    public string IdentifierToken => Data?.IdentifierToken ?? "";

    public abstract bool IsFinished();

    /// <summary>The player has reached the goal without the mission.</summary>
    public virtual bool IsAlreadyFinished() => false;

    /// <summary>1 is done. Some kinds go beyond.</summary>
    public abstract float GetProgress();

    /// <summary>What the mission asks for, in plain English: for the log and for statistics.</summary>
    public abstract string GenerateMissionDetailsString();

    /// <summary>Empty data of the mission's own kind.</summary>
    public abstract IMissionData MakeData();

    /// <summary>Data of another kind is left out.</summary>
    public abstract void LoadData(IMissionData? data);

    public virtual void OnGameModeStarted(IGameMode gameMode)
    {
    }

    public virtual void OnGameModeStopped(IGameMode gameMode)
    {
    }

    /// <summary>For those who try the game out.</summary>
    public virtual void ForceFinishMission()
    {
    }

    /// <summary>From now on the mission follows what the player does.</summary>
    public virtual void Activate()
    {
        if (Data is { } data && string.IsNullOrWhiteSpace(data.IdentifierToken)) data.IdentifierToken = MakeToken();
        if (GameManager.TryGetInstance is not { } game) return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    public virtual void Deactivate()
    {
        if (GameManager.TryGetInstance is not { } game) return;
        game.GameModeStopped -= OnGameModeStopped;
        game.GameModeStarted -= OnGameModeStarted;
    }

    /// <summary>A new run.</summary>
    public void StartProgression()
    {
        if (Data is not { } data) return;
        data.DateStarted = ZorvikTime.UtcNow;
        data.IdentifierToken = MakeToken();
    }

    public void EndProgression()
    {
        if (Data is { } data) data.DateFinished = ZorvikTime.UtcNow;
    }

    public void SetStatus(bool isProcedural, bool isDailyMission) => (_isProcedural, _isDailyMission) = (isProcedural, isDailyMission);

    /// <summary>The player may be given the mission.</summary>
    public virtual bool IsValid() => _conditions?.TrueForAll(static condition => condition?.Evaluate() != false) != false && !IsAlreadyFinished();

    /// <summary>The settings that hold it were read.</summary>
    public void OnAfterDeserialize()
    {
        (_conditions ??= []).RemoveAll(static condition => condition is null);
        if (_isProcedural && !AllowedAsProcedural)
            Logger.LogError(GetType().Name, "This type of mission is not designed to be used as a procedural mission.");
    }

    public void OnDataChanged()
    {
        _missionChangedEvent.Alive?.Invoke(this);
        if (!IsFinished() || _missionFinishedEvent.Alive is not { } listeners || Data is not { FinishSent: false } data) return;
        data.FinishSent = true;
        listeners(this);
    }

    public virtual string GetFormattedProgression() => $"{GetProgress() * 100f} %";
    public virtual string GetFormattedCompletedSteps() => $"{GetProgress() * StepCount}";
    public virtual string GetDescriptionString() => $"[{_duration.ToString().ToUpperInvariant()}] {GetType().Name}";

    /// <summary>Kinds add what their texts leave open.</summary>
    public virtual void SetLocalizedDescription(LocalizedRichText textComponent) => textComponent.SetUniqueId(_descriptionSingular.Identifier);

    public void DebugLog(string text) => Logger.Log(GetType().Name, text);
    public void DebugLogWarning(string text) => Logger.LogWarning(GetType().Name, text);

    private static string MakeToken() => Guid.NewGuid().ToString();
}
