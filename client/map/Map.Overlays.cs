using System.Collections;
using Zorvik.Common.Player;
using Zorvik.Rendering;
using Zorvik.UI;

namespace Map;

// Overlays of the map: news of a zone, congratulations, and the trails between championships.
public sealed partial class Map
{
    internal const string NewStuffMenuPath = "UI/Map/NewStuff";
    internal const string CongratsMenuPath = "UI/Map/Congrats";

    /// <summary>Sorting order that draws the trails above the clouds.</summary>
    private const int PathOrder = 1;

    private readonly List<Trail> _championshipPathList = [];
    private Routine? _showingPaths;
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

    /// <summary>Raised when a trail has been drawn, with the championships at its start and end.</summary>
    public event Action<Trail, MapInfo, MapInfo> ChampionshipTrailAnimFinished
    {
        add => _championshipTrailAnimFinishedEvent.Add(value);
        remove => _championshipTrailAnimFinishedEvent.Remove(value);
    }

    /// <summary>Raised when the player has seen a new zone open, with the zone's ID.</summary>
    public event Action<int> ZoneUnlockFinished
    {
        add => _zoneUnlockFinishedEvent.Add(value);
        remove => _zoneUnlockFinishedEvent.Remove(value);
    }

    public void ShowMapNewStuff(int zoneUniqueId)
    {
        _newStuffMenuContainer ??= new BundledMenuContainer<UIMapNewStuffMenu>(
            _daridIconMenu.Transform.Parent,
            NewStuffMenuPath,
            OnNewStuffInstanciated
        );
        _newStuffZoneUniqueId = zoneUniqueId;
        _newStuffMenuContainer.LoadMenu();
    }

    public void UnloadMapNewStuff()
    {
        if (_newStuffMenuContainer is { ContainedMenu: not null } news)
            news.UnloadMenu(fade: true);
    }

    public void HideMapNewStuff() => _newStuffMenuContainer?.ContainedMenu?.Hide();

    public void ShowCongrats()
    {
        _congratsMenuContainer ??= new BundledMenuContainer<UIMapCongrats>(
            _daridIconMenu.Transform.Parent,
            CongratsMenuPath,
            OnCongratsMenuInstanciated
        );
        _congratsMenuContainer.LoadMenu();
    }

    /// <summary>Congratulates the player on the last star of a championship.</summary>
    private void CelebrateAllStars()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { AnimStarRaceID: >= 1 and var race, AnimStarRaceStars: > 0 } player)
            return;
        MapUtils.GetChampionshipAndRaceMapInfoFromRaceID(MapInfoList, race, out MapInfo? championship, out _);
        if (championship is null || !QuorPlayerProgressionHelper.AreChampionshipRacesFullStarred(championship.UniqueID))
            return;
        CongratsMenuInitialized += ShowUntilSeen;
        ShowCongrats();

        void ShowUntilSeen(UIMapCongrats congrats)
        {
            CongratsMenuInitialized -= ShowUntilSeen;
            congrats.AnimFinished += UnloadCongrats;
            congrats._wholeMapText.SetActive(player.Stars >= QuorPlayerProgressionHelper.GetTotalGameStars());
        }
    }

    public void UnloadCongrats()
    {
        if (_congratsMenuContainer is { ContainedMenu: not null } congrats)
            congrats.UnloadMenu(fade: true);
    }

    public void HideCongrats() => _congratsMenuContainer?.ContainedMenu?.Hide();

    public void _NotifyZoneUnlockFinished(int zoneUniqueId) => _zoneUnlockFinishedEvent.Alive?.Invoke(zoneUniqueId);

    /// <summary>Creates a trail between two championships, by their IDs.</summary>
    public void CreateChampionshipPath(int startId, int endId)
    {
        if (_championshipPathTemplate == null || Find(startId) is not { } start || Find(endId) is not { } end)
            return;
        Trail trail = MapBuilder.CreateChampionshipPath(start, end, _championshipPathTemplate);
        _championshipPathList.Add(trail);
        trail.SceneObject.SetActive(true);
        SetSortingLayers(trail.Transform, PathOrder);
        if (trail.SceneObject.GetComponentInChildren<TrailAnimator>(includeInactive: true) is not { } animator)
            return;
        animator.Play();
        StartRoutine(WaitForPath(trail, animator, start, end));

        MapInfo? Find(int id) => _allChampSoloList.Find(place => place.UniqueID == id);
    }

    public void CreateChampionshipAllNeededPaths() =>
        MapBuilder.CreateChampionshipAllNeededPaths(MapInfoList, _championshipPathList, _championshipPathTemplate!);

    public void RemoveAllChampionshipPaths()
    {
        foreach (Trail trail in _championshipPathList)
            if (trail != null)
                Destroy(trail.SceneObject);
        _championshipPathList.Clear();
    }

    public void EnableChampionshipPaths(bool enable)
    {
        foreach (Trail trail in _championshipPathList)
            if (trail != null)
                trail.SceneObject.SetActive(enable);
    }

    public void OnChampionshipTrailAnimFinished(Trail trail, MapInfo start, MapInfo target) =>
        _championshipTrailAnimFinishedEvent.Alive?.Invoke(trail, start, target);

    /// <summary>Waits until the map is visible, then draws trails from the completed championship to the newly unlocked ones.</summary>
    private IEnumerator ShowPaths(MapInfo finished, List<MapInfo> opened)
    {
        while (
            !_isViewSet
            || _discovering is not null
            || CameraTravelManager!.IsTravelling()
            || MenuContext.MenuContextManager.GetLastNonModalContext() is not MapUIMenuContext
        )
            yield return null;
        foreach (MapInfo next in opened)
            if (!next.IsPreview)
                CreateChampionshipPath(finished.UniqueID, next.UniqueID);
        _showingPaths = null;
    }

    /// <summary>Raises <see cref="ChampionshipTrailAnimFinished"/> when the animator deactivates itself at the end of its animation.</summary>
    private IEnumerator WaitForPath(Trail trail, TrailAnimator animator, MapInfo start, MapInfo target)
    {
        while (animator != null && animator.SceneObject.ActiveSelf)
            yield return null;
        if (animator != null)
            OnChampionshipTrailAnimFinished(trail, start, target);
    }

    /// <summary>Stops creating trails. Existing ones are destroyed with the places where they start.</summary>
    private void StopPaths()
    {
        if (_showingPaths is { } showing)
            StopRoutine(showing);
        _showingPaths = null;
        _championshipPathList.Clear();
    }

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
        _newStuffMenuContainer = null;
        _congratsMenuContainer = null;
    }
}
