using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A vehicle as a solid body: what impulses, damping and weight do to its motion.</summary>
public sealed class BodyTests : EngineTest
{
    private static readonly Vector3 Wild = new(3f, -2f, 7f);

    /// <summary>Makes a cart of 1200 kg. The cart is tilted in all directions, so that its axes differ from the world's axes.</summary>
    private static Cart MakeTurned(bool isHero = false)
    {
        Cart cart = Cart.Make(isHero);
        cart.Mass = 1200f;
        cart.InertiaTensorSize = new Vector3(2f, 1f, 4.5f);
        cart.Rotation = Quaternion.Euler(10f, 50f, 20f);
        cart.IsMovingSlowly = false;
        return cart;
    }

    [Fact]
    public void AddVelocityAtAnchorGivesThatPointTheAddedVelocity()
    {
        Cart cart = MakeTurned();
        cart.AngularVelocity = new Vector3(0.3f, 1f, -0.2f);
        var anchor = new Vector3(1f, -0.5f, 2f);
        Vector3 before = cart.GetVelocityAtAnchor(anchor);
        cart.AddVelocityAtAnchor(Wild, anchor, out Vector3 impulse, out Vector3 angularImpulse);
        Vector3 change = cart.GetVelocityAtAnchor(anchor) - before;
        Assert.Equal(Wild.Length, Vector3.Dot(change, Wild.Normalized), 0.001f);
        Assert.True(angularImpulse.IsEqualTo(Vector3.Cross(anchor, impulse), 0.1f));
        cart.AddVelocityAtAnchor(Vector3.Zero, anchor, out impulse, out angularImpulse);
        Assert.Equal((0f, 0f), (impulse.Length, angularImpulse.Length));
    }

    // The first two numbers are the shares of pitch and roll that are removed from an impulse. -1 stands for the vehicle's own share.
    [Theory]
    [InlineData(0f, 0f, 1f, 1f)]
    [InlineData(1f, 0f, 0f, 1f)]
    [InlineData(0f, 1f, 1f, 0f)]
    [InlineData(-0.5f, 0f, 1.5f, 1f)]
    [InlineData(-1f, -1f, 0.75f, 0.5f)]
    public void AntiPitchAndAntiRollReduceAngularImpulses(float antiPitch, float antiRoll, float pitchLeft, float rollLeft)
    {
        Cart cart = MakeTurned();
        cart.AntiPitchCoefficient = 0.25f;
        cart.AntiRollCoefficient = 0.5f;
        cart.AddAngularImpulse(cart.GetVector(new Vector3(1000f, 2000f, 3000f)), antiPitch, antiRoll);
        Vector3 turning = Vector3.Scale(cart.GetLocalAngularVelocity(), cart.InertiaTensor);
        Assert.True(turning.IsEqualTo(new Vector3(1000f * pitchLeft, 2000f, 3000f * rollLeft), 0.5f), $"{turning}");
    }

    [Fact]
    public void DampingNeverReversesMotion()
    {
        Cart cart = MakeTurned();
        cart.Velocity = Wild;
        cart.ApplyDampingImpulse(600f, 1f, 1f);
        Assert.True(cart.Velocity.IsEqualTo(Wild * 0.5f, 1e-4f));
        cart.ApplyDampingImpulse(1300f, 1f, 1f);
        Assert.Equal(0f, cart.Velocity.Length);

        var spin = new Vector3(1f, 2f, 3f);
        cart.SetLocalAngularVelocity(spin);
        cart.ApplyAngularDampingImpulse(1e6f, 1f, Vector3.Up, 1f);
        Assert.True(cart.GetLocalAngularVelocity().IsEqualTo(new Vector3(0f, 2f, 0f), 1e-5f));
        cart.SetLocalAngularVelocity(spin);
        cart.ApplyAngularDampingImpulse(1e6f, Vector3.Right, 1f, 1f);
        Assert.True(cart.GetLocalAngularVelocity().IsEqualTo(new Vector3(0f, 2f, 3f), 1e-5f));
        cart.ApplyAngularDampingImpulse(1e6f, 1f, 1f);
        Assert.Equal(0f, cart.AngularVelocity.Length);
    }

