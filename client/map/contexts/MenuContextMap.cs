using DeduzazovudIrad;
using Zorvik.UI;

namespace Map;

/// <summary>A screen of the world map. It follows what the map's camera sees, and may belong to a place.</summary>
public class MenuContextMap : GameUIMenuContext
{
    private readonly Action _freeRoamUpdated;

    public MenuContextMap(MapInfo? mapInfo, BaseUIHandler? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (MapInfo, _freeRoamUpdated) = (mapInfo, OnFreeRoamUpdated);

    public MapInfo? MapInfo { get; private protected set; }

    /// <summary>Asked anew each time, as contexts may outlive it.</summary>
    public Map? Map
    {
        get
        {
            if (MenuContextContainer.HasInstance) return (MenuContextManager as MenuContextManagerMap)?.Map;
            Logger.LogError(nameof(MenuContextMap), "MenuContextContainer.HasInstance == false");
            return null;
        }
    }

    public void RegisterToFreeroamCamViewUpdate()
    {
        if (Map?.CameraFreeRoam is { } camera) camera.ViewUpdated += _freeRoamUpdated;
    }

    public void UnregisterToFreeroamCamViewUpdate()
    {
        if (MenuContextContainer.HasInstance && Map?.CameraFreeRoam is { } camera) camera.ViewUpdated -= _freeRoamUpdated;
    }

    /// <param name="mapInfo">None: the context's own place.</param>
    /// <returns>Whether the camera has a way to go.</returns>
    public bool MoveCameraToIcon(MapInfo? mapInfo) =>
        Map is { } map && map.MoveCameraToMapInfoAutoOffset(null, mapInfo ?? MapInfo, map.MapParameters.TravelCamRaceEndDistance);

    public virtual void OnFreeRoamUpdated()
    {
    }

    /// <summary>A camera has arrived.</summary>
    public virtual void OnTravelEnded()
    {
    }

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

    /// <summary>Whoever opens something over the map holds its camera back in the map's name, and so may anybody free it again.</summary>
    private protected void AllowCameraMotion(bool allowed)
    {
        if (Map is not { CameraFreeRoam: { } camera } map) return;
        if (allowed) camera.RemoveMotionPreventer(map, CameraFreeRoam.PreventedMotion.Any);
        else camera.AddMotionPreventer(map, CameraFreeRoam.PreventedMotion.Any);
    }

    /// <summary>Nothing of the map can be touched while the camera flies.</summary>
    public void LockInteractions()
    {
        if (Map is not { } map) return;
        map.LockTouchPreventer.Add(this);
        map.LockClickMapInfoPreventer.Add(this);
        map.LockPinchPreventer.Add(this);
    }

    public void UnlockInteractions()
    {
        if (Map is not { } map) return;
        map.LockTouchPreventer.Remove(this);
        map.LockClickMapInfoPreventer.Remove(this);
        map.LockPinchPreventer.Remove(this);
    }

    private protected void AllowIcons(bool allowed)
    {
        if (Map?.DaridIconMenu is { } icons && icons != null) icons.IsInteractable = allowed;
    }
}
