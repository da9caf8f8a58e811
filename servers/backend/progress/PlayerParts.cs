using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>A part that a player owns, with the number of copies left for upgrades and recycling.</summary>
internal sealed record PlayerPart(int UID, int Description)
{
    public int Level { get; set; } = 1;
    public int Count { get; set; } = 1;
    public bool IsNew { get; set; } = true;

    /// <summary>The part as it was stored. It may contain values of a later version, which are kept.</summary>
    public JsonObject Stored { get; init; } = [];

    public JsonObject Write()
    {
        JsonObject part = Stored.DeepClone().AsObject();
        part[Keys.UID.Value] = UID;
        part[Keys.RnD.PerformancePartDescUID.Value] = Description;
        part[Keys.RnD.PerformancePartLevel.Value] = Level;
        part[Keys.RnD.PerformancePartCount.Value] = Count;
        part[Keys.RnD.IsPartNew.Value] = IsNew;
        return part;
    }
}

/// <summary>
/// A player's parts, and the parts in each deck. In the game's format, each deck has an inventory of its own, which holds the parts outside the deck.
/// </summary>
internal sealed class PlayerParts
{
    private const int Empty = -1;
    private const int DeckNumbers = 100;
    private const int InventoryNumbers = 100_000;

    private readonly JsonObject _player;

    public PlayerParts(JsonObject player)
    {
        _player = player;
        JsonObject research = GetResearch(player);
        Decks = research[Keys.RnD.Decks.Value]!
            .AsArray()
            .Select(static deck => deck!.AsArray().Select(static slot => Read(slot)?.UID ?? Empty).ToArray())
            .ToArray();
        // Each deck and its inventory together contain all parts, so it is enough to read the first deck and its inventory.
        IEnumerable<JsonNode?> first = research[Keys.RnD.Decks.Value]![0]!
            .AsArray()
            .Concat(research[Keys.RnD.Inventories.Value]![0]!.AsArray());
        All = [.. first.Select(Read).OfType<PlayerPart>().OrderBy(static part => part.UID)];
    }

    public List<PlayerPart> All { get; }

    /// <summary>For each deck the UID of the part in each slot, or -1.</summary>
    public int[][] Decks { get; }

    /// <summary>Creates the data of a player who hasn't found any parts yet.</summary>
    public static JsonObject WriteEmpty() =>
        Write(
            [],
            [.. Enumerable.Repeat(Enumerable.Repeat(Empty, ResearchRules.DeckSlots).ToArray(), ResearchRules.DeckCount)],
            ResearchRules.FirstDeckSlots
        );

    public PlayerPart? Find(int uid) => All.Find(part => part.UID == uid);

    public void Add(int description)
    {
        if (All.Find(part => part.Description == description) is { } existing)
            existing.Count++;
        else
            All.Add(new PlayerPart(All.Count == 0 ? 1 : All[^1].UID + 1, description));
    }

    /// <summary>Returns the index of the deck's slot with this UID, or -1.</summary>
    public static int FindSlot(int deck, int uid) =>
        uid - (deck + 1) * DeckNumbers is >= 0 and < ResearchRules.DeckSlots and int slot ? slot : -1;

    /// <param name="openSlots">Number of unlocked slots in each deck, counted from the first.</param>
    public void Save(int openSlots)
    {
        JsonObject research = GetResearch(_player);
        foreach ((string key, JsonNode? value) in Write(All, Decks, openSlots).ToArray())
            research[key] = value!.DeepClone();
    }

    internal static JsonObject GetResearch(JsonObject player) => player[Keys.Player.RnDProfile.Value]!.AsObject();

    private static JsonObject Write(List<PlayerPart> parts, int[][] decks, int openSlots) =>
        new()
        {
            [Keys.RnD.Decks.Value] = new JsonArray([
                .. decks.Select(
                    (deck, d) =>
                        new JsonArray([
                            .. deck.Select(
                                (uid, i) => Slot((d + 1) * DeckNumbers + i, i >= openSlots, parts.Find(part => part.UID == uid))
                            ),
                        ])
                ),
            ]),
            [Keys.RnD.Inventories.Value] = new JsonArray([
                .. decks.Select(
                    (deck, d) =>
                        new JsonArray([
                            .. parts.Select(
                                (part, i) => Slot((d + 1) * InventoryNumbers + i, isLocked: false, deck.Contains(part.UID) ? null : part)
                            ),
                        ])
                ),
            ]),
        };

    private static JsonNode Slot(int uid, bool isLocked, PlayerPart? part)
    {
        var slot = new JsonObject { [Keys.UID.Value] = uid, [Keys.RnD.IsPerformanceSlotLocked.Value] = isLocked };
        if (part is not null)
            slot[Keys.RnD.PerformanceSlotPart.Value] = part.Write();
        return slot;
    }

    private static PlayerPart? Read(JsonNode? slot) =>
        slot?[Keys.RnD.PerformanceSlotPart.Value] is not JsonObject part
            ? null
            : new PlayerPart(JsonValues.Int(part[Keys.UID.Value]), JsonValues.Int(part[Keys.RnD.PerformancePartDescUID.Value]))
            {
                Level = JsonValues.Int(part[Keys.RnD.PerformancePartLevel.Value]),
                Count = JsonValues.Int(part[Keys.RnD.PerformancePartCount.Value]),
                IsNew = (bool?)part[Keys.RnD.IsPartNew.Value] == true,
                Stored = part,
            };
}
