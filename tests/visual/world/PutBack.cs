using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>The player's car is turned onto its roof. The game puts it back on the road, and it fades in.</summary>
public sealed class PutBack : SingleRace
{
    private const float CrashTime = 2f;

    private float _time;

    public override string Shows => "a car on its roof that is put back on the road and fades in while it rolls";
    public override float ScreenshotTime => 19f;
    public override string Variables => "SINGLE_RACE and the other variables of single-race";
    protected override string DefaultScript => "alone/Larkmoor";

    protected override void Watch(CarDynamics car)
    {
        base.Watch(car);
        float before = _time;
        _time += Clock.FrameTime;
        if (before >= CrashTime || _time < CrashTime)
            return;
        car.SetTransform(car.Position + Vector3.Up * 1.2f, Quaternion.Euler(0f, 20f, 170f), Vector3.Zero);
        car.UpdateRigidBodyMotion(true);
    }
}
