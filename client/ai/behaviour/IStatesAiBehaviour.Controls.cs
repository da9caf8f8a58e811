using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Thinking, and the hands and feet.</summary>
public abstract partial class IStatesAiBehaviour
{
    /// <summary>Slower than that the game is as good as paused.</summary>
    private const float MinTimeScale = 0.02f;

    /// <summary>No driver changes his speed sooner than after so many seconds.</summary>
    private const float MinAnticipationTime = 0.01f;

    /// <summary>The car's step in which the driver last thought. The lowest number for none.</summary>
    private float _lastAiUpdateFrameCount = float.MinValue;

    private float _enginePedalPosition, _brakingControlPedalPosition, _steeringControlPosition;
    private float _bendVelocityCoefficient = 1f;

    // The controls that the car reads: pedals and hand brake from 0 to 1, steering from -1 to 1.
    public virtual float EnginePedalPosition => _enginePedalPosition;
    public virtual float HandBrakePosition => 0f;
    public virtual float BrakingControlPedalPosition => _brakingControlPedalPosition;
    public virtual float SteeringControlPosition => _steeringControlPosition;

    /// <summary>What races do to the car's acceleration and damping besides its tuning. Whoever changes them for a while returns to these.</summary>
    public float DefaultExtraAcceleration => _defaultExtraAcceleration;
    public float DefaultExtraDampingCoefficient => _defaultExtraDampingCoefficient;

    public void SetDefaultVelocityModifiers(float extraAcceleration, float extraDamping) =>
        (_defaultExtraAcceleration, _defaultExtraDampingCoefficient) = (extraAcceleration, extraDamping);

    /// <summary>The share of the speed that a bend allows which the driver dares. Where another game leads the car, that is up to its player.</summary>
    public float BendVelocityCoefficient
    {
        get => MustSynchronizeNetworkData ? 1f : _bendVelocityCoefficient;
        set => _bendVelocityCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Lets the others see what he decided last. All drivers think at once, so none may look at what another is just deciding.</summary>
    public void ShowDecisions()
    {
        Pathfinder?.ShowPath();
        _aiData?.ShowBraking();
    }

    /// <summary>Thinks, at most once for each step of the car.</summary>
    /// <param name="forceUpdate">Also while the car is locked.</param>
    public void UpdateAI(float deltaTime, bool forceUpdate)
    {
        if (_fsm is not { } fsm) return;
        float frameCount = Dynamics.FrameCount;
        if (!forceUpdate && (frameCount == _lastAiUpdateFrameCount || DynamicsManager.Instance.TimeScale <= MinTimeScale)) return;
        _aiData!.OnPreUpdateAI(this);
        if (IAiManager.UsePvpBrain && MustSynchronizeNetworkData)
            AiNetworkSynchronizationData!.TrySaveLocalData(DynamicsTime, force: false);
        fsm.OnFixedUpdate(DynamicsTime, deltaTime);
        _lastAiUpdateFrameCount = frameCount;
    }

    /// <summary>Where no loop drives the drivers, the car asks its own.</summary>
    /// <returns>False without settings: then the car is left to whoever else drives it.</returns>
    public virtual bool TryUpdateControls(
        float lateralDeviationPreservationCoefficient, bool hasRandomLateralDeviation, float deltaTime)
    {
        if (!DynamicsManager.Instance.IsUsingLoopsManager) UpdateAI(deltaTime, forceUpdate: false);
        return _fsm is not null;
    }

    /// <summary>In m/s.</summary>
    public virtual float ComputeAnticipatedMaxVelocity(float deltaTime)
    {
        UpdateAI(DynamicsManager.Instance.FixedDeltaTime, forceUpdate: false);
        return IsControlledByAi ? GetAnticipatedVelocity() : GetRequestedVelocity();
    }

    public float GetAnticipatedVelocity() => _aiData?.PathAnticipatedVelocity ?? 0f;
    public float GetRequestedVelocity() => _aiData?.RequestedVelocity ?? 0f;

    /// <summary>Sets pedals and steering for a speed.</summary>
    /// <param name="velocityCommand">In m/s.</param>
    /// <param name="velocityAnticipationTime">Seconds in which the car is to have that speed.</param>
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

    /// <param name="absCurvatureRadius">The radius of the way there, in metres.</param>
    public bool TryComputeBrakingDistance(float brakingEndVelocity, float absCurvatureRadius, out float brakingDistance) =>
        DynamicsAnalyzer.TryEstimateBrakingDistance(brakingEndVelocity, absCurvatureRadius, levelTypeRatios: null, out brakingDistance);

    public bool TryComputeBrakingDistance(
        float currentVelocity, float brakingEndVelocity, float absCurvatureRadius, out float brakingDistance) =>
        DynamicsAnalyzer.TryEstimateBrakingDistance(
            currentVelocity, brakingEndVelocity, absCurvatureRadius, levelTypeRatios: null, out brakingDistance);

    /// <summary>A factor by which all states multiply their braking distances.</summary>
    public virtual float GetCommonBrakingDistanceCoef() => 1f;
}
