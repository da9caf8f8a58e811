/*
 * Turns the events of a car's simulation into plays, stops and parameter changes of its sounds.
 * HandleDynamicsFxEvent drops events that must stay silent and passes the others by type to a
 * TryHandle method, which returns false if the car has no sound and otherwise writes the event's
 * values through SetSound. Some state is carried from event to event: the time since the last axle
 * event, which axle events reset and aero events advance until the tyres are muted, the revs that
 * bridge a gear change, and the material of the last collision.
 */
using Zorvik.Vehicle;
using EventType = Zorvik.Vehicle.EventType;

namespace Vehicle;

// Converts events of the simulation to sounds. The content defines how a sound depends on its parameters.
public sealed partial class Actor
{
    /// <summary>
    /// The strings are the names of the enum members, so renaming a member of ActorSoundEvent also
    /// changes the name by which its sound is addressed. EngineRunning, for example, is "Engine".
    /// </summary>
    private const string Aero = nameof(ActorSoundEvent.Aero);
    private const string Collision = nameof(ActorSoundEvent.Collision);
    private const string EngineRunning = nameof(ActorSoundEvent.Engine);
    private const string GearBoxShifting = nameof(ActorSoundEvent.GearBox_Shifting);
    private const string Rolling = nameof(ActorSoundEvent.Rolling);
    private const string Skid = nameof(ActorSoundEvent.Skid);
    private const string Starter = nameof(ActorSoundEvent.Starter);
    private const string SuspensionBump = nameof(ActorSoundEvent.Suspension_Bump);

    /// <summary>Speed in m/s up to which a car's tyres are silent.</summary>
    private const float SlowVelocity = 1f;

    /// <summary>
    /// Upper limits for values sent to the tyre sounds. Larger values are cut, so 420 km/h is sent
    /// as 398. MaxSlip applies after 1 has been added to the slip ratio, so a ratio of 0.98 already
    /// reaches it.
    /// </summary>
    private const float MaxLateralVelocityInKmph = 19.8f;
    private const float MaxLongitudinalVelocityInKmph = 398f;
    private const float MaxSlip = 1.98f;

    /// <summary>
    /// Longest time for which the engine's sound holds the revs of the new gear if the real revs
    /// don't get there earlier.
    /// </summary>
    private const float MaxShiftSeconds = 0.25f;
    /// <summary>
    /// Time without an axle event after which the tyres are muted. Shorter gaps are bridged, so
    /// that a small hop doesn't interrupt their sound.
    /// </summary>
    private const float MaxHopSeconds = 0.3f;

    /// <summary>
    /// Revs held during a gear change. 0 means that nothing is held and the real revs are heard.
    /// </summary>
    private float _targetRevs;
    private float _remainingShiftSeconds;
    /// <summary>
    /// Set to 0 by axle events and advanced by aero events, so it grows only while aero events
    /// arrive without axle events between them.
    /// </summary>
    private float _secondsSinceTyreEvent;
    /// <summary>
    /// Tells from which side the real revs approach _targetRevs: from above when shifting up, from
    /// below when shifting down.
    /// </summary>
    private bool _isShiftingUp;

    private bool IsInReverse => Dynamics.GearBox is { IsAtReverseRatioId: true };

    public void HandleDynamicsFxEvent(object? sender, BaseEventArgs eventArgs)
    {
        if (!CanHandleDynamicsFx())
            return;
        switch (eventArgs)
        {
            case AeroEventArgs aero:
                TryHandleAeroSound(aero);
                break;
            case CollisionEventArgs collision:
                TryHandleCollisionSound(collision);
                break;
            case EngineEventArgs engine:
                TryHandleEngineSound(engine);
                break;
            case GearBoxEventArgs gearBox:
                TryHandleGearBoxSound(gearBox);
                break;
            // Both axles write to the same Skid and Rolling sounds, so with four-wheel drive only
            // the rear axle is heard and the two don't overwrite each other. A skipped event
            // doesn't reset _secondsSinceTyreEvent either, which is why the tyres fall silent
            // during a rewind.
            case AxleEventArgs axle when !Dynamics.IsRewinding && !(axle.IsFrontAxle && IsFourWheelDrive()):
                TryHandleAxleSound(axle);
                // Runs even if the car has no sound, because the result of TryHandleAxleSound is
                // ignored here.
                IsDrifting = MathF.Abs(axle.DriftCoefficient) > DriftThreshold;
                break;
        }
    }

