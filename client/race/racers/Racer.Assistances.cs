using RaceSettings;
using Vehicle;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs.AssistanceSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Vehicle;

// The assistance that the car gives its player.
public sealed partial class Racer
{
    private float _chosenStabilityAssistance;
    private float _controlsStabilityAssistance;

    /// <summary>
    /// The least stability assistance that the current controls need, from 0 to 1. The player's own setting applies if it is higher.
    /// </summary>
    public float ControlsStabilityAssistance
    {
        get => _controlsStabilityAssistance;
        set
        {
            if (_controlsStabilityAssistance == value)
                return;
            _controlsStabilityAssistance = value;
            ApplyStabilityAssistance();
        }
    }

    /// <summary>Applies the player's assistance settings, at the start and after each change.</summary>
    public void ApplyAssistancesSettings()
    {
        if (Type != ActorType.RacePlayer || GameManager.TryGetInstance is not { } game)
            return;
        try
        {
            var settings = (KivoSettingsProfile)game.PlayerProfile!.SettingsProfile;
            settings.Clear();
            if (TouchDeviceInputManager.TryGetInstance is { } tilt)
                tilt.AccelerometerSettings.Sensitivity = settings.AccelerometerSensitivity;
            (float braking, float steering, float stability) = GetAssistanceLevels(settings);
            KivoAssistanceSettingsDescription? progressive = game.CurrentGameMode is null
                ? null
                : DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoAssistanceSettings;
            Dynamics car = _actor!.Dynamics;
            car.AutoBrakingCoefficient =
                AssistanceBindings.EvaluateAutoBrakingCoefficient(braking)
                * (progressive?.GetProgressiveBrakingAssistanceCoefficient() ?? 1f);
            car.HasAutoBrakingForCars = settings.AssistAIAwareness;
            car.AutoVelocityCoefficient = AssistanceBindings.EvaluateAutoVelocityCoefficient(braking);
            car.Analyzer.JumpCautionCoefficient = AssistanceBindings.EvaluateJumpCautionCoefficient(braking);
            car.AutoSteeringControlCoefficient = AssistanceBindings.EvaluateAutoSteeringControlCoefficient(steering);
            car.AutoSteeringControlMaxVelocity = AssistanceBindings.EvaluateAutoSteeringControlMaxVelocity(steering);
            ChooseStabilityAssistance(stability * (progressive?.GetProgressiveStabilityAssistanceCoefficient() ?? 1f));
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(Racer), $"Unhandled Error during ApplyAssistancesSettings: {error.Message}", error);
        }
    }

    /// <summary>Returns the assistance levels. On a split screen each player has chosen their own.</summary>
    private (float Braking, float Steering, float Stability) GetAssistanceLevels(ISettingsProfile settings)
    {
        if (_playerControls is { AssistancesMode: null })
            return default;
        if (
            _raceMode is { IsLocalMultiplayer: true }
            && _playerControls?.AssistancesMode is { } mode and not AssistancesProfile.Mode.Custom
            && DatabaseManager
                .TryGetInstance?.GetCatalog<RaceSettingsCatalog>()
                ?.Description?.AssistanceSettingsDescription.AssistancesProfiles.ElementAtOrDefault((int)mode)
                is { } chosen
        )
        {
            return (
                ISettingsProfile.AssistanceFromInt(chosen.BrakeAssistance),
                ISettingsProfile.AssistanceFromInt(chosen.SteeringAssistance),
                ISettingsProfile.AssistanceFromInt(chosen.AntiSkiddingAssistance)
            );
        }
        return (settings.BrakingAssistance, settings.SteeringAssistance, settings.AntiSkiddingAssistance);
    }

    /// <summary>Sets the player's own choice, from 0 to 1.</summary>
    public void ChooseStabilityAssistance(float value)
    {
        _chosenStabilityAssistance = value;
        ApplyStabilityAssistance();
    }

    private void ApplyStabilityAssistance()
    {
        if (_actor is { HasDynamics: true })
            _actor.Dynamics.StabilityAssistanceCoefficient = MathF.Max(_chosenStabilityAssistance, _controlsStabilityAssistance);
    }
}
