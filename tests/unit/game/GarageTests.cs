using Vehicle;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The cars behind the main menu, and the page for choosing one.</summary>
public sealed class GarageTests : ShippedGameTest
{
    private static MainMenuPlayerGarage Garage => Scenes.FindComponent<MainMenuPlayerGarage>()!;
    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;

    [Fact]
    public void ChosenCarIsUsedInRacesAndAfterARestart()
    {
        OpenMenu();
        int first = Player.Car.ModelDescriptionUID;
        AwaitCar(first);
        foreach (int number in new[] { Player.Number, 64 })
        {
            Player.Number = number;
            Await(() => FindNumbers(Garage.CurrentActor!) is [var shown, _, _] && shown == $"{number}", $"the number {number} on the car");
        }
        Menu.OpenPage(MainMenuPage.Custo);
        CustoPanelPreviewer page = Scenes.FindComponent<CustoPanelPreviewer>()!;
        Assert.Equal(first, page.DisplayedModelDescUID);
        page.OnRightScrollingClick();
        int other = page.DisplayedModelDescUID;
        Assert.NotEqual(first, other);
        Assert.True(WaitingIndicator.Instance._waitingDisplay.ActiveInHierarchy);
        AwaitCar(other);
        Await(static () => !WaitingIndicator.Instance._waitingDisplay.ActiveInHierarchy, "the end of the sign");
        // This is an academy car that can't be painted.
        Assert.Equal("Academy 2", page._carCategoryText.Label!.Text);
        Assert.Equal("SPECIAL", page._carNameText.Label!.Text);
        Assert.Equal("", page._carCodeText.Text);

        // Looking at other cars doesn't change the player's car.
        Menu.OpenPage(MainMenuPage.Duel);
        AwaitCar(first);
        Menu.OpenPage(MainMenuPage.Custo);
        GridLayoutGroupDynamic cards = page._carList!;
        cards.GetActiveChildById(1)!.GetComponent<GarageCarItem>()!.Clicked.Invoke();
        Assert.Equal(other, page.DisplayedModelDescUID);
        StepFrames(2);
        Assert.Equal("Test drive", OneDevice.Describe(page._selectButton.GetComponent<Selectable>()!.FindSelectableOnDown()));
        EventSystem.Current!.Select(cards.GetActiveChildById(1)!.SceneObject);
        StepFrames(20);
        OneDevice keys = new("keys");
        for (int i = 0; i < 2; i++)
            keys.Press();
        Await(() => Player.Car.ModelDescriptionUID == other, "the services' answer");
        Assert.Equal((false, true), (page._selectButton.ActiveSelf, page._selectedLabel.ActiveSelf));

        OpenMenu();
        AwaitCar(other);
        // The list is scrolled to the player's car.
        Menu.OpenPage(MainMenuPage.Custo);
        StepFrames(60);
        cards = Scenes.FindComponent<CustoPanelPreviewer>()!._carList!;
        UiRect window = cards._scrollRect!.Viewport;
        UiRect card = (UiRect)cards.GetActiveChildById(1)!.Transform;
        Assert.True(window.Rect.Contains(window.InverseTransformPoint(card.TransformPoint(card.Rect.Center))));
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        Assert.Equal(other, ((SingleRaceMode)Manager.CurrentGameMode!).MainRacer!.Actor!.ModelDescription!.UniqueID);
    }

