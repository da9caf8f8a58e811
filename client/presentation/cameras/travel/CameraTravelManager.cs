/*
 * Moves the view of the map to a chosen place, either with the free-roam camera alone or by flying
 * a parabolic camera pushed on top of it. Travel and TravelAutoOffset go through TravelTo, which
 * settles distance and duration, to MoveCamera, which jumps the free-roam camera to the
 * destination and sends the flying camera after it. When a flight ends, its handler pops the
 * flying camera, which uncovers the free-roam camera. StartOpening chains the initial view, the
 * zoom out and the pending travel. It reads the Consume flags and the custom focus list, so set
 * them before calling it.
 */
using DeduzazovudIrad;
using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Inputs;

/// <summary>
/// Flies over the map from place to place. The map's own camera usually jumps to the new view, while a second camera shows the flight.
/// </summary>
public sealed class CameraTravelManager
{
    /// <summary>
    /// TravelTo enters the camera it is given, and StartOpening the zoom-out camera, before the
    /// flight starts. IsTravelling returns true while there are entries.
    /// </summary>
    private readonly List<CameraTravelParabolic> _travellingCameraList = [];
    private Map.Map? _map;
    /// <summary>
    /// Set by the first SetCameraStart or by ConsumeCameraInit. From then on, the initial view is
    /// left as it is.
    /// </summary>
    private bool _startInitialized;
    private bool _lateTravelConsumed;
    private bool _dezoomConsumed;
    private List<MapIconToFocusHelper.IconToFocus> _customLateTravelFocusList = [];

    /// <summary>The target of the travel that follows the opening zoom.</summary>
    private (MapInfo? Event, MapInfo? Target) _pendingTravel;

    /// <summary>Number of cameras that this manager has on the stack.</summary>
    private int _pushedCameraCount;
    private Listeners<Action> _travelStartedEvent;
    private Listeners<Action> _travelEndedEvent;

    /// <summary>
    /// The zoom-out and new-zone cameras are optional, so they get a handler only if the map has
    /// them. The handlers are never removed one by one: Delete clears them through the cameras' own
    /// Delete.
    /// </summary>
    public CameraTravelManager(Map.Map map)
    {
        _map = map;
        map.CameraTravel.TravelEnded += OnTravelEnded;
        if (map.CameraDezoom is { } dezoom)
            dezoom.TravelEnded += OnDezoomEnded;
        if (map.CameraNewZone is { } discovering)
            discovering.TravelEnded += OnDiscoveringEnded;
    }

    public event Action TravelStarted
    {
        add => _travelStartedEvent.Add(value);
        remove => _travelStartedEvent.Remove(value);
    }

    public event Action TravelEnded
    {
        add => _travelEndedEvent.Add(value);
        remove => _travelEndedEvent.Remove(value);
    }

    /// <summary>
    /// Usable only until Delete, which sets the map to null. The handlers of ended flights check
    /// the map first, but this property doesn't.
    /// </summary>
    private CameraFreeRoam FreeRoamCamera => _map!.CameraFreeRoam!;

    /// <summary>
    /// The map's cameras are asked directly as well, because a call to MoveCamera doesn't enter its
    /// camera in the list. Movement of the free-roam camera alone isn't counted.
    /// </summary>
    public bool IsTravelling()
    {
        if (_map is not { } map)
            return false;
        return map.CameraTravel.IsTravelling || map.CameraDezoom is { IsTravelling: true } || _travellingCameraList.Count > 0;
    }

    /// <param name="distance">Distance between the camera and the target.</param>
    /// <param name="ajustDuration">Whether short travels take less time.</param>
    public void Travel(MapInfo? eventInfo, MapInfo targetInfo, float distance, float duration, Vector3 offset3D, bool ajustDuration) =>
        TravelTo(targetInfo, distance, duration, offset3D, ajustDuration, _map!.CameraTravel);

    /// <param name="usedCamera">Null moves the map's own camera.</param>
    public bool TravelAutoOffset(
        MapInfo? eventInfo,
        MapInfo? targetInfo,
        float distance,
        float duration,
        bool ajustDuration,
        CameraTravelParabolic? usedCamera
    )
    {
        if (targetInfo is null)
            return false;
        TravelTo(targetInfo, distance, duration, Vector3.Zero, ajustDuration, usedCamera);
        return true;
    }

