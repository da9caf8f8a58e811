/*
 * Runs the game from its launch to the open map and checks where the camera aims, which menu is on
 * top and what is revealed. Each test waits for the main menu and prepares the player's progress,
 * the stored keys or MapCamTravelAtInit. Then it pushes the map's game mode and steps frames until
 * menus and camera have settled. The preparations come before the map opens, because they decide
 * how it opens. Map and Top look up the current state on each access, so the waiting conditions
 * can use them.
 */
using System.Net;
using System.Net.Http;
using Map;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Race;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.WorldMap;

/// <summary>
/// Players who return to the map find their progress and the place of their last race. Missing content doesn't stop the map from opening.
/// </summary>
public sealed class MapReturnTests : ShippedGameTest
{
    /// <summary>
    /// Championship IDs count up from FirstCup, and the races of the first championship count up
    /// from FirstRace, so the tests reach the others by adding an offset.
    /// </summary>
    private const int FirstCup = SeriesIds.MapChampionships;
    private const int FirstRace = SeriesIds.MapCareerRaces;
    private const int Win = 1;

    /// <summary>
    /// Inside this class the name Map means this property, so the type needs its full name with
    /// global::. The property throws on use if no map is open.
    /// </summary>
    private static global::Map.Map Map => global::Map.Map.Current!;
    private static MenuContext? Top => MenuContext.MenuContextManager.GetLastContext();

    [Fact]
    public void UnlockedZoneIsRevealedOnce()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        for (int i = 0; i < 3; i++)
            CareerRuns.Count(FirstCup, FirstRace + i, Win);
        // The race IDs of the second championship are looked up instead of counted. The four wins
        // together give the 12 stars that AssertSeen expects.
        CareerRuns.Count(FirstCup + 1, MapElementCatalog.Current!.FindChampionshipSolo(FirstCup + 1)!.RacesUIDs[0], Win);
        int zone = MapElementCatalog.Current.ConstructZonesArray()[1].UniqueID;
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        SceneObject cloud = Map.MapClouds!.GetCloudSceneObject(zone)!;
        Assert.True(cloud.ActiveSelf);
        // If the player opens the league's menu first, the new zone isn't revealed before that menu closes.
        StepFrames(5);
        LeagueManager.Instance.DisplayLeagueMenu();
        Await(static () => Top is MenuContextLeague, "the league");
        // The reveal gets 400 frames in which it could wrongly start. The league's menu must still
        // be on top afterwards, and the cloud must still be there.
        StepFrames(400);
        Assert.Equal((typeof(MenuContextLeague), true), (Top!.GetType(), cloud.ActiveSelf));
        InputDriver.Tap(Key.Escape);
        Await(static () => Top is MenuContextMapNewStuff, "the cards");
        Assert.False(cloud.ActiveSelf);
        // Return is pressed until another menu is on top, whatever the number of cards. The limit
        // of five ends the loop even if a card doesn't close.
        for (int i = 0; i < 5 && Top is MenuContextMapNewStuff; i++)
            OneDevice.Tap(Key.Return);
        Await(() => QuorPlayerProgressionHelper.IsZoneDiscovered(zone), "the end of it");
        AssertSeen();
        MapUIMenuContext.LeaveMap();
        AwaitMode(DunvikGameModes.MainMenu);

        // A second launch shows that the discovery was stored and not just remembered by the
        // running game.
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AssertSeen();

