using Zorvik.Common;
using Zorvik.Common.Player;

namespace Map;

// Clears everything, because the map is rebuilt each time it opens.
public sealed partial class Map
{
    protected override void OnGameModeStop()
    {
        base.OnGameModeStop();
        _canUpdate = false;
        if (_discovering is { } showing)
        {
            StopRoutine(showing);
            _discovering = null;
            RemoveAllInteractionPreventers(this);
        }
        _startRaceVehicleProfile = null;
        LeagueDecor = null;
        LeagueBundleRef = null;
        StopRewards();
        StopChallenges();
        StopPaths();
        RecordHandOff();
        ChooseRaceMenu?.Hide();
        HeaderMenu?.Hide();
        ChampionshipMenu?.Hide();
        ChallengesMenu?.Hide();
        DeleteOverlays();
        StopInputs();
        RemoveDaridIconAndMapInfos(MapInfoList);
        RemoveDaridIconAndMapInfos(_challengeMapInfoList);
        _allChampSoloList.Clear();
        _champSoloList.Clear();
        HotSpotCustomTravel = null;
        CursorDaridIconSelector?.UninitForGameModeStop();
        CursorNavigator?.UnInitAtGameModeStop();
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
        {
            player.AnimCompleteRewardsEventID = 0;
            player.AnimStarRaceStars = 0;
            player.AnimStarRaceID = 0;
        }
        DeletePreventers();
        if (MenuContextContainer.HasInstance && MenuContext.MenuContextManager is MenuContextManagerMap contexts)
            contexts.RemoveAll();
        SelectedMapInfo = null;
        CurrentEventBoard = null;
        RemoveListeners();
        IconVisibility?.Delete();
        IconVisibility = null;
        _daridIconMenu.UninitializePools();
    }

    protected override void OnGameModePostStop()
    {
        base.OnGameModePostStop();
        if (CameraFreeRoam is not null && CameraManager.TryGetInstance is { TopCamera: not null } cameras)
            cameras.PopCamera(CameraTransition.Interpolation_UpdateTarget);
        CameraTravelManager?.Delete();
        CameraTravelManager = null;
        Current = null;
    }

    private static void RemoveDaridIconAndMapInfos(List<MapInfo> list)
    {
        foreach (MapInfo place in list)
        {
            if (place == null)
                continue;
            foreach (MapInfo child in place.Childrens?.ToArray() ?? [])
                Remove(child);
            Remove(place);
        }
        list.Clear();

        static void Remove(MapInfo place)
        {
            if (place == null)
                return;
            place.DestroyDaridIcon();
            Destroy(place.SceneObject);
        }
    }

    /// <summary>Removes the map's listeners, except those of <see cref="RankingBoardRetrieved"/>.</summary>
    private void RemoveListeners()
    {
        _gameModeStartedEvent = default;
        _updateEverySecondEvent = default;
        _preventerChanged = default;
        _tryStartRaceEvent = default;
        _startRaceEvent = default;
        _flashEventAddedEvent = default;
        _zoneUnlockFinishedEvent = default;
        _newStuffMenuInitializedEvent = default;
        _congratsMenuInitializedEvent = default;
        _championshipTrailAnimFinishedEvent = default;
        _customBehaviorClickIconFunctions.Clear();
    }
}
