using System.Collections;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Map;

// The discovery of a new zone: the camera moves there, the clouds fade, and the zone's icons appear one after the other.
public sealed partial class Map
{
    private const int FreeFrames = 3;

    private Routine? _discovering;
    private bool _isDiscoverySkipped;

    /// <summary>Shows the new zones as soon as no menu covers the map and the camera stands still.</summary>
    private void DiscoverZones()
    {
        if (_discovering is null && MapInfoList.Exists(IsNewZone))
            _discovering = StartRoutine(DiscoverRoutine());
    }

    private static bool IsNewZone(MapInfo place) => place.Type == MapInfo.MapInfoType.NewZone;

    /// <summary>Returns whether no menu covers the map and the camera stands still.</summary>
    private bool IsFree() => !CameraTravelManager!.IsTravelling() && MenuContext.MenuContextManager.GetLastContext() is MapUIMenuContext;

    private IEnumerator DiscoverRoutine()
    {
        // The map can be in front for a frame before a requested menu opens.
        for (int frames = 0; frames < FreeFrames; frames = IsFree() ? frames + 1 : 0)
            yield return null;
        AddAllInteractionPreventers(this);
        while (MapInfoList.Find(IsNewZone) is { } zone)
        {
            _isDiscoverySkipped = false;
            Vector3 from = _cameraFreeRoam.GetCurrentlyAimedPoint();
            float distance = _cameraFreeRoam.CurrentDistance;
            yield return Wait(_mapParameters.DiscoverZoneDelayBeforeCameraIn);
            CameraTravelManager!.MoveCamera(
                zone.Transform.Position,
                _mapParameters.TravelCamNewZoneEndDistance,
                _mapParameters.DiscoverZoneCameraInDuration,
                CameraNewZone ?? _cameraTravel,
                forcedCameraTransform: null
            );
            while (CameraTravelManager.IsTravelling() || CameraNewZone is { IsTravelling: true })
                yield return null;
            PlaySound(_soundZoneUnlock);
            MapClouds?.FadeOutCloud(zone.UniqueID, _mapParameters.DiscoverZoneCloudFadeDuration, sendEvent: true);
            yield return Wait(_mapParameters.DiscoverZoneDelayBeforePopBegin);
            foreach (MapInfo place in zone.Childrens ?? [])
            {
                place.IsDiscovered = true;
                place.IsZoneDiscovered = true;
                place.NoInteraction = false;
                place.CanBeVisible = true;
                IconVisibility!.ShowIcon(place, enable: true);
                IconVisibility.ApplyVisibility(force: true);
                if (place.DaridIcon is { } icon)
                    StartRoutine(PopUp(icon));
                yield return Wait(_mapParameters.DiscoverZonePopIntervalDuration);
            }
            yield return Wait(_mapParameters.DiscoverZoneDelayBeforeMenu);
            foreach (object? step in ShowNewStuff(zone.UniqueID))
                yield return step;
            yield return Wait(_mapParameters.DiscoverZoneDelayCameraOut);
            CameraTravelManager.MoveCamera(
                from,
                distance,
                _mapParameters.DiscoverZoneCameraOutDuration,
                _cameraTravel,
                forcedCameraTransform: null
            );
            StoreDiscoveredZone(zone);
            while (CameraTravelManager.IsTravelling())
                yield return null;
        }
        RemoveAllInteractionPreventers(this);
        _discovering = null;
    }

    private void StoreDiscoveredZone(MapInfo zone)
    {
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            Network.RequestHelper.Instance.PerformDiscoverZone(zone.UniqueID, discovered: true, player, callback: null);
        MapInfoList.Remove(zone);
        zone.DestroyDaridIcon();
        Destroy(zone.SceneObject);
        _NotifyZoneUnlockFinished(zone.UniqueID);
    }

    /// <summary>Shows the menu with the car dealers and championships of a new zone, and waits until the player closes it.</summary>
    private IEnumerable<object?> ShowNewStuff(int zone)
    {
        UIMapNewStuffMenu? news = null;
        NewStuffMenuInitialized += Remember;
        ShowMapNewStuff(zone);
        for (float left = Second * 3f; news is null && left > 0f; left -= Clock.FrameTime)
            yield return null;
        NewStuffMenuInitialized -= Remember;
        while (news != null && news.IsEnabled())
            yield return null;
        UnloadMapNewStuff();

        void Remember(UIMapNewStuffMenu menu) => news = menu;
    }

    private IEnumerator PopUp(UIDaridIcon icon)
    {
        PlaySound(_soundIconPop);
        Transform? sign = (icon as UIMapDaridIcon)?.ButtonNormal?.Transform;
        float duration = _mapParameters.DiscoverZonePopScaleDuration;
        for (float time = 0f; sign != null && time < duration; time += Clock.FrameTime)
        {
            float part = time / duration;
            float scale = _mapParameters.DiscoverZonePopScaleCurve.Evaluate(part);
            // Scales the icon above its final size and back.
            float size =
                part < 0.6f
                    ? Maths.Lerp(_mapParameters.DiscoverZonePopScaleBegin, _mapParameters.DiscoverZonePopScaleEnd, scale / 0.6f)
                    : Maths.Lerp(_mapParameters.DiscoverZonePopScaleEnd, 1f, (part - 0.6f) / 0.4f);
            sign.LocalScale = Vector3.One * size;
            yield return null;
        }
        if (sign != null)
            sign.LocalScale = Vector3.One;
    }

    /// <summary>Waits for the given time. A press ends this wait and the zone's remaining ones.</summary>
    private IEnumerator Wait(float seconds)
    {
        for (float left = seconds; left > 0f && !_isDiscoverySkipped; left -= Clock.FrameTime)
        {
            _isDiscoverySkipped |= InputManager.MainDevice is EngineInputDevice { OneInputUsed: true };
            yield return null;
        }
    }
}
