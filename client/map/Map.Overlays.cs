using Zorvik.Rendering;
using Zorvik.UI;

namespace Map;

// What is shown over the map: news of a zone, congratulations, and the way from one championship to the next.
public sealed partial class Map
{
    internal const string NewStuffMenuPath = "UI/Map/NewStuff", CongratsMenuPath = "UI/Map/Congrats";

    private readonly List<Trail> _championshipPathList = [];
    private BundledMenuContainer<UIMapNewStuffMenu>? _newStuffMenuContainer;
    private BundledMenuContainer<UIMapCongrats>? _congratsMenuContainer;
    private int _newStuffZoneUniqueId;
    private Listeners<Action<UIMapNewStuffMenu>> _newStuffMenuInitializedEvent;
    private Listeners<Action<UIMapCongrats>> _congratsMenuInitializedEvent;
    private Listeners<Action<Trail, MapInfo, MapInfo>> _championshipTrailAnimFinishedEvent;
    private Listeners<Action<int>> _zoneUnlockFinishedEvent;

    public event Action<UIMapNewStuffMenu> NewStuffMenuInitialized
    {
        add => _newStuffMenuInitializedEvent.Add(value);
        remove => _newStuffMenuInitializedEvent.Remove(value);
    }

    public event Action<UIMapCongrats> CongratsMenuInitialized
    {
        add => _congratsMenuInitializedEvent.Add(value);
        remove => _congratsMenuInitializedEvent.Remove(value);
    }

    /// <summary>Told where it begins and where it ends.</summary>
    public event Action<Trail, MapInfo, MapInfo> ChampionshipTrailAnimFinished
    {
        add => _championshipTrailAnimFinishedEvent.Add(value);
        remove => _championshipTrailAnimFinishedEvent.Remove(value);
    }

    /// <summary>The player has seen a zone open.</summary>
    public event Action<int> ZoneUnlockFinished { add => _zoneUnlockFinishedEvent.Add(value); remove => _zoneUnlockFinishedEvent.Remove(value); }

    public void ShowMapNewStuff(int zoneUniqueId)
    {
        _newStuffMenuContainer ??= new BundledMenuContainer<UIMapNewStuffMenu>(Transform.Parent, NewStuffMenuPath, OnNewStuffInstanciated);
        _newStuffZoneUniqueId = zoneUniqueId;
        _newStuffMenuContainer.LoadMenu();
    }

    public void UnloadMapNewStuff()
    {
        if (_newStuffMenuContainer is { ContainedMenu: not null } news) news.UnloadMenu(fade: true);
    }

    public void HideMapNewStuff() => _newStuffMenuContainer?.ContainedMenu?.Hide();

    public void ShowCongrats()
    {
        _congratsMenuContainer ??= new BundledMenuContainer<UIMapCongrats>(Transform.Parent, CongratsMenuPath, OnCongratsMenuInstanciated);
        _congratsMenuContainer.LoadMenu();
    }

    public void UnloadCongrats()
    {
        if (_congratsMenuContainer is { ContainedMenu: not null } congrats) congrats.UnloadMenu(fade: true);
    }

    public void HideCongrats() => _congratsMenuContainer?.ContainedMenu?.Hide();

    public void _NotifyZoneUnlockFinished(int zoneUniqueId) => _zoneUnlockFinishedEvent.Alive?.Invoke(zoneUniqueId);

    /// <summary>Both by their number in the catalog.</summary>
    public void CreateChampionshipPath(int startId, int endId)
    {
        if (_championshipPathTemplate == null || Find(startId) is not { } start || Find(endId) is not { } end) return;
        Trail trail = MapBuilder.CreateChampionshipPath(start, end, _championshipPathTemplate!);
        _championshipPathList.Add(trail);
        trail.SceneObject.SetActive(true);
        trail.SceneObject.GetComponentInChildren<TrailAnimator>(includeInactive: true)?.Play();

        MapInfo? Find(int id) => _allChampSoloList.Find(place => place.UniqueID == id);
    }

    public void CreateChampionshipAllNeededPaths() => MapBuilder.CreateChampionshipAllNeededPaths(MapInfoList, _championshipPathList, _championshipPathTemplate!);

    public void RemoveAllChampionshipPaths()
    {
        foreach (Trail trail in _championshipPathList)
            if (trail != null) Destroy(trail.SceneObject);
        _championshipPathList.Clear();
    }

    public void EnableChampionshipPaths(bool enable)
    {
        foreach (Trail trail in _championshipPathList)
            if (trail != null) trail.SceneObject.SetActive(enable);
    }

    public void OnChampionshipTrailAnimFinished(Trail trail, MapInfo start, MapInfo target) =>
        _championshipTrailAnimFinishedEvent.Alive?.Invoke(trail, start, target);

    private void OnNewStuffInstanciated(UIMapNewStuffMenu menu)
    {
        MenuContext.MenuContextManager.PushContext(new MenuContextMapNewStuff(menu, this, null));
        menu.Init(_newStuffZoneUniqueId);
        _newStuffMenuInitializedEvent.Alive?.Invoke(menu);
    }

    private void OnCongratsMenuInstanciated(UIMapCongrats menu) => _congratsMenuInitializedEvent.Alive?.Invoke(menu);

    private void DeleteOverlays()
    {
        _newStuffMenuContainer?.Delete();
        _congratsMenuContainer?.Delete();
        (_newStuffMenuContainer, _congratsMenuContainer) = (null, null);
    }
}
