/*
 * Adjusts tyre friction and raises inertia while two opponent cars touch. The base class decides
 * on activation through IsTouching and restores the inertia when deactivation begins. The
 * simulation methods here reapply the friction change in each phase.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Active while two cars touch each other and neither is the player's.</summary>
public class CollisionInvolvingOpponentsContext(Dynamics dynamics) : CollisionInvolvingContext(dynamics)
{
    /// <summary>
    /// Goes to both axles through SetExtraLateralFrictionScale. 0 leaves the friction unchanged.
    /// </summary>
    private float _extraFrictionScale;

    /// <summary>Additional lateral friction as a fraction. -1 removes the friction completely.</summary>
    internal float ExtraFrictionScale
    {
        set => _extraFrictionScale = value;
    }

    /// <summary>
    /// Both cars must be opponents, so a contact with the player's car or a wall doesn't count.
    /// </summary>
    protected override bool IsTouching => _dynamics.IsOpponent && _dynamics.Collider.OpponentDynamics is { IsOpponent: true };

    protected override void SimulateActivationState(float deltaTime) => SimulateTouch();

    protected override void SimulateActivatedState(float deltaTime) => SimulateTouch();

    /// <summary>
    /// Inertia is left alone here, as TrySetState has already set it back to 1 on entering this
    /// phase.
    /// </summary>
    protected override void SimulateDeactivationState(float deltaTime) => SetExtraLateralFrictionScale(_extraFrictionScale);

    private void SimulateTouch()
    {
        // Has to be repeated in each step, because the axles' extra scale holds for one step.
        SetExtraLateralFrictionScale(_extraFrictionScale);
        SetInertia(RaisedInertia);
    }

    public override void SerializeDescription(SerializationWriter writer)
    {
        base.SerializeDescription(writer);
        writer.Write(_extraFrictionScale);
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        base.DeserializeDescription(reader);
        // Must be read in the order in which SerializeDescription writes: base data first, then
        // this value.
        _extraFrictionScale = reader.ReadFinite();
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start CollisionInvolvingOpponentsContext -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "ExtraFrictionScale", _extraFrictionScale);
        fileWriter.WriteLine("------ End CollisionInvolvingOpponentsContext ------");
    }
}
