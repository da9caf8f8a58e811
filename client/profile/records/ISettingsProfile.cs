using Zorvik.Savegame;

namespace Zorvik.Common.Player;

/// <summary>The player's settings.</summary>
public abstract partial class ISettingsProfile : IProfile, ISavable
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
    private bool _use3DTouch;
    private Listeners<Action<GameDifficulty>> _gameDifficultyChangedEvent;
    private Listeners<Action<bool>> _use3DTouchChangedEvent;
    private Listeners<Action<AssistanceType, float>> _assistanceChangedEvent;
    private Listeners<Action> _anyAssistanceChangedEvent;

    public event Action<GameDifficulty> GameDifficultyChangedEvent
    {
        add => _gameDifficultyChangedEvent.Add(value);
        remove => _gameDifficultyChangedEvent.Remove(value);
    }

    public event Action<bool> Use3DTouchChangedEvent
    {
        add => _use3DTouchChangedEvent.Add(value);
        remove => _use3DTouchChangedEvent.Remove(value);
    }

    /// <summary>Raised when a driving aid has changed, with its new value.</summary>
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

    public virtual GameDifficulty GameDifficulty
    {
        get => _gameDifficulty;
        set
        {
            if (_gameDifficulty == value)
                return;
            _gameDifficulty = value;
            _gameDifficultyChangedEvent.Alive?.Invoke(value);
        }
    }

    public virtual bool Use3DTouch
    {
        get => _use3DTouch;
        set
        {
            if (_use3DTouch == value)
                return;
            _use3DTouch = value;
            _use3DTouchChangedEvent.Alive?.Invoke(value);
        }
    }

    /// <summary>The player's camera in races.</summary>
    public virtual RaceModeCameraType CameraType { get; set; } = RaceModeCameraType.Follow;
    public virtual bool ShowRacingLine { get; set; } = true;

    /// <summary>Whether names are shown above the other cars.</summary>
    public virtual bool ShowGhostNames { get; set; } = true;
    public virtual bool DisplaySocialPicture { get; set; } = true;
    public virtual ControllerMode ControllerMode { get; set; }
    public virtual TouchController.Config ControllerConfig { get; set; }

    /// <summary>How strongly the car reacts when the device is tilted.</summary>
    public virtual float AccelerometerSensitivity { get; set; }
    public virtual AssistancesProfile.Mode AssistancesMode { get; set; } = AssistancesProfile.Mode.Novice;

    // The strength of the driving aids, from 0 to 1.
    public virtual float BrakingAssistance { get; set; }
    public virtual float SteeringAssistance { get; set; }
    public virtual float AntiSkiddingAssistance { get; set; }

    // The strength of the driving aids in the custom mode, from 0 to 1.
    public virtual float CustomAssistBrakes { get; set; }
    public virtual float CustomAssistSteering { get; set; }
    public virtual float CustomAssistStability { get; set; }

    public void RaiseAnyAssistanceChanged() => _anyAssistanceChangedEvent.Alive?.Invoke();

    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);

    /// <summary>Sets both values without raising events.</summary>
    private protected void Reset(bool use3DTouch, GameDifficulty difficulty)
    {
        _use3DTouch = use3DTouch;
        _gameDifficulty = difficulty;
    }

    protected void RaiseAssistanceChanged(AssistanceType type, float value) => _assistanceChangedEvent.Alive?.Invoke(type, value);
}
