namespace Zorvik.Benchmarks;

/// <summary>
/// One way to earn or spend something after each race. <see cref="Career"/> finds all implementations by reflection. They need a constructor without
/// parameters.
/// </summary>
internal interface ICareerHabit
{
    void AfterRace(CareerPlayer player);
}
