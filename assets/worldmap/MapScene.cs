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
    private const float MinViewDistance = 26f, MaxViewDistance = 140f;

    public override void Build(ContentOutput content)
    {
        SceneObject level = LevelRoot.Make<global::Map.Map>(SceneNames.Map);
        var map = level.GetComponent<global::Map.Map>()!;
        map._gameModeMusics = [content.From<GameMusic, SoundClip>(GameMusic.Menu)];
        (map._soundIconPop, map._soundZoneUnlock) = (MenuSounds.Of(UISoundManager.UISoundAction.ActionRelease), MenuSounds.Of(UISoundManager.UISoundAction.Congratulations));
        map._mapParameters = content.Data<MapParameters>(nameof(MapParameters), FillParameters);
        MapLand.Add(level, out MeshCollider flight);
        var placer = level.AddComponent<MapPlacer>();
        (placer._map, placer._groundList) = (map, [.. level.GetComponentsInChildren<MeshFilter>(includeInactive: true).Where(static part => part.Name == "Land")]);
        AddLight(level, map);
        map._mapClouds = MapSky.Add(level, map._mapParameters);
        map._mapInfoTransform = level.Child("Places").Transform;
        (map._decorRoot, map._decorRotatedRoot) = (level.Child("Decor").Transform, level.Child("Turned decor").Transform);
        map._colliderForCamera = flight;
        map._cameraBoundingBox = level.Child("Bounds").GetOrAdd<EditableBox>();
        map._cameraBoundingBox._size = new Vector3(250f, 10f, 180f);
        map._championshipPathTemplate = MakeUnlockTrail(level);
        AddCameras(level, map, flight);
        AddScreen(level, map, content);
        content.Scene(SceneNames.Map, level);
    }

    private static void FillParameters(MapParameters parameters)
    {
        parameters._cloudFadeCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        parameters._discoverZonePopScaleCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        parameters._camTravelDurationForDistanceCurve = AnimationCurve.Smooth((0f, 0.25f), (1f, 1f));
        (parameters._camTravelMaxDistanceFullDuration, parameters._travelCamDuration) = (120f, 2f);
        (parameters._initCamStartDistance, parameters._initCamEndDistance, parameters._initCamTravelTime) = (50f, 96f, 1.4f);
        (parameters._travelCamGenericEndDistance, parameters._travelCamRaceEndDistance, parameters._travelCamChampionshipEndDistance) = (60f, 78f, 100f);
        (parameters._travelCamLateTravelEndDistance, parameters._travelCamNewZoneEndDistance, parameters._travelCamDailyEventEndDistance) = (88f, 105f, 52f);
        (parameters._cloudHighlightColor, parameters._cloudHighlightMoveDistance) = (new Color(0.75f, 0.9f, 1f, 0.55f), 5f);
        parameters._initCamMinDistanceForCut = 90f;
        parameters._defautCameraInitPosition = new Vector3(-62f, 0f, -14f);
        parameters._dezoomIconList = [MapIconToFocusHelper.IconToFocus.LastUnfinishedChampionship, MapIconToFocusHelper.IconToFocus.NextChampionshipSolo, MapIconToFocusHelper.IconToFocus.LastChampionship];
        // The camera moves to the player's last championship or, if that is finished, to the next one.
        MapIconToFocusHelper.IconToFocus[] career = [MapIconToFocusHelper.IconToFocus.LastUnfinishedChampionshipSolo, MapIconToFocusHelper.IconToFocus.NextChampionshipSolo];
        parameters._lateTravelDefaultList = [.. career];
        parameters._lateTravelSpecificList =
        [
            // After a solo race, the menu of its championship stays open, so the camera doesn't move to another championship.
            new IconToFocusForComeFrom { _comeFrom = MapIconToFocusHelper.ComeFrom.RaceSolo, _iconToFocusList = [MapIconToFocusHelper.IconToFocus.NextRaceSolo] },
            new IconToFocusForComeFrom { _comeFrom = MapIconToFocusHelper.ComeFrom.RacePvP, _iconToFocusList = [MapIconToFocusHelper.IconToFocus.LastChampionshipPvP, .. career] },
            new IconToFocusForComeFrom { _comeFrom = MapIconToFocusHelper.ComeFrom.DailyEvent, _iconToFocusList = [MapIconToFocusHelper.IconToFocus.NextDailyEvent, .. career] },
            new IconToFocusForComeFrom { _comeFrom = MapIconToFocusHelper.ComeFrom.CarEvent, _iconToFocusList = [MapIconToFocusHelper.IconToFocus.LastCarEvent] },
        ];
    }

    /// <summary>Adds the light of a late afternoon. The sun is behind the camera, so that the sea doesn't dazzle.</summary>
    private static void AddLight(SceneObject level, global::Map.Map map)
    {
        SceneObject light = new Landscape
        {
            SunHeight = 32f, SunAzimuth = 58f, Sun = new Color(1f, 0.88f, 0.7f), SunStrength = 1.4f, LightFromAbove = Color.FromHex(0x8A9CC8),
            Horizon = Color.FromHex(0xF0D9BE), FogStart = 190f, FogEnd = 900f,
        }.MakeLight();
        light.GetComponent<RenderSettings>()!._postProcessEffects.Add(PictureEffects.Vignette(0.4f));
        light.Transform.SetParent(level.Transform, keepWorldPlace: false);
        map._sceneLight = light.GetComponentInChildren<Light>(includeInactive: true)!.Transform;
        QualityProfiles.Apply(level, GraphicsLevelType.Map);
    }

    /// <summary>Creates the trail that flies to a newly unlocked championship, with sparks at its tip.</summary>
    private static Trail MakeUnlockTrail(SceneObject level)
    {
        SceneObject holder = level.Child("Way").Deactivate();
        Trail way = holder.GetOrAdd<Trail>();
        (way._createOnStart, way._completion, way._trailWidth, way._subDivisionCount) = (false, 0f, 0.7f, 32);
        (way._tangentStart, way._tangentEnd) = (Vector3.Up * 16f, Vector3.Up * 16f);
        (way._color, way._material) = (UiStyle.Gold, new Material(Shader.Find(GameShaders.Trail)!) { Name = "Way" });
        ParticleSystem tip = ParticleRecipes.Sparks("Tip", UiStyle.Gold);
        (tip._startSize, tip._stretch) = (new(0.3f, 0.7f), 0.1f);
        tip.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        TrailAnimator growth = holder.Child("Growth").GetOrAdd<TrailAnimator>();
        (growth._trail, growth._particule1, growth._moveCurve) = (way, tip, AnimationCurve.Smooth((0f, 0f), (1f, 1f)));
        (growth._duration, growth._autoStart) = (1.8f, false);
        return way;
    }

    private static void AddCameras(SceneObject level, global::Map.Map map, MeshCollider flight)
    {
        CameraFreeRoam roaming = map._cameraFreeRoam = Eye("Camera", sound: true).GetOrAdd<CameraFreeRoam>();
        roaming._aimCollider = flight;
        (roaming._minDistance, roaming._maxDistance, roaming._startingDistanceRatio) = (MinViewDistance, MaxViewDistance, 0.5f);
        (roaming._pitchAtMinDistance, roaming._pitchAtMaxDistance, roaming._fovAtMinDistance, roaming._fovAtMaxDistance) = (34f, 56f, 48f, 44f);
        roaming._stickAppliedVelocity = 60f;
        // With a gamepad's triggers, the camera zooms at full speed and slows down before the end of its range.
        roaming._gamepadZoomMaxSpeedByDistanceToMinCurve = AnimationCurve.Linear((0f, 0.15f), (0.25f, 1f), (1f, 1f));
        roaming._gamepadZoomMaxSpeedByDistanceToMaxCurve = AnimationCurve.Linear((0f, 1f), (0.75f, 1f), (1f, 0.15f));
        (map._cameraTravel, map._cameraDezoom, map._cameraNewZone) = (Travels("Travel", 10f), Travels("First view", 0f), Travels("New zone", 14f));

        SceneObject Eye(string name, bool sound)
        {
            SceneObject eye = level.Child(name, new Vector3(-50f, 60f, -90f), new Vector3(45f, 0f, 0f)).Deactivate();
            eye.With<Camera>(static camera => (camera._near, camera._far, camera._fieldOfView, camera._cullingMask) = (1f, 700f, 46f, RaceChoice.MapMask))
                .With<SunShadows>(static shadows => (shadows._distance, shadows._resolution) = (190f, 2048)).With<ZorvikCamera>();
            return sound ? eye.With<SoundListener>() : eye;
        }

        CameraTravelParabolic Travels(string name, float height)
        {
            CameraTravelParabolic travel = Eye(name, sound: false).GetOrAdd<CameraTravelParabolic>();
            travel._camera = travel.GetComponent<Camera>()!;
            (travel._speedCurve, travel._parabolicCurve) = (AnimationCurve.Smooth((0f, 0f), (1f, 1f)), AnimationCurve.Smooth((0f, 0f), (0.5f, 1f), (1f, 0f)));
            travel._parabolicHeight = height;
            return travel;
        }
    }

    private static void AddScreen(SceneObject level, global::Map.Map map, ContentOutput content)
    {
        Canvas screen = LevelRoot.Screen(level);
        screen.SceneObject.AddComponent<UIMapHelper>()._daridIconParameters = MapPictures.Parameters;
        // Keeps icons from showing through the header.
        UiRect window = UiKit.Box(screen, "Below the header").Fill(top: SceneHeader.Height);
        window.SceneObject.AddComponent<RectMask>();
        UiRect icons = UiKit.Box(window, "Icons").Fill(top: -SceneHeader.Height);
        icons.SceneObject.AddComponent<CanvasGroup>();
        var menu = map._daridIconMenu = icons.SceneObject.AddComponent<UIMapDaridIconMenu>();
        (menu._defaultBehaviourOnEnable, menu._fadeDuration, menu._worldCamera, menu._canvas) = (MenuEnableBehaviour.Show, UiStyle.FadeSeconds, map._cameraFreeRoam.GetComponent<Camera>(), screen);
        icons.SceneObject.AddComponent<UIDaridIconMenuCameraChanger>();
        menu._iconParentLine = UiKit.Box(icons, "Lines").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f);
        menu._iconsParent = UiKit.Box(icons, "Places").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f);
        menu._iconParentFlashEvent = UiKit.Box(icons, "Events").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f);
        menu._cursorParent = UiKit.Box(icons, "Sights").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        menu._paddingTop = SceneHeader.Height;
        (menu._glowColorA, menu._glowColorB, menu._glowColorC, menu._glowColorD) = (UiStyle.Accent, UiStyle.Gold, UiStyle.Good, UiStyle.Sky);
        menu._completeSoloScaleByScreenSizeCurve = AnimationCurve.Linear((0f, 0.8f), (40f, 0.7f));

        var orderer = menu._iconsParent.SceneObject.AddComponent<UIDaridIconOrderer>();
        (orderer._daridIconMenu, orderer._orderIconsByDistance, orderer._scaleIconsByDistance) = (menu, UIDaridIconOrderer.OrderByDistanceFrequency.EachFrame, true);
        (orderer._maxScaleMinDistance, orderer._minScaleMaxDistance, orderer._minimumScale) = (70f, 200f, 0.62f);
        (orderer._textFade, orderer._textFadeInDistanceRatio, orderer._textFadeOutDistanceRatio) = (true, 0.92f, 0.96f);
        var expander = menu._iconsParent.SceneObject.AddComponent<UIDaridIconExpandAnimator>();
        (expander._daridIconMenu, expander._canvasScaler) = (menu, screen.GetComponent<CanvasScaler>()!);
        (expander._animExpandDistanceRatio, expander._animCollapseDistanceRatio) = (0.92f, 0.96f);
        var culler = icons.SceneObject.AddComponent<UIDaridIconFrustumCuller>();
        (culler._map, culler._daridIconMenu) = (map, menu);
        culler._daridIconTypeFilter = [UIMapDaridIconMenu.MapDaridIconType.RaceSolo, UIMapDaridIconMenu.MapDaridIconType.ChampionshipSolo];
        MapIcons.Add(menu, UiKit.Box(screen, "Templates"), orderer, expander);
        map._shortcutsMenu = MapShortcuts.Add(screen);
        map._carEvents = CarEventScreen.Add(screen);
        map._championshipMenu = ChampionshipPanel.Add(screen, content);
        map._chooseRaceMenu = RaceChoice.Add(screen, level, content);

        map._headerMenu = SceneHeader.Add(screen);
        UiRect stars = UiKit.Box(map._headerMenu, "Stars").At(UiAnchor.MiddleCenter, 320f, 0f, 160f, SceneHeader.Height);
        UiKit.Shape(stars, MapPictures.Star, Color.White, "Star").At(UiAnchor.MiddleRight, 0f, 0f, 40f, 40f);
        map._headerMenu._playerStars = stars.Counter(Consumable.Count).At(UiAnchor.MiddleLeft, 0f, 0f, 110f, SceneHeader.Height);
        map._challengesMenu = ChallengeList.Add(screen, level, content);
        AddCursor(screen, map);
        // LeagueManager creates its menus beside itself, in front of all other menus.
        SceneObject league = UiKit.Box(UiKit.Box(screen, "League").Fill(), "Manager").SceneObject;
        var manager = league.AddComponent<LeagueManager>();
        (manager._showRewardsAtMenuOpening, manager._rewardMenuOrder) = (true, [LeagueRewardType.Daily, LeagueRewardType.CompetitionEnd, LeagueRewardType.SeasonEnd]);
        league.AddComponent<LeaguePushHandler>();
        var flow = screen.SceneObject.AddComponent<MapUIFlowManager>();
        (flow._headerHandler, flow._mapMenuHandler) = (map._headerMenu, menu);
    }

    /// <summary>Adds the cursor for gamepads and keys, which moves over the land and selects the nearest icon.</summary>
    private static void AddCursor(Canvas screen, global::Map.Map map)
    {
        UIMapDaridIconMenu menu = map._daridIconMenu;
        UiRect sight = UiKit.Box(menu._cursorParent!, "Sight").At(UiAnchor.MiddleCenter, 0f, 0f, 64f, 64f);
        sight.SceneObject.AddComponent<Selectable>();
        UiKit.Shape(sight, UiShapes.Ring, Color.White).Fill();
        UiKit.Shape(sight, UiShapes.Disc, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f);
        var cursor = UiKit.Box(menu, "Cursor").At(UiAnchor.MiddleCenter, 0f, 0f, 10f, 10f).SceneObject.AddComponent<CursorNavigator>();
        (cursor._sightRoot, cursor._cursorBaseRoot, cursor._sigthCanvas, cursor._sightFader) = (sight, (UiRect)cursor.Transform, screen, screen.Fader(sight));
        cursor._curveCursorMaxSpeedByDelta = cursor._curveCursorAccelerationByDelta = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        (cursor._cursorMaxSpeed, cursor._cursorMaxAcceleration, cursor._sreenMoveMargin) = (1100f, 2400f, new Vector2(420f, 260f));
        var selector = cursor.SceneObject.AddComponent<CursorDaridIconSelector>();
        (selector._cursorNavigator, selector._daridIconMenu, selector._mapCursorSelectionTemplate) = (cursor, menu, MakeFrame(screen));
        (map._cursorNavigator, map._cursorDaridIconSelector) = (cursor, selector);
    }

    /// <summary>Creates four corners around the selected icon.</summary>
    private static MapCursorSelection MakeFrame(Canvas screen)
    {
        UiRect root = UiKit.Box(screen, "Frame").At(UiAnchor.MiddleCenter, 0f, 0f, 80f, 80f);
        var frame = root.SceneObject.AddComponent<MapCursorSelection>();
        var corners = root.SceneObject.AddComponent<MapCursorAnimation>();
        for (int i = 0; i < 4; i++) corners._imageList.Add(UiKit.Shape(root, UiShapes.Disc, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 16f, 16f));
        (corners._color1, corners._color2, corners._baseDistance, corners._animIdleDistance) = (UiStyle.Gold, Color.White, 40f, 8f);
        corners._animIdleOutCurve = corners._animInCurve = corners._animOutCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        (frame._rootTransform, frame._selectionAnimations, frame._selectionFader) = (root, corners, root.Fader(root));
        frame._selectionGlow = UiKit.Shape(root, MapPictures.Halo, UiStyle.Gold, "Halo").At(UiAnchor.MiddleCenter, 0f, 0f, MapIcons.HaloSize, MapIcons.HaloSize).UiRect;
        (frame._iconScaleAnimEnable, frame._curvesIconScaleAnim) = (true, AnimationCurve.Smooth((0f, 1f), (0.45f, 1.14f), (1f, 1f)));
        frame._customImageColorDark = new Color(0.78f, 0.78f, 0.78f);
        root.SceneObject.SetActive(false);
        return frame;
    }
}
