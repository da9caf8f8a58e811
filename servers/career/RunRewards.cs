using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Rewards for races on the map. In championships, players on the podium are paid for each star that they have reached.</summary>
internal sealed class RunRewards(CareerRules rules, WaitingRewards rewards)
{
    /// <summary>Totals are multiples of this, as in the game.</summary>
    private const float Round = 5f;

    /// <summary>
    /// The key in a career's data for the number of paid stars of each race. Another key contains the stars that the player has reached, which may be
    /// more.
    /// </summary>
    private const string PaidStars = "paidStars";

    private const int MaxRivals = 30;

    /// <summary>
    /// Returns each star's factor for the reward, for display in the game. Entry 0 is an additional factor for stars that the player wins again.
    /// </summary>
    public JsonArray WriteStarShares()
    {
        return new JsonArray([.. rules.Stars.Parts.Prepend(rules.Stars.RepeatFactor).Select(WriteShare)]);

        static JsonObject WriteShare(float part, int star)
        {
            var value = new JsonObject { [Keys.Currency.Value] = "ResourcePoint", [Keys.Value.Value] = part };
            return new JsonObject { [Keys.Star.Value] = star, [Keys.ValueList.Value] = new JsonArray(value) };
        }
    }

    /// <param name="run">As reported by the game.</param>
    public JsonArray Pay(CareerEvent request, JsonObject run, CareerRace race)
    {
        int id = JsonValues.Int(run[Keys.Event.Value]);
        int raceId = JsonValues.Int(run[Keys.Race.Value]);
        int rivals = Math.Clamp(JsonValues.Int(run[Keys.Count.Value]), 0, MaxRivals);
        int rank = Math.Clamp(JsonValues.Int(run[Keys.Rank.Value]), 1, rivals + 1);
        int[] stars = GrantStars(request.Career, id, raceId, rivals > 0 ? rules.Stars.Parts.Count + 1 - rank : 0);
        // The last player gets a quarter, and so does a player without rivals.
        double share = (rivals == 0 ? 0.25 : 1.0 - 0.75 * (rank - 1) / rivals) * race.BestSeconds / 60.0;
        var pack = new RewardPack
        {
            ResourcePoints = stars.Length > 0 ? 0 : (int)(rules.Race.ResourcePoints * share),
            Experience = (int)(rules.Race.Experience * share),
        };
        RewardPack[] packs = [pack, .. stars.Select(static points => new RewardPack { ResourcePoints = points })];
        var paid = new JsonArray();
        for (int star = 0; star < packs.Length; star++)
        {
            var source = new JsonObject
            {
                [Keys.Event.Value] = id,
                [Keys.Race.Value] = raceId,
                [Keys.Star.Value] = star,
            };
            paid.Add((JsonNode)rewards.Pay(request, packs[star], WaitingRewards.Race, source));
        }
        return paid;
    }

    /// <summary>
    /// Returns the points for each star of a run, beginning with the first. Stars that were already paid earn fewer points. Marks all these stars as
    /// paid.
    /// </summary>
    private int[] GrantStars(JsonObject career, int id, int raceId, int reached)
    {
        if (
            reached < 1
            || !rules.Stars.Races.TryGetValue(raceId, out RaceStars? race)
            || !rules.Zones.Exists(zone => zone.Championships.GetValueOrDefault(id)?.Contains(raceId) == true)
        )
            return [];
        if (career[PaidStars] is not JsonObject all)
        {
            all = [];
            career[PaidStars] = all;
        }
        int owned = JsonValues.Int(all[$"{raceId}"]);
        if (reached > owned)
            all[$"{raceId}"] = reached;
        return Enumerable
            .Range(0, reached)
            .Select(star =>
            {
                bool isNew = star >= owned;
                float total =
                    race.Points * ((isNew ? 1f : rules.Stars.RepeatFactor) * rules.Stars.Parts[star])
                    + (isNew ? race.Once.ElementAtOrDefault(star) : 0);
                return (int)((int)(total / Round) * Round);
            })
            .ToArray();
    }
}
