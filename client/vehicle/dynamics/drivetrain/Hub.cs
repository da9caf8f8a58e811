using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Everything that rolls on the ground: an axle or a wheel, with the friction of its tyre.</summary>
public abstract class Hub(Dynamics dynamics) : BaseMechanism(dynamics)
{
    public bool IsDriven => false;
    public bool IsFree => !IsDriven;
    public bool IsOnGround { get; set; }
    public bool IsOnAir { get; set; }
    public bool IsFarFromGround { get; set; }
    public bool IsJointBroken { get; set; }
    public bool IsAngularVelocityControlled { get; set; }
    public float Radius { get; set; }
    public float Width { get; set; }
    public float HalfWidth => Width * 0.5f;
    public float Mass { get; set; }
    public float LoadImpulse { get; set; }
    public float LateralVelocity { get; set; }
    public float LongitudinalVelocity { get; set; }
    public float AngularVelocity { get; set; }
    public float SlipRatio { get; set; }
    public float SlipAngle { get; set; }
    public float DeltaAngle { get; set; }
    public float DrivenCoefficient { get; set; }
    public Vector3 Position { get; set; }

    public virtual void SetAngularVelocity(float angularVelocity, bool isAngularVelocityControlled) { }
    public virtual void SetSlipRatio(float slipRatio, bool isAngularVelocityControlled) { }
    public virtual void UpdateLateralFriction() { }
    public virtual void UpdateLongitudinalFriction() { }

    public override void SerializeDescriptionRec(SerializationWriter writer) { }
    public override void DeserializeDescriptionRec(SerializationReader reader) { }
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader) { }
    public override void PostDeserializeDescriptionRec() { }
    public override void WriteDescriptionFileRec(TextWriter fileWriter) { }
    public override void Connect() { }
    public override bool IsValidRec() => IsValid;
    public override void StartRec() { }
    public override void UpdateDataRec() { }
    public override void PreSimulate(float deltaTime) { }
    public override void Simulate(float deltaTime) { }
    public override void PreReadKeyframeReplay(float deltaTime) { }
    public override void SetInputShaft(Shaft? shaft) { }
    public override void ClearVelocityRec() { }
    public override void UpdateInputVelocityRec() { }
    public override void UpdateOutputVelocityRec() { }
    public override float GetHubRadiusRec() => 0f;
    public override void PostSetMotionRec() { }
    public override void PostSetLiteMotionRec(float deltaTime) { }
}
