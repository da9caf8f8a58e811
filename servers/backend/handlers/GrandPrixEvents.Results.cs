using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using static Zorvik.Servers.JsonValues;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Servers;

// Rewards for seasons, special events and parts of grands prix.
internal sealed partial class GrandPrixEvents
{
    /// <summary>Minimum time for which the results of a season are kept.</summary>
    private static readonly TimeSpan _retentionTime = TimeSpan.FromDays(30);

    /// <summary>
    /// A season's data is kept until the player has entered this many later seasons. A wrong clock could otherwise delete paid passes.
    /// </summary>
    private const int MinLaterSeasons = 3;

    /// <summary>Updates the player's rewards for seasons and special events, because some may have ended.</summary>
    public void Refresh(PlayerEvent request)
    {
        DateTime now = request.Time.UtcDateTime;
        foreach (GrandPrixSeason season in rules.Seasons)
        {
            if (Find(request.Data, season.UID) is not { } entered)
                continue;
            foreach (GrandPrixSpecial special in season.Specials)
            {
                if (special.Results <= now)
                    UpdateSpecialPrize(request.Data, season, special, PoolOf(entered));
                else
                    Reopen(Find(request.Data, special.UID));
            }
            if (season.End > now)
            {
                Reopen(entered);
                continue;
            }
            GrantUnclaimedRewards(request, season);
            UpdateSeasonPrize(request.Data, season, entered);
            if (season.Over < now - _retentionTime && CountLaterSeasons() >= MinLaterSeasons)
                RemoveClosedSeason(request.Data, season);

            int CountLaterSeasons() =>
                rules.Seasons.Count(later => season.End < later.End && later.End <= now && Find(request.Data, later.UID) is not null);
        }
    }

    /// <summary>Gives the player an unclaimed reward: for a season, a special event or a part of a grand prix.</summary>
    internal JsonObject ClaimRewards(PlayerEvent request)
    {
        int eventUID = request.Attributes.ContainsKey(Prix.EventUID.Value) ? Int(request, Prix.EventUID) : None;
        int serieId = request.Attributes.ContainsKey(Prix.SerieId.Value) ? Int(request, Prix.SerieId) : None;
        if (Find(request.Data, eventUID == None ? Int(request, Prix.SeasonUID) : eventUID) is not { } record)
            return request.Refuse(GrandPrixRefusals.UnknownEvent);
        if (serieId != None)
            return ClaimSerieReward(request, record, eventUID, serieId);
        int tier = record[Prix.Tier.Value] is { } reached ? Int(reached) : None;
        JsonNode[] given = [];
        if (record[Keys.Rewards.Value] is JsonObject waiting && !IsTrue(waiting, Keys.Consumed.Value))
        {
            (string name, RewardPack? prize) = FindPrize(request.Data, record, tier);
            if (prize is not null)
                given = [rewards.Give(request, prize, name, Rewards.GrandPrix)];
            record[Keys.Rewards.Value] = WriteClaimed([.. given.Select(static list => list.DeepClone())]);
            record[Prix.Closed.Value] = true;
        }
        return new JsonObject
        {
            [Keys.Rewards.Value] = WriteClaimed(given),
            [Prix.Tier.Value] = tier,
            [Prix.Closed.Value] = IsTrue(record, Prix.Closed.Value),
        };
    }

    /// <summary>Adds the reward for a completed part of a grand prix, once per part.</summary>
    private void AwardSerie(JsonObject serie, int eventUID)
    {
        if (IsTrue(serie, Prix.Completed.Value) && !serie.ContainsKey(Keys.Rewards.Value))
            serie[Keys.Rewards.Value] = WriteUnclaimed($"{eventUID} {Int(serie[Prix.SerieId.Value])}", rules.SerieReward);
    }

    /// <summary>Gives the player the unclaimed rewards for parts of grands prix. After the season, the game can't claim them.</summary>
    private void GrantUnclaimedRewards(PlayerEvent request, GrandPrixSeason season)
    {
        foreach (JsonObject profile in season.Events.Select(prix => Find(request.Data, prix.UID)).OfType<JsonObject>())
        {
            foreach (JsonObject serie in GetObjects(profile, Prix.Series.Value))
            {
                if (serie[Keys.Rewards.Value] is not JsonObject waiting || IsTrue(waiting, Keys.Consumed.Value))
                    continue;
                serie[Keys.Rewards.Value] = WriteClaimed();
                rewards.Give(request, rules.SerieReward, "", Rewards.GrandPrix);
            }
        }
    }

    private JsonObject ClaimSerieReward(PlayerEvent request, JsonObject profile, int eventUID, int serieId)
    {
        JsonObject? serie = profile.ContainsKey(Prix.Series.Value)
            ? GetObjects(profile, Prix.Series.Value).Find(each => Int(each[Prix.SerieId.Value]) == serieId)
            : null;
        if (serie?[Keys.Rewards.Value] is not JsonObject waiting)
            return request.Refuse(GrandPrixRefusals.NotAllowed);
        // The season may have ended while the game showed this reward. The player has the reward already.
        if (IsTrue(waiting, Keys.Consumed.Value))
            return new JsonObject { [Keys.Rewards.Value] = WriteClaimed(), [Prix.Tier.Value] = None };
        serie[Keys.Rewards.Value] = WriteClaimed();
        return new JsonObject
        {
            [Keys.Rewards.Value] = WriteClaimed(rewards.Give(request, rules.SerieReward, $"{eventUID} {serieId}", Rewards.GrandPrix)),
            [Prix.Tier.Value] = None,
        };
    }

