/*
 * Fills the purchase catalog with performance parts, the packs that hold them, and the presents
 * and offers around them. Build calls the Add methods one after the other, and they share no state
 * except the catalog that each of them extends. Packs go in through AddCustom, single parts
 * through AddItem. Part packs have a price in points of their own, whereas league and event packs
 * are hidden in the cash shop and sold by a separate ticket offer that holds the ID of the pack.
 * League numbers run from 0, the best, to LeaguesWithPacks - 1, and Scale raises amounts of points
 * towards league 0.
 */
using Purchase;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Series;
using Zorvik.Assets.Shop;
using Zorvik.Kivo.Shop;

namespace Zorvik.Assets.Catalogs;

// Packs: parts for research, league packs, and presents.
internal static partial class PurchaseRecords
{
    /// <summary>The free daily pack.</summary>
    public const string FreePack = "kivo.pack.free";

    /// <summary>
    /// AddHolidayPacks creates the presents with these three IDs.
    /// </summary>
    public const string PointsHolidayPack = "kivo.holiday.points";
    public const string PartsHolidayPack = "kivo.holiday.parts";
    public const string LargeHolidayPack = "kivo.holiday.large";
    /// <summary>
    /// ID of the offer, not of a pack. AddEventPacks links it to the pack "kivo.holiday.pack".
    /// </summary>
    public const string HolidayOffer = "kivo.offer.holidays";

    /// <summary>Number of leagues with packs. The tutorial league has none of its own: its players receive the packs of the league above.</summary>
    public const int LeaguesWithPacks = 9;

    /// <summary>The lowest league whose packs on sale contain epic parts. League 0 is the best.</summary>
    private const int FirstEpicLeague = 6;

    /// <summary>
    /// Size of the VIP pack in each league. All of its parts are regular, because AddGift is called
    /// with that rarity.
    /// </summary>
    private const int VIPParts = 3;

    /// <summary>
    /// Parts is the total, and Rare and Epic are counted within it. Points is the price in the
    /// lowest league with packs, before Scale raises it. Name also ends up in the ID, in lower
    /// case, and selects the picture, so changing it changes all three.
    /// </summary>
    private static readonly (string Name, PartsPackIconSize Icon, int Parts, int Rare, int Epic, int Points)[] _partPacks =
    [
        ("PARTBOX", PartsPackIconSize.Small, 3, 0, 0, 150),
        ("PARTCRATE", PartsPackIconSize.Medium, 6, 1, 0, 400),
        ("PARTTRUCK", PartsPackIconSize.Large, 12, 3, 1, 1100),
    ];

    /// <summary>Adds each part under its own ID.</summary>
    private static void AddParts(PurchaseDescription catalog)
    {
        // The uid becomes the key in the catalog, so it must differ from the IDs of all other
        // items.
        foreach ((int uid, _, int rarity, _) in ResearchRecords.Places)
        {
            ItemDescription part = AddItem(catalog, uid, PurchaseType.PerformancePart, ResearchTexts.NameOf(uid), RarityTag(rarity));
            // AddItem marks items as bought once. Players can own several copies of a part, so the
            // state has to be replaced after the call.
            part._consumableState = ConsumableState.Consumable;
        }
    }

