using DeduzazovudIrad;
using Map;
using Network;
using SDL;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Race;
using Zorvik.Race.UI;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.WorldMap;

/// <summary>A new player drives their first championship with a single device.</summary>
public sealed class MapByOneDeviceTests : ShippedGameTest
{
    /// <summary>True, because one test adds money to the player's wallet.</summary>
    protected override bool IsForDevelopers => true;

    private static global::Map.Map Map => global::Map.Map.Current!;
    private static MenuContext? Top => MenuContext.MenuContextManager.GetLastContext();

    private DerbyMode Race => (DerbyMode)Manager.CurrentGameMode!;
    private static MapInfo Championship =>
        Map.MapInfoList.Find(static place => place is { Type: MapInfo.MapInfoType.Championship, IsLocked: false, IsPvP: false })!;

    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    [InlineData("mouse")]
    public void ChampionshipCanBePlayedWithASingleInputDevice(string device)
    {
        Launch(termsAreAccepted: true);
        MapHand hand = new(device);
        OneDevice menus = hand.Menus;
        menus.PlugIn();
        OpenMapFromTheMainMenu(menus);
        if (device == "pad")
        {
            CheckHintsForThePad();
            LookUnderACloud();
        }
        if (!menus.IsPointer)
            ComeNearer(device);

        MapInfo championship = Championship;
        Vector3 seen = Map.CameraFreeRoam!.GetCurrentlyAimedPoint();
        Assert.True(Vector3.Distance(seen, championship.Transform.Position) < 30f, "the camera has come down elsewhere");
        hand.Choose(championship);
        AwaitTop<MenuContextChampionship>();
        int first = championship.Childrens![0].UniqueID;
        int next = championship.Childrens[1].UniqueID;
        Assert.Equal([false, true], championship.Childrens.Take(2).Select(static race => race.IsLocked));
        hand.Choose(championship.Childrens[0]);
        AwaitRaceMenu(first);
        if (menus.IsPointer)
            CheckThatKeysOnlyMoveThroughTheMenu();
        StartRace(menus);
        DriveAndWin(menus, device);
        ReturnToTheMap(menus);

        // The map opens at the same championship, and the next race is unlocked.
        championship = Map.MapInfoList.Find(place => place.UniqueID == championship.UniqueID)!;
        AwaitTop<MenuContextChampionship>();
        CheckProgress(championship, first);
        MapInfo second = championship.Childrens!.Find(place => place.UniqueID == next)!;
        Assert.False(second.IsLocked);
        Assert.True(second.Visible && second.DaridIcon!.IsOnScreen());
        Assert.Contains(Scenes.FindComponents<UIDaridIconLine>(includeInactive: false), static line => line.IsActiveAndEnabled);
        hand.Choose(second, byName: false);
        AwaitRaceMenu(next);
        if (device == "keys")
            StartAndRetire(menus);
        else
            menus.GoBack();
        GoBackToTheMainMenu(menus);
    }

    private void OpenMap()
    {
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
    }

    private void OpenMapFromTheMainMenu(OneDevice menus)
    {
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
        menus.Choose("Single race");
        StepFrames(60);
        if (!menus.IsPointer)
            menus.Press();
        menus.Choose("More races");
        StepFrames(60);
        menus.Choose("World map");
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
    }

    /// <summary>The hints appear when the camera has come down, because the controls don't work before that.</summary>
    private static void CheckHintsForThePad()
    {
        UIHelpBarItem[] hints = Scenes.FindComponent<UIHelpBar>()!.GetComponentsInChildren<UIHelpBarItem>();
        Assert.Equal(["Look around", "Zoom in", "Select"], hints.Select(static hint => hint._text.Text));
    }

    /// <summary>Checks that the map below a race's menu stays still.</summary>
    private static void CheckThatKeysOnlyMoveThroughTheMenu()
    {
        Assert.True(Map.CameraFreeRoam!.CanMove);
        OneDevice.Tap(Key.DownArrow);
        Assert.False(Map.CameraFreeRoam.CanMove);
    }

    private void StartRace(OneDevice menus)
    {
        menus.Choose("Start race");
        AwaitMode(DunvikGameModes.Derby);
        Await(() => Race.IsRaceStarted, "the start");
    }

