using System.Text.Json;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the file with the services' rules, from the same tables as the game's catalogs.</summary>
internal sealed class ServiceRules : ContentPiece
{
    public override void Build(ContentOutput content) => content.File(GameRules.File, BuildRules().Write());

    public static GameRules BuildRules() =>
        new()
        {
            Tracks = [.. RaceRecords.Build().Tracks.Keys],
            MinLapMS = SeriesCircuits.All.ToDictionary(
                static circuit => SeriesIds.Circuits + circuit.Id,
                static circuit => (int)circuit.MinLapTime.TotalMilliseconds
            ),
            CarModels = SeriesTeams.All.ToDictionary(static team => SeriesIds.SoldCars + team.Id, VehicleRecords.ModelOf),
            Identity = IdentityRecords.BuildRules(),
            AcademyModels =
            [
                .. VehicleRecords
                    .Build()
                    .Descriptions.Values.SelectMany(static car => car.ModelDescriptions)
                    .Where(static model => model.PurchasableBundleUniqueID == ModelDescription.NotForSale)
                    .Select(static model => model.UniqueID),
            ],
            Experience = LeagueRecords.BuildExperienceRules(),
            Research = ResearchRecords.BuildRules(),
            Rewards = RewardRecords.Build(),
            Duels = DuelRecords.Build(),
            GrandsPrix = GrandPrixServiceRules.Build(),
            Areas = OfAreas().ToDictionary(GameRules.NameOf, static rules => JsonSerializer.SerializeToElement(rules)),
        };

    [Gathers(typeof(IAreaRules))]
    private static IEnumerable<object> OfAreas() =>
        new GathersAttribute(typeof(IAreaRules)).Types.Select(static area => GathersAttribute.Call(area, nameof(IAreaRules.BuildRules))!);
}
