using Zorvik.Common.Camera;

namespace Zorvik.Kivo.Customization.UI;

// The side from which the player sees his car.
public sealed partial class MainLiveryCustoPanel
{
    // Bound to a button.
    public void OnOtherSideClicked() => ShowSide(!_isOnOtherSide);

    public void OnBeginDrag(PointerEventData data) => GetCustoFreeCameraManager()?.OnLongPress();

    /// <summary>The camera follows the finger by itself.</summary>
    public void OnDrag(PointerEventData data)
    {
    }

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

    /// <summary>He stays on the side to which he has turned the car.</summary>
    private void OnFreeCameraEnded()
    {
        _custoLocationsManager.TryeDisplayButtonsDelayed();
        DisplayListPart(true);
        if (IsDisplayed && GetOrbitCamera() is { } camera) ShowSide(MathF.Sign(camera.Angle) == MathF.Sign(_otherSideCameraConfig.angle));
    }
}
