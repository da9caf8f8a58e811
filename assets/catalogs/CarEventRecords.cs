/*
 * Builds one event for each month index from 0 to 35, together with the shop items that belong to
 * it. Build describes dates, lent car and tiers of races, while AddTo puts the car bundle and the
 * tier prizes into the purchase catalog. The two meet only in the ID strings of CarOf and PrizeOf,
 * so both have to count months and tiers in the same way. FindTerms answers from a dictionary that
 * is derived from Build on the first lookup. The tier table feeds races, prices, prizes and terms
 * alike, so a change there reaches all of them.
 */
using System.Globalization;
using Purchase;
using SeasonalContent;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.WorldMap;
using Zorvik.Network;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the monthly events. Each event is about one car, which players can also buy.</summary>
internal sealed class CarEventRecords : IPurchaseEntries
{
    /// <summary>
    /// Month index 0 is January of this year. The IDs contain the index and not the date, so
    /// another year here would move each existing ID to a different month.
    /// </summary>
    private const int FirstYear = 2026;
    /// <summary>
    /// With 36 months the last event is that of December 2028. A larger number only appends events
    /// and leaves the existing IDs as they are.
    /// </summary>
    private const int Months = 36;

    /// <summary>The events take turns with the cars of the teams whose IDs are below this number. The map's dealer sells these cars, too.</summary>
    private const int Cars = 5;

    /// <summary>Days without races at the end of each month. Players can still buy the car then.</summary>
    private const int ClosedDays = 3;

    /// <summary>
    /// Day of the month, counted from 1, on which the races begin. The days before it, here the 1st
    /// to the 3rd, are the preview.
    /// </summary>
    private const int FirstRaceDay = 4;

    /// <summary>Fraction of the car's price for players who have finished all tiers.</summary>
    private const float LastPrice = 0.55f;

    /// <summary>With each tier the races get longer, the drivers better and the prize larger.</summary>
    private static readonly (int[] Circuits, int Laps, float WorstRival, float BestRival, int Points, int Tickets)[] _tiers =
    [
        ([0, 1], 2, 0.5f, 0.8f, 300, 2),
        ([2, 3], 3, 0.6f, 0.9f, 500, 4),
        ([4, 5, 6], 4, 0.7f, 1f, 900, 8),
    ];

    /// <summary>
    /// Filled on the first lookup and then kept. Lazy lets only one thread run FindAllTerms, but it
    /// also keeps an exception from there and throws it again at each later lookup.
    /// </summary>
    private static readonly Lazy<Dictionary<string, CarEventTerms>> _terms = new(FindAllTerms);

