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

        // The hints appear when the camera has come down, because the controls don't work before that.
        if (device == "pad")
            Assert.Equal(
                ["Look around", "Zoom in", "Select"],
                Scenes.FindComponent<UIHelpBar>()!.GetComponentsInChildren<UIHelpBarItem>().Select(static hint => hint._text.Text)
            );
        if (device == "pad")
            LookUnderACloud();
        if (!menus.IsPointer)
            ComeNearer(device);
        MapInfo championship = Map.MapInfoList.Find(static place =>
            place is { Type: MapInfo.MapInfoType.Championship, IsLocked: false, IsPvP: false }
        )!;
        Assert.True(
            Vector3.Distance(Map.CameraFreeRoam!.GetCurrentlyAimedPoint(), championship.Transform.Position) < 30f,
            "the camera has come down elsewhere"
        );
        hand.Choose(championship);
        AwaitTop<MenuContextChampionship>();
        int first = championship.Childrens![0].UniqueID;
        int next = championship.Childrens[1].UniqueID;
        Assert.Equal([false, true], championship.Childrens.Take(2).Select(static race => race.IsLocked));
        hand.Choose(championship.Childrens[0]);
        AwaitRaceMenu(first);
        if (menus.IsPointer)
        {
            // Keys move through the menu, and the map below it stays still.
            Assert.True(Map.CameraFreeRoam.CanMove);
            OneDevice.Tap(Key.DownArrow);
            Assert.False(Map.CameraFreeRoam.CanMove);
        }
        menus.Choose("Start race");
        AwaitMode(DunvikGameModes.Derby);

        var race = (DerbyMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        menus.Accelerate(true);
        StepFrames(120);
        menus.Accelerate(false);
        // With a gamepad, the button hints are still shown and must be closed.
        if (device == "pad")
            menus.Press();
        Assert.True(race.MainRacer!.Actor!.Dynamics.LongitudinalVelocity > 8f, $"{race.MainRacer.Actor.Dynamics.LongitudinalVelocity} m/s");
        Win(race);
        // The services reject such a fast time, and a message says so.
        Await(static () => MessageBoard.ConfirmDialogManager.Instance.TopMessage is not null, "the message");
        ExpectError("Network.QuorGhostUploadRest");
        StepFrames(30);
        menus.Choose("Okay");
        menus.Choose("Continue");
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();

        // The map opens at the same championship, and the next race is unlocked.
        championship = Map.MapInfoList.Find(place => place.UniqueID == championship.UniqueID)!;
        AwaitTop<MenuContextChampionship>();
        Assert.Equal((3, 3f), (QuorPlayerProgressionHelper.GetRaceStars(championship.UniqueID, first), Map.HeaderMenu!.PlayerStars!.Value));
        // The championship's board is requested again when the player opens it.
        Assert.Equal(IBoard.State.Expired, LeaderBoardManager.Instance.GetEventBoard(championship.UniqueID)!.LoadingState);
        MapInfo second = championship.Childrens!.Find(place => place.UniqueID == next)!;
        Assert.False(second.IsLocked);
        // The player has enough stars for the next championship, but must first earn a star in each race of this one.
        List<MapInfo> before = [];
        MapUtils.GetChampSoloToDoForUnlockList(
            Map.MapInfoList.Find(static place =>
                place is { Type: MapInfo.MapInfoType.Championship, IsLocked: true, IsNotEnoughStar: false, IsPvP: false }
            )!,
            before
        );
        Assert.Equal([championship], before);
        Assert.True(second.Visible && second.DaridIcon!.IsOnScreen());
        Assert.Contains(Scenes.FindComponents<UIDaridIconLine>(includeInactive: false), static line => line.IsActiveAndEnabled);
        hand.Choose(second, byName: false);
        AwaitRaceMenu(next);
        if (device != "keys")
            menus.GoBack();
        else
        {
            menus.Choose("Start race");
            AwaitMode(DunvikGameModes.Derby);
            Await(() => ((DerbyMode)Manager.CurrentGameMode!).IsRaceStarted, "the next start");
            menus.Pause();
            menus.Choose("Retire");
            AwaitMode(DunvikGameModes.Map);
            AwaitMap();
        }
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
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
        MapInfo championship = Map.MapInfoList.Find(static place =>
            place is { Type: MapInfo.MapInfoType.Championship, IsLocked: false, IsPvP: false }
        )!;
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
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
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
        QuorPlayerProfile career = Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        QuorPlayerProgressionHelper.GiveAllStars();
        QuorPlayerProgressionHelper.UnlockZonesByStars(career);
        foreach (Zone zone in MapElementCatalog.Current!.ConstructZonesArray())
            career.SetZoneDiscovered(zone.UniqueID, true);
        bool isRich = false;
        RequestHelper.Instance.PerformAddMoney(Manager.PlayerProfile!, Consumable.KivoTicket, 1000f, (success, _) => isRich = success);
        Await(() => isRich, "the money");
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
        if (menus.IsPointer)
        {
            menus.Point(Map.HeaderMenu!._buttonPlusDollars!);
            Await(
                static () => CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.IsEnabled() == true,
                "the cash shop for points"
            );
            CashShopPanel open = Assert.Single(
                CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu!.CashShopPanels,
                static panel => panel.PanelContent.ActiveSelf
            );
            Assert.Equal(CashShopCategory.ResourcePoint, open.TabCategory);
            CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu!.OnBackPressed();
            AwaitTop<MapUIMenuContext>();
            menus.Point(Map.HeaderMenu!._buttonPlusGold!);
        }
        else
        {
            menus.GoBack();
            menus.Choose("Shop");
        }
        Await(
            static () => CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.IsEnabled() == true,
            "the cash shop for tickets"
        );
        if (menus.IsPointer)
            CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu!.OnBackPressed();
        else
        {
            StepFrames(60);
            menus.GoBack();
            AwaitTop<HeaderUISubMenuContext>();
            menus.GoBack();
        }
        AwaitTop<MapUIMenuContext>();

        GoTo(Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.CarDealer)!);
        AwaitMode(DunvikGameModes.VehicleDealer);
        StepFrames(30);
        menus.Choose("Skip");
        StepFrames(200);
        menus.Choose("Quillvane Q7");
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

        MapInfo cup = Map.MapInfoList.Find(static place => place.UsedEvent is ChampionshipSolo { VehicleDescriptions.Count: > 0 })!;
        GoTo(cup);
        AwaitTop<MenuContextChampionship>();
        hand.Choose(cup.Childrens![0]);
        AwaitRaceMenu(cup.Childrens[0].UniqueID);
        menus.Choose("Start race");
        AwaitMode(DunvikGameModes.Derby);
        Assert.Equal("Quillvane Q7", ((IRaceMode)Manager.CurrentGameMode!).MainRacer!.Actor!.ModelDescription!.GetLocalizedName());

        // A level for free driving places the player's first car at the level's own starting position.
        SceneObject hall = new("Hall");
        SceneObject spot = new("Spot");
        spot.Transform.SetPositionAndRotation(
            ((IRaceMode)Manager.CurrentGameMode!).MainRacer!.Actor!.Transform.Position,
            Quaternion.Identity
        );
        var maps = hall.AddComponent<Maps>();
        maps.VehicleSpawner = spot;
        maps.VehicleTemplate = ((IRaceMode)Manager.CurrentGameMode!).VehicleTemplate!;
        maps.OnLevelLoaded();
        Await(
            () =>
                hall.GetComponentInChildren<global::Vehicle.Actor>(includeInactive: true) is { } first
                && Vector3.Distance(spot.Transform.Position, first.Transform.Position) < 3f,
            "the player's first car"
        );

        void GoTo(MapInfo place)
        {
            // Move the camera directly, because the mouse would drag the map.
            if (menus.IsPointer)
                Map.CameraFreeRoam!.AimAt(place.Transform.Position, 60f, travelDuration: 0f);
            AwaitMap();
            hand.Choose(place);
        }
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
