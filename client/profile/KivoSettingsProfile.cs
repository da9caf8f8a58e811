/*
 * Keeps the race settings in the device's preferences, in two forms: separate keys for single
 * settings, and one integer into which SaveToJSON packs many of them. Clear restores from the
 * separate keys, with GetAssistsAndControls reading the aids and controls. SetFromJSON needs the
 * packed integer; it calls Clear first and then applies the packed values on top, so these win
 * where both forms hold a setting. The JSON parameters and results carry no settings.
 */
using RaceSettings;
using Vehicle;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Player;

/// <summary>The player's settings for races: driving aids, controls, camera and displays. They belong to the device and are never sent.</summary>
public sealed class KivoSettingsProfile : ISettingsProfile
{
    private const string StoredSettings = "PlayerSettings";
    private const string StoredRacingLine = "ShowRacingLine";
    private const string StoredGhostNames = "ShowGhostNames";
    /// <summary>
    /// Used if no sensitivity is stored, and also by SensitivityFromInt while the catalog with the
    /// range isn't available.
    /// </summary>
    private const float DefaultSensitivity = 0.79f;
    /// <summary>
    /// The highest level. It is a float so that dividing an integer level by it keeps the fraction:
    /// 3 / 4 gives 0.75, not 0.
    /// </summary>
    private const float SensitivitySteps = 4f;

    /// <summary>
    /// The aids start at full strength, 1, which is also the upper limit that Set enforces.
    /// </summary>
    private float _brakingAssistance = 1f;
    private float _accelerationAssistance = 1f;
    private float _steeringAssistance = 1f;
    private float _tractionControlAssistance = 1f;

    /// <summary>The keys under which the device stores the settings that players change in the menus.</summary>
    internal static readonly string[] StoredKeys =
    [
        StoredSettings,
        StoredRacingLine,
        StoredGhostNames,
        KivoConstants.CAMERA_VIEW_CHOICE,
        KivoConstants.CONTROLLER_CONFIG_KEY,
        KivoConstants.CONTROLLER_MODE_KEY,
        KivoConstants.FORCE_GAMEPAD_CONTROL,
        KivoConstants.GAMEPAD_BINDINGS_SEEN,
        KivoConstants.SENSITIVITY_KEY,
        KivoConstants.RACING_LINE_DRAW_MODE_KEY,
        KivoConstants.ASSISTANCE_MODE_KEY,
        KivoConstants.ASSISTANCE_CUSTOM_STEERING_KEY,
        KivoConstants.ASSISTANCE_CUSTOM_BRAKES_KEY,
        KivoConstants.ASSISTANCE_CUSTOM_STABILITY_KEY,
        KivoConstants.ASSIST_AI_AWARENESS_KEY,
    ];

    public override bool ShowRacingLine
    {
        get => IsOn(StoredRacingLine);
        // Written to the device at once, without a field in between, so the change doesn't depend
        // on a later SaveToJSON.
        set => StoredPrefsHelper.SetInt(StoredRacingLine, value ? 1 : 0);
    }

    public override bool ShowGhostNames
    {
        get => IsOn(StoredGhostNames);
        set => StoredPrefsHelper.SetInt(StoredGhostNames, value ? 1 : 0);
    }

    public override float BrakingAssistance
    {
        get => _brakingAssistance;
        set => Set(ref _brakingAssistance, value, AssistanceType.Braking);
    }

    public float AccelerationAssistance
    {
        get => _accelerationAssistance;
        set => Set(ref _accelerationAssistance, value, AssistanceType.Acceleration);
    }

    public override float SteeringAssistance
    {
        get => _steeringAssistance;
        set => Set(ref _steeringAssistance, value, AssistanceType.Steering);
    }

    public float TractionControlAssistance
    {
        get => _tractionControlAssistance;
        set => Set(ref _tractionControlAssistance, value, AssistanceType.TractionControl);
    }

    /// <summary>The same as the traction control, because the game has a single aid against skidding and wheelspin.</summary>
    public override float AntiSkiddingAssistance
    {
        get => TractionControlAssistance;
        // Goes through the other property, so listeners are told of a change of type
        // TractionControl.
        set => TractionControlAssistance = value;
    }

    /// <summary>
    /// Assigning this neither stores the mode nor passes it to the displayed line;
    /// GetAssistsAndControls does the latter for the mode it reads.
    /// </summary>
    public RacingLineDrawMode RacingLineDrawMode { get; set; }

