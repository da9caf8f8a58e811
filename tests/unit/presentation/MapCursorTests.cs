/*
 * Runs a real map with its cursor, icons and cameras on a flat ground, without any saved scene.
 * The constructor assembles the map, starts its game mode and leaves the cursor on the first
 * place, which is the state that each test begins with. The tests then move the cursor, start
 * camera flights or close the map, and compare the selected icon, the camera on top and the point
 * on the ground that the camera aims at. Most changes take effect only when a frame runs, so the
 * number of frames between steps matters.
 */
using DeduzazovudIrad;
using Map;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Tests.Presentation;

/// <summary>The cursor above a map of three places on a plain, seen from straight above.</summary>
public sealed class MapCursorTests : GameTest
{
    /// <summary>
    /// Half the side of the square ground, which reaches from -200 to 200 on X and Z. The places
    /// and the points that the camera aims at must lie within it.
    /// </summary>
    private const float Half = 200f;

    private readonly Map.Map _map;
    private readonly CursorNavigator _cursor;
    /// <summary>
    /// Indexed from 0, while the IDs of the places start at 1: index 2 is the place with the ID 3.
    /// </summary>
    private readonly MapInfo[] _places;

    public MapCursorTests()
    {
        new SceneObject("Cameras").AddComponent<CameraManager>();
        // Remove the contexts that would start the game.
        new SceneObject("Game")
            .AddComponent<GameManager>()
            ._gameContexts.RemoveAll(static context => context is not IPlayerProfileGameContext);
        SceneObject events = new("Events", typeof(ZorvikInputManager), typeof(TouchDeviceInputManager), typeof(EventSystem));
        var module = events.AddComponent<ZorvikStandaloneInputModule>();
        module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(module._defaultBindings);
        UiKit.FocusFrame(order: 5);

        var holder = new SceneObject("Map");
        // The map stays inactive until its cameras, menu, cursor and places are assigned, so that
        // it does not wake up half filled.
        holder.SetActive(false);
        _map = holder.AddComponent<Map.Map>();
        _map._mapParameters = DataAsset.Create<MapParameters>();
        _map._cameraFreeRoam = AddCamera();
        _map._cameraTravel = AddFlight();
        // Lies within the camera's limits of 50 and 120. The travel time test counts on it: going
        // down to 50 is a way of 50, half of the 100 that take the full 2 s, so it expects 1 s.
        _map._mapParameters._initCamStartDistance = 100f;
        _map._mapParameters._defautCameraInitPosition = Vector3.Zero;
        Canvas screen = UiKit.Screen();
        screen.SceneObject.SetActive(false);
        // Must come before the places are added, because it assigns the icon menu that AddPlace
        // puts its icons into.
        _cursor = AddCursor(screen);
        _map._headerMenu = UiKit.Box(screen, "Header").SceneObject.AddComponent<UIHeaderMenu>();
        // The second place is 30 to the right of the first, a short flight. The third is 150
        // ahead, which is too long for the opening flight.
        _places = [AddPlace(1, Vector3.Zero), AddPlace(2, new Vector3(30f, 0f, 0f)), AddPlace(3, new Vector3(0f, 0f, 150f))];
        screen.SceneObject.SetActive(true);
        holder.SetActive(true);
        _map.DaridIconMenu._worldCamera = _map._cameraFreeRoam.Camera;
        StepFrames(2);
        var operations = new QueuedAsyncOperations();
        // The map is started by hand in the order that it needs: first the preparation, then the
        // start, then the menu context on top.
        _map.PreStartGameMode(null!, ref operations);
        _map.StartGameMode();
        MenuContext.MenuContextManager.PushContext(new MapUIMenuContext(_map.DaridIconMenu, null));
        StepFrames(3);
        // The first call drops the previous selection, and the second one selects the first place.
        Put(Vector2.Zero);
        Put(Vector2.Zero);
    }

