using Zorvik.Ai;
using Zorvik.AI;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>The rival's car in a duel follows the messages from the other player's game.</summary>
public sealed class NetworkTargetTests : GameTest
{
    // Steps that a message takes to arrive, and steps between two messages.
    private const int Delay = 5;
    private const int Interval = 6;

    private const float CarLength = 5.4f;

    private readonly RacingLine _line = Lines.Oval(600f, 90f, width: 14f);
    private readonly DriversField _field;

    public NetworkTargetTests()
    {
        for (int bend = 0; bend < 2; bend++)
            _line.Item((int)((300f + bend * _line.Length / 2f) / Lines.Spacing)).IsBrakingPoint = true;
        _field = new DriversField(_line);
    }

    private readonly record struct Moment(
        Vector3 Position,
        Vector3 Target,
        float Velocity,
        float AnticipatedVelocity,
        int Item,
        float Lerp,
        short State
    );

    public override void Dispose()
    {
        _field.End();
        base.Dispose();
    }

    /// <param name="aside">The player's distance to the right of the racing line in metres; null for an AI.</param>
    /// <param name="late">How many steps later the receiving game starts.</param>
    [Theory]
    [InlineData(null, 0)]
    [InlineData(null, 25)]
    [InlineData(0f, 0)]
    [InlineData(3f, 0)]
    [InlineData(-3f, 40)]
    public void RivalCarFollowsPositionsFromOtherGame(float? aside, int late)
    {
        CarDynamics car = _field.Add(-10f);
        _field.Begin();
        List<Moment> lap = DriveFirst(car, aside);

        car.Inputs = null;
        car.Restart();
        car.IsAutomatic = true;
        car.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        car.TryLockMotion(false);
        KivoAiBehaviour driver = DriversField.DriverOf(car);
        float along = 0f;
        float across = 0f;
        for (int step = late; step < lap.Count; step++)
        {
            if (step >= Delay && step % Interval == 0)
                SendTarget(driver, lap[step - Delay], step - Delay);
            _field.Step();
            Vector3 way = car.Position - lap[Math.Min((int)car.FrameCount, lap.Count - 1)].Position;
            RacingLineItem item = car.RacingLineAnalyzer!.NearestItem!;
            along += MathF.Abs(Vector3.Dot(way, item.Forward)) / (lap.Count - late);
            across += MathF.Abs(Vector3.Dot(way, item.Right)) / (lap.Count - late);
        }
        Assert.IsType<KivoFollowNetworkTargetState>(driver.CurrentFsmState);
        Assert.True(along < CarLength && across < 1.2f, $"{along} m along, {across} m across");
        Assert.NotEqual((0f, 0f), (car.ExtraAccelerationCoefficient, car.ExtraDampingCoefficient));

        car.Restart();
        Assert.Equal((0f, 0f), (car.ExtraAccelerationCoefficient, car.ExtraDampingCoefficient));
        Assert.False(driver.AiNetworkSynchronizationData!.HasUsableData);
    }

    [Fact]
    public void NetworkRivalIgnoresDampingOfLocalAiProfile()
    {
        CarDynamics car = _field.Add(0f);
        _field.Begin();
        KivoAiBehaviour driver = DriversField.DriverOf(car);
        Rate(damping: 20f);
        Assert.Equal(20f, car.ExtraDampingCoefficient);
        Assert.Equal(20f, driver.DefaultExtraDampingCoefficient);
        SendTarget(driver, new Moment(car.Position, car.Position + car.ForwardVector * 10f, 0f, 30f, 1, 0f, 0), frame: 1);
        Assert.True(driver.MustSynchronizeNetworkData);
        Rate(damping: 50f);
        Assert.Equal(20f, car.ExtraDampingCoefficient);
        Assert.Equal(50f, driver.DefaultExtraDampingCoefficient);

        void Rate(float damping) =>
            OpponentController.Apply(new RuntimeAiProfile(new AiProfile(1) { _extraDampingCoefficient = damping }), car);
    }

    // Frame numbers of the local car, frame numbers from messages, and the pair that counts as the same moment.
    [Theory]
    [InlineData(new[] { 980, 990, 1000 }, new[] { 990, 1005, 1012 }, 1000, 1005)]
    [InlineData(new[] { 994, 1000 }, new[] { 1000 }, 994, 1000)]
    [InlineData(new[] { 1000 }, new[] { 1000 }, 1000, 1000)]
    [InlineData(new[] { 990 }, new[] { 940, 950 }, 990, 950)]
    public void LocalCarFramesAreMatchedWithFramesFromMessages(
        int[] localFrames,
        int[] messageFrames,
        int bestLocalFrame,
        int bestMessageFrame
    )
    {
        _field.Add(0f);
        _field.Begin();
        var data = new AiNetworkSynchronizationData(DriversField.DriverOf(_field.Cars[0]));
        foreach (int frame in localFrames)
            data.AddLocalData(new SynchronizationData { _frameCount = frame });
        data.FindBestDataIndices();
        Assert.False(data.HasUsableData);
        foreach (int frame in messageFrames)
            data.AddSynchronizationData(new SynchronizationData { _frameCount = frame });
        data.FindBestDataIndices();
        Assert.Equal(bestLocalFrame, (int)data.BestLocalData._frameCount);
        Assert.Equal(bestMessageFrame, (int)data.BestMessageData._frameCount);
        Assert.Equal(localFrames[^1] >= messageFrames[^1], data.IsLocalDynamicsInAdvance);
        for (int i = 0; i < 60; i++)
            data.AddSynchronizationData(new SynchronizationData { _frameCount = 2000 + i });
        Assert.Equal(2059f, data.LastMessageData._frameCount);
    }

    private static void SendTarget(KivoAiBehaviour driver, in Moment then, int frame)
    {
        var message = new NetworkClientPlayerTargetCommandMessage(1, driver.Dynamics)
        {
            Time = frame * DynamicsManager.Instance.FixedDeltaTime,
        };
        message.Set(then.Target, then.Velocity, then.AnticipatedVelocity, then.Item, then.Lerp, then.State);
        driver.OnReceiveTargetCommandMessage(message);
    }

    private List<Moment> DriveFirst(CarDynamics car, float? aside)
    {
        var person = new Driver { Throttle = 1f };
        (car.IsAutomatic, car.Inputs) = aside is null ? (true, null) : (false, person);
        if (aside is null)
            car.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        car.AutoBrakingCoefficient = 1f;
        car.AutoVelocityCoefficient = 1f;
        var message = new NetworkClientPlayerTargetCommandMessage(1, car);
        List<Moment> moments = [];
        while (car.RacingLineAnalyzer!.MainDistance < _line.Length + 200f && moments.Count < 6000)
        {
            DriversField.DriverOf(car).UpdateTargetCommandMessage(message);
            moments.Add(
                new Moment(
                    car.Position,
                    message.TargetPosition,
                    message.LongitudinalVelocity,
                    message.AnticipatedVelocity,
                    message.RacingLineItemIndex,
                    message.RacingLineLerpCoefficient,
                    message.VehicleStatus
                )
            );
            int ahead = (int)((10f + car.LongitudinalVelocity * 0.25f) / Lines.Spacing);
            RacingLineItem item = _line.Item((car.RacingLineAnalyzer.NearestItem!.Index + ahead) % _line.ItemCount);
            person.Steering = car.GetSteeringControlPositionFromTarget(item.Position + item.Right * (aside ?? 0f));
            _field.Step();
        }
        return moments;
    }
}
