using Zorvik.Savegame;

namespace Zorvik.Common.Player;

/// <summary>How the player likes to play.</summary>
public abstract class ISettingsProfile : IProfile, ISavable
{
    public enum AssistanceType
    {
        Braking = 0,
        Steering = 1,
        AntiSkidding = 2,
        RacingLine = 3,
        Acceleration = 4,
        TractionControl = 5,
    }

    private GameDifficulty _gameDifficulty = GameDifficulty.Medium;
    private Action<GameDifficulty>? _gameDifficultyChangedEvent;
    private protected Listeners<Action<AssistanceType, float>> _assistanceChangedEvent;
    private Listeners<Action> _anyAssistanceChangedEvent;

    public virtual event Action<GameDifficulty> GameDifficultyChangedEvent
    {
        add => _gameDifficultyChangedEvent = _gameDifficultyChangedEvent - value + value;
        remove => _gameDifficultyChangedEvent -= value;
    }

    public virtual GameDifficulty GameDifficulty
    {
        get => _gameDifficulty;
        set
        {
            if (_gameDifficulty == value) return;
            _gameDifficulty = value;
            if (Utils.IsActionValid(ref _gameDifficultyChangedEvent)) _gameDifficultyChangedEvent(value);
        }
    }

    /// <summary>One kind of help changed, and its new value.</summary>
    public event Action<AssistanceType, float> AssistanceChangedEvent
    {
        add => _assistanceChangedEvent.Add(value);
        remove => _assistanceChangedEvent.Remove(value);
    }

    public event Action AnyAssistanceChangedEvent
    {
        add => _anyAssistanceChangedEvent.Add(value);
        remove => _anyAssistanceChangedEvent.Remove(value);
    }

    /// <summary>From where the player watches his races.</summary>
    public virtual RaceModeCameraType CameraType { get; set; } = RaceModeCameraType.Follow;
    public virtual bool ShowRacingLine { get; set; } = true;

    /// <summary>Names over the other cars.</summary>
    public virtual bool ShowGhostNames { get; set; } = true;
    public virtual ControllerMode ControllerMode { get; set; }
    public virtual AssistancesProfile.Mode AssistancesMode { get; set; } = AssistancesProfile.Mode.Novice;

    // How much the driving aids help, from 0 to 1.
    public virtual float BrakingAssistance { get; set; }
    public virtual float SteeringAssistance { get; set; }
    public virtual float AntiSkiddingAssistance { get; set; }

    public void RaiseAnyAssistanceChanged() => _anyAssistanceChangedEvent.Alive?.Invoke();

    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);
}