    [Fact]
    public void CursorSelectsTheNearestIconAndKeepsIt()
    {
        Assert.True(_cursor.IsInteractable());
        Vector2 first = Seen(0);
        Vector2 second = Seen(1);
        Vector2 way = (second - first).Normalized;
        // The free space between the edges of both icons. It must be wide enough for the cursor to
        // be clearly outside one icon's range while it is near the other.
        float gap = Vector2.Distance(first, second) - 2f * IconHalf;
        Assert.True(gap > 250f, $"The icons are only {gap} apart");
        // 60 units beyond the edge, the first icon is still kept.
        Put(first + way * (IconHalf + 60f));
        AssertChosen(0);

        // When the cursor has left a place, the first frame only deselects this place. The next frame can select another one.
        Put(second - way * (IconHalf + 60f));
        AssertChosen(null);
        Put(second - way * (IconHalf + 140f));
        AssertChosen(1);
        Put(first + way * (IconHalf + 40f));
        AssertChosen(null);
        Put(first + way * (IconHalf + 41f));
        AssertChosen(0);

        // The first call leaves the place. The second one would select it again if its icon were
        // still interactable.
        _places[0].DaridIcon!.Selectable!.Interactable = false;
        Put(second);
        Put(first);
        AssertChosen(null);
    }

    /// <summary>On a wide screen, the icons and the cursor are larger. The cursor must still aim at the point that it covers.</summary>
    [Fact]
    public void CursorAimsAtThePointItCoversOnAWideScreen()
    {
        // This is wider than 16:9, so canvas units and screen pixels differ by another factor than
        // before.
        Screen.SetSize(1680, 720);
        StepFrames(3);
        Put(Seen(1));
        // Two frames are needed again: one drops the first place and one selects the second.
        Put(Seen(1));
        AssertChosen(1);
        Vector3 seen = CameraManager.MainFrameCurrentCamera!.WorldToScreenPoint(_places[1].Transform.Position);
        // WorldToScreenPoint also returns a depth in Z, while the cursor position is flat, so Z is
        // replaced by 0.
        AssertNear(new Vector3(seen.X, seen.Y, 0f), _cursor.GetCursorScreenPosition(), 2f);
        AssertNear(_places[1].Transform.Position, _cursor.GetCursorAimedPoint(), 1f);
    }

    [Fact]
    public void MapHeaderIsUsableAfterTheMapHasOpenedAndClosed()
    {
        UIHeaderMenu header = _map.HeaderMenu!;
        Assert.True(header.CanUse());
        _map.StopGameMode();
        _map.PostStopGameMode();
        Assert.True(header.CanUse());
    }

    [Fact]
    public void FocusFrameIsHiddenOnlyOnTheMap()
    {
        // The button is on a canvas of its own, so only the state of the map can decide whether
        // its frame is shown.
        Button elsewhere = UiKit.Control<Button>(UiKit.Panel(UiKit.Screen(), Color.White).At(UiAnchor.MiddleCenter, 0f, 0f, 300f, 80f));
        Assert.False(IsFramed());
        _map.StopGameMode();
        _map.PostStopGameMode();
        Assert.True(IsFramed());

        bool IsFramed()
        {
            // Selects the button again each time, because opening or closing the map may change
            // the selection, and gives the highlighter some frames to react.
            EventSystem.Current!.Select(elsewhere.SceneObject);
            StepFrames(3);
            return SelectableUIHighlighterManager.Instance.HighlighterInstance!.SceneObject.ActiveSelf;
        }
    }

    [Fact]
    public void MapScrollsWhenTheCursorIsNearTheEdge()
    {
        Assert.Equal(0f, _cursor.GetPenetration(new Vector2(100f, 20f)));
        Assert.Equal(1f, _cursor.GetPenetration(new Vector2(960f, 0f)));
        // The three values fit an even rise from 0 at 460 to 1 at the edge at 960: (710 - 460) /
        // 500 = 0.5.
        Assert.Equal(0.5f, _cursor.GetPenetration(new Vector2(710f, 0f)), 1e-3f);

        Vector3 before = _map.CameraFreeRoam!.GetCurrentlyAimedPoint();
        // 300 is outside the border zone, so the camera must rest. 700 below is inside it, so the
        // camera must move to the right.
        _cursor.ForceSightPosition(new Vector3(300f, 0f, 0f));
        StepFrames(10);
        AssertNear(before, _map.CameraFreeRoam.GetCurrentlyAimedPoint());
        _cursor.ForceSightPosition(new Vector3(700f, 0f, 0f));
        StepFrames(10);
        Vector3 scrolled = _map.CameraFreeRoam.GetCurrentlyAimedPoint();
        Assert.True(scrolled.X > before.X + 1f);

        // While scrolling is prevented, the camera and the cursor stay where they are.
        _cursor.MoveCameraPreventer.Add(this);
        StepFrames(10);
        AssertNear(scrolled, _map.CameraFreeRoam.GetCurrentlyAimedPoint());
        // The ground point under the cursor is noted first, because the adjustment may move the
        // camera and the cursor but must keep this point under the cursor.
        Vector3 meant = _cursor.GetCursorAimedPoint();
        _cursor.AdjustCameraToCursorPosition();
        AssertNear(meant, _cursor.GetCursorAimedPoint(), 2f);
    }

