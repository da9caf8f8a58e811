/*
 * Reads a research profile from the backend's JSON into the lists of this object, and writes it
 * back. Reading reuses the slot objects by position, so it refills a profile instead of replacing
 * it. For the player's own profile, the parts' places in the decks are noted first and restored
 * afterwards if moves are still unsent. The selected deck is settled next, because the steps for
 * owned parts that follow depend on it, and listeners are told last.
 */
using Zorvik.Kivo.VIP;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// Conversion from and to JSON, for the backend.
public partial class RnDProfile
{
    /// <summary>
    /// Returns true only if all sections were present and readable. A false result doesn't mean
    /// that nothing changed: the sections that could be read have been applied.
    /// </summary>
    public bool SetFromJSON(JSONNode? playerJSON)
    {
        JSONNode? research = playerJSON?[Keys.Player.RnDProfile.Value];
        // Must be copied before ReadSlots, which overwrites these same slots. Without unsent moves
        // the array is empty and the loop that restores them does nothing.
        int[][] moved =
            isOwn && _hasUnsentMoves
                ? [.. _decks.Select(static deck => deck.Select(static slot => slot.Part?.UniqueID ?? 0).ToArray())]
                : [];
        // The single & is deliberate in effect: with && a failed deck list would keep the
        // inventories and research slots from being read.
        bool isWhole =
            ReadSlots(research?[Keys.RnD.Decks.Value], _decks)
            & ReadSlots(research?[Keys.RnD.Inventories.Value], _inventories)
            & Read(research?[Keys.RnD.ResearchSlotsList.Value], _researchSlots, static (slot, json) => slot.SetFromJSON(json));
        // Reading never removes decks, so each index noted before it still exists.
        for (int i = 0; i < moved.Length; i++)
            ApplyUnsentMoves(_decks[i], _inventories.ElementAtOrDefault(i) ?? [], moved[i]);
        JSONNode? choices = research?[Keys.RnD.VIPPartsChoices.Value];
        // The backend only sends choices that are still open, so remove the old ones.
        if (choices is JSONArray)
            _vipPartsChoices.Clear();
        isWhole &= Read(choices, _vipPartsChoices, static (choice, json) => choice.SetFromJSON(json));
        // Without this section the method ends here: the old track choices stay, and no listener
        // is called.
        if (research?[Keys.RnD.TracksDecksDictionary.Value] is not { } tracks)
            return false;
        // Starts empty so that tracks missing from the JSON lose their deck. If a track comes
        // twice, the later entry wins.
        _tracksDecksDictionary = [];
        foreach (JSONNode? entry in tracks.AsArray)
        {
            if (entry?[Keys.Race.Track.Value] is { } track && entry[Keys.RnD.Deck.Value] is { } deck)
                _tracksDecksDictionary[track.AsInt] = deck.AsInt;
            else
                Logger.LogWarning(nameof(RnDProfile), $"Track/Deck object is not valid :\n{entry}");
        }
        // The selection is kept on the device, not in this JSON. It can point to a deck that
        // doesn't exist, hence the range check that follows.
        if (isOwn)
            _currentDeckInventoryIndex = StoredPrefsHelper.TryGetInt(CurrentDeckKey, out int chosen) ? chosen : 0;
        if (_currentDeckInventoryIndex < 0 || _currentDeckInventoryIndex >= _decks.Count)
            _currentDeckInventoryIndex = 0;
        // Other players' profiles don't affect the player's own state.
        if (!isOwn)
            return isWhole;
        // Needs the final deck index, as the list of owned parts is built from the current deck
        // and inventory.
        foreach (PerformancePart part in GenerateOwnedPartsList())
            part.InitPreviousEquipState(this);
        RnDHelpers.InitDeckCategoriesData();
        RnDHelpers.ComputeProfileDeckCategories(this);
        // Comes last so that listeners see the finished profile. It is also raised when some
        // sections were unreadable.
        _profileReadEvent.Alive?.Invoke();
        return isWhole;
    }

