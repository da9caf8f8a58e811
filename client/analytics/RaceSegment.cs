namespace Analytics;

/// <summary>The stretch of a race, as statistics name it.</summary>
public sealed class RaceSegment
{
    public static readonly RaceSegment Qualifying = new("QUALIYING"), Start = new("START"), End = new("END"),
        Overtaking = new("OVERTAKING"), Pit = new("PIT"), NoSegment = new("NO_SEGMENT");

    private readonly string _value;

    private RaceSegment(string value) => _value = value;

    public override string ToString() => _value;
}
