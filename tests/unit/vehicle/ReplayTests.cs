using Zorvik.Common;
using Zorvik.Serialization;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Recording and replaying a complete car.</summary>
public sealed class ReplayTests : EngineTest
{
    private readonly TrackMeshColliderToMaterial _track = RoadCar.MakePlain();

    public override void Dispose()
    {
        DynamicsManager.Instance.TimeScale = 1f;
        base.Dispose();
    }

    /// <summary>
    /// Time scales below 1 occur in duels. In the mode Determinist, the driver never releases the throttle. Pressing it again would take several
    /// frames, and a partly pressed pedal is recorded as released.
    /// </summary>
    [Theory]
    [InlineData(ReplayMode.Keyframe, 1f, 0.5f)]
    [InlineData(ReplayMode.Keyframe, 0.5f, 0.5f)]
    [InlineData(ReplayMode.Keyframe, 0.8f, 0.5f)]
    [InlineData(ReplayMode.Determinist, 1f, 0.5f)]
    [InlineData(ReplayMode.Determinist, 0.8f, 0.5f)]
    public void ReplayFollowsRecordedPositions(ReplayMode mode, float timeScale, float tolerance)
    {
        DynamicsManager.Instance.TimeScale = timeScale;
        CarDynamics car = MakeWaitingCar(out Driver driver);
        Assert.True(car.TryStartWritingReplay(mode, hasRewindMode: false));
        driver.Throttle = 1f;
        StepFrames(60);
        car.TryLockMotion(false);
        var way = new List<(float Frame, Vector3 Place)>();
        for (int i = 0; i < 900; i++)
        {
            if (mode == ReplayMode.Keyframe)
            {
                driver.Throttle = i % 400 < 300 ? 1f : 0f;
                driver.Brake = i % 400 > 330 ? 1f : 0f;
            }
            driver.Steering = i < 500 ? 0f : MathF.Sin(i * 0.02f) * 0.3f;
            StepFrames(1);
            way.Add((car.ReplayWriter!.FrameCount, car.Position));
        }
        byte[] content = Stop(car);

        CarDynamics ghost = MakeWaitingCar(out _);
        Assert.True(ghost.TryStartReadingReplay(isMotionLocked: true, content, hasRewindMode: false));
        StepFrames(30);
        ghost.TryLockMotion(false);
        float worst = 0f;
        int seen = 0;
        for (; seen < way.Count; seen++)
        {
            StepFrames(1);
            if (!ghost.IsReadingReplay)
                break;
            Assert.Equal(way[seen].Frame, ghost.ReplayReader!.FrameCount, 0.01f);
            worst = MathF.Max(worst, (ghost.Position - way[seen].Place).Length);
        }
        Assert.InRange(seen, way.Count - 3, way.Count);
        Assert.InRange(worst, 0f, tolerance);
    }

    [Fact]
    public void CarKeepsRollingAfterReplayEnds()
    {
        CarDynamics car = MakeWaitingCar(out Driver driver);
        car.TryLockMotion(false);
        car.TryStartWritingReplay(ReplayMode.Keyframe, hasRewindMode: false);
        StepFrames(30);
        driver.Throttle = 1f;
        StepFrames(200);
        float speed = car.LongitudinalVelocity;
        byte[] content = Stop(car);
        CarDynamics ghost = MakeWaitingCar(out _);
        ghost.TryLockMotion(false);
        ghost.TryStartReadingReplay(isMotionLocked: false, content, hasRewindMode: false);
        Await(() => !ghost.IsReadingReplay);
        StepFrames(30);
        Assert.InRange(ghost.LongitudinalVelocity, speed * 0.8f, speed * 1.1f);
    }