    /// <summary>Whether the braking aid also reacts to slower cars ahead.</summary>
    public bool AssistAIAwareness { get; set; }

    /// <summary>
    /// Null if any link of the chain is missing, for example before the catalog is loaded. Both
    /// sensitivity conversions have a fallback for that.
    /// </summary>
    private static AssistanceSettingsDescription? Sensitivities =>
        DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.AssistanceSettingsDescription;

    /// <summary>Restores the settings that are stored on the device. Other settings get their default values.</summary>
    public void Clear()
    {
        Use3DTouch = false;
        CameraType = GetStored(KivoConstants.CAMERA_VIEW_CHOICE, RaceModeCameraType.Follow, RaceModeCameraType.Count);
        DisplaySocialPicture = true;
        GameDifficulty = GameDifficulty.Medium;
        ControllerConfig = StoredPrefsHelper.TryGetInt(KivoConstants.CONTROLLER_CONFIG_KEY, out int config)
            ? (TouchController.Config)config
            : TouchController.Config.None;
        GetAssistsAndControls();
        // Comes last, so that restoring stored values doesn't leave the profile marked as changed.
        _CleanDirty();
    }

    /// <summary>Reads the stored driving aids and controls. Invalid modes count as missing.</summary>
    public void GetAssistsAndControls()
    {
        AssistancesMode = GetStored(KivoConstants.ASSISTANCE_MODE_KEY, AssistancesProfile.Mode.Novice, AssistancesProfile.Mode.Count);
        CustomAssistSteering = GetStored(KivoConstants.ASSISTANCE_CUSTOM_STEERING_KEY, 0f);
        CustomAssistBrakes = GetStored(KivoConstants.ASSISTANCE_CUSTOM_BRAKES_KEY, 0f);
        CustomAssistStability = GetStored(KivoConstants.ASSISTANCE_CUSTOM_STABILITY_KEY, 0f);
        // Runs after the mode and the three custom strengths have been read. It takes no
        // arguments, so keep this order when adding settings.
        AssistancesProfile.TryApplyAssistancesProfileToPlayerSettings();
        AccelerometerSensitivity = GetStored(KivoConstants.SENSITIVITY_KEY, DefaultSensitivity);
        RacingLineDrawMode = GetStored(KivoConstants.RACING_LINE_DRAW_MODE_KEY, RacingLineDrawMode.Colored3d, RacingLineDrawMode.Count);
        // The property alone doesn't affect the drawing, so the mode is also handed to the racing
        // line's options, if there are any.
        if (RaceFxManager.GetRacingLineDrawOptions() is { } line)
            line.Mode = RacingLineDrawMode;
        ControllerMode = GetStored(KivoConstants.CONTROLLER_MODE_KEY, ControllerMode.TiltA, ControllerMode._count);
        // A missing value counts as forced, and the 1 is stored right away, so the key exists from
        // then on. Only exactly 1 turns the forcing on.
        if (!StoredPrefsHelper.TryGetInt(KivoConstants.FORCE_GAMEPAD_CONTROL, out int isForced))
        {
            isForced = 1;
            StoredPrefsHelper.SetInt(KivoConstants.FORCE_GAMEPAD_CONTROL, isForced);
        }
        InputManager.ForceGamepadControls = isForced == 1;
        // On unless a value of 0 or less is stored; a missing key therefore means on.
        AssistAIAwareness = !StoredPrefsHelper.TryGetInt(KivoConstants.ASSIST_AI_AWARENESS_KEY, out int isAware) || isAware > 0;
    }

    /// <summary>Converts the sensitivity to a level from 0 (the minimum) to 4 (the maximum).</summary>
    public static int SensitivityToInt(float sensitivity) =>
        Sensitivities is { } range
            ? (int)(
                Maths.InverseLerp(range.DefaultMinSteeringSensitivity, range.DefaultMaxSteeringSensitivity, sensitivity) * SensitivitySteps
            )
            : 0;

