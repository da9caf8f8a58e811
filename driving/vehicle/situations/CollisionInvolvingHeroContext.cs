using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Active on the player's car while it touches a wall or another car, and on that other car.</summary>
public class CollisionInvolvingHeroContext(Dynamics dynamics) : CollisionInvolvingContext(dynamics)
{
    /// <summary>Rate at which the roll angle is reduced, per second.</summary>
    private const float RollRestoring = 10f;

    /// <summary>Forward speed, in m/s, above which the inertia of the player's car is increased.</summary>
    private const float MinVelocityToRaiseInertia = 10f;

    private float _opponentExtraFrictionScale;

    /// <summary>Additional lateral friction of a car that touches the player's car, as a fraction. -1 removes the friction completely.</summary>
    public float OpponentExtraFrictionScale
    {
        get => _opponentExtraFrictionScale;
        set => _opponentExtraFrictionScale = MathF.Max(-1f, value);
    }

    protected override bool IsTouching
    {
        get
        {
            BaseCollider collider = _dynamics.Collider;
            return (_dynamics.IsHero && (collider.IsCollidingOpponent || collider.IsCollidingWall))
                || collider.OpponentDynamics is { IsHero: true };
        }
    }

    protected override void SimulateActivationState(float deltaTime) => SimulateTouch();

    protected override void SimulateActivatedState(float deltaTime) => SimulateTouch();

    protected override void SimulateDeactivationState(float deltaTime) => SimulateState();

    private void SimulateTouch()
    {
        SimulateState();
        if (_dynamics.IsHero && _dynamics.Collider.IsCollidingOpponent)
            SetInertia(_dynamics.LongitudinalVelocity > MinVelocityToRaiseInertia ? RaisedInertia : 1f);
    }

    private void SimulateState()
    {
        if (_dynamics.IsHero)
            _dynamics.RollVelocity = -RollRestoring * _dynamics.GetRollAngleRelativeToGround();
        else
            SetExtraLateralFrictionScale(_opponentExtraFrictionScale);
    }

    public override void SerializeDescription(SerializationWriter writer)
    {
        base.SerializeDescription(writer);
        writer.Write(_opponentExtraFrictionScale);
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        base.DeserializeDescription(reader);
        OpponentExtraFrictionScale = reader.ReadFinite();
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start CollisionInvolvingHeroContext -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "OpponentExtraFrictionScale", _opponentExtraFrictionScale);
        fileWriter.WriteLine("------ End CollisionInvolvingHeroContext ------");
    }
}