    /// <summary>Writes the profile as JSON. The data of each slot and of each choice is a string that contains JSON.</summary>
    public JSONNode ToJSONString()
    {
        // Each deck gets its own array, while the slots of all inventories are joined into a
        // single one.
        return new JSONClass
        {
            [Keys.RnD.Decks.Value] = new JSONArray(_decks.Select(deck => (JSONNode)WritePlaces(deck))),
            [Keys.RnD.Inventory.Value] = WritePlaces(_inventories.SelectMany(static slots => slots)),
            [Keys.RnD.ResearchSlotsList.Value] = Write(Keys.RnD.ResearchSlot, _researchSlots.Select(static slot => slot.ToJSONString())),
            [Keys.RnD.VIPPartsChoices.Value] = Write(Keys.RnD.PartsChoice, _vipPartsChoices.Select(static choice => choice.ToJSONString())),
        };

        JSONArray WritePlaces(IEnumerable<PerformanceSlot> slots) =>
            Write(Keys.RnD.PerformanceSlot, slots.Select(static slot => slot.ToJSONString()));

        static JSONArray Write(Server.Parameter key, IEnumerable<JSONNode> entries) =>
            new(entries.Select(entry => (JSONNode)new JSONClass { [key.Value] = entry.ToString() }));
    }

    /// <summary>Moves parts back to where the player has put them. The backend hasn't received these moves yet.</summary>
    /// <param name="partIds">IDs of the parts in the deck's slots; 0 for an empty slot.</param>
    private static void ApplyUnsentMoves(List<PerformanceSlot> deck, List<PerformanceSlot> inventory, int[] partIds)
    {
        // Collected before any slot changes, since SetPart would otherwise overwrite parts that
        // are still to be placed. For example, with deck [A, B], inventory [C, empty] and IDs of
        // [C, none], the deck becomes [C, empty] and the inventory [A, B].
        List<PerformancePart> parts = [.. deck.Concat(inventory).Select(static slot => slot.Part).OfType<PerformancePart>()];
        for (int i = 0; i < deck.Count; i++)
        {
            // A locked slot keeps what the backend sent. An ID that matches no part, or a missing
            // one, empties the slot.
            PerformancePart? part = deck[i].IsLocked ? deck[i].Part : parts.Find(part => part.UniqueID == partIds.ElementAtOrDefault(i));
            deck[i].SetPart(part);
        }
        // What remains in the list are the parts that need a place in the inventory.
        parts.RemoveAll(part => deck.Exists(slot => ReferenceEquals(slot.Part, part)));
        // All other parts stay in the inventory or are moved there.
        foreach (PerformanceSlot slot in inventory)
            if (slot.Part is { } current && !parts.Remove(current))
                slot.SetPart(null);
        // Take yields no more slots than there are parts left, so parts[0] exists in each pass.
        foreach (PerformanceSlot slot in inventory.Where(static slot => slot.Part is null).Take(parts.Count).ToArray())
        {
            slot.SetPart(parts[0]);
            parts.RemoveAt(0);
        }
    }

    private bool ReadSlots(JSONNode? slotLists, List<List<PerformanceSlot>> lists)
    {
        return Read(slotLists, lists, ReadList);

        bool ReadList(List<PerformanceSlot> slots, JSONNode? json)
        {
            bool isWhole = Read(json, slots, ReadSlot);
            // Slots that the backend no longer sends are empty.
            for (int i = json.AsArray.Count; i < slots.Count && json is JSONArray; i++)
                slots[i].Empty();
            return isWhole;
        }

        bool ReadSlot(PerformanceSlot slot, JSONNode? json)
        {
            // Read may have just created this slot, so it is tied to the profile before its data
            // is read.
            slot.Init(this);
            return slot.SetFromJSON(json);
        }
    }

    /// <summary>
    /// Fills the list by position: with two items and three entries, the first two objects are
    /// refilled and a third is added. Items beyond the end of the array stay untouched, so callers
    /// must clear them if needed. Anything but an array gives false and leaves the list alone.
    /// </summary>
    private static bool Read<T>(JSONNode? json, List<T> list, Func<T, JSONNode?, bool> read)
        where T : new()
    {
        if (json is not JSONArray array)
            return false;
        bool isWhole = true;
        for (int i = 0; i < array.Count; i++)
        {
            if (i == list.Count)
                list.Add(new T());
            // Doesn't stop at a bad entry; the entries after it are still read.
            isWhole &= read(list[i], array[i]);
        }
        return isWhole;
    }
}
