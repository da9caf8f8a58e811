/*
 * Checks and stores the car customizations that the game sends, and supplies a default one for
 * players who have none. An update runs in three steps: Read turns each sent car into a clean
 * entry based on the stored one, Allows checks it against the livery rules and the player's
 * unlocks, and only then is anything written. The later steps rely on the shape that Read
 * produces. AddTo loads the rules that the checks need.
 */
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Stores how players' cars look. Players can only use what they have unlocked.</summary>
internal sealed class CustomizationEvents : IServiceArea
{
    /// <summary>
    /// Entries beyond these limits are dropped without refusing the update.
    /// </summary>
    private const int MaxCustomizations = 50;
    private const int MaxStickers = 50;
    private const int MaxColors = 20;
    /// <summary>
    /// Sticker and color IDs at or below this value mean that nothing is chosen, and they pass the
    /// checks.
    /// </summary>
    private const int None = -1;

    // Inventory categories.
    private const string Liveries = "Livery";
    private const string Stickers = "KivoSticker";

    private LiveryRules _rules = new();

    public void AddTo(BackendService backend, ServiceParts parts)
    {
        _rules = parts.Rules.GetAreaRules<LiveryRules>();
        backend.On(Keys.Customization.UpdateCustomizationEventKey, UpdateCustomization, tellsPlayer: false);
    }

    /// <summary>
    /// Builds a new tree on each call, because a JSON node can have only one parent and Complete
    /// needs the default in two places.
    /// </summary>
    public static JsonObject WriteDefaultCustomization() =>
        new()
        {
            [Keys.UID.Value] = 0,
            [Keys.Customization.MasterLiveryUID.Value] = DefaultCustomization.Livery,
            [Keys.Customization.MasterLiveryColorsUIDs.Value] = Write(DefaultCustomization.Colors),
            [Keys.Customization.StickersCollection.Value] = new JsonArray([
                .. DefaultCustomization.NumberPlaces.Select(static place => new JsonObject
                {
                    [Keys.Customization.StickerUID.Value] = DefaultCustomization.NumberSticker,
                    [Keys.Customization.StickerLocationID.Value] = place,
                    [Keys.Customization.StickerColorsUID.Value] = Write(DefaultCustomization.NumberColors),
                }),
            ]),
        };

    /// <summary>Adds the default customization if the player has none. The game can only change existing customizations.</summary>
    public static void Complete(JsonObject player)
    {
        // The player's data must already contain the customization profile, and also the vehicle
        // if the default has to be added.
        JsonNode profile = player[Keys.Player.CustomizationProfile.Value]!;
        if (profile[Keys.Customization.VehicleCustomizations.Value] is JsonArray { Count: > 0 })
            return;
        profile[Keys.Customization.VehicleCustomizations.Value] = new JsonArray(WriteDefaultCustomization());
        player[Keys.Player.Vehicle.Value]![Keys.Vehicle.CurrentCustomization.Value] = WriteDefaultCustomization();
    }

    /// <summary>Stores all customizations, or none if one isn't allowed. Other players see the selected car.</summary>
    private JsonObject UpdateCustomization(PlayerEvent request)
    {
        JsonNode profile = request.Data[Keys.Player.CustomizationProfile.Value]!;
        var before = profile[Keys.Customization.VehicleCustomizations.Value] as JsonArray;
        // ToArray finishes reading all the cars before the first check, and nothing is stored
        // until every car has passed.
        JsonObject[] cars = Entries(request.Attributes, Keys.Customization.VehicleCustomizations, MaxCustomizations)
            .Select(car => Read(car, before))
            .ToArray();
        // Cars are compared with the stored car at the same index. If only the third of three cars
        // differs, only that one is checked; a car that moved to another index is checked again.
        for (int i = 0; i < cars.Length; i++)
        {
            // Unchanged customizations are always allowed, because the rules may have changed.
            if (i < before?.Count && JsonNode.DeepEquals(cars[i], before[i]))
                continue;
            if (!Allows(request.Data, cars[i]))
                return request.Refuse(Keys.Customization.VehicleCustomizations.Value);
        }
        // Refusing an empty list keeps at least one customization stored. It also protects the
        // clamp below, which would throw if its maximum were -1.
        if (cars.Length == 0)
            return request.Refuse(Keys.Customization.VehicleCustomizations.Value);
        int selected = Math.Clamp(JsonValues.Int(request, Keys.Customization.SelectedVehicleCustomization), 0, cars.Length - 1);
        // The selected car is cloned because the original node becomes part of the stored list in
        // the next step, and a node can't have two parents.
        request.Data[Keys.Player.Vehicle.Value]![Keys.Vehicle.CurrentCustomization.Value] = cars[selected].DeepClone();
        profile[Keys.Customization.VehicleCustomizations.Value] = new JsonArray([.. cars]);
        profile[Keys.Customization.SelectedVehicleCustomization.Value] = selected;
        return [];
    }

