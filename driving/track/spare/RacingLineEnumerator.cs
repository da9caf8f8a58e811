using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>Iterates over the items of a racing line, forwards or backwards. A closed line is repeated until a limit is reached.</summary>
public sealed class RacingLineEnumerator<TItem> : IEnumerable<TItem>, IEnumerator<TItem>
    where TItem : RacingLineItem
{
    private readonly RacingLine _racingLine;

    public RacingLineEnumerator(RacingLine racingLine)
        : this(racingLine, null, null) { }

    public RacingLineEnumerator(RacingLine racingLine, TItem? firstItem, TItem? lastItem)
    {
        _racingLine = racingLine;
        FirstItem = firstItem;
        LastItem = lastItem;
    }

    /// <summary>The first and last item of the iteration, or null for no limit.</summary>
    public TItem? FirstItem { get; set; }
    public TItem? LastItem { get; set; }

    /// <summary>The current item, or null before the first step.</summary>
    public TItem? Current { get; set; }

    /// <summary>The number of laps completed forwards minus those completed backwards.</summary>
    public int LapCount { get; private set; }

    public bool IsAtFirstItem => FirstItem is not null && ReferenceEquals(Current, FirstItem);
    public bool IsAtLastItem => LastItem is not null && ReferenceEquals(Current, LastItem);
    public bool IsAtLimitItem => IsAtFirstItem || IsAtLastItem;

    TItem IEnumerator<TItem>.Current => Current!;
    object IEnumerator.Current => Current!;

    public bool MoveNext()
    {
        if (Current is null)
        {
            Current = FirstItem ?? (TItem?)_racingLine.FirstItem;
            return Current is not null;
        }
        if (IsAtLastItem)
            return false;
        if (ReferenceEquals(Current, _racingLine.LastItem))
        {
            if (!_racingLine.IsClosed)
                return false;
            Current = (TItem?)_racingLine.FirstItem!.NextItem;
            LapCount++;
            return true;
        }
        Current = (TItem?)Current.NextItem;
        return true;
    }

    public bool MovePrevious()
    {
        if (Current is null)
        {
            Current = LastItem ?? (TItem?)_racingLine.LastItem;
            return Current is not null;
        }
        if (IsAtFirstItem)
            return false;
        if (ReferenceEquals(Current, _racingLine.FirstItem))
        {
            if (!_racingLine.IsClosed)
                return false;
            Current = (TItem?)_racingLine.LastItem!.PreviousItem;
            LapCount--;
            return true;
        }
        Current = (TItem?)Current.PreviousItem;
        return true;
    }

    public void Reset()
    {
        Current = null;
        LapCount = 0;
    }

    public void Dispose() => Current = null;

    /// <summary>Restarts the iteration.</summary>
    public IEnumerator<TItem> GetEnumerator()
    {
        Reset();
        return this;
    }

    IEnumerator IEnumerable.GetEnumerator() => this;
}
