using Zorvik.Ai;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;
using static Zorvik.Ai.AiBehaviourData;

namespace Zorvik.Tests.Ai;

public sealed class KivoDriverTests : GameTest
{
    private readonly LineRoad _road = LineRoad.Straight();

    private KivoAiBehaviour MakeDriver(bool isHero = false, bool hasSettings = true)
    {
        Drivers.AddSettings(hasSettings);
        return Drivers.AddDriver(_road.Add(Vector3.Zero, isHero: isHero));
    }

    [Fact]
    public void MissingAiSettingsLeavePlayerDrivingAndRivalStanding()
    {
        KivoAiBehaviour driver = MakeDriver(isHero: true, hasSettings: false);
        ExpectError("No Ai Settings Catalog found");
        Dynamics car = driver.Dynamics;
        car.Inputs = new Driver { Throttle = 1f };
        car.AutoVelocityCoefficient = 1f;
        car.AutoBrakingCoefficient = 1f;
        StepFrames(120);
        Assert.True(car.LongitudinalVelocity > 10f);

        Dynamics rival = _road.Add(new Vector3(5f, 0f, 0f));
        rival.AiBehaviour = new KivoAiBehaviour(rival);
        rival.IsAutomatic = true;
        StepFrames(60);
        Assert.Equal(0f, rival.LongitudinalVelocity, 0.1f);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    [InlineData(false, false, false)]
    public void StandingStartAppliesOnlyToAiDriversOnGrid(bool isAutomatic, bool isRolling, bool startsFromTheGrid)
    {
        KivoAiBehaviour driver = MakeDriver();
        driver.Dynamics.IsAutomatic = isAutomatic;
        driver.IsRollingStartRace = isRolling;
        Assert.True(driver.TryGetStandingStartStateId(out int stateId));
        FSMState start = driver.FSM!.TryGetState(stateId)!;
        StepFrames(50);
        Assert.Equal(startsFromTheGrid, start.UpdatePriorityCoef(isActive: false, forceUpdate: true) > 0f);
        StepFrames(15);
        Assert.Equal(0f, start.UpdatePriorityCoef(isActive: true, forceUpdate: true));
    }

    [Fact]
    public void AiDrsLeavesPlayersDragUnchanged()
    {
        KivoAiBehaviour driver = MakeDriver(isHero: true);
        var car = (CarDynamics)driver.Dynamics;
        car.FourWheelElement.ExtraAeroDampingScale = -0.2f;
        StepFrames(3);
        Assert.Equal(-0.2f, car.FourWheelElement.ExtraAeroDampingScale);

        car.IsAutomatic = true;
        driver.OnDRSAvailable();
        Assert.True(driver.AiDRS!.TryEngageDRS());
        StepFrames(3);
        Assert.Equal(-0.16f, car.FourWheelElement.ExtraAeroDampingScale, 0.001f);
        Assert.Equal(0.16f, car.Engine.ExtraTorqueScale, 0.001f);

        car.IsAutomatic = false;
        StepFrames(1);
        Assert.Equal(0f, car.FourWheelElement.ExtraAeroDampingScale);
        Assert.Equal(0f, car.Engine.ExtraTorqueScale);
        car.FourWheelElement.ExtraAeroDampingScale = -0.2f;
        StepFrames(3);
        Assert.Equal(-0.2f, car.FourWheelElement.ExtraAeroDampingScale);
    }

    // The excess speed is in m/s. The last value is the number of steps until DRS disengages, or -1 for never.
    [Theory]
    [InlineData(VelocityComputationOrigin.BrakingPoints, 25f, 0.3f, 6)]
    [InlineData(VelocityComputationOrigin.BrakingPoints, 19f, 0.3f, 42)]
    [InlineData(VelocityComputationOrigin.CurveData, 25f, 0.3f, 42)]
    [InlineData(VelocityComputationOrigin.BrakingPoints, 25f, 0.2f, -1)]
    public void DrsDisengagesForHardBraking(VelocityComputationOrigin origin, float excess, float pedal, int steps)
    {
        KivoAiBehaviour driver = MakeDriver();
        Dynamics car = driver.Dynamics;
        driver.OnDRSAvailable();
        car.BrakingControl.PedalPosition = 0.1f;
        Assert.False(driver.AiDRS!.TryEngageDRS());
        car.BrakingControl.PedalPosition = 0f;
        Assert.True(driver.AiDRS.TryEngageDRS());

        AiBehaviourData data = driver.AiData!;
        data.LastVelocityComputationOrigin = origin;
        data.LongitudinalVelocity = 30f + excess;
        data.PathAnticipatedVelocity = 30f;
        car.BrakingControl.PedalPosition = pedal;
        int stopped = -1;
        for (int step = 0; step < 60 && stopped < 0; step++)
        {
            car.FrameCount = 100 + step;
            if (driver.AiDRS.TryStopDRS())
                stopped = step;
        }
        Assert.InRange(stopped, steps, steps + 1);
        Assert.Equal(steps < 0, driver.AiDRS.IsDRSEngaged);
    }

    [Fact]
    public void InvalidTargetMessagesAreIgnored()
    {
        IAiManager.UsePvpBrain = true;
        KivoAiBehaviour driver = MakeDriver();
        var message = new NetworkClientPlayerTargetCommandMessage(1, driver.Dynamics);
        driver.OnReceiveTargetCommandMessage(message);
        Assert.False(driver.MustSynchronizeNetworkData);

        AiNetworkSynchronizationData data = driver.AiNetworkSynchronizationData!;
        (Vector3 Target, float Velocity, int Item)[] cases =
        [
            (Vector3.Zero, 10f, 9999),
            (new Vector3(float.NaN, 0f, 0f), 10f, 1),
            (Vector3.Zero, float.NaN, 1),
            (Vector3.Zero, 10f, -1),
        ];
        foreach ((Vector3 target, float velocity, int item) in cases)
        {
            message.Set(target, velocity, 10f, item, 0.5f, 0);
            driver.OnReceiveTargetCommandMessage(message);
            Assert.False(data.HasReceivedMessage);
        }

        message.Set(new Vector3(3f, 0f, 0f), 10f, 12f, 1, 0.5f, 0);
        driver.OnReceiveTargetCommandMessage(message);
        Assert.Equal(3f, data.LastMessageData._lateralDeviationDistance, 0.01f);

        // A message with an unknown racing line item uses the item of the previous message.
        message.Set(new Vector3(-2f, 0f, 0f), 10f, 12f, 9999, 0.5f, 0);
        driver.OnReceiveTargetCommandMessage(message);
        Assert.Equal(-2f, data.LastMessageData._lateralDeviationDistance, 0.01f);
        driver.Dynamics.Restart();
        Assert.False(data.HasReceivedMessage || driver.MustSynchronizeNetworkData);
    }

    // The number of values to average, then the first two results. The steering moves by at most 2 per second.
    [Theory]
    [InlineData(1, 0.0333f, 0.0667f)]
    [InlineData(2, 0.025f, 0.0583f)]
    public void AiSteeringSpeedIsLimited(int order, float first, float second)
    {
        var steering = new AiSteeringData(order);
        Assert.Equal(first, steering.SmoothSteering(1f, 2f, 1f / 60f), 0.0001f);
        Assert.Equal(second, steering.SmoothSteering(1f, 2f, 1f / 60f), 0.0001f);
        for (int i = 0; i < 40; i++)
            steering.SmoothSteering(5f, 2f, 1f / 60f);
        Assert.Equal(1f, steering.SmoothSteering(5f, 2f, 1f / 60f));
    }
}
