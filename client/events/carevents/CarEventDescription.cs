using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace SeasonalContent;

/// <summary>An event about one car. Players first test the car, and then drive races with it. Race indices continue from tier to tier.</summary>
public sealed class CarEventDescription(int uniqueID) : ISeasonalContentDescription(uniqueID)
{
    [DtdSerializeField]
    internal int _mapElementEventId = -1;

    [DtdSerializeField]
    internal int _unlockedZoneId = -1;

    [DtdSerializeField]
    internal CarEventUISettings _uiSettings = new();

    [DtdSerializeField]
    internal string _purchasableBundleUniqueID = $"{int.MaxValue}";

    // The picture and text that offer the car at a reduced price after the event.
    [DtdSerializeField]
    internal string _discountImagePath = "";

    [DtdSerializeField]
    internal string _discountLocalizedKey = "";

    [DtdSerializeField]
    internal CarEventAgentPreview _agentPreview = new();

    [DtdSerializeField]
    internal CarEventAgentOngoing _agentOngoing = new();

    [DtdSerializeField]
    internal CarEventAgentResults _agentClosed = new();

    /// <summary>
    /// Agents for additional periods of the event, besides the three phases above. <see cref="GetAgent"/> returns them for every phase.
    /// </summary>
    [DtdSerializeField]
    internal List<SeasonalContentAgent>? _customAgents;

    [DtdSerializeField]
    internal List<CarEventTierDescription> _racingTiers = [];

    /// <summary>The ID of the corresponding event on the world map, which contains the races.</summary>
    public int MapElementEventId => _mapElementEventId;

    /// <summary>The part of the map that belongs to the event; -1 for none.</summary>
    public int UnlockedZoneId => _unlockedZoneId;
    public CarEventUISettings UISettings => _uiSettings;

    /// <summary>The bundle in which the event's car is sold to its participants.</summary>
    public string PurchasableBundleUniqueID => _purchasableBundleUniqueID;
    public string DiscountImagePath => _discountImagePath;
    public string DiscountLocalizedKey => _discountLocalizedKey;
    public CarEventAgentPreview AgentPreview => _agentPreview;
    public CarEventAgentOngoing AgentOngoing => _agentOngoing;
    public CarEventAgentResults AgentResults => _agentClosed;
    public List<CarEventTierDescription> RacingTiers => _racingTiers;
    public int RaceCount => Races.Count();

    private IEnumerable<CarEventRaceDescription> Races => _racingTiers.SelectMany(static tier => tier.TierRaces);

    public override List<SeasonalContentAgent> GetAgent(SeasonalContentPhase phase) =>
        FindPhase(phase) is { } agent ? [agent, .. _customAgents ?? []] : [.. _customAgents ?? []];

    public override List<SeasonalContentAgent> GetAllAgents() => [_agentPreview, _agentOngoing, _agentClosed, .. _customAgents ?? []];

    public override DateTime GetUtcDate(SeasonalContentPhase phase, SeasonalPhaseEvent phaseEvent) =>
        FindPhase(phase)?.GetUtcDate(phaseEvent) ?? DateTime.MaxValue;

    /// <summary>Returns the race with this index, or null if there is none.</summary>
    public CarEventRaceDescription? FindRaceFromGlobalIndex(int raceGlobalIndex) =>
        raceGlobalIndex < 0 ? null : Races.ElementAtOrDefault(raceGlobalIndex);

    /// <summary>Returns all races before the race that the player has reached.</summary>
    public List<CarEventRaceDescription> FindFinishedRacesFromGlobalIndex(int raceGlobalIndex) => [.. Races.Take(raceGlobalIndex)];

    /// <inheritdoc cref="FindRaceFromGlobalIndex"/>
    public MapRace? FindRace(int raceIndex) =>
        FindRaceFromGlobalIndex(raceIndex) is { } race && MapElementCatalog.Current is { } map && map.ContainsRace(race.RaceUID)
            ? map.FindMapElementRace(race.RaceUID)
            : null;

    /// <summary>Returns the index of a race, or -1 for a race of another event.</summary>
    public int FindRaceIndex(CarEventRaceDescription raceDesc) => Races.ToList().IndexOf(raceDesc);

    /// <summary>Returns the index of a tier, or -1 for a tier of another event.</summary>
    public int FindTierIndex(CarEventTierDescription tierDesc) => _racingTiers.FindIndex(tier => ReferenceEquals(tier, tierDesc));

    /// <summary>Returns the number of tiers that are finished when the player has reached this race.</summary>
    public int ComputeTierIndexFromRaceIndex(int raceGlobalIndex)
    {
        int races = 0;
        int finishedTiers = 0;
        foreach (CarEventTierDescription tier in _racingTiers)
        {
            races += tier.TierRaces.Count;
            if (races > raceGlobalIndex)
                break;
            finishedTiers++;
        }
        return finishedTiers;
    }

    /// <summary>Returns a purchase of the event's car at the current price. Null while no phase of the event is open.</summary>
    public QuorPurchaseContext? GenerateGoalVehiclePurchaseContext() =>
        FindActiveAgents().OfType<CarEventAgent>().FirstOrDefault()?.GenerateGoalVehiclePurchaseContext(unmodified: false);

