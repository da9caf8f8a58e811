using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>The end of a drivetrain: a disc that the engine turns, and that the ground or a brake may hold.</summary>
internal sealed class Roller : Hub
{
    public const float DiscRadius = 0.5f;

    public readonly ShaftAnchor Anchor;

    /// <summary>In radians per second.</summary>
    public float Turning;

    /// <summary>Its velocity goes up to the engine, whatever the engine does.</summary>
    public bool IsHeld;

    public Roller(Dynamics dynamics, float inertia) : base(dynamics)
    {
        Anchor = new ShaftAnchor(this) { Inertia = inertia, Ratio = 1f };
        IsValid = true;
    }

    public override void SetInputShaft(Shaft? shaft) => Anchor.Shaft = shaft;
    public override bool IsValidRec() => true;
    public override float GetHubRadiusRec() => DiscRadius;
    public override void StartRec() => Turning = 0f;
    public override void ClearVelocityRec() => Turning = 0f;
    public override void UpdateDataRec() => Anchor.Shaft!.InputShaftAnchor.HasSettingsUpdated = false;
    public override void UpdateInputVelocityRec() => Anchor.SetVelocity(Turning, IsHeld);
    public override void UpdateOutputVelocityRec() => Turning = Anchor.Shaft!.Velocity;
    public override void PostSetMotionRec() => UpdateInputVelocityRec();
    public override void PostSetLiteMotionRec(float deltaTime) => UpdateInputVelocityRec();

    public override void Simulate(float deltaTime)
    {
        Shaft shaft = Anchor.Shaft!;
        Turning += shaft.Ratio * Dynamics.Engine.GetTorque() * deltaTime * shaft.InvInertia;
    }

    public override void UpdateRec(float deltaTime)
    {
    }

    public override void PostDeserializeDescriptionRec()
    {
    }

    public override void PostDeserializeVariablesRec()
    {
    }

    public override void SerializeDescriptionRec(SerializationWriter writer) => writer.Write(Turning);
    public override void DeserializeDescriptionRec(SerializationReader reader) => reader.ReadSingle();
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader) => reader.ReadSingle();
    public override void SerializeVariablesRec(SerializationWriter writer) => writer.Write(Turning);
    public override void DeserializeVariablesRec(SerializationReader reader) => Turning = reader.ReadSingle();
    public override void WriteDescriptionFileRec(TextWriter fileWriter) => fileWriter.WriteLine("Roller");
}
