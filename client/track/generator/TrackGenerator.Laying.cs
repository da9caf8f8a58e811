/*
 * Lays a road by random trial and steps back where a try fails. Prepare must run first: it adds
 * the blocks and sets up the grid and counters that all levels share. Each step of
 * TryApplyTurnsPatternRec then redraws the road so far into the grid, bends blocks into a straight
 * and a turn, and runs itself for the rest. ApplyPattern does the bending and checks for
 * collisions, while ApplyTurns chooses where a turn should lead. Results come back through
 * PatternRecParameters, since an iterator can't have out parameters.
 */
using System.Collections;
using System.Diagnostics;

namespace Zorvik.TrackNetwork.Generator;

// One level lays a straight and a turn and hands over to the next. Where it can't go on, the one before tries again.
public sealed partial class TrackGenerator
{
    private const int Samples = 30, StepsBetweenLooks = 15, BlocksAhead = 6, StepsWithoutBar = 64;

    /// <summary>In seconds: what takes longer lets a picture through, so that nobody takes the program for dead.</summary>
    private const double LongestSilence = 0.5;

    private PathFinding _pathFinding = null!;
    private PatternsDifficulty<CurvaturePattern> _turnsDifficulty = null!;
    private NearestBlock? _pathNearestBlock;
    /// <summary>
    /// TryClosePath renews the way back and its block count in each step of a closing road, and
    /// ApplyTurns reads them later in that step, before a deeper level overwrites them.
    /// </summary>
    private List<int> _closePath = [];
    private int _closePathBlockCount, _iterationCount;
    private long _lastPicture;

    /// <summary>What came of one try.</summary>
    public sealed class PatternRecParameters
    {
        /// <summary>The road lies.</summary>
        public bool Success { get; set; }

        /// <summary>Nobody needs to try any further.</summary>
        public bool Finished { get; set; }
    }

    private void Prepare(Track track)
    {
        // The blocks exist from the start and are only bent afterwards, so a failed try needs no
        // clean-up: the next one bends them anew.
        track.BlockFactory.AddBlock(_maxBlockCount);
        _turnsDifficulty = new PatternsDifficulty<CurvaturePattern>(_turnsPatterns, _difficulty);
        _pathNearestBlock = Path is { } path ? new NearestBlock(path) : null;
        BlockSplineNode first = GetFirstVertex(track);
        Vector3 start = _enablePath && Path is { } guide ? GetFirstVertex(guide).Position : first.Position;
        first.SetPosition(start with { Y = 0f }, update: true);
        // A road of blocks of the default length can't leave this square, even if it runs straight
        // from the middle.
        var reach = new Vector2(_maxBlockCount * BlockDefaultLength, _maxBlockCount * BlockDefaultLength);
        var middle = new Vector2(start.X, start.Z);
        _pathFinding = new PathFinding(middle - reach, middle + reach, _pathFindingGridSize);
        _iterationCount = 0;
        _lastPicture = Stopwatch.GetTimestamp();
    }

    private IEnumerator TryApplyTurnsPatternRec(Block previousLastBlock, PatternRecParameters parameters)
    {
        if (++_iterationCount % StepsBetweenLooks == 0 && Stopwatch.GetElapsedTime(_lastPicture).TotalSeconds > LongestSilence) yield return ShowPicture();
        // The count runs across all levels. Finished without Success makes each caller stop too,
        // instead of trying again.
        if (_iterationCount > _iterationsMax)
        {
            parameters.Finished = true;
            yield break;
        }
        if (_iterationCount > StepsWithoutBar) TrackTools.DisplayProgressBar("Track generator", "Track", _iterationCount / (float)_iterationsMax);
        // A deeper try that failed may have left its road in the grid, where it would count as a
        // collision now.
        _pathFinding.ClearCollisions();
        _pathFinding.DrawSpline(_track!, previousLastBlock.Index, Samples);
        if (_tryClose && !TryClosePath(previousLastBlock)) yield break;
        if (_displayProgression)
        {
            _track!.Invalidate();
            yield return ShowPicture();
        }

        // Shares the blocks out among the turns. With 60 blocks and 5 turn patterns, 60 / 6 = 10:
        // from block 0 the straight fills 0 to 9 and the turn starts at 10.
        int turns = previousLastBlock.Index + _maxBlockCount / (_turnsPatternCount + 1);
        Block? start = turns < _track!.Blocks.Count ? _track.Blocks[turns] : null;
        if (!ApplyStraightPattern(previousLastBlock, start, parameters) || parameters.Finished) yield break;
        // The straight has used up the blocks. That completes an open road, but a closed one has
        // missed its start and fails.
        if (start is null)
        {
            parameters.Success = !_tryClose;
            yield break;
        }
        if (!ApplyTurns(start, out Block? last, parameters) || parameters.Finished) yield break;
        if (GetNext(last!) is not { } next)
        {
            parameters.Success = !_tryClose;
            yield break;
        }
        // Tries multiply with depth: a count of 2 means 3 tries per level, up to 27 over three
        // levels, so _iterationsMax is what bounds the search. If all fail, both flags stay false
        // and the caller tries again.
        for (int i = 0; i <= _recursivityCount; i++)
        {
            var child = new PatternRecParameters();
            yield return TryApplyTurnsPatternRec(next, child);
            if (!child.Success && !child.Finished) continue;
            (parameters.Success, parameters.Finished) = (child.Success, child.Finished);
            yield break;
        }
    }

