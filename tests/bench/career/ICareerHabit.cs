namespace Zorvik.Benchmarks;

/// <summary>
/// What a player of the simulated career does after each race. Whatever pays or costs something has a class of its own here: the career makes
/// one of each, with a constructor without parameters.
/// </summary>
internal interface ICareerHabit
{
    void AfterRace(CareerPlayer player);
}