    [Fact]
    public void AnisotropicDampingAffectsOnlyItsDirection()
    {
        Cart cart = MakeTurned();
        Vector3 moving = cart.RightVector * 4f + cart.UpVector * -3f + cart.ForwardVector * 20f;

        Assert.Equal(new Vector3(4f, 0f, 20f), Damped(1e6f, applied: cart.UpVector, unapplied: Vector3.Zero, unappliedDirection: 0f));
        Assert.Equal(new Vector3(0f, -3f, 0f), Damped(1e6f, applied: Vector3.Zero, unapplied: cart.UpVector, unappliedDirection: -1f));
        // Direction 1 exempts only upward motion from damping. This vehicle moves down, so all of its motion is damped.
        Assert.Equal(Vector3.Zero, Damped(1e6f, applied: Vector3.Zero, unapplied: cart.UpVector, unappliedDirection: 1f));
        Assert.Equal(new Vector3(4f, -3f, 20f), Damped(0f, applied: cart.UpVector, unapplied: Vector3.Zero, unappliedDirection: 0f));
        cart.IsMovingSlowly = true;
        Assert.False(cart.TryApplyAnisotropicDampingImpulse(1e6f, 1f, cart.UpVector, 0f, Vector3.Zero, 0f, 1f));

        Vector3 Damped(float damping, Vector3 applied, Vector3 unapplied, float unappliedDirection)
        {
            cart.Velocity = moving;
            Assert.True(cart.TryApplyAnisotropicDampingImpulse(damping, 1f, applied, 0f, unapplied, unappliedDirection, 1f));
            Vector3 left = cart.GetLocalVelocity();
            return new Vector3(MathF.Round(left.X, 3), MathF.Round(left.Y, 3), MathF.Round(left.Z, 3)) + Vector3.Zero;
        }
    }

    [Fact]
    public void MaxVelocityLimitsAVehicleUnlessItMovesSlowly()
    {
        Cart cart = MakeTurned();
        cart.MaxVelocityInKmph = 90f;
        cart.SetLocalVelocity(new Vector3(3f, 1f, 30f));
        Assert.True(cart.TryApplyExtraDampingCoefficientToOneTon(0.1f));
        Assert.True(cart.GetLocalVelocity().IsEqualTo(new Vector3(3f, 1f, 25f), 1e-4f));
        cart.ExtraDampingCoefficient = 1000f;
        cart.TryApplyExtraDampingCoefficientToOneTon(0.1f);
        Assert.Equal(22.5f, cart.LongitudinalVelocity, 0.001f);
        cart.IsMovingSlowly = true;
        cart.MaxVelocityInKmph = 0f;
        Assert.False(cart.TryApplyExtraDampingCoefficientToOneTon(0.1f));
        Assert.Equal(22.5f, cart.LongitudinalVelocity, 0.001f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OpponentMassCoefficientAppliesOnlyToRivals(bool isHero)
    {
        Cart cart = MakeTurned(isHero);
        Vector3 inertia = cart.InertiaTensor;
        Assert.True(inertia.IsEqualTo(new Vector3(2125f, 2425f, 500f), 0.5f), $"{inertia}");
        Assert.True(cart.InertiaTensorSize.IsEqualTo(new Vector3(2f, 1f, 4.5f), 0.001f));
        cart.OpponentMassCoefficient = 3f;
        cart.RigidBodyInertiaTensorCoefficients = new Vector3(100f, 100f, -1f);
        Assert.Equal(isHero ? 1200f : 3600f, cart.RigidBodyMass);
        Assert.Equal(inertia.X * (isHero ? 100f : 3f), cart.RigidBodyInertiaTensor.X, 1f);
        cart.RigidBodyInertiaTensorCoefficients = new Vector3(100.005f, 99.995f, 0f);
        Assert.Equal(100f, cart.RigidBodyInertiaTensorCoefficients.X);

        cart.Rigidbody!.CenterOfMass = new Vector3(0f, 0.3f, 0f);
        cart.LocalCenterOfMass = new Vector3(0f, -0.5f, 1f);
        Assert.Equal(new Vector3(0f, 0.3f, 1f), cart.Rigidbody.CenterOfMass);
    }

    [Fact]
    public void VehicleWithoutMassKeepsFiniteMotion()
    {
        Cart cart = Cart.Make();
        cart.HasWeight = true;
        cart.Mass = 0f;
        Assert.Equal(Constants.Epsilon, cart.Mass);
        StepFrames(3);
        Assert.True(
            cart.Velocity.IsFinite() && cart.AngularVelocity.IsFinite() && cart.Position.IsFinite(),
            $"{cart.Velocity} {cart.AngularVelocity}"
        );
    }

    [Fact]
    public void ExtraGravityAddsWeightAndLockedVehicleStaysInPlace()
    {
        Cart cart = Cart.Make();
        cart.HasWeight = true;
        cart.Mass = 500f;
        StepFrames(60);
        Assert.Equal(-9.81f, cart.Velocity.Y, 0.05f);
        cart.ExtraGravityCoefficient = 1f;
        Assert.Equal(-19.62f * 500f / 60f, cart.WeightImpulse.Y, 0.01f);
        cart.TryLockMotion(true);
        cart.InitialLongitudinalVelocity = 12f;
        Assert.Equal((12f, 0f), (cart.LongitudinalVelocity, cart.Velocity.Length));
        float driven = cart.Distance;
        StepFrames(60);
        Assert.Equal(driven, cart.Distance);
    }
}
