/*
 * Launches the game to its main menu, puts one car into an empty profile through inventory JSON,
 * and follows its rating from the first request to the result. Asking for an unrated car returns
 * 0, and the value arrives later through OnLoadedEvent, so the test counts those events and awaits
 * each before it reads. A second car of the same model is then rated and removed as an extra.
 */
using Analytics;
using QuorProfile;
using Vehicle;
using Zorvik.Assets.Series;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Analytics;

/// <summary>Ratings of the player's cars, which show how hard a race will be.</summary>
public sealed class CarRatingTests : ShippedGameTest
{
    private static AnalyticsVehicleStatistics Ratings => AnalyticsManager.Instance.GetService<GameService>()!.VehicleStatistics;

    [Fact]
    public void PerformanceIndexOfACarIsComputedOnFirstRequest()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        Assert.Equal(0, player.Vehicles.Count);
        player.KivoInventoryProfile.SetFromJSON(
            JSONNode.Parse($$"""{ "inventory": { "Vehicle": [{ "{{SeriesIds.SoldCars + SeriesTeams.All[^1].Id}}": 1 }] } }""")
        );
        int runs = 0;
        // Subscribed before the first request, so the completion that the request leads to can't
        // be missed.
        Ratings.OnLoadedEvent += () => runs++;
        QuorVehicleProfile car = Assert.Single(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true));
        Assert.Equal(0, Ratings.GetVehicleIP(car.UniqueID, RoadType.Normal));
        Await(() => runs == 1, "the rating");
        int strength = VehicleHelpers.GetVehicleIP(car.UniqueID, RoadType.Circuit);
        Assert.True(strength > 0 && Ratings.GetVehicleIP(car.UniqueID, RoadType.OffRoad) > 0, $"{Ratings}");

        QuorVehicleProfile another = car.FindModelDescription()!.CreateDefaultProfile(randomPaint: false);
        // The profile holds one car, so the next number gives this one a rating entry of its own.
        another.UniqueID = car.UniqueID + 1;
        Ratings.ComputeVehicleIP(another, VehicleChange.AddAsExtra);
        Await(() => runs == 2, "the other car's rating");
        Assert.Equal(strength, Ratings.GetVehicleIP(another.UniqueID, RoadType.Circuit));
        Assert.Equal(strength, Ratings.GetVehiclesHighestIP(RoadType.Circuit));
        // Removal needs no wait: the very next read already gives 0.
        Ratings.ComputeVehicleIP(another, VehicleChange.RemovedFromExtra);
        Assert.Equal(0, Ratings.GetVehicleIP(another.UniqueID, RoadType.Circuit));
    }
}