    /// <summary>The recording ends while the car is still waiting for the start.</summary>
    [Theory]
    [InlineData(ReplayMode.Keyframe)]
    [InlineData(ReplayMode.Empty)]
    [InlineData(ReplayMode.Determinist)]
    public void RecordingThatEndsBeforeStartCanBeReplayed(ReplayMode mode)
    {
        CarDynamics car = MakeWaitingCar(out _);
        car.TryStartWritingReplay(mode, hasRewindMode: false);
        StepFrames(7);
        byte[] content = Stop(car);
        CarDynamics ghost = MakeWaitingCar(out _);
        Assert.True(ghost.TryStartReadingReplay(isMotionLocked: true, content, hasRewindMode: false));
        int ends = 0;
        ghost.ReplayEventHandler += (_, eventType) => ends += eventType == EventType.ReplayStop ? 1 : 0;
        StepFrames(20);
        Assert.True(ghost.IsReadingReplay);
        ghost.TryLockMotion(false);
        StepFrames(20);
        Assert.Equal(mode == ReplayMode.Empty ? (true, 0) : (false, 1), (ghost.IsReadingReplay, ends));
        Assert.Equal(-502.6f, ghost.Position.Z, 0.1f);
    }

    [Fact]
    public void RewindRemovesUndoneDriveFromRecording()
    {
        CarDynamics car = MakeWaitingCar(out Driver driver);
        var notes = new Notes();
        car.AddReplayUserData(notes);
        car.TryStartWritingReplay(ReplayMode.Keyframe, hasRewindMode: true);
        car.TryLockMotion(false);
        driver.Throttle = 1f;
        StepFrames(200);
        BaseReplayWriter writer = car.ReplayWriter!;
        Assert.False(writer.TryAddCheckpoint(0, distance: 4.9f));
        Assert.True(writer.TryAddCheckpoint(1, distance: 5f));
        StepFrames(100);
        float frame = writer.FrameCount;
        Vector3 place = car.Position;
        driver.Steering = 0.3f;
        StepFrames(200);
        Assert.True(writer.TryAddCheckpoint(2, distance: 400f));

        car.IsRewinding = true;
        while (writer.FrameCount > frame)
            Assert.True(car.TryRewind((frame - writer.FrameCount) / 60f - 0.001f, updateGround: false));
        car.IsRewinding = false;
        Assert.Equal(0f, (car.Position - place).Length, 1f);
        driver.Steering = 0f;
        driver.Throttle = 0f;
        driver.Brake = 1f;
        StepFrames(60);
        float end = car.Position.Z;
        byte[] content = Stop(car);

        Assert.True(BaseReplayReader.TryReadCheckpointFrameCounts(content, out float[]? checkpoints));
        Assert.Equal([200f], checkpoints!);
        Assert.Equal(content.Length, BitConverter.ToInt32(content));
        float[] distances = KeyframeReplayReader.ReadRacingLineDistances(content);
        Assert.Equal(359, distances.Length);

        CarDynamics ghost = MakeWaitingCar(out _);
        ghost.AddReplayUserData(notes);
        Assert.True(ghost.TryStartReadingReplay(isMotionLocked: false, content, hasRewindMode: false) && notes.IsRead);
        StepFrames(330);
        Assert.True(ghost.IsReadingReplay && MathF.Abs(ghost.Position.X) < 0.5f);
        Await(() => !ghost.IsReadingReplay);
        Assert.Equal(end, ghost.Position.Z, 0.5f);
    }

    /// <summary>
    /// After the replay has ended, the car drives on by itself. Rewinding first undoes this drive, and then continues in the replay.
    /// </summary>
    [Fact]
    public void RewindAfterTheEndOfAReplayReturnsToTheReplay()
    {
        CarDynamics car = MakeWaitingCar(out Driver driver);
        car.TryStartWritingReplay(ReplayMode.Keyframe, hasRewindMode: false);
        car.TryLockMotion(false);
        driver.Throttle = 1f;
        StepFrames(100);
        CarDynamics ghost = MakeWaitingCar(out _);
        ghost.TryLockMotion(false);
        ghost.TryStartReadingReplay(isMotionLocked: false, Stop(car), hasRewindMode: true);
        BaseReplayReader reader = ghost.ReplayReader!;
        Await(() => !ghost.IsReadingReplay);
        float end = reader.FrameCount;
        StepFrames(5);
        ghost.IsRewinding = true;
        foreach ((int frames, int left) in new[] { (-3, 0), (-5, 3), (2, 1), (6, 0), (-20, 15) })
        {
            Assert.True(ghost.TryRewind((frames + 0.5f) / 60f, updateGround: false));
            Assert.Equal((end - left, left > 0), (reader.FrameCount, reader.IsReading));
        }
        ghost.IsRewinding = false;
        StepFrames(10);
        Assert.Equal(end - 5f, reader.FrameCount);
    }

