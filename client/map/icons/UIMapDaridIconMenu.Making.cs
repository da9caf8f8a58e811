/*
 * Builds map icons and connecting lines from templates. A place either gets its icon at once
 * through CreateDaridIcon, or only a reference to a pool, whose callback builds the icon later.
 * Both ways meet in InstanciateIcon, which picks the template by type and attaches the clone to
 * the 2D or the 3D canvas. Lines follow the same two ways and are also kept in a list for lookup.
 * InitializePools must run before the pools are used, since it attaches their callbacks, and
 * UninitializePools ends that cycle.
 */
using Map;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

// Creates the icons. Icons of races, championships and lines are reused after they are hidden.
public sealed partial class UIMapDaridIconMenu
{
    /// <summary>
    /// Decides which template GetTemplate returns. Count is not a type: the types run from 0 to 21,
    /// so it is 22 and has to grow with each added type.
    /// </summary>
    public enum MapDaridIconType
    {
        CarDealer = 0,
        DeduzazovudIrad = 1,
        ChampionshipSolo = 2,
        ChampionshipPvP = 3,
        ChampionshipPvpTicket = 4,
        RaceSolo = 5,
        RacePvP = 6,
        RacePvPTicket = 7,
        RaceChallenge = 8,
        RaceEventPvp = 9,
        RaceEventSolo = 10,
        LockedZone = 11,
        NewZone = 12,
        RaceSoloLine = 13,
        Reward = 14,
        RaceDailyEvent = 15,
        LeagueLandmark = 16,
        DailyEventLandmark = 17,
        ChampionshipRanked = 18,
        Incentive = 19,
        CarEvent = 20,
        HotSpot = 21,
        Count = 22,
    }

    /// <summary>Draws the icons of daily events above all others.</summary>
    private const int FlashEventOrder = 2;

    /// <summary>
    /// Sorts the 3D canvas of a line behind that of a daily event, -1 against 2. It is not applied
    /// in 2D.
    /// </summary>
    private const int LineOrder = -1;

    [Authored]
    internal UIMapDaridIcon? _iconCarDealer;

    [Authored]
    internal UIMapDaridIcon? _iconPerformanceShop;

    [Authored]
    internal UIMapDaridIcon? _iconChampionship;

    [Authored]
    internal UIMapDaridIcon? _iconChampionshipRanked;

    [Authored]
    internal UIMapDaridIcon? _iconRaceSolo;

    [Authored]
    internal UIMapDaridIcon? _iconRacePvP;

    [Authored]
    internal UIMapDaridIcon? _iconRaceChallenge;

    [Authored]
    internal UIMapDaridIcon? _iconRaceFlashEvent;

    [Authored]
    internal UIMapDaridIcon? _iconReward;

    [Authored]
    internal UIMapDaridIcon? _iconLeagueLandmark;

    [Authored]
    internal UIMapDaridIcon? _iconDailyEventLandmark;

    [Authored]
    internal UIMapDaridIcon? _iconCarEvent;

    [Authored]
    internal UIMapDaridIcon? _iconHotSpot;

    [Authored]
    internal UIDaridIconLine? _raceSoloLine;

    [Authored]
    internal UiRect? _iconParentLine;

    [Authored]
    internal UiRect? _iconParentFlashEvent;

    [Authored]
    internal Transform? _iconParent3DLines;

    [Authored]
    internal Transform? _iconParent3DFlashEvent;

    /// <summary>
    /// Holds the lines made by CreateLineDaridIcon, pooled or not, so that FindLineContainer can
    /// search them.
    /// </summary>
    private readonly List<ChampionshipLineContainer> _soloLines = [];
    /// <summary>
    /// The pools made here have no creation callback until InitializePools adds it.
    /// </summary>
    private DaridIconPool<UIMapDaridIcon, MapInfo>? _raceSoloPool = new();
    private DaridIconPool<UIMapDaridIcon, MapInfo>? _championshipPool = new();
    private DaridIconPool<UIDaridIconLine, ChampionshipLineContainer>? _linePool = new();

    public DaridIconPool<UIMapDaridIcon, MapInfo>? ChampionshipPool => _championshipPool;
    public Transform? IconParent3DFlashEvent => _iconParent3DFlashEvent.Alive;

