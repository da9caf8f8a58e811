using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The motion of a car, including its axles.</summary>
public class CarMotion : BaseMotion
{
    public new const int DataBufferSize = 113;

    private AxleMotion _front;
    private AxleMotion _rear;

    public float FrontAxleLateralVelocity
    {
        get => _front.LateralVelocity;
        set => _front.LateralVelocity = value;
    }

    public float RearAxleLateralVelocity
    {
        get => _rear.LateralVelocity;
        set => _rear.LateralVelocity = value;
    }

    public float FrontAxleLongitudinalVelocity
    {
        get => _front.LongitudinalVelocity;
        set => _front.LongitudinalVelocity = value;
    }

    public float RearAxleLongitudinalVelocity
    {
        get => _rear.LongitudinalVelocity;
        set => _rear.LongitudinalVelocity = value;
    }

    public float FrontAxleDeltaAngle
    {
        get => _front.DeltaAngle;
        set => _front.DeltaAngle = value;
    }

    public float RearAxleDeltaAngle
    {
        get => _rear.DeltaAngle;
        set => _rear.DeltaAngle = value;
    }

    public float FrontAxleContactNormalOffset
    {
        get => _front.ContactNormalOffset;
        set => _front.ContactNormalOffset = value;
    }

    public float RearAxleContactNormalOffset
    {
        get => _rear.ContactNormalOffset;
        set => _rear.ContactNormalOffset = value;
    }

    public float FrontAxleSlipRatio
    {
        get => _front.SlipRatio;
        set => _front.SlipRatio = value;
    }

    public float RearAxleSlipRatio
    {
        get => _rear.SlipRatio;
        set => _rear.SlipRatio = value;
    }

    public override BaseMotion Clone()
    {
        var motion = new CarMotion();
        motion.Set(this);
        return motion;
    }

    public override void Set(BaseMotion motion)
    {
        base.Set(motion);
        var other = (CarMotion)motion;
        _front = other._front;
        _rear = other._rear;
    }

    public override void Add(BaseMotion motion)
    {
        base.Add(motion);
        var other = (CarMotion)motion;
        _front = _front.Plus(other._front);
        _rear = _rear.Plus(other._rear);
    }

    public override void Add(BaseMotion motion, float coefficient)
    {
        base.Add(motion, coefficient);
        var other = (CarMotion)motion;
        _front = AxleMotion.Lerp(_front, _front.Plus(other._front), coefficient);
        _rear = AxleMotion.Lerp(_rear, _rear.Plus(other._rear), coefficient);
    }

    public override void Lerp(BaseMotion previousMotion, BaseMotion nextMotion, float coefficient)
    {
        base.Lerp(previousMotion, nextMotion, coefficient);
        var previous = (CarMotion)previousMotion;
        var next = (CarMotion)nextMotion;
        _front = AxleMotion.Lerp(previous._front, next._front, coefficient);
        _rear = AxleMotion.Lerp(previous._rear, next._rear, coefficient);
    }

    public override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(_front.LateralVelocity);
        writer.Write(_rear.LateralVelocity);
        writer.Write(_front.LongitudinalVelocity);
        writer.Write(_rear.LongitudinalVelocity);
        writer.Write(_front.DeltaAngle);
        writer.Write(_rear.DeltaAngle);
        writer.Write(_front.ContactNormalOffset);
        writer.Write(_rear.ContactNormalOffset);
        writer.Write(_front.SlipRatio);
        writer.Write(_rear.SlipRatio);
    }

    public override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        _front.LateralVelocity = reader.ReadSingle();
        _rear.LateralVelocity = reader.ReadSingle();
        _front.LongitudinalVelocity = reader.ReadSingle();
        _rear.LongitudinalVelocity = reader.ReadSingle();
        _front.DeltaAngle = reader.ReadSingle();
        _rear.DeltaAngle = reader.ReadSingle();
        _front.ContactNormalOffset = reader.ReadSingle();
        _rear.ContactNormalOffset = reader.ReadSingle();
        _front.SlipRatio = reader.ReadSingle();
        _rear.SlipRatio = reader.ReadSingle();
    }

    private struct AxleMotion
    {
        public float LateralVelocity;
        public float LongitudinalVelocity;
        public float DeltaAngle;
        public float ContactNormalOffset;
        public float SlipRatio;

        public readonly AxleMotion Plus(in AxleMotion other) =>
            new()
            {
                LateralVelocity = LateralVelocity + other.LateralVelocity,
                LongitudinalVelocity = LongitudinalVelocity + other.LongitudinalVelocity,
                DeltaAngle = DeltaAngle + other.DeltaAngle,
                ContactNormalOffset = ContactNormalOffset + other.ContactNormalOffset,
                SlipRatio = SlipRatio + other.SlipRatio,
            };

        public static AxleMotion Lerp(in AxleMotion a, in AxleMotion b, float coefficient) =>
            new()
            {
                LateralVelocity = Maths.Lerp(a.LateralVelocity, b.LateralVelocity, coefficient),
                LongitudinalVelocity = Maths.Lerp(a.LongitudinalVelocity, b.LongitudinalVelocity, coefficient),
                DeltaAngle = Maths.Lerp(a.DeltaAngle, b.DeltaAngle, coefficient),
                ContactNormalOffset = Maths.Lerp(a.ContactNormalOffset, b.ContactNormalOffset, coefficient),
                SlipRatio = Maths.Lerp(a.SlipRatio, b.SlipRatio, coefficient),
            };
    }
}