    /// <summary>
    /// The sequence is lazy, so each enumeration creates the descriptions anew. Callers that need
    /// the same objects twice must keep them in a list.
    /// </summary>
    public static IEnumerable<CarEventDescription> Build() =>
        Enumerable
            .Range(0, Months)
            .Select(static month =>
            {
                // AddMonths carries over into the following years: index 14 becomes 1 March 2027.
                // The date stays in UTC, and so do the dates that are derived from it.
                DateTime first = new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(month);
                // The 1st is already day one, hence the subtraction: 3 days after the 1st is the
                // 4th at midnight. This is both the end of the preview and the start of the races,
                // so there is no gap between them.
                DateTime begin = first.AddDays(FirstRaceDay - 1);
                // Counting back from the start of the next month copes with months of different
                // lengths. In February 2026 the races end when the 26th begins, in March when the
                // 29th begins.
                DateTime end = first.AddMonths(1).AddDays(-ClosedDays);
                TeamPlan team = TeamOf(month);
                return new CarEventDescription(SeriesIds.CarEvents + month)
                {
                    _name = string.Create(CultureInfo.InvariantCulture, $"{team.Car} {first:yyyy-MM}"),
                    _mapElementEventId = SeriesIds.MapLentCarContests,
                    _purchasableBundleUniqueID = CarOf(month),
                    _uiSettings = new()
                    {
                        _carPanelBackground = ChampionshipSlides.CarOf(team),
                        _testDriveButton = ChampionshipSlides.CarOf(team),
                        _carEventButton = ChampionshipSlides.CarOf(team),
                        _constructorLogo = $"Crest{month % SeriesCircuits.First.Length}",
                    },
                    _discountImagePath = CarEventOffer.ImageOf(team),
                    _discountLocalizedKey = "CAREVENT_OFFER",
                    _agentPreview = new()
                    {
                        _utcStart = first,
                        _utcEnd = begin,
                        _vehicleSettings = MakeLentCar(team),
                        _raceUID = SeriesIds.MapPackRaces,
                    },
                    _agentOngoing = new()
                    {
                        _utcStart = begin,
                        _utcEnd = end,
                        _vehicleSettings = MakeLentCar(team),
                    },
                    _agentClosed = new()
                    {
                        _utcStart = end,
                        _utcEnd = first.AddMonths(1),
                        _vehicleSettings = MakeLentCar(team),
                    },
                    _racingTiers = _tiers
                        .Select(
                            (tier, place) =>
                                new CarEventTierDescription
                                {
                                    _tierPurchasableUniqueID = PrizeOf(month, place),
                                    _rewardIllustrationResourcePath = $"Crest{place + 1}",
                                    _tierRaces =
                                    [
                                        .. tier.Circuits.Select(circuit => new CarEventRaceDescription
                                        {
                                            _raceUID = SeriesIds.MapPackRaces + circuit,
                                            _illustrationResourcePath = SeriesCircuits.All[circuit].Design.PicturePath,
                                            _overrider = new RaceOverrider
                                            {
                                                _overrideFlags =
                                                    MapRace.OverrideTarget.IPRequirement
                                                    | MapRace.OverrideTarget.LapCount
                                                    | MapRace.OverrideTarget.Rewards
                                                    | MapRace.OverrideTarget.AiSetup,
                                                _requestedIP = SeriesLeagues.IndicesOf(SeriesCircuits.All[circuit].League).Lowest,
                                                _lapCount = tier.Laps,
                                                _rewards = GetReward(circuit, tier.Laps),
                                                _aiSetup = RaceRecords.MakeRivals(tier.WorstRival, tier.BestRival),
                                            },
                                        }),
                                    ],
                                }
                        )
                        .ToList(),
                };
            });

    /// <summary>Adds each event's car, which gets cheaper with each tier, and the tiers' prizes.</summary>
    public static void AddTo(PurchaseDescription catalog)
    {
        // The usual bundles of the teams must be in the catalog before this runs, because name,
        // items and price of the event's car are taken from them.
        for (int month = 0; month < Months; month++)
        {
            BundleDescription usual = catalog.GetBundle(PurchaseRecords.BundleOf(TeamOf(month)))!;
            // Each month gets a bundle of its own although the cars repeat, because the price
            // modifier and the terms are tied to the bundle's ID. The items are spread into a new
            // collection, so the two bundles don't share one.
            BundleDescription car = PurchaseRecords.AddBundle(catalog, CarOf(month), usual.Name, [.. usual.Items]);
            (Consumable currency, float price) = usual._GetPrices(PurchaseArea.World)!.First();
            // The full price, in the first currency that the usual bundle lists for the world
            // area. The modifier below uses the same currency.
            car.SetDefaultPrice(currency, price);
            // The control points 1, 0.67, 0.33 and 0 are evenly spaced, so the price falls in an
            // almost straight line from the full price at tier 0 to LastPrice at the last tier.
            // With three tiers that is about 0.85 of the price after the first and 0.7 after the
            // second.
            catalog.PurchaseModifiersDescription.PurchaseModifiers.Add(
                car.UniqueID,
                new PurchaseBezierModifier
                {
                    InputType = ModifierInputType.EventTier,
                    RewardModifier = BezierModifier.One,
                    LevelModifier = BezierModifier.One,
                    BuildDelayModifier = BezierModifier.One,
                    PriceModifiers =
                    [
                        new(
                            0f,
                            new("Price", exponent: 1f, p1: 1f, p2: 0.67f, p3: 0.33f, p4: 0f, 0f, _tiers.Length, LastPrice, 1f, modulo: 1f),
                            currency
                        ),
                    ],
                }
            );
            for (int tier = 0; tier < _tiers.Length; tier++)
            {
                // The ID must equal the one that Build stores in _tierPurchasableUniqueID, since
                // that is how a tier refers to its prize.
                var prize = new TierDescription
                {
                    _uniqueID = PrizeOf(month, tier),
                    _name = $"CAREVENT{tier + 1}",
                    _consumableState = ConsumableState.BoughtOnce,
                    _instantRewards = true,
                };
                prize.AddReward(Consumable.ResourcePoint, _tiers[tier].Points);
                prize.AddReward(Consumable.KivoTicket, _tiers[tier].Tickets);
                catalog.AddCustom(prize);
            }
        }
    }