    /// <summary>
    /// The reverse of SensitivityToInt, but only for whole levels. In a range from 0.5 to 1.5,
    /// level 2 gives 1.0, so a sensitivity of 1.2 that was packed as level 2 comes back as 1.0.
    /// </summary>
    public static float SensitivityFromInt(int level) =>
        Sensitivities is { } range
            ? Maths.Lerp(range.DefaultMinSteeringSensitivity, range.DefaultMaxSteeringSensitivity, level / SensitivitySteps)
            : DefaultSensitivity;

    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param)
    {
        // Each value goes into the integer under its own mask. SetFromJSON decodes with the same
        // masks, so a changed mask would make integers that are already stored on devices read
        // differently.
        int settings = 0;
        Encode(ref settings, Mask.BrakingAssistance, AssistanceToInt(_brakingAssistance));
        Encode(ref settings, Mask.SteeringAssistance, AssistanceToInt(_steeringAssistance));
        // Traction control and anti-skidding are the same aid.
        Encode(ref settings, Mask.AntiSkiddingAssistance, AssistanceToInt(_tractionControlAssistance));
        Encode(ref settings, Mask.RacingLine, ShowRacingLine ? 1 : 0);
        Encode(ref settings, Mask.ControllerMode, (int)ControllerMode);
        Encode(ref settings, Mask.GhostNames, ShowGhostNames ? 1 : 0);
        Encode(ref settings, Mask.CameraType, (int)CameraType);
        Encode(ref settings, Mask.AccelerometerSensitivity, SensitivityToInt(AccelerometerSensitivity));
        Encode(ref settings, Mask.AssistancesMode, (int)AssistancesMode);
        Encode(ref settings, Mask.Use3DTouch, Use3DTouch ? 1 : 0);
        StoredPrefsHelper.SetInt(StoredSettings, settings);
        // The controller configuration isn't part of the packed integer; Clear reads it back from
        // this key.
        StoredPrefsHelper.SetInt(KivoConstants.CONTROLLER_CONFIG_KEY, (int)ControllerConfig);
        // An empty object, because the settings have just been written to the device.
        return new JSONClass();
    }

    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => SetFromJSON(json);

    /// <summary>Reads the stored preferences, not the argument.</summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        // Without a packed integer the method stops before Clear, and the current settings stay as
        // they are.
        if (!StoredPrefsHelper.TryGetInt(StoredSettings, out int settings))
        {
            Logger.LogWarning(nameof(KivoSettingsProfile), "The settings profile is not yet implemented by server.");
            return false;
        }
        // Must precede the assignments below, because it sets several of the same properties from
        // the separate keys and would overwrite the decoded values.
        Clear();
        ShowRacingLine = Decode(settings, Mask.RacingLine) > 0;
        Use3DTouch = Decode(settings, Mask.Use3DTouch) > 0;
        ControllerMode = (ControllerMode)Decode(settings, Mask.ControllerMode);
        ShowGhostNames = Decode(settings, Mask.GhostNames) > 0;
        CameraType = (RaceModeCameraType)Decode(settings, Mask.CameraType);
        AssistancesMode = (AssistancesProfile.Mode)Decode(settings, Mask.AssistancesMode);
        AccelerometerSensitivity = SensitivityFromInt(Decode(settings, Mask.AccelerometerSensitivity));
        _CleanDirty();
        return true;
    }

    public override JSONNode? ToJSONString(bool ignoreDirty) => null;

    /// <summary>
    /// A missing key counts as on, so the racing line and the ghost names show until they are
    /// switched off.
    /// </summary>
    private static bool IsOn(string key) => !StoredPrefsHelper.TryGetInt(key, out int value) || value != 0;

    private static float GetStored(string key, float otherwise) => StoredPrefsHelper.TryGetFloat(key, out float value) ? value : otherwise;

    /// <param name="count">The enum member that follows the last valid value.</param>
    private static T GetStored<T>(string key, T otherwise, T count)
        where T : struct, Enum
    {
        // Accepts 0 up to the member before count. With a count of 3, the stored values 0, 1 and 2
        // are valid, while -1 and 3 give the fallback.
        return StoredPrefsHelper.TryGetInt(key, out int value) && value >= 0 && value < Convert.ToInt32(count)
            ? (T)Enum.ToObject(typeof(T), value)
            : otherwise;
    }

    private void Set(ref float assistance, float value, AssistanceType type)
    {
        // Limits the strength to 0 to 1 before listeners hear of it: 1.3 is stored and reported as
        // 1. The change is raised even if the strength stays the same.
        assistance = Maths.Clamp01(value);
        RaiseAssistanceChanged(type, assistance);
    }
}
