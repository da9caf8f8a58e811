namespace Analytics;

/// <summary>The kind of a race, as statistics name it.</summary>
public sealed class RaceType
{
    public static readonly RaceType Single = new("SINGLE"), Duel = new("DUEL"), GrandPrix = new("GRANDPRIX");

    private readonly string _value;

    private RaceType(string value) => _value = value;

    public override string ToString() => _value;
}

/// <summary>How a race ended for the player, as statistics name it.</summary>
public sealed class FinishType
{
    public static readonly FinishType Fail = new("FAIL"), Complete = new("WON"), Quit = new("QUIT"), BrokenCar = new("BROKEN_CAR"), Drop = new("DROP");

    private readonly string _value;

    private FinishType(string value) => _value = value;

    public override string ToString() => _value;
}

public enum RivalType
{
    Human = 0,
    AI = 1,
}
