using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Makes decisions, and sets the controls.</summary>
public abstract partial class IStatesAiBehaviour
{
    /// <summary>Below this time scale the game is as good as paused.</summary>
    private const float MinTimeScale = 0.02f;

    /// <summary>The shortest time in which a driver changes speed, in seconds.</summary>
    private const float MinAnticipationTime = 0.01f;

    /// <summary>The simulation step of the car's last decision; <see cref="float.MinValue"/> if there is none.</summary>
    private float _lastAiUpdateFrameCount = float.MinValue;

    private float _enginePedalPosition;
    private float _brakingControlPedalPosition;
    private float _steeringControlPosition;
    private float _bendVelocityCoefficient = 1f;

    // The controls that the car reads: pedals and hand brake from 0 to 1, steering from -1 to 1.
    public virtual float EnginePedalPosition => _enginePedalPosition;
    public virtual float HandBrakePosition => 0f;
    public virtual float BrakingControlPedalPosition => _brakingControlPedalPosition;
    public virtual float SteeringControlPosition => _steeringControlPosition;

    /// <summary>The extra acceleration and damping from the car's AI profile. They are restored after a temporary change.</summary>
    public float DefaultExtraAcceleration => _defaultExtraAcceleration;
    public float DefaultExtraDampingCoefficient => _defaultExtraDampingCoefficient;

    public void SetDefaultVelocityModifiers(float extraAcceleration, float extraDamping)
    {
        _defaultExtraAcceleration = extraAcceleration;
        _defaultExtraDampingCoefficient = extraDamping;
    }

    /// <summary>Fraction of the possible speed that the driver uses in bends. Always 1 if another player's game controls the car.</summary>
    public float BendVelocityCoefficient
    {
        get => MustSynchronizeNetworkData ? 1f : _bendVelocityCoefficient;
        set => _bendVelocityCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Publishes the last decisions for the other drivers. The drivers decide in parallel, and only read published decisions.</summary>
    public void ShowDecisions()
    {
        Pathfinder?.ShowPath();
        _aiData?.ShowBraking();
    }

    /// <summary>Makes a decision, but only once per simulation step of the car.</summary>
    /// <param name="forceUpdate">Whether to decide even if there is no new step, for example while the car is locked.</param>
    public void UpdateAI(float deltaTime, bool forceUpdate)
    {
        if (_fsm is not { } fsm)
            return;
        float frameCount = Dynamics.FrameCount;
        if (!forceUpdate && (frameCount == _lastAiUpdateFrameCount || DynamicsManager.Instance.TimeScale <= MinTimeScale))
            return;
        _aiData!.OnPreUpdateAI(this);
        if (IAiManager.UsePvpBrain && MustSynchronizeNetworkData)
            AiNetworkSynchronizationData!.TrySaveLocalData(DynamicsTime, force: false);
        fsm.OnFixedUpdate(DynamicsTime, deltaTime);
        _lastAiUpdateFrameCount = frameCount;
    }

    /// <summary>Makes a decision, unless <see cref="UpdateAiBatch"/> makes the decisions of all drivers.</summary>
    /// <returns>False if the driver has no settings and can't control the car.</returns>
    public virtual bool TryUpdateControls(float lateralDeviationPreservationCoefficient, bool hasRandomLateralDeviation, float deltaTime)
    {
        if (!DynamicsManager.Instance.IsUsingLoopsManager)
            UpdateAI(deltaTime, forceUpdate: false);
        return _fsm is not null;
    }

    /// <summary>
    /// Makes a decision if one is due. Returns the speed that the path allows, in m/s. If a player drives the car, returns the speed that the active
    /// state requests.
    /// </summary>
    public virtual float ComputeAnticipatedMaxVelocity(float deltaTime)
    {
        UpdateAI(DynamicsManager.Instance.FixedDeltaTime, forceUpdate: false);
        return IsControlledByAi ? GetAnticipatedVelocity() : GetRequestedVelocity();
    }

    public float GetAnticipatedVelocity() => _aiData?.PathAnticipatedVelocity ?? 0f;

    public float GetRequestedVelocity() => _aiData?.RequestedVelocity ?? 0f;

    /// <summary>Sets pedals and steering for a speed.</summary>
    /// <param name="velocityCommand">In m/s.</param>
    /// <param name="velocityAnticipationTime">Seconds in which the car is to reach that speed.</param>
    public void UpdateAiControls(float velocityCommand, float velocityAnticipationTime, float deltaTime, float steering)
    {
        float time = float.IsNaN(velocityAnticipationTime) ? 1f : MathF.Max(MinAnticipationTime, velocityAnticipationTime);
        DynamicsAnalyzer.TryUpdateVelocityControls(velocityCommand, time, forceBrakingVelocityCommand: false, deltaTime);
        _enginePedalPosition = DynamicsAnalyzer.EnginePedalPosition;
        _brakingControlPedalPosition = DynamicsAnalyzer.BrakingControlPedalPosition;
        _steeringControlPosition = steering;
    }

    public void UpdateSteeringPosition(float steeringPosition) => _steeringControlPosition = steeringPosition;

    public void UpdateBrakingControlPedalPosition(float pedalPosition) => _brakingControlPedalPosition = pedalPosition;

    public void UpdateEnginePedalPosition(float pedalPosition) => _enginePedalPosition = pedalPosition;

    /// <param name="absCurvatureRadius">The radius of the path within the braking distance, in metres.</param>
    public bool TryComputeBrakingDistance(float brakingEndVelocity, float absCurvatureRadius, out float brakingDistance) =>
        DynamicsAnalyzer.TryEstimateBrakingDistance(brakingEndVelocity, absCurvatureRadius, levelTypeRatios: null, out brakingDistance);

    public bool TryComputeBrakingDistance(
        float currentVelocity,
        float brakingEndVelocity,
        float absCurvatureRadius,
        out float brakingDistance
    ) =>
        DynamicsAnalyzer.TryEstimateBrakingDistance(
            currentVelocity,
            brakingEndVelocity,
            absCurvatureRadius,
            levelTypeRatios: null,
            out brakingDistance
        );

    /// <summary>Returns a factor for the braking distances of all states.</summary>
    public virtual float GetCommonBrakingDistanceCoef() => 1f;
}
