using Zorvik.Ai.Settings;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Catalogs.AiSettings;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the settings of the AI drivers. Settings that aren't listed here keep their defaults.</summary>
internal static class AiSettingsRecords
{
    /// <summary>The ID of settings that have only one entry, and of the rivals' driving settings.</summary>
    private const int DefaultId = 1;

    /// <summary>Driving settings for cars that another player's game controls. These cars may be faster in corners than AI drivers.</summary>
    private const int RemoteCarId = 2;

    /// <summary>Driving settings for the driving aids.</summary>
    private const int DrivingAidId = 3;

    // The priorities of the states. During the start, no other state may drive the car.
    private const int StartPriority = 400;
    private const int NetworkPriority = 300;
    private const int RecoveryPriority = 200;
    private const int DrivingAidPriority = 100;

    /// <summary>Added to the priority of overtaking once a driver has begun, so that they finish the manoeuvre.</summary>
    private const int OvertakingBonus = 10;

    // Lateral speeds in m/s, for the return to the racing line and for avoidance. Rivals return slowly, so that they can follow their path in
    // corners. Remote cars return quickly, to keep up with their real position.
    private const float ReturnToLineSpeed = 0.7f;
    private const float RemoteReturnSpeed = 7f;
    private const float AvoidanceSpeed = 3f;

    /// <summary>The lateral speed at which the driving aid's path returns to the racing line, in m/s for each metre ahead of the car.</summary>
    private const float DrivingAidReturnSpeed = 0.1f;

    // Priorities by a time or a speed. The curves must end with 0, because an unknown value is passed as the largest possible number.
    private static readonly AnimationCurve _byTimeToContact = AnimationCurve.Linear((-0.5f, 0f), (0f, 1f), (2f, 0.9f), (6f, 0f));
    private static readonly AnimationCurve _byClosingSpeed = AnimationCurve.Linear((-1f, 0f), (2f, 1f), (30f, 1f), (90f, 0f));
    private static readonly AnimationCurve _byTimeToSideBySide = AnimationCurve.Linear((-10f, 0f), (0f, 1f), (1f, 1f), (20f, 0f));

    public static AiSettingsCatalogData Build()
    {
        var description = new KivoAiSettingsDescription(SeriesIds.AiSettings);
        GeneralAiSettingsContainer all = description.GeneralAiSettings;
        all.DrivingSettings.Add(BuildRival());
        DrivingSettings another = BuildDriving(RemoteCarId);
        another._workName = "Network";
        another._velocityCurvatureRadiusCoef = 1.8f;
        another._brakingPointsCurvatureRadiusCoef = 0.65f;
        another._brakingPointsDistanceMultiplier = 1.05f;
        all.DrivingSettings.Add(another);
        all.DrivingSettings.Add(BuildDriving(DrivingAidId));
        all.AssistanceSettings.Add(new AssistanceSettings(DefaultId));
        all.PathfindingSettings.Add(BuildPath());
        all.PathfollowingSettings.Add(BuildAim());
        all.RaceAvoidanceSettings.Add(BuildDistances());
        all.AvoidanceMapSettings.Add(BuildMaps());
        AiStateMachineDescription states = BuildStates(all);
        description._aiBehaviourDescriptions.Add(
            new AiBehaviourDescription(DefaultId)
            {
                _workName = "Racing driver",
                _pathfindingSettings = all.PathfindingSettings[0],
                _pathfollowingSettings = all.PathfollowingSettings[0],
                _raceAvoidanceSettings = all.RaceAvoidanceSettings[0],
                _avoidanceMapSettings = all.AvoidanceMapSettings[0],
                _stateMachineDescription = states,
            }
        );
        return new AiSettingsCatalogData { Description = description };
    }

