using DeduzazovudIrad;
using Zorvik.Inputs;
using Zorvik.UI.EventSystems;

namespace Zorvik.UI;

/// <summary>Lets keys and gamepads select the next icon in a direction. The camera follows the selection.</summary>
public sealed class UIMapDaridIconSelectable
    : UIDaridIconSelectable,
        IBeginSubmitHoldHandler,
        ISubmitLongHoldReadyHandler,
        ISubmitLongHoldHandler,
        IEndSubmitHoldHandler
{
    /// <summary>In seconds.</summary>
    [Authored]
    internal float _travelDuration = 1f;

    private static bool _travelOnSelect = true;
    private static bool _holding;

    static UIMapDaridIconSelectable() =>
        GameLoop.Ended += static () =>
        {
            _travelOnSelect = true;
            _holding = false;
        };

    /// <summary>If false, the camera doesn't follow the next selection.</summary>
    public static bool TravelOnSelect
    {
        get => _travelOnSelect;
        set => _travelOnSelect = value;
    }

    private UIMapDaridIcon? MapIcon => DaridIcon as UIMapDaridIcon;

    public override void OnSelect(EventData data)
    {
        _holding = false;
        base.OnSelect(data);
        if (CurrentState == SelectionState.Highlighted && _travelOnSelect && InputManager.HasMainDevice())
            MoveCameraToIcon();
        _travelOnSelect = true;
    }

    public override void OnDeselect(EventData data)
    {
        _holding = false;
        base.OnDeselect(data);
    }

    public override void OnCancel(EventData data)
    {
        if (!_holding)
            base.OnCancel(data);
    }

    /// <summary>Selects the next icon, unless the player uses a cursor on the map.</summary>
    public override void OnMove(AxisEventData data)
    {
        if (
            !_holding
            && CameraFreeRoamHelpers.GetCurrentGameModeCameraFreeRoam() is { CanMove: true, AllowRemoteMoveControl: true } camera
            && CameraManager.TryGetInstance?.TopCamera == camera.Camera
        )
            base.OnMove(data);
    }

    public override void OnSubmit(EventData data)
    {
        _holding = false;
        base.OnSubmit(data);
    }

    public void OnBeginSubmitHold(HoldEventData data)
    {
        _holding = true;
        global::Map.Map.Current?.OnBeginSubmitHold(data);
    }

    public void OnSubmitLongHoldReady(HoldEventData data)
    {
        _holding = false;
        global::Map.Map.Current?.OnSubmitLongHoldReady(data);
    }

    public void OnSubmitLongHold(HoldEventData data)
    {
        _holding = false;
        global::Map.Map.Current?.OnSubmitLongHold(data);
    }

    public void OnEndSubmitHold(HoldEventData data)
    {
        _holding = false;
        global::Map.Map.Current?.OnEndSubmitHold(data);
    }

    /// <summary>Returns the icon in this direction, or null. Compares positions on the ground, not on the screen.</summary>
    protected override UIDaridIconSelectable? FindUIDaridIcon(Vector2 dir)
    {
        if (
            global::Map.Map.Current?.CameraFreeRoam is not { } camera
            || MapIcon?.MapInfo is not { } here
            || FocusableNavigationSettings.NavigationSettingsWorld is not { } settings
        )
            return null;
        Vector3 direction = Vector3.ProjectOnPlane(camera.Camera.ScreenToWorldVector((Vector3)dir), Vector3.Up).Normalized;
        UIMapDaridIconSelectable? best = null;
        float bestScore = 0f;
        foreach (Selectable other in All)
        {
            if (
                other is not UIMapDaridIconSelectable candidate
                || ReferenceEquals(candidate, this)
                || !candidate.IsInteractable()
                || candidate.Navigation.Mode == NavigationMode.None
                || candidate.MapIcon?.MapInfo is not { } place
                || place.NoInteraction
            )
                continue;
            float score = settings.ComputeScore(direction, place.Transform.Position - here.Transform.Position);
            if (score > bestScore)
            {
                best = candidate;
                bestScore = score;
            }
        }
        return best;
    }

    /// <summary>Moves the camera to the icon, unless the player is moving the camera.</summary>
    private void MoveCameraToIcon()
    {
        if (global::Map.Map.Current is not { CameraFreeRoam: { AllowRemoteMoveControl: true, Inertia: false } camera } map)
            return;
        if (camera.CurrentControl == CameraFreeRoam.ControlType.Stick)
            return;
        map.CameraTravelManager?.TravelAutoOffset(
            null,
            MapIcon?.MapInfo,
            camera.CurrentDistance,
            _travelDuration,
            ajustDuration: true,
            usedCamera: null
        );
    }
}
