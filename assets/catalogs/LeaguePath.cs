using System.Globalization;
using Purchase;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Type = Purchase.SpecializedPackType;

namespace Zorvik.Assets.Catalogs;

/// <summary>Rewards on the path through the leagues, and the description of each league. A won duel brings about 30 cups.</summary>
internal sealed class LeaguePath : IPurchaseEntries, IScreenTexts
{
    /// <param name="Amount">Tickets, points or experience. For an item: its value in points, if the player already owns it.</param>
    private sealed record Gift(
        int Cups,
        Type Type,
        int Amount = 0,
        string Item = "",
        int Regular = 0,
        int Rare = 0,
        int Epic = 0,
        int Legendary = 0
    );

    /// <summary>
    /// The rewards of the path. Add new rewards at the end, because players' data refers to them by index. Each reward must lie inside a league, not
    /// at the league's lowest or highest number of cups.
    /// </summary>
    private static readonly Gift[] _gifts =
    [
        new(260, Type.ResourcePoints, 150),
        new(340, Type.Parts, Regular: 2),
        new(420, Type.KivoTickets, 3),
        new(500, Type.Item, 200, Sticker("Laurel")),
        new(600, Type.ResourcePoints, 250),
        new(690, Type.Parts, Regular: 2, Rare: 1),
        new(780, Type.XP, 150),
        new(870, Type.KivoTickets, 4),
        new(1010, Type.Item, 300, $"{SeriesIds.DriversHelmets + 18}"),
        new(1110, Type.ResourcePoints, 350),
        new(1210, Type.Parts, Regular: 2, Rare: 2),
        new(1320, Type.KivoTickets, 5),
        new(1460, Type.XP, 250),
        new(1580, Type.Item, 800, Livery("Splash")),
        new(1700, Type.ResourcePoints, 450),
        new(1820, Type.Item, 1350, Car(9)),
        new(1980, Type.Parts, Regular: 3, Rare: 2),
        new(2110, Type.KivoTickets, 6),
        new(2250, Type.ResourcePoints, 600),
        new(2390, Type.Item, 400, Sticker("Trophy")),
        new(2600, Type.XP, 400),
        new(2760, Type.Parts, Regular: 3, Rare: 3),
        new(2920, Type.KivoTickets, 8),
        new(3080, Type.ResourcePoints, 800),
        new(3300, Type.Parts, Regular: 3, Rare: 2, Epic: 1),
        new(3480, Type.XP, 500),
        new(3660, Type.KivoTickets, 10),
        new(3840, Type.ResourcePoints, 900),
        new(4150, Type.ResourcePoints, 1000),
        new(4350, Type.Parts, Rare: 4, Epic: 1),
        new(4600, Type.KivoTickets, 12),
        new(4850, Type.Item, 1800, Car(6)),
        new(5200, Type.Item, 1500, Livery("Champion")),
        new(5500, Type.Parts, Rare: 3, Epic: 2),
        new(5800, Type.ResourcePoints, 1500),
        new(6250, Type.KivoTickets, 15),
        new(6550, Type.Parts, Rare: 3, Epic: 3),
        new(6900, Type.XP, 1000),
        new(7500, Type.ResourcePoints, 2000),
        new(7850, Type.Parts, Epic: 4),
        new(8200, Type.Item, 1000, $"{SeriesIds.OtherHelmets + 1}"),
        new(8800, Type.KivoTickets, 25),
        new(9250, Type.Parts, Epic: 3, Legendary: 1),
        new(9700, Type.Item, 2700, Car(0)),
    ];

    public static GameText[] Texts =>
        [
            new("LEAGUE_PATH_LEAGUE", "League rewards", "Récompenses de ligue", "Liga-Belohnungen", "Recompensas de liga", "Premi di lega"),
            new(
                "LEAGUE_PATH_LEAGUE_TEXT",
                "Rivals are tougher in league %%leagueTier%%, and every duel pays more.",
                "En ligue %%leagueTier%%, vos rivaux sont plus forts et chaque duel rapporte plus.",
                "In Liga %%leagueTier%% sind die Gegner stärker, und jedes Duell bringt mehr.",
                "En la liga %%leagueTier%% tus rivales son más fuertes y cada duelo da más.",
                "Nella lega %%leagueTier%% i rivali sono più forti e ogni duello rende di più."
            ),
            new("LEAGUE_PATH_ELITE", "Season prize", "Prix de la saison", "Saisonpreis", "Premio de temporada", "Premio di stagione"),
            new(
                "LEAGUE_PATH_ELITE_TEXT",
                "A new elite season starts every month. Finish it in tier %%leagueTier%% to win this prize.",
                "Une saison élite commence chaque mois. Terminez-la en division %%leagueTier%% pour gagner ce prix.",
                "Jeden Monat beginnt eine Elite-Saison. Beende sie auf Stufe %%leagueTier%% und gewinne diesen Preis.",
                "Cada mes empieza una temporada de élite. Termínala en el nivel %%leagueTier%% para ganar este premio.",
                "Ogni mese inizia una stagione élite. Chiudila nel livello %%leagueTier%% per vincere questo premio."
            ),
        ];

