using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Handles the research of blueprints, and the upgrades, recycling and decks of parts.</summary>
internal sealed class ResearchEvents(GameRules game, Rewards rewards)
{
    // Reasons for a refusal, as the game names them.
    private const string Forbidden = "forbidden", NoMoney = "INSUFFICIENT_FUNDS", NotEnoughParts = "notEnoughParts", MaxLevel = "maxLevelReached";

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
        if (forDevelopers) backend.On(Keys.Debug.DropLootBoxEventKey, DropLootBox);
    }

    /// <summary>Creates a response whose player data contains the value.</summary>
    private static JsonObject WritePlayerValue(Server.Parameter key, JsonNode value) => new() { [Keys.JsonKey.Value] = new JsonObject { [key.Value] = value } };

    /// <summary>Starts the research of a blueprint. Players with a subscription can research two blueprints at a time.</summary>
    private JsonObject StartResearch(PlayerEvent asked)
    {
        if (FindSlot(asked) is not { } slot || Blueprints.StateOf(slot) != Blueprints.Waiting || !_blueprints.CanStart(asked)) return asked.Refuse(Forbidden);
        slot[Keys.RnD.ResearchState.Value] = Blueprints.Researching;
        slot[Keys.RnD.ResearchStartTime.Value] = asked.Time.ToUnixTimeMilliseconds();
        return [];
    }

    /// <summary>Ends the research of a blueprint. Players pay for the remaining time, except beginners.</summary>
    private JsonObject CompleteResearch(PlayerEvent asked)
    {
        if (FindSlot(asked) is not { } slot || Blueprints.StateOf(slot) != Blueprints.Researching) return asked.Refuse(Forbidden);
        int price = IsBeginner(asked) ? 0 : ResearchPrices.FastTrack(_blueprints.TimeLeft(slot, asked.Time), _rules.FastTrackPricePerMinute);
        if (!Wallets.TryPay(asked, Keys.Wallet.KivoTickets, price)) return asked.Refuse(NoMoney);
        (int rarity, int league) = (JsonValues.Int(slot[Keys.RnD.Rarity.Value]), JsonValues.Int(slot[Keys.Ranking.LeagueTier.Value]));
        List<int> found = [.. Blueprints.Clear(slot).Where(_rules.Parts.ContainsKey)];
        if (found.Count == 0) found = rewards.GiveParts(asked, [rarity, .. Enumerable.Repeat((int?)0, Math.Max(0, _rules.PartsPerBlueprint - 1))], league);
        else AddParts(asked, found);
        return WritePlayerValue(Keys.RnD.PerfsPartsDescsUIDs, new JsonArray([.. found.Select(static part => (JsonNode)part)]));
    }

    private bool IsBeginner(PlayerEvent asked) => Rewards.LeagueOf(asked.Data) >= _rules.DeckSlotsPerLeague.Count - 1;

    private void AddParts(PlayerEvent asked, List<int> found)
    {
        var parts = new PlayerParts(asked.Data);
        foreach (int part in found) parts.Add(part);
        rewards.Save(asked.Data, parts);
    }

    private JsonObject UpgradePart(PlayerEvent asked)
    {
        if (FindPart(asked, out PlayerParts parts) is not { } part) return asked.Refuse(NotEnoughParts);
        int rarity = _rules.Parts[part.Description].Rarity;
        int copies = part.Level < _rules.UpgradePartsCounts.Count ? _rules.UpgradePartsCounts[part.Level][rarity] : -1;
        if (copies < 0) return asked.Refuse(MaxLevel);
        if (part.Count < copies) return asked.Refuse(NotEnoughParts);
        // The first upgrade is free for beginners.
        int price = IsBeginner(asked) && parts.All.TrueForAll(static each => each.Level == 1) ? 0 : _rules.UpgradeResourcePointsCosts[part.Level][rarity];
        if (!Wallets.TryPay(asked, Keys.Wallet.ResourcePoints, price)) return asked.Refuse(NoMoney);
        (part.Level, part.Count) = (part.Level + 1, part.Count - copies);
        Wallets.Add(asked, Keys.Wallet.XP, _rules.UpgradeXpReward[rarity]);
        rewards.Save(asked.Data, parts);
        rewards.UpdateLevel(asked, _rules.UpgradeXpReward[rarity]);
        return WritePlayerValue(Keys.RnD.PerformancePart, part.Write());
    }

    /// <summary>Recycles all surplus copies of a part at once.</summary>
    private JsonObject RecyclePart(PlayerEvent asked)
    {
        if (FindPart(asked, out PlayerParts parts) is not { Count: > 0 } part) return asked.Refuse(NotEnoughParts);
        int rarity = _rules.Parts[part.Description].Rarity;
        if (_rules.RecycleCreditsCost.ElementAtOrDefault(rarity) < 0f) return asked.Refuse(Forbidden);
        if (!Wallets.TryPay(asked, Keys.Wallet.KivoTickets, Total(_rules.RecycleCreditsCost))) return asked.Refuse(NoMoney);
        Wallets.Add(asked, Keys.Wallet.ResourcePoints, Total(_rules.RecycleResourcePointsReward));
        part.Count = 0;
        rewards.Save(asked.Data, parts);
        return WritePlayerValue(Keys.RnD.PerformancePart, part.Write());

        int Total(List<float> each) => ResearchPrices.Recycle(part.Count, each[rarity]);
    }

    /// <summary>Replaces all decks, or none if one isn't allowed.</summary>
    private JsonObject UpdateDecks(PlayerEvent asked)
    {
        var parts = new PlayerParts(asked.Data);
        if (!TryReadDecks(JsonValues.Text(asked, Keys.RnD.Decks), parts, rewards.CountOpenPlaces(asked.Data), out int[][] decks)) return asked.Refuse(Keys.RnD.Decks.Value);
        int points = game.Experience.Levels.ElementAtOrDefault(game.Experience.FindLevel(Wallets.Balance(asked, Keys.Wallet.XP))).RndPoints;
        if (decks.Any(deck => deck.Select(parts.Find).OfType<PlayerPart>().Sum(part => _rules.Parts.GetValueOrDefault(part.Description)?.Cost ?? 0) > points))
            return asked.Refuse(Keys.RnD.RndPoints.Value);
        decks.CopyTo(parts.Decks, 0);
        foreach (JsonNode? seen in (asked.Attributes[Keys.RnD.PartsNoLongerNew.Value] as JsonArray ?? []).Take(parts.All.Count))
            if (parts.All.Find(part => part.Description == JsonValues.Int(seen)) is { } part) part.IsNew = false;
        rewards.Save(asked.Data, parts);
        return [];
    }

    private JsonObject SaveDeckForTrack(PlayerEvent asked)
    {
        int track = JsonValues.Int(asked, Keys.Race.Track), deck = JsonValues.Int(asked, Keys.RnD.Deck);
        if (!game.Tracks.Contains(track) || deck is < 0 or >= ResearchRules.DeckCount) return asked.Refuse(Keys.Race.Track.Value);
        JsonArray decks = PlayerParts.GetResearch(asked.Data)[Keys.RnD.TracksDecksDictionary.Value]!.AsArray();
        if (decks.OfType<JsonObject>().FirstOrDefault(entry => JsonValues.Int(entry[Keys.Race.Track.Value]) == track) is { } known) decks.Remove(known);
        decks.Add((JsonNode)new JsonObject { [Keys.Race.Track.Value] = track, [Keys.RnD.Deck.Value] = deck });
        return [];
    }

    private JsonObject ChoosePart(PlayerEvent asked)
    {
        JsonArray choices = PlayerParts.GetResearch(asked.Data)[Keys.RnD.VIPPartsChoices.Value]!.AsArray();
        int id = JsonValues.Int(asked, Keys.RnD.ChoiceIndex), chosen = JsonValues.Int(asked, Keys.RnD.PerformancePartDescUID);
        JsonObject? choice = choices.OfType<JsonObject>().FirstOrDefault(each => JsonValues.Int(each[Keys.UID.Value]) == id);
        if (choice?[Keys.RnD.PerfsPartsDescsUIDs.Value] is not JsonArray offered || !offered.Any(part => JsonValues.Int(part) == chosen))
            return asked.Refuse(Forbidden);
        choices.Remove(choice);
        var parts = new PlayerParts(asked.Data);
        parts.Add(chosen);
        rewards.Save(asked.Data, parts);
        return WritePlayerValue(Keys.RnD.PerformancePartDescUID, chosen);
    }

    /// <summary>Gives the player a blueprint. The response contains the rarity -1 if all slots are taken.</summary>
    private JsonObject DropLootBox(PlayerEvent asked)
    {
        int rarity = Math.Clamp(JsonValues.Int(asked, Keys.RnD.Rarity), 0, _rules.ResearchTimeInMinutes.Count - 1);
        JsonObject? slot = Blueprints.AddBlueprint(asked, rarity, ReadParts(JsonValues.Text(asked, Keys.RnD.PerfsPartsDescsUIDs)), asked.Time);
        return new JsonObject { [Keys.UID.Value] = JsonValues.Int(slot?[Keys.UID.Value]), [Keys.RnD.Rarity.Value] = slot is null ? Blueprints.NoRarity : rarity };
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
        JsonArray? told;
        try
        {
            told = JsonNode.Parse(text) as JsonArray;
        }
        catch (JsonException)
        {
            return false;
        }
        if (told is null || told.Count > decks.Length) return false;
        for (int d = 0; d < told.Count; d++)
        {
            foreach (JsonNode? entry in told[d] as JsonArray ?? [])
            {
                int slot = PlayerParts.FindSlot(d, JsonValues.Int((entry as JsonObject)?[Keys.UID.Value]));
                int part = JsonValues.Int((entry as JsonObject)?[Keys.RnD.PerformanceSlotPart.Value]);
                // A change of the game's rules can lock a slot that contains a part. The part then returns to the inventory.
                if (slot >= openPlaces && part != -1 && parts.Decks[d][slot] == part) continue;
                if (slot < 0 || (part != -1 && (parts.Find(part) is null || decks[d].Contains(part) || slot >= openPlaces))) return false;
                decks[d][slot] = part;
            }
        }
        return true;
    }

    private PlayerPart? FindPart(PlayerEvent asked, out PlayerParts parts)
    {
        parts = new PlayerParts(asked.Data);
        return parts.Find(JsonValues.Int(asked, Keys.UID)) is { } part && _rules.Parts.ContainsKey(part.Description) ? part : null;
    }

    private static JsonObject? FindSlot(PlayerEvent asked) =>
        Blueprints.SlotsOf(asked.Data).Find(slot => JsonValues.Int(slot[Keys.UID.Value]) == JsonValues.Int(asked, Keys.UID));
}
