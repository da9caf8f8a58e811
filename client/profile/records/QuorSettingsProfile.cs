/*
 * Keeps the player's driving, camera and control settings and converts them to and from JSON. Ten
 * of them are put into one integer by Pack and taken apart again by SetFromJSON, so both must use
 * the same masks and conversions; three more travel under their own keys. Setters go through
 * Change, which for four driving aids also raises an event. Use3DTouch and GameDifficulty live in
 * the base class and are handled apart. Clear supplies the defaults for the constructor and for
 * reading.
 */
using Zorvik.Common.Player;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The player's settings in the world map's career. They are sent to the services, unlike the settings in `KivoSettingsProfile`.</summary>
public sealed class QuorSettingsProfile : ISettingsProfile
{
    private float _brakingAssistance;
    private float _steeringAssistance;
    private float _antiSkiddingAssistance;
    private float _accelerometerSensitivity;
    private bool _showRacingLine;
    private bool _showGhostNames;
    private bool _displaySocialPicture;
    /// <summary>
    /// The controller mode, camera type and assistances mode are saved as enum numbers inside the
    /// packed integer, and the controller config as a number of its own, so renumbering these enums
    /// would change the meaning of stored settings.
    /// </summary>
    private ControllerMode _controllerMode;
    private TouchController.Config _controllerConfig;
    private RaceModeCameraType _cameraType;
    private AssistancesProfile.Mode _assistancesMode;

    public QuorSettingsProfile() => Clear();

    /// <summary>
    /// The value is passed twice: once to be stored and once as the level reported with the event.
    /// </summary>
    public override float BrakingAssistance
    {
        get => _brakingAssistance;
        set => Change(ref _brakingAssistance, value, AssistanceType.Braking, value);
    }

    public override float SteeringAssistance
    {
        get => _steeringAssistance;
        set => Change(ref _steeringAssistance, value, AssistanceType.Steering, value);
    }

    public override float AntiSkiddingAssistance
    {
        get => _antiSkiddingAssistance;
        set => Change(ref _antiSkiddingAssistance, value, AssistanceType.AntiSkidding, value);
    }

    /// <summary>
    /// The event carries its level as a float, so the switch is reported as 1 for on and 0 for off.
    /// </summary>
    public override bool ShowRacingLine
    {
        get => _showRacingLine;
        set => Change(ref _showRacingLine, value, AssistanceType.RacingLine, value ? 1f : 0f);
    }

    public override float AccelerometerSensitivity
    {
        get => _accelerometerSensitivity;
        set => Change(ref _accelerometerSensitivity, value);
    }

    public override bool ShowGhostNames
    {
        get => _showGhostNames;
        set => Change(ref _showGhostNames, value);
    }

    public override bool DisplaySocialPicture
    {
        get => _displaySocialPicture;
        set => Change(ref _displaySocialPicture, value);
    }

    public override ControllerMode ControllerMode
    {
        get => _controllerMode;
        set => Change(ref _controllerMode, value);
    }

    public override TouchController.Config ControllerConfig
    {
        get => _controllerConfig;
        set => Change(ref _controllerConfig, value);
    }

    public override RaceModeCameraType CameraType
    {
        get => _cameraType;
        set => Change(ref _cameraType, value);
    }

    public override AssistancesProfile.Mode AssistancesMode
    {
        get => _assistancesMode;
        set => Change(ref _assistancesMode, value);
    }

    /// <summary>
    /// The base class holds this value, so there is no field to hand to Change by reference. The
    /// comparison has to come before the assignment, or the old value would be lost and a change
    /// would go unnoticed.
    /// </summary>
    public override bool Use3DTouch
    {
        get => base.Use3DTouch;
        set
        {
            if (base.Use3DTouch != value)
                _SetDirty();
            base.Use3DTouch = value;
        }
    }

    /// <summary>
    /// Follows the same pattern as Use3DTouch. SetFromJSON uses this setter, which can mark the
    /// profile as changed during reading.
    /// </summary>
    public override GameDifficulty GameDifficulty
    {
        get => base.GameDifficulty;
        set
        {
            if (base.GameDifficulty != value)
                _SetDirty();
            base.GameDifficulty = value;
        }
    }

    /// <summary>Resets the settings to those of a new player, without raising events.</summary>
    public void Clear()
    {
        // Fields are written directly, because the properties could raise assistance events.
        _brakingAssistance = 1f;
        _steeringAssistance = 1f;
        _antiSkiddingAssistance = 1f;
        _accelerometerSensitivity = 0.5f;
        _showRacingLine = true;
        _showGhostNames = true;
        _displaySocialPicture = true;
        _controllerMode = ControllerMode.TiltA;
        _controllerConfig = TouchController.Config.None;
        _cameraType = RaceModeCameraType.Follow;
        _assistancesMode = AssistancesProfile.Mode.Novice;
        Reset(use3DTouch: false, GameDifficulty.Medium);
        _CleanDirty();
    }

