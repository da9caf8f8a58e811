/*
 * Saves and restores a car by running the base class first and `FourWheelElement` second, for
 * descriptions, variables and motions alike. Descriptions are written and read with four-wheel
 * drive connected, and the actual drive mode is stored between the two parts. After reading a
 * description, `PostDeserializeDescription` must follow, as it connects the mode that was read.
 * `_motion` holds the latest state and is refreshed by `RecordMotion` at the end of several
 * stages.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Stores a car in descriptions, motions and replays.</summary>
public partial class CarDynamics
{
    /// <summary>
    /// One object that is overwritten by each recording, so a caller that keeps `Motion` sees it
    /// change. Use `SaveMotion` with an instance of its own to keep a state.
    /// </summary>
    private CarMotion _motion = new();

    public override BaseMotion? Motion => _motion;

    public override BaseMotion? CreateMotionInstance() => new CarMotion();

    public override int GetMotionInstanceSize() => CarMotion.DataBufferSize;

    /// <summary>Writes the description. Switches to four-wheel drive meanwhile, so that the drivetrain includes both axles.</summary>
    public override void SerializeDescription(SerializationWriter writer)
    {
        DriveMode driveMode = _driveMode;
        bool isDifferentialOutdated = Differential.HasSettingsOutdated;
        Connect(DriveMode.FourWheels);
        // Taken after connecting, so that the saved state belongs to the four-wheel layout in
        // which it is restored.
        byte[] driveTrain = Write(SerializeDriveTrain);
        try
        {
            if (IsDriveTrainValidRec())
                Differential.UpdateDataRec();
            base.SerializeDescription(writer);
            // Writes the remembered mode, because four-wheel drive is connected at this moment.
            writer.Write((byte)driveMode);
            FourWheelElement.SerializeDescription(writer);
        }
        finally
        {
            // Runs on failure too. The rotating parts are restored while four-wheel drive is still
            // connected, then the former mode returns. The flag comes last, so that the steps
            // before can't leave it changed.
            using var reader = new SerializationReader(new MemoryStream(driveTrain), -1);
            DeserializeDriveTrain(reader);
            Connect(driveMode);
            Differential.HasSettingsOutdated = isDifferentialOutdated;
        }
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        DriveMode before = _driveMode;
        bool isRead = false;
        // Both axles must be connected while reading, as they were while writing.
        SetDriveMode(DriveMode.FourWheels);
        try
        {
            base.DeserializeDescription(reader);
            // Sets only the field. `SetDriveMode` would change the connections before the
            // four-wheel part is read.
            _driveMode = ReadDriveMode(reader);
            FourWheelElement.DeserializeDescription(reader);
            isRead = true;
        }
        finally
        {
            // If reading throws, the former mode is connected again and the exception goes on to
            // the caller.
            if (!isRead)
                SetDriveMode(before);
        }
    }

    public override void DeserializeOutdatedDescription(SerializationReader reader)
    {
        DriveMode before = _driveMode;
        bool isRead = false;
        SetDriveMode(DriveMode.FourWheels);
        try
        {
            base.DeserializeOutdatedDescription(reader);
            _driveMode = ReadDriveMode(reader);
            FourWheelElement.DeserializeOutdatedDescription(reader);
            isRead = true;
        }
        finally
        {
            if (!isRead)
                SetDriveMode(before);
        }
    }

    public override void PostDeserializeDescription()
    {
        base.PostDeserializeDescription();
        FourWheelElement.PostDeserializeDescription();
        // Applies the mode that reading left in the field, after both parts have finished with the
        // four-wheel layout. The motion is recorded last, so that it shows the completed car.
        SetDriveMode(_driveMode);
        RecordMotion();
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start CarDynamics -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "DriveMode", _driveMode);
        FourWheelElement.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End CarDynamics ------");
    }

    public override void SerializeVariables(SerializationWriter writer)
    {
        base.SerializeVariables(writer);
        FourWheelElement.SerializeVariables(writer);
    }

    public override void DeserializeVariables(SerializationReader reader)
    {
        base.DeserializeVariables(reader);
        FourWheelElement.DeserializeVariables(reader);
    }

    public override void PostDeserializeVariables(bool updateGround, float timeOffset)
    {
        base.PostDeserializeVariables(updateGround, timeOffset);
        FourWheelElement.PostDeserializeVariables();
    }

    public override BaseMotion SaveMotion(ref BaseMotion motion)
    {
        base.SaveMotion(ref motion);
        // The cast comes after the base call, which may replace the object through `ref`. Any
        // motion other than a `CarMotion` throws here.
        return FourWheelElement.SaveMotion((CarMotion)motion);
    }

    public override void SetMotion(BaseMotion motion)
    {
        base.SetMotion(motion);
        FourWheelElement.SetMotion((CarMotion)motion);
    }

    public override void PostSetMotion()
    {
        base.PostSetMotion();
        FourWheelElement.PostSetMotion();
        RecordMotion();
    }

    public override void PostSetLiteMotion(float deltaTime, bool updateGround)
    {
        base.PostSetLiteMotion(deltaTime, updateGround);
        FourWheelElement.PostSetLiteMotion(deltaTime);
    }

    public override void ClearVelocity()
    {
        base.ClearVelocity();
        FourWheelElement.ClearVelocity();
        // Clears the speeds in the stored motion directly, without recording it anew.
        _motion.ClearVelocity();
    }

    protected override void PreReadKeyframeReplay(float deltaTime)
    {
        base.PreReadKeyframeReplay(deltaTime);
        // Outside normal simulation, the wheels use the ground plane of the whole car. It must be
        // set before their own update below.
        if (!IsSimulationModeNormal)
            FourWheelElement.ForceGround(Ground.Normal, Ground.Distance);
        FourWheelElement.PreReadKeyframeReplay(deltaTime);
        RecordMotion();
    }

    protected override void PostReadKeyframeReplay(float deltaTime)
    {
        base.PostReadKeyframeReplay(deltaTime);
        RecordMotion();
    }

    // These methods store and restore all rotating parts. A differential doesn't store its shafts, so they are stored here.

    private void SerializeDriveTrain(SerializationWriter writer)
    {
        Engine.SerializeVariablesRec(writer);
        Differential.FirstOutputShaft.SerializeVariablesRec(writer);
        Differential.SecondOutputShaft.SerializeVariablesRec(writer);
    }

    /// <summary>
    /// Reads in exactly the order of `SerializeDriveTrain`, or the parts would receive each other's
    /// values.
    /// </summary>
    private void DeserializeDriveTrain(SerializationReader reader)
    {
        Engine.DeserializeVariablesRec(reader);
        Differential.FirstOutputShaft.DeserializeVariablesRec(reader);
        Differential.SecondOutputShaft.DeserializeVariablesRec(reader);
    }

    private static DriveMode ReadDriveMode(SerializationReader reader) => (DriveMode)reader.ReadId((int)DriveMode.FourWheels);

    /// <summary>Stores and checks the current motion.</summary>
    private void RecordMotion()
    {
        // `ref` needs a variable of type `BaseMotion`, hence the local one. `SaveMotion` must fill
        // this object: if it assigned another one, `_motion` would keep its old values.
        BaseMotion motion = _motion;
        SaveMotion(ref motion);
        CheckMotion();
    }
}