    /// <summary>
    /// Creates two packs on sale for each league and table row, then the gifts of each league, and
    /// at last the free and daily packs, which exist once for all leagues.
    /// </summary>
    private static void AddPartPacks(PurchaseDescription catalog)
    {
        for (int league = 0; league < LeaguesWithPacks; league++)
        {
            foreach ((string name, PartsPackIconSize icon, int parts, int rare, int epic, int points) in _partPacks)
            {
                // In league 0 the factor is 26 / 10, so the PARTBOX costs 150 * 26 / 10 = 390
                // points. In league 8 the factor is 1 and the price stays 150.
                int price = Scale(points, league);
                PerformancePartsPackDescription pack = Add(price, "");
                // The twin has the same content and name. Only the lower price, the ".promo"
                // suffix, which keeps the two IDs apart, and the extra tag distinguish it.
                PerformancePartsPackDescription twin = Add(Discount(price), ".promo");
                twin._serverTags.Add(ServerTag.Discount);

                // Uses the league and the table row of the current loop step. Each call builds a
                // new tag list, so the Discount tag added to the twin doesn't reach the regular
                // pack.
                PerformancePartsPackDescription Add(int cost, string mark)
                {
                    // Minimum and maximum league are equal, so a pack belongs to exactly one
                    // league and its price can depend on that league.
                    var pack = new PerformancePartsPackDescription
                    {
                        _uniqueID = $"kivo.pack.{name.ToLowerInvariant()}.{league}{mark}",
                        _name = $"{name}_{league}",
                        _iconSize = icon,
                        _imagesPath = [ShopPictures.PathOf(name)],
                        _minLeagueAvailable = league,
                        _maxLeagueAvailable = league,
                        _placeInInventory = false,
                        _rarityColor =
                            epic > 0 ? PartRarity.Epic
                            : rare > 0 ? PartRarity.Rare
                            : PartRarity.Regular,
                        _serverTags = [ServerTag.PerformanceParts, ServerTag.InGame, ServerTag.Regular, LeagueTag(league)],
                    };
                    // Below FirstEpicLeague, epic parts are replaced by rare ones, so the number
                    // of better parts stays the same. The PARTTRUCK has 3 rare and 1 epic part in
                    // leagues 0 to 6, but 4 rare and no epic parts in leagues 7 and 8.
                    int epicHere = league <= FirstEpicLeague ? epic : 0;
                    pack.SetPartsContent(parts, parts, 0, rare + epic - epicHere, epicHere, 0);
                    pack.SetDefaultPrice(Consumable.ResourcePoint, cost);
                    catalog.AddCustom(pack);
                    return pack;
                }
            }
            // AddGift opens its packs to all leagues with packs, so only the ID and the league tag
            // tell the VIP packs of different leagues apart.
            AddGift(
                catalog,
                $"kivo.pack.vip.{league}",
                "VIPBOX",
                VIPParts,
                PartRarity.Regular,
                ServerTag.Vip,
                ServerTag.Daily,
                ServerTag.Free,
                LeagueTag(league)
            );
            for (int rarity = 0; rarity < ResearchRecords.Rarities; rarity++)
            {
                // The cast and RarityTag use the same index, so PartRarity and the rarity tags
                // must list the rarities in the same order.
                AddGift(
                    catalog,
                    $"kivo.blueprint.{league}.{rarity}",
                    "BLUEPRINT",
                    ResearchRecords.PartsPerBlueprint,
                    (PartRarity)rarity,
                    ServerTag.LootBox,
                    LeagueTag(league),
                    RarityTag(rarity)
                );
            }
        }
        AddGift(catalog, FreePack, "FREEBOX", 1, PartRarity.Regular, ServerTag.Free, ServerTag.Daily, ServerTag.PerformanceParts);
        // The daily settings refer to the free pack by ID, so this has to be the ID used in the
        // call above.
        catalog._dailyPackSettings._freePackUID = FreePack;
        for (int rarity = 0; rarity < ResearchRecords.Rarities; rarity++)
        {
            var day = new DailyPartPackDescription
            {
                _uniqueID = $"kivo.pack.daily.{rarity}",
                _name = $"DAILYPART_{rarity}",
                _rarity = (PartRarity)rarity,
                _rarityColor = (PartRarity)rarity,
                _placeInInventory = false,
                _serverTags = [ServerTag.InGame, ServerTag.Daily, ServerTag.PerformanceParts, RarityTag(rarity)],
            };
            // One part and no counts by rarity. The rarity of this pack is in its _rarity field
            // and its tag instead.
            day.SetPartsContent(1, 1, 0, 0, 0, 0);
            catalog.AddCustom(day);
        }
    }

    /// <summary>Adds a pack that can't be bought. One of its parts has this rarity, the others are regular.</summary>
    private static void AddGift(
        PurchaseDescription catalog,
        string id,
        string name,
        int parts,
        PartRarity rarity,
        params List<ServerTag> tags
    )
    {
        // Tags are the caller's list. The league range covers every league with packs, even if the
        // tags name a single league.
        var pack = new PerformancePartsPackDescription
        {
            _uniqueID = id,
            _name = name,
            _rarityColor = rarity,
            _placeInInventory = false,
            _showInCashShop = false,
            _isRewardOnly = true,
            _serverTags = tags,
            _minLeagueAvailable = 0,
            _maxLeagueAvailable = LeaguesWithPacks - 1,
        };
        // Gives 1 for the rarity of the pack and 0 for others, so the counts add up to the total.
        // A rare pack of 5 parts gets 4 regular, 1 rare, 0 epic and 0 legendary. A regular pack of
        // 3 gets 3, 0, 0, 0.
        int Count(PartRarity counted) => rarity == counted ? 1 : 0;
        pack.SetPartsContent(
            parts,
            parts,
            parts - (rarity == PartRarity.Regular ? 0 : 1),
            Count(PartRarity.Rare),
            Count(PartRarity.Epic),
            Count(PartRarity.Legendary)
        );
        catalog.AddCustom(pack);
    }

