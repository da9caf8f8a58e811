/*
 * Moves the state of the chassis in and out of binary streams, a text file and CarMotion
 * snapshots. The binary records are purely positional, so each reading method has to mirror its
 * writing method value by value. Variables are restored in two phases, first DeserializeVariables
 * and then PostDeserializeVariables. A motion is applied with SetMotion, followed by PostSetMotion
 * or PostSetLiteMotion, which also refresh the steering angles. The recursive calls are limited to
 * axles whose IsFree is true, whereas motion values and the replay preparation go to both axles.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Saves and restores the chassis's description, motion and replay data. The variables of driven axles are stored with the drivetrain.
/// </summary>
public sealed partial class FourWheelElement
{
    /// <summary>Not used. Only kept for the description.</summary>
    private float[]? _frontWheelSteeringAngleOffsetArray = new float[2];

    /// <summary>
    /// Writes the values without names or a version number, so the order here is the format. An
    /// insertion, removal or swap has to be repeated at the same place in DeserializeDescription,
    /// and it makes existing data unreadable, because DeserializeOutdatedDescription uses the same
    /// reader.
    /// </summary>
    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(_wheelBase);
        writer.Write(_loadDistribution);
        writer.Write(_centerOfMassLocalOffsetY);
        writer.Write(_frontWheelSteeringAngleArray);
        // Has to stay in the record although the chassis doesn't use it. Without it, the reader
        // would take the following curve data for this array, and everything after it would be
        // shifted.
        writer.Write(_frontWheelSteeringAngleOffsetArray);
        writer.WriteObject(_startAeroDampingInKgCurve);
        writer.WriteObject(_endAeroDampingInKgCurve);
        writer.Write(_startAeroDampingScale);
        writer.Write(_endAeroDampingScale);
        writer.WriteObject(_aeroLateralDampingInKgCurve);
        writer.Write(_startAeroLateralDampingScale);
        writer.Write(_endAeroLateralDampingScale);
        writer.WriteObject(_aeroLoadInKgCurve);
        writer.Write(_startAeroLoadScale);
        writer.Write(_endAeroLoadScale);
        writer.Write(_aeroLoadBalance);
        writer.WriteObject(_aeroGroundLoadInKgCurve);
        writer.Write(_startAeroGroundLoadScale);
        writer.Write(_endAeroGroundLoadScale);
        writer.WriteObject(_draftingEffectFrontCoefficientCurve);
        writer.WriteObject(_draftingEffectLateralCoefficientCurve);
        writer.WriteObject(_resistantTorqueCoefficientAgainstAbsSlipRatioCurve);
        writer.WriteObject(_resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve);
    }

    /// <summary>
    /// Reads the values in exactly the order of SerializeDescription. Fields are assigned one by
    /// one, so if a read throws halfway, the chassis keeps a mix of new and old values.
    /// </summary>
    public void DeserializeDescription(SerializationReader reader)
    {
        _wheelBase = reader.ReadFinite();
        _loadDistribution = reader.ReadFinite();
        _centerOfMassLocalOffsetY = reader.ReadFinite();
        // At least two angles are requested, because the front axle has a left and a right wheel.
        _frontWheelSteeringAngleArray = reader.ReadFiniteArray(minLength: 2);
        // Read without a minimum length, unlike the steering angles above, because nothing depends
        // on the content. The call is still needed to move the reader on to the first curve.
        _frontWheelSteeringAngleOffsetArray = reader.ReadSingleArray();
        _startAeroDampingInKgCurve = reader.ReadCurve();
        _endAeroDampingInKgCurve = reader.ReadCurve();
        _startAeroDampingScale = reader.ReadFinite();
        _endAeroDampingScale = reader.ReadFinite();
        _aeroLateralDampingInKgCurve = reader.ReadCurve();
        _startAeroLateralDampingScale = reader.ReadFinite();
        _endAeroLateralDampingScale = reader.ReadFinite();
        _aeroLoadInKgCurve = reader.ReadCurve();
        _startAeroLoadScale = reader.ReadFinite();
        _endAeroLoadScale = reader.ReadFinite();
        _aeroLoadBalance = reader.ReadFinite();
        _aeroGroundLoadInKgCurve = reader.ReadCurve();
        _startAeroGroundLoadScale = reader.ReadFinite();
        _endAeroGroundLoadScale = reader.ReadFinite();
        _draftingEffectFrontCoefficientCurve = reader.ReadCurve();
        _draftingEffectLateralCoefficientCurve = reader.ReadCurve();
        _resistantTorqueCoefficientAgainstAbsSlipRatioCurve = reader.ReadCurve();
        _resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve = reader.ReadCurve();
    }

    /// <summary>Reads an outdated description like a current one, because the format has never changed.</summary>
    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    /// <summary>
    /// Writes the description as named values between a start and an end line. Unlike in the binary
    /// record, the names identify the values, so the order here doesn't have to match
    /// DeserializeDescription.
    /// </summary>
    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start FourWheelElement -----");
        Utils.Write(fileWriter, "WheelBase", _wheelBase);
        Utils.Write(fileWriter, "LoadDistribution", _loadDistribution);
        Utils.Write(fileWriter, "CenterOfMassLocalOffsetY", _centerOfMassLocalOffsetY);
        // The two angles are written by wheel through their properties instead of as an array. The
        // unused offset array is left out.
        Utils.Write(fileWriter, "FrontLeftWheelSteeringAngle", FrontLeftWheelSteeringAngle);
        Utils.Write(fileWriter, "FrontRightWheelSteeringAngle", FrontRightWheelSteeringAngle);
        Utils.Write(fileWriter, "StartAeroDampingInKgCurve", _startAeroDampingInKgCurve);
        Utils.Write(fileWriter, "EndAeroDampingInKgCurve", _endAeroDampingInKgCurve);
        Utils.Write(fileWriter, "StartAeroDampingScale", _startAeroDampingScale);
        Utils.Write(fileWriter, "EndAeroDampingScale", _endAeroDampingScale);
        Utils.Write(fileWriter, "AeroLateralDampingInKgCurve", _aeroLateralDampingInKgCurve);
        Utils.Write(fileWriter, "StartAeroLateralDampingScale", _startAeroLateralDampingScale);
        Utils.Write(fileWriter, "EndAeroLateralDampingScale", _endAeroLateralDampingScale);
        Utils.Write(fileWriter, "AeroLoadInKgCurve", _aeroLoadInKgCurve);
        Utils.Write(fileWriter, "StartAeroLoadScale", _startAeroLoadScale);
        Utils.Write(fileWriter, "EndAeroLoadScale", _endAeroLoadScale);
        Utils.Write(fileWriter, "AeroLoadBalance", _aeroLoadBalance);
        Utils.Write(fileWriter, "AeroGroundLoadInKgCurve", _aeroGroundLoadInKgCurve);
        Utils.Write(fileWriter, "StartAeroGroundLoadScale", _startAeroGroundLoadScale);
        Utils.Write(fileWriter, "EndAeroGroundLoadScale", _endAeroGroundLoadScale);
        Utils.Write(fileWriter, "DraftingEffectFrontCoefficientCurve", _draftingEffectFrontCoefficientCurve);
        Utils.Write(fileWriter, "DraftingEffectLateralCoefficientCurve", _draftingEffectLateralCoefficientCurve);
        Utils.Write(fileWriter, "ResistantTorqueCoefficientAgainstAbsSlipRatioCurve", _resistantTorqueCoefficientAgainstAbsSlipRatioCurve);
        Utils.Write(
            fileWriter,
            "ResistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve",
            _resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve
        );
        fileWriter.WriteLine("------ End FourWheelElement ------");
    }

    /// <summary>
    /// Writes four aerodynamic values and then the free axles, front before rear. The length of the
    /// record therefore depends on which axles are free: with a driven rear axle, only the front
    /// axle follows the four values.
    /// </summary>
    public void SerializeVariables(SerializationWriter writer)
    {
        writer.Write(_aeroDampingInKg);
        writer.Write(_aeroLateralDampingInKg);
        writer.Write(_aeroLoadInKg);
        writer.Write(_aeroGroundLoadInKg);
        // No marker is written to tell whether an axle follows. The reader decides by its own
        // IsFree, so it must have the same free axles as the writer.
        if (FrontAxle.IsFree)
            FrontAxle.SerializeVariablesRec(writer);
        if (RearAxle.IsFree)
            RearAxle.SerializeVariablesRec(writer);
    }

    /// <summary>
    /// Mirrors SerializeVariables. IsFree must already have its final value when this runs, because
    /// it decides how much is read. If it differs from the time of saving, the reader ends up at
    /// the wrong position for all data that follows.
    /// </summary>
    public void DeserializeVariables(SerializationReader reader)
    {
        // Restored through the properties, while SerializeVariables reads the fields directly.
        AeroDampingInKg = reader.ReadSingle();
        AeroLateralDampingInKg = reader.ReadSingle();
        AeroLoadInKg = reader.ReadSingle();
        AeroGroundLoadInKg = reader.ReadSingle();
        if (FrontAxle.IsFree)
            FrontAxle.DeserializeVariablesRec(reader);
        if (RearAxle.IsFree)
            RearAxle.DeserializeVariablesRec(reader);
    }

    /// <summary>
    /// Second phase of the restore, to be called after DeserializeVariables. It skips axles that
    /// aren't free, just as the first phase does.
    /// </summary>
    public void PostDeserializeVariables()
    {
        if (FrontAxle.IsFree)
            FrontAxle.PostDeserializeVariablesRec();
        if (RearAxle.IsFree)
            RearAxle.PostDeserializeVariablesRec();
    }

    /// <summary>
    /// Goes to both axles, whether free or driven, unlike the methods for the variables.
    /// </summary>
    public void PreReadKeyframeReplay(float deltaTime)
    {
        FrontAxle.PreReadKeyframeReplay(deltaTime);
        RearAxle.PreReadKeyframeReplay(deltaTime);
    }

    /// <summary>
    /// Copies five values per axle into the motion and leaves its other members as they are.
    /// Callers should use the returned motion, which is correct whether CarMotion is copied on
    /// passing or not. A value added here also has to be passed on in SetMotion, or it is lost on
    /// restoring.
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
    /// Counterpart of SaveMotion. It sets both axles, including a driven one, but only their own
    /// values. PostSetMotion or PostSetLiteMotion has to follow for the free axles and the steering
    /// angles.
    /// </summary>
    public void SetMotion(CarMotion motion)
    {
        SetMotion(
            FrontAxle,
            motion.FrontAxleLateralVelocity,
            motion.FrontAxleLongitudinalVelocity,
            motion.FrontAxleDeltaAngle,
            motion.FrontAxleContactNormalOffset,
            motion.FrontAxleSlipRatio
        );
        SetMotion(
            RearAxle,
            motion.RearAxleLateralVelocity,
            motion.RearAxleLongitudinalVelocity,
            motion.RearAxleDeltaAngle,
            motion.RearAxleContactNormalOffset,
            motion.RearAxleSlipRatio
        );
    }

    /// <summary>
    /// Completes SetMotion. A driven axle is skipped here, because the drivetrain takes care of it.
    /// </summary>
    public void PostSetMotion()
    {
        if (FrontAxle.IsFree)
            FrontAxle.PostSetMotionRec();
        if (RearAxle.IsFree)
            RearAxle.PostSetMotionRec();
        // Runs after the axles have been completed, and regardless of whether any of them is free.
        UpdateSteeringAngles();
    }

    /// <summary>
    /// Variant of PostSetMotion that also hands the elapsed time to the free axles. The steering
    /// angles are updated in the same way.
    /// </summary>
    public void PostSetLiteMotion(float deltaTime)
    {
        if (FrontAxle.IsFree)
            FrontAxle.PostSetLiteMotionRec(deltaTime);
        if (RearAxle.IsFree)
            RearAxle.PostSetLiteMotionRec(deltaTime);
        UpdateSteeringAngles();
    }

    /// <summary>
    /// Applies the saved values of one axle. It is shared by both axles so that they are restored
    /// by the same rules.
    /// </summary>
    private static void SetMotion(
        Axle axle,
        float lateralVelocity,
        float longitudinalVelocity,
        float deltaAngle,
        float contactNormalOffset,
        float slipRatio
    )
    {
        axle.LateralVelocity = lateralVelocity;
        axle.LongitudinalVelocity = longitudinalVelocity;
        axle.DeltaAngle = deltaAngle;
        axle.ContactNormalOffset = contactNormalOffset;
        // A motion contains no braking or slipping values. They are set to zero, so that the axle
        // doesn't keep those from before the motion was set.
        axle.BrakingAcceleration = 0f;
        axle.LongitudinalSlippingCoefficient = 0f;
        axle.LateralSlippingCoefficient = 0f;
        // Comes last, when the velocities of the axle already have their restored values. The slip
        // ratio goes through a method instead of a plain assignment, with the angular velocity
        // flagged as controlled.
        axle.SetSlipRatio(slipRatio, isAngularVelocityControlled: true);
    }
}
