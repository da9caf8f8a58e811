using Zorvik.Savegame;

namespace Zorvik.Common.Player;

/// <summary>The player's settings, and the format in which some of them are packed.</summary>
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

    /// <summary>
    /// The settings that are packed into one 32-bit word. Value n starts at bit 7 * n % 32. This is unusual, but stored words have this format.
    /// </summary>
    public enum Mask
    {
        BrakingAssistance = 0,
        SteeringAssistance = 1,
        AntiSkiddingAssistance = 2,
        RacingLine = 3,
        ControllerMode = 4,
        GhostNames = 5,
        CameraType = 6,
        AccelerometerSensitivity = 7,
        AssistancesMode = 8,

        /// <summary>A single bit.</summary>
        Use3DTouch = 9,
        MAX_ENUMS = 10,
    }

    public const int ENCODING_MASK_WIDTH = 3;
    private const float StepsPerLevel = 4f;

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

    /// <summary>The largest packed value, and also the distance in bits between two packed values.</summary>
    public static int MaxEncodedValue => (1 << ENCODING_MASK_WIDTH) - 1;

    public void RaiseAnyAssistanceChanged() => _anyAssistanceChangedEvent.Alive?.Invoke();

    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);

    /// <summary>Converts the strength of a driving aid to a level from 0 to 4, which can be packed.</summary>
    public static int AssistanceToInt(float assistance) => (int)(assistance * StepsPerLevel);

    public static float AssistanceFromInt(int level) => level / StepsPerLevel;

    /// <summary>Writes a value into the word. A value that doesn't fit is skipped, because it would change the other values.</summary>
    public static void Encode(ref int container, Mask mask, int value)
    {
        if (value >= 0 && value <= MaxEncodedValue)
            container |= value << GetBitOffset(mask);
    }

    public static int Decode(int container, Mask mask) => (container >> GetBitOffset(mask)) & MaxEncodedValue;

    /// <summary>Sets both values without raising events.</summary>
    private protected void Reset(bool use3DTouch, GameDifficulty difficulty)
    {
        _use3DTouch = use3DTouch;
        _gameDifficulty = difficulty;
    }

    protected void RaiseAssistanceChanged(AssistanceType type, float value) => _assistanceChangedEvent.Alive?.Invoke(type, value);

    private static int GetBitOffset(Mask mask) => (int)mask * MaxEncodedValue % 32;
}
