using Zorvik.Ai;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Uses DRS on straights if the race allows it. DRS ends soon after the driver starts to brake.</summary>
public sealed class KivoAiDRS(KivoAiBehaviour aiBehaviour)
{
    /// <summary>Marks a driver who isn't braking.</summary>
    private const float NotBraking = float.MaxValue;

    // A car brakes if its brake pedal is above `BrakingPedal`. It drives straight if its steering is below `StraightSteering`.
    private const float BrakingPedal = 0.2f;
    private const float StraightSteering = 0.1f;

    /// <summary>Cars that are this many m/s too fast for the next bend brake hard.</summary>
    private const float HardBrakingVelocity = 20f;

    // Seconds of braking after which DRS ends.
    private const float HardBrakingTime = 0.1f;
    private const float BrakingTime = 0.7f;

    private readonly DRS _drs = new();

    /// <summary>Loaded in advance, because AI drivers can be updated on worker threads.</summary>
    private readonly DRSSettings _drsSettings = DRSSettings.Instance;
    private float _brakingStartTime = NotBraking;

    public bool IsDRSEngaged => _drs.IsDRSEngaged;
    public bool IsDRSAvailable => Data is { IsDRSAvailable: true };
    public float ExtraAeroDampingScale => _drs.ExtraAeroDampingScale;

    private KivoAiBehaviourData? Data => aiBehaviour.AiData as KivoAiBehaviourData;

    public void Initialize()
    {
        StopDRS();
        _drs.Initialize(aiBehaviour.Dynamics);
    }

    public void OnDRSAvailable() => Data?.OnDRSAvailable();

    public void OnDRSZoneEnd()
    {
        Data?.OnDRSZoneEnd();
        StopDRS();
    }

    public void StopDRS()
    {
        _drs.StopApplyDRS(_drsSettings);
        Data?.OnDRSStopped();
        _brakingStartTime = float.MinValue;
    }

    /// <summary>Starts or ends DRS. Called in each simulation step. Does nothing unless the AI controls the car.</summary>
    public void Update()
    {
        if (aiBehaviour.IsControlledByAi && !TryStopDRS())
            TryEngageDRS();
    }

    public bool TryEngageDRS()
    {
        Dynamics dynamics = aiBehaviour.Dynamics;
        if (
            !IsDRSAvailable
            || IsDRSEngaged
            || dynamics.BrakingControl.PedalPosition != 0f
            || MathF.Abs(dynamics.SteeringControl.Position) >= StraightSteering
        )
            return false;
        _drs.ApplyDRS(_drsSettings, _drsSettings.AiDrsCoef);
        _brakingStartTime = NotBraking;
        return true;
    }

    /// <summary>Ends DRS when the driver brakes for more than a moment.</summary>
    public bool TryStopDRS()
    {
        if (!IsDRSEngaged)
            return false;
        if (aiBehaviour.Dynamics.BrakingControl.PedalPosition <= BrakingPedal)
        {
            _brakingStartTime = NotBraking;
            return false;
        }
        if (_brakingStartTime == NotBraking)
            _brakingStartTime = aiBehaviour.DynamicsTime;
        float time = aiBehaviour.DynamicsTime - _brakingStartTime;
        if (time <= (IsBrakingHard() ? HardBrakingTime : BrakingTime))
            return false;
        StopDRS();
        return true;
    }

    public void ResetBrakingStartTime() => _brakingStartTime = NotBraking;

    private bool IsBrakingHard() =>
        Data is { LastVelocityComputationOrigin: AiBehaviourData.VelocityComputationOrigin.BrakingPoints } data
        && data.LongitudinalVelocity - data.PathAnticipatedVelocity > HardBrakingVelocity;
}
