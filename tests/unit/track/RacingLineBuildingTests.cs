/*
 * Checks how racing lines are built from fed road items, both directly through RacingLineBuilder
 * and through a RacingLineComponent on a track. The builder tests share one path: MakeBuilder
 * records events in _received, Feed or FeedOval adds items, TryStartTask begins the work, and
 * Finish waits for the end before it hands out the line. The component tests have to step engine
 * frames instead, because the component does its work in a routine. A line is initialized before
 * its length, links or offsets are compared.
 */
using System.Collections;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public sealed class RacingLineBuildingTests : GameTest
{
    /// <summary>
    /// Filled by the handler that MakeBuilder attaches. The test framework creates a new instance
    /// of the class for each test, so the list starts empty and its exact content can be compared.
    /// </summary>
    private readonly List<RacingLineBuilderEventType> _received = [];

    private RacingLineBuilder MakeBuilder(bool isClosed)
    {
        var builder = new RacingLineBuilder { IsClosed = isClosed };
        builder.EventHandler += (_, args) => _received.Add(args.Type);
        return builder;
    }

    /// <summary>Adds a stretch of road along z with parallel paths, 10 m apart.</summary>
    private static void Feed(RacingLineBuilder builder, float from, int count, int wayCount = 1, bool isOnRoundabout = false)
    {
        // One path is fed completely before the next one starts, so the builder has to recognise
        // the paths of a section by their way number and not by the order along z. Path 1 of a
        // two-way stretch lies at x = 10 and repeats the z values of path 0.
        for (int way = 0; way < wayCount; way++)
        {
            for (int i = 0; i < count; i++)
            {
                // Items are 5 m apart, so five items from 0 end at z = 20 and the next stretch has
                // to start at 25 to continue without a gap.
                var middle = new Vector3(way * 10f, 0f, from + i * 5f);
                builder.AddItem(
                    7,
                    0f,
                    wayCount,
                    isOnRoundabout,
                    isInJunctionSection: wayCount > 1,
                    way,
                    middle - Vector3.Right * 4f,
                    0f,
                    middle + Vector3.Right * 4f,
                    0f,
                    false,
                    false,
                    false
                );
            }
        }
    }

    private static void FeedOval(RacingLineBuilder builder)
    {
        foreach (RacingLineItem item in Lines.Oval(200f, 40f, width: 12f).Items)
            builder.AddItem(0, 0f, 1, false, false, 0, item.LeftPosition, 0f, item.RightPosition, 0f, false, false, true);
    }

    private static RacingLine Finish(RacingLineBuilder builder)
    {
        // The wait ends as soon as the work does, and the minute only keeps a hanging computation
        // from blocking the test run. TryStopTask has to succeed on finished work too, and it
        // doesn't discard the result, which is read afterwards.
        Assert.True(SpinWait.SpinUntil(() => !builder.IsComputing, TimeSpan.FromMinutes(1)));
        Assert.True(builder.TryStopTask());
        return builder.RacingLine!;
    }

    [Fact]
    public void RacingLineContainsEveryBranch()
    {
        RacingLineBuilder builder = MakeBuilder(isClosed: false);
        // Without items there is nothing to start and nothing to stop. Neither refused call may
        // raise an event, because the complete event list is compared further down.
        Assert.False(builder.TryStartTask(true, false) || builder.TryStopTask());
        Feed(builder, 0f, 5);
        Feed(builder, 25f, 5, wayCount: 2);
        Feed(builder, 50f, 5);
        Feed(builder, 75f, 8, wayCount: 3, isOnRoundabout: true);
        // Parallel paths count as one section but add their own items: 5 + 2 * 5 + 5 + 3 * 8 = 44
        // items in 4 sections.
        Assert.Equal((4, 44), (builder.SectionCount, builder.ItemCount));
        Assert.True(builder.TryStartTask(noRacingLineOptimization: true, computeOnlyShortestPath: false));
        RacingLine line = Finish(builder);
        // Finish has called TryStopTask by now, so this also shows that stopping after completion
        // adds no StopComputing event.
        Assert.Equal([RacingLineBuilderEventType.StartComputing, RacingLineBuilderEventType.ComputationCompleted], _received);

        // Parallel items are joined into one item of the line, so the length counts each section
        // once: 5 + 5 + 5 + 8 = 23. Items 0 to 4 are single, 5 to 9 have two paths, 10 to 14 are
        // single and 15 to 22 have three.
        Assert.Equal(23, line.ItemCount);
        Assert.Single(line.Item(2).GetItems());
        Assert.Equal(2, line.Item(7).GetItems().Length);
        Assert.Single(line.Item(12).GetItems());
        Assert.Equal(3, line.Item(18).GetItems().Length);
        // All items of the roundabout are fed as junction items, but only its first three and last
        // two keep the mark. Items 18 to 20 in between lose it.
        Assert.Equal(
            [15, 16, 17, 21, 22],
            line.Items.Where(static item => item is { IsJunctionItem: true, Index: >= 15 }).Select(static item => item.Index)
        );
        Assert.True(line.Items.All(static item => item.BlockIndex == 7 && item.VehicleHalfWidth == 1f));

        // Each combination of paths would need its own line, so the builder refuses 2^9 combinations.
        builder.Clear();
        // Every pass adds a fork with two paths and a single stretch that joins them again, so the
        // number of combinations doubles nine times.
        for (int i = 0; i < 9; i++)
        {
            Feed(builder, i * 50f, 5, wayCount: 2);
            Feed(builder, i * 50f + 25f, 5);
        }
        Assert.False(builder.TryStartTask(true, false));
        ExpectError("The track has 512 ways through");
    }

    [Fact]
    public void ClosedRacingLineMustReturnToItsStart()
    {
        RacingLineBuilder builder = MakeBuilder(isClosed: true);
        // The 20 items run straight from z = 0 to 95, so the end is far from the start and the
        // line can't be closed. The refusal has to come before any event is raised.
        Feed(builder, 0f, 20);
        Assert.False(builder.TryStartTask(true, false));
        Assert.Empty(_received);
        builder.Clear();
        FeedOval(builder);
        Assert.True(builder.TryStartTask(true, false));
        Assert.True(Finish(builder).IsClosed);
    }

    [Fact]
    public void OptimizedRacingLineCutsBendsAndStaysOnTheRoad()
    {
        RacingLineBuilder builder = MakeBuilder(isClosed: true);
        FeedOval(builder);
        // The first run gives the unoptimized line as a yardstick. The second run uses the same
        // fed items without a Clear in between, and the first line has to stay intact for the
        // comparison.
        builder.TryStartTask(noRacingLineOptimization: true, false);
        RacingLine centre = Finish(builder);
        centre.Initialize(isClosed: true);
        builder.TryStartTask(noRacingLineOptimization: false, false);
        // The optimizer is fetched while the task is under way, and its results are read only
        // after Finish has waited for the end.
        RacingLineOptimizer optimizer = builder.RacingLineOptimizers![0];
        RacingLine line = Finish(builder);
        line.Initialize(isClosed: true);

        Assert.Equal(2000, optimizer.OperationCount);
        Assert.True(optimizer.IsTaskCompleted);
        Assert.False(optimizer.IsComputingShortestPath);
        Assert.True(line.Length < centre.Length - 10f, $"{line.Length} of {centre.Length}");
        // The oval bends to the right, so a line that cuts the bends touches the right limit
        // somewhere. There the remaining width to the right is almost zero.
        Assert.Contains(line.Items, static item => item.EffectiveRightWidth < 0.01f);
        Assert.True(Energy(line) < Energy(centre), $"{Energy(line)} of {Energy(centre)}");

        // Returns the squared curvature, summed over the length of the line.
        static float Energy(RacingLine line) =>
            line.Items.Sum(static item =>
            {
                float radius = RacingLineItem.GetCurvatureRadius(
                    item.PositionOffsetFromPreviousItem,
                    item.Up,
                    item.PositionOffsetToNextItem
                );
                return item.PositionOffsetToNextItemMagnitude / (radius * radius);
            });
    }

    [Fact]
    public void StoppedComputationLeavesNoRacingLine()
    {
        RacingLineBuilder builder = MakeBuilder(isClosed: true);
        FeedOval(builder);
        // Optimization is switched on so that there is enough work left for the stop to interrupt.
        // The assertions below hold only if the task hasn't completed by then.
        builder.TryStartTask(noRacingLineOptimization: false, computeOnlyShortestPath: false);
        Assert.True(builder.TryStopTask());
        Assert.False(builder.IsCompleted);
        Assert.Null(builder.RacingLine);
        Assert.Equal(RacingLineBuilderEventType.StopComputing, _received[^1]);
        Assert.True(builder is { IsComputing: false, IsTaskStopped: true });
    }

    [Fact]
    public void LockedRacingLineItemsDontMoveAndOthersMoveSlowly()
    {
        RacingLine line = Lines.Oval(200f, 40f);
        RacingLineItem locked = line.Item(50);
        RacingLineItem free = line.Item(10);
        locked.LockCoefficient(0.3f);
        for (int i = 0; i < 20; i++)
            line.TrySimulatePosition(isComputingShortestPath: true, 0.005f);
        Assert.Equal((0.3f, Vector3.Zero), (locked.Coefficient, locked.Velocity));
        // The bound is 20 passes * 0.2 + 0.01 = 4.01, so the speed may grow by about 0.2 in a pass
        // at most.
        Assert.InRange(free.Velocity.Length, 0f, 20 * 2 * 0.1f + 0.01f);
        // Clearing puts a free item back to the middle of the road, at 0.5, and stops it, while a
        // locked item keeps its coefficient.
        line.ClearPhysicalParameters();
        Assert.Equal(0.5f, free.Coefficient);
        Assert.Equal(0.3f, locked.Coefficient);
        Assert.Equal(0f, free.Velocity.Length);

        // An item can be moved so that the line has a given radius at the previous or the next item.
        Assert.True(free.TrySetPreviousItemCurvatureRadius(300f, 0.05f));
        Assert.True(free.TrySetNextItemCurvatureRadius(-500f, 0.05f));
        Assert.False(free.TrySetNextItemCurvatureRadius(1f, 0.05f));
    }

    [Fact]
    public void MissingRacingLinesAreComputedBeforeTheRoutineEnds()
    {
        RacingLineComponent component = MakeTrack(blocks: 3, out Track track);
        var waits = new bool[3];
        // Three routines wait for the same component at once. None of them may resume before both
        // lines are ready.
        for (int i = 0; i < waits.Length; i++)
            RoutineManager.Start(Wait(i));
        var patience = System.Diagnostics.Stopwatch.StartNew();
        // Frames have to be stepped for the routines to go on, and the sleep gives the computation
        // real time between them. If a routine never ends, the loop gives up after a minute and
        // the next assertion fails.
        while (waits.Contains(false) && patience.Elapsed < TimeSpan.FromMinutes(1))
        {
            StepFrames(1);
            Thread.Sleep(1);
        }
        Assert.DoesNotContain(false, waits);
        RacingLine line = component.RacingLine!;
        RacingLine reversed = component.ReversedRacingLine!;
        Assert.Equal(39, line.ItemCount);
        Assert.Equal(39, reversed.ItemCount);
        Assert.False(line.IsClosed);
        Assert.True(line.IsInitialized);
        Assert.Equal(Vector3.Forward, line.Item(5).Forward);
        Assert.Equal(Vector3.Back, reversed.Item(5).Forward);
        // Distinct keeps the order of first appearance, so this checks the order of the blocks as
        // well as their presence.
        Assert.Equal([0, 1, 2], line.Items.Select(static item => item.BlockIndex).Distinct());
        Assert.True(reversed.Items.All(static item => item.IsReversed));

        Assert.True(component.TryGetItem(0f, new Vector3(1f, 0f, 42f), Vector3.Forward, out _, out RacingLineItem? item, out float lerp));
        // The track runs straight along z, so the item's z plus the covered part of the distance
        // to the next item has to give back the 42 m of the query.
        Assert.Equal(42f, item!.Position.Z + lerp * item.PositionOffsetToNextItemMagnitude, 0.01f);
        Assert.True(component.TryGetItems(new Vector3(0f, 0f, 2f), Vector3.Forward, 20f, out List<RacingLineItem>? items));
        Assert.Equal(10, items!.Count);

        // If _isRacingLineSimulated is set, each physics step smooths the line further.
        RacingLineItem bent = line.Item(20);
        // Forcing moves the item off the middle. Without simulation it has to stay at exactly 0.9
        // through the frames, and with simulation it is drawn back towards 0.5.
        bent.ForceCoefficient(0.9f);
        StepFrames(5);
        Assert.Equal(0.9f, bent.Coefficient);
        component._isRacingLineSimulated = true;
        StepFrames(5);
        Assert.InRange(bent.Coefficient, 0.5f, 0.899f);
        component._isRacingLineSimulated = false;
        // Setting Clear works like pressing a button: it resets the movement at once and reads
        // false again afterwards.
        component.Clear = true;
        Assert.Equal((Vector3.Zero, false), (bent.Velocity, component.Clear));

        // The lines are stored with the component, so a copy of it has its own.
        RacingLineComponent copy = EngineObject.Clone(component);
        copy.InitializeOrComputeRacingLine();
        Assert.True(copy.IsRacingLineInitialized && copy.RacingLine != line);
        Assert.Equal(line.Item(20).Position, copy.RacingLine!.Item(20).Position);
        // Destroying the copy must not take items away from the line of the first component.
        EngineObject.DestroyNow(copy.SceneObject);
        Assert.Equal(39, line.ItemCount);

        IEnumerator Wait(int number)
        {
            yield return component.InitializeOrComputeRacingLineRoutine();
            // Evaluated when the routine resumes, so a wait that ends too early stores false. The
            // flag is then never set, and the test fails.
            waits[number] = component is { IsRacingLineInitialized: true, ReversedRacingLine.IsInitialized: true };
        }
    }

    [Fact]
    public void TrackWithoutBlocksGetsNoRacingLine()
    {
        RacingLineComponent component = MakeTrack(blocks: 0, out _);
        // With no blocks the routine has to end within two frames instead of waiting for a line
        // that can't come.
        RoutineEx routine = RoutineManager.Start(component.InitializeOrComputeRacingLineRoutine());
        StepFrames(2);
        Assert.True(routine.IsDone && !component.IsRacingLineInitialized && component.RacingLine is null);
    }

    private static RacingLineComponent MakeTrack(int blocks, out Track track)
    {
        var holder = new SceneObject("track");
        track = holder.AddComponent<TrackComponent>().Instance!;
        track.Profile.HaveShadowProbes = false;
        track.BlockFactory.AddBlock(blocks);
        // Added last, to the object that already holds the TrackComponent, so the blocks exist
        // before the racing line component does.
        return holder.AddComponent<RacingLineComponent>();
    }
}