    /// <param name="forcedCameraTransform">Destination of the flight, instead of the new view.</param>
    public void MoveCamera(
        Vector3 targetPosition,
        float distance,
        float duration,
        CameraTravelParabolic? usedCamera,
        Transform? forcedCameraTransform
    )
    {
        // Nothing is pushed on this path, so no pop has to follow.
        if (usedCamera is null)
        {
            FreeRoamCamera.AimAt(targetPosition, distance, duration);
            return;
        }
        // A flying camera that is already on top keeps its place and is redirected from there. It
        // isn't pushed again, because one end event pops one camera.
        bool isOnTop = CameraManager.Instance.TopCamera == usedCamera.Camera;
        if (!isOnTop)
            usedCamera.Transform.SetPositionAndRotation(FreeRoamCamera.Transform.Position, FreeRoamCamera.Transform.Rotation);
        // The start view must be copied before this jump, which replaces it. The jump must also
        // come before the flight, because TravelToTransform reads its destination from this
        // transform once, at the call.
        FreeRoamCamera.AimAt(targetPosition, distance, travelDuration: 0f);
        if (!isOnTop)
        {
            // The push must come before the flight. With a duration of 0, TravelToTransform raises
            // TravelEnded before it returns, and the handler then pops the top camera.
            CameraManager.Instance.PushCamera(usedCamera.Camera, CameraTransition.Cut);
            _pushedCameraCount++;
        }
        usedCamera.TravelToTransform(forcedCameraTransform ?? FreeRoamCamera.Transform, duration);
    }

    /// <summary>Shows the initial view. Only the first call has an effect.</summary>
    public bool SetCameraStart(MapInfo? eventInfo, MapInfo? targetInfo, float distance)
    {
        if (_startInitialized)
            return false;
        if (targetInfo is null)
        {
            FreeRoamCamera.AimAt(_map!.MapParameters.DefautCameraInitPosition, _map.MapParameters.InitCamStartDistance, travelDuration: 0f);
            Logger.LogWarning(nameof(CameraTravelManager), "no icon for start : set to default position");
        }
        else
        {
            // Held until the opening releases it, at the latest in StartPendingTravel, or until
            // Delete.
            PreventBackNavigation(true);
            OpenChampionship(eventInfo);
            // With a duration of 0 and no flying camera, the free-roam camera jumps straight to
            // the target.
            TravelAutoOffset(eventInfo, targetInfo, distance, 0f, ajustDuration: false, usedCamera: null);
            if (targetInfo.DaridIcon is { } icon)
                MenuContext.MenuContextManager.SelectObject(icon.Selectable?.SceneObject);
        }
        _startInitialized = true;
        return true;
    }

    /// <summary>
    /// An ID that isn't found becomes a null target, which leads to the default position.
    /// </summary>
    public bool SetCameraStart(int eventID, int targetID)
    {
        (MapInfo? found, MapInfo? target) = Find(eventID, targetID);
        return SetCameraStart(found, target, _map!.MapParameters.InitCamStartDistance);
    }

    // Each of the next three methods skips a part of the opening.

    public void ConsumeCameraInit() => _startInitialized = true;

    /// <summary>
    /// StartOpening then sets the end distance of the zoom at once and goes on to the pending
    /// travel without a flight.
    /// </summary>
    public void ConsumeDezoom() => _dezoomConsumed = true;

    /// <summary>
    /// StartOpening then leaves the pending travel empty, so the opening ends after the zoom.
    /// </summary>
    public void ConsumeLateTravel() => _lateTravelConsumed = true;

    /// <summary>Sets where the camera can travel at the end of the opening, in order of preference.</summary>
    public void SetCustomLateTravelFocusList(IEnumerable<MapIconToFocusHelper.IconToFocus> icons) =>
        _customLateTravelFocusList = [.. icons];

    /// <summary>Plays the map's opening: the camera zooms out from one place, and then travels to the next target.</summary>
    public void StartOpening()
    {
        Map.Map map = _map!;
        (MapInfo? contest, MapInfo? target) = MapCamTravelAtInit.Enabled
            ? Find(MapCamTravelAtInit.EventId, MapCamTravelAtInit.TargetID)
            : default;
        // A requested place that can't be found is treated as if none had been requested.
        if (target is null)
            (contest, target) = MapIconToFocusHelper.GetIconToFocusForDezoom(map);
        // Does nothing if the initial view was already set or consumed. The zoom below then starts
        // from wherever the free-roam camera is aimed.
        SetCameraStart(contest, target, map.MapParameters.InitCamStartDistance);
        _pendingTravel =
            _lateTravelConsumed ? default
            : _customLateTravelFocusList.Count > 0 ? MapIconToFocusHelper.GetIconToFocus(map, _customLateTravelFocusList)
            : MapIconToFocusHelper.GetIconToFocusForTravel(map);
        // The request counts for one opening only. Left on, it would also direct the next one.
        MapCamTravelAtInit.Enabled = false;
        if (
            _pendingTravel is (var next, { } goal)
            && target is not null
            && Vector3.Distance(target.Transform.Position, goal.Transform.Position) >= map.MapParameters.InitCamMinDistanceForCut
        )
        {
            // The target is too far away to fly there: show it immediately.
            TravelAutoOffset(next, goal, map.MapParameters.InitCamEndDistance, 0f, ajustDuration: false, usedCamera: null);
            // No flight follows whose end would finish the opening, so the pending travel is
            // cleared and navigation released here. For example, with a minimum of 100 for a cut,
            // places 120 apart get here, while places 80 apart go on to the zoom.
            _pendingTravel = default;
            PreventBackNavigation(false);
        }
        else if (_dezoomConsumed)
        {
            MoveCamera(
                FreeRoamCamera.GetCurrentlyAimedPoint(),
                map.MapParameters.InitCamEndDistance,
                0f,
                usedCamera: null,
                forcedCameraTransform: null
            );
            StartPendingTravel();
        }
        else if (map.CameraDezoom is { } dezoom)
        {
            // Entered before the flight starts, because a flight of 0 seconds ends inside
            // MoveCamera, and OnDezoomEnded must find the entry to remove it. That handler also
            // starts the pending travel.
            _travellingCameraList.Add(dezoom);
            MoveCamera(
                FreeRoamCamera.GetCurrentlyAimedPoint(),
                map.MapParameters.InitCamEndDistance,
                map.MapParameters.InitCamTravelTime,
                dezoom,
                forcedCameraTransform: null
            );
        }
        else
            PreventBackNavigation(false);
    }

