using Zorvik.Tests.EnginePhysics;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Recovery of cars in trouble, and of rivals' cars after a lost connection.</summary>
public sealed class RecoveryTests : GameTest
{
    private const int MaxFrames = 300;

    private readonly LineRoad _road = LineRoad.Straight();

    [Theory]
    [InlineData("on its side")]
    [InlineData("over the barrier")]
    [InlineData("the wrong way")]
    [InlineData("in the air")]
    public void CarInTroubleIsPutBackOnRacingLine(string trouble)
    {
        CarDynamics car = _road.Add(Vector3.Zero, isHero: true);
        CarDynamics other = _road.Add(new Vector3(0f, 0f, 60f));
        car.BackOnTrackContext.InitialLongitudinalVelocity = 15f;
        int recoveries = 0;
        car.EventHandler += (_, eventType) => recoveries += eventType == EventType.BackOnTrack ? 1 : 0;
        StepFrames(5);
        int frames = 0;
        for (; recoveries == 0 && frames < MaxFrames; frames++)
        {
            Hold(car, trouble);
            StepFrames(1);
            Assert.Equal(recoveries > 0, car.BackOnTrackContext.IsDoneSuccessfully);
        }
        // The recovery takes a few frames longer than the activation time.
        Assert.Equal(car.BackOnTrackContext.ActivationTime * 60f + (trouble == "on its side" ? 1f : 7f), frames, 5f);
        Assert.InRange(MathF.Abs(car.Position.X), 0f, 0.1f);
        Assert.InRange(car.Position.Y, -0.1f, 0.1f);
        Assert.True(car.ForwardVector.Z > 0.99f && car.UpVector.Y > 0.99f);
        Assert.Equal(15f, car.LongitudinalVelocity, 1f);
        Assert.True(car.IsOpponentCollisionIgnored && car.Collider.IsIgnoringDynamicsCollider(other, null));

        StepFrames((int)(car.BackOnTrackContext.DeactivationTime * 60f) + 10);
        Assert.True(car.BackOnTrackContext.IsDisabled && !car.IsOpponentCollisionIgnored && !car.BackOnTrackContext.IsDoneSuccessfully);
        Assert.Equal(1, recoveries);
    }

    [Theory]
    [InlineData("helps himself")]
    [InlineData("is no player")]
    [InlineData("races without help")]
    [InlineData("restarts")]
    [InlineData("restarts at the last moment")]
    public void CarIsPutBackOnTrackOnlyIfNeededAndAllowed(string reason)
    {
        CarDynamics car = _road.Add(Vector3.Zero, isHero: reason != "is no player");
        DynamicsManager.Instance.IsBackOnTrackDisabled = reason == "races without help";
        int recoveries = 0;
        car.EventHandler += (_, eventType) => recoveries += eventType == EventType.BackOnTrack ? 1 : 0;
        StepFrames(5);
        int ramp = (int)(car.BackOnTrackContext.ActivationTime * 60f);
        for (int frame = 0; frame < ramp * 3 / 2; frame++)
        {
            if (reason == "helps himself" && frame >= ramp - 10)
                car.SetTransform(Vector3.Zero, Quaternion.Identity, Vector3.Zero);
            else if (reason == "restarts" && frame == ramp - 10)
                car.Restart();
            else if (reason.EndsWith("moment") && car.BackOnTrackContext.IsActivated)
                car.Restart();
            else
                Hold(car, "over the barrier");
            GameLoop.Step();
        }
        DynamicsManager.Instance.IsBackOnTrackDisabled = false;
        Assert.True(recoveries == 0 && !car.IsOpponentCollisionIgnored);
    }

    /// <summary>A car that pushes against a wall may still get away. It is put back on the road only after twice the usual time.</summary>
    [Fact]
    public void CarAgainstWallIsPutBackAfterTwiceTheTime()
    {
        _road.Plain.AddMeshCollider(
            PhysicsScene.Wall(z: 3.2f, half: 90f),
            new TrackMaterialData { MaterialName = "Wall_Metal", PhysicMaterial = DataAsset.Create<PhysicsMaterial>() }
        );
        CarDynamics car = _road.Add(Vector3.Zero, isHero: true);
        car.Collider.CollisionValidationEventHandler += static (object _, TrackMaterialData _, ContactReport _, ref bool isValid) =>
            isValid = true;
        car.Inputs = new Driver { Throttle = 1f };
        BackOnTrackContext help = car.BackOnTrackContext;
        Assert.Equal(help.ActivationTime * 120f, CountFrames(() => { }), 5f);

        // The car leaves the road for half of the activation time, and returns. This time must not count when the car leaves the road again.
        car.Inputs = null;
        car.Restart();
        StepFrames(5);
        int half = (int)(help.ActivationTime * 30f);
        for (int i = 0; i < half; i++)
            Leave();
        for (int i = 0; i < half + 5; i++)
        {
            car.SetTransform(new Vector3(0f, 0f, -30f), Quaternion.Identity, Vector3.Zero);
            StepFrames(1);
        }
        Assert.True(help.IsDisabled);
        Assert.Equal(help.ActivationTime * 60f, CountFrames(() => Hold(car, "over the barrier")), 5f);

        void Leave()
        {
            Hold(car, "over the barrier");
            StepFrames(1);
        }

        int CountFrames(Action hold)
        {
            while (!help.IsActivating)
                Step();
            int frames = 0;
            for (; help.IsActivating && frames < 2 * MaxFrames; frames++)
                Step();
            Assert.True(help.IsActivated);
            return frames;

            void Step()
            {
                hold();
                StepFrames(1);
            }
        }
    }

