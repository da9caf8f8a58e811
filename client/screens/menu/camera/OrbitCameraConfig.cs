namespace Zorvik.Common.Camera;

/// <summary>A preset of the menu's camera: its position, rotation and zoom. The angle around the car and the height limits are in degrees.</summary>
public sealed class OrbitCameraConfig : DataAsset
{
    /// <summary>Whether the player can't turn the camera.</summary>
    [Authored]
    internal bool lockMotion;

    [Authored]
    internal float angle = 35f;

    [Authored]
    internal float minHeight = 20f;

    [Authored]
    internal float maxHeight = 40f;

    [Authored]
    internal float distance = 7f;

    /// <summary>Field of view without zoom in degrees, for images of 16:9 or wider. Taller images use a larger value.</summary>
    [Authored]
    internal float fov = 42.5f;

    // Position of the camera's target, relative to the target's parent.
    [Authored]
    internal float targetForwardOffset;

    [Authored]
    internal float targetSideOffset;

    [Authored]
    internal float targetUpOffset;

    /// <summary>
    /// Automatic rotation: whether it's enabled, its speed, and the seconds without movement before it starts. The camera turns as if a finger moved
    /// across the screen at this speed, in pixels per frame at 60 frames per second.
    /// </summary>
    [Authored]
    internal bool autoRotate;

    [Authored]
    internal float autoRotateSpeed;

    [Authored]
    internal float enableAutoRotateTime = 2f;

    /// <summary>Whether the view can be zoomed, the narrowest field of view, and the change of the zoom level per second.</summary>
    [Authored]
    internal bool enableZoom;

    [Authored]
    internal float minZoomFov = 10f;

    [Authored]
    internal float manualZoomSpeed = 1f;

    [Authored]
    internal float autoZoomSpeed = 4f;

    /// <summary>Seconds until the player's zoom is reset.</summary>
    [Authored]
    internal float zoomRelaxTime = 3f;

    /// <summary>Change of the distance between two fingers that zooms through the whole range.</summary>
    [Authored]
    internal float pinchMaxCm = 3f;

    /// <summary>Whether to zoom so that the car fills the image, and the width of the border around the car in percent.</summary>
    [Authored]
    internal bool autoZoom;

    [Authored]
    internal float autoZoomBorder = 2f;

    [Authored]
    internal bool centreCar;

    /// <summary>Whether to start the attract mode, and the seconds without input before it starts.</summary>
    [Authored]
    internal bool enableAttractMode;

    [Authored]
    internal float attractModeTimer = 10f;
}