    [Fact]
    public void MapTravelEndsAtItsPlaceWithTheFreeRoamCamera()
    {
        // ajustDuration is false, so the given duration is not shortened for the distance. The
        // flight is still under way after 2 frames and over after 42.
        _map.CameraTravelManager!.Travel(null, _places[2], 60f, 0.5f, Vector3.Zero, ajustDuration: false);
        Assert.Equal(_map.CameraTravel.Camera, CameraManager.MainFrameCurrentCamera);
        StepFrames(2);
        // Both must be false during a flight: the cursor does not react, and the help bar does not
        // offer zooming.
        Assert.False(_cursor.IsInteractable() || HelpBarHelpers.CanShowElement(HelpBarSettings.HelpBarElementType.Zoom));
        StepFrames(40);
        Assert.True(HelpBarHelpers.CanShowElement(HelpBarSettings.HelpBarElementType.Zoom));
        Assert.Equal(_map.CameraFreeRoam!.Camera, CameraManager.MainFrameCurrentCamera);
        AssertNear(_places[2].Transform.Position, _map.CameraFreeRoam.GetCurrentlyAimedPoint());
        Assert.True(_cursor.IsInteractable());
        // The arrival alone selects the place. The cursor has not been moved by the test.
        AssertChosen(2);

        // When the map is closed during a flight, none of its cameras is left.
        _map.CameraTravelManager.Travel(null, _places[0], 60f, 0.5f, Vector3.Zero, ajustDuration: false);
        _map.StopGameMode();
        _map.PostStopGameMode();
        // Neither the flight camera nor the free roam camera may stay on the stack, although the
        // flight was never finished.
        Assert.Null(CameraManager.Instance.TopCamera);
        Assert.Null(Map.Map.Current);
    }

    /// <summary>
    /// Normally, the camera flies from the player's last place to the next one. If the flight would be too long, the map opens at the next place.
    /// </summary>
    [Theory]
    [InlineData(3, 150f)]
    [InlineData(2, 0f)]
    public void MapOpensAtTheNextPlaceIfTheCameraFlightIsTooLong(int next, float seen)
    {
        // The player was last at place 1, and the stored key names the next place. From 1 to 3 it
        // is 150 units, so the map opens there. From 1 to 2 it is only 30, so the camera still
        // aims at place 1 when the flight begins.
        MapCamTravelAtInit.Set(MapInfo.MapInfoType.Championship, targetId: 1, eventId: -1, isPvP: false);
        StoredPrefsHelper.SetInt(Map.Map.LastChampionshipKey, next);
        _map.MapParameters.LateTravelDefaultListDefaultList.Add(MapIconToFocusHelper.IconToFocus.LastChampionship);
        _map.CameraTravelManager!.StartOpening();
        AssertNear(new Vector3(0f, 0f, seen), _map.CameraFreeRoam!.GetCurrentlyAimedPoint());
        Assert.True(_map.HeaderMenu!.CanUse());
    }

    /// <summary>Code that opens the map can choose the destination and skip camera movements.</summary>
    [Theory]
    [InlineData(false, 30f)]
    [InlineData(true, 0f)]
    public void MapOpensWithoutCameraMovementsOnRequest(bool staysThere, float seen)
    {
        MapCamTravelAtInit.Set(MapInfo.MapInfoType.Championship, targetId: 1, eventId: -1, isPvP: false);
        // Place 3 is the destination of the default list. The custom list asks for the other key,
        // which leads to place 2 at X = 30, so a result at Z = 150 would show that the custom list
        // was ignored.
        StoredPrefsHelper.SetInt(Map.Map.LastChampionshipKey, 3);
        StoredPrefsHelper.SetInt(Map.Map.LastChampionshipPvPKey, 2);
        _map.MapParameters.LateTravelDefaultListDefaultList.Add(MapIconToFocusHelper.IconToFocus.LastChampionship);
        CameraTravelManager travels = _map.CameraTravelManager!;
        travels.SetCustomLateTravelFocusList([MapIconToFocusHelper.IconToFocus.LastChampionshipPvP]);
        travels.ConsumeDezoom();
        // Without the late travel, the camera remains at place 1, at X = 0, and no flight starts.
        if (staysThere)
            travels.ConsumeLateTravel();
        travels.StartOpening();
        // In the other case the free roam camera already aims at the destination, while the
        // manager still counts as travelling.
        Assert.Equal(!staysThere, travels.IsTravelling());
        AssertNear(new Vector3(seen, 0f, 0f), _map.CameraFreeRoam!.GetCurrentlyAimedPoint());
        Assert.True(_map.HeaderMenu!.CanUse());
    }

