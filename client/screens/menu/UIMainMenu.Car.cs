using Zorvik.Common.Camera;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

// Controls the player's car behind the menu.
public sealed partial class UIMainMenu
{
    private const int CarLayers = 1 << SceneLayers.Car;

    [Authored]
    internal OrbitCamera? _carCamera;

    /// <summary>Darkens the screen between two cinematics.</summary>
    [Authored]
    internal Image? _attractModeFadePlane;

    public bool IsVehicleShown { get; private set; } = true;

    public OrbitCamera? CarCamera => _carCamera.Alive;
    public Image? AttractModeFadePlane => _attractModeFadePlane.Alive;

    public void EnableCarCam()
    {
        CarCamera?.SceneObject.SetActive(true);
        SetCameraInitialPosition(false);
        _matchMakerPanel?.Hide();
    }

    public void DisableCarCam() => CarCamera?.SceneObject.SetActive(false);

    public void SetCameraInitialPosition(bool instant) => CarCamera?.SetDefaultConfig(keepOrientation: false);

    public void SetCameraCustoPosition(bool instant) => CarCamera?.SetCustoPosition(instant);

    public void SetCameraRnDPosition(bool instant) => CarCamera?.SetRnDPosition(instant);

    /// <summary>Enables the attract mode on the home page only.</summary>
    public void CheckAttractMode(MainMenuPanel? panel) => CarCamera?.DisableAttractMode(!ReferenceEquals(panel, _initialPanel));

    public void OnCameraModalOpened() => CarCamera?.DisableAttractMode(true);

    public void OnCameraModalClosed() => CheckAttractMode(CurrentPanel);

    public void ShowVehicle() => ShowVehicle(true);

    public void HideVehicle() => ShowVehicle(false);

    private void ShowVehicle(bool isShown)
    {
        if (isShown == IsVehicleShown || CarCamera is not { } camera)
            return;
        IsVehicleShown = isShown;
        Camera eye = camera._camera;
        eye.CullingMask = isShown ? eye.CullingMask | CarLayers : eye.CullingMask & ~CarLayers;
        HelpBarHelpers.RefreshHelpBar();
    }
}
