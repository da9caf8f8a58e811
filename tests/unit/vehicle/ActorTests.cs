/*
 * Checks how an Actor turns events and data of its car into race state: marker crossings,
 * collisions, rewind, rival mass and replay statistics. The constructor places one plain car with
 * an Actor for each test case. Tests then set values on the car's Dynamics or call the actor, and
 * read the result from either side. Write captures what the actor serializes, so that a test can
 * compare the bytes or feed them back.
 */
using Vehicle;
using Zorvik.Serialization;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class ActorTests : EngineTest
{
    private readonly Actor _actor;
    /// <summary>
    /// The names of the scene objects are what the crossing test finds in the events.
    /// </summary>
    private readonly IRaceMarker[] _markers = [Mark<RaceStart>("start"), Mark<RaceCheckpoint>("first"), Mark<RaceCheckpoint>("second")];
    private readonly List<string> _received = [];

    public ActorTests()
    {
        // The actor is added and initialized in the callback, before the car is placed on the
        // ground.
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        _actor = RoadCar.Place(car, Vector3.Zero, 0f, RoadCar.MakePlain()).GetComponent<Actor>()!;
    }

    [Fact]
    public void CheckpointCrossingsAreReportedAsRaceMarkers()
    {
        _actor.RaceMarkerCrossedEventHandler += (_, crossed) =>
            _received.Add($"{crossed.RaceMarker!.Name}, then {crossed.NextRaceMarker?.Name ?? "none"}");
        _actor.RaceEndMarkerCrossedEventHandler += (_, crossed) => _received.Add($"end at {crossed.RaceMarker!.Name}");
        _actor.StartRaceMode();
        _actor.SetCheckpointSequence(_markers, [], raceLapCount: 2);
        Cross(-1, lap: 0);
        Cross(4, lap: 1);
        Cross(6, lap: 2);
        // Marker numbers run on across laps and wrap at three: -1 stands for the last marker, 4
        // for index 1 and 6 for index 0. On the final crossing the end event comes first, and the
        // marker event then has no next marker.
        Assert.Equal(["second, then start", "first, then second", "end at start", "start, then none"], _received);
        // A race that is already finished cannot be finished a second time.
        Assert.True(_actor.IsRaceFinished && !_actor.TryFinishRace(heroFrameCount: 100f));

        _actor.Restart();
        Assert.Equal((false, 0f), (_actor.IsRaceFinished, _actor.RaceTime));
        _actor.StopRaceMode();
        _actor.PostStopRaceMode();
        // Outside race mode a crossing is not passed on, so the count stays at four.
        Cross(1, lap: 0);
        Assert.Equal(4, _received.Count);

        void Cross(int marker, int lap)
        {
            _actor.Dynamics.RaiseCheckpointCrossedEvent(
                isNextCheckpoint: true,
                distance: 0f,
                raceLapCount: 2,
                lap,
                marker,
                elapsedTime: 0f,
                isLapFinished: marker % 3 == 0,
                isRaceFinished: lap == 2,
                marker + 1,
                willStartNewLap: false,
                willFinishRace: false,
                marker
            );
            _actor.Dynamics.RaiseCheckpointCrossedEvents();
        }
    }

    /// <summary>The ground is a road or a kerb. Null means that the car touches a wall instead.</summary>
    [Theory]
    [InlineData(null, false, true)]
    [InlineData(TrackMaterialCategory.Road, false, false)]
    [InlineData(TrackMaterialCategory.Road, true, true)]
    [InlineData(TrackMaterialCategory.Rumble, true, false)]
    public void GroundContactIsCollisionOnlyWhileLanding(TrackMaterialCategory? ground, bool isLanding, bool isHit)
    {
        _actor.Dynamics.IsLanding = isLanding;
        var surface = new TrackMaterialData { IsGround = ground is not null, MaterialCategory = ground ?? TrackMaterialCategory.Obstacle };
        // A wall always counts as a hit. Road counts only while the car is landing, and a kerb
        // does not count even then.
        Assert.Equal(isHit, _actor.IsCollision(surface));
    }

    [Fact]
    public void RewindReturnsRemovedCarToRace()
    {
        // Only opponents stop colliding when they are removed from the race.
        _actor.Dynamics.IsHero = false;
        _actor.HasCollision = true;
        byte[] racing = Write(_actor.TryWriteRewindData);
        // The size announced for rewind data must match the number of bytes written.
        Assert.Equal((_actor.GetRewindDataSize(), 18), (racing.Length, 18));
        _actor.RaceRanking = 4;
        // Removing the car from the race switches off its collision in the dynamics, which the
        // second snapshot then records.
        _actor.ForceInactive = true;
        Assert.False(_actor.Dynamics.HasCollision);
        byte[] gone = Write(_actor.TryWriteRewindData);
        // Reading the earlier snapshot must undo the removal, the collision change and the ranking
        // together, and the later one must bring them all back.
        Assert.True(_actor.TryReadRewindData(new SerializationReader(racing), timeOffset: 0f));
        Assert.False(_actor.ForceInactive);
        Assert.True(_actor.Dynamics.HasCollision);
        Assert.Equal(0, _actor.RaceRanking);
        _actor.TryReadRewindData(new SerializationReader(gone), timeOffset: 0f);
        Assert.True(_actor.ForceInactive);
        Assert.False(_actor.Dynamics.HasCollision);
        Assert.Equal(4, _actor.RaceRanking);
    }

    /// <summary>Rivals on a recorded path are heavier than usual, but not while the path is being recorded.</summary>
    [Theory]
    [InlineData(false, false, 3f)]
    [InlineData(false, true, 1f)]
    [InlineData(true, false, 1f)]
    public void RivalsOnRecordedPathAreHeavier(bool isHero, bool isBakingData, float mass)
    {
        _actor.Dynamics.IsHero = isHero;
        _actor.LoadWayData(isBakingData);
        // Only a rival outside recording gets the coefficient 3. The hero and a car whose path is
        // being recorded stay at 1.
        Assert.Equal(mass, _actor.Dynamics.OpponentMassCoefficient);
    }

    /// <summary>A replay may contain the statistics of its driver's car.</summary>
    [Fact]
    public void ReplayContainsCarStatistics()
    {
        // Without statistics the data is a single zero byte, and reading it returns false and
        // leaves Statistics null.
        Assert.Equal([0], Write(_actor.TryWriteReplayData));
        Assert.False(_actor.TryReadReplayData(new SerializationReader([0])) || _actor.Statistics is not null);
        // The record has 29 bytes: a leading 1 that announces statistics, 24 zero bytes and the
        // four bytes of the float that is read as OverallIP.
        byte[] record = [1, .. new byte[24], .. BitConverter.GetBytes(87.5f)];
        Assert.True(_actor.TryReadReplayData(new SerializationReader(record)));
        Assert.Equal(87.5f, _actor.Statistics!.OverallIP);
        Assert.Equal(record, Write(_actor.TryWriteReplayData));
    }

    private static byte[] Write(Func<SerializationWriter, bool> write)
    {
        using var stream = new MemoryStream();
        // The returned bool is ignored, so callers judge the result by its bytes alone.
        write(new SerializationWriter(stream, allowUpdateHeader: false, length: 0));
        return stream.ToArray();
    }

    private static IRaceMarker Mark<T>(string name)
        where T : IRaceMarker, new() => new SceneObject(name).AddComponent<T>();
}