    public static List<LeagueProgressionReward> Rewards =>
        [.. _gifts.Select(static (gift, i) => new LeagueProgressionReward(gift.Cups) { _rewardUID = PackOf(i) })];

    /// <summary>Returns the research points for players who already own the rewarded item, or 0 if the reward isn't an item.</summary>
    public static int GetPointsInstead(int reward) => _gifts[reward] is { Type: Type.Item, Amount: var worth } ? worth : 0;

    /// <summary>Returns the ID of the reward pack for a season in a tier of the elite league.</summary>
    public static int SeasonPackOf(int eliteTier) => SeriesIds.EliteSeasonPacks + eliteTier;

    /// <param name="circuit">Its image is used as the background.</param>
    public static LeagueSimpleReward Describe(CircuitPlan circuit, bool isElite)
    {
        string title = isElite ? "LEAGUE_PATH_ELITE" : "LEAGUE_PATH_LEAGUE";
        return new LeagueSimpleReward
        {
            _title = new LocalizedString(title),
            _description = new LocalizedString($"{title}_TEXT"),
            _backgroundBundlePath = circuit.Design.PicturePath,
            _moreInfoPopupId = (int)(isElite ? PopupType.Esport2020Explanation : PopupType.Undefined),
        };
    }

    public static void AddTo(PurchaseDescription catalog)
    {
        foreach (PaintedLivery livery in PaintedLivery.All.Where(static livery => livery.Unlock == Unlock.Reward))
            PurchaseRecords.AddItem(catalog, livery.UniqueID, PurchaseType.Livery, livery.Name);
        foreach (CarSticker sticker in CarSticker.All.Where(static sticker => sticker.Unlock == Unlock.Reward))
            PurchaseRecords.AddItem(catalog, sticker.UniqueID, PurchaseType.KivoSticker, sticker.Name);
        for (int i = 0; i < _gifts.Length; i++)
            catalog.AddCustom(MakePack(_gifts[i], PackOf(i)));
        for (int tier = 0; tier < SeriesLeagues.FirstEliteCups.Length; tier++)
        {
            int parts = 6 - tier;
            var pack = new SpecialEventPackDescription
            {
                _uniqueID = SeasonPackOf(tier).ToString(CultureInfo.InvariantCulture),
                _name = $"Elite season, tier {tier}",
                _isRewardOnly = true,
                _placeInInventory = false,
                _showInCashShop = false,
            };
            pack.SetPackContent([], 95 - 15 * tier, 2350 - 350 * tier, 0, parts, parts, 0, 0, 0, 0);
            catalog.AddCustom(pack);
        }
    }

    private static SpecializedPackDescription MakePack(Gift gift, string id) =>
        new()
        {
            _uniqueID = id,
            _name = $"League path, {gift.Cups} cups",
            _isRewardOnly = true,
            _placeInInventory = false,
            _packType = gift.Type,
            _itemUID = gift.Item,
            _kivoCredits = gift.Type == Type.KivoTickets ? gift.Amount : 0,
            _resourcePoints = gift.Type == Type.ResourcePoints ? gift.Amount : 0,
            _xp = gift.Type == Type.XP ? gift.Amount : 0,
            _regularParts = gift.Regular,
            _rareParts = gift.Rare,
            _epicParts = gift.Epic,
            _legendaryParts = gift.Legendary,
        };

    private static string PackOf(int gift) => $"kivo.path.{gift}";

    /// <param name="team">The ID of the car's team.</param>
    private static string Car(int team) => $"{SeriesIds.SoldCars + team}";

    private static string Livery(string name) => $"{Array.Find(PaintedLivery.All, livery => livery.Name == name)!.UniqueID}";

    private static string Sticker(string name) => $"{Array.Find(CarSticker.All, sticker => sticker.Name == name)!.UniqueID}";
}
