/*
 * Checks that cars return to normal handling after a disturbance. One test lets a faster car run
 * into a slower one, keeps the largest stabilising values seen over 60 steps, then separates the
 * cars and expects those values to fall back. The other switches driving contexts on by hand and
 * expects a restart to undo what was changed meanwhile.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Contacts between cars, and the assistance that keeps the cars stable.</summary>
public sealed class ContactTests : EngineTest
{
    private readonly TrackMeshColliderToMaterial _plain = RoadCar.MakePlain();

    // The rear car is 4 m/s faster and hits the front car, 0.4 m off its centre.
    [Theory]
    [InlineData(true, 30f, 100f, 0f)]
    [InlineData(true, 6f, 1f, 0f)]
    [InlineData(false, 30f, 100f, 100f)]
    public void TouchingCarsAreStabilisedOnlyTemporarily(bool isHeroAmongThem, float velocity, float rearInertia, float frontInertia)
    {
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = true;
        CarDynamics rear = RoadCar.Make(new Vector3(0.4f, 0f, 0f), track: _plain, isHero: isHeroAmongThem);
        CarDynamics front = RoadCar.Make(new Vector3(0f, 0f, 6.2f), track: _plain);
        float mostRear = 1f;
        float mostFront = 1f;
        float mostGrip = 0f;
        rear.LongitudinalVelocity = velocity + 4f;
        front.LongitudinalVelocity = velocity;
        for (int i = 0; i < 60; i++)
        {
            StepFrames(1);
            mostRear = MathF.Max(mostRear, rear.RigidBodyInertiaTensorCoefficients.X);
            mostFront = MathF.Max(mostFront, front.RigidBodyInertiaTensorCoefficients.X);
            mostGrip = MathF.Max(mostGrip, front.FourWheelElement.RearAxle.OneStepExtraLateralFrictionScale);
            // The roll is checked in each step, because a car that tips and falls back would look
            // fine at the end.
            Assert.InRange(MathF.Abs(rear.GetRollAngleRelativeToGround()), 0f, 0.2f);
        }
        // With a hero at 30 m/s, only the hero's inertia rises to 100; without a hero, both cars'
        // does; at 6 m/s neither changes. The 0 for the front car becomes 1 because `mostFront`
        // starts at 1 and can't fall below it.
        Assert.Equal((rearInertia, MathF.Max(1f, frontInertia)), (mostRear, mostFront));
        Assert.Equal(0.2f, mostGrip, 0.001f);

        // Moving the front car 300 m away ends the contact, so the next 60 steps show whether the
        // stabilisation fades by itself.
        front.SetTransform(new Vector3(0f, 0f, 300f), Quaternion.Identity, Vector3.Zero);
        front.UpdateRigidBodyMotion(false);
        StepFrames(60);
        foreach (CarDynamics car in new CarDynamics[] { rear, front })
        {
            Assert.True(car.CollisionInvolvingHeroContext.IsDisabled && car.CollisionInvolvingOpponentsContext.IsDisabled);
            Assert.Equal(1f, car.RigidBodyInertiaTensorCoefficients.X);
            Assert.Equal(0f, car.FourWheelElement.RearAxle.OneStepExtraLateralFrictionScale);
        }
    }

    // A restart resets the car, even while the car drifts, touches another car and drives on grass.
    [Fact]
    public void RestartResetsCarSettingsChangedByDrivingContexts()
    {
        CarDynamics car = RoadCar.Make(Vector3.Zero, track: _plain, isHero: true);
        StepFrames(2);
        car.BrakingControl.IsTractionControlEnabled = false;
        car.AutoVelocityCoefficient = 1f;
        foreach (BaseContext context in new BaseContext[] { car.DriftContext, car.CollisionInvolvingHeroContext, car.RoadSideContext })
            Assert.True(context.TrySetState(ContextState.Activation));
        car.SteeringControl.AngleOffset = 0.3f;
        car.RigidBodyInertiaTensorCoefficients = Vector3.One * 100f;
        // Traction control was off before the contexts were activated. The restart must bring back
        // that setting, not this later one.
        car.BrakingControl.IsTractionControlEnabled = true;
        car.Restart();
        Assert.Equal(0f, car.SteeringControl.AngleOffset);
        Assert.Equal(1f, car.RigidBodyInertiaTensorCoefficients.X);
        Assert.False(car.BrakingControl.IsTractionControlEnabled);
    }
}
