namespace Zorvik.Vehicle;

/// <summary>The driver's input: from the player, the AI, or both with driving aids. Each step computes the commands for the next step.</summary>
public abstract partial class Dynamics
{
    /// <summary>Pedals, handbrake and clutch from 0 to 1, steering from -1 to 1.</summary>
    private struct DriverCommands
    {
        public float EnginePedal;
        public float HandBrake;
        public float BrakePedal;
        public float Steering;
        public float Clutch;
    }

    private float _autoBrakingCoefficient;
    private float _autoVelocityCoefficient;
    private float _autoSteeringControlCoefficient;
    private float _autoSteeringControlMaxVelocity = 0.6f;
    private float _autoSteeringControlMaxPenaltyCoefficient;
    private float _stabilityAssistanceCoefficient;
    private float _stabilityAssistanceMaxPenaltyCoefficient;
    private int _convertedSteeringControlPosition;

    public IInputs? Inputs { get; set; }
    public IAiBehaviour? AiBehaviour { get; set; }

    // Driving aids. The strength of an aid is from 0 to 1.

    /// <summary>Strength of the aid that brakes if the player brakes too little.</summary>
    public float AutoBrakingCoefficient
    {
        get => _autoBrakingCoefficient;
        set => SetAid(ref _autoBrakingCoefficient, value);
    }

    /// <summary>Whether the braking aid also reacts to slower cars ahead, not only to bends.</summary>
    public bool HasAutoBrakingForCars { get; set; }

    /// <summary>Strength of the aid that reduces the throttle if the player accelerates too much.</summary>
    public float AutoVelocityCoefficient
    {
        get => _autoVelocityCoefficient;
        set => SetAid(ref _autoVelocityCoefficient, value);
    }

    public float AutoSteeringControlCoefficient
    {
        get => _autoSteeringControlCoefficient;
        set => SetAid(ref _autoSteeringControlCoefficient, value);
    }

    /// <summary>Maximum change of the steering by the steering aid, per second. The steering is from -1 to 1.</summary>
    public float AutoSteeringControlMaxVelocity
    {
        get => _autoSteeringControlMaxVelocity;
        set => _autoSteeringControlMaxVelocity = MathF.Max(0f, value);
    }

    /// <summary>Fraction of the throttle that is lost at full steering assistance.</summary>
    public float AutoSteeringControlMaxPenaltyCoefficient
    {
        get => _autoSteeringControlMaxPenaltyCoefficient;
        set => _autoSteeringControlMaxPenaltyCoefficient = Maths.Clamp01(value);
    }

    public float AutoSteeringControlPenaltyCoefficient => _autoSteeringControlCoefficient * _autoSteeringControlMaxPenaltyCoefficient;
    public bool HasAutoBraking => _autoBrakingCoefficient > 0f;
    public bool HasAutoVelocity => _autoVelocityCoefficient > 0f;
    public bool HasAutoSteeringControl => _autoSteeringControlCoefficient > 0f;

    /// <summary>Degree of the assistance that keeps a drifting car from spinning. Applied by <see cref="NormalContext"/>.</summary>
    public float StabilityAssistanceCoefficient
    {
        get => _stabilityAssistanceCoefficient;
        set => _stabilityAssistanceCoefficient = MathF.Max(0f, value);
    }

    /// <summary>Damping of the vehicle at full stability assistance, in N s/m for a vehicle of one ton.</summary>
    public float StabilityAssistanceMaxPenaltyCoefficient
    {
        get => _stabilityAssistanceMaxPenaltyCoefficient;
        set => _stabilityAssistanceMaxPenaltyCoefficient = MathF.Max(0f, value);
    }

    public bool HasStabilityAssistance => _stabilityAssistanceCoefficient > 0f;
    public float StabilityAssistancePenaltyCoefficient => _stabilityAssistanceCoefficient * _stabilityAssistanceMaxPenaltyCoefficient;

    /// <summary>
    /// Steering from 0 to 4095. The vehicle steers with this rounded value, because replays store it and must repeat the drive exactly.
    /// </summary>
    public int ConvertedSteeringControlPosition
    {
        get => _convertedSteeringControlPosition;
        set
        {
            _convertedSteeringControlPosition = value;
            _steeringControl.PositionCommand = Utils.ClampedIntervalLerp(value, 0f, Replay.SteeringControlMaxPosition, -1f, 1f);
        }
    }

    public void SetSteeringControlPosition(float steeringControlPosition) =>
        ConvertedSteeringControlPosition = (int)
            Utils.ClampedIntervalLerp(steeringControlPosition, -1f, 1f, 0f, Replay.SteeringControlMaxPosition);

    // Steering towards a target. Only vehicles with wheels support this.

    /// <summary>Returns the position from which steering angles are measured.</summary>
    public virtual Vector3 GetSteeringControlOrigin() => Position;

    public virtual float GetSteeringControlPositionFromDirection(Vector3 directionCommand) => 0f;

    public virtual float GetSteeringControlPositionFromTarget(Vector3 positionCommand) => 0f;

    public virtual float GetCurvatureRadiusFromSteeringAngle(float steeringAngle) => 0f;

    public virtual float GetSteeringAngleFromCurvatureRadius(float curvatureRadius) => 0f;

    public void SetSteeringControlPositionFromDirection(Vector3 directionCommand) =>
        SetSteeringControlPosition(GetSteeringControlPositionFromDirection(directionCommand));

