/*
 * Puts the game's world map on a small grid of hills and links by hand what it needs: two cameras,
 * a canvas with cursor and icons, and the places. The order in Build matters, since later helpers
 * read what earlier ones stored: AddScreen gives the map its icon menu, and AddTower asks the pool
 * for an icon, which MakeIcon hangs in that menu. The map's object stays inactive until all is
 * linked. Then Opens starts the game mode and holds a key to steer the sight.
 */
using DeduzazovudIrad;
using Map;
using Vehicle;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Inputs;
using Zorvik.TrackCommon;
using Zorvik.UI;
using static Zorvik.UI.DaridIconParameters;

namespace Zorvik.Visual.World;

/// <summary>A small world map: towers on hills, with an icon each.</summary>
public sealed class HillWalk : VisualScene
{
    private const int Cells = 60;
    private const float CellSize = 3f;

    /// <summary>Which shape an event's icon has, by the cars that it allows.</summary>
    private static readonly IconInfosChamp _shapes = new();
    /// <summary>
    /// AddTower and MakeIcon both pick by the place's number modulo 4, so that a tower and its icon
    /// share a colour.
    /// </summary>
    private static readonly Color[] _colors = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Plum];

    public override string Shows => "a map of hills. Drag them along, come nearer with the wheel, click an icon to fly there. Arrow keys or a stick lead a sight over it";
    public override bool NeedsContent => true;
    public override float PictureTime => 4f;

    public override void Build()
    {
        StaticConstructorAttribute.Initialize();
        GameScreen.AddManagers();
        GameScreen.AddPlayer();
        var hills = new MeshBuilder { Color = Palette.Grass };
        // Corner indices run from 0 to 60, one more than the cells. Neighbouring cells get their
        // shared corners from the same call to At, so no gaps open between them.
        for (int z = 0; z < Cells; z++)
            for (int x = 0; x < Cells; x++) hills.Quad(At(x, z), At(x, z + 1), At(x + 1, z + 1), At(x + 1, z));
        Mesh mesh = hills.Build("Hills");
        SceneObject ground = Add("Hills", mesh, Paint(Color.White), Vector3.Zero);
        // The collider uses the drawn mesh itself, so that a ray meets the hills where they are
        // seen. It has to exist before AddRoamingCamera is called with it below.
        ground.AddComponent<MeshCollider>().Mesh = mesh;
        Daylight.Create(35f, 150f).Apply();
        AddDevices();
        AddBalloon();
        new SceneObject("Cameras").AddComponent<CameraManager>();

        var holder = new SceneObject("Map");
        holder.SetActive(false);
        var map = holder.AddComponent<Map.Map>();
        map._cameraFreeRoam = AddRoamingCamera(ground.GetComponent<MeshCollider>()!);
        map._cameraTravel = AddTravelCamera();
        map._mapParameters = DataAsset.Create<MapParameters>();
        map._mapParameters.CamTravelDurationForDistanceCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        (map._mapParameters.CamTravelMaxDistanceFullDuration, map._mapParameters.InitCamStartDistance) = (60f, 70f);
        AddScreen(map);
        // Filled before the first icon is made, as MakeIcon looks its shape up here. The list is
        // replaced as a whole because the field is static, and adding to it would leave doubles
        // after a second Build.
        _shapes._champInfosList =
        [
            new() { _normal = UiShapes.Disc }, new() { _normal = UiShapes.Round, _type = ChampInfos.ChampionshipIconType.Class, _vehicleClass = Class.A },
        ];
        var icons = new DaridIconPool<UIMapDaridIcon, MapInfo>();
        // Hooked up before the first AddTower, since the pool gets its new icons through this
        // handler.
        icons.ObjectInstanciate += place => MakeIcon(map, place);
        for (int i = 0; i < 12; i++) AddTower(map, i, icons);
        holder.AddComponent<Opens>();
        holder.SetActive(true);
    }

    /// <summary>It circles over the hills, and begins anew when it is tapped.</summary>
    private static void AddBalloon()
    {
        Spline way = new SceneObject("Way").AddComponent<Spline>();
        way.AddVertex();
        // Four legs of 60, each with a quarter turn, add up to 360 degrees and lead back to the
        // start, so the way is a closed loop.
        for (int i = 1; i <= 4; i++) way.InsertVertex(i, new SplineVertex { InitialLocalForwardPosition = 60f, LocalYawAngle = MathF.PI * 0.5f });
        var flight = Add("Balloon", Shapes.Sphere(4f), Paint(Palette.Sun), new Vector3(-38f, 22f, 0f)).AddComponent<FollowPath>();
        (flight._spline, flight._speed) = (way, 12f);
        var tapped = flight.SceneObject.AddComponent<ColliderRaycaster>();
        // The collider gets the same radius of 4 as the sphere, so that a tap counts just where
        // the balloon is seen.
        tapped.ColliderToHit = flight.SceneObject.AddComponent<SphereCollider>();
        ((SphereCollider)tapped.ColliderToHit).Radius = 4f;
        tapped.OnHit.AddListener(flight.StartPlay);
    }

    private static void AddDevices()
    {
        SceneObject events = new SceneObject("Events", typeof(ZorvikInputManager), typeof(TouchDeviceInputManager), typeof(EventSystem));
        var module = events.AddComponent<ZorvikStandaloneInputModule>();
        module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(module._defaultBindings);
        UiKit.FocusFrame(order: 10);
    }

    private static CameraFreeRoam AddRoamingCamera(MeshCollider ground)
    {
        var eye = new SceneObject("Main camera");
        // Inactive while its fields are set, and returned that way. The same goes for the travel
        // camera, and Build turns neither of them on.
        eye.SetActive(false);
        eye.AddComponent<Camera>();
        eye.AddComponent<SunShadows>();
        var camera = eye.AddComponent<CameraFreeRoam>();
        // The ground is what the camera aims at. At the nearest distance of 14 it looks rather
        // flat, with a pitch of 22 and a wide view of 62. At 110 it looks down steeply at 58, with
        // a narrower view of 48.
        camera._aimCollider = ground;
        (camera._minDistance, camera._maxDistance, camera._distancePerPinchRatio) = (14f, 110f, 200f);
        (camera._pitchAtMinDistance, camera._pitchAtMaxDistance, camera._fovAtMinDistance, camera._fovAtMaxDistance) = (22f, 58f, 62f, 48f);
        return camera;
    }

    private static CameraTravelParabolic AddTravelCamera()
    {
        var eye = new SceneObject("Travel");
        eye.SetActive(false);
        var camera = eye.AddComponent<CameraTravelParabolic>();
        camera._camera = eye.AddComponent<Camera>();
        camera._camera.FieldOfView = 58f;
        eye.AddComponent<SunShadows>();
        (camera._speedCurve, camera._parabolicCurve) = (AnimationCurve.Smooth((0f, 0f), (1f, 1f)), AnimationCurve.Smooth((0f, 0f), (0.5f, 1f), (1f, 0f)));
        // The parabolic curve goes from 0 to 1 at half way and back to 0, so this height counts in
        // full in the middle of a flight and not at all at its ends.
        camera._parabolicHeight = 18f;
        return camera;
    }

    private static void AddScreen(Map.Map map)
    {
        Canvas screen = UiKit.Screen("Map");
        // Off while the menu, cursor and selector still lack their links to each other, and turned
        // on as the last step.
        screen.SceneObject.SetActive(false);
        UiRect icons = UiKit.Box(screen, "Icons").Fill();
        var menu = icons.SceneObject.AddComponent<UIMapDaridIconMenu>();
        map._headerMenu = SceneHeader.Add(screen);
        menu._cursorParent = UiKit.Box(screen, "Sights").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);

        UiRect sight = UiKit.Box(menu._cursorParent, "Sight").At(UiAnchor.MiddleCenter, 0f, 0f, 64f, 64f);
        sight.SceneObject.AddComponent<Selectable>();
        UiKit.Shape(sight, UiShapes.Ring, Color.White).Fill();
        UiKit.Shape(sight, UiShapes.Disc, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        var cursor = UiKit.Box(screen, "Cursor").SceneObject.AddComponent<CursorNavigator>();
        (cursor._sightRoot, cursor._cursorBaseRoot, cursor._sigthCanvas, cursor._sightFader) = (sight, (UiRect)cursor.Transform, screen, screen.Fader(sight));
        cursor._curveCursorMaxSpeedByDelta = cursor._curveCursorAccelerationByDelta = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        (cursor._cursorMaxSpeed, cursor._cursorMaxAcceleration, cursor._sreenMoveMargin) = (1100f, 2400f, new Vector2(420f, 260f));

        // The selector ties cursor, menu and frame together, so it is made after the first two and
        // has MakeFrame supply the third.
        var selector = cursor.SceneObject.AddComponent<CursorDaridIconSelector>();
        (selector._cursorNavigator, selector._daridIconMenu, selector._mapCursorSelectionTemplate) = (cursor, menu, MakeFrame(screen));
        (map._daridIconMenu, map._cursorNavigator, map._cursorDaridIconSelector) = (menu, cursor, selector);
        screen.SceneObject.SetActive(true);
    }

    /// <summary>Four corners around the chosen icon.</summary>
    private static MapCursorSelection MakeFrame(Canvas screen)
    {
        UiRect root = UiKit.Box(screen, "Frame").At(UiAnchor.MiddleCenter, 0f, 0f, 80f, 80f);
        var frame = root.SceneObject.AddComponent<MapCursorSelection>();
        var corners = root.SceneObject.AddComponent<MapCursorAnimation>();
        // The four discs all start in the middle of the root. The distances given to the animation
        // below are what sets them apart.
        for (int i = 0; i < 4; i++) corners._imageList.Add(UiKit.Shape(root, UiShapes.Disc, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 18f, 18f));
        (corners._color1, corners._color2, corners._baseDistance, corners._animIdleDistance) = (UiStyle.Gold, Color.White, 46f, 8f);
        corners._animIdleOutCurve = corners._animInCurve = corners._animOutCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        (frame._rootTransform, frame._selectionAnimations, frame._selectionFader) = (root, corners, root.Fader(root));
        // The selector takes this as its template, so the frame itself stays hidden.
        root.SceneObject.SetActive(false);
        return frame;
    }

    private static void AddTower(Map.Map map, int number, DaridIconPool<UIMapDaridIcon, MapInfo> icons)
    {
        // The remainder is taken before the sum, so towers stand on corners 8 to 52 and keep clear
        // of the map's edge. Number 3 gives 51 % 45 = 6 and 87 % 45 = 42, which is corner (14,
        // 50). As 17 and 45 share no factor, the twelve towers get different columns.
        Vector3 foot = At(8 + number * 17 % 45, 8 + number * 29 % 45);
        Color color = _colors[number % _colors.Length];
        // The box is 9 high with its centre 3.5 above the foot, so it reaches 8 up and 1 into the
        // ground, which hides gaps on a slope.
        Add("Tower", Shapes.Box(2.5f, 9f, 2.5f), Paint(color), foot + Vector3.Up * 3.5f);
        var place = new SceneObject($"Place {number}").AddComponent<MapInfo>();
        (place.Transform.Position, place.UniqueID) = (foot + Vector3.Up * 10f, number + 1);

        // The place needs its ID before this call, because MakeIcon takes label, colour and shape
        // from it.
        map.DaridIconMenu.AddIcon(icons.GetFreeObject(place), place);
        map.MapInfoList.Add(place);
    }

    private static UIMapDaridIcon MakeIcon(Map.Map map, MapInfo place)
    {
        var contest = new Event();
        // IDs 3, 6, 9 and 12 allow class A, the class of the second entry in _shapes, and so get
        // the Round shape. The others get the Disc.
        if (place.UniqueID % 3 == 0) contest.VehicleClasses.AddByte(Class.A);
        UiRect root = UiKit.Box(map.DaridIconMenu, place.Name).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f);
        var icon = root.SceneObject.AddComponent<UIMapDaridIcon>();
        icon._buttonNormal = UiKit.Shape(root, _shapes.GetChampInfos(contest)!.Normal, _colors[(place.UniqueID - 1) % _colors.Length]).Fill();
        UiKit.Text(root, UiStyle.Heading, $"{place.UniqueID}", alignment: UiAnchor.MiddleCenter).Fill();
        var button = root.SceneObject.AddComponent<UIMapDaridIconSelectable>();
        button.TargetGraphic = icon._buttonNormal;
        (icon._selectable, icon._rootRectTransform, icon._selectionBoundingBox) = (button, root, root);
        // The travel manager is looked up at the click, not when the icon is made. The offset of
        // 10 down cancels the 10 that AddTower puts between a tower's foot and its place.
        button.Clicked.AddListener(() => map.CameraTravelManager!.Travel(null, place, 40f, 2f, Vector3.Down * 10f, ajustDuration: true));
        return icon;
    }

    private static Vector3 At(int x, int z)
    {
        // Centres the grid on the origin, from -90 to 90 both ways. At(30, 30) gives x = z = 0 and
        // a height of 0 + 4 = 4, and heights stay between -9 and 9. The result depends on nothing
        // but x and z, so a tower's foot lies exactly on a corner of the mesh.
        Vector3 place = new((x - Cells * 0.5f) * CellSize, 0f, (z - Cells * 0.5f) * CellSize);
        return place with { Y = MathF.Sin(place.X * 0.07f) * 5f + MathF.Cos(place.Z * 0.09f + place.X * 0.03f) * 4f };
    }

    /// <summary>As a game would open it. For the picture the sight is led to an icon.</summary>
    private sealed class Opens : Component
    {
        private int _frames;
        private bool _hasArrived;

        protected override void OnFrame()
        {
            var map = GetComponent<Map.Map>()!;
            // The count goes up before it is compared, so this happens once, on the second frame,
            // when the active objects have already been through one.
            if (++_frames == 2)
            {
                var operations = new QueuedAsyncOperations();
                map.PreStartGameMode(null!, ref operations);
                map.StartGameMode();
            }
            // The key stays down over the following frames, until the sight is higher than 120.
            if (_frames == 10) InputDriver.Press(Key.UpArrow);
            // The flag makes sure that the key is released only once, though the sight may stay
            // above 120 for the rest of the run.
            if (!_hasArrived && map._cursorNavigator!.GetSightPosition().Y > 120f)
            {
                _hasArrived = true;
                InputDriver.Release(Key.UpArrow);
            }
        }
    }
}
