using System.Reflection;
using System.Text.Json.Nodes;
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Kivo.ResearchAndDevelopment;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>
/// Simulates a player's first 50 hours and reports what they own and how strong their car is. The reward and price tables are tuned with the results.
/// </summary>
public sealed class Career : ILongMeasurement
{
    private const int Lessons = 3;

    /// <summary>The time for a duel, including the menus.</summary>
    private static readonly TimeSpan _duel = TimeSpan.FromMinutes(2.5);

    /// <summary>The playing time per evening.</summary>
    private static readonly TimeSpan _evening = TimeSpan.FromHours(2);

    private static readonly int[] _hours = [1, 10, 50];

    public IEnumerable<Figure> Measure()
    {
        var research = DataAsset.Create<KivoRnDCatalog>();
        research.SetDescription(ResearchRecords.Build().Description!);
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(research);
        using var player = new CareerPlayer(Path.Combine(Device.PersistentFolder, "career"), ServiceRules.BuildRules());
        ICareerHabit[] habits =
        [
            .. Assembly
                .GetExecutingAssembly()
                .GetTypes()
                .Where(static type => type.IsClass && type.IsAssignableTo(typeof(ICareerHabit)))
                .OrderBy(static type => type.Name, StringComparer.Ordinal)
                .Select(static type => (ICareerHabit)Activator.CreateInstance(type)!),
        ];
        var strengths = new SortedDictionary<int, List<int>>(Comparer<int>.Create(static (a, b) => b - a));
        int duels = 0;
        foreach (int hours in _hours)
        {
            while (player.Played < TimeSpan.FromHours(hours))
            {
                player.Play(_duel);
                bool hasWon = duels % 3 != 2;
                player.RaceDuel(hasWon, sectorsWon: hasWon ? 2 : 1, lesson: duels < Lessons ? duels : -1);
                if (++duels == Lessons)
                {
                    player.SendEvent(
                        Keys.Player.UpdateTutorialProgressionEventKey,
                        new JsonObject { [Keys.Player.EndOnBoarding.Value] = "true" }
                    );
                }
                foreach (ICareerHabit habit in habits)
                    habit.AfterRace(player);
                if (!strengths.TryGetValue(player.League, out List<int>? league))
                {
                    league = [];
                    strengths[player.League] = league;
                }
                league.Add(ResearchHabit.GetPerformanceIndex(player));
                if (player.Played.Ticks % _evening.Ticks < _duel.Ticks)
                    player.SkipTime(TimeSpan.FromDays(1) - _evening);
            }
            (int weakest, int strongest) = RivalsOf(player.League);
            string when = hours == 1 ? "after an hour" : $"after {hours} hours";
            yield return new Figure($"{when}: league", player.League, $"with {player.Cups} cups");
            yield return new Figure($"{when}: level", player.Level, "");
            yield return new Figure($"{when}: car's index", ResearchHabit.GetPerformanceIndex(player), $"rivals {weakest} to {strongest}");
            yield return new Figure($"{when}: resource points earned", player.Earned.Points, $"{player.Spent.Points} spent");
            yield return new Figure($"{when}: tickets earned", player.Earned.Tickets, $"{player.Spent.Tickets} spent");
            foreach ((string thing, (int count, TimeSpan first)) in player.Bought)
                yield return new Figure($"{when}: bought {thing}", count, $"the first after {first.TotalHours:0.0} hours");
            yield return new Figure($"{when}: longest time without anything new", player.MaxWait.TotalMinutes, "min");
        }
        foreach ((int league, List<int> indices) in strengths)
        {
            (int weakest, int strongest) = RivalsOf(league);
            yield return new Figure(
                $"league {league}: car's index, from {indices[0]} to {indices[^1]}",
                indices.Average(),
                $"rivals {weakest} to {strongest}, {indices.Count} duels"
            );
        }
    }

    /// <summary>Returns the performance indices of the weakest and the strongest rivals in a league.</summary>
    private static (int Weakest, int Strongest) RivalsOf(int league)
    {
        (int lowest, int highest) = SeriesLeagues.IndicesOf(league);
        return (league == 0 ? SeriesLeagues.IndicesOfTier(SeriesLeagues.FirstEliteCups.Length - 1).Lowest : lowest, highest);
    }
}
