using System.Text.Json.Nodes;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.Servers;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Tests seasons that restrict the players' cars.</summary>
public sealed class OddSeasonTests : ShippedGameTest
{
    [Fact]
    public void TrioSeasonAdmitsOnlyItsOwnCars()
    {
        GPEventUISeasonOverviewItem card = OpenCard(SeriesIds.TrioSeason, daysAfterStart: 1);
        int[] cars = [.. card.GpEventSeasonDescription!.Restriction!.CarsUIDs];
        ChangePlayer(player =>
        {
            var owned = new JsonObject { [$"{cars[1]}"] = 1 };
            player["inventory"]!["Vehicle"] = new JsonArray(owned);
        });
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(() => KivoPlayerProfile.Current!.KivoInventoryProfile.IsItemOwned($"{cars[1]}", Purchase.PurchaseType.Vehicle), "the car");

        card.OnActionButtonClick();
        GPEventSeasonCarSelectionPopUp choice = GPEventSeasonCarSelectionPopUp.Instance;
        GPEventSeasonCarSelectionTile[] tiles = [.. choice.GetComponentsInChildren<GPEventSeasonCarSelectionTile>()];
        Assert.Equal((true, false), (choice._popup.IsOpen, choice._joinButton.Interactable));
        Assert.Equal(cars.Order(), tiles.Select(static tile => tile.CarItemUId).Order());
        Array.Find(tiles, tile => tile.CarItemUId == cars[1])!.OnTileClick();
        choice.Join();
        GPEventMainMenuPanel page = Scenes.FindComponent<UIMainMenu>()!.GPEventPanel!;
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        // The season's races use the car that the player has just chosen.
        Assert.True(GPEventManager.Instance.OverridePlayerCarSuccess());
        Assert.Equal(Rules.CarModels[cars[1]], KivoPlayerProfile.Current!.Car.ModelDescriptionUID);
        IKivoRaceMode.ReturnLentCar();
    }

    [Fact]
    public void BalancedSeasonShowsAndAppliesItsPerformanceLimit()
    {
        GPEventUISeasonOverviewItem card = OpenCard(SeriesIds.BalanceSeason, daysAfterStart: -3);
        Assert.True(card._recommendedPIContainer!.ActiveInHierarchy);
        Assert.Contains("390", card._recommendedPIText!.Label!.Text);
        GPEventManager.Instance.SetCurSeason(card.GpEventSeasonDescription!);
        Assert.Equal(390, GrandPrixRaceMode.CappedPi);
    }

    private GPEventUISeasonOverviewItem OpenCard(int season, int daysAfterStart)
    {
        GrandPrixSeason seasonRules = Rules.GrandsPrix!.FindSeason(season)!;
        SetDate(seasonRules.Begin.AddDays(daysAfterStart));
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Event);
        GPEventUISeasonOverviewItem? card = null;
        Await(
            () =>
            {
                card = Scenes.FindComponents<GPEventUISeasonOverviewItem>().FirstOrDefault(IsMeant);
                return card is { _actionButton.SceneObject.ActiveSelf: true };
            },
            "the season's card"
        );
        return card!;

        bool IsMeant(GPEventUISeasonOverviewItem each) =>
            each.GpEventSeasonDescription?.UniqueID == season && each.SceneObject.ActiveInHierarchy;
    }
}