    /// <summary>
    /// Returns whether events of the simulation cause sounds. False for cars that replay a recording, such as ghosts, or wait for a rolling start.
    /// </summary>
    public bool CanHandleDynamicsFx()
    {
        bool isReplaying = Dynamics.IsReadingReplay && !IRaceMode.IsReplayAllowed();
        // A locked car that stands still, with a velocity of 0, doesn't count as waiting and keeps
        // its sounds.
        bool isWaitingForRollingStart = Dynamics.IsMotionLocked && Dynamics.LongitudinalVelocity > 0f;
        return !isReplaying && !isWaitingForRollingStart;
    }

    public bool TryHandleAeroSound(AeroEventArgs aero)
    {
        if (!HasSound)
            return false;
        TryPlayAeroSound(Aero);
        SetSound(Aero, "dampingLevel", aero.DampingLevel);
        SetSound(Aero, "lateralDampingLevel", aero.LateralDampingLevel);
        SetSound(Aero, "loadLevel", aero.LoadLevel);
        SetSound(Aero, "groundLoadLevel", aero.GroundLoadLevel);
        SetSound(Aero, "absVelocityInKmph", aero.AbsVelocityInKmph);
        SetSound(Aero, "absReverseVelocityInKmph", IsInReverse ? aero.AbsVelocityInKmph : 0f);
        ApplyDoppler(Aero);
        // Aero events serve as the clock for the tyres. With frames of 0.04 s, the eighth aero
        // event in a row without an axle event brings the sum to 0.32 s and mutes them. A car that
        // is fully in the air is muted without this delay.
        _secondsSinceTyreEvent += Clock.FrameTime;
        if (Dynamics.IsOnAir || _secondsSinceTyreEvent > MaxHopSeconds)
            MuteTyres();
        return true;
    }

    public bool TryHandleCollisionSound(CollisionEventArgs collision)
    {
        if (!HasSound)
            return false;
        // Another car has no track material, so a fixed metal name replaces the event's own.
        string material = collision.IsCollidingOpponent ? Sound_MaterialName_VehiclesCollision : collision.MaterialName;
        switch (collision.CollisionType)
        {
            // An impact starts the sound anew and clears the tangential velocity that earlier
            // friction may have left. Friction leaves the impulse and normal velocity of the last
            // impact in place.
            case CollisionType.Impact:
                Restart(SoundChannel.Collision, Collision);
                SetSound(Collision, "material", GetMaterialValue(material));
                SetSound(Collision, "normalImpulse", collision.NormalImpulse);
                SetSound(Collision, "normalVelocityInKmph", collision.NormalVelocityInKmph);
                SetSound(Collision, "tangentialVelocityInKmph", 0f);
                SetSound(Collision, "absVelocityInKmph", collision.AbsVelocityInKmph);
                break;
            case CollisionType.Friction:
                TryPlayCollisionSound(Collision);
                SetSound(Collision, "material", GetMaterialValue(material));
                SetSound(Collision, "tangentialVelocityInKmph", collision.TangentialVelocityInKmph);
                SetSound(Collision, "absVelocityInKmph", collision.AbsVelocityInKmph);
                break;
            case CollisionType.Exit:
                // Uses the material stored by the previous collision event, not the one of this
                // event, so the sound keeps its surface while its velocities drop to 0.
                SetSound(Collision, "material", GetMaterialValue(_collisionMaterialName));
                SetSound(Collision, "tangentialVelocityInKmph", 0f);
                SetSound(Collision, "absVelocityInKmph", 0f);
                break;
        }
        // Must stay after the switch, or the Exit case would read the material of its own event.
        _collisionMaterialName = material;
        return true;
    }

