using Zorvik.Driving;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>A driver who leaves the road: he is put back, and grows solid again.</summary>
public sealed class PutBack : VisualScene
{
    public override string Shows => "the test drive: a car lies on its roof, is put back on the road and fades in while it rolls";
    public override bool NeedsContent => true;
    public override float PictureTime => 5.8f;

    public override void Build()
    {
        Scenes.Load("TestDrive", additive: true);
        new SceneObject("Driver").AddComponent<Unlucky>();
    }

    private sealed class Unlucky : Component
    {
        private const float TimeOfLuck = 2f;

        private LineDriver? _pilot;
        private float _time;

        protected override void OnFrame()
        {
            if (Scenes.FindComponent<TestDrive>() is not { Car: { } car } drive) return;
            drive.Begin();
            _pilot ??= new LineDriver(car.Dynamics);
            car.Dynamics.Inputs = _pilot;
            _pilot.Think();
            float before = _time;
            _time += Clock.FrameTime;
            if (before < TimeOfLuck && _time >= TimeOfLuck) Overturn(car.Dynamics);
        }

        private static void Overturn(CarDynamics car)
        {
            car.SetTransform(car.Position + Vector3.Up * 1.2f, Quaternion.Euler(0f, 20f, 170f), Vector3.Zero);
            car.UpdateRigidBodyMotion(true);
        }
    }
}
