/*
 * Turns what the car goes through into the strength of a gamepad's two motors. Each frame the
 * roughest surface under a wheel, scaled by speed, drives the heavy motor, and the slide of the
 * tyres the light one. Impacts on a wall arrive by event, leave a strength and a time in two
 * fields, and push through both motors until that time is used up.
 */
using Zorvik.Inputs;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Lets the hands on a gamepad feel kerbs, grass, tyres that slide, and walls.</summary>
[FrameOrder(20)]
public sealed class PadRumble : Engine.Component
{
    private const float KerbShake = 0.45f, RoughShake = 0.6f, SlideShake = 0.35f, FullSpeed = 40f, HitSeconds = 0.25f, HardHit = 70f;

    private CarDynamics _car = null!;
    private float _hit, _hitLeft;

    protected override void OnFirstFrame()
    {
        _car = GetComponent<CarDynamics>()!;
        _car.FxEventHandler += OnEffect;
    }

    protected override void OnFrame()
    {
        if (_car.IsSimulationPaused) return;
        _hitLeft -= Clock.FrameTime;
        float hit = _hitLeft > 0f ? _hit : 0f, ground = 0f;
        foreach (Wheel wheel in _car.GetWheels())
            if (wheel.IsOnGround) ground = MathF.Max(ground, Shake(wheel.GroundMaterialData));
        // At a speed of 20 a kerb gives 0.45 * 0.5 = 0.225; from 40 on it gives the full 0.45.
        ground *= Maths.Clamp01(_car.Velocity.Length / FullSpeed);
        float heavy = MathF.Max(ground, hit), light = MathF.Max(TyreSlide.Of(_car) * SlideShake, hit);
        for (int i = 0; i < InputManager.ActiveDevices.Count; i++) InputManager.ActiveDevices[i].Vibrate(heavy, light);
    }

    private static float Shake(TrackMaterialData? ground) => ground?.MaterialCategory switch
    {
        null or TrackMaterialCategory.Road => 0f,
        TrackMaterialCategory.Rumble => KerbShake,
        _ => RoughShake,
    };

    private void OnEffect(object? sender, BaseEventArgs effect)
    {
        if (effect is not CollisionEventArgs { IsCollidingWall: true, CollisionType: CollisionType.Impact } collision) return;
        // 14 km/h into the wall gives 0.3 + 0.2 = 0.5, and 49 km/h or more the full 1.
        _hit = Maths.Clamp01(0.3f + collision.NormalVelocityInKmph / HardHit);
        _hitLeft = HitSeconds;
    }
}