    /// <summary>Returns the races of an event, which are the same each month. Each circuit is used only once.</summary>
    public static IEnumerable<(int Id, int Laps)> ListRaces() =>
        _tiers.SelectMany(static tier => tier.Circuits, static (tier, circuit) => (SeriesIds.MapPackRaces + circuit, tier.Laps));

    /// <summary>Returns the terms of an event's item, or null for items that don't belong to these events.</summary>
    public static CarEventTerms? FindTerms(string purchasable) => _terms.Value.GetValueOrDefault(purchasable);

    private static Dictionary<string, CarEventTerms> FindAllTerms()
    {
        Dictionary<string, CarEventTerms> all = [];
        // A lower bound for the races of all tiers: the circuit with the shortest minimum lap,
        // driven for the laps of the first tier. It holds only as long as no later tier has fewer
        // laps than the first.
        float leastSeconds = (float)SeriesCircuits.All.Min(static circuit => circuit.MinLapTime).TotalSeconds * _tiers[0].Laps;
        // Running totals of the races up to the end of each tier. Tiers with 2, 2 and 3 circuits
        // give 2, 4 and 7. The same list goes into all terms, so it must not be changed later.
        List<int> ends = [.. _tiers.Select(static (_, tier) => _tiers.Take(tier + 1).Sum(static each => each.Circuits.Length))];
        foreach ((int month, CarEventDescription prix) in Build().Index())
        {
            // The sale starts with the races and not with the preview, so for index 0 it opens on
            // 4 January.
            var open = new SaleTime(prix.AgentOngoing.UtcStart, prix.AgentResults.UtcEnd);
            // The car goes with 0 tiers, a prize with the number of its tier counted from 1. Add
            // throws on a duplicate key, which can't occur here because each key contains the
            // month and either the tier or the word "car".
            all.Add(CarOf(month), new CarEventTerms(open, leastSeconds, ends, Tiers: 0));
            // Prizes can be collected much later.
            for (int tier = 0; tier < _tiers.Length; tier++)
                all.Add(PrizeOf(month, tier), new CarEventTerms(open with { End = DateTime.MaxValue }, leastSeconds, ends, tier + 1));
        }
        return all;
    }

    /// <summary>Returns the reward that the services pay to the winner.</summary>
    private static RewardPool GetReward(int circuit, int laps)
    {
        // The time for the whole race goes in, because the fraction is cut off only once at the
        // end. A lap record of 90 seconds and 2 laps make 180 seconds, hence 25 * 180 / 60 = 75
        // points and as much experience.
        RewardPack pay = CareerServiceRules.GetWinnerReward(SeriesCircuits.All[circuit].LapRecord * laps);
        return new RewardPool
        {
            RewardRules = [new RewardRule(1, [new(Consumable.ResourcePoint, pay.ResourcePoints), new(Consumable.XP, pay.Experience)])],
        };
    }

    private static string CarOf(int month) => $"kivo.carevent.{SeriesIds.CarEvents + month}.car";

    /// <summary>
    /// The tier comes in as an index from 0 but is written from 1, so the first prize of an event
    /// ends in ".1".
    /// </summary>
    private static string PrizeOf(int month, int tier) => $"kivo.carevent.{SeriesIds.CarEvents + month}.{tier + 1}";

    /// <summary>
    /// The remainder lets the cars take turns: index 7 gives team 2, and each car returns after
    /// five months.
    /// </summary>
    private static TeamPlan TeamOf(int month) => SeriesTeams.Find(month % Cars);

    /// <summary>
    /// Called once for each phase of an event, so that preview, races and closed days have settings
    /// objects of their own.
    /// </summary>
    private static VehicleProfileGeneratorSettings MakeLentCar(TeamPlan team) =>
        new()
        {
            _vehicleDescriptionChoice = DescriptionChoiceType.SpecificModel,
            _specificVehicle = VehicleRecords.ModelOf(team),
            _modifyParts = false,
            _paintsChoice = PaintChoiceType.FirstDefault,
        };
}
