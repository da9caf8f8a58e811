using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Handles the research of blueprints, and the upgrades, recycling and decks of parts.</summary>
internal sealed class ResearchEvents(GameRules game, Rewards rewards)
{
    // Reasons for a refusal, as the game names them.
    private const string Forbidden = "forbidden";
    private const string NoMoney = "INSUFFICIENT_FUNDS";
    private const string NotEnoughParts = "notEnoughParts";
    private const string MaxLevel = "maxLevelReached";

    private readonly ResearchRules _rules = game.Research;
    private readonly Blueprints _blueprints = new(game.Research);

    public void AddTo(BackendService backend, bool forDevelopers)
    {
        backend.On(Keys.RnD.StartResearchEventKey, StartResearch);
        backend.On(Keys.RnD.CompleteResearchEventKey, CompleteResearch);
        backend.On(Keys.RnD.UpgradePartEventKey, UpgradePart);
        backend.On(Keys.RnD.RecyclePartEventKey, RecyclePart);
        backend.On(Keys.RnD.UpdateDecksEventKey, UpdateDecks);
        backend.On(Keys.RnD.SaveDeckForTrackEventKey, SaveDeckForTrack, tellsPlayer: false);
        backend.On(Keys.RnD.ChoosePartEventKey, ChoosePart);
        if (forDevelopers)
            backend.On(Keys.Debug.DropLootBoxEventKey, DropLootBox);
    }

    /// <summary>Creates a response whose player data contains the value.</summary>
    private static JsonObject WritePlayerValue(Server.Parameter key, JsonNode value) =>
        new() { [Keys.JsonKey.Value] = new JsonObject { [key.Value] = value } };

    /// <summary>Starts the research of a blueprint. Players with a subscription can research two blueprints at a time.</summary>
    private JsonObject StartResearch(PlayerEvent request)
    {
        if (FindSlot(request) is not { } slot || Blueprints.StateOf(slot) != Blueprints.Waiting || !_blueprints.CanStart(request))
            return request.Refuse(Forbidden);
        slot[Keys.RnD.ResearchState.Value] = Blueprints.Researching;
        slot[Keys.RnD.ResearchStartTime.Value] = request.Time.ToUnixTimeMilliseconds();
        return [];
    }

    /// <summary>Ends the research of a blueprint. Players pay for the remaining time, except beginners.</summary>
    private JsonObject CompleteResearch(PlayerEvent request)
    {
        if (FindSlot(request) is not { } slot || Blueprints.StateOf(slot) != Blueprints.Researching)
            return request.Refuse(Forbidden);
        int price = IsBeginner(request)
            ? 0
            : ResearchPrices.FastTrack(_blueprints.TimeLeft(slot, request.Time), _rules.FastTrackPricePerMinute);
        if (!Wallets.TryPay(request, Keys.Wallet.KivoTickets, price))
            return request.Refuse(NoMoney);
        int rarity = _blueprints.RarityOf(slot);
        int league = JsonValues.Int(slot[Keys.Ranking.LeagueTier.Value]);
        List<int> found = [.. Blueprints.Clear(slot).Where(_rules.Parts.ContainsKey)];
        if (found.Count == 0)
            found = rewards.GiveParts(request, [rarity, .. Enumerable.Repeat((int?)0, Math.Max(0, _rules.PartsPerBlueprint - 1))], league);
        else
            AddParts(request, found);
        return WritePlayerValue(Keys.RnD.PerfsPartsDescsUIDs, new JsonArray([.. found.Select(static part => (JsonNode)part)]));
    }

    private bool IsBeginner(PlayerEvent request) => Rewards.LeagueOf(request.Data) >= _rules.DeckSlotsPerLeague.Count - 1;

    private void AddParts(PlayerEvent request, List<int> found)
    {
        var parts = new PlayerParts(request.Data);
        foreach (int part in found)
            parts.Add(part);
        rewards.Save(request.Data, parts);
    }

