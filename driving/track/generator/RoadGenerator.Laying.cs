/*
 * Searches for a road that doesn't collide with itself, by bending blocks at random and
 * backtracking from dead ends. Prepare comes first, as it creates the blocks, the collision grid
 * and the step counter that all levels share. Each step then redraws the grid, checks the way back
 * if the road must close, and lays a straight and a turn through ApplyPattern. As iterators can't
 * return values, results travel up in PatternRecParameters: with neither flag set, the caller
 * tries again, while Finished ends the whole search.
 */
using System.Collections;
using System.Diagnostics;

namespace Zorvik.TrackNetwork.Generator;

// Generates roads recursively. Each level adds a straight and a turn, then calls the next level.
public abstract partial class RoadGenerator<TTrack>
{
    /// <summary>
    /// Stands for both "nothing was bent" and "no stop block". Block indices start at 0, so it
    /// never equals a real one.
    /// </summary>
    private const int NoBlock = -1;
    private const int Samples = 30;
    private const int StepsBetweenChecks = 15;
    private const int StepsWithoutProgressBar = 64;

    /// <summary>Seconds after which the work pauses for a frame, so that the program stays responsive.</summary>
    private const double MaxBlockingSeconds = 0.5;

    private PathFinding _pathFinding = null!;
    private PatternsDifficulty<CurvaturePattern> _turnsDifficulty = null!;
    /// <summary>
    /// TryClosePath sets this and the block count below; ApplyTurns reads them later in the same
    /// step to steer home.
    /// </summary>
    private List<int> _closePath = [];
    private int _closePathBlockCount;
    /// <summary>
    /// Counts the steps of all levels and retries together. Only Prepare resets it, so
    /// _iterationsMax limits the whole search, not its depth.
    /// </summary>
    private int _iterationCount;
    private long _lastFrameTime;

    /// <summary>The result of an attempt.</summary>
    public sealed class PatternRecParameters
    {
        /// <summary>Whether the road was completed.</summary>
        public bool Success { get; set; }

        /// <summary>Whether to stop all attempts: the road is complete, or there were too many steps.</summary>
        public bool Finished { get; set; }
    }

    private void Prepare(TTrack track)
    {
        // All blocks exist from the start and the steps only bend them. They are cut only when the
        // road has come back to its start, so retries find the full number.
        track.AddBlocks(_maxBlockCount);
        // Rebuilt for each run because it keeps a copy of _difficulty, which a batch changes
        // between runs.
        _turnsDifficulty = new PatternsDifficulty<CurvaturePattern>(_turnsPatterns, _difficulty);
        TTrack startTrack = _enablePath && Path is { } guide ? guide : track;
        Vector3 start = startTrack.GetVertexPosition(0);
        track.SetStart(start with { Y = 0f });
        // Half the grid's side is the length of the longest road, so even a straight one stays
        // inside. With 50 blocks of 64 m, that is 3200 m each way; 512 cells then measure 12.5 m
        // each.
        var reach = new Vector2(_maxBlockCount * BlockDefaultLength, _maxBlockCount * BlockDefaultLength);
        var middle = new Vector2(start.X, start.Z);
        _pathFinding = new PathFinding(middle - reach, middle + reach, _pathFindingGridSize);
        _iterationCount = 0;
        _lastFrameTime = Stopwatch.GetTimestamp();
    }

