/*
 * Carries an icon in the world and turns it with the camera of the menu. AddDaridIcon puts the
 * icon under the root and supplies the menu; until then, OnLateFrame has no camera and leaves the
 * rotation alone.
 */
namespace Zorvik.UI;

/// <summary>A canvas that shows an icon in the world. By default, it tilts up and down with the camera but doesn't turn sideways.</summary>
[FrameOrder(401)]
public sealed class UIDaridIconCanvas3D : Component
{
    [Authored]
    internal Canvas _canvas = null!;

    [Authored]
    internal UiRect _root = null!;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _yawAngle;

    /// <summary>
    /// UIDaridIconLine turns this off, because it sets a fixed rotation on the root.
    /// </summary>
    [Authored]
    internal bool _autoUpdateRotation = true;

    private UIDaridIconMenu? _daridIconMenu;

    public Canvas Canvas => _canvas;
    public UiRect Root => _root;
    public float YawAngle
    {
        get => _yawAngle;
        set => _yawAngle = value;
    }

    public bool AutoUpdateRotation
    {
        get => _autoUpdateRotation;
        set => _autoUpdateRotation = value;
    }

    public void AddDaridIcon(UIDaridIcon icon, UIDaridIconMenu menu)
    {
        icon.Transform.SetParent(_root, keepWorldPlace: false);
        icon.Transform.Position = Vector3.Zero;
        _daridIconMenu = menu;
        icon.Canvas3d = this;
    }

    protected override void OnLateFrame()
    {
        // With the camera pitched by 40 and turned by 120 degrees and a yaw angle of 15, the
        // result is (40, 15, 0).
        if (_autoUpdateRotation && _daridIconMenu?.WorldCamera is { } camera)
            Transform.LocalEulerAngles = new Vector3(camera.Transform.LocalEulerAngles.X, _yawAngle, 0f);
    }

    protected override void OnDestroy() => _daridIconMenu = null;
}
