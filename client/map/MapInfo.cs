using SeasonalContent;
using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Map;

/// <summary>A place on the map: its element, whether the player may enter it, and its icon if it has one.</summary>
public sealed partial class MapInfo : Component
{
    public enum MapInfoType
    {
        None = 0,
        Championship = 1,
        Track = 2,
        DeduzazovudIrad = 3,
        CarDealer = 4,

        /// <summary>A race of a championship or a tutorial.</summary>
        Race = 5,
        Challenge = 6,
        LockedZone = 7,

        /// <summary>Unlocked, but still covered by clouds.</summary>
        NewZone = 8,
        Reward = 9,
        DailyEvent = 10,
        LeagueLandmark = 11,
        DailyEventLandmark = 12,
        Incentive = 13,
        CarEvent = 14,

        /// <summary>An invisible target for cameras.</summary>
        HotSpot = 15,
    }

    /// <summary>State of an event with a start and an end date.</summary>
    public enum MapInfoChampionshipStatut
    {
        Undefined = 0,
        Preview = 1,
        Available = 2,
        AlwaysAvailable = 3,

        /// <summary>The player has too few stars.</summary>
        Locked = 4,
        Finished = 5,
    }

    private readonly HashSet<object> _lockForAnimPreventer = [];
    private readonly List<ChampionshipLineContainer> _lineContainerList = [];

    public MapInfoType Type { get; set; } = MapInfoType.Championship;

    /// <summary>The races of a championship, or the places in an undiscovered zone.</summary>
    public List<MapInfo>? Childrens { get; set; }

    // NeededInfos: for each path that leads here, the first championship that the player hasn't validated yet. NextInfos: the championships directly
    // after this one.
    public List<MapInfo> NeededInfos { get; } = [];
    public List<MapInfo> NextInfos { get; } = [];

    /// <summary>Whether the player can't enter the place yet.</summary>
    public bool IsLocked { get; set; }
    public bool IsInCooldown { get; set; }
    public bool IsDiscovered { get; set; } = true;
    public bool IsZoneDiscovered { get; set; } = true;
    public bool IsNotEnoughStar { get; set; }
    public bool IsVisibleOverClouds { get; set; }
    public bool IsPreview { get; set; }

    /// <summary>Whether the icon ignores clicks.</summary>
    public bool NoInteraction { get; set; }

    /// <summary>ID of the element at this place.</summary>
    public int UniqueID { get; set; }
    public string IconName { get; set; } = "";

    /// <summary>The stars won so far, or the stars needed to unlock the place.</summary>
    public string IconComment { get; set; } = "";

    /// <summary>Whether the player has won all stars of the championship. False until the reward for this has been shown.</summary>
    public bool IsComplete { get; set; }

    /// <summary>Whether each of its races has at least one star.</summary>
    public bool IsValidated { get; set; }
    public MapInfoChampionshipStatut ChampionshipStatut { get; set; }
    public UIMapDaridIcon? DaridIcon { get; set; }

    /// <summary>Whether the opponents are other players.</summary>
    public bool IsPvP { get; set; }
    public bool IsRanked { get; set; }
    public string LevelName { get; set; } = "";

    // In UTC.
    public DateTime DateBegin { get; set; } = DateTime.MinValue;
    public DateTime DateEnd { get; set; } = DateTime.MaxValue;

    /// <summary>The stars won in a race, or needed for a zone.</summary>
    public int Stars { get; set; }

    /// <summary>For a reward: the <see cref="RewardList"/> that the player gets by clicking on the icon.</summary>
    public object? CustomData { get; set; }

    /// <summary>The first car on the championship's list of allowed cars. Null if the list is empty.</summary>
    public Vehicle.Description? CarDesc { get; set; }

    /// <summary>The place of the reward next to this championship.</summary>
    public MapInfo? RewardIcon { get; set; }

    /// <summary>Whether it is the first championship of its path that isn't validated.</summary>
    public bool IsCurrentPathBegin { get; set; }
    public bool HaveGlow { get; set; }
    public Element? UsedElement { get; set; }
    public Race? UsedRace { get; set; }
    public Event? UsedEvent { get; set; }
    public Map? Map { get; set; }

    /// <summary>The pool from which the icon is taken while the place is visible. Without a pool, the place keeps its icon.</summary>
    public DaridIconPool<UIMapDaridIcon, MapInfo>? PoolSystem { get; set; }
    public UIMapDaridIconMenu.MapDaridIconType DaridIconType { get; set; } = UIMapDaridIconMenu.MapDaridIconType.DeduzazovudIrad;
    public SeasonalContentAgent? SeasonalAgent { get; set; }

    public bool IsFinished() => ZorvikTime.UtcNow >= DateEnd;

    public bool IsNotStarted() => ZorvikTime.UtcNow < DateBegin;

    public bool IsLockedForAnim() => _lockForAnimPreventer.Count > 0;

    public void AddLockForAnimPreventer(object preventer) => _lockForAnimPreventer.Add(preventer);

    public void RemoveLockForAnimPreventer(object preventer) => _lockForAnimPreventer.Remove(preventer);

    /// <param name="LockChildrens">Whether to lock or unlock the races of a championship, too.</param>
    public void SetLocked(bool locked, bool LockChildrens)
    {
        IsLocked = locked;
        DaridIcon?.TextRank?.SceneObject.SetActive(!locked);
        if (!LockChildrens || Type != MapInfoType.Championship)
            return;
        foreach (MapInfo child in Childrens ?? [])
            child.SetLocked(locked, LockChildrens: false);
    }

    /// <summary>Updates the icon's countdown.</summary>
    public void OnUpdateEverySecond()
    {
        if (DaridIcon != null)
            DaridIcon.OnUpdateEverySecond();
    }

    public bool HaveLines() => _lineContainerList.Count > 0;

    public void AddLineContainer(ChampionshipLineContainer container) => _lineContainerList.Add(container);

    public void SetLinesVisible(bool enable)
    {
        foreach (ChampionshipLineContainer line in _lineContainerList)
            line.SetVisible(enable);
    }

    public void RefreshLineAnimations()
    {
        foreach (ChampionshipLineContainer line in _lineContainerList)
            line.LineIcon?.StartLineAnimation();
    }

    public void RemoveLines()
    {
        foreach (ChampionshipLineContainer line in _lineContainerList)
            line.Delete();
        _lineContainerList.Clear();
    }

    protected override void OnDestroy()
    {
        Childrens?.Clear();
        NeededInfos.Clear();
        NextInfos.Clear();
        RemoveLines();
        DestroyDaridIcon();
        PoolSystem = null;
        CarDesc = null;
        RewardIcon = null;
        CustomData = null;
        UsedEvent = null;
        Map = null;
        UsedElement = null;
        UsedRace = null;
        _lockForAnimPreventer.Clear();
        SeasonalAgent = null;
    }
}
