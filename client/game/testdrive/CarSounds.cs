/*
 * Drives the car's sounds from its state: loops for engine, wind, rolling and skidding get new
 * values in each unpaused frame, while gear changes and wall hits arrive as effect events.
 * OnFirstFrame finds the car, clones the sound player beneath it, subscribes to the events and
 * registers for pauses. Without the audio resource _player stays null, and the later steps return
 * early on that. A car that nobody drives gets only its engine sound, at a lower volume.
 */
using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Tells the car's sounds what the car does.</summary>
[FrameOrder(20)]
public sealed class CarSounds : Engine.Component, IPausable
{
    private const string Audio = "Sounds/CarAudio";
    /// <summary>
    /// These names are the keys by which the player finds its sounds, so they have to match the
    /// events on the loaded audio object.
    /// </summary>
    private const string Engine = "Engine", Shifting = "GearBox_Shifting", Rolling = "Rolling", Skid = "Skid", Aero = "Aero",
        Collision = "Collision", Bump = "Suspension_Bump";

    /// <summary>While a car is only looked at.</summary>
    private const float ShownVolume = 0.45f;

    /// <summary>In seconds: until the next gear has the engine at its own revs.</summary>
    private const float ShiftTime = 0.13f;

    /// <summary>How far an engine without load wanders, in revs a minute.</summary>
    private const float Wandering = 90f;

    private SoundEventPlayer? _player;
    private CarDynamics _car = null!;
    private bool _isPaused, _wasInAir;
    /// <summary>
    /// _load trails the throttle with a time constant of 0.05 s: 0.05 s after a step from 0 to 1 it
    /// stands at about 0.63. _shiftLeft counts down the seconds for which _shiftedRevs is heard.
    /// </summary>
    private float _load, _shiftedRevs, _shiftLeft;

    /// <summary>Somebody drives it.</summary>
    public bool IsDriven { get; set; }

    public bool IsPaused
    {
        get => _isPaused;
        set
        {
            // Resuming only clears the flag; the next OnFrame asks for the loops again through
            // Keep.
            _isPaused = value;
            if (value) TryStop();
        }
    }

    public void OnGamePaused() => IsPaused = true;
    public void OnGameResumed() => IsPaused = false;

    /// <summary>What goes on begins anew in the next frame.</summary>
    public bool TryStop()
    {
        if (_player == null) return false;
        _player!.StopAll();
        return true;
    }

    protected override void OnFirstFrame()
    {
        _car = GetComponent<CarDynamics>()!;
        if (Resources.Load<SceneObject>(Audio) is not { } audio) return;
        _player = Clone(audio, Transform).GetComponent<SoundEventPlayer>();
        _car.FxEventHandler += OnEffect;
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance) PauseManager.Instance.UnregisterPausable(this);
    }

    protected override void OnFrame()
    {
        if (_player == null || _isPaused) return;
        SoundEventPlayer player = _player!;
        player.Volume = IsDriven ? 1f : ShownVolume;
        float kmph = MathF.Abs(_car.LongitudinalVelocity) * Constants.MpsToKmph;
        // The throttle opens at once, but the sound takes a moment to swell.
        _load += (_car.Engine.Position - _load) * (1f - MathF.Exp(-Clock.FrameTime / 0.05f));
        player.Keep(Engine);
        // FindRevs reads _load, so this comes after the load is brought up to date. It also counts
        // down the shift time, so it must run just once a frame.
        player.Set(Engine, "rpm", FindRevs(kmph));
        player.Set(Engine, "load", _load);
        player.Set(Engine, "absVelocityInKmph", kmph);
        if (!IsDriven) return;

        player.Keep(Aero);
        player.Set(Aero, "absVelocityInKmph", kmph);
        bool isInAir = _car.IsOnAir;
        player.Keep(Rolling);
        // In the air the loop is kept but told a speed of 0, since no tyre touches the road.
        player.Set(Rolling, "absVelocityInKmph", isInAir ? 0f : kmph);
        player.Set(Rolling, "material", RoughestSurface());
        player.Keep(Skid);
        player.Set(Skid, "slide", isInAir ? 0f : TyreSlide.Of(_car));
        // Skidding takes its ground from the rear left wheel alone, whereas rolling takes the
        // highest value of all wheels.
        player.Set(Skid, "material", MaterialOf(_car.GetWheels()[(int)FourWheel.RearLeft]));
        // A landing is heard only in the first frame on the ground, and only when the car still
        // falls faster than 1.5 m/s.
        if (_wasInAir && !isInAir && _car.Velocity.Y < -1.5f) player.Play(Bump);
        _wasInAir = isInAir;
    }

    /// <summary>One hears a change of gear as a step, and an engine at rest as something that lives.</summary>
    private float FindRevs(float kmph)
    {
        GearBox gears = _car.GearBox;
        // Revs follow the ratio at equal road speed: at 6000 revs, going from a ratio of 3 to one
        // of 2 gives 4000. A current ratio of 0 would divide by zero, so it yields 0, which means
        // no step.
        float revs = _car.Engine.Rpm, change = gears.Ratio == 0f ? 0f : gears.GetRatio(gears.ShiftedRatioId) / gears.Ratio;
        _shiftLeft -= Clock.FrameTime;
        // The stepped revs are fixed once and held for ShiftTime. If the gearbox is still shifting
        // after that, they are taken anew from the current revs.
        if (gears.IsShifting && _shiftLeft <= 0f && change > 0f) (_shiftedRevs, _shiftLeft) = (revs * change, ShiftTime);
        if (_shiftLeft > 0f) return _shiftedRevs;
        float time = Clock.GameTime, wave = MathF.Sin(time * 1.9f) + MathF.Sin(time * 4.3f) * 0.6f + MathF.Sin(time * 13.7f) * 0.3f;
        // The wandering fades out as the car gets going: a load of 0.2 or a speed of 10 km/h is
        // enough to end it.
        return revs + wave * Wandering * (1f - Maths.Clamp01(_load * 5f + kmph * 0.1f));
    }

    private void OnEffect(object? sender, BaseEventArgs effect)
    {
        if (_player == null || _isPaused || !IsDriven) return;
        switch (effect)
        {
            case GearBoxEventArgs { HasStateChanged: true, State: GearBoxState.ShiftingUp or GearBoxState.ShiftingDown }:
                _player!.Play(Shifting);
                break;
            case CollisionEventArgs { IsCollidingWall: true } collision:
                Hear(collision);
                break;
        }
    }

    private void Hear(CollisionEventArgs collision)
    {
        bool isImpact = collision.CollisionType == CollisionType.Impact;
        // The values are set before Play, so that the sound starts with this collision's strength.
        // Friction only updates them, an impact also plays the sound, and an exit stops it.
        _player!.Set(Collision, "normalVelocityInKmph", collision.NormalVelocityInKmph);
        _player.Set(Collision, "tangentialVelocityInKmph", collision.CollisionType == CollisionType.Friction
            ? collision.TangentialVelocityInKmph : 0f);
        if (isImpact) _player.Play(Collision);
        else if (collision.CollisionType == CollisionType.Exit) _player.Stop(Collision);
    }

    /// <summary>One wheel on a kerb is heard over three on the road.</summary>
    private float RoughestSurface()
    {
        float roughest = 0f;
        foreach (Wheel wheel in _car.GetWheels()) roughest = MathF.Max(roughest, MaterialOf(wheel));
        return roughest;
    }

    private static float MaterialOf(Wheel wheel) => Actor.GetMaterialValue(wheel.GroundMaterialData?.MaterialName);
}
