/*
 * Moves the chassis between the running car and four stored forms: a binary description, a text
 * listing of it, binary run-time variables and a CarMotion. The binary readers take values in
 * exactly the order the writers put them, since no names are passed along, so each pair of methods
 * must change together. Loading only puts values in place; the matching Post method then finishes
 * the work, such as deriving the centre of mass or turning the front wheels. An axle's own records
 * are handled here only while that axle is free.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// The chassis in descriptions, motions and replays. Axles and wheels are written with the drivetrain,
/// but in replays free ones from here.
/// </summary>
public sealed partial class FourWheelElement
{
    /// <summary>Only carried along with the description.</summary>
    private float[]? _frontWheelSteeringAngleOffsetArray = new float[2];

    /// <summary>
    /// Keep this in step with DeserializeDescription, line by line: a value added, dropped or moved
    /// on one side alone shifts whatever is read after it.
    /// </summary>
    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(WheelBase);
        writer.Write(LoadDistribution);
        writer.Write(CenterOfMassLocalOffsetY);
        // These are the angles last stored by UpdateSteeringAngles, so the description holds the
        // steering of the moment it is written.
        writer.Write(_frontWheelSteeringAngleArray);
        writer.Write(_frontWheelSteeringAngleOffsetArray);
        writer.WriteObject(StartAeroDampingInKgCurve);
        writer.WriteObject(EndAeroDampingInKgCurve);
        writer.Write(StartAeroDampingScale);
        writer.Write(EndAeroDampingScale);
        writer.WriteObject(AeroLateralDampingInKgCurve);
        writer.Write(StartAeroLateralDampingScale);
        writer.Write(EndAeroLateralDampingScale);
        writer.WriteObject(AeroLoadInKgCurve);
        writer.Write(StartAeroLoadScale);
        writer.Write(EndAeroLoadScale);
        writer.Write(AeroLoadBalance);
        writer.WriteObject(AeroGroundLoadInKgCurve);
        writer.Write(StartAeroGroundLoadScale);
        writer.Write(EndAeroGroundLoadScale);
        writer.WriteObject(DraftingEffectFrontCoefficientCurve);
        writer.WriteObject(DraftingEffectLateralCoefficientCurve);
        // The two factors belong together: GetResistantTorqueCoefficientFromCurve multiplies them,
        // so 0.5 for the slip ratio and 0.8 for the slip angle give 0.4.
        writer.WriteObject(ResistantTorqueCoefficientAgainstAbsSlipRatioCurve);
        writer.WriteObject(ResistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve);
    }

    /// <summary>
    /// Follow this with PostDeserializeDescription, which works out the spring forces, centre of
    /// mass, steering angles and suspension sums from what is read here. If the model is
    /// initialized later, Initialize replaces the wheel base with the measured one.
    /// </summary>
    public void DeserializeDescription(SerializationReader reader)
    {
        WheelBase = reader.ReadFinite();
        // The share on the front axle. With 0.4 and a weight of 10000, the front springs carry
        // 4000 and the rear ones 6000; with a wheel base of 2.5, the centre of mass then lies 2.5
        // * 0.6 = 1.5 behind the front axle.
        LoadDistribution = reader.ReadFinite();
        CenterOfMassLocalOffsetY = reader.ReadFinite();
        // Two elements are the least that will do, because the left angle is read and written at
        // index 0 and the right one at index 1. The values last until the next
        // UpdateSteeringAngles, which overwrites both.
        _frontWheelSteeringAngleArray = reader.ReadFiniteArray(minLength: 2);
        // May be null or of another length; it is not indexed here, only written out again.
        _frontWheelSteeringAngleOffsetArray = reader.ReadSingleArray();
        StartAeroDampingInKgCurve = reader.ReadCurve();
        EndAeroDampingInKgCurve = reader.ReadCurve();
        StartAeroDampingScale = reader.ReadFinite();
        EndAeroDampingScale = reader.ReadFinite();
        AeroLateralDampingInKgCurve = reader.ReadCurve();
        StartAeroLateralDampingScale = reader.ReadFinite();
        EndAeroLateralDampingScale = reader.ReadFinite();
        AeroLoadInKgCurve = reader.ReadCurve();
        StartAeroLoadScale = reader.ReadFinite();
        EndAeroLoadScale = reader.ReadFinite();
        AeroLoadBalance = reader.ReadFinite();
        AeroGroundLoadInKgCurve = reader.ReadCurve();
        StartAeroGroundLoadScale = reader.ReadFinite();
        EndAeroGroundLoadScale = reader.ReadFinite();
        DraftingEffectFrontCoefficientCurve = reader.ReadCurve();
        DraftingEffectLateralCoefficientCurve = reader.ReadCurve();
        ResistantTorqueCoefficientAgainstAbsSlipRatioCurve = reader.ReadCurve();
        ResistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve = reader.ReadCurve();
    }

    /// <summary>The layout never changed.</summary>
    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    /// <summary>
    /// A listing for people, with a name before each value. It shows the two steering angles one by
    /// one and leaves out the offset array, which only the binary form keeps.
    /// </summary>
    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start FourWheelElement -----");
        Utils.Write(fileWriter, "WheelBase", WheelBase);
        Utils.Write(fileWriter, "LoadDistribution", LoadDistribution);
        Utils.Write(fileWriter, "CenterOfMassLocalOffsetY", CenterOfMassLocalOffsetY);
        Utils.Write(fileWriter, "FrontLeftWheelSteeringAngle", FrontLeftWheelSteeringAngle);
        Utils.Write(fileWriter, "FrontRightWheelSteeringAngle", FrontRightWheelSteeringAngle);
        Utils.Write(fileWriter, "StartAeroDampingInKgCurve", StartAeroDampingInKgCurve);
        Utils.Write(fileWriter, "EndAeroDampingInKgCurve", EndAeroDampingInKgCurve);
        Utils.Write(fileWriter, "StartAeroDampingScale", StartAeroDampingScale);
        Utils.Write(fileWriter, "EndAeroDampingScale", EndAeroDampingScale);
        Utils.Write(fileWriter, "AeroLateralDampingInKgCurve", AeroLateralDampingInKgCurve);
        Utils.Write(fileWriter, "StartAeroLateralDampingScale", StartAeroLateralDampingScale);
        Utils.Write(fileWriter, "EndAeroLateralDampingScale", EndAeroLateralDampingScale);
        Utils.Write(fileWriter, "AeroLoadInKgCurve", AeroLoadInKgCurve);
        Utils.Write(fileWriter, "StartAeroLoadScale", StartAeroLoadScale);
        Utils.Write(fileWriter, "EndAeroLoadScale", EndAeroLoadScale);
        Utils.Write(fileWriter, "AeroLoadBalance", AeroLoadBalance);
        Utils.Write(fileWriter, "AeroGroundLoadInKgCurve", AeroGroundLoadInKgCurve);
        Utils.Write(fileWriter, "StartAeroGroundLoadScale", StartAeroGroundLoadScale);
        Utils.Write(fileWriter, "EndAeroGroundLoadScale", EndAeroGroundLoadScale);
        Utils.Write(fileWriter, "DraftingEffectFrontCoefficientCurve", DraftingEffectFrontCoefficientCurve);
        Utils.Write(fileWriter, "DraftingEffectLateralCoefficientCurve", DraftingEffectLateralCoefficientCurve);
        Utils.Write(fileWriter, "ResistantTorqueCoefficientAgainstAbsSlipRatioCurve", ResistantTorqueCoefficientAgainstAbsSlipRatioCurve);
        Utils.Write(fileWriter, "ResistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve",
            ResistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve);
        fileWriter.WriteLine("------ End FourWheelElement ------");
    }

    /// <summary>
    /// Free axles add their data without any mark that says so. The reader must therefore find the
    /// same axles free as the writer did: if the front one was free only when writing, its data
    /// would be taken for the rear axle's or for whatever comes next.
    /// </summary>
    public void SerializeVariables(SerializationWriter writer)
    {
        writer.Write(_aeroDampingInKg);
        writer.Write(_aeroLateralDampingInKg);
        writer.Write(_aeroLoadInKg);
        writer.Write(_aeroGroundLoadInKg);
        if (FrontAxle.IsFree) FrontAxle.SerializeVariablesRec(writer);
        if (RearAxle.IsFree) RearAxle.SerializeVariablesRec(writer);
    }

    /// <summary>
    /// The order is that of SerializeVariables: four air values, then the front axle, then the rear
    /// one. The values are written from the fields but come back through the properties.
    /// </summary>
    public void DeserializeVariables(SerializationReader reader)
    {
        AeroDampingInKg = reader.ReadSingle();
        AeroLateralDampingInKg = reader.ReadSingle();
        AeroLoadInKg = reader.ReadSingle();
        AeroGroundLoadInKg = reader.ReadSingle();
        if (FrontAxle.IsFree) FrontAxle.DeserializeVariablesRec(reader);
        if (RearAxle.IsFree) RearAxle.DeserializeVariablesRec(reader);
    }

    /// <summary>
    /// Runs after DeserializeVariables and visits the same free axles, so IsFree must not change
    /// between the two calls.
    /// </summary>
    public void PostDeserializeVariables()
    {
        if (FrontAxle.IsFree) FrontAxle.PostDeserializeVariablesRec();
        if (RearAxle.IsFree) RearAxle.PostDeserializeVariablesRec();
    }

    /// <summary>
    /// Both axles are told, free or not, unlike in the methods around it.
    /// </summary>
    public void PreReadKeyframeReplay(float deltaTime)
    {
        FrontAxle.PreReadKeyframeReplay(deltaTime);
        RearAxle.PreReadKeyframeReplay(deltaTime);
    }

    /// <summary>
    /// Stores the five values per axle that SetMotion takes back. Steering isn't among them, as
    /// PostSetMotion gets it from the steering control. Go on with the returned motion.
    /// </summary>
    public CarMotion SaveMotion(CarMotion motion)
    {
        motion.FrontAxleLateralVelocity = FrontAxle.LateralVelocity;
        motion.FrontAxleLongitudinalVelocity = FrontAxle.LongitudinalVelocity;
        motion.FrontAxleDeltaAngle = FrontAxle.DeltaAngle;
        motion.FrontAxleContactNormalOffset = FrontAxle.ContactNormalOffset;
        motion.FrontAxleSlipRatio = FrontAxle.SlipRatio;
        motion.RearAxleLateralVelocity = RearAxle.LateralVelocity;
        motion.RearAxleLongitudinalVelocity = RearAxle.LongitudinalVelocity;
        motion.RearAxleDeltaAngle = RearAxle.DeltaAngle;
        motion.RearAxleContactNormalOffset = RearAxle.ContactNormalOffset;
        motion.RearAxleSlipRatio = RearAxle.SlipRatio;
        return motion;
    }

    /// <summary>
    /// The five numbers have the same type, so the compiler won't notice two that are swapped; keep
    /// them in the order of the private overload's parameters.
    /// </summary>
    public void SetMotion(CarMotion motion)
    {
        SetMotion(FrontAxle, motion.FrontAxleLateralVelocity, motion.FrontAxleLongitudinalVelocity, motion.FrontAxleDeltaAngle,
            motion.FrontAxleContactNormalOffset, motion.FrontAxleSlipRatio);
        SetMotion(RearAxle, motion.RearAxleLateralVelocity, motion.RearAxleLongitudinalVelocity, motion.RearAxleDeltaAngle,
            motion.RearAxleContactNormalOffset, motion.RearAxleSlipRatio);
    }

    /// <summary>
    /// Call this once the steering control holds its restored angles, because UpdateSteeringAngles
    /// reads both the real and the visual one from it. The front wheels are turned whether or not
    /// their axle is free.
    /// </summary>
    public void PostSetMotion()
    {
        if (FrontAxle.IsFree) FrontAxle.PostSetMotionRec();
        if (RearAxle.IsFree) RearAxle.PostSetMotionRec();
        UpdateSteeringAngles();
    }

    /// <summary>
    /// The same as PostSetMotion, except that the free axles also get the time that has passed.
    /// </summary>
    public void PostSetLiteMotion(float deltaTime)
    {
        if (FrontAxle.IsFree) FrontAxle.PostSetLiteMotionRec(deltaTime);
        if (RearAxle.IsFree) RearAxle.PostSetLiteMotionRec(deltaTime);
        UpdateSteeringAngles();
    }

    private static void SetMotion(Axle axle, float lateralVelocity, float longitudinalVelocity, float deltaAngle, float contactNormalOffset,
        float slipRatio)
    {
        axle.LateralVelocity = lateralVelocity;
        axle.LongitudinalVelocity = longitudinalVelocity;
        axle.DeltaAngle = deltaAngle;
        axle.ContactNormalOffset = contactNormalOffset;
        // A motion carries none of these three, so they are cleared; otherwise the values from
        // before the motion was set would linger beside the restored velocities.
        axle.LateralSlippingCoefficient = axle.LongitudinalSlippingCoefficient = axle.BrakingAcceleration = 0f;
        // Comes last so that the velocities it may need are already the restored ones.
        axle.SetSlipRatio(slipRatio, isAngularVelocityControlled: true);
    }
}
