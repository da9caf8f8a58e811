using SeasonalContent;
using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Map;

/// <summary>A place on the map: what stands there, whether the player may enter it, and its icon while it has one.</summary>
public sealed partial class MapInfo : Component
{
    public enum MapInfoType
    {
        None = 0,
        Championship = 1,
        Track = 2,
        DeduzazovudIrad = 3,
        CarDealer = 4,

        /// <summary>A race of a championship, or one that teaches.</summary>
        Race = 5,
        Challenge = 6,
        LockedZone = 7,

        /// <summary>Open, but its clouds haven't gone yet.</summary>
        NewZone = 8,
        Reward = 9,
        DailyEvent = 10,
        LeagueLandmark = 11,
        DailyEventLandmark = 12,
        Incentive = 13,
        CarEvent = 14,

        /// <summary>Nothing is seen there: cameras travel to it.</summary>
        HotSpot = 15,
    }

    /// <summary>Where an event stands that takes place for a time.</summary>
    public enum MapInfoChampionshipStatut
    {
        Undefined = 0,
        Preview = 1,
        Available = 2,
        AlwaysAvailable = 3,

        /// <summary>Too few stars.</summary>
        Locked = 4,
        Finished = 5,
    }

    private readonly HashSet<object> _lockForAnimPreventer = [];
    private readonly List<ChampionshipLineContainer> _lineContainerList = [];

    public MapInfoType Type { get; set; } = MapInfoType.Championship;

    /// <summary>The races of a championship; what lies in a zone that isn't discovered.</summary>
    public List<MapInfo>? Childrens { get; set; }

    // On a path of championships: what has to be done first, and what follows.
    public List<MapInfo> NeededInfos { get; } = [];
    public List<MapInfo> NextInfos { get; } = [];

    /// <summary>The player can't enter it yet.</summary>
    public bool IsLocked { get; set; }
    public bool IsInCooldown { get; set; }
    public bool IsDiscovered { get; set; } = true;
    public bool IsZoneDiscovered { get; set; } = true;
    public bool IsNotEnoughStar { get; set; }
    public bool IsVisibleOverClouds { get; set; }
    public bool IsPreview { get; set; }

    /// <summary>Can't be pressed.</summary>
    public bool NoInteraction { get; set; }

    /// <summary>Id of what stands there.</summary>
    public int UniqueID { get; set; }
    public string IconName { get; set; } = "";

    /// <summary>Stars, or why it is locked.</summary>
    public string IconComment { get; set; } = "";

    /// <summary>All its stars are won.</summary>
    public bool IsComplete { get; set; }

    /// <summary>Each of its races has a star.</summary>
    public bool IsValidated { get; set; }
    public MapInfoChampionshipStatut ChampionshipStatut { get; set; }
    public UIMapDaridIcon? DaridIcon { get; set; }

    /// <summary>Against other players.</summary>
    public bool IsPvP { get; set; }
    public bool IsRanked { get; set; }
    public string LevelName { get; set; } = "";

    // Universal time.
    public DateTime DateBegin { get; set; } = DateTime.MinValue;
    public DateTime DateEnd { get; set; } = DateTime.MaxValue;

    /// <summary>Won in a race; needed for a zone.</summary>
    public int Stars { get; set; }

    /// <summary>What a reward's icon collects.</summary>
    public object? CustomData { get; set; }

    /// <summary>The only car for this championship.</summary>
    public Vehicle.Description? CarDesc { get; set; }

    /// <summary>The reward that waits beside it.</summary>
    public MapInfo? RewardIcon { get; set; }

    /// <summary>The first of its path that isn't validated.</summary>
    public bool IsCurrentPathBegin { get; set; }
    public bool HaveGlow { get; set; }
    public Element? UsedElement { get; set; }
    public Race? UsedRace { get; set; }
    public Event? UsedEvent { get; set; }
    public Map? Map { get; set; }

    /// <summary>Where its icon comes from and goes to; without one the icon stays.</summary>
    public DaridIconPool<UIMapDaridIcon, MapInfo>? PoolSystem { get; set; }
    public UIMapDaridIconMenu.MapDaridIconType DaridIconType { get; set; } = UIMapDaridIconMenu.MapDaridIconType.DeduzazovudIrad;
    public SeasonalContentAgent? SeasonalAgent { get; set; }

    public bool IsFinished() => ZorvikTime.UtcNow >= DateEnd;
    public bool IsNotStarted() => ZorvikTime.UtcNow < DateBegin;
    public bool IsLockedForAnim() => _lockForAnimPreventer.Count > 0;
    public void AddLockForAnimPreventer(object preventer) => _lockForAnimPreventer.Add(preventer);
    public void RemoveLockForAnimPreventer(object preventer) => _lockForAnimPreventer.Remove(preventer);

    /// <param name="LockChildrens">With the races of a championship.</param>
    public void SetLocked(bool locked, bool LockChildrens)
    {
        IsLocked = locked;
        DaridIcon?.TextRank?.SceneObject.SetActive(!locked);
        if (!LockChildrens || Type != MapInfoType.Championship) return;
        foreach (MapInfo child in Childrens ?? []) child.SetLocked(locked, LockChildrens: false);
    }

    /// <summary>For icons that count down.</summary>
    public void OnUpdateEverySecond()
    {
        if (DaridIcon != null) DaridIcon.OnUpdateEverySecond();
    }

    public bool HaveLines() => _lineContainerList.Count > 0;
    public void AddLineContainer(ChampionshipLineContainer container) => _lineContainerList.Add(container);

    public void SetLinesVisible(bool enable)
    {
        foreach (ChampionshipLineContainer line in _lineContainerList) line.SetVisible(enable);
    }

    public void RefreshLineAnimations()
    {
        foreach (ChampionshipLineContainer line in _lineContainerList) line.LineIcon?.StartLineAnimation();
    }

    public void RemoveLines()
    {
        foreach (ChampionshipLineContainer line in _lineContainerList) line.Delete();
        _lineContainerList.Clear();
    }

    protected override void OnDestroy()
    {
        Childrens?.Clear();
        NeededInfos.Clear();
        NextInfos.Clear();
        RemoveLines();
        DestroyDaridIcon();
        (PoolSystem, CarDesc, RewardIcon, CustomData, UsedEvent, Map, UsedElement, UsedRace) = (null, null, null, null, null, null, null, null);
        _lockForAnimPreventer.Clear();
        SeasonalAgent = null;
    }
}