    /// <summary>Adds a pack for each league. Players who reach the league can buy it once, at a reduced price.</summary>
    private static void AddLeaguePacks(PurchaseDescription catalog)
    {
        // Content of each league pack. Only the points are scaled by league.
        const int points = 500;
        const int tickets = 5;
        const int parts = 8;
        const int rare = 2;
        for (int league = 0; league < LeaguesWithPacks; league++)
        {
            var pack = new LeaguePackDescription
            {
                _uniqueID = $"kivo.league.{league}",
                _name = $"LEAGUEPACK_{league}",
                _leagueIndex = league,
                _kivoCredits = tickets,
                _resourcePoints = Scale(points, league),
                _rarityColor = PartRarity.Rare,
                _showInCashShop = false,
                _serverTags = [ServerTag.PerformanceParts, ServerTag.ResourcePoints, ServerTag.KivoTickets, LeagueTag(league)],
            };
            // Unlike in the part packs, a missing epic part is replaced by a regular one: 5
            // regular, 2 rare and 1 epic in league 6, but 6 regular and 2 rare in league 7.
            int epic = league <= FirstEpicLeague ? 1 : 0;
            pack.SetPartsContent(parts, parts, parts - rare - epic, rare, epic, 0);
            catalog.AddCustom(pack);
            // The price covers the tickets in the pack, the value of its points in tickets, and 2
            // tickets for the parts. League 0 has 1300 points, so 5 + 13 + 2 = 20 tickets; league
            // 8 has 500, so 5 + 5 + 2 = 12.
            AddOffer(
                catalog,
                $"kivo.offer.league.{league}",
                pack.Name,
                Consumable.KivoTicket,
                tickets + ToTickets(pack.ResourcePoints) + 2,
                [pack.UniqueID],
                ServerTag.InApp,
                LeagueTag(league)
            );
        }
    }

    /// <summary>Adds the packs for a new season and for the holidays. Each is available once.</summary>
    private static void AddEventPacks(PurchaseDescription catalog)
    {
        Add(ShopHelpers.NEW_SEASON_OFFER_BUNDLE_ID, "NEWSEASON", ShopHelpers.NewSeasonOffer, tickets: 5, packValue: 5f)
            .SetPackContent([], 3, 900, 0, 4, 4, 4, 0, 0, 0);
        SpecialEventPackDescription holidays = Add("kivo.holiday.pack", "HOLIDAYPACK", HolidayOffer, tickets: 25, packValue: 2f);
        // Items are listed by ID as text, in the form that AddItem gives them.
        holidays.SetPackContent([$"{SnowfallLivery}", $"{SnowflakeSticker}"], 10, 800, 0, 8, 8, 0, 0, 0, 0);
        // The three rates add up to 100. Keep that sum when changing one of them.
        holidays._regularPartsDropRate = 50f;
        holidays._rarePartsDropRate = 35f;
        holidays._epicPartsDropRate = 15f;

        // Creates the pack together with the offer that sells it. The offer can be bought once, as
        // AddOffer sets by default.
        SpecialEventPackDescription Add(string id, string name, string offer, int tickets, float packValue)
        {
            var pack = new SpecialEventPackDescription
            {
                _uniqueID = id,
                _name = name,
                _packValue = packValue,
                _showInCashShop = false,
            };
            catalog.AddCustom(pack);
            AddOffer(catalog, offer, name, Consumable.KivoTicket, tickets, [id], ServerTag.InApp);
            return pack;
        }
    }

    /// <summary>
    /// Both lookups go by name. If the livery or sticker is renamed, Find returns null and building
    /// the catalog fails here with an exception.
    /// </summary>
    private static int SnowfallLivery => Array.Find(PaintedLivery.All, static livery => livery.Name == "Snowfall")!.UniqueID;
    private static int SnowflakeSticker => Array.Find(CarSticker.All, static sticker => sticker.Name == "Snowflake")!.UniqueID;

    /// <summary>Adds the daily presents of the holidays.</summary>
    private static void AddHolidayPacks(PurchaseDescription catalog)
    {
        // A fixed amount that isn't scaled, so it's the same in every league.
        Add(
            PointsHolidayPack,
            "Holiday points",
            ShopPictures.PointsOf(1),
            new SpecializedPackDescription { _packType = SpecializedPackType.ResourcePoints, _resourcePoints = 100 }
        );
        Add(
            PartsHolidayPack,
            "Holiday parts",
            ShopPictures.PathOf("PARTBOX"),
            new SpecializedPackDescription { _packType = SpecializedPackType.Parts, _regularParts = 2 }
        );
        Add(
            LargeHolidayPack,
            "Large holiday pack",
            ShopPictures.PathOf("PARTCRATE"),
            new SpecializedPackDescription
            {
                _packType = SpecializedPackType.Parts,
                _rareParts = 2,
                _epicParts = 1,
            }
        );

        // Takes the total from the counts by rarity, so callers set only those. The large pack,
        // with 2 rare and 1 epic part, gets a total of 3.
        void Add(string id, string name, string picture, SpecializedPackDescription pack)
        {
            int parts = pack._regularParts + pack._rareParts + pack._epicParts;
            pack._uniqueID = id;
            pack._name = name;
            pack._imagesPath = [picture];
            pack.SetPartsContent(parts, parts, pack._regularParts, pack._rareParts, pack._epicParts, 0);
            catalog.AddCustom(pack);
        }
    }

    /// <summary>Scales prices and rewards, which are higher in better leagues.</summary>
    public static int Scale(int points, int league) => points * (10 + 2 * (LeaguesWithPacks - 1 - league)) / 10;

    /// <summary>
    /// Rarity 0 gives Regular and each next rarity the next tag, so these tags must have
    /// consecutive values in ServerTag.
    /// </summary>
    private static ServerTag RarityTag(int rarity) => ServerTag.Regular + (byte)rarity;
}
