using Purchase;
using Zorvik.Assets.Series;
using Zorvik.Assets.Shop;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Tools;

namespace Zorvik.Assets.Catalogs;

// Exchange of currencies, passes, and items that are used immediately.
internal static partial class PurchaseRecords
{
    public const string EventPass = SeasonPassHelper.EventPassOffer;
    public const string YearPass = "kivo.pass.2020";
    public const string YearPassOffer = "kivo.offer.pass.year";
    public const string VIPWeek = "kivo.offer.vip.week";
    public const string HolidayTickets = "kivo.offer.tickets.holidays";

    public const int VIPDays = 7;

    /// <summary>
    /// Price of the year pass, with which players choose a car and a helmet. The pass costs less than the best car, but more than most cars.
    /// </summary>
    private const int YearPassTickets = 120;

    /// <summary>
    /// Discount on tickets and points in promotions. With a larger discount, players could profit from exchanging them back and forth.
    /// </summary>
    public const int MoneyPromotionPercentage = 15;

    /// <summary>Packs of points and of tickets. Larger packs have a better rate, but exchanging back and forth always loses money.</summary>
    private static readonly (string Name, int Tickets, int Points)[] _pointPacks =
    [
        ("SMALL", 5, 350),
        ("MEDIUM", 15, 1200),
        ("LARGE", 40, 3600),
        ("HUGE", 100, 9100),
    ];
    private static readonly (string Name, int Points, int Tickets)[] _ticketPacks =
    [
        ("SMALL", 750, 5),
        ("MEDIUM", 2200, 15),
        ("LARGE", 5600, 40),
        ("HUGE", 13800, 100),
    ];

    private static void AddMoney(PurchaseDescription catalog)
    {
        for (int size = 0; size < _pointPacks.Length; size++)
        {
            (string name, int tickets, int points) = _pointPacks[size];
            foreach (bool isDiscount in new[] { false, true })
            {
                var pack = new ConsumableDescription
                {
                    _uniqueID = $"kivo.points.{name.ToLowerInvariant()}{(isDiscount ? ".promo" : "")}",
                    _name = $"POINTS{name}",
                    _instantRewards = true,
                    _placeInInventory = false,
                    _showInCashShop = true,
                    _serverTags = [ServerTag.ResourcePoints, ServerTag.InGame],
                    _imagesPath = [ShopPictures.PointsOf(size)],
                };
                if (isDiscount)
                    pack._serverTags.Add(ServerTag.Discount);
                pack.AddReward(Consumable.ResourcePoint, points);
                pack.SetDefaultPrice(Consumable.KivoTicket, isDiscount ? Discount(tickets, MoneyPromotionPercentage) : tickets);
                catalog._consumableDescriptionsDico.Add(pack.UniqueID, pack);
            }
        }
        for (int size = 0; size < _ticketPacks.Length; size++)
        {
            (string name, int points, int tickets) = _ticketPacks[size];
            BundleDescription money = AddBundle(catalog, $"kivo.tickets.{name.ToLowerInvariant()}", $"TICKETS{name}", []);
            money._consumableState = ConsumableState.Consumable;
            money._placeInInventory = false;
            money._imagesPath = [ShopPictures.TicketsOf(size)];
            money.AddReward(Consumable.KivoTicket, tickets);
            StoreDescription offer = AddOffer(
                catalog,
                $"kivo.offer.tickets.{name.ToLowerInvariant()}",
                money.Name,
                Consumable.ResourcePoint,
                points,
                [money.UniqueID],
                ServerTag.KivoTickets,
                ServerTag.InApp
            );
            offer._consumableState = ConsumableState.Consumable;
            offer._imagesPath = money._imagesPath;
            // The smallest pack has no promotion.
            if (size > 0)
                AddDiscount(catalog, offer, MoneyPromotionPercentage);
        }
        // Players can exchange these tickets for more points than they paid. The holiday offer is therefore available only once.
        (_, int usualPrice, int usualTickets) = _ticketPacks[0];
        BundleDescription gift = AddBundle(catalog, "kivo.tickets.holidays", "TICKETSHOLIDAYS", []);
        gift.AddReward(Consumable.KivoTicket, 2 * usualTickets);
        StoreDescription holidays = AddOffer(
            catalog,
            HolidayTickets,
            gift.Name,
            Consumable.ResourcePoint,
            usualPrice,
            [gift.UniqueID],
            ServerTag.InApp
        );
        holidays._showInCashShop = false;
        holidays._imagesPath = [ShopPictures.TicketsOf(1)];
        BundleDescription both = AddBundle(catalog, "kivo.money.both", "MONEYBOTH", []);
        both._consumableState = ConsumableState.Consumable;
        both._placeInInventory = false;
        both._imagesPath = [ShopPictures.PathOf("Both")];
        both.AddReward(Consumable.KivoTicket, 20);
        both.AddReward(Consumable.ResourcePoint, 390);
        StoreDescription deal = AddOffer(
            catalog,
            "kivo.offer.money.both",
            both.Name,
            Consumable.ResourcePoint,
            3000,
            [both.UniqueID],
            ServerTag.KivoTickets,
            ServerTag.ResourcePoints,
            ServerTag.InApp
        );
        deal._consumableState = ConsumableState.Consumable;
        deal._imagesPath = both._imagesPath;
        catalog._consumableConversionDescription.ConsumableConversionRates.Add(
            new ConsumableRateConversion(Consumable.ResourcePoint, 1f / PointsForTicket)
        );
    }

