/*
 * Checks the engine by itself and on the running bench: torque from throttle and speed, tuning,
 * idling and the limiter, stalling and starting, pedal damping, the turbo compressor and the event
 * it raises. Some tests set Velocity or Position and read a result directly, while others let
 * DriveTrain.Step or an Update method advance time. Expected torques follow from the bench's
 * constant curves of 300 and -60.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

using Engine = Zorvik.Vehicle.Engine;

public sealed class EngineTests : EngineTest
{
    /// <summary>
    /// Throttle blends the two curves: half throttle gives 300 * 0.5 - 60 * 0.5 = 120. Above the
    /// maximum of 1100 rad/s the driving share drops out and the drag share stays, so full throttle
    /// gives 0 and no throttle gives -60.
    /// </summary>
    [Theory]
    [InlineData(500f, 0f, -60f)]
    [InlineData(500f, 0.5f, 120f)]
    [InlineData(500f, 1f, 300f)]
    [InlineData(0f, 1f, 300f)]
    [InlineData(1101f, 1f, 0f)]
    [InlineData(1101f, 0f, -60f)]
    public void EngineTorqueFollowsThrottleBetweenDragAndCurve(float velocity, float throttle, float torque)
    {
        Engine engine = new DriveTrain().Engine;
        engine.Velocity = velocity;
        engine.Position = throttle;
        Assert.Equal(torque, engine.GetTorque(), 0.001f);
        // A strongly negative scale removes the driving share but does not turn it into extra
        // braking: at half throttle, -30 remains. The scale lasts until PreSimulate, after which
        // the normal torque is back.
        engine.OneStepExtraTorqueScale = -3f;
        Assert.Equal(DriveTrain.Drag * (1f - throttle), engine.GetTorque(), 0.001f);
        engine.PreSimulate(DriveTrain.TimeStep);
        Assert.Equal(torque, engine.GetTorque(), 0.001f);
    }

    [Fact]
    public void EngineTuningScalesRpmAndAddsTorque()
    {
        Engine engine = new DriveTrain().Engine;
        engine._endRpmScale = 1.2f;
        engine._lowRpmTorqueCurve = AnimationCurve.Linear((0f, 100f), (10000f, 0f));
        engine._highRpmTorqueCurve = AnimationCurve.Linear((0f, 0f), (10000f, 100f));
        engine._endHighRpmTorqueCurveScale = 2f;
        // At 6000 rpm the low curve adds 40 and the high curve 60 to the basic 300.
        Assert.Equal(400f, engine.GetMaxThrottleTorqueFromCurve(6000f), 0.01f);
        engine.RpmLevel = 1f;
        engine.HighRpmTorqueCurveScaleLevel = 1f;
        // Scaling rpm by 1.2 makes 6000 read the curves at 5000, where each gives 50. The high one
        // then counts twice: 300 + 50 + 50 * 2 = 450.
        Assert.Equal(450f, engine.GetMaxThrottleTorqueFromCurve(6000f), 0.01f);
        Assert.Equal(120f, engine.IdleVelocity, 0.001f);
        Assert.Equal((1200f, 1320f), (engine.RedLine, engine.MaxVelocity));

        var range = new LevelingDataRange();
        engine.UpdateLevelingDataRange(range);
        // The maximum is that of the basic curve, without the additions. Those are reported
        // separately for the untuned and the fully tuned engine.
        Assert.Equal(300f, range.EngineMaxTorque);
        Assert.Equal(100f, range.StartEngineHighRpmMaxAdditionalTorque);
        Assert.Equal(200f, range.EndEngineHighRpmMaxAdditionalTorque);
    }

    [Fact]
    public void EngineInNeutralIdlesAndRevsUpToLimiter()
    {
        var train = new DriveTrain(GearBoxType.Manual);
        Engine engine = train.Engine;
        engine._limiterTime = 0.04f;
        train.Step(30);
        Assert.Equal((GearBoxState.Neutral, 100f), (train.GearBox.State, engine.Velocity));
        // The throttle at which drive and drag cancel out: 300 * t = 60 * (1 - t) gives t = 1/6.
        Assert.Equal(1f / 6f, engine.IdlePosition, 0.001f);
        engine.PedalPosition = 1f;
        // The loop has no step limit and relies on full throttle in neutral reaching 1100.
        while (engine.Velocity < 1100f)
            train.Step();
        // One more step lets the limiter react. It cuts the torque to pure drag although the pedal
        // is still down.
        train.Step();
        Assert.Equal((EngineState.Limited, DriveTrain.Drag), (engine.State, engine.GetTorque()));
        Assert.True(engine.Velocity < 1100f);
        // Three steps last 0.05 s, which is longer than the limiter time of 0.04 s.
        train.Step(3);
        Assert.Equal(EngineState.Started, engine.State);
    }

    [Fact]
    public void StalledEngineRestartsOnlyWithTheStarter()
    {
        var train = new DriveTrain(GearBoxType.Manual);
        Engine engine = train.Engine;
        engine.IsStallingStateEnabled = true;
        engine.Velocity = 200f;
        // Each entry is the state after a quarter-second step, so the half-second stalling and
        // starting times each span several entries.
        Assert.Equal(
            [EngineState.Started, EngineState.Stalling, EngineState.Stalling, EngineState.Stalling, EngineState.Stopped],
            GetStates(5)
        );
        Assert.Equal(DriveTrain.Drag, engine.GetTorque());
        engine.SetStarterState(EngineStarterState.On);
        // The starter's own curve supplies the 20, in place of the drag of the stopped engine.
        Assert.Equal(20f, engine.GetTorque());
        engine.IsStallingStateEnabled = false;
        Assert.Equal([EngineState.Starting, EngineState.Starting, EngineState.Started], GetStates(3));

        EngineState[] GetStates(int count)
        {
            var states = new EngineState[count];
            for (int i = 0; i < count; i++)
            {
                train.Step(timeStep: 0.25f);
                states[i] = engine.State;
            }
            return states;
        }
    }

    [Fact]
    public void ThrottlePedalIsDampedOnlyWhenPressed()
    {
        Engine engine = new DriveTrain().Engine;
        // Full travel takes 0.5 s, so 0.1 s moves the pedal by 0.2. The method only returns the
        // position, and the caller has to store it.
        engine.PedalPosition = engine.GetDampedPedalPosition(1f, 0.1f);
        Assert.Equal(0.2f, engine.PedalPosition, 0.0001f);
        // Releasing takes effect at once, and a target closer than 0.2 is reached without
        // overshoot.
        Assert.Equal(0.1f, engine.GetDampedPedalPosition(0.1f, 0.1f));
        Assert.Equal(0.25f, engine.GetDampedPedalPosition(0.25f, 0.1f), 0.0001f);
        engine._pedalPressingTimeCurve = AnimationCurve.Constant(0f);
        // A pressing time of zero leaves the pedal where it is.
        Assert.Equal(engine.PedalPosition, engine.GetDampedPedalPosition(1f, 0.1f));

        // The limit applies when the pedal is set, so raising it later does not bring back the
        // 0.9.
        engine.MaxPedalPosition = 0.6f;
        engine.PedalPosition = 0.9f;
        engine.MaxPedalPosition = 1f;
        Assert.Equal(0.6f, engine.PedalPosition);
    }

    [Fact]
    public void TurboPressureDropsWithoutThrottleAndRecoversWithIt()
    {
        var train = new DriveTrain();
        Engine engine = train.Engine;
        TurboCompressor turbo = engine.TurboCompressor;
        engine.HasTurboCompressor = true;
        turbo.SetNormalPressureState();

        // Updating the turbo alone, without stepping the bench, keeps the throttle at the value
        // set here.
        engine.Position = 0f;
        Run(6);
        // Closing the throttle first raises pressure above normal and opens the dump valve. The
        // valve has closed by 0.15 s, and pressure falls to about 0.6 by 0.31 s.
        Assert.Equal(1.2f, turbo.PressureCoefficient);
        Assert.Equal(DumpValveState.Opened, turbo.DumpValveState);
        Run(9);
        Assert.Equal(DumpValveState.Closed, turbo.DumpValveState);
        Run(16);
        Assert.Equal(0.6f, turbo.PressureCoefficient, 0.01f);
        engine._highRpmTorqueCurve = AnimationCurve.Constant(100f);
        // Pressure scales the high-rpm addition: 300 + 100 * 0.6 = 360.
        Assert.Equal(360f, engine.GetMaxThrottleTorqueFromCurve(5000f), 1f);

        engine.Position = 1f;
        Run(11);
        Assert.Equal(0.8f, turbo.PressureCoefficient, 0.01f);
        Run(11);
        Assert.Equal(1f, turbo.PressureCoefficient);
        Assert.Equal(TurboCompressorState.NormalPressure, turbo.State);
        engine.Position = 0f;
        Run(60);
        Assert.Equal(0f, turbo.PressureCoefficient);
        Assert.Equal(TurboCompressorState.LowPressure, turbo.State);

        void Run(int steps)
        {
            for (int i = 0; i < steps; i++)
                turbo.Update(0.01f);
        }
    }

    [Fact]
    public void EngineEventContainsSpeedAndRpm()
    {
        var train = new DriveTrain();
        train.Cart.AreFxEventsRaised = true;
        EngineEventArgs? engineEvent = null;
        // Other kinds of event arrive here too. The cast turns them into null, and the last engine
        // event is then kept.
        train.Cart.FxEventHandler += (_, eventArgs) => engineEvent = eventArgs as EngineEventArgs ?? engineEvent;
        train.Drive(GearBoxRatio.Second, 120f);
        train.Engine.Velocity = 500f;
        for (int i = 0; i < 6; i++)
            train.Engine.UpdateRec(0.02f);
        // 120 m/s is 432 km/h, but the event reports no more than 399.
        Assert.Equal(399f, engineEvent!.AbsVelocityInKmph);
        Assert.Equal(EngineState.Started, engineEvent.State);
        Assert.Equal(500f * Constants.RpsToRpm, engineEvent.Rpm, 1f);
    }
}
