/*
 * Checks how RacingLineAnalyzer follows a car around an oval: distance, laps, checkpoints, wrong
 * way, road width and recovery after jumps. Race builds the cart, its lines and checkpoints, and
 * records the raised events as short texts in _received. Drive then moves the cart along the oval
 * in small steps through Place, which also moves the rivals. The field _way holds the true
 * distance driven, counted on over the laps, and most checks compare the analyser with it. Race
 * must run before Drive, and a changed _radius must be set before Race.
 */
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class RaceProgressTests : EngineTest
{
    private const float Straight = 300f;
    private const float Radius = 100f;
    /// <summary>
    /// The oval's length, 2 * (300 + 314.16), or about 1228 m. It is fixed for a radius of 100 m
    /// and doesn't follow _radius.
    /// </summary>
    private const float Lap = 2f * (Straight + MathF.PI * Radius);

    /// <summary>
    /// Checkpoint texts start with the index, such as "3 lap" or "1 back", and other events are
    /// stored by name. The order is the order of arrival.
    /// </summary>
    private readonly List<string> _received = [];
    private Cart _cart = null!;
    private readonly List<(Cart Cart, float Behind)> _rivals = [];
    private Checkpoint[] _checkpoints = [];
    private RacingLineAnalyzer _analyzer = null!;
    /// <summary>
    /// 1 along the track and -1 against it. It turns the driven distance into a place on the oval.
    /// </summary>
    private float _side = 1f;
    private float _radius = Radius;
    /// <summary>
    /// Keeps growing over the laps and is negative before the start line. A test may change it
    /// alone to make the car leap on its next step.
    /// </summary>
    private float _way;

    /// <summary>Starts a race on the oval.</summary>
    /// <param name="from">The cart's distance from the start line, in metres.</param>
    /// <param name="against">Whether the race runs against the track's direction.</param>
    private void Race(float from, int laps, bool against = false, params int[] checkpoints)
    {
        _side = against ? -1f : 1f;
        _way = from;
        _cart = VehicleModel.MakeCart(Vector3.Zero);
        RacingLine line = Lines.Oval(Straight, _radius, roadSideWidth: 2f);
        RacingLine back = Lines.Oval(Straight, _radius, roadSideWidth: 2f, isReversed: true);
        // Checkpoints are taken from the line in driving direction, so their indices rise as the
        // car advances. The analyser still gets both lines in the same order, and has to find out
        // by itself which one the car follows.
        RacingLine way = against ? back : line;
        if (checkpoints.Length == 0)
            checkpoints = [0, 80, 160];
        // " back" marks a crossing that is undone, where the next checkpoint isn't a later one. "6
        // lap last end" is the crossing that finishes a lap and the race.
        _cart.CheckpointCrossedEventHandler += (_, crossed) =>
            _received.Add(
                $"{crossed.CheckpointIndex}{(crossed.NextCheckpointIndex > crossed.CheckpointIndex ? "" : " back")}{(crossed.IsLapFinished ? " lap" : "")}"
                    + $"{(crossed.WillFinishRace ? " last" : "")}{(crossed.IsRaceFinished ? " end" : "")}"
            );
        _checkpoints = [.. checkpoints.Select((item, i) => Lines.CheckpointAt(way.Item(item), isStart: i == 0))];
        _analyzer = _cart.Analyzer.CreateRacingLineAnalyzer(
            line,
            back,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            _checkpoints,
            laps
        );
        _analyzer.EventHandler += (_, eventType) => _received.Add($"{eventType}");
        // The cart must stand at its starting place before the motion event, because the analyser
        // initializes from its position.
        Place(0f, 0f, looksBack: false);
        _cart.TryRaiseEvent(EventType.MotionInitialized, true);
        // Events from the preparation are dropped, so a test sees only what its own driving
        // causes.
        _received.Clear();
    }

    /// <summary>Adds a rival that stays the given number of metres behind the cart.</summary>
    private Cart AddRival(float behind)
    {
        Cart rival = VehicleModel.MakeCart(Vector3.Zero);
        rival.Analyzer.CreateRacingLineAnalyzer(
            _analyzer.RacingLine,
            _analyzer.ReversedRacingLine,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            _checkpoints,
            raceLapCount: 50
        );
        _rivals.Add((rival, behind));
        // Puts the rival in its place before it is initialized, as Race does with the cart.
        Place(0f, 0f, looksBack: false);
        rival.TryRaiseEvent(EventType.MotionInitialized, true);
        return rival;
    }

    /// <summary>Drives the given distance in steps of at most one metre.</summary>
    /// <param name="side">The distance to the right of the road's middle, in metres.</param>
    private void Drive(float metres, float side = 0f, bool looksBack = false)
    {
        // Rounding up keeps steps at one metre or less, also backwards: -34.5 m takes 35 steps. A
        // distance of 0 takes no step at all, so callers use Place to update a standing car.
        int steps = (int)MathF.Ceiling(MathF.Abs(metres));
        for (int i = 0; i < steps; i++)
            Place(metres / steps, side, looksBack);
    }

    private void Place(float step, float side, bool looksBack)
    {
        _way += step;
        Place(_cart, _way, step, side, looksBack);
        // Rivals mirror the sideways offset, so a weaving cart and its rival are on opposite sides
        // of the line.
        foreach ((Cart rival, float behind) in _rivals)
            Place(rival, _way - behind, step, -side, looksBack);
    }

    private void Place(Cart cart, float way, float step, float side, bool looksBack)
    {
        Vector3 point = Lines.OvalPoint(Straight, _radius, way * _side);
        // A point 0.1 m further along the drive gives the direction. Because _side is applied to
        // both points, it also holds against the track.
        Vector3 ahead = (Lines.OvalPoint(Straight, _radius, (way + 0.1f) * _side) - point).Normalized;
        cart.SetTransform(
            point + Vector3.Cross(Vector3.Up, ahead) * side,
            Quaternion.LookRotation(looksBack ? -ahead : ahead),
            Vector3.Zero
        );
        // One step is one frame at 60 per second. A negative step gives a backward velocity while
        // the car still looks ahead, so reversing and driving the wrong way stay different cases.
        cart.Velocity = ahead * step * 60f;
        // The simulation event comes first, so that the crossings raised on the next line belong
        // to the new position.
        cart.TryRaiseEvent(EventType.ValidSimulationUpdate, false);
        cart.RaiseCheckpointCrossedEvents();
    }

    /// <summary>Another player's car may leap when a message is late, or when the player puts the car back on the track.</summary>
    /// <param name="at">The distance from the start at which the car leaps, in metres.</param>
    [Theory]
    [InlineData(100f)]
    [InlineData(Lap - 40f)]
    [InlineData(Lap - 5f)]
    [InlineData(Lap * 0.5f)]
    public void RemoteCarKeepsRaceProgressAfterPositionJumps(float at)
    {
        // The car either just appears elsewhere, or is also announced as put back on the track.
        foreach (bool isPlaced in new[] { false, true })
        {
            foreach (float leap in new[] { -15f, 15f, 60f, 150f, 300f, 450f })
            {
                Race(from: -20f, laps: 5);
                _cart.IsControlledRemotely = true;
                Drive(20f + at);
                // Only the expected distance changes here. The car itself leaps with the next
                // step, or with SetTransform below.
                _way += leap;
                if (isPlaced)
                {
                    Vector3 point = Lines.OvalPoint(Straight, _radius, _way);
                    _cart.SetTransform(
                        point,
                        Quaternion.LookRotation(Lines.OvalPoint(Straight, _radius, _way + 0.1f) - point),
                        Vector3.Zero
                    );
                    _cart.TryRaiseEvent(EventType.BackOnTrack, true);
                }
                Drive(10f);
                // Right after the leap the analyser may lag by up to 25 m. After a further lap it
                // has to be within 5 m.
                Assert.InRange(_analyzer.MainDistance - _way, -25f, 5f);
                Drive(Lap);
                Assert.InRange(_analyzer.MainDistance - _way, -5f, 5f);
                // Leaps may cross the start line. From Lap - 5, a leap of 450 m ends at two laps
                // and 455 m after the last drive, so the index must be 2.
                Assert.Equal((int)(_way / Lap), _analyzer.RaceLapIndex);
                EngineObject.DestroyNow(_cart.SceneObject);
            }
        }
    }

    /// <summary>Another player's car is put back on the track facing backwards or beside the racing line.</summary>
    /// <param name="side">The distance from the racing line, in metres.</param>
    [Theory]
    [InlineData(true, 0f)]
    [InlineData(false, 25f)]
    public void RemoteCarKeepsItsRacingLineAfterRecovery(bool looksBack, float side)
    {
        foreach (bool against in new[] { false, true })
        {
            Race(from: -20f, laps: 5, against);
            _cart.IsControlledRemotely = true;
            Drive(150f);
            // The car was at 130 m and is put back at 170 m, in a single leap.
            _way += 40f;
            Vector3 point = Lines.OvalPoint(Straight, _radius, _way * _side);
            Vector3 ahead = (Lines.OvalPoint(Straight, _radius, (_way + 0.1f) * _side) - point).Normalized;
            _cart.SetTransform(
                point + Vector3.Cross(Vector3.Up, ahead) * side,
                Quaternion.LookRotation(looksBack ? -ahead : ahead),
                Vector3.Zero
            );
            _cart.TryRaiseEvent(EventType.BackOnTrack, true);
            // The car goes on in the race direction, but keeps facing backwards or stays 25 m
            // aside. Neither may make the analyser switch to the opposite line, which would count
            // the distance the other way.
            Drive(50f, side, looksBack);
            Assert.InRange(_analyzer.MainDistance - _way, -5f, 5f);
            Drive(Lap);
            Assert.InRange(_analyzer.MainDistance - _way, -5f, 5f);
            // The final distance is 220 m more than a lap, so exactly one lap is complete.
            Assert.Equal(1, _analyzer.RaceLapIndex);
            EngineObject.DestroyNow(_cart.SceneObject);
        }
    }

    // The car weaves from side to side, and is rewound and restarted on the way.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LapsAreCountedThroughRewindsAndRestarts(bool against)
    {
        Race(from: -20f, laps: 50, against);
        Assert.Equal(-20f, MathF.Round(_analyzer.MainDistance));
        // The car stands 20 m before the start line, and the first lap has index 0 only after it.
        Assert.Equal(-1, _analyzer.RaceLapIndex);
        Assert.Equal(50f, MathF.Round(_analyzer.RaceMaxMainDistance / Lap));
        const float behind = 30f;
        Cart rival = AddRival(behind);
        // The buffer has room for the data of both analysers, so the cart and its rival are
        // rewound together.
        using var history = new Rewinder(2 * _analyzer.GetRewindDataSize(), 901, [_analyzer, rival.RacingLineAnalyzer!]);
        for (int lap = 0; lap < 5; lap++)
            Drive(Lap);
        // Five laps from -20 m end just before the line. With three checkpoints a lap, the fourth
        // lap ended at index 12, and 13 and 14 followed.
        Assert.Equal("12 lap", _received[^3]);
        // The cars are moved back before the restart events, because the analysers take their new
        // distance from where the cars stand.
        _way = -20f;
        Place(0f, 0f, looksBack: false);
        _cart.TryRaiseEvent(EventType.Restart, true);
        rival.TryRaiseEvent(EventType.Restart, true);
        Assert.Equal((-20f, -1), (MathF.Round(_analyzer.MainDistance), _analyzer.RaceLapIndex));
        _received.Clear();

        int crossed = -1;
        for (int step = 0; !_analyzer.IsRaceFinished; step++)
        {
            Drive(1f, side: 3f * MathF.Sin(step * 0.01f));
            // One record is written for each metre driven, so a count of records is also a
            // distance.
            history.TryWriteUserData();
            history.WriteData();
            AssertDistance();
            Assert.False(_analyzer.IsOnWrongWay || !_analyzer.IsInWidthLimit);
            // Every 1500 m the car is taken back 800 m, so each round gains 700 m and the race
            // still ends.
            if (step % 1500 == 1499)
            {
                history.StartRewinding();
                float way = _way;
                for (int i = 0; i < 20; i++)
                {
                    // The offset is passed by reference, and the distance is corrected by what the
                    // call leaves in it.
                    int offset = -40;
                    history.TryRewind(ref offset);
                    history.TryReadUserData(0f);
                    _way += offset;
                }
                history.StopRewinding();
                // Twenty times 40 records make 800 m. All steps are whole metres, so the floats
                // compare exactly.
                Assert.Equal(way - 800f, _way);
                AssertDistance();
            }
            // Rewinding may have undone checkpoints. Their events are fetched now, before the car
            // moves on and crosses the same ones again.
            _cart.RaiseCheckpointCrossedEvents();
            // Only checkpoint texts start with a digit, which keeps the other events out of the
            // count.
            foreach (string each in _received.Where(static each => char.IsDigit(each[0])))
            {
                int index = int.Parse(each.Split(' ')[0]);
                // A forward crossing must be the next index, and an undone one must be the latest.
                // After 7, "7 back" leads to 6, and then 7 is expected again. A skipped or
                // repeated checkpoint fails here.
                Assert.Equal(each.Contains("back") ? crossed : crossed + 1, index);
                crossed = each.Contains("back") ? index - 1 : index;
            }
            _received.Clear();
        }
        // 50 laps of three checkpoints end with index 150.
        Assert.Equal(150, crossed);
        Assert.Equal(50, _analyzer.RaceLapIndex);
        Assert.Equal(1f, MathF.Round(_analyzer.RaceCompleteCoefficient, 3));

        // The analyser's distance differs slightly: the line cuts the bends, and the analyser measures to the car's nose.
        void AssertDistance()
        {
            // Scaling by the analyser's lap length removes the difference in length, which would
            // otherwise add up over 50 laps.
            Assert.InRange(_analyzer.MainDistance - _way * _analyzer.RaceLapLength / Lap, -1f, 3.5f);
            var opponent = new OpponentRaceData { Dynamics = rival };
            Assert.True(_cart.TryComputeRelativeRaceData(ref opponent));
            // The offset is measured between bumpers, so one car length, twice the half length, is
            // taken off to get the 30 m between the centres.
            Assert.Equal(-behind, opponent.RacingLineLapDistanceOffset - 2f * _cart.Collider.LocalBounds.Extents.Z, 4f);
        }
    }

    [Fact]
    public void DrivingBackwardsIsWrongWayAndUndoesCheckpoints()
    {
        Race(from: -10f, laps: 2);
        Drive(450f);
        Assert.Equal(["0 lap", "1"], _received);
        Drive(-20f);
        // The car reverses from 440 to 420 m but still faces forwards, which isn't the wrong way.
        Assert.False(_analyzer.IsOnWrongWay);
        Drive(-40f, looksBack: true);
        // The car returns to 440 m, 9 m beside the line. It crosses checkpoint 1 for the second
        // time although it is outside the width limit.
        Drive(60f, side: 9f);
        Assert.Equal(["StartWrongWay", "1 back", "StopWrongWay", "LeaveWidthLimit", "1"], _received[2..]);
        Drive(5f);
        Assert.Equal("RecoverWidthLimit", _received[^1]);
        Drive(Lap - 450f);
        Drive(Lap + 10f);
        // The drive ends 5 m after the second lap. Index 5 is marked "last" because the next
        // crossing finishes the race.
        Assert.Equal(["2", "3 lap", "4", "5 last", "6 lap last end"], _received[^5..]);
        Assert.True(_analyzer.IsRaceFinished);
        // The centre is 5 m past the finish and the nose 2.3 m further, so about 7.3 m is
        // expected.
        Assert.InRange(_analyzer.RaceOvertakingDistance, 0f, 8f);
    }

    [Fact]
    public void CheckpointTimeIsWhenCarFrontCrossesLine()
    {
        Race(from: -10f, laps: 1);
        float time = 0f;
        _cart.CheckpointCrossedEventHandler += (_, crossed) => time = crossed.Time;
        for (int frame = 0; time == 0f; frame++)
        {
            // The frame number is set before the metre is driven, so frame 60 already ends at -9
            // m.
            _cart.FrameCount = 60f + frame;
            Drive(1f);
        }
        // The cart is 4.6 m long.
        Assert.Equal((60f + 10f - 2.3f - 1f) / 60f, time, 0.01f);
        Assert.InRange(_analyzer.DistanceToStartCheckpointPlane, -0.01f, 0.01f);
    }

    [Theory]
    [InlineData(1, 0f, "a lap has no length", 0)]
    [InlineData(3, 300f, "checkpoint 1 of 3 isn't on the racing line", 0, 80, 160)]
    public void InvalidCheckpointsPreventRaceInitialization(int count, float aside, string reason, params int[] items)
    {
        Race(from: -10f, laps: 3);
        RacingLine line = _analyzer.RacingLine!;
        Checkpoint[] checkpoints = [.. items.Take(count).Select((item, i) => Lines.CheckpointAt(line.Item(item), isStart: i == 0))];
        if (aside > 0f)
            checkpoints[1] = new Checkpoint(new Vector3(-aside, 0f, 0f), default, false, false, false);
        // Replaces the valid checkpoints that Race has set, so the old race data must not remain
        // in use.
        _analyzer.SetCheckpoints(checkpoints, 3, out bool isInitialized);
        ExpectError(reason);
        // The car drives over the start line, which would give "0 lap" if the race were active.
        Drive(100f);
        Assert.False(isInitialized);
        // Without a valid lap, a fixed length of 10000 m is reported and the distance to a
        // checkpoint is -1.
        Assert.Equal(10000f, _analyzer.RaceLapLength);
        Assert.False(_analyzer.TryGetDistanceToCheckpoint(1, out float distance));
        Assert.Equal(-1f, distance);
        Assert.True(!_analyzer.IsInitialized && !_analyzer.IsRaceFinished && _received.Count == 0);
    }

    // The end lies just after the last checkpoint.
    [Fact]
    public void EndCheckpointFinishesRaceOnlyWhenReached()
    {
        Race(from: -10f, laps: 1);
        RacingLine line = _analyzer.RacingLine!;
        _analyzer.SetCheckpoints(
            [
                Lines.CheckpointAt(line.Item(0), isStart: true),
                Lines.CheckpointAt(line.Item(20)),
                Lines.CheckpointAt(line.Item(26), isEnd: true),
            ],
            1,
            out _
        );
        // The car stops at 115 m, between the last two checkpoints. Index 1 is already marked
        // "last", but the race must not be finished yet.
        Drive(125f);
        Assert.Equal(["0 lap", "1 last"], _received);
        Drive(20f);
        Assert.Equal("2 lap last end", _received[^1]);
        Assert.Equal(_analyzer.RaceMaxMainDistance, _analyzer.MainDistance, 20f);
    }

    // The next checkpoint lies after a hairpin, close to the first checkpoint. It must not count before the car has driven through the hairpin.
    [Fact]
    public void CheckpointAfterHairpinCountsOnlyWhenReached()
    {
        // Set before Race builds the lines. The two straights are then only 2 * 5 = 10 m apart.
        _radius = 5f;
        Race(from: 100f, laps: 3, against: false, 26, 35, 90);
        Drive(35f);
        Assert.Equal(["0 lap"], _received);
        Drive(45f);
        Assert.Equal(["0 lap", "1"], _received);
    }

    [Fact]
    public void PointToPointRaceHasEndCheckpoint()
    {
        _cart = VehicleModel.MakeCart(new Vector3(0f, 0f, 980f));
        RacingLineAnalyzer analyzer = new FakeRacingLine(_cart);
        // The line is 1000 m long with a start and an end checkpoint, so index 1 is the end and
        // index 2 doesn't exist.
        Assert.Equal((1000f, 1000f), (analyzer.RaceLapLength, analyzer.GetDistanceToCheckpoint(1)));
        Assert.True(analyzer.TryGetCheckpoint(1, out Checkpoint? end) && end!.IsEndCheckpoint);
        Assert.False(analyzer.TryGetCheckpoint(2, out _));
        Assert.Equal(980f, MathF.Round(analyzer.MainDistance));
        Assert.Equal(0f, analyzer.RaceOvertakingDistance);
    }

    // Vehicles usually share the track's lines. A destroyed vehicle must only delete its private lines.
    [Fact]
    public void DestroyedVehicleDeletesOnlyItsPrivateRacingLine()
    {
        Race(from: 0f, laps: 1);
        RacingLine line = _analyzer.RacingLine!;
        Cart other = VehicleModel.MakeCart(new Vector3(0f, 0f, 40f));
        RacingLine own = other.Analyzer.CreateRacingLineAnalyzer(line, null, cloneRacingLines: true, false, false, null, 1).RacingLine!;
        EngineObject.DestroyNow(_cart.SceneObject);
        // The copy serves as a measure: if destroying the first car had emptied the shared line,
        // the counts would differ.
        Assert.Equal(line.ItemCount, own.ItemCount);
        Assert.NotSame(line, own);

        // The private line bends towards its vehicle, and returns after 100 m.
        other.SetPosition(new Vector3(2f, 0f, 41f));
        Assert.True(other.RacingLineAnalyzer!.TryInitialize(false, true, false, false, null));
        other.Analyzer.Update();
        // Items near the car take its offset of 2 m. Item 18 is about halfway back and has 1 m,
        // and item 30 is beyond the bend and has none.
        Assert.Equal([2f, 2f, 1f, 0f], new[] { 8, 9, 18, 30 }.Select(item => MathF.Round(own.Item(item).Position.X)));
        Assert.Equal(0f, line.Item(8).Position.X, 0.001f);
        other.Analyzer.Restart();
        // A restart removes the bend from the private line.
        Assert.Equal(0f, own.Item(9).Position.X, 0.001f);
        EngineObject.DestroyNow(other.SceneObject);
        Assert.Equal(0, own.ItemCount);
    }

    [Fact]
    public void RacingLineDataIsAvailableAheadAndAtSides()
    {
        Race(from: 12f, laps: 1);
        Place(0f, 2f, looksBack: false);
        _analyzer.RacingLine!.Item(10).IsBrakingPoint = true;
        float length = 50f;
        Assert.True(
            _analyzer.TryGetData(
                0f,
                ref length,
                float.MaxValue,
                0f,
                out Vector3 position,
                out RacingLineItem? item,
                out RacingLineItem? braking
            )
        );
        // 50 m ahead of the car at 12 m is 62 m. The marked item 10 lies between them and is
        // returned as the braking point.
        Assert.Equal(62f, MathF.Round(position.Z, 1));
        Assert.Equal(12, item!.Index);
        Assert.Equal(10, braking!.Index);
        _cart.Velocity = Vector3.Forward * 40f;
        length = 10f;
        _analyzer.TryGetData(0.5f, ref length, 1f, 0f, out position, out _);
        // The length grows by the way driven in half a second: 10 + 0.5 * 40 = 30. The point is
        // then at 12 + 30 = 42 m.
        Assert.Equal(30f, length);
        Assert.Equal(42f, MathF.Round(position.Z, 1));
        // 7 m is half of the 14 m width, so the point lies at the right edge.
        Assert.Equal(7f, MathF.Round(position.X, 1));
        Assert.Equal(2f, _analyzer.LateralDeviation, 0.01f);
        Assert.True(_analyzer.TryGetInterpolatedTransform(out position, out Vector3 up, out Vector3 forward));
        Roads.Near(new Vector3(2f, 0f, 12f), position, 0.01f);
        Roads.Near(Vector3.Up, up);
        Roads.Near(Vector3.Forward, forward, 0.01f);
        // The cart is 2 m wide, the road with its sides 14 m.
        _analyzer.GetWallDistances(3, out float left, out float right, clampNegativeToZero: true);
        // The car is 2 m right of the middle and half of its width is 1 m, so 7 + 2 - 1 = 8 m
        // remain on the left and 7 - 2 - 1 = 4 m on the right.
        Assert.Equal((8f, 4f), (MathF.Round(left, 1), MathF.Round(right, 1)));
    }

    [Fact]
    public void RacingLineEventsReachMainThreadWithoutDeadlock()
    {
        Race(from: 50f, laps: 1);
        List<(int, int)> blocks = [];
        _analyzer.BlockCrossedEventHandler += (_, crossed) => blocks.Add((crossed.PreviousBlockIndex, crossed.BlockIndex));
        Drive(200f);
        Assert.Equal([(0, 1), (1, 2)], blocks);
        bool isFree = true;
        // This listener waits for a worker thread, which wants to raise the next event.
        _analyzer.EventHandler += (_, _) => isFree &= RunsOnWorker(() => Place(-1f, 0f, looksBack: true));
        _received.Clear();
        Assert.True(RunsOnWorker(() => Drive(-30f, looksBack: true)));
        // Events raised on a worker thread are held back until the main thread runs its next
        // frame.
        Assert.Empty(_received);
        StepFrames(1);
        Assert.Equal("StartWrongWay", _received[0]);
        // The listener's worker must also have finished. If the analyser held a lock while it
        // calls listeners, that worker would wait and the result would be false.
        Assert.True(isFree);
    }

    private static bool RunsOnWorker(Action work)
    {
        var worker = new Thread(() => work());
        worker.Start();
        // Returns false after 5 seconds, so a deadlock fails the test and doesn't block the
        // waiting thread forever.
        return worker.Join(5000);
    }
}
