using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Tells the car's sounds what the car does.</summary>
[FrameOrder(20)]
public sealed class CarSounds : Engine.Component, IPausable
{
    private const string Audio = "Sounds/CarAudio";
    private const string Engine = "Engine", Shifting = "GearBox_Shifting", Rolling = "Rolling", Skid = "Skid", Aero = "Aero",
        Collision = "Collision", Bump = "Suspension_Bump";

    /// <summary>While a car is only looked at.</summary>
    private const float ShownVolume = 0.45f;

    private SoundEventPlayer? _player;
    private CarDynamics _car = null!;
    private bool _isPaused, _wasInAir;
    private float _load;

    /// <summary>Somebody drives it.</summary>
    public bool IsDriven { get; set; }

    public bool IsPaused
    {
        get => _isPaused;
        set
        {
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
        player.Set(Engine, "rpm", _car.Engine.RpmFiltered);
        player.Set(Engine, "load", _load);
        player.Set(Engine, "absVelocityInKmph", kmph);
        if (!IsDriven) return;

        player.Keep(Aero);
        player.Set(Aero, "absVelocityInKmph", kmph);
        bool isInAir = _car.IsOnAir;
        player.Keep(Rolling);
        player.Set(Rolling, "absVelocityInKmph", isInAir ? 0f : kmph);
        player.Set(Rolling, "material", RoughestSurface());
        player.Keep(Skid);
        player.Set(Skid, "slide", isInAir ? 0f : TyreSlide.Of(_car));
        player.Set(Skid, "material", MaterialOf(_car.GetWheels()[(int)FourWheel.RearLeft]));
        if (_wasInAir && !isInAir && _car.Velocity.Y < -1.5f) player.Play(Bump);
        _wasInAir = isInAir;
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