    [Theory]
    [InlineData(1000f, 0f, true)]
    [InlineData(50f, 0f, false)]
    [InlineData(1000f, 400f, false)]
    public void TapHitsAColliderWithinReach(float reach, float beside, bool answers)
    {
        bool isHit = false;
        var ball = new SceneObject("Ball").AddComponent<SphereCollider>();
        ball.Radius = 5f;
        var tapped = ball.SceneObject.AddComponent<ColliderRaycaster>();
        tapped.ColliderToHit = ball;
        // The camera is about 100 above the ball, whose radius is 5. A ray of 1000 reaches it, and
        // one of 50 ends in the air.
        tapped.RaycastDistance = reach;
        tapped.OnHit.AddListener(() => isHit = true);
        Camera camera = CameraManager.MainFrameCurrentCamera!;
        ball.Transform.Position = _map.CameraFreeRoam!.GetCurrentlyAimedPoint();
        StepFrames(1);
        Vector3 place = camera.WorldToScreenPoint(ball.Transform.Position);
        // The offset is in screen pixels. 400 to the side, the ray passes the ball.
        tapped.OnTap(new Vector2(place.X + beside, place.Y));
        Assert.Equal(answers, isHit);
    }

    // The flight begins 100 m above the first place. Flights of 100 m and more take 2 s.
    [Theory]
    [InlineData(50f, 100f, 1f)]
    [InlineData(0f, 100f, 0f)]
    [InlineData(150f, 100f, 2f)]
    [InlineData(2f, 100f, 0f)]
    [InlineData(0f, 50f, 1f)]
    public void ShortCameraTravelsOnTheMapTakeLessTime(float way, float distance, float expected) =>
        Assert.Equal(
            expected,
            _map.CameraTravelManager!.AjustTravelDurationByDistance(
                _map.CameraFreeRoam!,
                new Vector3(way, 0f, 0f),
                distance,
                2f,
                100f,
                0.05f,
                AnimationCurve.Linear((0f, 0f), (1f, 1f))
            ),
            0.01f
        );

    /// <summary>
    /// Half the side of an icon, which is a square of 40 by 40 canvas units. Distances in the
    /// cursor test are measured from this edge.
    /// </summary>
    private const float IconHalf = 20f;

    private static void AssertNear(Vector3 expected, Vector3 actual, float most = 0.1f) =>
        Assert.True(Vector3.Distance(expected, actual) < most, $"{actual}, not {expected}");

    /// <summary>
    /// Checks all places, so a second selected icon fails as well. With null, the comparison is
    /// false for each index, which means that no place may be selected. A frame that is fading out
    /// counts as not selected.
    /// </summary>
    private void AssertChosen(int? place)
    {
        for (int i = 0; i < _places.Length; i++)
            Assert.Equal(i == place, _places[i].DaridIcon!.MapCursorSelection is { } frame && !frame.IsInactiveOrFadingOut());
    }

    /// <summary>
    /// The place's icon in canvas units from the centre of the screen, the same coordinates that
    /// Put takes.
    /// </summary>
    private Vector2 Seen(int place) => _places[place].DaridIcon!.RootRectTransform.LocalPosition;

    /// <summary>
    /// Moves the cursor and runs a single frame. Leaving one place and selecting another therefore
    /// takes two calls.
    /// </summary>
    private void Put(Vector2 position)
    {
        _cursor.ForceSightPosition(position);
        StepFrames(1);
    }

