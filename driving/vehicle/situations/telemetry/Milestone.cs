namespace Zorvik.Vehicle;

/// <summary>A mark in a measurement, for example 100 km/h. Stores the time or distance at which the car reached it.</summary>
internal sealed class Milestone(float mark)
{
    public const float NotPassed = -1f;

    private readonly float _mark = mark;

    public float Passing { get; private set; } = NotPassed;

    public static void Clear(params ReadOnlySpan<Milestone> marks)
    {
        foreach (Milestone one in marks)
            one.Passing = NotPassed;
    }

    /// <summary>Records the next mark if the increasing value has reached it. Only the first time counts.</summary>
    /// <param name="marks">In ascending order.</param>
    public static void RecordPassedIncreasing(
        ReadOnlySpan<Milestone> marks,
        float previousValue,
        float value,
        float previousPlace,
        float place
    )
    {
        foreach (Milestone next in marks)
        {
            if (previousValue >= next._mark)
                continue;
            if (value >= next._mark && next.Passing == NotPassed)
                next.Pass(previousValue, value, previousPlace, place);
            return;
        }
    }

    /// <summary>Records the highest mark below the previous value if a decreasing value has reached it.</summary>
    /// <param name="marks">In descending order.</param>
    public static void RecordPassedDecreasing(
        ReadOnlySpan<Milestone> marks,
        float previousValue,
        float value,
        float previousPlace,
        float place
    )
    {
        foreach (Milestone next in marks)
        {
            if (previousValue <= next._mark)
                continue;
            if (value <= next._mark)
                next.Pass(previousValue, value, previousPlace, place);
            return;
        }
    }

    /// <summary>Records where the value was reached, interpolated between the two samples.</summary>
    private void Pass(float previousValue, float value, float previousPlace, float place) =>
        Passing = Utils.ClampedIntervalLerp(_mark, previousValue, value, previousPlace, place);
}
