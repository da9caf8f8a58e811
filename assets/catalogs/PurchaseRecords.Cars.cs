/*
 * Fills the catalog with what belongs to the teams, in layers: an item, a bundle that contains it,
 * and an offer that sells the bundle for tickets. `AddCars` and `AddHelmets` build these layers
 * for single cars and helmets. `AddTeams` combines their bundles with some start money, and finds
 * them only through the IDs from `BundleOf` and `HelmetBundle`. Both methods must therefore
 * contribute to the same catalog, or `PurchaseChecks.Check` reports missing contents.
 */
using Purchase;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Assets.Catalogs;

// A team's items: its car, its drivers' helmets, and a bundle of them.
internal static partial class PurchaseRecords
{
    /// <summary>Discount of promotions, except those for tickets and points.</summary>
    public const int PromotionPercentage = 30;

    /// <summary>
    /// Also part of the team offers' price and of the year pass's value, so a change affects those
    /// too.
    /// </summary>
    private const int HelmetPoints = 600;

    /// <summary>Start money that is included with each team.</summary>
    private const string TeamMoney = "kivo.team.money";
    /// <summary>
    /// These two amounts are both given to the player and added to the price of the team offer.
    /// </summary>
    private const int TeamMoneyPoints = 300;
    private const int TeamMoneyTickets = 3;

    /// <summary>
    /// The ID depends on the car's model, so no two teams may share one.
    /// </summary>
    public static string BundleOf(TeamPlan team) => $"kivo.car.{VehicleRecords.ModelOf(team)}";

    /// <summary>Adds the teams' cars. Each car comes with a performance part, which is rarer for better teams.</summary>
    private static void AddCars(PurchaseDescription catalog)
    {
        // A lookup returns an empty sequence for a rarity without parts, instead of failing.
        ILookup<int, int> parts = ResearchRecords.Places.ToLookup(static part => part.Rarity, static part => part.UID);
        foreach (TeamPlan team in SeriesTeams.All)
        {
            ItemDescription car = AddItem(
                catalog,
                SeriesIds.SoldCars + team.Id,
                PurchaseType.Vehicle,
                team.Car,
                ServerTag.Team,
                ServerTag.Car
            );
            // Tier 0 gets epic parts, and each further tier a rarity whose number is one lower.
            // Each tier in use needs at least one part of its rarity, because the remainder below
            // divides by their number.
            int[] fitting = [.. parts[(int)PartRarity.Epic - team.Tier]];
            // The remainder spreads the parts over the teams: with three fitting parts, team 4
            // gets the one at index 1.
            BundleDescription bundle = AddBundle(
                catalog,
                BundleOf(team),
                team.Car,
                [car.UniqueID, $"{fitting[team.Id % fitting.Length]}"],
                ServerTag.Car,
                Season,
                ServerTag.InGame
            );
            int points = team.CarPoints;
            // The bundles of the best cars cost tickets, all others points.
            if (team.Tier == 0)
                bundle.SetDefaultPrice(Consumable.KivoTicket, ToTickets(points));
            else
                bundle.SetDefaultPrice(Consumable.ResourcePoint, points);
            // Unlike the bundle, the offer costs tickets for every tier. Both prices derive from
            // the same `CarPoints`.
            StoreDescription offer = AddOffer(
                catalog,
                $"kivo.offer.car.{VehicleRecords.ModelOf(team)}",
                team.Car,
                Consumable.KivoTicket,
                ToTickets(points),
                [bundle.UniqueID],
                ServerTag.Car,
                ServerTag.InApp,
                Season
            );
            offer._imagesPath = [SeriesPictures.LogoOf(team), BundlePaths.CarSideFrontViews + team.ShortName.ToLowerInvariant()];
            AddDiscount(catalog, offer);
        }
    }

    private static void AddHelmets(PurchaseDescription catalog)
    {
        KivoSeasonData season = SeasonRecords.Build();
        // Default helmets are left out entirely, so they have neither an item nor a bundle.
        foreach (KivoHelmet helmet in season.Helmets.Values.Where(static helmet => !helmet.IsDefault))
        {
            // A helmet is named after the first pilot who wears it, or "Champion" if none does.
            string name = season.Pilots.Values.FirstOrDefault(pilot => pilot.HelmetUID == helmet.UniqueID)?.Name ?? "Champion";
            ItemDescription item = AddItem(catalog, helmet.UniqueID, PurchaseType.OfficialHelmet, name, ServerTag.Team, ServerTag.Helmet);
            // Only official helmets are sold. All others are rewards.
            if (!helmet.IsOfficial)
                continue;
            // `AddTeams` computes this ID from `DriversHelmets` and the driver's ID, so the
            // season's helmets must use the same numbers.
            BundleDescription bundle = AddBundle(
                catalog,
                HelmetBundle(helmet.UniqueID),
                name,
                [item.UniqueID],
                ServerTag.Team,
                ServerTag.Helmet
            );
            bundle.SetDefaultPrice(Consumable.ResourcePoint, HelmetPoints);
            AddOffer(
                catalog,
                $"kivo.offer.helmet.{helmet.UniqueID}",
                name,
                Consumable.KivoTicket,
                ToTickets(HelmetPoints),
                [bundle.UniqueID],
                ServerTag.Helmet,
                ServerTag.InApp,
                Season
            );
        }
    }

    /// <summary>Adds a bundle and an offer for each team. The shop finds the team's car by the offer's second item.</summary>
    private static void AddTeams(PurchaseDescription catalog)
    {
        // Created once and shared by all team bundles. It holds no items, only the two rewards.
        BundleDescription money = AddBundle(
            catalog,
            TeamMoney,
            "Team money",
            [],
            ServerTag.Team,
            ServerTag.ResourcePoints,
            ServerTag.KivoTickets
        );
        money.AddReward(Consumable.ResourcePoint, TeamMoneyPoints);
        money.AddReward(Consumable.KivoTicket, TeamMoneyTickets);
        // Converts the tickets to points so that the team's price can be summed up in one
        // currency.
        int worthOfMoney = TeamMoneyPoints + TeamMoneyTickets * TicketWorth;
        foreach (TeamPlan team in SeriesTeams.All)
        {
            DriverPlan[] drivers = [team.First, team.SecondDriver];
            // These bundles exist only for official helmets that aren't defaults, so both drivers
            // of each team need such a helmet.
            string[] helmets = [.. drivers.Select(static driver => HelmetBundle(SeriesIds.DriversHelmets + driver.Id))];
            BundleDescription bundle = AddBundle(
                catalog,
                $"kivo.team.{SeriesIds.Teams + team.Id}",
                team.Name,
                [BundleOf(team), .. helmets, TeamMoney],
                ServerTag.Team
            );
            // The sum of the contents: the car, 1200 points for two helmets, and the money. It
            // must change along with the bundle's contents. The car counts once, although the
            // offer lists its bundle a second time.
            int points = team.CarPoints + helmets.Length * HelmetPoints + worthOfMoney;
            AddDiscount(
                catalog,
                AddOffer(
                    catalog,
                    $"kivo.offer.team.{SeriesIds.Teams + team.Id}",
                    team.Name,
                    Consumable.KivoTicket,
                    ToTickets(points),
                    [bundle.UniqueID, BundleOf(team)],
                    ServerTag.Team,
                    ServerTag.InApp,
                    Season
                )
            );
        }
    }

    /// <summary>
    /// Expects the helmet's full ID, not the driver's.
    /// </summary>
    private static string HelmetBundle(int helmet) => $"kivo.helmet.{helmet}";
}