    /// <summary>
    /// Creates the ground and the camera above it. The camera finds the point that it aims at on
    /// this collider. Its object stays inactive here.
    /// </summary>
    private static CameraFreeRoam AddCamera()
    {
        var ground = new SceneObject("Ground").AddComponent<MeshCollider>();
        ground.Mesh = new Mesh("Ground")
        {
            Vertices = [new(-Half, 0f, -Half), new(-Half, 0f, Half), new(Half, 0f, Half), new(Half, 0f, -Half)],
            Normals = [Vector3.Up, Vector3.Up, Vector3.Up, Vector3.Up],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        var eye = new SceneObject("Eye");
        eye.SetActive(false);
        eye.AddComponent<Camera>();
        var camera = eye.AddComponent<CameraFreeRoam>();
        camera._aimCollider = ground;
        camera._minDistance = 50f;
        camera._maxDistance = 120f;
        // The pitch is equal at both ends of the zoom range, so zooming does not tilt the view and
        // the map is seen from almost straight above.
        camera._pitchAtMinDistance = 89f;
        camera._pitchAtMaxDistance = 89f;
        return camera;
    }

    private static CameraTravelParabolic AddFlight()
    {
        var holder = new SceneObject("Flight");
        holder.SetActive(false);
        var flight = holder.AddComponent<CameraTravelParabolic>();
        flight._camera = holder.AddComponent<Camera>();
        // An even speed, so the progress of a flight follows its time directly.
        flight._speedCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        return flight;
    }

    /// <summary>
    /// Builds the icon menu, the cursor with its sight, and the frame around a selected icon, and
    /// connects them with each other and with the map. The screen must be inactive meanwhile, since
    /// the parts refer to each other and are complete only at the end.
    /// </summary>
    private CursorNavigator AddCursor(Canvas screen)
    {
        var menu = UiKit.Box(screen, "Icons").Fill().SceneObject.AddComponent<UIMapDaridIconMenu>();
        UiRect sights = UiKit.Box(menu, "Sights").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        UiRect sight = UiKit.Box(sights, "Sight").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        sight.SceneObject.AddComponent<Selectable>();
        menu._cursorParent = sights;
        // The icons are placed directly in the menu, which fills the screen, so their local
        // positions start at the screen's centre.
        menu._iconsParent = (UiRect)menu.Transform;
        menu._canvas = screen;
        menu.SceneObject.AddComponent<UIDaridIconMenuCameraChanger>();
        var cursor = UiKit.Box(screen, "Cursor").SceneObject.AddComponent<CursorNavigator>();
        cursor._sightRoot = sight;
        cursor._cursorBaseRoot = (UiRect)cursor.Transform;
        cursor._sigthCanvas = screen;
        cursor._sightFader = Fader(sight);
        UiRect root = UiKit.Box(screen, "Frame");
        var frame = root.SceneObject.AddComponent<MapCursorSelection>();
        frame._rootTransform = root;
        frame._selectionAnimations = root.SceneObject.AddComponent<MapCursorAnimation>();
        frame._selectionFader = Fader(root);
        var selector = cursor.SceneObject.AddComponent<CursorDaridIconSelector>();
        selector._cursorNavigator = cursor;
        selector._daridIconMenu = menu;
        selector._mapCursorSelectionTemplate = frame;
        _map._daridIconMenu = menu;
        _map._cursorNavigator = cursor;
        _map._cursorDaridIconSelector = selector;
        return cursor;
    }

    /// <summary>
    /// The fader is on a child, but it fades a canvas group on the target itself, so everything
    /// below the target fades along.
    /// </summary>
    private static CanvasGroupFader Fader(UiRect target)
    {
        var fader = UiKit.Box(target, "Fader").SceneObject.AddComponent<CanvasGroupFader>();
        fader._canvasGroups = [target.SceneObject.AddComponent<CanvasGroup>()];
        return fader;
    }

    /// <summary>
    /// Creates a place in the world with its icon on the map and registers both. The map's icon
    /// menu must exist already.
    /// </summary>
    private MapInfo AddPlace(int id, Vector3 position)
    {
        var place = new SceneObject($"Place {id}").AddComponent<MapInfo>();
        place.UniqueID = id;
        place.Transform.Position = position;
        UiRect root = UiKit.Box(_map.DaridIconMenu, place.Name).At(UiAnchor.MiddleCenter, 0f, 0f, IconHalf * 2f, IconHalf * 2f);
        root.SceneObject.AddComponent<UIMapDaridIconSelectable>();
        var icon = root.SceneObject.AddComponent<UIMapDaridIcon>();
        icon._buttonNormal = UiKit.Box(root, "Button").Fill().SceneObject.AddComponent<Button>();
        // The root serves as the icon's body, selection box and bounding box, so all of them have
        // the same size and the distances in the tests are exact.
        icon._rootRectTransform = root;
        icon._selectionBoundingBox = root;
        icon._boundingBoxRect = root;
        // The icon follows the place, so its position on the screen comes from the camera and not
        // from the zero offsets above.
        icon.FollowedTransform = place.Transform;
        _map.DaridIconMenu.AddIcon2D(icon, null);
        icon.Initialize(place, _map);
        _map.MapInfoList.Add(place);
        return place;
    }
}