    /// <summary>
    /// Creates the driving settings of rivals. They brake as late and as hard as the player can. Otherwise, the player would pass them before each
    /// corner.
    /// </summary>
    private static DrivingSettings BuildRival()
    {
        DrivingSettings rival = BuildDriving(DefaultId);
        rival._workName = "Racing";
        rival._velocityCurvatureRadiusCoef = 0.655f;
        rival._brakingPointsCurvatureRadiusCoef = 0.615f;
        rival._brakingPointsDistanceMultiplier = 1.8f;
        rival._simplifiedBrakingDistanceCoef = 0.75f;
        // In the simplified simulation, cars can brake with additional drag. Rivals don't need it.
        rival._simplifiedBrakingExtraAeroDampingScaleRange = Vector2.Zero;
        // Far from the player, a simpler simulation moves the cars. This factor keeps their lap times the same.
        rival._fakedVelocityCoef = 0.8f;
        return rival;
    }

    private static DrivingSettings BuildDriving(int id) =>
        new(id)
        {
            _workName = "Helping",
            _brakingPointsVelocityCoefCurve = AnimationCurve.Constant(1f),
            _brakingPointsDistanceMultiplier = 1.3f,
            _brakingPointsCurvatureRadiusCoef = 0.55f,
            // With slower steering, cars would oscillate around the path and touch others beside them.
            _steeringChangeSpeed = 4f,
            _steeringCordFromCurvatureRadiusCurve = AnimationCurve.Constant(CarShape.FrontAxle - CarShape.RearAxle),
        };

    /// <summary>
    /// Creates the settings of the path that an AI driver follows. There are spare nodes for tight corners, where the nodes are closer together.
    /// </summary>
    private static PathfindingSettings BuildPath() =>
        new(DefaultId)
        {
            // A car that slides past its path by the invalidation distance gets a new path. Otherwise, it would turn back.
            _pathMaxSize = 48,
            _pathDistance = 120f,
            _maxDistanceBetweenNodes = 5f,
            _pathInvalidationDistance = 25f,
        };

    private static PathfollowingSettings BuildAim() =>
        new(DefaultId)
        {
            _steeringDistanceByCurvatureRadiusCurve = AnimationCurve.Linear((10f, 8f), (50f, 13f), (200f, 18f), (1000f, 24f)),
            _steeringDistanceCoefByVelocityCurve = AnimationCurve.Linear((0f, 0.6f), (30f, 0.9f), (90f, 1.8f)),
            _steeringDistanceChangeSpeed = 30f,
            // The target must be able to follow a path that moves sideways. Otherwise, the car would count as off its path.
            _vehicleTargetChangeSpeed = 6f,
            _pidDerivative = 0.15f,
        };

    /// <summary>Creates the safety distances between cars. They leave room for late reactions, which add up in a row of cars.</summary>
    private static RaceAvoidanceSettings BuildDistances() => new(DefaultId) { _followSafetyDistance = 12f, _clrSamplingPeriod = 0.1f };

    private static AvoidanceMapSettings BuildMaps()
    {
        var maps = new AvoidanceMapSettings(DefaultId) { _avoidanceInfluenceUpdatePeriod = 0.05f };
        maps.AvoidanceInfluenceSettings._ttcForMinAvoidance = 3f;
        maps.AvoidanceInfluenceSettings._ttcAvoidanceCurve = AnimationCurve.Linear((0f, 1f), (1f, 0f));
        return maps;
    }

