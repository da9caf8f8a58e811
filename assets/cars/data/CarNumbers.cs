using Zorvik.Assets.Catalogs;

namespace Zorvik.Assets.Cars;

/// <summary>A value that changes with research.</summary>
/// <param name="Bare">The value for a car without research.</param>
/// <param name="End">The value at tuning level 1, which is the highest one.</param>
internal readonly record struct Tuned(float Bare, float End)
{
    /// <summary>The value at tuning level 0. A car without research already has a slightly higher level.</summary>
    public float Start => Bare - (End - Bare) * ResearchRecords.BaseLevel / (1f - ResearchRecords.BaseLevel);

    public float AtLevel(float level) => Start + (End - Start) * level;

    public static implicit operator Tuned(float value) => new(value, value);

    public static implicit operator Tuned((float Bare, float End) values) => new(values.Bare, values.End);
}

/// <summary>The data in which the game's cars differ. Everything else is the same for all cars.</summary>
internal sealed record CarNumbers(string Name)
{
    /// <summary>Mass including the driver, in kg.</summary>
    public Tuned Mass { get; init; } = (796.5f, 710f);

    /// <summary>
    /// The front axle's share of the weight and of the downforce. With more downforce at the front, the car turns in better at speed.
    /// </summary>
    public float FrontWeight { get; init; } = 0.46f;
    public float FrontDownforce { get; init; } = 0.455f;

    /// <summary>The tyres' lateral friction coefficient at the best slip angle.</summary>
    public Tuned FrontGrip { get; init; } = (1.554f, 1.67f);
    public Tuned RearGrip { get; init; } = (1.625f, 1.745f);

    /// <summary>Longitudinal grip of the tyres, relative to that without research.</summary>
    public Tuned RollingGrip { get; init; } = (1f, 1.2f);

    /// <summary>Downforce and drag in kg at 100 km/h. Both grow with the square of the speed.</summary>
    public Tuned Downforce { get; init; } = (166f, 191f);
    public Tuned Drag { get; init; } = (68.7f, 58.5f);

    /// <summary>Maximum power in horsepower, including the turbo.</summary>
    public Tuned Power { get; init; } = (990f, 1340f);

    /// <summary>The turbo's share of the power, and the seconds that the turbo needs to build up pressure.</summary>
    public float TurboShare { get; init; } = 0.25f;
    public float TurboLag { get; init; } = 0.25f;

    /// <summary>Speed in km/h at the red line in eighth gear.</summary>
    public Tuned TopGearVelocity { get; init; } = (345f, 370f);
}