    private static void AddPasses(PurchaseDescription catalog)
    {
        catalog.AddCustom(
            new SeasonPassPackDescription
            {
                _uniqueID = YearPass,
                _name = "SEASONPASS2020",
                _seasonYear = KivoConstants.SEASON_YEAR,
                _packValue = (float)ToTickets(SeriesTeams.All.Max(static team => team.CarPoints) + HelmetPoints) / YearPassTickets,
                _showInCashShop = false,
                _serverTags = [ServerTag.SeasonPass, Season],
            }
        );
        AddOffer(
            catalog,
            YearPassOffer,
            "SEASONPASS2020",
            Consumable.KivoTicket,
            YearPassTickets,
            [YearPass],
            ServerTag.SeasonPass,
            ServerTag.InApp,
            Season
        );
        // Each season needs a new event pass, so players can buy it repeatedly.
        StoreDescription eventPass = AddOffer(
            catalog,
            EventPass,
            "EVENTPASS",
            Consumable.KivoTicket,
            12,
            [],
            ServerTag.SeasonPass,
            ServerTag.InApp
        );
        eventPass._consumableState = ConsumableState.Consumable;
        StoreDescription holidayPass = AddOffer(
            catalog,
            HolidayRecords.Pass,
            "HOLIDAYPASS",
            Consumable.KivoTicket,
            15,
            [],
            ServerTag.SeasonPass,
            ServerTag.InApp
        );
        holidayPass._imagesPath = [ShopPictures.PathOf("Present")];
        StoreDescription vipWeek = AddOffer(catalog, VIPWeek, "VIPWEEK", Consumable.KivoTicket, 15, [], ServerTag.Vip, ServerTag.InApp);
        vipWeek._consumableState = ConsumableState.Subscription;
    }

    // Purchases for the daily events of the world map: new events, and another attempt without waiting.
    public const string EventReroll = "kivo.event.reroll";
    public const string EventRetry = "kivo.event.retry";

    /// <summary>
    /// Price in tickets for skipping one minute before the next attempt at a daily event. Skipping the whole waiting time costs one ticket.
    /// </summary>
    private const float TicketsPerEventMinute = 0.034f;

    private static void AddUnits(PurchaseDescription catalog)
    {
        foreach (TimeUnitDescription.TimeUnitType type in Enum.GetValues<TimeUnitDescription.TimeUnitType>())
        {
            string id = $"kivo.time.{type.ToString().ToLowerInvariant()}";
            Add(new TimeUnitDescription(), id, (int)type).SetDefaultPrice(Consumable.KivoTicket, ResearchRecords.TicketsPerMinute);
            catalog.PurchaseModifiersDescription.PurchaseModifiers.Add(id, MakeWaitPrices());
        }
        Add(new RewindUnitDescription(), "kivo.rewind").SetDefaultPrice(Consumable.KivoTicket, 1f);
        Add(new DailyEventRerollDescription(), EventReroll).SetDefaultPrice(Consumable.KivoTicket, 2f);
        Add(new DailyEventRetryDescription(), EventRetry).SetDefaultPrice(Consumable.KivoTicket, TicketsPerEventMinute);
        GpEventRetryDescription.EventRetryType[] retries =
        [
            GpEventRetryDescription.EventRetryType.SessionAttempt,
            GpEventRetryDescription.EventRetryType.SerieRetry,
        ];
        foreach (GpEventRetryDescription.EventRetryType type in retries)
        {
            Add(new GpEventRetryDescription(), $"kivo.retry.{type.ToString().ToLowerInvariant()}", (int)type)
                .SetDefaultPrice(Consumable.KivoTicket, 1f + (int)type);
        }
        // No screen sells these two attempts, as restarting a grand prix is free. `SerieRetry` costs less in the season that never ends.
        catalog.PurchaseModifiersDescription.PurchaseModifiers.Add(
            "kivo.retry.serieretry",
            new PurchaseSeasonalModifier
            {
                PriceModifiers = new SeasonalModifier("Price") { _seasonalToValues = new() { [SeriesIds.GrandPrixSeason] = 2f } },
            }
        );
        // Joining is the only action in a club that is worth a reward.
        CustomDescription joining = Add(
            new SocialActionDescription { _isRewardOnly = true },
            "kivo.social.connection",
            (int)SocialActionDescription.SocialActionType.Connection
        );
        joining._placeInInventory = true;
        joining._consumableState = ConsumableState.BoughtOnce;
        joining.AddReward(Consumable.ResourcePoint, 250);

        CustomDescription Add(CustomDescription unit, string id, int flag = 0)
        {
            unit._uniqueID = id;
            unit._name = id;
            unit._placeInInventory = false;
            unit._segregationFlag = new(flag);
            catalog.AddCustom(unit);
            return unit;
        }
    }

    /// <summary>
    /// Creates the prices for skipping a waiting time. Skipping more than an hour lowers the price of every minute, down to half for a whole night.
    /// </summary>
    private static PurchaseBezierModifier MakeWaitPrices()
    {
        const float hour = 60f;
        const float night = 600f;
        BezierModifier full = BezierModifier.One;
        BezierModifier falling = new("Price", exponent: 1f, p1: 1f, p2: 0.67f, p3: 0.33f, p4: 0f, hour, night, 0.5f, 1f, modulo: 0f);
        full._modulo = 0f;
        return new PurchaseBezierModifier
        {
            InputType = ModifierInputType.ItemCount,
            RewardModifier = BezierModifier.One,
            LevelModifier = BezierModifier.One,
            BuildDelayModifier = BezierModifier.One,
            PriceModifiers = [new(0f, full, Consumable.KivoTicket), new(hour, falling, Consumable.KivoTicket)],
        };
    }
}