    private void DriveAndWin(OneDevice menus, string device)
    {
        menus.Accelerate(true);
        StepFrames(120);
        menus.Accelerate(false);
        // With a gamepad, the button hints are still shown and must be closed.
        if (device == "pad")
            menus.Press();
        float speed = Race.MainRacer!.Actor!.Dynamics.LongitudinalVelocity;
        Assert.True(speed > 8f, $"{speed} m/s");
        Win(Race);
    }

    /// <summary>Closes the result. The services have rejected such a fast time, and a message says so.</summary>
    private void ReturnToTheMap(OneDevice menus)
    {
        Await(static () => MessageBoard.ConfirmDialogManager.Instance.TopMessage is not null, "the message");
        ExpectError("Network.QuorGhostUploadRest");
        StepFrames(30);
        menus.Choose("Okay");
        menus.Choose("Continue");
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
    }

    /// <summary>Checks the stars and the leaderboard after the first race, and what the next championship still requires.</summary>
    private static void CheckProgress(MapInfo championship, int race)
    {
        Assert.Equal(3, QuorPlayerProgressionHelper.GetRaceStars(championship.UniqueID, race));
        Assert.Equal(3f, Map.HeaderMenu!.PlayerStars!.Value);
        // The championship's board is requested again when the player opens it.
        Assert.Equal(IBoard.State.Expired, LeaderBoardManager.Instance.GetEventBoard(championship.UniqueID)!.LoadingState);

        // The player has enough stars for the next championship, but must first earn a star in each race of this one.
        MapInfo locked = Map.MapInfoList.Find(static place =>
            place is { Type: MapInfo.MapInfoType.Championship, IsLocked: true, IsNotEnoughStar: false, IsPvP: false }
        )!;
        List<MapInfo> before = [];
        MapUtils.GetChampSoloToDoForUnlockList(locked, before);
        Assert.Equal([championship], before);
    }

    private void StartAndRetire(OneDevice menus)
    {
        StartRace(menus);
        menus.Pause();
        menus.Choose("Retire");
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
    }

    private void GoBackToTheMainMenu(OneDevice menus)
    {
        AwaitTop<MenuContextChampionship>();
        menus.GoBack();
        AwaitTop<MapUIMenuContext>();
        menus.GoBack();
        if (!menus.IsPointer)
        {
            menus.Choose("Achievements");
            Await(static () => Top is MenuContextAchievement, "the achievements");
            StepFrames(60);
            menus.GoBack();
            StepFrames(60);
            // No race is lost by leaving, so the game doesn't ask for confirmation.
            menus.Choose("Main menu");
        }
        AwaitMode(DunvikGameModes.MainMenu);
    }