    [Fact]
    public void RecordingAndReplayingAllocateNothing()
    {
        CarDynamics car = MakeWaitingCar(out Driver driver);
        car.TryStartWritingReplay(ReplayMode.Keyframe, hasRewindMode: true);
        car.TryLockMotion(false);
        driver.Throttle = 1f;
        StepFrames(300);
        BaseReplayWriter writer = car.ReplayWriter!;
        Assert.Equal(0, Measure(() => writer.TryWrite(1f), count: 50));
        byte[] content = Stop(car);
        CarDynamics ghost = MakeWaitingCar(out _);
        ghost.TryStartReadingReplay(isMotionLocked: false, content, hasRewindMode: true);
        StepFrames(100);
        BaseReplayReader reader = ghost.ReplayReader!;
        Assert.Equal(0, Measure(() => reader.TryRead(1f), count: 100));

        static long Measure(Func<bool> step, int count)
        {
            step();
            return Allocations.Of(() =>
            {
                for (int i = 0; i < count; i++)
                    Assert.True(step());
            });
        }
    }

    /// <summary>Ghosts of other players come over the network.</summary>
    [Theory]
    [InlineData(ReplayMode.Keyframe)]
    [InlineData(ReplayMode.Empty)]
    [InlineData(ReplayMode.Determinist)]
    public void DamagedRecordingsAreRejectedOrHarmless(ReplayMode mode)
    {
        CarDynamics car = MakeWaitingCar(out Driver driver);
        car.TryStartWritingReplay(mode, hasRewindMode: false);
        StepFrames(5);
        car.TryLockMotion(false);
        driver.Throttle = 1f;
        StepFrames(100);
        car.ReplayWriter!.TryAddCheckpoint(1, distance: 50f);
        byte[] whole = Stop(car);
        CarDynamics ghost = MakeWaitingCar(out _);
        var random = new Random(5);
        int refused = 0;
        const int attempts = 400;
        float[] wild = [float.NaN, float.MaxValue, 1e20f, BitConverter.Int32BitsToSingle(int.MaxValue), BitConverter.Int32BitsToSingle(-1)];
        for (int i = 0; i < attempts; i++)
        {
            byte[] content = [.. whole];
            if (i % 4 == 0)
                content = content[..random.Next(content.Length)];
            else if (i % 4 == 1)
                BitConverter.GetBytes(wild[random.Next(wild.Length)]).CopyTo(content, random.Next(content.Length - 4));
            else if (i % 4 == 2)
                content[random.Next(30)] = (byte)random.Next(4);
            else
                content[random.Next(content.Length)] = (byte)random.Next(256);
            long before = GC.GetAllocatedBytesForCurrentThread();
            bool isStarted = ghost.TryStartReadingReplay(isMotionLocked: false, content, hasRewindMode: false);
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
            if (!isStarted)
            {
                refused++;
                continue;
            }
            StepFrames(3);
            Assert.True(ghost.Position.IsFinite() && ghost.Velocity.IsFinite());
        }
        Assert.InRange(refused, attempts / 4, attempts);
        Assert.True(ghost.TryStartReadingReplay(isMotionLocked: false, whole, hasRewindMode: false));
        StepFrames(90);
        Assert.InRange((ghost.Position - new Vector3(0f, 0f, -500f)).Length, 0f, mode == ReplayMode.Empty ? 3f : 15f);
    }

