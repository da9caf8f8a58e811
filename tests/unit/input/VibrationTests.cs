/*
 * Checks which vibration each motor plays when several are requested, when vibrations end, and how
 * a car's settings are chosen and scaled. A VibrationController sends its sources to TwoMotors
 * through a small Device. Add creates a source, and Play moves the motors' time forward and
 * returns what the left and right motors received, with null for none. The two car tests call
 * their calculations directly and use no motors.
 */
using Zorvik.Inputs;

namespace Zorvik.Tests.Input;

/// <summary>Which of the requested vibrations the motors play, and how strongly.</summary>
public sealed class VibrationTests : EngineTest
{
    private readonly TwoMotors _motors = new();
    private readonly VibrationController _player = new SceneObject("player").AddComponent<VibrationController>();

    private sealed class Device(VibrationControl control) : InputDevice
    {
        protected override VibrationControl CreateVibrationControl() => control;
    }

    private sealed class TwoMotors : VibrationControl
    {
        /// <summary>
        /// Index 0 is the left motor and index 1 the right one. Only the low amplitude is kept,
        /// which is the one Add sets.
        /// </summary>
        public readonly float?[] Played = new float?[2];

        public override int GetNbEngine() => 2;

        protected override void ApplyVibration(int indexEngine, VibrationControlDesc? desc) => Played[indexEngine] = desc?.AmplitudeLow;
    }

    public VibrationTests()
    {
        // The device hands out the same object that the tests hold, so Play can advance it and
        // read its values.
        var device = new Device(_motors);
        device.Setup();
        _player.SetInputDevice(device, false);
    }

    [Fact]
    public void HighestPriorityThenStrongestVibrationPlays()
    {
        Add(VibrationController.PositionType.All, 0.4f, 2f);
        Add(VibrationController.PositionType.All, 0.6f, 2f);
        Assert.Equal((0.6f, 0.6f), Play(0.1f));
        VibrationHandler first = Add(VibrationController.PositionType.Right, 0.1f, 3f);
        // The right motor plays 0.1 although 0.6 is stronger, because priority 3 beats 2. Strength
        // decides only between equal priorities, as with 0.4 and 0.6 above.
        Assert.Equal((0.6f, 0.1f), Play(0.1f));
        first.Pause();
        Assert.Equal((0.6f, 0.6f), Play(0.1f));
        first.Resume();
        // A lower amplitude doesn't change the priority.
        first.SetAmplitude(0.5f);
        // The set amplitude scales the source's own: 0.1 times 0.5 is 0.05.
        Assert.Equal((0.6f, 0.05f), Play(0.1f));
        _player.StopVibration();
        Assert.Equal((null, null), Play(0.1f));
        Assert.Empty(_motors.GetListVibrationSource(_player));
    }

    [Fact]
    public void VibrationEndsAfterItsDurationOrStop()
    {
        VibrationHandler shake = Add(VibrationController.PositionType.Left, 1f, 1f);
        Assert.Equal((1f, null), Play(0.2f));
        // The source is still alive after 0.4 s and has ended at 0.6 s.
        Play(0.2f);
        Assert.True(shake.IsAlive());
        Assert.Equal((null, null), Play(0.2f));
        Assert.False(shake.IsAlive());

        shake = Add(VibrationController.PositionType.Left, 1f, 1f);
        shake.Stop(0.3f);
        // The later call must not extend the stop already under way. The source stays alive until
        // the 0.3 s are over, but no longer counts as playing.
        shake.Stop(5f);
        Assert.True(shake.IsAlive() && !shake.IsPlay());
        shake.Pause();
        // A full second passes while paused without using up the 0.3 s. After Resume, 0.2 s still
        // plays and 0.4 s is past the end, earlier than the source would end by itself.
        Play(1f);
        shake.Resume();
        Assert.Equal((1f, null), Play(0.2f));
        Assert.Equal((null, null), Play(0.2f));
    }