    private IEnumerator TryApplyTurnsPatternRec(int previousLastBlock, PatternRecParameters parameters)
    {
        _iterationCount++;
        bool isCheckDue = _iterationCount % StepsBetweenChecks == 0;
        if (isCheckDue && Stopwatch.GetElapsedTime(_lastFrameTime).TotalSeconds > MaxBlockingSeconds)
            yield return WaitForFrame();
        if (_iterationCount > _iterationsMax)
        {
            parameters.Finished = true;
            yield break;
        }
        if (_iterationCount > StepsWithoutProgressBar)
            TrackTools.DisplayProgressBar("Track generator", "Track", _iterationCount / (float)_iterationsMax);
        // The grid is shared, so what other levels or abandoned attempts drew has to go before
        // this step checks for collisions.
        _pathFinding.ClearCollisions();
        _pathFinding.DrawSpline(_track!, previousLastBlock, Samples);
        // Needs the grid drawn above. Without a way back, the step ends with neither flag set, and
        // the caller tries another turn.
        if (_tryClose && !TryClosePath(previousLastBlock))
            yield break;
        if (_displayProgression)
        {
            Show(_track!);
            yield return WaitForFrame();
        }

        // Spreads the blocks over the turns: 50 blocks and 9 turns give straights of 5 blocks. If
        // the division gives 0, the turn follows without a straight.
        int start = previousLastBlock + _maxBlockCount / (_turnsPatternCount + 1);
        if (!ApplyStraightPattern(previousLastBlock, start, parameters) || parameters.Finished)
            yield break;
        if (start >= _track!.BlockCount)
        {
            // Using up all blocks is a success only for an open road. A road that must close
            // succeeds only in ApplyPattern, when it comes near its start.
            parameters.Success = !_tryClose;
            yield break;
        }
        if (!ApplyTurns(start, out int last, parameters) || parameters.Finished)
            yield break;
        if (last + 1 >= _track.BlockCount)
        {
            parameters.Success = !_tryClose;
            yield break;
        }
        // A value of 2 gives three attempts. Nothing has to be undone between them, since each
        // starts at the same block and overwrites the curvatures. If all fail, both flags stay
        // false and the caller backtracks too.
        for (int i = 0; i <= _recursivityCount; i++)
        {
            var child = new PatternRecParameters();
            yield return TryApplyTurnsPatternRec(last + 1, child);
            if (!child.Success && !child.Finished)
                continue;
            parameters.Success = child.Success;
            parameters.Finished = child.Finished;
            yield break;
        }
    }

    /// <summary>Waits for one frame. Then restores the state of the random generator, which other code may have used meanwhile.</summary>
    private IEnumerator WaitForFrame()
    {
        SharedRandom.State chance = SharedRandom.Current;
        yield return null;
        SharedRandom.Current = chance;
        // Time spent waiting must not count as blocking time.
        _lastFrameTime = Stopwatch.GetTimestamp();
    }

    /// <summary>Adds straights from one block up to another, or up to the end of the track.</summary>
    private bool ApplyStraightPattern(int beginBlock, int endBlock, PatternRecParameters parameters)
    {
        while (beginBlock < _track!.BlockCount && beginBlock != endBlock && !parameters.Finished)
        {
            // The weight is the pattern's own difficulty, so _difficulty has no influence on
            // straights.
            CurvaturePattern pattern = _straightsPatterns[_straightsPatterns.RandomWeighted(static pattern => pattern.Difficulty)];
            if (!ApplyPattern(beginBlock, endBlock, pattern, out int last, parameters))
                return false;
            beginBlock = last + 1;
        }
        return true;
    }

    /// <summary>Adds turns towards the destination, or random ones if there is none.</summary>
    private bool ApplyTurns(int start, out int last, PatternRecParameters parameters)
    {
        if (_enablePath && Path is { } path)
            return LeadTo(GetPathTarget(path, _track!.GetVertexPosition(start)), out last);
        if (_enabletarget && _target is { } target)
            return ApplyTurnsPatternTargeted(start, out last, target.Position, parameters);
        // Depends on the number of blocks, not on the distance to the start.
        bool isNearStart = start + 1 >= _minBlockCount;
        // Turns stay random while going home now would make the road too short. With a minimum of
        // 40 and start at 20, a way back of 10 blocks gives 31, so the road wanders on; one of 20
        // gives 41, so it heads home.
        if (!_tryClose || (!isNearStart && start + _closePathBlockCount + 1 < _minBlockCount))
            return ApplyPattern(start, NoBlock, PickTurns(), out last, parameters);
        Vector3 home = _track!.GetVertexPosition(0);
        if (isNearStart || _closePath.Count == 0)
            return LeadTo(home, out last);
        // Aims at the middle of the path found, which leads around the existing road. Each step
        // finds a new path, so this point moves along with the road.
        return LeadTo(_pathFinding.LocalToWorld(_closePath[_closePath.Count / 2]), out last);

        bool LeadTo(Vector3 place, out int last)
        {
            if (_target is { } mark)
                mark.Position = place;
            return ApplyTurnsPatternTargeted(start, out last, place, parameters);
        }
    }

    private CurvaturePattern PickTurns() => _turnsPatterns[_turnsDifficulty.RandomizePattern()];

