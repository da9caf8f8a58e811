using Map;
using SeasonalContent;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.WorldMap;

/// <summary>From the map into a race and back, as a player does it.</summary>
public sealed class CareerWayTests : ShippedGameTest
{
    private static global::Map.Map Map => global::Map.Map.Current!;
    private static MenuContext? Top => MenuContext.MenuContextManager.GetLastContext();
    private static MapInfo Championship => Map.MapInfoList.Find(static place => place is { Type: MapInfo.MapInfoType.Championship, IsLocked: false, IsPvP: false })!;

    [Fact]
    public void KeysOrTheMouseAloneLeadIntoARace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();

        InputDriver.Tap(Key.Return);
        AwaitTop<MenuContextChampionship>();
        Assert.Equal(Championship.UsedEvent!.Name, Map.ChampionshipMenu!._textChampionshipName.Text);
        InputDriver.Tap(Key.Return);
        AwaitRaceMenu();
        InputDriver.Tap(Key.Escape);
        AwaitTop<MenuContextChampionship>();
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();

        Click(Championship.DaridIcon!);
        AwaitTop<MenuContextChampionship>();
        Click(Map.HeaderMenu!.ButtonGoBack!);
        AwaitTop<MapUIMenuContext>();
        Click(Championship.DaridIcon!);
        AwaitTop<MenuContextChampionship>();
        Click(Championship.Childrens![0].DaridIcon!);
        AwaitRaceMenu();
        Click(Map.ChooseRaceMenu!.ButtonGo);
        AwaitMode(DunvikGameModes.Derby);

        ((IRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
        // He goes on where he was.
        AwaitTop<MenuContextChampionship>();
        InputDriver.Tap(Key.Return);
        AwaitRaceMenu();
        InputDriver.Tap(Key.Return);
        AwaitMode(DunvikGameModes.Derby);
    }

    /// <summary>He tries the car first, and when the event has begun he races in it.</summary>
    [Fact]
    public void ACarEventLendsItsCar()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GoTo(day: 2);
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
        Confirm();
        AwaitMode(DunvikGameModes.TimeAttack);
        ((IRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();

        // A tier is behind him: it pays once, also if he doesn't wait for it.
        GoTo(day: 10);
        CarEventUI screen = Map.CarEvents!.CarEventUI!;
        screen.CarEventProfile.CurrentRaceIndex = 2;
        Confirm(presses: 0);
        AwaitTop<CarEventMenuContext>();
        Await(() => screen._animButton.SceneObject.ActiveSelf, "the prize");
        StepFrames(60);
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();
        TierRewardsUI[] prizes = [.. screen.GetComponentsInChildren<TierUI>(includeInactive: true).Where(static tier => tier.RewardsTile is not null).Select(static tier => tier.RewardsTile)];
        Await(() => prizes[0].AreRewardsAlreadyConsumed(), "the money");
        Assert.Equal([true, false, false], prizes.Select(static prize => prize.AreRewardsAlreadyConsumed()));

        Confirm(presses: 2);
        AwaitMode(DunvikGameModes.Derby);
        var race = (IRaceMode)Manager.CurrentGameMode!;
        var data = (RaceData.CarEventRaceData)race.RaceModeData!;
        Assert.Equal((3, true), (race.GetRace()!.LapCount, data.IsNextRace));
        Assert.Equal(CarEventHelpers.GetVehicleModelId(data.EventDescription!, SeasonalContentPhase.Ongoing), race.MainRacer!.Actor!.Profile!.ModelDescUniqueID);

        static void GoTo(int day) => SeasonalManager.Instance.TimeOffset = new DateTime(2026, 12, day, 0, 0, 0, DateTimeKind.Utc) - ZorvikTime.UtcNow;

        static void Confirm(int presses = 1)
        {
            Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.CarEvent)!.DaridIcon!.ButtonPressed();
            for (; presses > 0; presses--)
            {
                StepFrames(60);
                InputDriver.Tap(Key.Return);
            }
        }
    }

    private static void AwaitMap()
    {
        StepFrames(30);
        Await(static () => Map.CameraTravelManager is { } travel && !travel.IsTravelling() && Map.CanClickOnMapInfo(), "the camera");
        StepFrames(30);
    }

    private static void AwaitTop<T>() where T : MenuContext
    {
        Await(static () => Top is T, $"{typeof(T).Name} instead of {Top?.GetType().Name}");
        AwaitMap();
        Assert.IsType<T>(Top);
    }

    private static void AwaitRaceMenu()
    {
        Await(static () => Map.ChooseRaceMenu is { } menu && menu.IsEnabled() && menu.ButtonGo.SceneObject.ActiveInHierarchy, "the race's menu");
        StepFrames(60);
        Assert.IsType<MenuContextRace>(Top);
    }

    private static void Click(Component shown)
    {
        var place = (UiRect)shown.Transform;
        var middle = (Vector2)place.TransformPoint(new Vector3(place.Rect.Center.X, place.Rect.Center.Y, 0f));
        InputDriver.MoveMouse(middle);
        StepFrames(2);
        InputDriver.Click(middle);
        StepFrames(2);
    }
}