        // The cards could come up late, so 300 frames are watched one by one before the stars, the
        // cloud and the newly usable championship are checked.
        void AssertSeen()
        {
            for (int i = 0; i < 300; i++)
            {
                GameLoop.Step();
                Assert.IsNotType<MenuContextMapNewStuff>(Top);
            }
            Assert.Equal(12, QuorPlayerProgressionHelper.GetProfile()!.Stars);
            Assert.False(Map.MapClouds!.GetCloudSceneObject(zone)!.ActiveSelf);
            Assert.Contains(Map.MapInfoList, place =>
                place is { Type: MapInfo.MapInfoType.Championship, NoInteraction: false } && place.UniqueID == FirstCup + 3
            );
        }
    }

    /// <summary>The camera shows the PvP event or the daily event that the player has just driven.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void MapOpensAtTheLastDrivenEvent(bool isDaily)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        if (isDaily)
            UnlockWholeMap();
        // The map is opened a first time only to learn the IDs of an event on it. Find runs again
        // after the second opening, because the position has to come from the map that is open
        // then.
        OpenMap();
        MapInfo driven = Find();
        int id = driven.UniqueID;
        // A daily event has the same ID as its race here, while a PvP event has its races as
        // children, of which the first is taken.
        int race = isDaily ? id : driven.Childrens![0].UniqueID;
        MapUIMenuContext.LeaveMap();
        AwaitMode(DunvikGameModes.MainMenu);
        MapCamTravelAtInit.Set(isDaily ? MapInfo.MapInfoType.DailyEvent : MapInfo.MapInfoType.Race, race, id, isPvP: !isDaily);
        if (!isDaily)
            StoredPrefsHelper.SetInt(global::Map.Map.LastChampionshipPvPKey, id);
        OpenMap();
        // Height is left out: only the distance along X and Z counts, and less than 15 units is
        // near enough.
        Vector3 way = Map.CameraFreeRoam!.GetCurrentlyAimedPoint() - Find().Transform.Position;
        Assert.True(new Vector2(way.X, way.Z).Length < 15f, $"{way} {Top}");

        MapInfo Find() =>
            Map.MapInfoList.Find(place =>
                isDaily ? place.Type == MapInfo.MapInfoType.DailyEvent : place is { UsedEvent: EventPvP, Childrens.Count: > 0 }
            )!;
    }

    /// <summary>The map opens the championship's menu, and the camera shows the race that was just driven.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void MapOpensAtTheLastDrivenRace(int racesWon)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        for (int i = 0; i < racesWon; i++)
            CareerRuns.Count(FirstCup, FirstRace + i, Win);
        // The first race is named as the last driven one even when three have been won, so the
        // camera has to go by this value and not by the player's progress.
        MapCamTravelAtInit.Set(MapInfo.MapInfoType.Race, FirstRace, FirstCup, isPvP: false);
        MapCamTravelAtInit.RacePreviousStars = 3;
        StoredPrefsHelper.SetInt(global::Map.Map.LastChampionshipSoloKey, FirstCup);
        StoredPrefsHelper.SetInt(global::Map.Map.LastChampionshipKey, FirstCup);
        OpenMap();
        Assert.IsType<MenuContextChampionship>(Top);
        // A race isn't looked up in MapInfoList itself but among the children of its championship.
        MapInfo driven = Map
            .MapInfoList.Find(static place => place.UniqueID == FirstCup)!
            .Childrens!.Find(static race => race.UniqueID == FirstRace)!;
        Vector3 way = Map.CameraFreeRoam!.GetCurrentlyAimedPoint() - driven.Transform.Position;
        Assert.True(new Vector2(way.X, way.Z).Length < 15f, $"{way}");
    }

    /// <summary>The map opens at the current championship, although the player has enough stars for the next one.</summary>
    [Fact]
    public void MapOpensAtTheUnfinishedChampionship()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        // One race is won, and this test doesn't call MapCamTravelAtInit.Set. The two stored keys
        // name the championship at which the map has to open.
        CareerRuns.Count(FirstCup, FirstRace, Win);
        StoredPrefsHelper.SetInt(global::Map.Map.LastChampionshipSoloKey, FirstCup);
        StoredPrefsHelper.SetInt(global::Map.Map.LastChampionshipKey, FirstCup);
        OpenMap();
        Vector3 way =
            Map.CameraFreeRoam!.GetCurrentlyAimedPoint()
            - Map.MapInfoList.Find(static place => place.UniqueID == FirstCup)!.Transform.Position;
        Assert.True(new Vector2(way.X, way.Z).Length < 15f, $"{way}");
    }

    /// <summary>The player's file is damaged, content is missing, and services are unavailable.</summary>
    [Fact]
    public void MapOpensDespiteMissingContentAndServices()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        CareerRuns.Count(FirstCup + 1, MapElementCatalog.Current!.FindChampionshipSolo(FirstCup + 1)!.RacesUIDs[0], Win);
        QuorPlayerProgressionHelper.SaveProfile();
        // The text is read before the second launch, and half of it is written back only when the
        // main menu is up. The launch itself thus still finds a complete file, and the damage
        // exists by the time the map opens.
        string saved = Directory.GetFiles(DataFolder, "savegame.json", SearchOption.AllDirectories)[0];
        string text = File.ReadAllText(saved);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        File.WriteAllText(saved, text[..(text.Length / 2)]);
        RemoveContent();
        WebTransfer.DefaultHandler = new Outage(WebTransfer.DefaultHandler);
        List<string> errors = [];
        Log.LineHandler listener = (message, _, _) => errors.Add(message);
        // The delegate is kept in a variable so that the same one can be removed again before the
        // errors are counted.
        Log.Written += listener;

        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        // The message appears once.
        Await(
            static () =>
                MessageBoard.ConfirmDialogManager.Instance
                    is { TopMessage.DialogUID: "CHALLENGE_COULDNOTREFRESH", MessageBoardMenuUIContainer.ContainedMenu: not null },
            "the message"
        );
        // The message has to be confirmed with Return before the map's game mode is reached.
        StepFrames(30);
        OneDevice.Tap(Key.Return);
        AwaitMode(DunvikGameModes.Map);
        OpenAllRaces(FirstCup);
        OpenAllRaces(FirstCup + 2);
        AwaitTop<MapUIMenuContext>();
        Log.Written -= listener;
        // The numbers are the track, the race and the car that RemoveContent makes up. Each may be
        // reported once at most, however often the menus ask for it. The listener is already gone,
        // so the second opening of the map doesn't count.
        foreach (string missing in new[] { "98765", "98766", "98767", "track for race" })
            Assert.True(errors.Count(error => error.Contains(missing)) <= 1, missing);
        MapUIMenuContext.LeaveMap();
        AwaitMode(DunvikGameModes.MainMenu);
        // The content is still missing and the outage goes on, but this time the map has to open
        // without a key press.
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitTop<MapUIMenuContext>();
        ClearErrors();
    }

    /// <summary>Removes the second championship. The third one then refers to a track, a race and a car that don't exist.</summary>
    private static void RemoveContent()
    {
        MapElementCatalog catalog = MapElementCatalog.Current!;
        catalog.RemoveElement(FirstCup + 1);
        ChampionshipSolo poor = catalog.FindChampionshipSolo(FirstCup + 2)!;
        ((Brenik.Catalogs.Race)catalog.FindRace(poor.RacesUIDs[1])!)._trackId = 98765;
        poor._races.Add(98766);
        poor._vehicleDescriptions = [98767];
    }

    private static void OpenAllRaces(int cup)
    {
        // Starts from the map's own menu. The last Escape is still taking effect when the method
        // returns, so the caller has to wait for that menu before going on.
        AwaitTop<MapUIMenuContext>();
        MapInfo championship = Map.MapInfoList.Find(place => place.UniqueID == cup)!;
        championship.DaridIcon!.ButtonPressed();
        AwaitTop<MenuContextChampionship>();
        // ToArray keeps the loop independent of changes to the list of children while the menus
        // open and close.
        foreach (MapInfo race in championship.Childrens!.ToArray())
        {
            race.DaridIcon!.ButtonPressed();
            AwaitTop<MenuContextRace>();
            StepFrames(60);
            InputDriver.Tap(Key.Escape);
            AwaitTop<MenuContextChampionship>();
        }
        InputDriver.Tap(Key.Escape);
    }

    /// <summary>Opens the map and waits until its camera rests.</summary>
    private void OpenMap()
    {
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        // Right after the change of mode the camera may not have set off yet, and would then pass
        // for resting.
        StepFrames(30);
        Await(static () => Map.CameraTravelManager is { } travel && !travel.IsTravelling(), "the camera");
        StepFrames(60);
    }

    private static void AwaitTop<T>()
        where T : MenuContext
    {
        // The right menu alone isn't enough: the camera must rest and the map must accept clicks,
        // or the next press could be lost. The text for a failure is put together before the wait,
        // so it names the menu that was on top at its start.
        StepFrames(30);
        Await(
            static () => Top is T && Map.CameraTravelManager is { } travel && !travel.IsTravelling() && Map.CanClickOnMapInfo(),
            $"{typeof(T).Name} instead of {Top?.GetType().Name}"
        );
        StepFrames(30);
    }

    /// <summary>Answers requests to servlets and to /Users with status 503. Other requests go through.</summary>
    private sealed class Outage(HttpMessageHandler line) : DelegatingHandler(line)
    {
        /// <summary>
        /// The comparison respects upper and lower case. A matching request is answered at once and
        /// doesn't reach the inner handler.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            request.RequestUri!.AbsolutePath.Contains("Servlet", StringComparison.Ordinal)
            || request.RequestUri.AbsolutePath.Contains("/Users", StringComparison.Ordinal)
                ? Task.FromResult(new HttpResponseMessage(HttpStatusCode.ServiceUnavailable))
                : base.SendAsync(request, cancel);
    }
}
