using Zorvik.Serialization;

namespace Zorvik.Tests.Core;

public class FilterTests : EngineTest
{
    [Fact]
    public void FreeDamperOvershootsItsCommandUpToItsLimit()
    {
        var damper = new ValueDamper(5f, 0.5f) { ValueCommand = 1f };
        damper.UpdateValue(0f);
        damper.UpdateValue(float.NaN);
        Assert.Equal(0f, damper.Value);
        damper.UpdateValue(1f);
        Assert.Equal(2f, damper.Value);
        damper.ValueCommand = 9f;
        damper.UpdateValue(1f);
        Assert.Equal(5f, damper.Value);
        damper.ApplyValueCommand(1f);
        Assert.Equal((9f, 0f), (damper.Value, damper.ValueOffset));
    }

    [Fact]
    public void DamperRespectsMaximumVelocityAndAcceleration()
    {
        var damper = new ValueDamper(100f, 1f, 0f) { ValueCommand = 10f };
        damper.UpdateValue(0.5f);
        Assert.Equal(0.5f, damper.Value);

        // The maximum acceleration can only be set by a stored description. Here it is 2, and the maximum velocity is 10.
        byte[] description = [0, 1, 1, .. Bytes(2f), .. Bytes(10f), .. Bytes(100f), .. Bytes(0f)];
        damper.DeserializeDescription(new SerializationReader(description));
        damper.Start();
        damper.ValueCommand = 10f;
        damper.UpdateValue(0.5f);
        damper.UpdateValue(0.5f);
        Assert.Equal(1.5f, damper.Value);

        damper.IsVelocityControlled = true;
        damper.ValueCommand = -50f;
        damper.UpdateValue(0.5f);
        Assert.Equal(2.5f, damper.Value);

        var written = new byte[500];
        using SerializationWriter writer = SerializationWriter.CreateInstance(written, false, written.Length);
        damper.SerializeDescription(writer);
        Assert.Equal([1, 1, 1, .. description[3..]], written[..19]);
        damper.SerializeVariables(writer);

        var copy = new ValueDamper(1f, 1f);
        using var reader = new SerializationReader(written);
        copy.DeserializeOutdatedDescription(reader);
        copy.DeserializeVariables(reader);
        copy.UpdateValue(0.5f);
        Assert.Equal(3.5f, copy.Value);
    }

    [Fact]
    public void LowPassFilterIsValidOnceItsWindowIsFull()
    {
        var filter = new ValueLowPassFilter(3, 5f);
        filter.AddValue(1f);
        filter.AddValue(2f);
        Assert.False(filter.IsValid);
        Assert.Equal(5f, filter.FilteredValue);
        Assert.Equal(5f, filter.MinValue);
        Assert.Equal(5f, filter.MaxValue);
        filter.AddValue(3f);
        Assert.Equal(2f, filter.FilteredValue, 1e-6f);
        filter.AddValue(10f);
        Assert.Equal(5f, filter.FilteredValue, 1e-6f);
        Assert.True(filter.IsValid);
        Assert.Equal(2f, filter.MinValue);
        Assert.Equal(10f, filter.MaxValue);

        var vectors = new Vector3LowPassFilter(0);
        vectors.AddValue(Vector3.Up, -1f);
        Assert.False(vectors.IsValid, "time ran backwards");
        vectors.AddValue(Vector3.Right, 1f);
        Assert.Equal(Vector3.Right, vectors.FilteredValue);
    }

    [Fact]
    public void ValueRecorderMeasuresVariationWithinItsHistory()
    {
        var recorder = new ValueRecorder(1f, 0.25f);
        foreach (float value in new[] { 1f, 2f, 3f })
            recorder.AddValue(value);
        Assert.False(recorder.IsValid);
        Assert.Equal(1f, recorder.GetVariation());
        Assert.Equal(3f, recorder.Value);
        recorder.AddValue(4f);
        Assert.Equal((1f, 0.75f), (recorder.PastValue, recorder.GetVariation()));
        recorder.AddValue(5f);
        Assert.Equal(0.6f, recorder.GetVariation());
        foreach (float value in new[] { 1f, 1f, 1f, 1f })
            recorder.AddValue(value);
        Assert.Equal(0f, recorder.GetVariation());

        // In single precision, 1 / (1 / 60) is a little less than 60, so the history holds only 59 values.
        recorder = new ValueRecorder(1f, 1f / 60f);
        for (int i = 0; i < 59; i++)
            recorder.AddValue(1f);
        Assert.True(recorder.IsValid);
    }

    [Fact]
    public void MeanBuffersAverageTheirLatestSamples()
    {
        var buffer = new Vector3MeanBuffer(2);
        Assert.Equal([2f, 3f, 5f], new[] { 2f, 4f, 6f }.Select(x => buffer.Add(new Vector3(x, 0f, 0f)).X));

        var recorder = new Vector3Recorder(4);
        recorder.AddValue(new Vector3(4f, 0f, 0f));
        Assert.Equal(1f, recorder.AverageValue.X);
        Assert.Equal(0f, recorder.MinValue.X);
        Assert.Equal(4f, recorder.MaxValue.X);

        var rate = new MovingAverage();
        for (int i = 0; i < 5; i++)
            rate.AddSample(0.25f);
        Assert.Equal(4f, rate.Mean);

        var range = new TimeRangeMean(0.5f);
        range.Add(new TimeRangeMean.ValuePerFrame(3f, 0.016f));
        Assert.Equal(0.1f, range.Mean, 1e-6f);
        range.Reset(10f);
        Assert.Equal(10f, range.Mean);
        range.Add(new TimeRangeMean.ValuePerFrame(20f, 0.25f));
        Assert.Equal(15f, Add(range, 10f, 0.25f));
        Assert.Equal(20f, Add(range, 20f, 1f));

        static float Add(TimeRangeMean range, float value, float deltaTime)
        {
            range.Add(new TimeRangeMean.ValuePerFrame(value, deltaTime));
            return range.Mean;
        }
    }

    [Fact]
    public void OscillatorWrapsItsTime()
    {
        var oscillator = new Oscillator { AmplitudeAtMaxAbscissa = 2f, FrequencyAtMaxAbscissa = 1f };
        oscillator.UpdateState(0.25f);
        Assert.Equal(0f, oscillator.GetValue(5f), 1e-5f);
        oscillator.UpdateState(6.2f);
        Assert.Equal(2f * MathF.Cos(Constants._2Pi * 0.1668145f), oscillator.GetValue(5f), 1e-4f);
        Assert.Equal(1f, oscillator.GetAmplitude(0.5f));
    }

    private static byte[] Bytes(float value) => BitConverter.GetBytes(value);
}
