using DeduzazovudIrad;
using Zorvik.UI;

namespace Map;

/// <summary>A menu context of the world map. It may belong to a place, for example a race.</summary>
public class MenuContextMap : GameUIMenuContext
{
    private readonly Action _freeRoamUpdated;

    public MenuContextMap(MapInfo? mapInfo, BaseUIHandler? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => (MapInfo, _freeRoamUpdated) = (mapInfo, OnFreeRoamUpdated);

    public MapInfo? MapInfo { get; private protected set; }

    /// <summary>The open map. It is looked up each time, because contexts may outlive the map.</summary>
    public Map? Map
    {
        get
        {
            if (MenuContextContainer.HasInstance)
                return (MenuContextManager as MenuContextManagerMap)?.Map;
            Logger.LogError(nameof(MenuContextMap), "MenuContextContainer.HasInstance == false");
            return null;
        }
    }

    public void RegisterToFreeroamCamViewUpdate()
    {
        if (Map?.CameraFreeRoam is { } camera)
            camera.ViewUpdated += _freeRoamUpdated;
    }

    public void UnregisterToFreeroamCamViewUpdate()
    {
        if (MenuContextContainer.HasInstance && Map?.CameraFreeRoam is { } camera)
            camera.ViewUpdated -= _freeRoamUpdated;
    }

    /// <param name="mapInfo">Null for the context's own place.</param>
    /// <returns>False if there is no place to which the camera could move.</returns>
    public bool MoveCameraToIcon(MapInfo? mapInfo) =>
        Map is { } map && map.MoveCameraToMapInfoAutoOffset(null, mapInfo ?? MapInfo, map.MapParameters.TravelCamRaceEndDistance);

    public virtual void OnFreeRoamUpdated() { }

    /// <summary>Called when the map's camera has arrived at its target.</summary>
    public virtual void OnTravelEnded() { }

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        RegisterToFreeroamCamViewUpdate();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        RegisterToFreeroamCamViewUpdate();
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuLostFocus(focusInfos);
        UnregisterToFreeroamCamViewUpdate();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        UnregisterToFreeroamCamViewUpdate();
    }

    public override void Destroy()
    {
        UnregisterToFreeroamCamViewUpdate();
        MapInfo = null;
        base.Destroy();
    }

    /// <summary>Allows or prevents camera motion. All contexts share one lock.</summary>
    private protected void AllowCameraMotion(bool allowed)
    {
        if (Map is not { CameraFreeRoam: { } camera } map)
            return;
        if (allowed)
            camera.RemoveMotionPreventer(map, CameraFreeRoam.PreventedMotion.Any);
        else
            camera.AddMotionPreventer(map, CameraFreeRoam.PreventedMotion.Any);
    }

    /// <summary>Blocks taps, clicks and pinches on the map until <see cref="UnlockInteractions"/> is called.</summary>
    public void LockInteractions()
    {
        if (Map is not { } map)
            return;
        map.LockTouchPreventer.Add(this);
        map.LockClickMapInfoPreventer.Add(this);
        map.LockPinchPreventer.Add(this);
    }

    public void UnlockInteractions()
    {
        if (Map is not { } map)
            return;
        map.LockTouchPreventer.Remove(this);
        map.LockClickMapInfoPreventer.Remove(this);
        map.LockPinchPreventer.Remove(this);
    }

    private protected void AllowIcons(bool allowed)
    {
        if (Map?.DaridIconMenu is { } icons && icons != null)
            icons.IsInteractable = allowed;
    }
}