    private JsonObject UpgradePart(PlayerEvent request)
    {
        if (FindPart(request, out PlayerParts parts) is not { } part)
            return request.Refuse(NotEnoughParts);
        int rarity = _rules.Parts[part.Description].Rarity;
        int copies = part.Level < _rules.UpgradePartsCounts.Count ? _rules.UpgradePartsCounts[part.Level][rarity] : -1;
        if (copies < 0)
            return request.Refuse(MaxLevel);
        if (part.Count < copies)
            return request.Refuse(NotEnoughParts);
        // The first upgrade is free for beginners.
        int price =
            IsBeginner(request) && parts.All.TrueForAll(static each => each.Level == 1)
                ? 0
                : _rules.UpgradeResourcePointsCosts[part.Level][rarity];
        if (!Wallets.TryPay(request, Keys.Wallet.ResourcePoints, price))
            return request.Refuse(NoMoney);
        part.Level++;
        part.Count -= copies;
        Wallets.Add(request, Keys.Wallet.XP, _rules.UpgradeXpReward[rarity]);
        rewards.Save(request.Data, parts);
        rewards.UpdateLevel(request, _rules.UpgradeXpReward[rarity]);
        return WritePlayerValue(Keys.RnD.PerformancePart, part.Write());
    }

    /// <summary>Recycles all surplus copies of a part at once.</summary>
    private JsonObject RecyclePart(PlayerEvent request)
    {
        if (FindPart(request, out PlayerParts parts) is not { Count: > 0 } part)
            return request.Refuse(NotEnoughParts);
        int rarity = _rules.Parts[part.Description].Rarity;
        if (_rules.RecycleCreditsCost.ElementAtOrDefault(rarity) < 0f)
            return request.Refuse(Forbidden);
        if (!Wallets.TryPay(request, Keys.Wallet.KivoTickets, Total(_rules.RecycleCreditsCost)))
            return request.Refuse(NoMoney);
        Wallets.Add(request, Keys.Wallet.ResourcePoints, Total(_rules.RecycleResourcePointsReward));
        part.Count = 0;
        rewards.Save(request.Data, parts);
        return WritePlayerValue(Keys.RnD.PerformancePart, part.Write());

        int Total(List<float> each) => ResearchPrices.Recycle(part.Count, each[rarity]);
    }

    /// <summary>Replaces all decks, or none if one isn't allowed.</summary>
    private JsonObject UpdateDecks(PlayerEvent request)
    {
        var parts = new PlayerParts(request.Data);
        if (!TryReadDecks(JsonValues.Text(request, Keys.RnD.Decks), parts, rewards.CountOpenPlaces(request.Data), out int[][] decks))
            return request.Refuse(Keys.RnD.Decks.Value);
        int points = game
            .Experience.Levels.ElementAtOrDefault(game.Experience.FindLevel(Wallets.Balance(request, Keys.Wallet.XP)))
            .RndPoints;
        if (decks.Any(deck => CostOf(deck) > points))
            return request.Refuse(Keys.RnD.RndPoints.Value);
        decks.CopyTo(parts.Decks, 0);
        foreach (JsonNode? seen in (request.Attributes[Keys.RnD.PartsNoLongerNew.Value] as JsonArray ?? []).Take(parts.All.Count))
            if (parts.All.Find(part => part.Description == JsonValues.Int(seen)) is { } part)
                part.IsNew = false;
        rewards.Save(request.Data, parts);
        return [];

        int CostOf(int[] deck) =>
            deck.Select(parts.Find).OfType<PlayerPart>().Sum(part => _rules.Parts.GetValueOrDefault(part.Description)?.Cost ?? 0);
    }

    private JsonObject SaveDeckForTrack(PlayerEvent request)
    {
        int track = JsonValues.Int(request, Keys.Race.Track);
        int deck = JsonValues.Int(request, Keys.RnD.Deck);
        if (!game.Tracks.Contains(track) || deck is < 0 or >= ResearchRules.DeckCount)
            return request.Refuse(Keys.Race.Track.Value);
        JsonArray decks = PlayerParts.GetResearch(request.Data)[Keys.RnD.TracksDecksDictionary.Value]!.AsArray();
        if (JsonValues.FindEntry(decks, Keys.Race.Track, track) is not { } entry)
        {
            entry = new JsonObject { [Keys.Race.Track.Value] = track };
            decks.Add((JsonNode)entry);
        }
        entry[Keys.RnD.Deck.Value] = deck;
        return [];
    }