    /// <summary>Returns the duration of a travel, depending on its distance. For very short travels, the duration is 0.</summary>
    public float AjustTravelDurationByDistance(
        CameraFreeRoam cam,
        Vector3 targetPosition,
        float targetCameraDist,
        float baseDuration,
        float maxDistancefullDuration,
        float clampDuration,
        AnimationCurve? curve
    )
    {
        // Without a usable range or curve, the base duration is returned as it is, without the
        // cut-off at the end.
        if (maxDistancefullDuration <= 0f || curve is null)
            return baseDuration;
        // The target distance is limited to what the camera can reach, so that a zoom that can't
        // happen doesn't lengthen the travel.
        float nearer = cam.CurrentDistance - Maths.Clamp(targetCameraDist, cam._minDistance, cam._maxDistance);
        // Combines the shift of the aimed point with the change in zoom. A shift of 30 and a zoom
        // of 40 make a way of 50.
        float way = MathF.Sqrt((targetPosition - cam.GetCurrentlyAimedPoint()).SquareLength + nearer * nearer);
        if (way <= 0f)
            return 0f;
        // With a full-duration distance of 100, a way of 50 reads the curve at 0.5. If the curve
        // gives 0.6 there, a base of 2 seconds becomes 1.2. The clamp keeps the result from
        // exceeding the base.
        float duration =
            way < maxDistancefullDuration ? baseDuration * Maths.Clamp01(curve.Evaluate(way / maxDistancefullDuration)) : baseDuration;
        // At or below the limit the camera jumps: 1.2 seconds becomes 0 with a limit of 1.5, but
        // stays 1.2 with a limit of 1.
        return duration <= clampDuration ? 0f : duration;
    }

    /// <summary>Ends all travels when the map closes.</summary>
    public void Delete()
    {
        // When the whole game ends, the cameras are destroyed first.
        if (CameraManager.TryGetInstance is { MainFrame: not null } cameras)
            for (; _pushedCameraCount > 0; _pushedCameraCount--)
                cameras.PopCamera(CameraTransition.Cut);
        _travellingCameraList.Clear();
        if (_map is { } map)
        {
            // Needs the map, so it must run before the field is cleared. The cameras' Delete calls
            // then drop their listeners, so flights cut short here raise no end event.
            PreventBackNavigation(false);
            map.CameraTravel.Delete();
            map.CameraDezoom?.Delete();
            map.CameraNewZone?.Delete();
        }
        _map = null;
        _travelStartedEvent = default;
        _travelEndedEvent = default;
    }

    /// <summary>
    /// An event ID below 1 means no event, and the target is searched among the map's own entries.
    /// Otherwise only the children of the event are searched, so an unknown event also gives no
    /// target.
    /// </summary>
    private (MapInfo? Event, MapInfo? Target) Find(int eventID, int targetID)
    {
        MapInfo? found = eventID < 1 ? null : _map!.MapInfoList.Find(info => info.UniqueID == eventID);
        List<MapInfo>? places = eventID < 1 ? _map!.MapInfoList : found?.Childrens;
        return (found, places?.Find(info => info.UniqueID == targetID));
    }

