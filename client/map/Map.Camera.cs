using DeduzazovudIrad;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;

namespace Map;

// The camera's position, now and when the player returns to the map.
public sealed partial class Map
{
    public static readonly string LastChampionshipSoloKey = "MapLastChampionshipSoloClicked";
    public static readonly string LastChampionshipPvPKey = "MapLastChampionshipPvPClicked";
    public static readonly string LastChampionshipKey = "MapLastChampionshipClicked";
    public static readonly string LastCarEventKey = "MapLastCarEventClicked";

    /// <summary>The event of the race that is being launched.</summary>
    private Event? _eventToSave;

    public bool SetCameraStart(int eventId, int raceId) => CameraTravelManager!.SetCameraStart(eventId, raceId);

    public void SetCameraZoomAtStart(int entryId) => Logger.LogWarning(nameof(Map), "SetCameraZoomAtStart");

    public void SetCameraZoomAtStart(int raceId, int eventId) => Logger.LogWarning(nameof(Map), "SetCameraZoomAtStart");

    public bool HaveCameraZoomAtStartOnEvent() => MapCamTravelAtInit.EventId > 0;

    /// <summary>Moves the camera to the target. Returns false if the target is null.</summary>
    public bool MoveCameraToMapInfoAutoOffset(MapInfo? eventInfo, MapInfo? targetInfo, float distance) =>
        CameraTravelManager!.TravelAutoOffset(
            eventInfo,
            targetInfo,
            distance,
            _mapParameters.TravelCamDuration,
            ajustDuration: true,
            _cameraTravel
        );

    public void MoveCameraToMapInfo(CameraFreeRoam camera, MapInfo mapInfo) => MoveCameraToMapInfo(camera, mapInfo, Vector3.Zero);

    public void MoveCameraToMapInfo(CameraFreeRoam camera, MapInfo mapInfo, Vector3 offset) =>
        CameraTravelManager!.Travel(
            null,
            mapInfo,
            _mapParameters.TravelCamGenericEndDistance,
            _mapParameters.TravelCamDuration,
            offset,
            ajustDuration: true
        );

    public void MoveCameraToMapInfoWithCamDistance(CameraFreeRoam camera, MapInfo mapInfo, float distance, Vector3 offset) =>
        MoveCameraToCustomPos(camera, distance, mapInfo.Transform.Position + offset, _mapParameters.TravelCamDuration);

    public void MoveCameraToCustomPos(CameraFreeRoam camera, float targetDistance, Vector3 targetPosition, float baseDuration)
    {
        float duration = CameraTravelManager!.AjustTravelDurationByDistance(
            _cameraFreeRoam,
            targetPosition,
            targetDistance,
            baseDuration,
            _mapParameters.CamTravelMaxDistanceFullDuration,
            _mapParameters.CamTravelClampDuration,
            _mapParameters.CamTravelDurationForDistanceCurve
        );
        CameraTravelManager.MoveCamera(targetPosition, targetDistance, duration, _cameraTravel, forcedCameraTransform: null);
    }

    private void StartCamera()
    {
        if (CameraFreeRoam is not { } camera)
            return;
        CameraManager.Instance.PushCamera(camera.Camera, CameraTransition.Cut);
        if (CameraBoundingBox is { } box)
        {
            box.GetCorners(out Vector3 min, out Vector3 max);
            camera.SetBounds(min with { Y = 0f }, max with { Y = 0f }, AimingPolicy.ForceAim, travelDuration: 0f, initDistance: false);
        }
    }

    /// <summary>
    /// Starts the camera's opening movement, selects a place and shows what is new, such as discovered zones. The icon menu must be open.
    /// </summary>
    private void SetFirstView()
    {
        _isViewSet = true;
        CameraTravelManager!.StartOpening();
        // After a race of a car event, return to that event.
        if (
            MapIconToFocusHelper.GetComeFrom() == MapIconToFocusHelper.ComeFrom.CarEvent
            && GameManager.IsGameModeRace(GameManager.Instance.OldGameModeType)
        )
            CarEvents?.CarEventUI?.Show();
        CelebrateAllStars();
        DiscoverZones();
    }

    private void RecordHandOff()
    {
        MapInfo? selected = SelectedMapInfo.Alive;
        Event? contest = _eventToSave ?? selected?.UsedEvent;
        int target = selected?.UniqueID ?? -1;
        MapInfo.MapInfoType kind = selected?.Type ?? MapInfo.MapInfoType.Race;
        int championship = _eventToSave?.UniqueID
            ?? (selected is { Type: MapInfo.MapInfoType.Race, UsedEvent: { } own } ? own.UniqueID : -1);
        bool isPvP = _eventToSave is not null ? _eventToSave is EventPvP : selected?.IsPvP == true;
        bool isWritten = _eventToSave is not null || selected is not null;
        _eventToSave = null;
        if (!isWritten || QuorPlayerProgressionHelper.GetProfile() is null)
            return;

        MapCamTravelAtInit.Set(kind, target, championship, isPvP);
        if (contest is EventRanked)
            MapCamTravelAtInit.MenuLeague = true;
        if (kind != MapInfo.MapInfoType.Race || contest is null)
            return;
        if (isPvP)
            StoredPrefsHelper.SetInt(LastChampionshipPvPKey, championship);
        else if (contest is not Tuto)
        {
            StoredPrefsHelper.SetInt(LastChampionshipSoloKey, championship);
            MapCamTravelAtInit.RacePreviousStars = QuorPlayerProgressionHelper.GetRaceStars(championship, target);
        }
        StoredPrefsHelper.SetInt(LastChampionshipKey, championship);
    }
}
