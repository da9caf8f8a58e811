/*
 * Opens the championship and race menus of the world map one after the other and hands each to a
 * ScreenSheet. Build brings the game to the map by stepping the game loop itself, then visits the
 * menus without drawing and reports on them. TakePicture visits them again with drawing and
 * composes the sheet. Both need the map to be open, which Build ensures.
 */
using Map;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.MainMenu;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Visual.World;

/// <summary>The championship and race menus of the world map, in several languages and three aspect ratios.</summary>
public sealed class MapScreens : VisualScene
{
    public override string Shows => "championships and the race menu of the world map on one sheet, and their layout problems";
    public override string Variables => ScreenSheet.Variables;
    public override bool NeedsContent => true;

    public override void Build()
    {
        WholeGame.Start();
        // The map itself doesn't need to be drawn.
        Camera.IsScreenCovered = true;
        // The cover is set outside this scene's own objects, so it has to be taken off when the
        // loop ends.
        GameLoop.Ended += static () => Camera.IsScreenCovered = false;
        Await<MainMenu>();
        GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        Await<global::Map.Map>();
        ScreenSheet.Wait(4f);
        VisitAll(draws: false).Report();
    }

    public override Texture TakePicture() => VisitAll(draws: true).Compose();

    private static ScreenSheet VisitAll(bool draws)
    {
        using var sheet = new ScreenSheet(draws);
        global::Map.Map map = global::Map.Map.Current!;
        // False sorts before true, so unlocked championships come first, and a locked one is taken
        // only if fewer than two are open.
        MapInfo[] cups =
        [
            .. map
                .MapInfoList.Where(static place => place is { Type: MapInfo.MapInfoType.Championship, IsPvP: false })
                .OrderBy(static place => place.IsLocked)
                .Take(2),
        ];
        foreach (MapInfo cup in cups)
        {
            Visit($"championship {cup.IconName}", map.ChampionshipMenu!, menu => menu.Init(cup, haveRightVehicleClasses: true));
            Visit($"race of {cup.IconName}", map.ChooseRaceMenu!, menu => menu.Init(cup.Childrens![0], haveRightVehicleClasses: true));
        }
        // Show a race that hasn't begun, with the time until its start.
        MapElementCatalog catalog = MapElementCatalog.Current!;
        // This place is made by hand instead of taken from the map. The event is set first because
        // the race list is looked up from it, and the start lies 30 hours ahead of the present,
        // whenever the scene runs.
        var early = new SceneObject("Early").AddComponent<MapInfo>();
        early.UsedEvent = catalog.FindMapElementEvent(SeriesIds.MapContests);
        early.IsLocked = true;
        early.DateBegin = DateTime.UtcNow.AddHours(30);
        early.UsedRace = catalog.GetMapElementRaceList(early.UsedEvent!, onlyVisibles: true)[0];
        Visit("race that hasn't begun", map.ChooseRaceMenu!, menu => menu.Init(early, haveRightVehicleClasses: true));
        return sheet;

        void Visit<T>(string name, T menu, Action<T> open)
            where T : IMenu
        {
            // The two race visits and the early race share one menu object, so it is filled anew
            // before each showing and hidden afterwards.
            open(menu);
            menu.Show();
            ScreenSheet.Wait(0.5f);
            sheet.LookAt(name, menu);
            menu.Hide();
        }
    }

    private static void Await<T>()
        where T : IGameMode
    {
        // Gives up silently after 6000 steps of 0.05 s, which is 300 s of game time.
        for (int i = 0; i < 6000 && !WholeGame.IsOpen<T>(); i++)
        {
            GameLoop.Step(0.05);
            // Give background threads time for files and services.
            Thread.Sleep(1);
        }
    }
}
