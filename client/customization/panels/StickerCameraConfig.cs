/*
 * Links a sticker location to the camera position and title that StickerCustoPanel loads when it
 * opens that location.
 */
using Zorvik.Common.Camera;
using Zorvik.Localization;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Camera position and name of a sticker location.</summary>
[Storable]
public struct StickerCameraConfig(int stickerLocationId, OrbitCameraConfig cameraConfig, LocalizedString name)
{
    [Authored]
    internal int _stickerLocationId = stickerLocationId;

    [Authored]
    internal OrbitCameraConfig _cameraConfig = cameraConfig;

    [Authored]
    internal LocalizedString _name = name;

    public readonly int StickerLocationId => _stickerLocationId;
    public readonly OrbitCameraConfig CameraConfig => _cameraConfig;
    /// <summary>
    /// Reads the text from the localized string on each access, so no copy is kept here.
    /// </summary>
    public readonly string Name => _name.Text;
}
