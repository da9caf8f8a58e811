/*
 * Assembles the world map's scene, from the land and its light to the cameras and the user
 * interface, and passes it to the content output. Build creates the level with its Map component,
 * and the steps after it store what they make in that component's fields, where later steps find
 * it. The order matters: the land yields the collider for the cameras, AddScreen reads the roaming
 * camera, and AddCursor reads the icon menu. The unlock trail and the selection frame are
 * templates and stay inactive here.
 */
using DeduzazovudIrad;
using Map;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Effects;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Camera;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Rendering;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

/// <summary>The world map: land, clouds, cameras, icons and the header above them.</summary>
internal sealed class MapScene : ContentPiece
{
    // In metres.
    private const float MinViewDistance = 26f;
    /// <summary>
    /// AddCameras gives both limits to the roaming camera. The camera distances in FillParameters,
    /// from 50 to 105, lie between them. Keep new ones in this range too, so that a travel ends at
    /// a distance at which the player can go on roaming.
    /// </summary>
    private const float MaxViewDistance = 140f;

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot.Make<global::Map.Map>(SceneNames.Map);
        var map = level.GetComponent<global::Map.Map>()!;
        map._gameModeMusics = [content.From<GameMusic, SoundClip>(GameMusic.Menu)];
        map._soundIconPop = MenuSounds.Of(UISoundManager.UISoundAction.ActionRelease);
        map._soundZoneUnlock = MenuSounds.Of(UISoundManager.UISoundAction.Congratulations);
        // Has to be set before MapSky.Add, which receives these parameters for the clouds.
        map._mapParameters = content.Data<MapParameters>(nameof(MapParameters), FillParameters);
        // Also returns the collider that serves both the map and the roaming camera, so the land
        // comes before either is set up.
        MapLand.Add(level, out MeshCollider flight);
        var placer = level.AddComponent<MapPlacer>();
        placer._map = map;
        // Finds the ground by the exact name "Land" and keeps the list as it is at this moment. A
        // mesh that is renamed, or added later, would be missing from it without an error.
        placer._groundList = level
            .GetComponentsInChildren<MeshFilter>(includeInactive: true)
            .Where(static part => part.Name == "Land")
            .ToList();
        AddLight(level, map);
        map._mapClouds = MapSky.Add(level, map._mapParameters);
        map._mapInfoTransform = level.Child("Places").Transform;
        map._decorRoot = level.Child("Decor").Transform;
        map._decorRotatedRoot = level.Child("Turned decor").Transform;
        map._colliderForCamera = flight;
        map._cameraBoundingBox = level.Child("Bounds").GetOrAdd<EditableBox>();
        map._cameraBoundingBox._size = new Vector3(250f, 10f, 180f);
        map._championshipPathTemplate = MakeUnlockTrail(level);
        // Comes before AddScreen, which takes the icon menu's camera from map._cameraFreeRoam.
        AddCameras(level, map, flight);
        AddScreen(level, map, content);
        // Hands the level over when everything has been added to it.
        content.Scene(SceneNames.Map, level);
    }

    /// <summary>
    /// Passed to content.Data as a callback, so it fills the object it is given and returns
    /// nothing.
    /// </summary>
    private static void FillParameters(MapParameters parameters)
    {
        parameters._cloudFadeCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        parameters._discoverZonePopScaleCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        // Starts at 0.25, unlike the curves above, so that even a very short travel takes some
        // time.
        parameters._camTravelDurationForDistanceCurve = AnimationCurve.Smooth((0f, 0.25f), (1f, 1f));
        parameters._camTravelMaxDistanceFullDuration = 120f;
        parameters._travelCamDuration = 2f;
        parameters._initCamStartDistance = 50f;
        parameters._initCamEndDistance = 96f;
        parameters._initCamTravelTime = 1.4f;
        parameters._travelCamGenericEndDistance = 60f;
        parameters._travelCamRaceEndDistance = 78f;
        parameters._travelCamChampionshipEndDistance = 100f;
        parameters._travelCamLateTravelEndDistance = 88f;
        parameters._travelCamNewZoneEndDistance = 105f;
        parameters._travelCamDailyEventEndDistance = 52f;
        parameters._cloudHighlightColor = new Color(0.75f, 0.9f, 1f, 0.55f);
        parameters._cloudHighlightMoveDistance = 5f;
        parameters._initCamMinDistanceForCut = 90f;
        parameters._defautCameraInitPosition = new Vector3(-62f, 0f, -14f);
        parameters._dezoomIconList =
        [
            MapIconToFocusHelper.IconToFocus.LastUnfinishedChampionship,
            MapIconToFocusHelper.IconToFocus.NextChampionshipSolo,
            MapIconToFocusHelper.IconToFocus.LastChampionship,
        ];
        // The camera moves to the player's last championship or, if that is finished, to the next one.
        MapIconToFocusHelper.IconToFocus[] career =
        [
            MapIconToFocusHelper.IconToFocus.LastUnfinishedChampionshipSolo,
            MapIconToFocusHelper.IconToFocus.NextChampionshipSolo,
        ];
        // The order is the order of preference. Spreading career copies its entries, so this list
        // and the ones below can be changed separately.
        parameters._lateTravelDefaultList = [.. career];
        // After a PvP race or a daily event, the specific target comes first and the career's
        // targets follow as a fallback. The lists for solo races and car events have no such
        // fallback.
        parameters._lateTravelSpecificList =
        [
            // After a solo race, the menu of its championship stays open, so the camera doesn't move to another championship.
            new IconToFocusForComeFrom
            {
                _comeFrom = MapIconToFocusHelper.ComeFrom.RaceSolo,
                _iconToFocusList = [MapIconToFocusHelper.IconToFocus.NextRaceSolo],
            },
            new IconToFocusForComeFrom
            {
                _comeFrom = MapIconToFocusHelper.ComeFrom.RacePvP,
                _iconToFocusList = [MapIconToFocusHelper.IconToFocus.LastChampionshipPvP, .. career],
            },
            new IconToFocusForComeFrom
            {
                _comeFrom = MapIconToFocusHelper.ComeFrom.DailyEvent,
                _iconToFocusList = [MapIconToFocusHelper.IconToFocus.NextDailyEvent, .. career],
            },
            new IconToFocusForComeFrom
            {
                _comeFrom = MapIconToFocusHelper.ComeFrom.CarEvent,
                _iconToFocusList = [MapIconToFocusHelper.IconToFocus.LastCarEvent],
            },
        ];
    }

    /// <summary>Adds the light of a late afternoon. The sun is behind the camera, so that the sea doesn't dazzle.</summary>
    private static void AddLight(SceneObject level, global::Map.Map map)
    {
        // Borrows the landscape's way of making a light and sets just the values that matter for
        // it. The fog starts at 190, beyond the greatest viewing distance of 140 and where the
        // shadows of AddCameras end, so the land in the middle of the view stays clear.
        SceneObject light = new Landscape
        {
            SunHeight = 32f,
            SunAzimuth = 58f,
            Sun = new Color(1f, 0.88f, 0.7f),
            SunStrength = 1.4f,
            LightFromAbove = Color.FromHex(0x8A9CC8),
            Horizon = Color.FromHex(0xF0D9BE),
            FogStart = 190f,
            FogEnd = 900f,
        }.MakeLight();
        light.GetComponent<RenderSettings>()!._postProcessEffects.Add(PictureEffects.Vignette(0.4f));
        // Without keepWorldPlace, the light's own position and rotation now count from the level.
        light.Transform.SetParent(level.Transform, keepWorldPlace: false);
        // The Light may be on a child of the object that MakeLight returns, or be inactive, so the
        // search includes both.
        map._sceneLight = light.GetComponentInChildren<Light>(includeInactive: true)!.Transform;
        QualityProfiles.Apply(level, GraphicsLevelType.Map);
    }

    /// <summary>Creates the trail that flies to a newly unlocked championship, with sparks at its tip.</summary>
    private static Trail MakeUnlockTrail(SceneObject level)
    {
        // The holder stays inactive, and neither the trail nor its animator starts by itself.
        // Nothing shows until other code activates and starts them.
        SceneObject holder = level.Child("Way").Deactivate();
        Trail way = holder.GetOrAdd<Trail>();
        way._createOnStart = false;
        way._completion = 0f;
        way._trailWidth = 0.7f;
        way._subDivisionCount = 32;
        // Both tangents point straight up, which bends the trail away from the ground.
        way._tangentStart = Vector3.Up * 16f;
        way._tangentEnd = Vector3.Up * 16f;
        way._color = UiStyle.Gold;
        way._material = new Material(Shader.Find(GameShaders.Trail)!) { Name = "Way" };
        ParticleSystem tip = ParticleRecipes.Sparks("Tip", UiStyle.Gold);
        tip._startSize = new(0.3f, 0.7f);
        tip._stretch = 0.1f;
        // The sparks and the animator are children of the holder, so the whole effect stays in one
        // tree below the returned trail.
        tip.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        TrailAnimator growth = holder.Child("Growth").GetOrAdd<TrailAnimator>();
        // The animator drives the trail and its tip together, from 0 to 1 in 1.8 seconds.
        growth._trail = way;
        growth._particule1 = tip;
        growth._moveCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        growth._duration = 1.8f;
        growth._autoStart = false;
        return way;
    }

    /// <summary>
    /// Creates four cameras: one that the player moves, and three for travels. All of them start
    /// inactive and in the same place, and differ in the components added to them. The roaming
    /// camera alone gets a sound listener, so that there is one listener for the map.
    /// </summary>
    private static void AddCameras(SceneObject level, global::Map.Map map, MeshCollider flight)
    {
        CameraFreeRoam roaming = map._cameraFreeRoam = Eye("Camera", sound: true).GetOrAdd<CameraFreeRoam>();
        roaming._aimCollider = flight;
        roaming._minDistance = MinViewDistance;
        roaming._maxDistance = MaxViewDistance;
        roaming._startingDistanceRatio = 0.5f;
        // As the distance grows from 26 to 140, the camera looks down more steeply and its field
        // of view narrows a little.
        roaming._pitchAtMinDistance = 34f;
        roaming._pitchAtMaxDistance = 56f;
        roaming._fovAtMinDistance = 48f;
        roaming._fovAtMaxDistance = 44f;
        roaming._stickAppliedVelocity = 60f;
        // With a gamepad's triggers, the camera zooms at full speed and slows down before the end of its range.
        roaming._gamepadZoomMaxSpeedByDistanceToMinCurve = AnimationCurve.Linear((0f, 0.15f), (0.25f, 1f), (1f, 1f));
        // The mirror image of the curve above, with its slow part at 1 instead of 0. Swapping the
        // two would slow the zoom at the wrong ends.
        roaming._gamepadZoomMaxSpeedByDistanceToMaxCurve = AnimationCurve.Linear((0f, 1f), (0.75f, 1f), (1f, 0.15f));
        // The height sets how far a travel rises above its straight line. "First view" has 0 and
        // so no arc.
        map._cameraTravel = Travels("Travel", 10f);
        map._cameraDezoom = Travels("First view", 0f);
        map._cameraNewZone = Travels("New zone", 14f);

        SceneObject Eye(string name, bool sound)
        {
            // Deactivated before the components are added, so that they don't begin to work while
            // they are being set up.
            SceneObject eye = level.Child(name, new Vector3(-50f, 60f, -90f), new Vector3(45f, 0f, 0f)).Deactivate();
            eye.With<Camera>(static camera =>
                {
                    camera._near = 1f;
                    camera._far = 700f;
                    camera._fieldOfView = 46f;
                    // RaceChoice owns this mask and also adds objects to the level, so the layers
                    // have to be changed there.
                    camera._cullingMask = RaceChoice.MapMask;
                })
                .With<SunShadows>(static shadows =>
                {
                    // Reaches beyond the greatest viewing distance of 140, so the point the camera
                    // looks at still has shadows when zoomed out.
                    shadows._distance = 190f;
                    shadows._resolution = 2048;
                })
                .With<ZorvikCamera>();
            return sound ? eye.With<SoundListener>() : eye;
        }

        CameraTravelParabolic Travels(string name, float height)
        {
            CameraTravelParabolic travel = Eye(name, sound: false).GetOrAdd<CameraTravelParabolic>();
            // The travel moves the camera on its own object, which Eye has already added.
            travel._camera = travel.GetComponent<Camera>()!;
            travel._speedCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
            // Goes from 0 to 1 halfway and back to 0, so a travel leaves and arrives without a
            // jump in height.
            travel._parabolicCurve = AnimationCurve.Smooth((0f, 0f), (0.5f, 1f), (1f, 0f));
            travel._parabolicHeight = height;
            return travel;
        }
    }

    /// <summary>
    /// Builds the canvas from back to front, because elements added later lie in front of earlier
    /// ones. It needs map._cameraFreeRoam, and it sets map._daridIconMenu and map._headerMenu for
    /// the steps further down.
    /// </summary>
    private static void AddScreen(SceneObject level, global::Map.Map map, ContentOutput content)
    {
        Canvas screen = LevelRoot.Screen(level);
        // The first use of MapPictures in this method draws the whole sheet, if nothing has used
        // the class before.
        screen.SceneObject.AddComponent<UIMapHelper>()._daridIconParameters = MapPictures.Parameters;
        // Keeps icons from showing through the header.
        UiRect window = UiKit.Box(screen, "Below the header").Fill(top: SceneHeader.Height);
        window.SceneObject.AddComponent<RectMask>();
        // The negative top undoes the window's offset. The icons' area therefore covers the full
        // screen again and matches the camera's picture, while the mask still cuts it off below
        // the header.
        UiRect icons = UiKit.Box(window, "Icons").Fill(top: -SceneHeader.Height);
        icons.SceneObject.AddComponent<CanvasGroup>();
        var menu = map._daridIconMenu = icons.SceneObject.AddComponent<UIMapDaridIconMenu>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        menu._fadeDuration = UiStyle.FadeSeconds;
        menu._worldCamera = map._cameraFreeRoam.GetComponent<Camera>();
        menu._canvas = screen;
        icons.SceneObject.AddComponent<UIDaridIconMenuCameraChanger>();
        // The four parents are created from back to front: lines, places, events, then the
        // cursor's sight. Another order would draw the lines over the icons.
        menu._iconParentLine = UiKit.Box(icons, "Lines").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f);
        menu._iconsParent = UiKit.Box(icons, "Places").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f);
        menu._iconParentFlashEvent = UiKit.Box(icons, "Events").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f);
        menu._cursorParent = UiKit.Box(icons, "Sights").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        // The area reaches up behind the header, so the menu has to know how much of its top is
        // hidden.
        menu._paddingTop = SceneHeader.Height;
        menu._glowColorA = UiStyle.Accent;
        menu._glowColorB = UiStyle.Gold;
        menu._glowColorC = UiStyle.Good;
        menu._glowColorD = UiStyle.Sky;
        menu._completeSoloScaleByScreenSizeCurve = AnimationCurve.Linear((0f, 0.8f), (40f, 0.7f));

        var orderer = menu._iconsParent.SceneObject.AddComponent<UIDaridIconOrderer>();
        orderer._daridIconMenu = menu;
        orderer._orderIconsByDistance = UIDaridIconOrderer.OrderByDistanceFrequency.EachFrame;
        orderer._scaleIconsByDistance = true;
        orderer._maxScaleMinDistance = 70f;
        orderer._minScaleMaxDistance = 200f;
        orderer._minimumScale = 0.62f;
        orderer._textFade = true;
        // The text comes in at 0.92 and goes out at 0.96. The space between them keeps it from
        // flickering when the camera rests near one limit. The expander below uses the same two
        // values, so that the text and the icon's size change together; adjust them as pairs.
        orderer._textFadeInDistanceRatio = 0.92f;
        orderer._textFadeOutDistanceRatio = 0.96f;
        var expander = menu._iconsParent.SceneObject.AddComponent<UIDaridIconExpandAnimator>();
        expander._daridIconMenu = menu;
        expander._canvasScaler = screen.GetComponent<CanvasScaler>()!;
        expander._animExpandDistanceRatio = 0.92f;
        expander._animCollapseDistanceRatio = 0.96f;
        var culler = icons.SceneObject.AddComponent<UIDaridIconFrustumCuller>();
        culler._map = map;
        culler._daridIconMenu = menu;
        culler._daridIconTypeFilter = [UIMapDaridIconMenu.MapDaridIconType.RaceSolo, UIMapDaridIconMenu.MapDaridIconType.ChampionshipSolo];
        // Comes after the orderer and the expander, since the icon templates receive both.
        MapIcons.Add(menu, UiKit.Box(screen, "Templates"), orderer, expander);
        map._shortcutsMenu = MapShortcuts.Add(screen);
        map._carEvents = CarEventScreen.Add(screen);
        map._championshipMenu = ChampionshipPanel.Add(screen, content);
        map._chooseRaceMenu = RaceChoice.Add(screen, level, content);

        // Added after the panels above, so that it lies in front of them. The stars below need it
        // as their parent.
        map._headerMenu = SceneHeader.Add(screen);
        // The box is 160 wide: the counter takes 110 on the left and the star 40 on the right,
        // which leaves 10 between them.
        UiRect stars = UiKit.Box(map._headerMenu, "Stars").At(UiAnchor.MiddleCenter, 320f, 0f, 160f, SceneHeader.Height);
        UiKit.Shape(stars, MapPictures.Star, Color.White, "Star").At(UiAnchor.MiddleRight, 0f, 0f, 40f, 40f);
        map._headerMenu._playerStars = stars.Counter(Consumable.Count).At(UiAnchor.MiddleLeft, 0f, 0f, 110f, SceneHeader.Height);
        map._challengesMenu = ChallengeList.Add(screen, level, content);
        // Reads map._daridIconMenu and its cursor parent, so both have to be set by now.
        AddCursor(screen, map);
        // LeagueManager creates its menus beside itself, in front of all other menus.
        SceneObject league = UiKit.Box(UiKit.Box(screen, "League").Fill(), "Manager").SceneObject;
        // The outer "League" box fills the screen and gives the menus created beside the manager a
        // parent of full size.
        var manager = league.AddComponent<LeagueManager>();
        manager._showRewardsAtMenuOpening = true;
        manager._rewardMenuOrder = [LeagueRewardType.Daily, LeagueRewardType.CompetitionEnd, LeagueRewardType.SeasonEnd];
        league.AddComponent<LeaguePushHandler>();
        // Comes last because it connects the header and the icon menu, which both have to exist.
        var flow = screen.SceneObject.AddComponent<MapUIFlowManager>();
        flow._headerHandler = map._headerMenu;
        flow._mapMenuHandler = menu;
    }

    /// <summary>Adds the cursor for gamepads and keys, which moves over the land and selects the nearest icon.</summary>
    private static void AddCursor(Canvas screen, global::Map.Map map)
    {
        UIMapDaridIconMenu menu = map._daridIconMenu;
        // The visible sight lies in the menu's front layer, while the navigator sits on a separate
        // object, "Cursor", and moves the sight through _sightRoot.
        UiRect sight = UiKit.Box(menu._cursorParent!, "Sight").At(UiAnchor.MiddleCenter, 0f, 0f, 64f, 64f);
        sight.SceneObject.AddComponent<Selectable>();
        UiKit.Shape(sight, UiShapes.Ring, Color.White).Fill();
        UiKit.Shape(sight, UiShapes.Disc, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        var cursor = UiKit.Box(menu, "Cursor").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f).SceneObject.AddComponent<CursorNavigator>();
        cursor._sightRoot = sight;
        // The cast holds because UiKit.Box creates objects whose transform is a UiRect.
        cursor._cursorBaseRoot = (UiRect)cursor.Transform;
        cursor._sigthCanvas = screen;
        cursor._sightFader = screen.Fader(sight);
        cursor._curveCursorMaxSpeedByDelta = cursor._curveCursorAccelerationByDelta = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        cursor._cursorMaxSpeed = 1100f;
        // At full acceleration, the cursor reaches its top speed after 1100 / 2400, or about 0.46
        // seconds.
        cursor._cursorMaxAcceleration = 2400f;
        cursor._sreenMoveMargin = new Vector2(420f, 260f);
        // Sits on the navigator's object and links it to the icon menu, so that the selection
        // follows the cursor.
        var selector = cursor.SceneObject.AddComponent<CursorDaridIconSelector>();
        selector._cursorNavigator = cursor;
        selector._daridIconMenu = menu;
        selector._mapCursorSelectionTemplate = MakeFrame(screen);
        map._cursorNavigator = cursor;
        map._cursorDaridIconSelector = selector;
    }

    /// <summary>Creates four corners around the selected icon.</summary>
    private static MapCursorSelection MakeFrame(Canvas screen)
    {
        // The frame is a template for the selector and is 80 wide, so its sides lie 40 from the
        // centre, the same as _baseDistance below.
        UiRect root = UiKit.Box(screen, "Frame").At(UiAnchor.MiddleCenter, 0f, 0f, 80f, 80f);
        var frame = root.SceneObject.AddComponent<MapCursorSelection>();
        var corners = root.SceneObject.AddComponent<MapCursorAnimation>();
        // The four discs start on top of each other in the centre. MapCursorAnimation holds them
        // in _imageList and moves them outwards, so their positions aren't set here.
        for (int i = 0; i < 4; i++)
            corners._imageList.Add(UiKit.Shape(root, UiShapes.Disc, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 16f, 16f));
        corners._color1 = UiStyle.Gold;
        corners._color2 = Color.White;
        corners._baseDistance = 40f;
        corners._animIdleDistance = 8f;
        corners._animIdleOutCurve = corners._animInCurve = corners._animOutCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        frame._rootTransform = root;
        frame._selectionAnimations = corners;
        frame._selectionFader = root.Fader(root);
        // Uses the shared halo size of MapIcons, so that the glow fits around an icon's disc.
        frame._selectionGlow = UiKit
            .Shape(root, MapPictures.Halo, UiStyle.Gold, "Halo")
            .At(UiAnchor.MiddleCenter, 0f, 0f, MapIcons.HaloSize, MapIcons.HaloSize)
            .UiRect;
        frame._iconScaleAnimEnable = true;
        // Starts and ends at 1 with a peak of 1.14, so a selected icon swells briefly and returns
        // to its own size.
        frame._curvesIconScaleAnim = AnimationCurve.Smooth((0f, 1f), (0.45f, 1.14f), (1f, 1f));
        frame._customImageColorDark = new Color(0.78f, 0.78f, 0.78f);
        // Switched off after the setup, because this object is a template and shouldn't appear on
        // the screen itself.
        root.SceneObject.SetActive(false);
        return frame;
    }
}
