namespace Zorvik.Common.Camera;

/// <summary>Where the menu's camera stands, how it turns and how near it comes. Angles are in degrees.</summary>
public sealed class OrbitCameraConfig : DataAsset
{
    /// <summary>The player can't turn it.</summary>
    [Authored] internal bool lockMotion;
    [Authored] internal float angle = 35f;
    [Authored] internal float minHeight = 20f, maxHeight = 40f;
    [Authored] internal float distance = 7f;

    /// <summary>The widest.</summary>
    [Authored] internal float fov = 42.5f;

    /// <summary>Where the camera looks, in the space of what it turns around.</summary>
    [Authored] internal float targetForwardOffset, targetSideOffset, targetUpOffset;

    /// <summary>By itself, after a rest of so many seconds. The speed is that of a finger, in pixels a frame.</summary>
    [Authored] internal bool autoRotate;
    [Authored] internal float autoRotateSpeed;
    [Authored] internal float enableAutoRotateTime = 2f;

    /// <summary>The narrowest field of view, and how much of the way to it is gone in a second.</summary>
    [Authored] internal bool enableZoom;
    [Authored] internal float minZoomFov = 10f;
    [Authored] internal float manualZoomSpeed = 1f, autoZoomSpeed = 4f;

    /// <summary>Seconds until the player's zoom goes back.</summary>
    [Authored] internal float zoomRelaxTime = 3f;

    /// <summary>How far two fingers move apart for the whole zoom.</summary>
    [Authored] internal float pinchMaxCm = 3f;

    /// <summary>The car fills the picture but for a border, in percent of it.</summary>
    [Authored] internal bool autoZoom;
    [Authored] internal float autoZoomBorder = 2f;
    [Authored] internal bool centreCar;

    /// <summary>Films begin after so many seconds without the player.</summary>
    [Authored] internal bool enableAttractMode;
    [Authored] internal float attractModeTimer = 10f;
}