    [Fact]
    public void VibrationFilePlaysAtRequestedPitch()
    {
        VibrationHandler Start(bool isLoop, float pitch)
        {
            var data = DataAsset.Create<FileVibrationData>();
            data.ReadFile(FileVibrationData.WriteFile(10, isLoop, (1f, 0f), (0.6f, 0f), (0.2f, 0f)));
            // The loop argument is false here, so any repetition comes from the flag inside the
            // file.
            return _player.AddVibrationSource(VibrationController.PositionType.Left, data, 1f, pitch, isLoop: false);
        }
        float?[] Feel(int frames, float seconds) =>
            [.. Enumerable.Range(0, frames).Select(_ => Play(seconds).Item1 is { } now ? MathF.Round(now, 2) : (float?)null)];

        Start(isLoop: false, pitch: 1f);
        // Each step of 0.101 s moves on by one sample. Without a loop, the third sample, 0.2, is
        // not felt, whereas the looping file below plays it.
        Assert.Equal([1f, 0.6f, null, null], Feel(4, 0.101f));
        VibrationHandler kerb = Start(isLoop: true, pitch: 1f);
        Assert.Equal([1f, 0.6f, 0.2f, 1f, 0.6f], Feel(5, 0.101f));
        kerb.SetPitch(2f);
        // At double pitch each step skips a sample: from index 1, the next at normal speed, 2, is
        // followed by 4 and then 3, which wrap around to 1 and 0.
        Assert.Equal([0.2f, 0.6f, 1f], Feel(3, 0.101f));
        kerb.Kill();
        Assert.Equal([null], Feel(1, 0.1f));
        // A pitch of 0 would never reach the end of the data, so the source must not stay alive.
        Assert.False(Start(isLoop: false, pitch: 0f).IsAlive());

        // The vibration of a damaged file ends immediately.
        var damaged = DataAsset.Create<FileVibrationData>();
        damaged.ReadFile(FileVibrationData.WriteFile(10, isLoop: true, (1f, 1f))[..^1]);
        Assert.False(_player.AddVibrationSource(VibrationController.PositionType.Left, damaged, 1f, 1f, isLoop: false).IsAlive());
    }

    [Theory]
    [InlineData(80f, 3.5f, 0)]
    [InlineData(80f, 0.5f, 1)]
    [InlineData(160f, 3.5f, 1)]
    [InlineData(300f, 3.5f, null)]
    public void SurfaceAndSpeedSelectCarVibration(float speed, float material, int? entry)
    {
        List<CarVibrationParameters?> table =
        [
            new()
            {
                _minSpeed = 10f,
                _maxSpeed = 150f,
                _material = CarVibrationParameters.MaterialVibration.Grass,
            },
            new() { _minSpeed = 10f, _maxSpeed = 200f },
        ];
        // The first fitting entry wins: at 80 on grass both fit and entry 0 is returned. Entry 1
        // names no material and takes over on other ground or above 150. Above 200 nothing fits
        // and the result is null.
        Assert.Same(entry is { } index ? table[index] : null, CarVibrationManager.FindCarVibrationParameters(table, speed, material));
    }

    /// <summary>The vibration on kerbs grows with the speed. There is none outside of the speed range.</summary>
    [Theory]
    [InlineData(20f, 0.25f, 0.8f)]
    [InlineData(60f, 0.5f, 1.6f)]
    [InlineData(101f, 0f, 0f)]
    public void KerbVibrationGrowsWithSpeed(float speed, float amplitude, float pitch)
    {
        var kerb = new CarVibrationParameters
        {
            _minSpeed = 20f,
            _maxSpeed = 100f,
            _minAmplitude = 0.25f,
            _maxAmplitude = 0.75f,
            _minPitch = 0.4f,
            _maxPitch = 1.2f,
            _curvePitch = AnimationCurve.Linear((0f, 2f), (1f, 2f)),
        };
        Assert.Equal(amplitude, kerb.ComputeAmplitude(speed));
        // Speed 60 is halfway between 20 and 100, so the pitch is halfway between 0.4 and 1.2.
        // That 0.8 times the curve's constant 2 gives 1.6. The lowest speed still counts as inside
        // the range, while 101 is outside and gives 0.
        Assert.Equal(pitch, MathF.Round(kerb.ComputePitch(speed), 3));
    }

    private (float?, float?) Play(float seconds)
    {
        // Updates the motors directly, so the time a test sees is the sum of the seconds it
        // passes.
        _motors.Update(seconds);
        return (_motors.Played[0], _motors.Played[1]);
    }

    private VibrationHandler Add(VibrationController.PositionType side, float strength, float priority)
    {
        var data = DataAsset.Create<TimeVibrationData>();
        data._amplitudeLow = strength;
        data._priority = priority;
        return _player.AddVibrationSource(side, data, 1f, 1f, isLoop: false);
    }
}
