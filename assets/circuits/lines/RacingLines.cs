using Zorvik.Assets.Cars;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Calculates a circuit's racing lines in advance: one for each direction, with its corners and braking points.</summary>
internal static class RacingLines
{
    // In m/s. A corner has a braking point if the car slows down by at least the first value. The corner ends when the car is faster again by the
    // second value.
    private const float BrakingVelocity = 2f;
    private const float BendOverVelocity = 1f;

    // In metres. A braking point is where the radius of the line falls below `BendRadius`. It is at most `MaxDistanceToApex` before the apex,
    // because AI drivers search for the apex only a short distance ahead.
    private const float BendRadius = 350f;
    private const float MaxDistanceToApex = 45f;

    /// <summary>Calculates the racing lines for both directions and adds them to the object that holds the track.</summary>
    public static RacingLineComponent AddRacingLines(this SceneObject holder)
    {
        Track track = holder.GetOrAdd<TrackComponent>().Instance!;
        RacingLineComponent component = holder.GetOrAdd<RacingLineComponent>();
        component.IsLooping = track.IsLooping;
        RacingLineBuilder[] builders = [component.RacingLineBuilder, component.ReversedRacingLineBuilder];
        using var tuning = new Tuning();
        for (int i = 0; i < builders.Length; i++)
        {
            bool isReversed = i == 1;
            builders[i].IsClosed = track.IsLooping;
            for (int number = 0; number < track.Blocks.Count; number++)
            {
                int index = isReversed ? track.Blocks.Count - 1 - number : number;
                component.AddBlockToRacingLineBuilder(
                    builders[i],
                    track.Blocks[index],
                    index,
                    isReversed,
                    roadSidesAsRoad: false,
                    forbiddenRoadSides: true
                );
            }
            if (!builders[i].TryStartTask(noRacingLineOptimization: false, computeOnlyShortestPath: false))
                throw new ArgumentException($"The racing line of {holder.Name} can't be calculated");
        }
        RacingLine[] lines = [.. builders.AsParallel().AsOrdered().Select(Finish)];
        component._racingLine = lines[0];
        component._reversedRacingLine = lines[1];
        return component;
    }

    private static RacingLine Finish(RacingLineBuilder builder)
    {
        while (builder.IsComputing)
            Thread.Sleep(5);
        RacingLine line = builder.RacingLine ?? throw new InvalidOperationException("No racing line was found");
        builder.TryStopTask();
        builder.Clear();
        new LapTimeSearch(line, CarDescriptions.Cars[0]).Run();
        MarkTurns(line);
        MarkBrakingPoints(line);
        return line;
    }

    private static void MarkTurns(RacingLine line)
    {
        List<RacingLineTurn>? turns = null;
        List<RacingLineItem>? items = null;
        line.TryGetTurns(
            RacingLineBuilder.GlobalTurnMinLength,
            RacingLineBuilder.GlobalTurnAbsMinAngleInDeg,
            RacingLineBuilder.GlobalTurnAbsMaxCurvatureRadius,
            ref turns,
            ref items
        );
        foreach (RacingLineTurn turn in turns!)
        {
            for (RacingLineItem item = turn.FirstItem!; item != turn.LastItem; item = item.NextItem!)
                item.IsInTurn = true;
        }
    }

    /// <summary>Adds a braking point for each corner that cars brake for.</summary>
    private static void MarkBrakingPoints(RacingLine line)
    {
        IReadOnlyList<float> velocities = new LapSimulation(line, CarDescriptions.Cars[0]).Velocities;
        int count = line.ItemCount;
        int fastest = Enumerable.Range(0, count).MaxBy(i => velocities[i]);
        int slowest = fastest;
        float arrival = velocities[fastest];
        for (int i = 1; i <= count; i++)
        {
            int at = (fastest + i) % count;
            if (velocities[at] >= velocities[slowest] + BendOverVelocity)
            {
                if (arrival - velocities[slowest] >= BrakingVelocity)
                    FindTurnIn(line.Item(slowest)).IsBrakingPoint = true;
                arrival = velocities[at];
                slowest = at;
            }
            else if (velocities[at] < velocities[slowest])
                slowest = at;
            else
                arrival = MathF.Max(arrival, velocities[at]);
        }
    }

    private static RacingLineItem FindTurnIn(RacingLineItem slowest)
    {
        RacingLineItem item = slowest;
        float way = 0f;
        while (
            item.PreviousItem is { } previous
            && LapSimulation.RadiusAt(previous) < BendRadius
            && (way += item.PositionOffsetFromPreviousItemMagnitude) <= MaxDistanceToApex
        )
            item = previous;
        return item;
    }

    /// <summary>
    /// Changes the settings of RacingLineBuilder while the lines are calculated. The search for the shortest path is skipped, because the line would
    /// otherwise stay on the inside of corners.
    /// </summary>
    private sealed class Tuning : IDisposable
    {
        private readonly int _tightSteps = RacingLineBuilder.GlobalMaxOperationCountForShortestPath;
        private readonly int _steps = RacingLineBuilder.GlobalMaxOperationCount;
        private readonly float _stiffness = RacingLineBuilder.GlobalAngularStiffness;
        private readonly float _timeStep = RacingLineBuilder.GlobalSimulationTimeStep;
        private readonly float _impulse = RacingLineBuilder.GlobalMaxImpulseMagnitude;

        public Tuning() => Set(tightSteps: 0, steps: 1500, stiffness: 400f, timeStep: 0.01f, impulse: 2f);

        public void Dispose() => Set(_tightSteps, _steps, _stiffness, _timeStep, _impulse);

        private static void Set(int tightSteps, int steps, float stiffness, float timeStep, float impulse)
        {
            RacingLineBuilder.GlobalMaxOperationCountForShortestPath = tightSteps;
            RacingLineBuilder.GlobalMaxOperationCount = steps;
            RacingLineBuilder.GlobalAngularStiffness = stiffness;
            RacingLineBuilder.GlobalSimulationTimeStep = timeStep;
            RacingLineBuilder.GlobalMaxImpulseMagnitude = impulse;
        }
    }
}
