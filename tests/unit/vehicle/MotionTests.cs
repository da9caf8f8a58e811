/*
 * Checks the motion records of vehicles: their serialized sizes, blending, validity and
 * extrapolation, and how a cart takes on a motion by being placed or teleported. Serialization
 * tests go through Copy, which writes a record to memory, reads it into another one and returns
 * the byte count to compare with the declared size. Fields are given distinct values, so that
 * swapped fields would show. The placement tests use a real cart, and the teleport test also steps
 * frames to let the physics interfere.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class MotionTests : EngineTest
{
    /// <summary>
    /// A rotation other than identity makes local and world velocity differ, so comparing local
    /// velocities also checks that the rotation was read back.
    /// </summary>
    private static readonly Quaternion HalfLeft = Quaternion.AngleAxis(-45f, Vector3.Up);

    [Fact]
    public void SerializedMotionsHaveFixedSizesAndAreReadBack()
    {
        var car = new CarMotion
        {
            EngineVelocity = 900f,
            GearBoxRatioId = GearBoxRatio.Fourth,
            Velocity = new Vector3(1f, 2f, 3f),
            AngularVelocity = new Vector3(4f, 5f, 6f),
            Position = new Vector3(7f, 8f, 9f),
            Rotation = HalfLeft,
            EnginePosition = 0.5f,
            ClutchPosition = 0.25f,
            BrakingControlPosition = 0.1f,
            SteeringControlPosition = -0.75f,
            FrontAxleLateralVelocity = 10f,
            RearAxleSlipRatio = 11f,
            RearAxleDeltaAngle = 12f,
        };
        var read = new CarMotion();
        Assert.Equal(CarMotion.DataBufferSize, Copy(car.Serialize, read.Deserialize));
        Assert.Equal(GearBoxRatio.Fourth, read.GearBoxRatioId);
        Assert.Equal(car.Position, read.Position);
        Assert.Equal(11f, read.RearAxleSlipRatio);
        Assert.Equal(12f, read.RearAxleDeltaAngle);
        Assert.Equal(car.GetLocalVelocity(), read.GetLocalVelocity());

        var lite = new LiteMotion
        {
            Time = 3f,
            Velocity = car.Velocity,
            AngularVelocity = car.AngularVelocity,
            Position = car.Position,
            Rotation = HalfLeft,
        };
        // The time differs from that of the source on purpose: it stays 4 after reading, which
        // shows that the time isn't part of the serialized data.
        var other = new LiteMotion { Time = 4f };
        Assert.Equal(LiteMotion.DataBufferSize, Copy(lite.Serialize, other.Deserialize));
        Assert.Equal(4f, other.Time);
        Assert.Equal(lite.AngularVelocity, other.AngularVelocity);
        Assert.Equal(lite.ForwardVector, other.ForwardVector);
        Assert.Equal(LiteMotion.DataBufferOptimizedSize, Copy(lite.SerializeOptimized, other.DeserializeOptimized));
        // The shorter form keeps just the turning about the vertical axis: (4, 5, 6) comes back as
        // (0, 5, 0).
        Assert.Equal(new Vector3(0f, 5f, 0f), other.AngularVelocity);

        var locked = new LockedMotion();
        locked.Set(car);
        var lockedRead = new LockedMotion();
        Assert.Equal(LockedMotion.DataBufferSize, Copy(locked.Serialize, lockedRead.Deserialize));
        // Equality goes by content, as these are two separate objects. The comparison with a fresh
        // one makes sure that Equals doesn't simply return true.
        Assert.True(lockedRead.Equals(locked) && !lockedRead.Equals(new LockedMotion()));
    }

    [Theory]
    [InlineData(0.999f, GearBoxRatio.First, 0.999f)]
    [InlineData(1f, GearBoxRatio.Second, 1f)]
    [InlineData(1.5f, GearBoxRatio.First, 1f)]
    public void InterpolatedMotionChangesGearAtItsEnd(float coefficient, GearBoxRatio gear, float position)
    {
        var a = new BaseMotion { GearBoxRatioId = GearBoxRatio.First };
        var b = new BaseMotion { GearBoxRatioId = GearBoxRatio.Second, EnginePosition = 1f };
        var between = new BaseMotion();
        // The engine position is blended and limited to 1, but a gear can't be blended. The first
        // gear is kept at 0.999, and the second is taken at exactly 1.
        between.Lerp(a, b, coefficient);
        Assert.Equal((gear, position), (between.GearBoxRatioId, between.EnginePosition));
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void MotionWithNonFiniteValuesIsInvalid(float wild)
    {
        // A motion with default values counts as valid, so the failures below come from the one
        // wild component.
        Assert.True(new BaseMotion().IsValid());
        Assert.False(new BaseMotion { Velocity = new Vector3(0f, wild, 0f) }.IsValid());
        Assert.False(new LiteMotion { Position = new Vector3(wild, 0f, 0f) }.IsValid());
    }

    [Fact]
    public void ExtrapolatedMotionIncludesTurning()
    {
        var now = new LiteMotion { Velocity = new Vector3(0f, 0f, 10f), Rotation = Quaternion.Identity };
        now.SetLocalAngularVelocity(new Vector3(5f, 1f, 0f));
        var later = new LiteMotion();
        // The last argument scales the acceleration: the velocity becomes 10 + 4 * 0.5 * 0.5 = 11,
        // and the position 11 * 0.5 = 5.5. The turn is 1 rad/s * 0.5 s = 0.5 rad, and the pitching
        // rate of 5 is dropped.
        now.ExtrapolateMotion(later, 0.5f, new Vector3(0f, 0f, 4f), Vector3.Zero, 0.5f);
        Assert.Equal(5.5f, later.Position.Z, 0.0001f);
        Assert.Equal(11f, later.Velocity.Z, 0.0001f);
        Assert.Equal(new Vector3(0f, 1f, 0f), later.AngularVelocity);
        Assert.Equal(0.5f, MathF.Atan2(later.ForwardVector.X, later.ForwardVector.Z), 0.001f);
        // Over zero time nothing may change. Even the pitching rate, which was dropped above, is
        // kept.
        now.ExtrapolateMotion(later, 0f, Vector3.Forward, Vector3.Zero, 0.5f);
        Assert.Equal(now.Position, later.Position);
        Assert.Equal(now.Velocity, later.Velocity);
        Assert.Equal(now.AngularVelocity, later.AngularVelocity);
    }

    [Fact]
    public void LinearMotionDataIsRestoredFromItsSerializedForm()
    {
        var surrogate = new Zorvik.Vehicle.SerializationTypeSurrogate();
        var data = new LinearMotionData { LongitudinalVelocity = 20f, UnloadedEngineDeceleration = -2f };
        data.MaxBrakingMeasure.Distance = 40f;
        data.LoadedEngineMeasure.LocalAcceleration = new Vector3(0f, 0f, 9f);
        // Assigned inside the reading callback, because the surrogate returns a new object instead
        // of filling an existing one.
        LinearMotionData? read = null;
        Assert.Equal(
            72,
            Copy(
                writer => surrogate.Serialize(writer, data),
                reader => read = (LinearMotionData?)surrogate.Deserialize(reader, typeof(LinearMotionData))
            )
        );
        Assert.Equal(20f, read!.LongitudinalVelocity);
        Assert.Equal(40f, read.MaxBrakingMeasure.Distance);
        Assert.Equal(9f, read.LoadedEngineMeasure.LongitudinalAcceleration);
        // This distance was never set, so its default must survive the round trip too.
        Assert.Equal(float.MaxValue, read.LoadedEngineMeasure.Distance);
        // A coefficient of 1.5 is limited to 1, so the result is the value of the second motion
        // and doesn't overshoot it.
        read.Lerp(new LinearMotionData(), data, 1.5f);
        Assert.Equal(-2f, read.UnloadedEngineDeceleration);
    }

    [Fact]
    public void PlacingVehicleAppliesOffsetAndRollAngle()
    {
        Cart cart = Cart.Make();
        // The offset is turned with the vehicle: after 90 degrees to the right, 1 m forward points
        // along x, so (1, 2, 3) becomes (2, 2, 3).
        cart.SetTransform(new Vector3(1f, 2f, 3f), Quaternion.AngleAxis(90f, Vector3.Up), new Vector3(0f, 0f, 1f));
        Assert.Equal(new Vector3(2f, 2f, 3f), cart.Position);
        cart.SetTransform(Vector3.Zero, Quaternion.AngleAxis(-90f, Vector3.Forward), Vector3.Zero);
        // Compares the size of the angle and leaves its sign open.
        Assert.Equal(MathF.PI / 2f, MathF.Abs(cart.GetRollAngle()), 0.001f);
        cart.SetRollAngle(0.25f);
        Assert.Equal(0.25f, cart.GetRollAngle(), 0.001f);

        LockedMotion locked = new();
        Assert.True(cart.TrySaveLockedMotion(ref locked));
        // Saving the same unchanged motion into the same record again reports false.
        Assert.False(cart.TrySaveLockedMotion(ref locked));
    }

    // The rigid body sets the vehicle's position in each frame. So placing the vehicle must also move the rigid body at once.
    [Fact]
    public void TeleportedVehicleStaysWhereItWasPlaced()
    {
        Cart cart = VehicleModel.MakeCart(Vector3.Zero);
        // Gives the rigid body a motion that the teleport has to cancel.
        cart.Velocity = new Vector3(30f, 0f, 0f);
        StepFrames(5);
        cart.Teleport(new LiteMotion { Position = new Vector3(100f, 0f, 50f), Rotation = HalfLeft });
        // Run before any physics step, so a rigid body left at its old place would pull the
        // vehicle back here.
        cart.DynamicsLateUpdate();
        Assert.True(cart.Position.IsEqualTo(new Vector3(100f, 0f, 50f), 0.001f), $"{cart.Position}");
        StepFrames(1);
        // The teleport's motion has no velocity, so the old 30 m/s must be gone. At 60 steps per
        // second it would carry the cart 0.5 m in one frame, well beyond the tolerance.
        Assert.True(cart.Position.IsEqualTo(new Vector3(100f, 0f, 50f), 0.1f) && cart.Velocity.X == 0f, $"{cart.Position} {cart.Velocity}");

        // The vehicle's front is placed at the position, not its centre.
        cart.SetMotion(
            Vector3.Zero,
            Quaternion.Identity,
            initializeTransform: true,
            isRestartTransform: true,
            Vector3.Zero,
            true,
            20f,
            3,
            -1
        );
        // With no rotation the front points along z, so the vehicle's own position lies 2.3 m
        // behind the requested point.
        Assert.Equal(-2.3f, cart.InitialMotion!.Position.Z, 0.001f);
        Assert.Equal(20f, cart.InitialMotion.LongitudinalVelocity, 0.001f);
    }

    /// <summary>Writes data without a header and reads it again. Returns the number of bytes used.</summary>
    private static int Copy(Action<SerializationWriter> write, Action<SerializationReader> read)
    {
        var stream = new MemoryStream();
        write(new SerializationWriter(stream, false, 0));
        byte[] bytes = stream.ToArray();
        var reader = new SerializationReader(bytes);
        read(reader);
        // Leftover bytes would mean that reading and writing disagree about the layout, even if
        // the values compared by the tests happened to match.
        Assert.Equal(0, reader.BytesRemaining);
        return bytes.Length;
    }
}
