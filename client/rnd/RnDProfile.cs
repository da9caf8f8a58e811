using Zorvik.Kivo.VIP;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>
/// A player's parts, and the blueprints that become more of them. Each deck fits some of the parts to the car; its inventory holds the
/// others. The backend decides all of it. Objects that are read anew stay the same, and places never become fewer.
/// </summary>
/// <param name="isOwn">The deck that is chosen is remembered on this device.</param>
public class RnDProfile(bool isOwn = false) : IRnDProfile
{
    private const string CurrentDeckKey = "currentDeckInventoryIndex";

    private readonly List<List<PerformanceSlot>> _decks = [], _inventories = [];
    private readonly List<ResearchSlot> _researchSlots = [];
    private readonly List<VIPPartsChoice> _vipPartsChoices = [];
    private Dictionary<int, int> _tracksDecksDictionary = [];
    private int _currentDeckInventoryIndex;
    private Listeners<Action<List<PerformanceSlot>>> _deckChangedEvent;

    public event Action<List<PerformanceSlot>> DeckChangedEvent { add => _deckChangedEvent.Add(value); remove => _deckChangedEvent.Remove(value); }

    public IReadOnlyList<List<PerformanceSlot>> Decks => _decks;
    public IReadOnlyList<List<PerformanceSlot>> Inventories => _inventories;
    public IReadOnlyList<ResearchSlot> ResearchSlots => _researchSlots;
    public IReadOnlyList<VIPPartsChoice> VIPPartsChoices => _vipPartsChoices;
    public List<PerformanceSlot> Deck => _decks.ElementAtOrDefault(_currentDeckInventoryIndex) ?? [];
    public List<PerformanceSlot> Inventory => _inventories.ElementAtOrDefault(_currentDeckInventoryIndex) ?? [];

    public int GetSelectedDeckIndex() => _currentDeckInventoryIndex;

    public void SelectDeck(int deckIndex)
    {
        if (deckIndex == _currentDeckInventoryIndex) return;
        if (deckIndex < 0 || deckIndex >= _decks.Count)
        {
            Logger.LogError(nameof(RnDProfile), $"Provided deck index ({deckIndex}) is not valid !");
            return;
        }
        _currentDeckInventoryIndex = deckIndex;
        if (isOwn) StoredPrefsHelper.SetInt(CurrentDeckKey, deckIndex);
        _deckChangedEvent.Alive?.Invoke(Deck);
    }

    /// <summary>The first deck for tracks for which none was chosen.</summary>
    public int GetDeckForTrack(int trackUID) => _tracksDecksDictionary.GetValueOrDefault(trackUID);

    public virtual RuntimePerformanceStats ComputeTotalPerformanceStats(int deckIndex)
    {
        RuntimePerformanceStats stats = RnDHelpers.Catalog?.Description?.GeneralSettings.BaseCarStats ?? default(RuntimePerformanceStats);
        foreach (PerformanceSlot slot in GetDeck(deckIndex))
            if (slot is { IsLocked: false, Part: { Description.IsLegendary: false } part }) stats += part.ComputeOverallStats(0);
        return stats;
    }

    /// <summary>Each legendary part makes all others better.</summary>
    public virtual RuntimePerformanceStats ComputeLegendariesPerformanceStats(int deckIndex)
    {
        RuntimePerformanceStats sum = default;
        List<PerformanceSlot> deck = GetDeck(deckIndex);
        foreach (PerformanceSlot slot in deck)
        {
            if (slot.Part is not { Description.IsLegendary: true } legendary) continue;
            RuntimePerformanceStats percentages = legendary.ComputeOverallStats(0);
            foreach (PerformanceSlot other in deck)
                if (other.Part is { Description.IsLegendary: false } part) sum += percentages.ComputeStatAsBonusPercentage(part.ComputeOverallStats(0));
        }
        return sum;
    }

    /// <summary>Those of the deck first.</summary>
    public List<PerformancePart> GenerateOwnedPartsList() =>
        [.. Deck.Concat(Inventory).Select(static slot => slot.Part).OfType<PerformancePart>().DistinctBy(static part => part.UniqueID)];

    public static PerformancePart? FindPart(List<PerformancePart> partsList, int uniqueID) => partsList.Find(part => part.UniqueID == uniqueID);

    /// <summary>The same part is one object in all decks.</summary>
    public void UpdateCards(PerformancePart part)
    {
        foreach (PerformanceSlot slot in _decks.Concat(_inventories).SelectMany(static slots => slots))
            if (slot.Part?.PartDescUID == part.PartDescUID) slot.Part = part;
    }

    public void Clear()
    {
        _decks.Clear();
        _inventories.Clear();
        _researchSlots.Clear();
        _vipPartsChoices.Clear();
    }

    public bool SetFromJSON(JSONNode? playerJSON)
    {
        JSONNode? told = playerJSON?[Keys.Player.RnDProfile.Value];
        bool isWhole = Read(told?[Keys.RnD.Decks.Value], _decks) & Read(told?[Keys.RnD.Inventories.Value], _inventories)
            & Read(told?[Keys.RnD.ResearchSlotsList.Value], _researchSlots, static (slot, json) => slot.SetFromJSON(json));
        // One that was made is gone.
        _vipPartsChoices.Clear();
        isWhole &= Read(told?[Keys.RnD.VIPPartsChoices.Value], _vipPartsChoices, static (choice, json) => choice.SetFromJSON(json));
        if (told?[Keys.RnD.TracksDecksDictionary.Value] is not { } tracks) return false;
        _tracksDecksDictionary = [];
        foreach (JSONNode? entry in tracks.AsArray)
        {
            if (entry?[Keys.Race.Track.Value] is { } track && entry[Keys.RnD.Deck.Value] is { } deck) _tracksDecksDictionary[track.AsInt] = deck.AsInt;
            else Logger.LogWarning(nameof(RnDProfile), $"Track/Deck object is not valid :\n{entry}");
        }
        if (isOwn) _currentDeckInventoryIndex = StoredPrefsHelper.TryGetInt(CurrentDeckKey, out int chosen) ? chosen : 0;
        if (_currentDeckInventoryIndex < 0 || _currentDeckInventoryIndex >= _decks.Count) _currentDeckInventoryIndex = 0;
        return isWhole;
    }

    private List<PerformanceSlot> GetDeck(int deckIndex) => deckIndex < 0 ? Deck : _decks.ElementAtOrDefault(deckIndex) ?? [];

    private static bool Read(JSONNode? told, List<List<PerformanceSlot>> lists) =>
        Read(told, lists, static (slots, json) => Read(json, slots, static (slot, each) => slot.SetFromJSON(each)));

    private static bool Read<T>(JSONNode? told, List<T> list, Func<T, JSONNode?, bool> read) where T : new()
    {
        if (told is not JSONArray array) return false;
        bool isWhole = true;
        for (int i = 0; i < array.Count; i++)
        {
            if (i == list.Count) list.Add(new T());
            isWhole &= read(list[i], array[i]);
        }
        return isWhole;
    }
}