    /// <summary>
    /// Builds the entry to store from a sent car. Livery, colors and stickers come from the sent
    /// car, while other values of a stored car with the same ID are kept.
    /// </summary>
    private static JsonObject Read(JsonObject car, JsonArray? before)
    {
        JsonObject read = CopyStored(before, Keys.UID, car);
        // The old stickers have to be fetched before the collection is replaced below, because
        // ReadSticker matches them by location to keep their other values.
        JsonNode? stickersBefore = read[Keys.Customization.StickersCollection.Value];
        read[Keys.Customization.MasterLiveryUID.Value] = JsonValues.Int(car[Keys.Customization.MasterLiveryUID.Value]);
        read[Keys.Customization.MasterLiveryColorsUIDs.Value] = ReadIds(car, Keys.Customization.MasterLiveryColorsUIDs);
        read[Keys.Customization.StickersCollection.Value] = new JsonArray([
            .. Entries(car, Keys.Customization.StickersCollection, MaxStickers).Select(sticker => ReadSticker(sticker, stickersBefore)),
        ]);
        return read;
    }

    private static JsonObject ReadSticker(JsonObject sticker, JsonNode? before)
    {
        JsonObject read = CopyStored(before, Keys.Customization.StickerLocationID, sticker);
        read[Keys.Customization.StickerUID.Value] = JsonValues.Int(sticker[Keys.Customization.StickerUID.Value]);
        read[Keys.Customization.StickerColorsUID.Value] = ReadIds(sticker, Keys.Customization.StickerColorsUID);
        return read;
    }

    /// <summary>
    /// Returns a copy of the stored entry with the same ID as the sent one, or a new entry. The copy keeps values that games of other versions don't
    /// send.
    /// </summary>
    private static JsonObject CopyStored(JsonNode? list, Server.Parameter idKey, JsonObject sent)
    {
        // The ID is written back as an integer, so a new entry gets one too.
        int id = JsonValues.Int(sent[idKey.Value]);
        JsonObject copy = JsonValues.FindEntry(list, idKey, id)?.DeepClone().AsObject() ?? [];
        copy[idKey.Value] = id;
        return copy;
    }

    /// <summary>
    /// Expects a car from Read, whose IDs are plain integers and whose lists exist. The livery must
    /// be in the rules and available to the player, and then the colors and stickers are checked.
    /// </summary>
    private bool Allows(JsonObject player, JsonObject car)
    {
        int livery = (int)car[Keys.Customization.MasterLiveryUID.Value]!;
        if (!_rules.Liveries.TryGetValue(livery, out LiveryRule? rule) || !Has(player, rule, Liveries, livery))
            return false;
        int[] colors = Ids(car, Keys.Customization.MasterLiveryColorsUIDs);
        // Each color is checked against the list for its own place, so a color allowed in place 0
        // may be refused in place 1.
        for (int place = 0; place < Math.Min(colors.Length, rule.Colors.Count); place++)
            if (colors[place] > None && !rule.Colors[place].Contains(colors[place]))
                return false;
        return car[Keys.Customization.StickersCollection.Value]!.AsArray().All(sticker => AllowsSticker(player, (JsonObject)sticker!));
    }

    /// <summary>Returns whether the player may use the sticker at its position. An empty position is always allowed.</summary>
    private bool AllowsSticker(JsonObject player, JsonObject placed)
    {
        int sticker = (int)placed[Keys.Customization.StickerUID.Value]!;
        int place = (int)placed[Keys.Customization.StickerLocationID.Value]!;
        // Empty positions have to pass before the lookup, which would refuse them for having no
        // rule.
        if (sticker <= None)
            return true;
        if (!_rules.Stickers.TryGetValue(sticker, out StickerRule? rule) || !rule.Places.Contains(place))
            return false;
        if (!Has(player, rule, Stickers, sticker))
            return false;
        int[] colors = Ids(placed, Keys.Customization.StickerColorsUID);
        return Array.TrueForAll(colors, color => color <= None || _rules.StickerColors.Contains(color));
    }

    /// <summary>
    /// One of three conditions is enough: the item is free, the player's league qualifies, or the
    /// inventory holds it. Lower league numbers rank higher here: a rule with league 3 admits a
    /// player whose best is 2, but a player whose best is 5 needs the item.
    /// </summary>
    private static bool Has(JsonObject player, UnlockRule rule, string category, int id) =>
        rule.IsFree
        || rule.League >= JsonValues.Int(player[Keys.Player.Ranking.Value]![Keys.Ranking.HighestLeagueReached.Value])
        || Rewards.CountItems(player, category, $"{id}") > 0;

    /// <summary>
    /// A missing or non-array value gives no entries. Elements that aren't objects are skipped
    /// before counting, so they don't use up the limit.
    /// </summary>
    private static IEnumerable<JsonObject> Entries(JsonObject owner, Server.Parameter key, int most) =>
        (owner[key.Value] as JsonArray ?? []).OfType<JsonObject>().Take(most);

    private static JsonArray ReadIds(JsonObject owner, Server.Parameter key) =>
        Write([.. (owner[key.Value] as JsonArray ?? []).Take(MaxColors).Select(JsonValues.Int)]);

    /// <summary>
    /// Reads back lists that ReadIds has written. A missing list or a non-integer element would
    /// throw.
    /// </summary>
    private static int[] Ids(JsonObject owner, Server.Parameter key) => [.. owner[key.Value]!.AsArray().Select(static id => (int)id!)];

    private static JsonArray Write(int[] ids) => [.. ids.Select(static id => (JsonNode)id)];
}