    public void SetSteeringControlPositionFromTarget(Vector3 positionCommand) =>
        SetSteeringControlPosition(GetSteeringControlPositionFromTarget(positionCommand));

    public float GetSteeringControlPositionFromCurvatureRadius(float curvatureRadius) =>
        _steeringControl.GetPositionFromAngle(GetSteeringAngleFromCurvatureRadius(curvatureRadius));

    /// <summary>Whether the vehicle touches a wall or another vehicle and hardly moves.</summary>
    internal bool IsBlocked => IsMovingVerySlowly && (_collider.IsCollidingWall || _collider.IsCollidingOpponent);

    /// <summary>Computes the commands and passes them to the vehicle's controls.</summary>
    protected void UpdateControls(float deltaTime)
    {
        // Controls without a command keep their values.
        var commands = new DriverCommands
        {
            EnginePedal = _engine.PedalPosition,
            HandBrake = _brakingControl.HandBrakePosition,
            BrakePedal = _brakingControl.PedalPosition,
            Steering = _steeringControl.PositionCommand,
            Clutch = _clutch.Position,
        };
        if (Inputs is { } inputs)
            Read(inputs, deltaTime, ref commands);
        if (!IsAiBehaviourDisabled && AiBehaviour is { } behaviour)
            ApplyAiControls(behaviour, deltaTime, ref commands);
        Apply(in commands);
    }

    private void Read(IInputs inputs, float deltaTime, ref DriverCommands commands)
    {
        float enginePedal = inputs.IsEngineControlEnabled() ? inputs.GetEnginePedalPosition() : 0f;
        commands.EnginePedal = _engine.GetDampedPedalPosition(enginePedal, deltaTime);
        commands.HandBrake = inputs.GetHandBrakePosition();
        commands.BrakePedal = inputs.IsBrakingControlEnabled() ? inputs.GetBrakingControlPedalPosition() : 0f;
        commands.Steering = inputs.GetSteeringControlPosition();
        commands.Clutch = inputs.GetClutchPosition();
        if (inputs.IsGearBoxControlEnabled())
            _gearBox.TryShiftFromInputs();
    }

    private void ApplyAiControls(IAiBehaviour behaviour, float deltaTime, ref DriverCommands commands)
    {
        bool isFinished = IsRaceFinished;
        bool isAutomatic = IsAutomatic && !isFinished;
        if (!behaviour.TryUpdateControls(isFinished ? 0f : 1f, isAutomatic, deltaTime))
            return;
        if (isFinished || isAutomatic)
        {
            commands.EnginePedal = behaviour.EnginePedalPosition;
            commands.HandBrake = behaviour.HandBrakePosition;
            commands.BrakePedal = behaviour.BrakingControlPedalPosition;
            commands.Steering = behaviour.SteeringControlPosition;
        }
        else if (IsMotionLocked && (Inputs is null || Inputs.IsEngineAutomaticallyControlled()))
        {
            commands.EnginePedal = behaviour.EnginePedalPosition;
            commands.BrakePedal = behaviour.BrakingControlPedalPosition;
        }
        else if (HasAutoControlEnabled && (IsMovingVerySlowly || RacingLineAnalyzer is not { IsOnWrongWay: true }))
        {
            ApplyDrivingAids(behaviour, deltaTime, ref commands);
        }
    }

    /// <summary>Applies the driving aids. They only increase braking, reduce the throttle, and steer slowly.</summary>
    private void ApplyDrivingAids(IAiBehaviour behaviour, float deltaTime, ref DriverCommands commands)
    {
        if (HasAutoBraking)
        {
            float brake = commands.BrakePedal;
            commands.BrakePedal = MathF.Max(brake, Utils.Lerp(brake, behaviour.BrakingControlPedalPosition, _autoBrakingCoefficient));
        }
        if (HasAutoVelocity)
        {
            float pedal = commands.EnginePedal;
            // A blocked vehicle needs its full throttle to get away.
            commands.EnginePedal =
                commands.BrakePedal != 0f ? 0f
                : IsBlocked ? pedal
                : MathF.Min(pedal, Utils.Lerp(pedal, behaviour.EnginePedalPosition, _autoVelocityCoefficient));
        }
        if (!HasAutoSteeringControl)
            return;
        float most = _autoSteeringControlMaxVelocity * deltaTime;
        float change = (behaviour.SteeringControlPosition - commands.Steering) * _autoSteeringControlCoefficient;
        commands.Steering += Maths.Clamp(change, -most, most);
        commands.EnginePedal *= 1f - AutoSteeringControlPenaltyCoefficient;
    }

    private void Apply(in DriverCommands commands)
    {
        if (IsBrakingControlForced)
            _engine.PedalPosition = 0f;
        else if (!IsEngineControlForced)
            _engine.PedalPosition = commands.EnginePedal;
        _brakingControl.HandBrakePositionCommand = IsBrakingControlForced ? 1f : commands.HandBrake;
        _brakingControl.PedalPosition = IsMotionLocked ? 1f : commands.BrakePedal;
        SetSteeringControlPosition(IsSteeringControlReversed ? -commands.Steering : commands.Steering);
        if (_clutch.IsManual)
            _clutch.Position = commands.Clutch;
    }

    private void SetAid(ref float coefficient, float value)
    {
        if (coefficient == value)
            return;
        coefficient = Maths.Clamp01(value);
        HasAutoControlEnabled = HasAutoBraking || HasAutoVelocity || HasAutoSteeringControl;
    }
}
