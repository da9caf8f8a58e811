/*
 * Passes the camera that currently shows the world to the icon menu found on wake. OnWake
 * subscribes to the camera manager and each change then goes through OnMainCameraChanged to the
 * menu, until OnDestroy unsubscribes.
 */
namespace Zorvik.UI;

/// <summary>Sets the icons' camera to the one that currently shows the world to the player.</summary>
public sealed class UIDaridIconMenuCameraChanger : Component
{
    public enum CameraChangeMode
    {
        FollowCameraManagerMain = 0,
    }

    [Authored]
    internal CameraChangeMode _changeMode;

    private UIDaridIconMenu? _uiDaridIconMenu;

    public CameraChangeMode ChangeMode
    {
        get => _changeMode;
        set => _changeMode = value;
    }

    protected override void OnWake()
    {
        _uiDaridIconMenu = GetComponent<UIDaridIconMenu>();
        if (_changeMode != CameraChangeMode.FollowCameraManagerMain || CameraManager.TryGetInstance is not { } cameras)
            return;
        cameras.MainCameraChanged += OnMainCameraChanged;
        // The event reports only later changes, so a camera that is already current is applied by
        // hand.
        if (CameraManager.MainFrameCurrentCamera is { } current)
            OnMainCameraChanged(current);
    }

    protected override void OnDestroy()
    {
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnMainCameraChanged;
        _uiDaridIconMenu = null;
    }

    private void OnMainCameraChanged(Camera? camera)
    {
        // Ignores camera changes when there is no menu, as after destruction.
        if (_uiDaridIconMenu is not { } menu)
            return;
        if (camera == null)
            Logger.LogError(nameof(OnMainCameraChanged), "Camera null !!");
        else
            menu.ChangeWorldCamera(camera);
    }
}