    public bool TryHandleEngineSound(EngineEventArgs engine)
    {
        if (!HasSound)
            return false;
        if (engine.State == EngineState.Stopped)
        {
            TryStopEngineSound();
            return true;
        }
        // Other states change nothing, but still count as handled.
        if (engine.State is not (EngineState.Starting or EngineState.Started or EngineState.Limited or EngineState.Stalling))
            return true;
        string name = engine.State == EngineState.Starting ? Starter : EngineRunning;
        TryPlayEngineSound(name);
        SetSound(name, "rpmLevel", engine.RpmLevel);
        SetSound(name, "lowRpmTorqueCurveScaleLevel", engine.LowRpmTorqueCurveScaleLevel);
        SetSound(name, "highRpmTorqueCurveScaleLevel", engine.HighRpmTorqueCurveScaleLevel);
        SetSound(name, "load", engine.LoadCoefficient);
        // UpdateAudibleRevs also counts down the time of a gear change, so call it just once per
        // engine event.
        SetSound(name, "rpm", UpdateAudibleRevs(engine.Rpm));
        if (name != Starter)
        {
            SetSound(name, "absVelocityInKmph", engine.AbsVelocityInKmph);
            SetSound(name, "torque", engine.Torque);
            SetSound(name, "transmissionRpm", engine.TransmissionRpm);
            SetSound(name, "transmissionTorque", engine.TransmissionTorque);
            SetSound(name, "turboVelocityCoefficient", engine.TurboVelocityCoefficient);
            SetSound(name, "turboPressureCoefficient", engine.TurboPressureCoefficient);
            SetSound(name, "turboTorque", engine.TurboTorque);
        }
        ApplyDoppler(name);
        return true;
    }

    public bool TryHandleGearBoxSound(GearBoxEventArgs gearBox)
    {
        if (!HasSound)
            return false;
        // The sound starts only on the event that enters a shifting state. Later events of the
        // same shift leave it alone, and the first event outside a shift stops it.
        if (gearBox.State is not (GearBoxState.ShiftingUp or GearBoxState.ShiftingDown))
            TryStopGearBoxSound();
        else if (gearBox.HasStateChanged)
            TryPlayGearBoxSound(GearBoxShifting);
        return true;
    }

