using Zorvik.Assets.Catalogs;

namespace Zorvik.Assets.Cars;

/// <summary>A value of a car without any research, and at the highest tuning level.</summary>
internal readonly record struct Tuned(float Bare, float End)
{
    /// <summary>At the lowest level, which is a little below a car without research.</summary>
    public float Start => Bare - (End - Bare) * ResearchRecords.BaseLevel / (1f - ResearchRecords.BaseLevel);

    public float AtLevel(float level) => Start + (End - Start) * level;

    public static implicit operator Tuned(float value) => new(value, value);
    public static implicit operator Tuned((float Bare, float End) values) => new(values.Bare, values.End);
}

/// <summary>
/// What tells one car of the series from another. The rest is the same for all of them: the rules leave little room.
/// </summary>
internal sealed record CarNumbers(string Name)
{
    /// <summary>Mass with the driver, in kg.</summary>
    public Tuned Mass { get; init; } = (796.5f, 710f);

    /// <summary>The shares of weight and of downforce on the front axle. More air than weight there makes a car turn in at speed.</summary>
    public float FrontWeight { get; init; } = 0.46f;
    public float FrontDownforce { get; init; } = 0.455f;

    /// <summary>Friction of warm tyres sideways, at the best slip angle, without any downforce.</summary>
    public Tuned FrontGrip { get; init; } = (1.554f, 1.67f);
    public Tuned RearGrip { get; init; } = (1.625f, 1.745f);

    /// <summary>How well tyres drive and brake, as a share of what they do without research.</summary>
    public Tuned RollingGrip { get; init; } = (1f, 1.2f);

    /// <summary>Downforce and drag in kg at 100 km/h; both grow with the square of the speed.</summary>
    public Tuned Downforce { get; init; } = (166f, 191f);
    public Tuned Drag { get; init; } = (68.7f, 58.5f);

    /// <summary>Power in horsepower at the best revs, turbo included.</summary>
    public Tuned Power { get; init; } = (990f, 1340f);

    /// <summary>The share of the power that comes from the turbo, and the seconds that it needs to come back after the driver lifted.</summary>
    public float TurboShare { get; init; } = 0.25f;
    public float TurboLag { get; init; } = 0.25f;

    /// <summary>Speed in km/h at the red line in eighth gear.</summary>
    public Tuned TopGearVelocity { get; init; } = (345f, 370f);
}
