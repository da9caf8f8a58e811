namespace Zorvik.Assets.Cars;

/// <summary>A value at the lowest and at the highest tuning level.</summary>
internal readonly record struct Tuned(float Start, float End)
{
    public static implicit operator Tuned(float value) => new(value, value);
    public static implicit operator Tuned((float Start, float End) values) => new(values.Start, values.End);
}

/// <summary>
/// What tells one car of the series from another. The rest is the same for all of them: the rules leave little room.
/// </summary>
internal sealed record CarNumbers(string Name)
{
    /// <summary>With the driver, in kg.</summary>
    public Tuned Mass { get; init; } = (798f, 780f);

    /// <summary>The shares of weight and of downforce on the front axle. More air than weight there makes a car turn in at speed.</summary>
    public float FrontWeight { get; init; } = 0.46f;
    public float FrontDownforce { get; init; } = 0.455f;

    /// <summary>Friction of warm tyres sideways, at the best slip angle, without any downforce.</summary>
    public Tuned FrontGrip { get; init; } = (1.55f, 1.6f);
    public Tuned RearGrip { get; init; } = (1.62f, 1.68f);

    /// <summary>In kg at 100 km/h; both grow with the square of the speed.</summary>
    public Tuned Downforce { get; init; } = (165f, 178f);
    public Tuned Drag { get; init; } = (69f, 65.5f);

    /// <summary>In horsepower at the best revs, turbo included.</summary>
    public Tuned Power { get; init; } = (985f, 1040f);

    /// <summary>The share of the power that comes from the turbo, and the seconds that it needs to come back after the driver lifted.</summary>
    public float TurboShare { get; init; } = 0.25f;
    public float TurboLag { get; init; } = 0.25f;

    /// <summary>In km/h at the red line in eighth gear.</summary>
    public float TopGearVelocity { get; init; } = 345f;
}
