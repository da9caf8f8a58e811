using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>
/// Rewards that a player has won but not collected yet. The rewards for one occasion form a list, which is paid once, when the player collects it.
/// </summary>
internal sealed class WaitingRewards(CareerRules rules, Rewards rewards)
{
    // Occasions, as the game names them.
    public const string Race = "Instant";
    public const string Final = "Final";
    public const string Complete = "Complete";
    public const string Challenge = "Challenge";
    public const string League = "League";

    /// <summary>The key in a career's data for championships in which the player was rewarded for winning all stars.</summary>
    private const string PaidCupsKey = "cups";

    /// <summary>Maximum number of waiting lists. When it is exceeded, the rewards of the oldest list move to the next one.</summary>
    private const int MaxLists = 50;

    public void AddTo(CareerService career)
    {
        const string path = QuorServer.EndPoints.RewardsEndPoint;
        career.On(path, QuorServer.Actions.GetRewardsAction, request =>
        {
            GrantAllStarsRewards(request.Career);
            return new JsonObject { [Keys.Rewards.Value] = request.Career[Keys.Rewards.Value]?.DeepClone() ?? new JsonArray() };
        });
        career.On(path, QuorServer.Actions.ConsumeRewardAction, Consume);
    }

    /// <param name="more">Values that only this occasion has.</param>
    public static void Add(JsonObject career, RewardPack pack, string occasion, JsonObject more)
    {
        JsonArray lists = ListOf(career);
        JsonObject list = WriteList(career, pack, occasion, more);
        while (lists.Count >= MaxLists)
            MergeOldest(lists);
        lists.Add((JsonNode)list);
    }

    /// <summary>Gives a reward immediately, and returns the list that the game shows.</summary>
    public JsonObject Pay(CareerEvent request, RewardPack pack, string occasion, JsonObject more)
    {
        rewards.Give(request.Player, pack, "", occasion);
        return WriteList(request.Career, pack, occasion, more);
    }

    /// <summary>Gives the player the rewards of a list. Does nothing if the list was collected before.</summary>
    private JsonObject Consume(CareerEvent request)
    {
        if (
            request.Career[Keys.Rewards.Value] is not JsonArray lists
            || lists.FirstOrDefault(list => JsonValues.Int(list?[Keys.UID.Value]) == request.Int(Keys.UID)) is not { } waiting
        )
            return [];
        lists.Remove(waiting);
        rewards.Give(request.Player, Read((JsonObject)waiting), "", JsonValues.Text(waiting[Keys.RewardDeliveryType.Value]));
        return [];
    }

    /// <summary>Adds a reward for each championship in which the player has won all stars. Each championship is rewarded once.</summary>
    private void GrantAllStarsRewards(JsonObject career)
    {
        JsonArray paidCups = career[PaidCupsKey] as JsonArray ?? [];
        JsonArray zones = career[Keys.PlayerProgression.Value] as JsonArray ?? [];
        foreach (JsonNode? cup in zones.SelectMany(static zone => zone?[Keys.Events.Value] as JsonArray ?? []))
        {
            int id = JsonValues.Int(cup?[Keys.UID.Value]);
            if (
                !rules.AllStars.TryGetValue(id, out RewardPack? pack)
                || cup![Keys.Races.Value] is not JsonArray { Count: > 0 } races
                || races.Any(static race => JsonValues.Int(race?[Keys.PlayerStars.Value]) < CareerProfiles.MaxStars)
                || paidCups.Any(each => JsonValues.Int(each) == id)
            )
                continue;
            paidCups.Add((JsonNode)id);
            career[PaidCupsKey] ??= paidCups;
            Add(career, pack, Complete, new JsonObject { [Keys.Event.Value] = id });
        }
    }

    private static void MergeOldest(JsonArray lists)
    {
        RewardPack oldest = Read((JsonObject)lists[0]!);
        RewardPack next = Read((JsonObject)lists[1]!);
        lists[1]![Keys.Rewards.Value] = Rewards.Describe(
            new RewardPack
            {
                KivoTickets = oldest.KivoTickets + next.KivoTickets,
                ResourcePoints = oldest.ResourcePoints + next.ResourcePoints,
                Experience = oldest.Experience + next.Experience,
            },
            "",
            ""
        )[Keys.Rewards.Value]!.DeepClone();
        lists.RemoveAt(0);
    }

    private static JsonArray ListOf(JsonObject career)
    {
        if (career[Keys.Rewards.Value] is not JsonArray lists)
        {
            lists = [];
            career[Keys.Rewards.Value] = lists;
        }
        return lists;
    }

    /// <summary>Creates a list of rewards. Its ID differs from those of all earlier lists of the player.</summary>
    private static JsonObject WriteList(JsonObject career, RewardPack pack, string occasion, JsonObject more)
    {
        int id = JsonValues.Int(career[Keys.MaxUniqueId.Value]) + 1;
        career[Keys.MaxUniqueId.Value] = id;
        JsonObject list = Rewards.Describe(pack, "", occasion);
        foreach ((string key, JsonNode? value) in more)
            list[key] = value?.DeepClone();
        list[Keys.UID.Value] = id;
        return list;
    }

    private static RewardPack Read(JsonObject list)
    {
        var pack = new RewardPack();
        foreach (JsonNode? reward in list[Keys.Rewards.Value] as JsonArray ?? [])
        {
            int amount = JsonValues.Int(reward?[Keys.ValueList.Value]);
            pack = JsonValues.Text(reward?[Keys.Type.Value]) switch
            {
                "KivoTicket" => pack with { KivoTickets = amount },
                "ResourcePoint" => pack with { ResourcePoints = amount },
                "XP" => pack with { Experience = amount },
                _ => pack,
            };
        }
        return pack;
    }
}
