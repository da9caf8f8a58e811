using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Benchmarks;

/// <summary>Drives a grand prix from time to time. Collects the rewards for seasons and for finishing several grands prix.</summary>
internal sealed class SeasonHabit : ICareerHabit
{
    private const int DuelsBetween = 15;

    private static readonly TimeSpan _session = TimeSpan.FromMinutes(4);

    private int _duels;

    public void AfterRace(CareerPlayer player)
    {
        if (++_duels % DuelsBetween != 0 || player.Rules.GrandsPrix is not { } rules)
            return;
        CollectRewards(player);
        DateTime now = player.Now.UtcDateTime;
        // Start with the season that ends first.
        foreach (GrandPrixSeason season in rules.Seasons.Where(season => season.IsOpen(now)).OrderBy(static season => season.End))
        {
            GrandPrixEvent? prix = season.Events.Find(prix => prix.Begin <= now && Find(player, prix.UID) is null);
            if (prix is null || !SendRequest(player, Prix.JoinEventKey, season, prix))
                continue;
            Drive(player, rules, season, prix);
            return;
        }
    }

    private static void Drive(CareerPlayer player, GrandPrixRules rules, GrandPrixSeason season, GrandPrixEvent prix)
    {
        int pool = season.LeaguePools.GetValueOrDefault(player.League);
        long tickets = player.Balance(Keys.Wallet.KivoTickets);
        foreach (GrandPrixSerieRules serie in rules.SeriesOf(prix))
        {
            foreach (GrandPrixSessionRules session in serie.Sessions)
            {
                player.Play(_session);
                GrandPrixObjective objective = session.Objectives[pool];
                SendRequest(
                    player,
                    Prix.ScoreEventKey,
                    season,
                    prix,
                    (Prix.SerieId.Value, serie.Id),
                    (Prix.SessionUID.Value, session.UID),
                    (Prix.Score.Value, objective.Value),
                    (Prix.SubScore.Value, objective.SubValue)
                );
            }
        }
        if (player.Balance(Keys.Wallet.KivoTickets) > tickets)
            player.RecordNews();
    }

    private static void CollectRewards(CareerPlayer player)
    {
        player.SendEvent(Keys.Player.GetPlayerDataEventKey);
        foreach (JsonNode? record in (JsonArray)player.Data[Keys.Player.SeasonalContentProfiles.Value]!.DeepClone())
        {
            if (
                record?[Keys.Rewards.Value]?[Keys.Consumed.Value] is not { } consumed
                || (bool)consumed
                || record[Prix.Closed.Value]?.GetValue<bool>() == true
            )
                continue;
            int uid = (int)record[Prix.SeasonalContentDescriptionUID.Value]!;
            bool isSeason = record[Prix.SeasonUID.Value] is null;
            var attributes = new JsonObject { [Prix.SeasonUID.Value] = isSeason ? uid : (int)record[Prix.SeasonUID.Value]! };
            if (!isSeason)
                attributes[Prix.EventUID.Value] = uid;
            if (player.SendEvent(Prix.GetRewardsEventKey, attributes))
                player.RecordNews();
        }
    }

    private static JsonNode? Find(CareerPlayer player, int uid) =>
        player.Data[Keys.Player.SeasonalContentProfiles.Value]!
            .AsArray()
            .FirstOrDefault(record => (int)record![Prix.SeasonalContentDescriptionUID.Value]! == uid);

    private static bool SendRequest(
        CareerPlayer player,
        Network.Server.Parameter what,
        GrandPrixSeason season,
        GrandPrixEvent prix,
        params (string Key, long Value)[] more
    )
    {
        var attributes = new JsonObject { [Prix.SeasonUID.Value] = season.UID, [Prix.EventUID.Value] = prix.UID };
        foreach ((string key, long value) in more)
            attributes[key] = value;
        return player.SendEvent(what, attributes) && player.SendEvent(Keys.Player.GetPlayerDataEventKey);
    }
}
