using Zorvik.Common.Camera;

namespace Zorvik.Kivo.Customization.UI;

// Controls the camera.
public sealed partial class MainLiveryCustoPanel
{
    // Bound to a button.
    public void OnOtherSideClicked() => ShowSide(!_isOnOtherSide);

    public void OnBeginDrag(PointerEventData data) => GetCustoFreeCameraManager()?.OnLongPress();

    /// <summary>Does nothing, because the camera handles the movement itself.</summary>
    public void OnDrag(PointerEventData data) { }

    public void OnEndDrag(PointerEventData data) => GetCustoFreeCameraManager()?.OnLongPressEnd();

    private OrbitCamera? GetOrbitCamera() => ParentPanel?.ParentMenu?.CarCamera;

    private void ShowSide(bool isOther)
    {
        _isOnOtherSide = isOther;
        GetOrbitCamera()?.LoadConfig(isOther ? _otherSideCameraConfig : _cameraConfig);
    }

    private void OnFreeCameraStarted()
    {
        _custoLocationsManager.OnFreeCamStarted();
        DisplayListPart(false);
    }

    /// <summary>Shows the lists and buttons again. The camera stays on the side of the car that the player has chosen.</summary>
    private void OnFreeCameraEnded()
    {
        _custoLocationsManager.TryeDisplayButtonsDelayed();
        DisplayListPart(true);
        if (IsDisplayed && GetOrbitCamera() is { } camera)
            ShowSide(MathF.Sign(camera.Angle) == MathF.Sign(_otherSideCameraConfig.angle));
    }
}
