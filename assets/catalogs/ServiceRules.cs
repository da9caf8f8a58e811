using System.Text.Json;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Kivo.Catalogs;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>What the services have to know to tell a fair player from a liar.</summary>
internal sealed class ServiceRules : ContentPiece
{
    public override void Build(ContentOutput content) => content.File(GameRules.File, BuildRules().Write());

    public static GameRules BuildRules() => new()
    {
        Tracks = [.. RaceRecords.Build().Tracks.Keys],
        CarModels = VehicleRecords.Build().Descriptions.Values.ToDictionary(
            static car => car.UniqueID, static car => car.ModelDescriptions[0].UniqueID),
        Identity = IdentityRecords.BuildRules(),
        FreeCarModels =
        [
            .. VehicleRecords.Build().Descriptions.Values.SelectMany(static car => car.ModelDescriptions)
                .Where(static model => model.PurchasableBundleUniqueID == $"{int.MaxValue}").Select(static model => model.UniqueID),
        ],
        Experience = LeagueRecords.BuildExperienceRules(),
        Research = ResearchRecords.BuildRules(),
        Rewards = RewardRecords.Build(),
        Duels = DuelRecords.Build(),
        GrandsPrix = GrandPrixRecords.BuildRules(),
        Areas = OfAreas().ToDictionary(GameRules.NameOf, static rules => JsonSerializer.SerializeToElement(rules)),
    };

    [Gathers(typeof(IAreaRules))]
    private static IEnumerable<object> OfAreas() => new GathersAttribute(typeof(IAreaRules)).Types
        .Select(static area => GathersAttribute.Call(area, nameof(IAreaRules.BuildRules))!);
}