    public bool TryHandleAxleSound(AxleEventArgs axle)
    {
        // Comes before the check for sound, so the time is reset for cars without sound too.
        _secondsSinceTyreEvent = 0f;
        if (!HasSound)
            return false;
        // A factor of 0 or 1 that clears the values of motion below SlowVelocity. Friction and
        // braking levels, material and landing velocity are sent regardless.
        float moves = Dynamics.IsSlowerThan(SlowVelocity) ? 0f : 1f;
        float velocity = moves * MathF.Min(MathF.Abs(axle.LongitudinalVelocityInKmph), MaxLongitudinalVelocityInKmph);
        // A wheel that rolls without slip gives 1, a ratio of 0.5 gives 1.5 and a ratio of 3 is
        // cut to 1.98. A slow car sends 0.
        float slip = moves * MathF.Min(axle.SlipRatio + 1f, MaxSlip);
        float material = GetMaterialValue(axle.MaterialName);
        TryPlaySkidSound(Skid);
        SetSound(Skid, "material", material);
        SetSound(Skid, "absRpm", moves * MathF.Abs(axle.Rpm));
        SetSound(Skid, "lateralFrictionLevel", axle.LateralFrictionLevel);
        SetSound(Skid, "absLateralVelocityInKmph", moves * MathF.Min(MathF.Abs(axle.LateralVelocityInKmph), MaxLateralVelocityInKmph));
        SetSound(Skid, "absSlipAngleInDeg", moves * MathF.Abs(axle.SlipAngleInDeg));
        SetSound(Skid, "lateralSlippingCoefficient", moves * axle.LateralSlippingCoefficient);
        SetSound(Skid, "longitudinalFrictionLevel", axle.LongitudinalFrictionLevel);
        SetSound(Skid, "absLongitudinalVelocityInKmph", velocity);
        SetSound(Skid, "slipRatio+1", slip);
        SetSound(Skid, "longitudinalSlippingCoefficient", moves * axle.LongitudinalSlippingCoefficient);
        SetSound(Skid, "brakingLevel", axle.BrakingLevel);
        SetSound(Skid, "absBrakingAcceleration", MathF.Abs(axle.BrakingAcceleration));
        SetSound(Skid, "landingVelocityInKmph", axle.LandingVelocityInKmph);
        ApplyDoppler(Skid);

        TryPlayRollingSound(Rolling);
        SetSound(Rolling, "material", material);
        SetSound(Rolling, "absVelocityInKmph", velocity);
        SetSound(Rolling, "slipRatio+1", slip);
        SetSound(Rolling, "absReverseVelocityInKmph", IsInReverse ? velocity : 0f);
        // Both conditions are needed: the bump belongs to the one event on which the landing
        // begins, not to those that follow it or to its end.
        if (axle is { HasLandingStateChanged: true, LandingState: true })
            TryPlaySuspensionBumpSound(SuspensionBump);
        ApplyDoppler(Rolling);
        return true;
    }

    /// <summary>Returns the revs for the engine's sound. At the start of a gear change, they jump to the revs of the new gear.</summary>
    private float UpdateAudibleRevs(float revs)
    {
        GearBox gears = Dynamics.GearBox;
        // Shifting from ratio 3 to ratio 2 gives 2 / 3, so 6000 revs become 4000. A current ratio
        // of 0 would divide by zero and gives 0, which starts no jump, as does a negative result.
        float change = gears.Ratio == 0f ? 0f : gears.GetRatio(gears.ShiftedRatioId) / gears.Ratio;
        // The check for 0 keeps a running jump from being scaled again on the next event.
        if (gears.IsShifting && _targetRevs == 0f && change > 0f && change != 1f)
        {
            _targetRevs = revs * change;
            _isShiftingUp = change < 1f;
            _remainingShiftSeconds = MaxShiftSeconds;
        }
        _remainingShiftSeconds -= Clock.FrameTime;
        // Ends the jump when its time is up or the real revs have passed the target. After 6000 to
        // 4000 that is the first value below 4000; after a shift down from 4000 to 6000 it is 6000
        // or more.
        if (_remainingShiftSeconds <= 0f || (revs < _targetRevs) == _isShiftingUp)
            _targetRevs = 0f;
        return _targetRevs == 0f ? revs : _targetRevs;
    }

    /// <summary>Silences the tyres, because axles don't send events while a wheel is in the air.</summary>
    private void MuteTyres()
    {
        // Only velocities are cleared. The sounds aren't stopped, and the next axle event writes
        // its own values again.
        SetSound(Rolling, "absVelocityInKmph", 0f);
        SetSound(Skid, "absLateralVelocityInKmph", 0f);
        SetSound(Skid, "absLongitudinalVelocityInKmph", 0f);
    }

    /// <summary>
    /// False for vehicles that aren't a CarDynamics or have no FourWheelElement.
    /// </summary>
    private bool IsFourWheelDrive() => Dynamics is CarDynamics { FourWheelElement: { FrontAxle.IsDriven: true, RearAxle.IsDriven: true } };

    /// <summary>
    /// Does nothing while _sounds is null, so callers needn't check it.
    /// </summary>
    private void SetSound(string name, string parameter, float value) => _sounds?.Set(name, parameter, value);

    private void ApplyDoppler(string name)
    {
        if (_hasDopplerEffect)
            _sounds?.SetPitch(name, DopplerEffectScale);
    }
}
