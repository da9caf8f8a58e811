using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The passes that players have, with the gifts that they have chosen.</summary>
internal static class Passes
{
    /// <summary>Marks a gift that hasn't been chosen yet.</summary>
    public const int Open = -1;

    /// <param name="kind">Empty for the pass of a season, which includes a car as well.</param>
    public static void Add(JsonObject player, string pass, string kind)
    {
        var added = new JsonObject { [Keys.UID.Value] = pass, [Keys.SeasonPass.HelmetShortCode.Value] = Open };
        if (kind.Length > 0)
            added[Keys.Type.Value] = kind;
        else
            added[Keys.SeasonPass.CarShortCode.Value] = Open;
        player[Keys.Player.SeasonPassesData.Value]!.AsArray().Add((JsonNode)added);
    }

    /// <summary>
    /// Uses up the free car of the player's pass if the player is about to get the last car that they lack. The pass would have no other car left to
    /// offer. Returns whether a pass was changed.
    /// </summary>
    /// <param name="things">What the player is about to get.</param>
    /// <param name="models">The model IDs of all cars, by the cars' IDs in inventories.</param>
    public static bool TryTakeLastCar(JsonObject player, RewardPack things, IReadOnlyDictionary<int, int> models)
    {
        if (
            things.Items.Where(static category => category.Key != Rewards.NamedParts).ToArray() is not [(Rewards.Vehicles, [var car])]
            || !Rewards.OwnsAll(player, Rewards.Vehicles, models.Keys.Where(other => $"{other}" != car))
        )
            return false;
        JsonObject? pass = (player[Keys.Player.SeasonPassesData.Value] as JsonArray)
            ?.OfType<JsonObject>()
            .FirstOrDefault(static pass => JsonValues.Int(pass[Keys.SeasonPass.CarShortCode.Value]) == Open);
        if (pass is null)
            return false;
        pass[Keys.SeasonPass.CarShortCode.Value] = models[JsonValues.Int(car)];
        return true;
    }
}