    [Fact]
    public void CloseUpViewOfTheCarIsControlledWithKeys()
    {
        OpenMenu();
        AwaitCar(Player.Car.ModelDescriptionUID);
        // The shop was open in between. Going back from the close-up must still lead to the page of cars.
        foreach (MainMenuPage seen in new[] { MainMenuPage.Custo, MainMenuPage.Shop, MainMenuPage.Custo })
            Menu.OpenPage(seen);
        GarageCloseUpPanel panel = Scenes.FindComponent<GarageCloseUpPanel>(includeInactive: true)!;
        StepFrames(5);
        CustoPanelPreviewer page = Scenes.FindComponent<CustoPanelPreviewer>()!;
        page.OnRightScrollingClick();
        int shown = page.DisplayedModelDescUID;
        EventSystem.Current!.Select(page._closeUpButton!.SceneObject);
        StepFrames(20);
        OneDevice keys = new("keys");
        keys.Press();
        AwaitCar(shown);
        StepFrames(90);
        Transform eye = CameraManager.MainFrameCurrentCameraTransform!;
        Assert.False(Menu.CarCamera!.SceneObject.ActiveInHierarchy);
        Assert.True(eye.SceneObject.ActiveInHierarchy);
        float away = Vector3.Distance(eye.Position, panel._cameraAnchor.Position);
        keys.Press();
        StepFrames(60);
        Assert.True(MathF.Abs(away - Vector3.Distance(eye.Position, panel._cameraAnchor.Position)) > 0.3f, "it comes no nearer");
        Vector3 before = eye.Position;
        InputDriver.Press(Key.RightArrow);
        StepFrames(60);
        InputDriver.Release(Key.RightArrow);
        Assert.True(Vector3.Distance(before, eye.Position) > 1f, $"{before} {eye.Position}");

        // The engine can be viewed, too.
        Actor openable = Scenes.FindComponents<Actor>().Single(static car => car.PartOpeners.Count > 0);
        PartOpener cover = Assert.Single(openable.PartOpeners);
        InputDriver.Tap(Key.Tab);
        StepFrames(90);
        Assert.Equal((1f, PartOpener.State.Opened), (cover.Ratio, cover.CurrentOpenState));

        InputDriver.Tap(Key.Escape);
        StepFrames(5);
        Assert.True(Menu.CarCamera!.SceneObject.ActiveInHierarchy);
        Assert.False(eye.SceneObject.ActiveInHierarchy);
        Assert.False(panel.SceneObject.ActiveSelf);
        Assert.Same(page, Menu.CurrentPanel);
        Assert.Same(page._closeUpButton.SceneObject, EventSystem.Current.Selected);
        Assert.Equal(shown, page.DisplayedModelDescUID);
        StepFrames(60);
        Assert.Equal(PartOpener.State.Closed, cover.CurrentOpenState);
    }

    /// <summary>Only the car that was selected last is shown, even if another car finishes loading later.</summary>
    [Fact]
    public void GarageShowsOnlyTheLastSelectedCar()
    {
        OpenMenu();
        int own = Player.Car.ModelDescriptionUID;
        AwaitCar(own);
        int[] cars = [29029, 29032, 29035];
        for (int i = 0; i < 50; i++)
        {
            Garage.DisplayCar(cars[i % cars.Length]);
            if (i % 4 == 0)
                StepFrames(i % 7);
        }
        // The player returns to a car that is still loading.
        Garage.DisplayCar(cars[0]);
        AwaitCar(cars[0]);
        Actor? rival = VehicleGarage.Instance.LoadRivalVehicle(cars[0], hide: false, onCarLoaded: null);
        Await(() => rival!.IsCreationComplete, "a rival in the same car");
        Garage.DisplayCar(own);
        AwaitCar(own);
        StepFrames(120);
        Assert.Equal([own, cars[0]], Scenes.FindComponents<Actor>().Select(static car => car.ModelDescription!.UniqueID).Order());
    }

    private KivoPlayerProfile Player => (KivoPlayerProfile)Manager.PlayerProfile!;

    private static void AwaitCar(int model)
    {
        Await(IsShown, $"car {model}");

        bool IsShown() =>
            Garage is { CurrentActor: { IsCreationComplete: true } car } garage
            && garage.LoadedModelDescUID == model
            && car.HierarchyObject is { ActiveInHierarchy: true };
    }

    private void OpenMenu()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
    }
}