    /// <summary>Whatever else draws random numbers meanwhile, the road stays the same.</summary>
    private IEnumerator ShowPicture()
    {
        SharedRandom.State chance = SharedRandom.Current;
        yield return null;
        SharedRandom.Current = chance;
        _lastPicture = Stopwatch.GetTimestamp();
    }

    /// <summary>Fills the blocks before another one, or all that are left.</summary>
    private bool ApplyStraightPattern(Block? beginBlock, Block? endBlock, PatternRecParameters parameters)
    {
        // ApplyPattern stops just before endBlock, so GetNext then gives endBlock itself and ends
        // the loop. If both are the same block from the start, nothing is bent and that counts as
        // success.
        while (beginBlock is not null && !ReferenceEquals(beginBlock, endBlock) && !parameters.Finished)
        {
            CurvaturePattern pattern = _straightsPatterns[_straightsPatterns.RandomWeighted(static pattern => pattern.Difficulty)];
            if (!ApplyPattern(beginBlock, endBlock, pattern, out Block? last, parameters)) return false;
            beginBlock = GetNext(last!);
        }
        return true;
    }

    /// <summary>Turns towards where the road is to lead, or by chance.</summary>
    private bool ApplyTurns(Block start, out Block? last, PatternRecParameters parameters)
    {
        if (_enablePath && Path is { } path)
        {
            int ahead = Math.Min(_pathNearestBlock!.Get(start.SourceNode.Position) + BlocksAhead, path.Blocks.Count - 1);
            return LeadTo(path.Blocks[ahead].SourceNode.Position, out last);
        }
        if (_enabletarget && _target is { } target) return ApplyTurnsPatternTargeted(start, out last, target.Position, parameters);
        // Tells that the road is long enough to go home, not that it is close to it.
        bool isNearStart = start.Index + 1 >= _minBlockCount;
        // With a minimum of 40 and a way back of 12 blocks, a turn at index 20 is free (20 + 12 +
        // 1 = 33). At 27 the sum is 40 and it heads for the middle of the way back; from 39 on it
        // heads home.
        if (!_tryClose || (!isNearStart && start.Index + _closePathBlockCount + 1 < _minBlockCount))
            return ApplyPattern(start, null, DrawTurns(), out last, parameters);
        Vector3 home = GetFirstVertex(_track!).Position;
        return LeadTo(isNearStart || _closePath.Count == 0 ? home : _pathFinding.LocalToWorld(_closePath[_closePath.Count / 2]), out last);

        bool LeadTo(Vector3 place, out Block? last)
        {
            if (_target is { } mark) mark.Position = place;
            return ApplyTurnsPatternTargeted(start, out last, place, parameters);
        }
    }

    private CurvaturePattern DrawTurns() => _turnsPatterns[_turnsDifficulty.RandomizePattern()];

