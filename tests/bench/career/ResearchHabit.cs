using System.Text.Json.Nodes;
using Zorvik.Common;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Researches every blueprint, upgrades the fitted parts, and uses the best deck that the player's points allow.</summary>
internal sealed class ResearchHabit : ICareerHabit
{
    private const int Deck = 0;

    /// <summary>Returns the performance index of the car with its deck.</summary>
    public static int GetPerformanceIndex(CareerPlayer player) => RnDHelpers.ComputeCarStats(Read(player)).VehiclePI;

    public void AfterRace(CareerPlayer player)
    {
        bool hasNews = CollectParts(player);
        StartNext(player);
        hasNews |= Improve(player);
        if (!hasNews)
            return;
        FitBestDeck(player);
        player.RecordNews();
    }

    private static bool CollectParts(CareerPlayer player)
    {
        bool hasNews = false;
        foreach (ResearchSlot slot in Read(player).ResearchSlots)
        {
            bool isOver =
                player.Now.UtcDateTime
                >= slot.StartTime.AddMinutes(player.Rules.Research.ResearchTimeInMinutes[Math.Max(0, (int)slot.Rarity)]);
            if (slot.IsResearchStarted() && isOver)
                hasNews |= player.SendEvent(Keys.RnD.CompleteResearchEventKey, Name(slot.UniqueID));
        }
        return hasNews;
    }

    /// <summary>Starts the research of the rarest waiting blueprint.</summary>
    private static void StartNext(CareerPlayer player)
    {
        if (Read(player).ResearchSlots.Where(static slot => slot.IsWaiting()).MaxBy(static slot => slot.Rarity) is { } next)
            player.SendEvent(Keys.RnD.StartResearchEventKey, Name(next.UniqueID));
    }

    private static bool Improve(CareerPlayer player)
    {
        bool hasNews = false;
        foreach (PerformancePart part in Read(player).Deck.Select(static slot => slot.Part).OfType<PerformancePart>())
            if (part.IsUpgradable())
                hasNews |= player.SendEvent(Keys.RnD.UpgradePartEventKey, Name(part.UniqueID));
        return hasNews;
    }

    private static void FitBestDeck(CareerPlayer player)
    {
        RnDProfile research = Read(player);
        List<PerformancePart> owned = research.GenerateOwnedPartsList();
        List<PerformancePart> best = [];
        int places = research.Deck.Count(static slot => !slot.IsLocked);
        int points = player.Rules.Experience.Levels[player.Level].RndPoints;
        PerformancePart[] legendary = [.. owned.Where(static part => part.IsLegendary)];
        PerformancePart[] others = [.. owned.Where(static part => !part.IsLegendary)];
        for (int choice = 0; choice < 1 << legendary.Length; choice++)
        {
            List<PerformancePart> chosen = [.. legendary.Where((_, i) => ((choice >> i) & 1) != 0)];
            int left = points - chosen.Sum(static part => part.Description!.Cost);
            if (chosen.Count > places || left < 0)
                continue;
            chosen.AddRange(Choose(others, places - chosen.Count, left));
            if (Sum(chosen) > Sum(best))
                best = chosen;
        }
        var deck = new JsonArray();
        foreach ((int i, var slot) in research.Deck.Index())
        {
            deck.Add(
                new JsonObject
                {
                    [Keys.UID.Value] = slot.UniqueID,
                    [Keys.RnD.PerformanceSlotPart.Value] = i < best.Count ? best[i].UniqueID : -1,
                }
            );
        }
        string decks = new JsonArray(deck).ToJsonString();
        player.SendEvent(Keys.RnD.UpdateDecksEventKey, new JsonObject { [Keys.RnD.Decks.Value] = decks });
    }

    /// <summary>Returns the strongest combination of parts for this number of slots and research points.</summary>
    private static IEnumerable<PerformancePart> Choose(PerformancePart[] parts, int places, int points)
    {
        var best = new (int Index, PerformancePart[] Parts)[places + 1, points + 1];
        for (int place = 0; place <= places; place++)
        {
            for (int point = 0; point <= points; point++)
                best[place, point] = (0, []);
        }
        foreach (PerformancePart part in parts)
        {
            int cost = part.Description!.Cost;
            int index = part.CurrentStats.VehiclePI;
            for (int place = places; place > 0; place--)
            {
                for (int point = points; point >= cost; point--)
                {
                    (int before, PerformancePart[] with) = best[place - 1, point - cost];
                    if (before + index > best[place, point].Index)
                        best[place, point] = (before + index, [.. with, part]);
                }
            }
        }
        return best[places, points].Parts;
    }

    private static int Sum(List<PerformancePart> parts)
    {
        RuntimePerformanceStats sum = default;
        foreach (PerformancePart part in parts)
        {
            if (!part.IsLegendary)
                sum += part.CurrentStats;
            else
                foreach (PerformancePart other in parts)
                    if (!other.IsLegendary)
                        sum += part.CurrentStats.ComputeStatAsBonusPercentage(other.CurrentStats);
        }
        return sum.VehiclePI;
    }

    private static JsonObject Name(int uid) => new() { [Keys.UID.Value] = uid };

    private static RnDProfile Read(CareerPlayer player)
    {
        var research = new RnDProfile();
        research.SetFromJSON(JSONNode.Parse(player.Data.ToJsonString()));
        return research;
    }
}