    /// <summary>Bends blocks according to a pattern. Returns false if the road would collide with itself, or if the pattern bends nothing.</summary>
    private bool ApplyPattern(int startBlock, int stopBlock, CurvaturePattern pattern, out int lastBlock, PatternRecParameters parameters)
    {
        lastBlock = NoBlock;
        // Gives -1 or 1, as the upper bound is exclusive. The whole pattern is mirrored, so its
        // turns keep their directions relative to each other.
        float side = SharedRandom.Range(0, 2) * 2 - 1;
        int block = startBlock;
        foreach (Turn turn in pattern.Turns)
        {
            float angle = SharedRandom.Range(turn.MinCurvature, turn.MaxCurvature);
            int count = SharedRandom.Range(turn.MinBlockCount, turn.MaxBlockCount + 1);
            for (int i = 0; i < count; i++)
            {
                // The angle is shared among the blocks: 90 over 2 blocks bends each by 45. The
                // block is bent before the check because the check reads its shape from the track.
                _track!.SetLocalCurvature(block, side * angle * turn.SignedDirection / count);
                if (!_pathFinding.DrawBezier(_track, block, _collisionDistance, onlyCheckCollisions: true, Samples))
                {
                    lastBlock = NoBlock;
                    return false;
                }
                lastBlock = block;
                // Applies to straights and open roads too: past the minimum, coming near the start
                // completes the road and cuts off the surplus blocks.
                if (block > _minBlockCount && IsNearStart(block))
                {
                    parameters.Success = true;
                    parameters.Finished = true;
                    _track.RemoveBlocksBehind(block);
                    return true;
                }
                block++;
                if (block >= _track.BlockCount || block == stopBlock)
                    return true;
            }
        }
        // Returning true without a bent block would send ApplyStraightPattern back to block 0.
        return lastBlock != NoBlock;
    }

    /// <summary>Makes several attempts and uses the one that ends nearest to the target.</summary>
    private bool ApplyTurnsPatternTargeted(int startBlock, out int lastBlock, Vector3 target, PatternRecParameters parameters)
    {
        lastBlock = NoBlock;
        float nearest = float.MaxValue;
        float[] best = [];
        for (int i = 0; i <= _targetIterationCount; i++)
        {
            if (!ApplyPattern(startBlock, NoBlock, PickTurns(), out int last, parameters))
                continue;
            // The road is complete and already cut, so another attempt would spoil it.
            if (parameters.Finished)
            {
                lastBlock = last;
                return true;
            }
            float distance = Distance2d(_track!.GetVertexPosition(last), target);
            if (distance >= nearest)
                continue;
            nearest = distance;
            lastBlock = last;
            // Later attempts overwrite the same blocks, so the best curvatures are kept here and
            // written back after the loop.
            best = [.. Enumerable.Range(startBlock, last - startBlock + 1).Select(_track.GetLocalCurvature)];
        }
        for (int i = 0; i < best.Length; i++)
            _track!.SetLocalCurvature(startBlock + i, best[i]);
        return lastBlock != NoBlock;
    }

    /// <summary>Returns whether the remaining blocks suffice for a way back.</summary>
    private bool TryClosePath(int block)
    {
        // With a collision distance of 150 m, the shift below applies to blocks 0 to 3, as 4 * 64
        // = 256 is less than 300.
        Vector3 home = _track!.GetVertexPosition(0);
        Vector3 direction = _track.StartDirection;

        // A short track would block its own way back, so the path ends behind the start.
        if ((block + 1) * BlockDefaultLength < 2f * _collisionDistance)
            home -= direction * _collisionDistance;
        bool isFound = _pathFinding.FindPath(
            _track.GetVertexPosition(block + 1),
            home,
            direction,
            out _closePath,
            _collisionDistance,
            out float length
        );
        // Rounds up so that the way back isn't underestimated: 1000 m needs 16 blocks. With a
        // maximum of 50, block 33 is then the last from which the road can still return.
        _closePathBlockCount = isFound ? (int)MathF.Ceiling(length / BlockDefaultLength) : 0;
        return isFound && _closePathBlockCount + block + 1 <= _maxBlockCount;
    }

    private bool IsNearStart(int block) =>
        Distance2d(_track!.GetVertexPosition(block + 1), _track.GetVertexPosition(0)) <= _closeMaxDistance;

    /// <summary>
    /// Ignores height, since a target may lie above or below the road, which is laid from height 0.
    /// </summary>
    private static float Distance2d(Vector3 a, Vector3 b) => ((a - b) with { Y = 0f }).Length;
}