    /// <summary>Bends blocks as a pattern says. False where that would run over earlier road, or where the pattern bends nothing.</summary>
    private bool ApplyPattern(Block startBlock, Block? stopBlock, CurvaturePattern pattern, out Block? lastBlock, PatternRecParameters parameters)
    {
        lastBlock = null;
        // Gives -1 or 1, once for the whole pattern, so that its turns keep their directions
        // relative to each other.
        float side = SharedRandom.Range(0, 2) * 2 - 1;
        Block? block = startBlock;
        foreach (Turn turn in pattern.Turns)
        {
            float angle = SharedRandom.Range(turn.MinCurvature, turn.MaxCurvature);
            int count = SharedRandom.Range(turn.MinBlockCount, turn.MaxBlockCount + 1);
            for (int i = 0; i < count; i++)
            {
                // The angle is shared out: 90 degrees over 3 blocks makes 30 each.
                SetLocalCurvature(block.SplineArc, side * angle * turn.SignedDirection / count);
                if (!_pathFinding.DrawBezier(_track!, block.Index, _collisionDistance, onlyCheckCollisions: true, Samples))
                {
                    lastBlock = null;
                    return false;
                }
                lastBlock = block;
                if (block.Index > _minBlockCount && IsHome(block))
                {
                    (parameters.Success, parameters.Finished) = (true, true);
                    RemoveLastBlocks(block);
                    return true;
                }
                block = GetNext(block);
                // Running out of blocks or meeting stopBlock cuts the pattern short but counts as
                // success; stopBlock itself stays unbent.
                if (block is null || ReferenceEquals(block, stopBlock)) return true;
            }
        }
        return lastBlock is not null;
    }

    /// <summary>The one of several tries that comes nearest to a place.</summary>
    private bool ApplyTurnsPatternTargeted(Block startBlock, out Block? lastBlock, Vector3 target, PatternRecParameters parameters)
    {
        lastBlock = null;
        (float nearest, float[] best) = (float.MaxValue, []);
        for (int i = 0; i <= _targetIterationCount; i++)
        {
            if (!ApplyPattern(startBlock, null, DrawTurns(), out Block? last, parameters)) continue;
            // The road has come home and the blocks behind it are gone, so this try stays as it
            // lies.
            if (parameters.Finished)
            {
                lastBlock = last;
                return true;
            }
            float distance = Distance2d(last!.SourceNode.Position, target);
            if (distance >= nearest) continue;
            (nearest, lastBlock) = (distance, last);
            // Copied at once, because the next try bends the same blocks again.
            best = [.. Enumerable.Range(startBlock.Index, last.Index - startBlock.Index + 1)
                .Select(index => GetLocalCurvature(_track!.Blocks[index].SplineArc))];
        }
        // Brings the best try back: of ends 30, 12 and 20 m away, the second. Blocks beyond it may
        // keep bends of other tries until the next level lays over them.
        for (int i = 0; i < best.Length; i++) SetLocalCurvature(_track!.Blocks[startBlock.Index + i].SplineArc, best[i]);
        return lastBlock is not null;
    }

    /// <summary>Whether the blocks that are left suffice for a way back.</summary>
    private bool TryClosePath(Block block)
    {
        Vector3 home = GetFirstVertex(_track!).Position, direction = _track!.Blocks.First.TangentIn.Normalized;

        // A short track lies in its own way.
        if ((block.Index + 1) * BlockDefaultLength < 2f * _collisionDistance) home -= direction * _collisionDistance;
        bool isFound = _pathFinding.FindPath(block.TargetNode.Position, home, direction, out _closePath, _collisionDistance, out float length);
        _closePathBlockCount = isFound ? (int)MathF.Ceiling(length / BlockDefaultLength) : 0;
        // With at most 60 blocks, 45 laid leave room for a way back of 15, not of 16.
        return isFound && _closePathBlockCount + block.Index + 1 <= _maxBlockCount;
    }

    private bool IsHome(Block block) => Distance2d(block.TargetNode.Position, GetFirstVertex(_track!).Position) <= _closeMaxDistance;

    private void RemoveLastBlocks(Block lastBlock) =>
        _track!.BlockFactory.DeletedBlocks([.. _track.Blocks.Where(block => block.Index > lastBlock.Index)]);

    private Block? GetNext(Block block) => block.Index + 1 < _track!.Blocks.Count ? _track.Blocks[block.Index + 1] : null;

    /// <summary>
    /// Heights are left out, so only the distance on the map counts.
    /// </summary>
    private static float Distance2d(Vector3 a, Vector3 b) => ((a - b) with { Y = 0f }).Length;
}