    /// <summary>Creates the pools. Required each time the map opens, because closing deletes them.</summary>
    public void InitializePools()
    {
        // Existing pools are kept, as on the first call, and new ones are made only after
        // UninitializePools. The callbacks below are added on each call, so call this once per
        // cycle; a second call in a row would register them twice.
        _raceSoloPool ??= new DaridIconPool<UIMapDaridIcon, MapInfo>();
        _championshipPool ??= new DaridIconPool<UIMapDaridIcon, MapInfo>();
        _linePool ??= new DaridIconPool<UIDaridIconLine, ChampionshipLineContainer>();
        _raceSoloPool.ObjectInstanciate += InstanciatePooledIcon;
        _championshipPool.ObjectInstanciate += InstanciatePooledIcon;
        _linePool.ObjectInstanciate += InstanciateLineIcon;
    }

    public void UninitializePools()
    {
        _raceSoloPool?.Delete();
        _championshipPool?.Delete();
        _linePool?.Delete();
        // The null is what makes the next InitializePools create fresh pools.
        _raceSoloPool = null;
        _championshipPool = null;
        _linePool = null;
    }

    public void InitializeIconParents()
    {
        // The 2D parents and the 3D parents are never active together. Parents that are not
        // assigned are skipped.
        Activate(_iconParentLine, !_use3dCanvas);
        Activate(_iconParentFlashEvent, !_use3dCanvas);
        Activate(_iconParent3D, _use3dCanvas);
        Activate(_iconParent3DLines, _use3dCanvas);
        Activate(_iconParent3DFlashEvent, _use3dCanvas);

        static void Activate(Transform? parent, bool isActive)
        {
            if (parent != null)
                parent.SceneObject.SetActive(isActive);
        }
    }

    /// <summary>Creates the icon of a race, or lets the pool create it as soon as the race is visible.</summary>
    public void CreateRaceIcon(MapInfo raceInfo, global::Map.Map map)
    {
        // Set before the branch, because both the direct way and the pool's callback choose the
        // template by this type.
        raceInfo.DaridIconType = MapDaridIconType.RaceSolo;
        if (_useRacePools)
        {
            // The race starts without an icon; the pool builds one through InstanciatePooledIcon
            // when it needs a new object.
            raceInfo.DaridIcon = null;
            raceInfo.PoolSystem = _raceSoloPool;
        }
        else
            CreateDaridIcon(raceInfo, map);
    }

    /// <summary>Creates the icon of a championship in a locked zone. The icon is only visible while the cloud over the zone is highlighted.</summary>
    public void CreatePreviewIcon(MapInfo championship, global::Map.Map map)
    {
        // The type is not set here as it is for races, so DaridIconType must already be right.
        // Visible is changed only on the way without a pool.
        if (_useChampionshipPool)
        {
            championship.DaridIcon = null;
            championship.PoolSystem = _championshipPool;
            return;
        }
        CreateDaridIcon(championship, map);
        championship.Visible = false;
    }

    /// <summary>
    /// For a type without a template nothing is created and Initialize is skipped, so the place
    /// gets no icon.
    /// </summary>
    public void CreateDaridIcon(MapInfo mapInfo, global::Map.Map map) =>
        InstanciateIcon(mapInfo, mapInfo.DaridIconType, mapInfo.Transform)?.Initialize(mapInfo, map);

    public UIMapDaridIcon? InstanciateIcon(MapInfo mapInfo) => InstanciateIcon(mapInfo, mapInfo.DaridIconType, mapInfo.Transform);

    /// <summary>Creates an icon that follows a transform. The caller must then initialise the icon. Returns null for types without an icon.</summary>
    public UIMapDaridIcon? InstanciateIcon(MapInfo mapInfo, MapDaridIconType type, Transform followedTransform)
    {
        // The pattern ignores overloaded operators while == uses them, so a template that merely
        // compares equal to null is refused too.
        if (GetTemplate(type) is not { } template || template == null)
            return null;
        // Only daily events get their own parent and, in 3D, the raised sorting order; other types
        // pass null as parent.
        bool flies = type == MapDaridIconType.RaceDailyEvent;
        UIMapDaridIcon icon = Clone(template);
        icon.Name = mapInfo.Name;
        if (_use3dCanvas)
        {
            AddIcon3D(icon, followedTransform, flies ? _iconParent3DFlashEvent : null, _canvas3D!, yawAngle: 0f);
            if (flies)
                icon.Canvas3d!.Canvas.SortingOrder = FlashEventOrder;
        }
        else
        {
            // Only the 2D way sets the followed transform here; in 3D it is handed to AddIcon3D.
            icon.FollowedTransform = followedTransform;
            AddIcon2D(icon, flies ? _iconParentFlashEvent : null);
        }
        icon.SceneObject.SetActive(true);
        return icon;
    }