    /// <summary>Returns the price of the event's car for each number of finished tiers. Empty if the car isn't for sale.</summary>
    public Dictionary<int, ConsumablesDictionary> ComputeGoalVehiclePricesByCompletedTiers()
    {
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog
            || !catalog.ContainsBundle(_purchasableBundleUniqueID)
        )
            return [];
        var pricesByTiers = new Dictionary<int, ConsumablesDictionary>();
        for (int tiers = 0; tiers <= _racingTiers.Count; tiers++)
        {
            var prices = new ConsumablesDictionary();
            if (catalog.GetPrices(_purchasableBundleUniqueID, tiers, PurchaseArea.World) is { } known)
                foreach ((Consumable currency, float price) in known)
                    prices.BankConsumables(currency, price);
            pricesByTiers.Add(tiers, prices);
        }
        return pricesByTiers;
    }

    public override JSONNode ToJSONString()
    {
        JSONNode json = base.ToJSONString();
        json[Keys.Tiers.Value] = new JSONArray(
            _racingTiers.Select(
                static (tier, index) =>
                    new JSONClass
                    {
                        [Keys.Races.Value] = new JSONArray(tier.TierRaces.Select(static race => race.ToJSONString())),
                        [Keys.Index.Value] = JSONNode.Text(index),
                        [Keys.Item.Value] = tier.TierPurchasableUniqueID,
                    }
            )
        );
        json[Keys.SeasonalContentUnlockedZone.Value] = JSONNode.Text(_unlockedZoneId);
        json[Keys.Event.Value] = JSONNode.Text(_mapElementEventId);
        return json;
    }

    private CarEventAgent? FindPhase(SeasonalContentPhase phase) =>
        phase switch
        {
            SeasonalContentPhase.Preview => _agentPreview,
            SeasonalContentPhase.Ongoing => _agentOngoing,
            SeasonalContentPhase.Results => _agentClosed,
            _ => null,
        };
}

/// <summary>A group of races, in the order in which they are driven.</summary>
public sealed class CarEventTierDescription : StoredRecord
{
    [DtdSerializeField]
    internal List<CarEventRaceDescription> _tierRaces = [];

    [DtdSerializeField]
    internal string _rewardIllustrationResourcePath = "";

    [DtdSerializeField]
    internal string _tierPurchasableUniqueID = $"{int.MaxValue}";

    [DtdSerializeField]
    internal float _beginnerDifficultyRatio = 1f; // Stored; nothing reads it.

    public List<CarEventRaceDescription> TierRaces => _tierRaces;
    public string RewardsIllustrationResourcePath => _rewardIllustrationResourcePath;
    public string TierPurchasableUniqueID => _tierPurchasableUniqueID;

    /// <summary>Stored; nothing reads it.</summary>
    public float BeginnerDifficultyRatio => _beginnerDifficultyRatio;

    /// <summary>Returns the reward for finishing the tier.</summary>
    public TierDescription? GetPurchasableTierDescription()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog)
            return null;
        if (catalog.GetCustom(_tierPurchasableUniqueID) is TierDescription prize)
            return prize;
        Logger.LogError(
            nameof(CarEventTierDescription),
            $"Could not find associated purchasable tier description (ID : {_tierPurchasableUniqueID})"
        );
        return null;
    }
}

/// <summary>The names of an event's pictures. Their files are stored with the pictures of championships.</summary>
public sealed class CarEventUISettings : StoredRecord
{
    [DtdSerializeField]
    internal string _carPanelBackground = "";

    [DtdSerializeField]
    internal string _testDriveButton = "";

    [DtdSerializeField]
    internal string _carEventButton = "";

    [DtdSerializeField]
    internal string _constructorLogo = "";

    public string CarPanelBackground => _carPanelBackground;

    // Images of the button that opens the event: TestDriveButton is shown before the event, CarEventButton during it.
    public string TestDriveButton => _testDriveButton;
    public string CarEventButton => _carEventButton;
    public string ConstructorLogo => _constructorLogo;
}

/// <summary>One race of a car event, with its differences from the race on the map.</summary>
public sealed class CarEventRaceDescription : StoredRecord
{
    [DtdSerializeField]
    internal int _raceUID = int.MaxValue;

    [DtdSerializeField]
    internal string _illustrationResourcePath = "";

    [DtdSerializeField]
    internal RaceOverrider _overrider = new();

    public int RaceUID => _raceUID;
    public string IllustrationResourcePath => _illustrationResourcePath;
    public RaceOverrider Overrider => _overrider;

    /// <summary>Returns what the services need: the race, and its rewards if this event changes them.</summary>
    internal JSONNode ToJSONString()
    {
        var json = new JSONClass { [Keys.UID.Value] = JSONNode.Text(_raceUID) };
        if (_overrider.OverridesTarget(MapRace.OverrideTarget.Rewards) && _overrider.Rewards is { } rewards)
            json[Keys.Rewards.Value] = rewards.ToJSONString();
        return json;
    }
}
