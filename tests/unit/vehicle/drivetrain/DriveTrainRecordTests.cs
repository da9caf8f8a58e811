/*
 * Checks that a drivetrain's description and its changing variables survive being written to bytes
 * and read into another bench, that a malformed gearbox record is refused, and that destroying
 * parts detaches their shafts. Write collects the bytes, and a reader must then consume them in
 * the order in which they were written. Descriptions are compared as text through Describe, while
 * restored variables are compared by running both benches side by side.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class DriveTrainRecordTests : EngineTest
{
    [Fact]
    public void StoredDriveTrainDescriptionIsLoadedUnchanged()
    {
        var train = new DriveTrain(hasDifferential: true);
        // These values differ from the bench's own, so the second bench can match only if reading
        // replaces what its constructor set.
        train.Engine._limiterTime = 0.07f;
        train.Engine._torqueCurve = AnimationCurve.Linear((0f, 100f), (9000f, 350f));
        train.Clutch.DisengagingTime = 0.3f;
        byte[] bytes = Write(writer =>
        {
            train.Engine.SerializeDescriptionRec(writer);
            train.Brakes.SerializeDescription(writer);
            train.Cart.SteeringControl.SerializeDescription(writer);
        });

        var other = new DriveTrain(hasDifferential: true);
        var reader = new SerializationReader(bytes);
        other.Engine.DeserializeDescriptionRec(reader);
        other.Brakes.DeserializeDescription(reader);
        other.Cart.SteeringControl.DeserializeDescription(reader);
        // Leftover bytes would mean that reading and writing disagree about the layout.
        Assert.Equal(0, reader.BytesRemaining);
        string text = Describe(train);
        Assert.Equal(text, Describe(other));
        Assert.Contains("LimiterTime: 0.07", text, StringComparison.Ordinal);
        // Splitting gives one piece more than there are matches, so this counts two hubs: both
        // rollers are reached through the differential.
        Assert.Equal(2, text.Split("Start Hub").Length - 1);
    }

    /// <summary>
    /// The first row is the sound record, and each other row changes one thing in it: too few
    /// gears, too few ratios, a maximum gear of 10, a minimum of 6 above the maximum of 5, or a
    /// time that is not a number.
    /// </summary>
    [Theory]
    [InlineData(3, 11, 0, 5, 1f, true)]
    [InlineData(2, 11, 0, 5, 1f, false)]
    [InlineData(3, 10, 0, 5, 1f, false)]
    [InlineData(3, 11, 0, 10, 1f, false)]
    [InlineData(3, 11, 6, 5, 1f, false)]
    [InlineData(3, 11, 0, 5, float.NaN, false)]
    public void InvalidGearBoxDescriptionIsRejected(int gears, int ratios, byte minRatioId, byte maxRatioId, float time, bool isSound)
    {
        byte[] bytes = Write(writer =>
        {
            // The order and widths must match what DeserializeDescriptionRec reads, or the rows
            // would fail for the wrong reason.
            writer.Write((byte)GearBoxType.Automatic);
            writer.Write(1f);
            writer.Write(1f);
            writer.Write(new float[gears]);
            writer.Write(new float[ratios]);
            writer.Write(new float[ratios]);
            for (int i = 0; i < 7; i++)
                writer.Write(time);
            writer.Write(minRatioId);
            writer.Write(maxRatioId);
        });
        GearBox gearBox = Cart.Make(hasBody: false).GearBox;
        // Cleared first, so that a true value afterwards can come only from the reading.
        gearBox.IsValid = false;
        Exception? error = Record.Exception(() => gearBox.DeserializeDescriptionRec(new SerializationReader(bytes)));
        // The data ends after the gearbox. If the gearbox is valid, reading continues with its shaft and fails there.
        Assert.Equal(isSound, error is EndOfStreamException);
        Assert.Equal(isSound, gearBox.IsValid);
    }

    /// <summary>
    /// With 0.1 s each for opening the clutch, changing gears and closing the clutch, these steps
    /// fall in the three phases in turn, and 40 falls after the shift.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(9)]
    [InlineData(16)]
    [InlineData(40)]
    public void RestoredGearShiftContinuesWhereItWas(int stepsIntoTheShift)
    {
        DriveTrain train = StartShift();
        DriveTrain other = StartShift();
        train.Step(stepsIntoTheShift);
        BaseMotion motion = train.Cart.Motion;
        train.Cart.SaveMotion(ref motion);
        byte[] bytes = Write(train.Cart.SerializeVariables);

        // Running on makes the second bench differ from the saved state, so values that are not
        // restored show up in the comparison.
        other.Step(100);
        // Set on the restoring side alone: the flag must outlast the restore.
        other.Cart.IsHidden = true;
        var reader = new SerializationReader(bytes);
        other.Cart.DeserializeVariables(reader);
        other.Cart.PostDeserializeVariables(updateGround: false, 0f);
        Assert.Equal(0, reader.BytesRemaining);
        Assert.True(other.Cart.IsHidden);
        for (int i = 0; i < 60; i++)
        {
            train.Step();
            other.Step();
            // The floats are compared without tolerance at every step, so a small difference in
            // restored state fails here as well.
            Assert.Equal(GetState(train), GetState(other));
        }

        static (GearBoxState, float, float, float) GetState(DriveTrain train) =>
            (train.GearBox.State, train.Clutch.Position, train.Engine.Velocity, train.Cart.LongitudinalVelocity);

        static DriveTrain StartShift()
        {
            var train = new DriveTrain(load: 2000f);
            // Second gear reaches the red line at 62.5 m/s, so 63 m/s with the pedal down starts a
            // shift in the first step.
            train.Drive(GearBoxRatio.Second, 63f);
            train.Engine.PedalPosition = 1f;
            train.Step();
            Assert.True(train.GearBox.IsShiftingUp);
            return train;
        }
    }

    [Fact]
    public void DestroyedDriveTrainReleasesItsShafts()
    {
        var train = new DriveTrain(hasDifferential: true);
        train.Engine.DestroyRec();
        train.Roller.DestroyRec();
        // Both sides of the condition must be false, so this covers the drive shaft and the first
        // axle's shaft together.
        Assert.False(train.Engine.DriveShaft.HasOutputShaftAnchor || train.Differential!.FirstOutputShaft.HasOutputShaftAnchor);
    }

    /// <summary>
    /// Takes the bytes right after the callback without flushing, so the writer must have passed
    /// everything on to the stream by then.
    /// </summary>
    private static byte[] Write(Action<SerializationWriter> write)
    {
        var stream = new MemoryStream();
        write(new SerializationWriter(stream, false, 0));
        return stream.ToArray();
    }

    /// <summary>
    /// Covers the same three parts that the description test writes. A value that is missing from
    /// this text is not compared.
    /// </summary>
    private static string Describe(DriveTrain train)
    {
        var text = new StringWriter();
        train.Engine.WriteDescriptionFileRec(text);
        train.Brakes.WriteDescriptionFile(text);
        train.Cart.SteeringControl.WriteDescriptionFile(text);
        return text.ToString();
    }
}