    /// <summary>
    /// Needs the line template and, in 3D, a container whose start place is already set.
    /// CreateLineDaridIcon therefore initialises the container first.
    /// </summary>
    public UIDaridIconLine InstanciateLineIcon(ChampionshipLineContainer container)
    {
        UIDaridIconLine line = Clone(_raceSoloLine!);
        if (_use3dCanvas)
        {
            AddIcon3D(line, container.FollowedMapInfoStart!.Transform, _iconParent3DLines, _canvas3DNoRay!, yawAngle: 0f);
            line.AutoUpdatePosition = false;
            line.Canvas3d!.Canvas.SortingOrder = LineOrder;
        }
        else
            AddIcon2D(line, _iconParentLine);
        // Unlike a place icon, a line is returned inactive, and whoever uses it must show it.
        line.SceneObject.SetActive(false);
        line.SetCameraFreeRoam(GetCameraFreeRoam());
        return line;
    }

    /// <summary>Creates a line to a race from each visible race that unlocks it.</summary>
    public void CreateLineDaridIcon(MapInfo champInfo, MapInfo raceInfo, List<MapRace> visibleNeededRacesToUnlock)
    {
        foreach (MapRace needed in visibleNeededRacesToUnlock)
        {
            // Only a child of the same championship can be the start of a line. If two races are
            // needed and one of them belongs elsewhere, one line is created; without children
            // there are none.
            if (champInfo.Childrens?.Find(child => child.UniqueID == needed.UniqueID) is not { } start)
                continue;
            var line = new ChampionshipLineContainer();
            champInfo.AddLineContainer(line);
            line.Initialize(champInfo, start, raceInfo, _useLinePool ? _linePool : null);
            _soloLines.Add(line);
            // A pooled line stops here without an icon, since the container was given the pool.
            // Otherwise the icon is built and handed over at once.
            if (_useLinePool)
                continue;
            UIDaridIconLine icon = InstanciateLineIcon(line);
            icon.Initialize(start.Transform, raceInfo.Transform);
            line.SetIconInstance(icon);
        }
    }

    /// <summary>
    /// Compares by reference and by direction: a line from one race to another is not found with
    /// the two swapped. Returns null if there is no match.
    /// </summary>
    public ChampionshipLineContainer? FindLineContainer(MapInfo mapInfoStart, MapInfo mapInfoEnd) =>
        _soloLines.Find(line =>
            ReferenceEquals(line.FollowedMapInfoStart, mapInfoStart) && ReferenceEquals(line.FollowedMapInfoEnd, mapInfoEnd)
        );

    /// <summary>
    /// The pool's callback has to deliver an icon, so a missing template becomes an exception here.
    /// A place of type NewZone, for example, would throw.
    /// </summary>
    private UIMapDaridIcon InstanciatePooledIcon(MapInfo mapInfo) =>
        InstanciateIcon(mapInfo) ?? throw new InvalidOperationException($"{mapInfo.DaridIconType} has no icon");

    /// <summary>
    /// Some types share a template, such as the three solo and PvP championship types.
    /// RaceEventPvp, RaceEventSolo, NewZone, RaceSoloLine and Incentive have none and give null, as
    /// does a template field that was left empty. A new type needs its own case here to get an
    /// icon.
    /// </summary>
    private UIMapDaridIcon? GetTemplate(MapDaridIconType type) =>
        type switch
        {
            MapDaridIconType.CarDealer => _iconCarDealer,
            MapDaridIconType.DeduzazovudIrad => _iconPerformanceShop,
            MapDaridIconType.ChampionshipSolo or MapDaridIconType.ChampionshipPvP or MapDaridIconType.ChampionshipPvpTicket =>
                _iconChampionship,
            MapDaridIconType.RaceSolo => _iconRaceSolo,
            MapDaridIconType.RacePvP or MapDaridIconType.RacePvPTicket => _iconRacePvP,
            MapDaridIconType.RaceChallenge => _iconRaceChallenge,
            MapDaridIconType.LockedZone or MapDaridIconType.Reward => _iconReward,
            MapDaridIconType.RaceDailyEvent => _iconRaceFlashEvent,
            MapDaridIconType.LeagueLandmark => _iconLeagueLandmark,
            MapDaridIconType.DailyEventLandmark => _iconDailyEventLandmark,
            MapDaridIconType.ChampionshipRanked => _iconChampionshipRanked,
            MapDaridIconType.CarEvent => _iconCarEvent,
            MapDaridIconType.HotSpot => _iconHotSpot,
            _ => null,
        };
}