    /// <summary>After a race's menu is closed, the race's icon is still selected, even if the race is locked.</summary>
    [Fact]
    public void RaceIconStaysSelectedAfterItsMenuCloses()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        MapHand hand = new("keys");
        hand.Menus.PlugIn();
        OpenMap();
        MapInfo championship = Championship;
        hand.Choose(championship);
        AwaitTop<MenuContextChampionship>();
        MapInfo locked = championship.Childrens![2];
        Assert.True(locked.IsLocked);
        hand.Choose(locked);
        Await(static () => Top is MenuContextRace, "the race");
        StepFrames(120);
        hand.Menus.GoBack();
        AwaitTop<MenuContextChampionship>();
        // A short press doesn't move the cursor away.
        OneDevice.Tap(Key.DownArrow);
        StepFrames(60);
        Assert.Same(locked.DaridIcon!.Selectable, OneDevice.Selected);
    }

    [Fact]
    public void RepeatedPressKeepsTheContestOpen()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        UnlockWholeMap();
        OneDevice keys = new("keys");
        OpenMap();
        MapInfo contest = Map.MapInfoList.Find(static place =>
            place is { IsPvP: true, IsLocked: false } && !place.IsFinished() && !place.IsNotStarted()
        )!;
        Map.MoveCameraToMapInfoAutoOffset(null, contest, Map.MapParameters.TravelCamRaceEndDistance);
        StepFrames(240);
        Map.DaridIconMenu!.ForceSelection(contest);
        StepFrames(60);
        keys.Press();
        AwaitTop<MenuContextChampionship>();
        StepFrames(240);
        keys.Press();
        AwaitTop<MenuContextChampionship>();
        StepFrames(240);
        Assert.Same(contest.Childrens![0].DaridIcon!.Selectable, OneDevice.Selected);
        keys.Press();
        Await(static () => Top is MenuContextRace, "the race");
    }

    /// <summary>The championship only admits the dealer's cars, and the player can afford one.</summary>
    [Theory]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void BoughtCarCanEnterItsChampionship(string device)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        MapHand hand = new(device);
        OneDevice menus = hand.Menus;
        menus.PlugIn();
        UnlockZonesAndAddMoney();
        OpenMap();
        if (menus.IsPointer)
            VisitTheCashShopWithTheMouse(menus);
        else
            VisitTheCashShopFromTheMenu(menus);
        AwaitTop<MapUIMenuContext>();

        GoTo(hand, Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.CarDealer)!);
        BuyCar(menus, "Quillvane Q7");
        MapInfo cup = Map.MapInfoList.Find(static place => place.UsedEvent is ChampionshipSolo { VehicleDescriptions.Count: > 0 })!;
        GoTo(hand, cup);
        AwaitTop<MenuContextChampionship>();
        hand.Choose(cup.Childrens![0]);
        AwaitRaceMenu(cup.Childrens[0].UniqueID);
        menus.Choose("Start race");
        AwaitMode(DunvikGameModes.Derby);
        Assert.Equal("Quillvane Q7", Race.MainRacer!.Actor!.ModelDescription!.GetLocalizedName());
        CheckThatFreeDrivingStartsAtItsOwnPosition();
    }

    private void UnlockZonesAndAddMoney()
    {
        QuorPlayerProfile career = Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        QuorPlayerProgressionHelper.GiveAllStars();
        QuorPlayerProgressionHelper.UnlockZonesByStars(career);
        foreach (Zone zone in MapElementCatalog.Current!.ConstructZonesArray())
            career.SetZoneDiscovered(zone.UniqueID, true);
        bool isRich = false;
        RequestHelper.Instance.PerformAddMoney(Manager.PlayerProfile!, Consumable.KivoTicket, 1000f, (success, _) => isRich = success);
        Await(() => isRich, "the money");
    }

    /// <summary>Opens the shop with the buttons beside the amounts of points and tickets.</summary>
    private static void VisitTheCashShopWithTheMouse(OneDevice menus)
    {
        menus.Point(Map.HeaderMenu!._buttonPlusDollars!);
        UICashShopMenu shop = AwaitCashShop("the cash shop for points");
        CashShopPanel open = Assert.Single(shop.CashShopPanels, static panel => panel.PanelContent.ActiveSelf);
        Assert.Equal(CashShopCategory.ResourcePoint, open.TabCategory);
        shop.OnBackPressed();
        AwaitTop<MapUIMenuContext>();
        menus.Point(Map.HeaderMenu!._buttonPlusGold!);
        AwaitCashShop("the cash shop for tickets").OnBackPressed();
    }

    private static void VisitTheCashShopFromTheMenu(OneDevice menus)
    {
        menus.GoBack();
        menus.Choose("Shop");
        AwaitCashShop("the cash shop for tickets");
        StepFrames(60);
        menus.GoBack();
        AwaitTop<HeaderUISubMenuContext>();
        menus.GoBack();
    }

    private static UICashShopMenu AwaitCashShop(string what)
    {
        Await(static () => CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.IsEnabled() == true, what);
        return CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu!;
    }

    private static void GoTo(MapHand hand, MapInfo place)
    {
        // Move the camera directly, because the mouse would drag the map.
        if (hand.Menus.IsPointer)
            Map.CameraFreeRoam!.AimAt(place.Transform.Position, 60f, travelDuration: 0f);
        AwaitMap();
        hand.Choose(place);
    }

    /// <summary>Buys a car at the dealer, and returns to the map.</summary>
    private void BuyCar(OneDevice menus, string car)
    {
        AwaitMode(DunvikGameModes.VehicleDealer);
        StepFrames(30);
        menus.Choose("Skip");
        StepFrames(200);
        menus.Choose(car);
        StepFrames(150);
        menus.Choose("Buy");
        StepFrames(60);
        menus.Choose(static control => OneDevice.Describe(control).StartsWith("Pay", StringComparison.Ordinal), "Pay");
        Await(static () => Top is MenuContextDealerCongrats, "the car");
        StepFrames(60);
        menus.Choose("Skip");
        StepFrames(60);
        menus.Choose("Next");
        StepFrames(90);
        if (menus.IsPointer)
            menus.Choose("World map");
        else
            menus.GoBack();
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
    }

    /// <summary>A level for free driving places the player's first car at the level's own starting position.</summary>
    private void CheckThatFreeDrivingStartsAtItsOwnPosition()
    {
        SceneObject hall = new("Hall");
        SceneObject spot = new("Spot");
        spot.Transform.SetPositionAndRotation(Race.MainRacer!.Actor!.Transform.Position, Quaternion.Identity);
        var maps = hall.AddComponent<Maps>();
        maps.VehicleSpawner = spot;
        maps.VehicleTemplate = Race.VehicleTemplate!;
        maps.OnLevelLoaded();
        Await(
            () =>
                hall.GetComponentInChildren<global::Vehicle.Actor>(includeInactive: true) is { } first
                && Vector3.Distance(spot.Transform.Position, first.Transform.Position) < 3f,
            "the player's first car"
        );
    }

    /// <summary>Zooms in with one trigger or key, and out with the other.</summary>
    private static void ComeNearer(string device)
    {
        CameraFreeRoam eye = Map.CameraFreeRoam!;
        float far = eye.CurrentDistance;
        Vector3 seen = eye.GetCurrentlyAimedPoint();
        Hold(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, Key.PageUp);
        float near = eye.CurrentDistance;
        Assert.True(near < far - 10f && Vector3.Distance(seen, eye.GetCurrentlyAimedPoint()) < 5f, $"from {far} m to {near} m");
        Hold(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, Key.PageDown);
        Assert.True(eye.CurrentDistance > near + 10f, $"from {near} m to {eye.CurrentDistance} m");
        eye.AimAt(seen, far, travelDuration: 0f);

        void Hold(SDL_GamepadAxis trigger, Key key)
        {
            if (device == "pad")
                InputDriver.Push(1, trigger, 1f);
            else
                InputDriver.Press(key);
            StepFrames(45);
            if (device == "pad")
                InputDriver.Push(1, trigger, 0f);
            else
                InputDriver.Release(key);
            StepFrames(5);
        }
    }

    /// <summary>Checks that a cloud rises while the cursor is below it.</summary>
    private static void LookUnderACloud()
    {
        CameraFreeRoam eye = Map.CameraFreeRoam!;
        Vector3 seen = eye.GetCurrentlyAimedPoint();
        Transform cloud = Map.MapClouds!.GetCloudSceneObject(
            Map.MapInfoList.Find(static place => place is { Type: MapInfo.MapInfoType.LockedZone, Childrens.Count: > 0 })!.UniqueID
        )!.Transform;
        float height = cloud.LocalPosition.Y;
        eye.AimAt(cloud.GetComponentInChildren<Renderer>(includeInactive: true)!.Bounds.Center, travelDuration: 0f);
        StepFrames(90);
        Assert.True(cloud.LocalPosition.Y > height, "the cloud hides what lies below it");
        eye.AimAt(seen, travelDuration: 0f);
        StepFrames(150);
        Assert.Equal(height, cloud.LocalPosition.Y, 1e-3f);
    }

    /// <summary>Holds the rivals until the player has passed them, and skips the rest of the race.</summary>
    private static void Win(DerbyMode race)
    {
        foreach (Racer rival in race.Racers)
            if (rival != race.MainRacer)
                rival.Actor!.IsMotionLocked = true;
        race.MainRacer!.Actor!.IsAutomatic = true;
        Await(() => race.Ranking?.PlayerRank == 1, "the first place");
        IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        race.Sequencer!.PushSequence(finish);
        Await(static () => Scenes.FindComponent<DerbyModeUI>() is { _screen.ActiveInHierarchy: true }, "the result");
        StepFrames(60);
    }

    private static void AwaitMap()
    {
        StepFrames(30);
        Await(static () => Map.CameraTravelManager is { } travel && !travel.IsTravelling() && Map.CanClickOnMapInfo(), "the camera");
        StepFrames(30);
    }

    private static void AwaitTop<T>()
        where T : MenuContext
    {
        Await(static () => Top is T, $"{typeof(T).Name} instead of {Top?.GetType().Name}");
        AwaitMap();
        Assert.IsType<T>(Top);
    }

    private static void AwaitRaceMenu(int race)
    {
        Await(
            static () => Map.ChooseRaceMenu is { } menu && menu.IsEnabled() && menu.ButtonGo.SceneObject.ActiveInHierarchy,
            "the race's menu"
        );
        StepFrames(60);
        Assert.Equal(race, Assert.IsType<MenuContextRace>(Top).CurrentRace!.UniqueID);
    }
}
