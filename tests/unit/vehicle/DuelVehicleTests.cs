/*
 * Runs two cars in one game and checks that the second copies the first through the multiplayer
 * messages. The constructor registers the hero's car and its copy with the shared
 * SyncMultiplayerManager and installs a Wire as the network. What the hero sends enters
 * Wire.SendMessage, is relabelled as the rival's, moved one lane aside and queued until
 * Wire.Deliver hands it back. Drive steps the game and the wire together, and Gap measures how far
 * the copy is from its ideal place. Tests that need chosen times or damaged bytes pass their own
 * messages straight to Wire.Receive.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Common;
using Zorvik.Network;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>
/// Tests how a duel synchronises cars. The player's messages return as the rival's, so the rival's car must copy the player's car in the next lane.
/// </summary>
public sealed class DuelVehicleTests : EngineTest
{
    private const int Hero = 1;
    private const int Rival = 2;
    /// <summary>
    /// Sideways distance in metres between the two cars. Wire adds it to the x positions that pass
    /// through, and Gap subtracts it again, so a perfect copy has a gap of 0.
    /// </summary>
    private const float Lane = 20f;

    private readonly Wire _wire = new();
    private readonly Driver _driver = new() { Throttle = 1f };
    private readonly CarDynamics _car;
    private readonly CarDynamics _copy;
    private readonly NetworkClientPlayer _player;
    private readonly NetworkClientPlayer _rival;
    private readonly DynamicsMultiplayerSettings _settings = new();

    public DuelVehicleTests()
    {
        TrackMeshColliderToMaterial track = RoadCar.MakePlain();
        _car = RoadCar.Make(new Vector3(0f, 0f, -800f), track: track, isHero: true);
        _copy = RoadCar.Make(new Vector3(Lane, 0f, -800f), track: track);
        _car.Inputs = _driver;
        SyncMultiplayerManager.Instance.Wrapper = _wire;
        _player = new NetworkClientPlayer(Hero, isHero: true, isLocal: true, _car, _settings);
        _rival = new NetworkClientPlayer(Rival, isHero: false, isLocal: false, _copy, _settings);
        SyncMultiplayerManager.Instance.TryAddClientPlayer(_player);
        SyncMultiplayerManager.Instance.TryAddClientPlayer(_rival);
    }

    public override void Dispose()
    {
        // The clock tests slow the shared time scale to as little as 0.5. Removing the manager
        // must leave it at 1, so the check has to come after Nullify.
        SyncMultiplayerManager.Nullify();
        Assert.Equal(1f, DynamicsManager.Instance.TimeScale);
        base.Dispose();
    }

    [Fact]
    public void RivalCarFollowsMessagesAndDrivesOnWithoutThem()
    {
        var lost = new List<float>();
        _rival.EventHandler += (_, message) =>
        {
            if (message is NetworkClientPlayerLostPacketMessage packet)
                lost.Add(packet.TimeIntervalBetweenPackets);
        };
        float worst = 0f;
        for (int i = 0; i < 400; i++)
        {
            _driver.Steering = MathF.Sin(i * 0.02f) * 0.1f;
            Drive(1);
            // The first 61 frames don't count, because the copy needs time to receive its first
            // messages and settle.
            if (i > 60)
                worst = MathF.Max(worst, Gap);
        }
        Assert.InRange(worst, 0f, 1f);
        Assert.Empty(lost);
        // A motion message has 121 bytes, so this allows 8 to 10 of them per second, or 968 to
        // 1210 bytes.
        Assert.InRange(_player.MessagesSentLastSecondSize, 8 * 121, 10 * 121);
        // The expected lag of 0.1 s matches the wire's delay of 6 frames at 60 frames per second.
        Assert.True(_player.TryGetAverageLagTimeWithClients(out float lag) && MathF.Abs(lag - 0.1f) < 0.001f);

        _driver.Steering = 0f;
        // New messages are dropped from here on, but those already queued still arrive during the
        // next frames. After 1.5 s the copy must have stopped extrapolating and be simulated as a
        // car of its own, without losing its speed.
        _wire.IsSilent = true;
        Drive(90);
        ExpectError("TryExtrapolateMotion failed for player: 2, AverageDeltaTime: 1");
        Assert.True(_copy is { IsRemoteControlLost: true, IsSimulationDisabled: false });
        Assert.True(_copy.LongitudinalVelocity > 30f);
        // With these 5 s the silence lasts 390 frames, or 6.5 s. By then the wrapper must have
        // been told of cause 3 for player 2.
        Drive(300);
        Assert.Contains("error 2 3", _wire.Calls);

        _wire.IsSilent = false;
        Drive(60);
        // The whole silence is reported as one gap of more than 5 s, not as one loss per missing
        // message.
        Assert.True(lost.Count == 1 && lost[0] > 5f);
        Drive(300);
        Assert.True(_copy is { IsRemoteControlLost: false, IsSimulationDisabled: true });
        Assert.InRange(Gap, 0f, 1f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(144)]
    [InlineData(240)]
    public void RivalCarMovesSmoothlyAtAnyFrameRate(int frameRate)
    {
        Vector3 place = default;
        Vector3 move = default;
        Vector3 sum = default;
        // Counts wire steps of 1/60 s that are due, so the delay stays 0.1 s at any frame rate. At
        // 240 frames per second each frame adds 0.25 and every fourth one delivers; at 144 the
        // third frame reaches 1.25, delivers once and keeps 0.25. The limit is just below 1 so
        // that rounding can't postpone a step.
        double stepsDue = 0.0;
        for (int i = 0; i < 8 * frameRate; i++)
        {
            _driver.Steering = MathF.Sin(i * 1.2f / frameRate) * 0.03f;
            GameLoop.Step(1.0 / frameRate);
            for (stepsDue += 60.0 / frameRate; stepsDue > 0.999; stepsDue--)
                _wire.Deliver();
            Vector3 nextMove = _copy.Transform.Position - place;
            // The change of movement is turned into the car's own axes, so X is sideways and Z is
            // along the car.
            Vector3 jerk = _copy.Transform.InverseTransformDirection(nextMove - move);
            place = _copy.Transform.Position;
            move = nextMove;
            // The first 4 s are left out, as they contain the jump from the default position and
            // the settling of the copy. Max of a vector and its negative gives absolute values, so
            // shaking to and fro doesn't cancel out.
            if (i >= 4 * frameRate)
                sum += Vector3.Max(jerk, -jerk);
        }
        Vector3 mean = sum / (4 * frameRate);
        // The average change of the copy's movement from one frame to the next, in metres.
        Assert.InRange(mean.X, 0f, 0.001f);
        Assert.InRange(mean.Z, 0f, 0.004f);
    }

    [Fact]
    public void MotionLockHornAndResetAreCopiedToTheRemoteCar()
    {
        _car.TryLockMotion(true);
        // Twenty frames are a third of a second, which leaves time for sending and for the wire's
        // 6 frames.
        Drive(20);
        _driver.Steering = 0.5f;
        _car.IsHonking = true;
        Drive(20);
        Assert.True(_copy is { IsMotionLocked: true, IsHonking: true });
        _car.TryLockMotion(false);
        Drive(60);
        Assert.False(_copy.IsMotionLocked);

        // Clears the rival's own value first, so that the one checked below isn't left over from
        // before. Later 99 stands for an id that neither player has, which must end the exemption
        // from collisions.
        _rival.DynamicsIdIgnoreCollision = -1;
        _player.DynamicsIdIgnoreCollision = Hero;
        Drive(20);
        Assert.True(_copy.Collider.IsIgnoringDynamicsCollider(_car, _rival));
        _player.DynamicsIdIgnoreCollision = 99;
        Drive(20);
        Assert.False(_copy.Collider.IsIgnoringDynamicsCollider(_car, _rival));

        _car.BackOnTrack(new LiteMotion { Position = new Vector3(0f, 0f, 300f), Velocity = Vector3.Forward * 15f });
        for (int i = 0; i < 10; i++)
        {
            Drive(1);
            // While the message is still on the wire, the hero has already jumped and the copy
            // hasn't, so the gap is checked from the seventh frame on.
            if (i >= 6)
                Assert.InRange(Gap, 0f, 5f);
        }
        Assert.True(_copy.BackOnTrackContext.IsActive);
        Drive(120);
        Assert.False(_copy.BackOnTrackContext.IsActive);

        int farewells = 0;
        _rival.EventHandler += (_, message) => farewells += message.ClientPlayerMessageType == 0 ? 1 : 0;
        _wire.Disconnect(Rival);
        // The second disconnect of the same player must not raise another farewell.
        _wire.Disconnect(Rival);
        Drive(2);
        Assert.Equal(1, farewells);
        Assert.True(_rival.IsSimulatedLocally);
        Assert.False(_copy.IsControlledRemotely);
        Assert.Contains("local 2", _wire.Calls);
    }

    [Fact]
    public void RemoteAiCarReceivesTargetCommandsFromItsOwnersGame()
    {
        // Silent AIs return false from TryUpdateControls but still fill in and receive target
        // commands. With the flag set on both players, the copy stays simulated and gets a target
        // to drive to instead of being placed.
        var ai = new FakeAi { IsSilent = true };
        _car.AiBehaviour = new FakeAi { IsSilent = true };
        _copy.AiBehaviour = ai;
        _player.UseTargetCommandToSynchronizeRemotely = true;
        _rival.UseTargetCommandToSynchronizeRemotely = true;
        Assert.False(_copy.IsSimulationDisabled);
        Drive(127);
        // Without the wire's 6 frames, 127 frames leave about 2 s, so this is close to 10 commands
        // per second.
        Assert.InRange(ai.TargetsReceived, 17, 21);
    }

    /// <param name="ahead">The number of seconds by which this game is ahead of the rival's game; negative if this game is behind.</param>
    [Theory]
    [InlineData(0.005f, 1f, false, 0f)]
    [InlineData(1.005f, 0.75f, false, 0f)]
    [InlineData(3f, 0.5f, true, 0f)]
    [InlineData(-1.9f, 1f, false, 0f)]
    [InlineData(-2.5f, 1f, false, 2.5f)]
    [InlineData(-100f, 1f, false, 5f)]
    public void GameClockFollowsRivalsClock(float ahead, float timeScale, bool isIncoherent, float jump)
    {
        StepFrames(600);
        float before = _car.Time;
        // The rival's clock reads before - ahead, and the message is stamped 0.1 s earlier. If
        // before is 10 and ahead is 3, the stamp is 6.9. According to the rows, a game that is
        // ahead slows down, while one that is 2.5 s behind jumps forward by the whole difference
        // and one 100 s behind by only 5 s.
        _wire.Receive(MakeMotion(before - ahead - 0.1f, lag: 0.05f));
        Assert.Equal(timeScale, DynamicsManager.Instance.TimeScale, 0.001f);
        Assert.Equal(isIncoherent, _copy.IsMovingIncoherently);
        Assert.Equal(jump, _car.Time - before, 0.1f);

        // Messages can't move the clock more than 5 s ahead of the real time. A message without a known lag changes nothing.
        _wire.Receive(MakeMotion(_car.Time + 100f, lag: 0.05f));
        Assert.InRange(_car.Time, before, before + 5.1f);
        float now = _car.Time;
        _wire.Receive(MakeMotion(now + 3f, lag: -1f));
        Assert.Equal(now, _car.Time, 0.1f);
    }

    /// <summary>This game stalls while the rival drives on.</summary>
    /// <param name="stall">The length of the stall in seconds.</param>
    /// <param name="pace">The speed of this game after the stall, relative to the rival's game.</param>
    [Theory]
    [InlineData(0.9f, 1f)]
    [InlineData(1.9f, 1f)]
    [InlineData(4f, 1f)]
    [InlineData(1.2f, 0.8f)]
    public void StalledGameKeepsConnectionToRival(float stall, float pace)
    {
        // Uses the limit from the game's settings records, so the stalls are judged by that value
        // and not by the one in a new settings object.
        _settings._minTimeOffset = SettingsRecords.BuildFramework().Description!.DynamicsMultiplayerSettings.MinTimeOffset;
        float now = 0f;
        for (int i = 0; i < 60 * 12; i++)
        {
            StepFrames(1);
            // This is the rival's clock, while the local game advances by one ordinary frame each
            // time. The stall falls into frame 300, which also sends a message because 300 is
            // divisible by 6. At a pace of 0.8 the rival gains 1/48 s per local frame, so over the
            // last 419 frames it draws ahead by another 1.7 s or so.
            now +=
                i < 300 ? 1f / 60f
                : i == 300 ? stall
                : 1f / 60f / pace;
            if (i % 6 == 0)
                _wire.Receive(MakeMotion(now - 0.1f, lag: 0.05f));
        }
        Assert.DoesNotContain(_wire.Calls, static call => call.StartsWith("error", StringComparison.Ordinal));
        Assert.False(_copy.IsRemoteControlLost);
    }

    [Fact]
    public void InvalidMessagesDoNotMoveCars()
    {
        Drive(60);
        (int Offset, byte[] Bytes)[] faults =
        [
            (10, BitConverter.GetBytes(float.NaN)),
            (22, new byte[12]),
            (38, BitConverter.GetBytes(float.PositiveInfinity)),
            (66, [12]),
            (88, BitConverter.GetBytes(float.NaN)),
            (100, new byte[16]),
        ];
        Vector3 place = _copy.Position;
        // Each fault overwrites one place in an otherwise valid message. Offset 88 is the x
        // position that Wire also shifts, and byte 66 is 11 in a normal motion message. No frame
        // is stepped before the comparison, so the copy's position must stay exactly equal.
        foreach ((int offset, byte[] bytes) in faults)
        {
            byte[] message = MakeMotion(_car.Time, lag: 0.05f);
            bytes.CopyTo(message, offset);
            _wire.Receive(message);
        }
        // These are one byte too short and one byte too long for the 121 bytes of a motion
        // message.
        _wire.Receive(MakeMotion(_car.Time, lag: 0.05f)[..120]);
        _wire.Receive([.. MakeMotion(_car.Time, lag: 0.05f), 0]);
        Assert.Equal(place, _copy.Position);
        var placement = new NetworkClientPlayerBackOnTrackMessage(Rival);
        placement.LiteMotion.Position = new Vector3(Lane, 0f, 0f);
        var target = new NetworkClientPlayerTargetCommandMessage(Rival, _car);
        target.Set(Vector3.One, 1f, 2f, -1, 1f, 3);
        byte[][] sound =
        [
            MakeMotion(_car.Time, lag: 0.05f),
            new NetworkClientPlayerLockedMotionMessage(Rival).ToDataBuffer(),
            placement.ToDataBuffer(),
            target.ToDataBuffer(),
            new NetworkClientPlayerRaceFinishedMessage(Rival, 80f, isTemporary: false).ToDataBuffer(),
        ];
        float[] wild = [float.NaN, float.MaxValue, 1e20f, -1e6f, BitConverter.Int32BitsToSingle(int.MaxValue)];
        // The fixed seed makes a failure repeatable.
        var random = new Random(3);
        for (int i = 0; i < 3000; i++)
        {
            // The array is copied so that damage doesn't build up in the valid samples. A quarter
            // of the messages is cut, possibly to length 0, a quarter gets a wild float and half
            // get one flipped bit. The last two kinds change nothing before byte 5, so the rival's
            // id in byte 1 survives and the message still reaches the copy.
            byte[] message = [.. sound[random.Next(sound.Length)]];
            if (i % 4 == 0)
                message = message[..random.Next(message.Length)];
            else if (i % 4 == 1)
                BitConverter.GetBytes(wild[random.Next(wild.Length)]).CopyTo(message, random.Next(5, message.Length - 4));
            else
                message[random.Next(5, message.Length)] ^= (byte)(1 << random.Next(8));
            _wire.Receive(message);
            // Stepping now and then lets the physics work with whatever was accepted, so bad
            // values can spread to where the assertion sees them.
            if (i % 20 == 0)
                StepFrames(1);
            Assert.True(_copy.Position.IsFinite() && _copy.Velocity.IsFinite() && _car.Position.IsFinite());
        }
        // Afterwards valid messages work as before.
        _car.BackOnTrack(new LiteMotion { Velocity = Vector3.Forward * 15f });
        Drive(200);
        Assert.InRange(Gap, 0f, 1f);
        while (Errors.Count > 0)
            ExpectError("for player: 2");
    }

    /// <summary>Other devices expect exactly these bytes.</summary>
    [Fact]
    public void NetworkMessagesKeepTheirByteFormat()
    {
        byte[] motion = new NetworkClientPlayerMotionMessage(7) { SteeringControlAngle = 2f }.ToDataBuffer();
        Assert.Equal(121, motion.Length);
        // The angle of 2 was limited to a quarter turn before it was written.
        Assert.Equal(1.5707964f, BitConverter.ToSingle(motion, 18));
        Assert.Equal(11, motion[66]);
        Assert.Equal(0xFF, motion[120]);
        var locked = new NetworkClientPlayerLockedMotionMessage(7);
        Assert.Equal(float.MinValue, BitConverter.ToSingle(locked.ToDataBuffer(), 43));
        locked.CountDownTime = 3f;
        // Bytes 43 to 46 hold float.MinValue until a countdown is set. Setting one changes the
        // value but not the size.
        Assert.Equal((48, 0f), (locked.Size, BitConverter.ToSingle(locked.ToDataBuffer(), 43)));
        var target = new NetworkClientPlayerTargetCommandMessage(7, _car);
        Assert.False(target.IsValid);
        target.Set(Vector3.One, 1f, 2f, -1, 1.4f, 3);
        Assert.True(target.IsValid);
        byte[] bytes = target.ToDataBuffer();
        Assert.Equal(48, bytes.Length);
        // The coefficient of 1.4 is limited to 1, and the status follows it as a 16-bit number.
        Assert.Equal(1f, BitConverter.ToSingle(bytes, 42));
        Assert.Equal(3, BitConverter.ToInt16(bytes, 46));
        Assert.Equal(62, new NetworkClientPlayerBackOnTrackMessage(7).ToDataBuffer().Length);
        Assert.Equal(22, new NetworkClientPlayerRaceFinishedMessage(7, 80f, isTemporary: false).ToDataBuffer().Length);
    }

    /// <summary>
    /// Builds a valid motion message from the rival at the start of its lane. The lag goes directly
    /// into the finished bytes at offset 14, so a test can also send a negative one, meaning
    /// unknown.
    /// </summary>
    private static byte[] MakeMotion(float time, float lag)
    {
        var message = new NetworkClientPlayerMotionMessage(Rival) { Time = time };
        message.LiteMotion.Position = new Vector3(Lane, 0f, 0f);
        byte[] bytes = message.ToDataBuffer();
        BitConverter.GetBytes(lag).CopyTo(bytes, 14);
        return bytes;
    }

    private float Gap => (_copy.Position - _car.Position - new Vector3(Lane, 0f, 0f)).Length;

    /// <summary>
    /// Steps the game first, so a message sent in this frame is already one frame old when the loop
    /// ends.
    /// </summary>
    private void Drive(int frameCount)
    {
        for (int i = 0; i < frameCount; i++)
        {
            StepFrames(1);
            _wire.Deliver();
        }
    }

    /// <summary>Delivers the hero's messages a little later, as if the rival had sent them.</summary>
    private sealed class Wire : ISyncMultiplayerWrapper
    {
        private const int Delay = 6;

        private readonly Queue<(int Frame, byte[] Message)> _messages = [];
        private int _frame;

        public event Action<byte[]>? ReceiveMessage;
        public event Action<int>? DisconnectPlayer;
        public event Action<int, int>? ChangePlayerId;

        public bool IsConnected => true;
        public int PingInMilliseconds => 100;
        public IReadOnlyList<RacerData> RacerDataArray { get; } = [new(Hero, 0, true, true), new(Rival, 1, false, false)];
        public bool IsSilent { get; set; }
        public List<string> Calls { get; } = [];

        public void SendMessage(byte[] message, bool isReliable)
        {
            // The bytes are altered and then wait in the queue, so the sender's array must not be
            // shared. Replacing one byte is enough for the id, as both ids are small.
            byte[] copy = [.. message];
            copy[1] = Rival;
            // Offset of the x position in messages that carry one. The others get -1 and pass
            // without a shift.
            int place = (NetworkClientPlayerMessageType)message[5] switch
            {
                NetworkClientPlayerMessageType.Motion => 88,
                NetworkClientPlayerMessageType.BackOnTrack or NetworkClientPlayerMessageType.MotionReinitialized => 30,
                _ => -1,
            };
            if (place > 0)
                BitConverter.GetBytes(BitConverter.ToSingle(copy, place) + Lane).CopyTo(copy, place);
            if (!IsSilent)
                _messages.Enqueue((_frame + Delay, copy));
        }

        public void Deliver()
        {
            _frame++;
            // The delay is the same for all messages, so the queue is in order of arrival and
            // checking its front is enough. A message sent at frame 10 leaves at frame 16. If the
            // game is stepped without Deliver, the frame stands still and the waiting messages
            // later fall due together.
            while (_messages.TryPeek(out (int Frame, byte[] Message) next) && next.Frame <= _frame)
                Receive(_messages.Dequeue().Message);
        }

        /// <summary>
        /// Throws if nobody has subscribed, so the wire must first be set as the manager's wrapper.
        /// </summary>
        public void Receive(byte[] message) => ReceiveMessage!(message);

        public void Disconnect(int id) => DisconnectPlayer!(id);

        public void ChangeId(int from, int to) => ChangePlayerId!(from, to);

        public void SimulationLocallySetted(int clientId) => Calls.Add($"local {clientId}");

        public void NetworkError(int clientId, int causeId, int dataInMilliseconds) => Calls.Add($"error {clientId} {causeId}");
    }
}