    /// <summary>Stores the reward for the season. Late scores can still change the reward until the player claims it.</summary>
    private void UpdateSeasonPrize(JsonObject player, GrandPrixSeason season, JsonObject entered)
    {
        if (IsPrizeClaimed(entered))
            return;
        GrandPrixTier? tier = FindTier(rules.TiersOf(season), CountPoints(player, season));
        entered[Prix.Tier.Value] = tier?.Tier ?? None;
        (_, RewardPack? prize) = FindPrize(player, entered, tier?.Tier ?? None);
        WriteUnclaimed(entered, $"{season.UID}", prize);
        // Players with points are shown the result even without a reward.
        entered[Prix.Closed.Value] = prize is null && CountPoints(player, season) <= 0;
        // The season's grands prix have ended too.
        foreach (GrandPrixEvent prix in season.Events)
        {
            if (Find(player, prix.UID) is not { } profile)
                continue;
            profile[Prix.Closed.Value] = true;
            profile[Prix.Tier.Value] = FindTier(rules.TiersOf(prix), Int(profile[Prix.BestPoints.Value]))?.Tier ?? None;
        }
    }

    /// <summary>Reopens a record that was closed too early because of a wrong clock. Records with a claimed reward stay closed.</summary>
    private static void Reopen(JsonObject? record)
    {
        if (
            record?[Keys.Rewards.Value] is not JsonObject prize
            || (IsTrue(prize, Keys.Consumed.Value) && prize[Keys.Rewards.Value] is JsonArray { Count: > 0 })
        )
            return;
        record.Remove(Keys.Rewards.Value);
        record[Prix.Closed.Value] = false;
    }

    /// <summary>Updates the reward for a special event. The reward depends on the number of finished grands prix.</summary>
    private static void UpdateSpecialPrize(JsonObject player, GrandPrixSeason season, GrandPrixSpecial special, int pool)
    {
        int finished = special.Events.Count(each => Find(player, each) is { } prix && WasFinished(prix));
        if (FindTier(special.Tiers, finished) is not { } tier)
            return;
        if (Find(player, special.UID) is not { } record)
        {
            record = new JsonObject
            {
                [Keys.Type.Value] = SpecialRecord,
                [Prix.SeasonalContentDescriptionUID.Value] = special.UID,
                [Prix.SeasonUID.Value] = season.UID,
            };
            ProfilesOf(player).Add((JsonNode)record);
        }
        if (IsPrizeClaimed(record))
            return;
        record[Prix.Tier.Value] = tier.Tier;
        WriteUnclaimed(record, $"{special.UID}", tier.RewardOf(pool));
    }

    /// <summary>
    /// Returns whether the player has finished the grand prix in this or an earlier attempt. A new attempt starts unfinished, but keeps the rewards
    /// of finished parts.
    /// </summary>
    private static bool WasFinished(JsonObject prix) =>
        IsTrue(prix, Prix.Completed.Value)
        || GetObjects(prix, Prix.Series.Value).TrueForAll(static serie => serie.ContainsKey(Keys.Rewards.Value));

    private static void WriteUnclaimed(JsonObject record, string name, RewardPack? prize)
    {
        record[Keys.Rewards.Value] = WriteUnclaimed(name, prize);
        record[Prix.Closed.Value] = prize is null;
    }

    private static JsonObject WriteUnclaimed(string name, RewardPack? prize) =>
        new()
        {
            [Keys.Consumed.Value] = false,
            [Keys.Rewards.Value] = prize is null ? [] : new JsonArray(Rewards.Describe(prize, name, Rewards.GrandPrix)),
        };

    private static bool IsPrizeClaimed(JsonObject entered) =>
        entered[Keys.Rewards.Value] is JsonObject prize && IsTrue(prize, Keys.Consumed.Value);

    /// <summary>Finds the reward for a tier of a season or special event. A season pass increases only the reward for the season.</summary>
    private (string Name, RewardPack? Prize) FindPrize(JsonObject player, JsonObject record, int tier)
    {
        int uid = Int(record[Prix.SeasonalContentDescriptionUID.Value]);
        if (rules.FindSeason(uid) is not { } season)
        {
            season = rules.FindSeason(Int(record[Prix.SeasonUID.Value]));
            GrandPrixTier? special = season?.Specials.Find(each => each.UID == uid)?.Tiers.Find(each => each.Tier == tier);
            return ($"{uid}", special?.RewardOf(Find(player, season!.UID) is { } entered ? PoolOf(entered) : 0));
        }
        RewardPack? prize = rules.TiersOf(season).Find(each => each.Tier == tier)?.RewardOf(PoolOf(record));
        if (prize is null || !IsTrue(record, Prix.SeasonPassFactor.Value) || season.Pass is not { } pass)
            return ($"{uid}", prize);
        return (
            $"{uid}",
            prize with
            {
                KivoTickets = Multiply(prize.KivoTickets),
                ResourcePoints = Multiply(prize.ResourcePoints),
                PartsByRarity = prize.PartsByRarity.ConvertAll(Multiply),
            }
        );

        int Multiply(int amount) => (int)MathF.Ceiling(amount * pass.Factor);
    }

    private static void RemoveClosedSeason(JsonObject player, GrandPrixSeason season)
    {
        int[] all =
        [
            season.UID,
            .. season.Events.Select(static prix => prix.UID),
            .. season.Specials.Select(static special => special.UID),
        ];
        JsonObject[] records = [.. all.Select(uid => Find(player, uid)).OfType<JsonObject>()];
        if (!Array.TrueForAll(records, static record => IsTrue(record, Prix.Closed.Value)))
            return;
        foreach (JsonObject record in records)
            ProfilesOf(player).Remove(record);
    }
}