    /// <summary>Each version has its own format.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    public void OldRecordingVersionsStillPlay(int version)
    {
        byte[] content = Write(version);
        var notes = new Notes();
        CarDynamics ghost = MakeWaitingCar(out _);
        ghost.AddReplayUserData(notes);
        ghost.TryLockMotion(false);
        Assert.True(ghost.TryStartReadingReplay(isMotionLocked: false, content, hasRewindMode: false));
        Assert.Equal(version >= 3, notes.IsRead);
        StepFrames(15);
        Assert.Equal(15f, ghost.Position.Z, 0.01f);
        Assert.Equal(version == 3, !BaseReplayReader.TryReadCheckpointFrameCounts(content, out float[]? checkpoints));
        if (checkpoints is not null)
            Assert.Equal([7f], checkpoints);
        if (version >= 5)
        {
            float[] distances = KeyframeReplayReader.ReadRacingLineDistances(content);
            Assert.Equal(31, distances.Length);
            Assert.Equal(19f, distances[19]);
            Assert.Equal(20f, distances[20]);
            Assert.Equal(22f, distances[21]);
            Assert.Equal(40f, distances[30]);
        }
        else
            Assert.Throws<InvalidDataException>(() => KeyframeReplayReader.ReadRacingLineDistances(content));
        StepFrames(20);
        Assert.False(ghost.IsReadingReplay);
        Assert.Equal(40f, MathF.Round(ghost.ReplayReader!.RacingLineDistance));
    }

    /// <summary>Writes a recording of a drive along z: 20 frames of one metre each, then 10 frames of two metres each.</summary>
    private static byte[] Write(int version)
    {
        SerializationWriter writer = SerializationWriter.CreateInstance(100, allowUpdateHeader: true, length: -1);
        writer.Write((byte)ReplayMode.Keyframe);
        writer.Write(version);
        writer.Write(0.5f);
        if (version >= 6)
            writer.Write((byte)0);
        if (version == 3)
            new Notes().TryWriteReplayData(writer);
        int positions = (int)writer.BaseStream.Position;
        writer.Write(0);
        if (version >= 4)
            writer.Write(0);
        new CarMotion { GearBoxRatioId = GearBoxRatio.First }.Serialize(writer);
        writer.Write(false);
        foreach ((float place, byte frames) in new (float, byte)[] { (0f, 0), (20f, 20), (40f, 10) })
        {
            writer.Write(place);
            var (position, velocity) = (new Vector3(0f, 0f, place), new Vector3(0f, 0f, 60f));
            if (version >= 5)
            {
                new LiteMotion { Position = position, Velocity = velocity }.Serialize(writer);
            }
            else
            {
                new CarMotion
                {
                    Position = position,
                    Velocity = velocity,
                    GearBoxRatioId = GearBoxRatio.First,
                }.Serialize(writer);
            }
            if (frames == 0)
                continue;
            writer.Write(frames);
            if (version >= 7)
                writer.Write(false);
            if (version >= 7)
                writer.Write((byte)GearBoxRatio.Third);
            if (version >= 8)
                writer.Write(0.25f);
        }
        int checkpoints = (int)writer.BaseStream.Position;
        if (version == 1)
            writer.Write((int[])[7]);
        else
            writer.Write((float[])[7f]);
        int user = (int)writer.BaseStream.Position;
        if (version >= 4)
            new Notes().TryWriteReplayData(writer);
        writer.UpdateHeader();
        writer.BaseStream.Position = positions;
        writer.Write(checkpoints);
        if (version >= 4)
            writer.Write(user);
        return ((MemoryStream)writer.BaseStream).ToArray();
    }

    private CarDynamics MakeWaitingCar(out Driver driver)
    {
        CarDynamics car = RoadCar.Make(new Vector3(0f, 0f, -500f), track: _track, isHero: true);
        driver = new Driver();
        car.Inputs = driver;
        car.TryLockMotion(true);
        return car;
    }

    private static byte[] Stop(CarDynamics car)
    {
        Assert.True(car.TryStopWritingReplay(out byte[]? content, disposeReplayWriter: true));
        EngineObject.DestroyNow(car.SceneObject);
        return content!;
    }

    private sealed class Notes : IReplayUserData
    {
        public bool IsRead { get; private set; }

        public bool TryWriteReplayData(SerializationWriter writer)
        {
            writer.Write("slicks");
            return true;
        }

        public bool TryReadReplayData(SerializationReader reader) => IsRead = reader.ReadString() == "slicks";
    }
}
