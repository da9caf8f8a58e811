namespace Zorvik.Vehicle;

/// <summary>Analyses the motion of a vehicle and its position in the race. Also computes pedal positions and braking distances for the AI.</summary>
public partial class DynamicsAnalyzer(Dynamics dynamics)
{
    private Dynamics _dynamics = dynamics;
    private Vector3 _previousVelocity;
    private Vector3 _previousAngularVelocity;
    private Vector3 _localAcceleration;
    private Vector3 _localAngularAcceleration;

    /// <summary>Acceleration in the last step, in the vehicle's axes.</summary>
    public Vector3 LocalAcceleration => _localAcceleration;
    public Vector3 LocalAngularAcceleration => _localAngularAcceleration;

    public void Start() => ReleasePedals();

    public void Restart()
    {
        TryRestoreRacingLineInitialPosition();
        ReleasePedals();
    }

    /// <summary>
    /// Bends the vehicle's own copy of the racing line, if there is one, so that it runs through the vehicle's position. Called once per frame.
    /// </summary>
    public void Update() => TryUpdateRacingLineFromNearestItem();

    public void PreSimulate(float deltaTime)
    {
        if (!_dynamics.HasDataExtracted)
        {
            TryUpdateOpponentRaceDataArray();
            _dynamics.UpdateObstacleStates();
        }
        TryUpdateMotionData();
        _previousVelocity = _dynamics.Velocity;
        _previousAngularVelocity = _dynamics.AngularVelocity;
    }

    public void PostSimulate(float deltaTime)
    {
        _localAcceleration = _dynamics.GetLocalVector(_dynamics.Velocity - _previousVelocity) * _dynamics.Frequency;
        _localAngularAcceleration = _dynamics.GetLocalVector(_dynamics.AngularVelocity - _previousAngularVelocity) * _dynamics.Frequency;
    }

    public void Destroy()
    {
        DestroyRacingLineAnalyzer();
        _dynamics = null!;
        _opponentRaceDataArray = [];
        ClearSelections();
        _motiondata.Destroy();
        _otherMotiondata.Destroy();
    }
}
