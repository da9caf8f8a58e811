namespace Zorvik.Benchmarks;

/// <summary>
/// What the player of the simulated career does after each race. Each way to earn or spend something is a class of its own. The career creates one
/// instance of each, so they need a constructor without parameters.
/// </summary>
internal interface ICareerHabit
{
    void AfterRace(CareerPlayer player);
}