    public override JSONNode ToJSONString(bool ignoreDirty) => ToJSONString(new JSONClass(), ignoreDirty);

    /// <summary>Writes the settings into an existing object.</summary>
    public JSONNode ToJSONString(JSONClass settings, bool ignoreDirty)
    {
        settings[Keys.PlayerSettings.Value] = JSONNode.Text(Pack());
        settings[Keys.DisplaySocialPicture.Value] = JSONNode.Text(_displaySocialPicture);
        settings[Keys.ControllerConfig.Value] = JSONNode.Text((int)_controllerConfig);
        settings[Keys.GameDifficulty.Value] = JSONNode.Text((int)GameDifficulty);
        return settings;
    }

    /// <summary>Logs the packed settings of a new player for developers.</summary>
    public static void PrintDefaultValue() =>
        Logger.Log(nameof(QuorSettingsProfile), $"Default value : {new QuorSettingsProfile().Pack()}");

    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        // Without the packed integer nothing is touched, and the present settings stay in force.
        if (profileJSON?[Keys.PlayerSettings.Value] is not { } word)
        {
            Logger.LogWarning(nameof(QuorSettingsProfile), "The settings profile is not yet implemented by server.");
            return false;
        }
        // Gives defaults to the values that may be missing below, such as a shown picture and no
        // controller config.
        Clear();
        int packed = word.AsInt;
        _brakingAssistance = AssistanceFromInt(Decode(packed, Mask.BrakingAssistance));
        _steeringAssistance = AssistanceFromInt(Decode(packed, Mask.SteeringAssistance));
        _antiSkiddingAssistance = AssistanceFromInt(Decode(packed, Mask.AntiSkiddingAssistance));
        _showRacingLine = Decode(packed, Mask.RacingLine) > 0;
        _controllerMode = (ControllerMode)Decode(packed, Mask.ControllerMode);
        _showGhostNames = Decode(packed, Mask.GhostNames) > 0;
        _cameraType = (RaceModeCameraType)Decode(packed, Mask.CameraType);
        _accelerometerSensitivity = AssistanceFromInt(Decode(packed, Mask.AccelerometerSensitivity));
        _assistancesMode = (AssistancesProfile.Mode)Decode(packed, Mask.AssistancesMode);
        // Difficulty isn't in the packed integer; Medium stands until the separate key below, if
        // present, replaces it.
        Reset(Decode(packed, Mask.Use3DTouch) > 0, GameDifficulty.Medium);
        if (profileJSON[Keys.DisplaySocialPicture.Value] is { } picture)
            _displaySocialPicture = picture.AsBool;
        if (profileJSON[Keys.ControllerConfig.Value] is { } config)
            _controllerConfig = (TouchController.Config)config.AsInt;
        if (profileJSON[Keys.GameDifficulty.Value] is { } difficulty)
            GameDifficulty = (GameDifficulty)difficulty.AsInt;
        // Has to come last, since the GameDifficulty setter marks the profile as changed when the
        // difficulty read differs from Medium.
        _CleanDirty();
        return true;
    }

    public override JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString(ignoreDirty: true);

    public override bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    /// <summary>
    /// Each Encode call needs its counterpart Decode in SetFromJSON with the same mask. Levels pass
    /// through AssistanceToInt, switches become 1 or 0 and enums their number.
    /// </summary>
    private int Pack()
    {
        int packed = 0;
        Encode(ref packed, Mask.BrakingAssistance, AssistanceToInt(_brakingAssistance));
        Encode(ref packed, Mask.SteeringAssistance, AssistanceToInt(_steeringAssistance));
        Encode(ref packed, Mask.AntiSkiddingAssistance, AssistanceToInt(_antiSkiddingAssistance));
        Encode(ref packed, Mask.RacingLine, _showRacingLine ? 1 : 0);
        Encode(ref packed, Mask.ControllerMode, (int)_controllerMode);
        Encode(ref packed, Mask.GhostNames, _showGhostNames ? 1 : 0);
        Encode(ref packed, Mask.CameraType, (int)_cameraType);
        Encode(ref packed, Mask.AccelerometerSensitivity, AssistanceToInt(_accelerometerSensitivity));
        Encode(ref packed, Mask.AssistancesMode, (int)_assistancesMode);
        Encode(ref packed, Mask.Use3DTouch, Use3DTouch ? 1 : 0);
        return packed;
    }

    /// <summary>
    /// Raises the event only if the stored value really changed, so setting braking to 1 when it is
    /// already 1 notifies nobody.
    /// </summary>
    private void Change<T>(ref T field, T value, AssistanceType type, float level)
    {
        if (Change(ref field, value))
            RaiseAssistanceChanged(type, level);
    }
}
