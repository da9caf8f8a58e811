using Zorvik.Driving;

namespace Kivo;

// Keys drive the car for real.
internal static partial class SelfCheck
{
    private static void Drive()
    {
        TestDrive drive = Scenes.FindComponent<TestDrive>()!;
        Try("a key takes the wheel", () =>
        {
            InputDriver.Tap(Key.Return);
            Await("the drive", () => drive.IsDriving);
        });
        Try("the car pulls away and shifts up", () =>
        {
            const float kmph = 130f;
            InputDriver.Press(Key.UpArrow);
            Await($"{kmph} km/h", () => drive.Car!.Dynamics.LongitudinalVelocity * 3.6f > kmph);
            Keep("speed");
            InputDriver.Release(Key.UpArrow);
            if (drive.Car!.Dynamics.GetWheelOnGroundCount() != 4) throw new InvalidOperationException("The car has left the ground");
        });
    }
}
