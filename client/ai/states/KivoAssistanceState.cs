using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Assists a human player. In races of the tutorial, also sets the car's extra damping and acceleration.</summary>
public sealed class KivoAssistanceState(IAiBehaviour aiBehaviour, AssistanceStateSettings stateSettings, int stateId)
    : AssistanceState<AssistanceStateSettings>(aiBehaviour, stateSettings, stateId)
{
    // In m/s. Behind another car, the assistance allows that car's speed plus the margin, and at least the minimum speed.
    private const float SpeedMarginBehindCars = 3f;
    private const float MinSpeedBehindCars = 15f;

    /// <summary>The settings of the tutorial's current race; null in races outside the tutorial.</summary>
    private KivoOnBoardingVehicleSettings? _tutorialSettings;

    public override void OnStart()
    {
        base.OnStart();
        _tutorialSettings = FindTutorialSettings();
    }

    /// <summary>Invalidates the path, so that the next state requests a new one.</summary>
    public override void OnExitState() => PathFinder.InvalidatePath(RacePathfinder.PathInvalidityType.Teleportation);

    public override void OnFixedUpdate(float deltaTime)
    {
        float time = AiBehaviour.DynamicsTime;
        AvoidanceSystem.TryUpdateMaps(time, StateSettings.MaxBrakingDecelerationCoef);
        if (!UpdateAssistancePath(Dynamics.Position, time))
            return;
        FollowAssistancePath(time, deltaTime);
        ComputeAssistanceFollowingData(time);
        ComputeAssistanceVelocityCommands();
        if (Dynamics.HasAutoBrakingForCars)
            LimitSpeedBehindCars();
        if (StateSettings.DisableSteeringAssistWhenOvertaking)
            CheckSteeringAssistanceStatus(time);
        UpdateDefaultAiControls(deltaTime, reduceSteeringWhenBraking: false, adjustEnginePedalPosition: false);
        if (_tutorialSettings is not { } help)
            return;
        Dynamics.ExtraDampingCoefficient = help.ExtraDamping;
        Dynamics.ExtraAccelerationCoefficient = help.ExtraAcceleration;
    }

    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) =>
        AiBehaviour.IsControlledByAi ? 0f : StateSettings.ActiveStatePriority;

    private void LimitSpeedBehindCars()
    {
        if (AvoidanceSystem.FollowedOpponent is not { } ahead)
            return;
        float velocity = MathF.Max(
            AvoidanceSystem.FollowSpeed,
            MathF.Max(MinSpeedBehindCars, ahead.Dynamics.LongitudinalVelocity + SpeedMarginBehindCars)
        );
        if (velocity >= AiData.RequestedVelocity)
            return;
        AiData.RequestedVelocity = velocity;
        AiData.RequestedEmergencyCoef = GetEmergencyBehind(ahead);
    }

    private static KivoOnBoardingVehicleSettings? FindTutorialSettings()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode { RaceModeData.Race: IUnique race })
            return null;
        KivoGameSettingsDescription? settings = DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description;
        return settings?.KivoOnBoardingSettings.FindOnBoardingRace(race.UniqueID)?.VehicleSettings;
    }
}