    /// <summary>
    /// Creates the states of the AI driver. Normal driving must be last, because the last state's driving settings determine the car's extra drag and
    /// grip in all states.
    /// </summary>
    private static AiStateMachineDescription BuildStates(GeneralAiSettingsContainer all)
    {
        int id = 0;
        DrivingStateSettings[] states =
        [
            new KivoOvertakingStateSettings(++id)
            {
                _workName = "Overtaking",
                _activeStatePriority = OvertakingBonus,
                _minTtcToStartOvertake = 2.5f,
                _ttcPriorityCoef = 30f,
                _clrPriorityCoef = 30f,
                _ttcPriorityCurve = _byTimeToContact,
                _clrPriorityCurve = _byClosingSpeed,
                _siTimeOngoingPriorityCurve = _byTimeToSideBySide,
                // Seconds before a contact at which an overtaking driver slows down. X applies to a small overlap of the cars, Y to a full overlap.
                _overtakingReducedCautionDistanceCoefRange = new Vector2(1f, 2.5f),
                // Cars that are more than 30 m/s slower may be passed anywhere. A smaller limit would include cars that brake for a corner.
                _minAvoidanceOvertakingDeltaSpeed = -30f,
            },
            new KivoBlockingStateSettings(++id)
            {
                _workName = "Blocking",
                _ttcPriorityCurve = _byTimeToContact,
                _clrPriorityCurve = _byClosingSpeed,
                _siTimeOngoingPriorityCurve = _byTimeToSideBySide,
            },
            new AssistanceStateSettings(++id)
            {
                _workName = "Assistance",
                _activeStatePriority = DrivingAidPriority,
                _assistanceSettings = all.AssistanceSettings[0],
            },
            new KivoRecoveryStateSettings(++id) { _workName = "Recovery", _activeStatePriority = RecoveryPriority },
            new KivoStandingStartStateSettings(++id) { _workName = "Standing start", _activeStatePriority = StartPriority },
            new KivoRollingStartStateSettings(++id)
            {
                _workName = "Rolling start",
                _activeStatePriority = StartPriority,
                _maxBrakingToRelease = 0.1f,
            },
            BuildNetwork(++id),
            new DrivingStateSettings(++id) { _workName = "Driving" },
        ];
        var machine = new AiStateMachineDescription(DefaultId) { _workName = "Racing driver", _defaultStateIndex = states.Length - 1 };
        foreach (DrivingStateSettings state in states)
        {
            (int driving, float back) = state switch
            {
                FollowNetworkTargetStateSettings => (RemoteCarId, RemoteReturnSpeed),
                AssistanceStateSettings => (DrivingAidId, DrivingAidReturnSpeed),
                _ => (DefaultId, ReturnToLineSpeed),
            };
            state._drivingSettings = all.GetDrivingSettings(driving);
            state._lateralDistanceDecreaseSpeed = back;
            // Rivals brake less and less as they approach the wanted speed. Otherwise, they would become slower than that.
            if (driving == DefaultId)
            {
                state._speedChangeEmergencyCoef = 0f;
                state._maxBrakingDecelerationCoef = 0.3f;
            }
            state._lateralFastMoveSpeed = AvoidanceSpeed;
            state._pathMinAvoidanceInfluence = 10f;
            state._followSpeedClrCoefRange = new Vector2(0.6f, 0f);
            all.AiStateMachineSettings.StateSettings.Add(state);
            machine.StateDescriptions.Add(
                new AiStateDescription
                {
                    WorkName = state.WorkName,
                    StateSettings = state,
                    TransitionStatesIds = [.. states.Where(other => other != state).Select(static other => other.UniqueID)],
                }
            );
        }
        all.AiStateMachineSettings.StateMachineDescs.Add(machine);
        return machine;
    }

    /// <summary>
    /// Creates the settings with which a car follows its position in another player's game. On average, the car is 1 to 4 m away from that position.
    /// </summary>
    private static FollowNetworkTargetStateSettings BuildNetwork(int id) =>
        new(id)
        {
            _workName = "Network",
            _activeStatePriority = NetworkPriority,
            _deltaDistanceTrustThreshold = 5f,
            _speedModifierDeltaDistanceRange = new Vector2(0.3f, 8f),
            _velocityBonusCoefRange = new Vector2(1.1f, 1.45f),
            _extraAccelerationBonusRange = new Vector2(0.3f, 3f),
            _extraDampingBonusRange = new Vector2(0f, -1f),
            _speedMalusVelocityCoefRange = new Vector2(1f, 0.55f),
            _extraAccelerationMalusRange = new Vector2(-0.1f, -0.4f),
            _extraDampingMalusRange = new Vector2(50f, 150f),
            _maxVelocityMalusRange = new Vector2(0.98f, 0.78f),
            _lateralDeviationChangeSpeed = 30f,
            _lateralDeviationCancelSpeed = 1f,
            _lateSimulationDeviationNegativeDistanceRange = new Vector2(-6f, -16f),
            _lateSimulationDeviationPositiveDistanceRange = new Vector2(7f, 24f),
            _advanceSimulationDeviationNegativeDistanceRange = new Vector2(-5f, -17f),
            _advanceSimulationDeviationPositiveDistanceRange = new Vector2(6f, 21f),
        };
}
