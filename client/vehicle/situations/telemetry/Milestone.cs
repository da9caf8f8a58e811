namespace Zorvik.Vehicle;

/// <summary>A mark that a measured value passes, and the time or the way at which it did.</summary>
internal sealed class Milestone(float mark)
{
    public const float NotPassed = -1f;

    private readonly float _mark = mark;

    public float Passing { get; private set; } = NotPassed;

    public static void Clear(params ReadOnlySpan<Milestone> marks)
    {
        foreach (Milestone one in marks) one.Passing = NotPassed;
    }

    /// <summary>A growing value passes one mark at most with each sample: the lowest above the value before it, and that only once.</summary>
    /// <param name="marks">Growing, too.</param>
    public static void RecordPassed(ReadOnlySpan<Milestone> marks, float previousValue, float value, float previousPlace, float place)
    {
        foreach (Milestone next in marks)
        {
            if (previousValue >= next._mark) continue;
            if (value >= next._mark && next.Passing == NotPassed) next.Pass(previousValue, value, previousPlace, place);
            return;
        }
    }

    /// <summary>A falling value passes the highest mark below the value before it.</summary>
    /// <param name="marks">Falling, too.</param>
    public static void Fall(ReadOnlySpan<Milestone> marks, float previousValue, float value, float previousPlace, float place)
    {
        foreach (Milestone next in marks)
        {
            if (previousValue <= next._mark) continue;
            if (value <= next._mark) next.Pass(previousValue, value, previousPlace, place);
            return;
        }
    }

    /// <summary>Somewhere between the two samples.</summary>
    private void Pass(float previousValue, float value, float previousPlace, float place) =>
        Passing = Utils.ClampedIntervalLerp(_mark, previousValue, value, previousPlace, place);
}
