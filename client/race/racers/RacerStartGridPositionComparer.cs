/// <summary>Sorts racers by their position on the grid.</summary>
public sealed class RacerStartGridPositionComparer : IComparer<Racer>
{
    public int Compare(Racer? x, Racer? y) => (x?.StartGridPosition ?? -1).CompareTo(y?.StartGridPosition ?? -1);
}