    // A worker thread decides to put the car back, and the race restarts before the main thread handles this.
    [Fact]
    public void RestartCancelsPendingRecovery()
    {
        CarDynamics car = _road.Add(Vector3.Zero, isHero: true);
        int recoveries = 0;
        car.EventHandler += (_, eventType) => recoveries += eventType == EventType.BackOnTrack ? 1 : 0;
        StepFrames(5);
        car.UseUpdateCallbacks = false;
        var worker = new Thread(() =>
        {
            for (int i = 0; i < MaxFrames && !car.BackOnTrackContext.IsActivated; i++)
            {
                Hold(car, "in the air");
                car.UpdateSimulation();
            }
        });
        worker.Start();
        worker.Join();
        Assert.True(car.BackOnTrackContext.IsActivated);
        car.Restart();
        StepFrames(20);
        Assert.True(recoveries == 0 && !car.IsOpponentCollisionIgnored);

        car.UseUpdateCallbacks = true;
        for (int i = 0; i < MaxFrames && recoveries == 0; i++)
        {
            Hold(car, "in the air");
            StepFrames(1);
        }
        Assert.Equal(1, recoveries);
    }

    // While messages from a rival are missing, the rival's car is simulated here. Afterwards, the car returns to the reported position.
    [Theory]
    [InlineData(9.5f, false)]
    [InlineData(11f, true)]
    public void RivalIsSimulatedLocallyWhileMessagesAreMissing(float distance, bool jumps)
    {
        CarDynamics car = _road.Add(Vector3.Zero);
        int teleports = 0;
        car.EventHandler += (_, eventType) => teleports += eventType == EventType.Teleport ? 1 : 0;
        car.IsControlledRemotely = true;
        car.IsSimulationDisabled = true;
        car.LongitudinalVelocity = 20f;
        StepFrames(30);
        Assert.True(car.RemoteControlLostContext.IsDisabled && car.Position.Z < 12f);

        car.IsRemoteControlLost = true;
        StepFrames(60);
        Assert.True(car.RemoteControlLostContext.IsActivated && !car.IsSimulationDisabled);

        car.IsRemoteControlLost = false;
        car.PositionLerpCoefficient = 0f;
        car.Position = car.Rigidbody!.Position + Vector3.Right * distance;
        GameLoop.Step();
        Assert.True(car.IsSimulationDisabled && car.RemoteControlLostContext.IsDeactivating);
        StepFrames(20);
        Assert.Equal((jumps ? 1 : 0, jumps), (teleports, car.IsOpponentCollisionIgnored));

        // The connection is lost again during this return, and the next reported position is far away.
        car.IsRemoteControlLost = true;
        StepFrames(60);
        car.IsRemoteControlLost = false;
        car.Position = car.Rigidbody.Position + Vector3.Right * 30f;
        GameLoop.Step();
        StepFrames(19);
        Assert.Equal(1, teleports);
        StepFrames(180);
        Assert.True(car.RemoteControlLostContext.IsDisabled && !car.IsOpponentCollisionIgnored);
    }

    private static void Hold(CarDynamics car, string trouble)
    {
        (Vector3 place, Vector3 turn) = trouble switch
        {
            "on its side" => (new Vector3(3f, 1f, 0f), new Vector3(0f, 0f, 90f)),
            "over the barrier" => (new Vector3(12f, 0f, 0f), Vector3.Zero),
            "the wrong way" => (new Vector3(0f, 0f, car.Position.Z), new Vector3(0f, 180f, 0f)),
            _ => (new Vector3(3f, 6f, 0f), Vector3.Zero),
        };
        car.SetTransform(place, Quaternion.Euler(turn), Vector3.Zero);
        car.Velocity = trouble == "the wrong way" ? Vector3.Back * 10f : Vector3.Zero;
        car.AngularVelocity = Vector3.Zero;
        car.UpdateRigidBodyMotion(false);
    }
}
