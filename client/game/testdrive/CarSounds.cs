using Zorvik.TrackNetwork;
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

    /// <summary>How surfaces sound, by the names of their materials; others sound like a road.</summary>
    private static readonly Dictionary<string, float> _materials = new()
    {
        ["Block_col_Concrete"] = 1.5f, ["Block_col_Dirt"] = 2.5f, ["Block_col_KivoGrass"] = 3.5f, ["Block_col_Grass"] = 3.5f,
        ["Block_col_Gravel"] = 4.5f, ["Block_col_Rumbles"] = 5.5f, ["Block_col_KivoSand"] = 7.5f, ["Block_col_WallMetal"] = 9.5f,
        ["Block_col_WallTyre"] = 10.5f, ["Block_col_WallConcrete"] = 11.5f,
    };

    private SoundEventPlayer? _player;
    private CarDynamics _car = null!;
    private bool _isPaused, _wasInAir;
    private float _load;

    /// <summary>Somebody drives it.</summary>
    public bool IsDriven { get; set; }

    public void OnGamePaused()
    {
        _isPaused = true;
        _player?.StopAll();
    }

    public void OnGameResumed() => _isPaused = false;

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

    private static float MaterialOf(Wheel wheel) =>
        wheel.GroundMaterialData is { } ground ? _materials.GetValueOrDefault(ground.MaterialName, 0.5f) : 0.5f;
}