    private JsonObject ChoosePart(PlayerEvent request)
    {
        JsonArray choices = PlayerParts.GetResearch(request.Data)[Keys.RnD.VIPPartsChoices.Value]!.AsArray();
        int id = JsonValues.Int(request, Keys.RnD.ChoiceIndex);
        int chosen = JsonValues.Int(request, Keys.RnD.PerformancePartDescUID);
        JsonObject? choice = choices.OfType<JsonObject>().FirstOrDefault(each => JsonValues.Int(each[Keys.UID.Value]) == id);
        if (choice?[Keys.RnD.PerfsPartsDescsUIDs.Value] is not JsonArray offered || !offered.Any(part => JsonValues.Int(part) == chosen))
            return request.Refuse(Forbidden);
        choices.Remove(choice);
        var parts = new PlayerParts(request.Data);
        parts.Add(chosen);
        rewards.Save(request.Data, parts);
        return WritePlayerValue(Keys.RnD.PerformancePartDescUID, chosen);
    }

    /// <summary>Gives the player a blueprint. The response contains the rarity -1 if all slots are taken.</summary>
    private JsonObject DropLootBox(PlayerEvent request)
    {
        int rarity = Math.Clamp(JsonValues.Int(request, Keys.RnD.Rarity), 0, _rules.ResearchTimeInMinutes.Count - 1);
        JsonObject? slot = Blueprints.AddBlueprint(
            request,
            rarity,
            ReadParts(JsonValues.Text(request, Keys.RnD.PerfsPartsDescsUIDs)),
            request.Time
        );
        return new JsonObject
        {
            [Keys.UID.Value] = JsonValues.Int(slot?[Keys.UID.Value]),
            [Keys.RnD.Rarity.Value] = slot is null ? Blueprints.NoRarity : rarity,
        };
    }

    private static List<int> ReadParts(string text)
    {
        try
        {
            return text.Length == 0 ? [] : [.. (JsonNode.Parse(text) as JsonArray ?? []).Select(static part => JsonValues.Int(part))];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    /// <summary>Reads decks from a request. Returns false if they break a rule, for example if a deck contains a part twice.</summary>
    private static bool TryReadDecks(string text, PlayerParts parts, int openPlaces, out int[][] decks)
    {
        decks = [.. parts.Decks.Select(static deck => Enumerable.Repeat(-1, deck.Length).ToArray())];
        JsonArray? newDecks;
        try
        {
            newDecks = JsonNode.Parse(text) as JsonArray;
        }
        catch (JsonException)
        {
            return false;
        }
        if (newDecks is null || newDecks.Count > decks.Length)
            return false;
        for (int d = 0; d < newDecks.Count; d++)
        {
            foreach (JsonNode? entry in newDecks[d] as JsonArray ?? [])
            {
                int slot = PlayerParts.FindSlot(d, JsonValues.Int((entry as JsonObject)?[Keys.UID.Value]));
                int part = JsonValues.Int((entry as JsonObject)?[Keys.RnD.PerformanceSlotPart.Value]);
                // A change of the game's rules can lock a slot that contains a part. The part then returns to the inventory.
                if (slot >= openPlaces && part != -1 && parts.Decks[d][slot] == part)
                    continue;
                if (slot < 0)
                    return false;
                if (part != -1 && (parts.Find(part) is null || decks[d].Contains(part) || slot >= openPlaces))
                    return false;
                decks[d][slot] = part;
            }
        }
        return true;
    }

    private PlayerPart? FindPart(PlayerEvent request, out PlayerParts parts)
    {
        parts = new PlayerParts(request.Data);
        return parts.Find(JsonValues.Int(request, Keys.UID)) is { } part && _rules.Parts.ContainsKey(part.Description) ? part : null;
    }

    private static JsonObject? FindSlot(PlayerEvent request) =>
        Blueprints.SlotsOf(request.Data).Find(slot => JsonValues.Int(slot[Keys.UID.Value]) == JsonValues.Int(request, Keys.UID));
}