    private void TravelTo(
        MapInfo target,
        float distance,
        float duration,
        Vector3 offset,
        bool ajustDuration,
        CameraTravelParabolic? usedCamera
    )
    {
        MapParameters parameters = _map!.MapParameters;
        // Daily events float above the ground and are seen from farther away.
        if (
            target.Type == MapInfo.MapInfoType.DailyEvent
            && MapUtils.GetCameraFreeRoamPositionForDailyEvent(_map, target, out _, out float whole)
        )
            distance = whole;
        Vector3 place = target.Transform.Position + offset;
        // Measured before MoveCamera, which puts the free-roam camera at the destination and would
        // leave no distance to measure. The distance for daily events is already settled at this
        // point.
        if (ajustDuration)
        {
            duration = AjustTravelDurationByDistance(
                FreeRoamCamera,
                place,
                distance,
                duration,
                parameters.CamTravelMaxDistanceFullDuration,
                parameters.CamTravelClampDuration,
                parameters.CamTravelDurationForDistanceCurve
            );
        }
        // Entered once even if the camera is redirected in flight, because the end handler removes
        // a single entry.
        if (usedCamera is not null && !_travellingCameraList.Contains(usedCamera))
            _travellingCameraList.Add(usedCamera);
        // Raised before the move, so that listeners hear of the start before the end even when the
        // flight takes 0 seconds.
        _travelStartedEvent.Alive?.Invoke();
        MoveCamera(place, distance, duration, usedCamera, forcedCameraTransform: null);
        if (InputManager.HasMainDevice() && EventSystem.Current is { IsSelecting: false })
            _map.DaridIconMenu.ForceSelection(target);
    }

    /// <summary>
    /// The camera is popped and taken off the list before listeners are told, so a listener can
    /// start the next travel from a settled state.
    /// </summary>
    private void OnTravelEnded()
    {
        if (_map is not { } map)
            return;
        CameraManager.Instance.PopCamera(CameraTransition.Cut);
        _pushedCameraCount--;
        _travellingCameraList.Remove(map.CameraTravel);
        _travelEndedEvent.Alive?.Invoke();
    }

    /// <summary>Called when the camera has reached a newly discovered part of the map.</summary>
    private void OnDiscoveringEnded()
    {
        if (_map is null)
            return;
        // Matches the push in MoveCamera, which also raised the count.
        CameraManager.Instance.PopCamera(CameraTransition.Cut);
        _pushedCameraCount--;
        _travelEndedEvent.Alive?.Invoke();
    }

    private void OnDezoomEnded()
    {
        // Ends the first half of the opening. The zoom-out camera must be popped before the
        // pending travel starts, because that travel pushes its own camera and copies its start
        // view from the free-roam camera.
        if (_map is not { CameraDezoom: { } dezoom } map)
            return;
        CameraManager.Instance.PopCamera(CameraTransition.Cut);
        _pushedCameraCount--;
        _travellingCameraList.Remove(dezoom);
        Utils.InvokeEach(_travelEndedEvent.Alive, static handler => handler());
        StartPendingTravel();
    }

    /// <summary>
    /// Navigation is released before the second flight, so the player can already go back during
    /// it. Without a pending target, the opening ends here.
    /// </summary>
    private void StartPendingTravel()
    {
        PreventBackNavigation(false);
        if (_map is { } map && _pendingTravel is (var contest, { } target))
        {
            TravelAutoOffset(
                contest,
                target,
                map.MapParameters.TravelCamLateTravelEndDistance,
                map.MapParameters.TravelCamDuration,
                ajustDuration: true,
                map.CameraTravel
            );
        }
    }

    /// <summary>Prevents the player from leaving a championship or race while the map's opening plays, or allows it again.</summary>
    private void PreventBackNavigation(bool isHeld)
    {
        // The manager itself is the key under which the preventers are added, so the same instance
        // has to remove them.
        foreach (Type context in new[] { typeof(MenuContextChampionship), typeof(MenuContextRace) })
            if (isHeld)
                MenuContext.MenuContextManager.AddNonBackableContextPreventer(context, this);
            else
                MenuContext.MenuContextManager.RemoveNonBackableContextPreventer(context, this);
        if (isHeld)
            _map!.HeaderMenu?.AddButtonPreventer(this);
        else
            _map!.HeaderMenu?.RemoveButtonPreventer(this);
    }

    private void OpenChampionship(MapInfo? eventInfo)
    {
        // Ranked events, and targets without an event, open no championship menu.
        if (eventInfo is null || eventInfo.UsedEvent is { Type: MapElementType.EventRanked })
            return;
        MenuContextManager contexts = MenuContext.MenuContextManager;
        if (contexts.FindContext(typeof(MenuContextChampionship)) is { } open)
        {
            // Returns to the championship context that is already open instead of stacking a
            // second one.
            contexts.PopToContext(open, ignoreModal: false);
        }
        else
        {
            // The camera isn't moved by the new context, because SetCameraStart places it right
            // afterwards.
            contexts.PushContext(
                new MenuContextChampionship(
                    eventInfo,
                    moveCamera: false,
                    _map!.ChampionshipMenu,
                    contexts.FindContextOfSelectable(eventInfo.DaridIcon?.Selectable?.SceneObject)
                )
            );
        }
    }
}
