namespace Zorvik.TrackNetwork;

/// <summary>Creates candidate lines from the sections, and merges them into one line.</summary>
public sealed partial class RacingLineBuilder
{
    /// <summary>The maximum number of candidate lines. Each fork multiplies their number.</summary>
    private const int MaxLineCount = 256;

    /// <summary>A track with this number of roundabouts has one at each end. Its racing lines always count as closed.</summary>
    private const int RingRoundaboutCount = 2;

    private bool TryCreateRacingLineOptimizers()
    {
        if (_racingLineOptimizers is not null || !TryCreateRacingLines(out List<RacingLine> lines))
            return false;
        _racingLineOptimizers = [.. lines.Select(static line => new RacingLineOptimizer(line))];
        return true;
    }

    /// <summary>Creates one line for each combination of paths. On a circuit, only keeps lines that lead back to their start.</summary>
    private bool TryCreateRacingLines(out List<RacingLine> lines)
    {
        lines = [];
        if (_sections.Count == 0)
            return false;
        double lineCount = _sections.Aggregate(1.0, static (count, section) => count * section.WayCount);
        if (lineCount > MaxLineCount)
        {
            Logger.LogError(
                nameof(RacingLineBuilder),
                $"The track has {lineCount} ways through; a racing line can't have more than {MaxLineCount}"
            );
            return false;
        }

        lines.Add(new RacingLine());
        foreach (RacingLineSection section in _sections)
            Extend(lines, section);
        if (IsClosed)
            Close(lines);
        foreach (RacingLine line in lines)
        {
            line.SetVehicleHalfWidth(GlobalVehicleHalfWidth);
            line.SetWallOffset(GlobalWallOffset);
        }
        return lines.Count > 0;
    }

    /// <summary>Extends all lines by a section. Copies each line for each additional path of the section.</summary>
    private static void Extend(List<RacingLine> lines, RacingLineSection section)
    {
        int count = lines.Count;
        for (int way = 1; way < section.WayCount; way++)
        {
            for (int i = 0; i < count; i++)
            {
                RacingLine line = lines[i].Clone();
                AddItems(line, section.Item(way));
                lines.Add(line);
            }
        }
        for (int i = 0; i < count; i++)
            AddItems(lines[i], section.Item(0));
    }

    private static void AddItems(RacingLine line, RacingLineItem[] items)
    {
        foreach (RacingLineItem item in items)
        {
            RacingLineItem? previous = line.LastItem;
            RacingLineItem own = item.Clone();
            line.Add(own);
            RacingLine.BindItems(previous, own);
        }
    }

    private void Close(List<RacingLine> lines)
    {
        bool isRing = _sections.Count(static section => section.IsOnRoundabout) == RingRoundaboutCount;
        for (int i = lines.Count - 1; i >= 0; i--)
        {
            if (isRing || lines[i].CanBeClosed())
                lines[i].IsClosed = true;
            else
                lines.RemoveAt(i);
        }
    }

    /// <summary>Merges all lines into the straightest one, or into the first one if there is a roundabout.</summary>
    private RacingLine MergeRacingLines(RacingLineOptimizer[] optimizers)
    {
        int best = 0;
        float bestCurvature = float.MaxValue;
        for (int i = 0; i < optimizers.Length && !_hasRoundabout; i++)
        {
            float curvature = optimizers[i].ComputeCurvature();
            if (curvature < bestCurvature)
            {
                best = i;
                bestCurvature = curvature;
            }
        }
        return MergeRacingLines(Array.ConvertAll(optimizers, static optimizer => optimizer.RacingLine), best);
    }

    private RacingLine MergeRacingLines(IReadOnlyList<RacingLine> lines, int bestIndex)
    {
        RacingLine merged = lines[bestIndex];
        for (int i = 0; i < lines.Count; i++)
            if (i != bestIndex)
                merged = merged.MergeWith(lines[i], MaxDistanceOffsetForMerging, MinForwardDotProductForMerging);

        int index = 0;
        foreach (RacingLineSection section in _sections)
        {
            int count = section.GetItemCount(0);
            for (int i = 0; i < count; i++, index++)
            {
                RacingLineItem item = merged.Item(index);
                // On a roundabout, changing paths is possible near the entry and the exit.
                bool isJunction = section.IsOnRoundabout ? i <= count / 4 || i >= 3 * count / 4 : item.IsJunctionItem;
                item.InitializeSerializedData(index, isJunction);
            }
        }
        return merged;
    }
}
