using Zorvik.Kivo.Race;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using CurvatureRadiusScale = Zorvik.Kivo.Race.CollisionPreventionSystem.CurvatureRadiusScale;

namespace Zorvik.Tests.Race;

/// <summary>When duelling cars ignore collisions with each other.</summary>
public sealed class CollisionPreventionTests : EngineTest
{
    private const float Frame = 1f / 60f;

    private readonly CarDynamics _player;
    private readonly CarDynamics _rival;
    private readonly CollisionPreventionSystem _system;

    public CollisionPreventionTests()
    {
        _rival = RoadCar.Make(Vector3.Zero);
        _player = RoadCar.Make(Vector3.Zero, isHero: true);
        _system = new CollisionPreventionSystem(20f, 15f, 2f, Scale(50f, 0.5f), Scale(150f, 1f), durationToReactivateCollision: 0.25f);
        _system.AddDynamics(_rival);
        _system.AddDynamics(_player);
    }

    private bool IsPrevented => _player.Collider.IsIgnoringDynamicsCollider(_rival, _system);

    public override void Dispose()
    {
        _system.Dispose();
        Assert.Equal(1f, DynamicsManager.Instance.DurationToReactivateGhostCollision);
        base.Dispose();
    }

    // The gap is in metres, and the speed differences are in m/s. If there is no previous frame, fasterBefore is 0.
    [Theory]
    [InlineData(2f, 21f, 0f, true)]
    [InlineData(2f, 19f, 0f, false)]
    [InlineData(6f, 21f, 0f, false)]
    [InlineData(2f, 17f, 30f, true)]
    [InlineData(2f, 15f, 30f, false)]
    [InlineData(-1f, 0f, 30f, true)]
    [InlineData(-1f, 0f, 0f, false)]
    public void CarsThatCloseInTooFastIgnoreCollisions(float gap, float faster, float fasterBefore, bool isPrevented)
    {
        if (fasterBefore > 0f)
            Judge(2f, fasterBefore);
        Judge(gap, faster);
        Assert.Equal(isPrevented, IsPrevented);
    }

    [Theory]
    [InlineData(40f, 11f, true)]
    [InlineData(100f, 14f, false)]
    [InlineData(-100f, 16f, true)]
    public void CollisionsAreIgnoredAtLowerApproachSpeedsInATightTurn(float radius, float faster, bool isPrevented)
    {
        RacingLine line = Lines.Straight(-100f, 900f);
        foreach (RacingLineItem item in line.Items)
            item.CurvatureRadius = radius;
        _player.Analyzer.CreateRacingLineAnalyzer(line, null, false, false, false, null, 1);
        _player.TryRaiseEvent(EventType.MotionInitialized, true);
        Judge(1f, faster);
        Assert.Equal(isPrevented, IsPrevented);
    }

    // A car of 2 by 1 by 4 metres.
    [Theory]
    [InlineData(40f, 0.2f, 3f)]
    [InlineData(-20f, 0.2f, 2f)]
    [InlineData(40f, 0f, 1f)]
    [InlineData(0.001f, 0.2f, 1f)]
    public void ColliderGrowsWithSpeed(float speed, float time, float expected)
    {
        var motion = new LiteMotion { Velocity = Vector3.Forward * speed };
        var bounds = new Bounds(Vector3.Zero, new Vector3(2f, 1f, 4f));
        Vector3 scale = CollisionPreventionSystem.ComputeColliderLocalScaleFromSpeed(motion, bounds, time);
        Assert.Equal(new Vector3(1f, 1f, expected), scale);
    }

    [Fact]
    public void CollisionsCanBeDisabledForAGivenTime()
    {
        _system.SetForceDeactivateCollisionDuration(0.5f);
        int frames = 0;
        do
        {
            Judge(50f, 0f);
            frames++;
        } while (IsPrevented);
        Assert.InRange(frames, 30, 31);
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(24, false)]
    public void CarsThatKeepTouchingIgnoreCollisions(int framesBetweenContacts, bool isPrevented)
    {
        _player.AreFxEventsRaised = true;
        for (int i = 0; i < 140; i++)
        {
            if (i % framesBetweenContacts == 0)
            {
                _player.TryRaiseFxEvent(
                    new CollisionEventArgs(_player)
                    {
                        CollisionType = CollisionType.Friction,
                        OpponentDynamics = _rival,
                        LocalPosition = Vector3.Right * _player.LocalBounds.Extents.X,
                    },
                    true
                );
            }
            Judge(50f, 0f);
        }
        Assert.Equal(isPrevented, IsPrevented);
    }

    private static CurvatureRadiusScale Scale(float radius, float scale) =>
        new()
        {
            _curvatureRadius = radius,
            _scaleToVelocityDiffLongitudinal = scale,
            _scaleToVelocityDiffLateral = scale,
        };

    private void Judge(float gap, float faster)
    {
        Place(_rival, 0f, 40f);
        Place(_player, -gap - _player.LocalBounds.Size.Z, 40f + faster);
        _system.Update(Frame);
    }

    private static void Place(CarDynamics car, float along, float velocity)
    {
        car.SetPosition(Vector3.Forward * along);
        car.Velocity = Vector3.Forward * velocity;
        car.SaveLiteMotion();
    }
}
