using Zorvik.Common.Camera;

namespace Zorvik.Kivo.Customization.UI;

// The tabs, and the side from which the player sees his car.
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

    protected override void AddTabsListeners()
    {
        _tabsController.ButtonList[LIVERY_TAB_INDEX].ButtonPressedEvent += OnLiveryTabClicked;
        _tabsController.ButtonList[BASE_COLOR_TAB_INDEX].ButtonPressedEvent += OnBaseColorTabClicked;
        _tabsController.ButtonList[SECONDARY_COLOR_TAB_INDEX].ButtonPressedEvent += OnSecondaryColorTabClicked;
        _tabsController.ButtonList[TERTIARY_COLOR_TAB_INDEX].ButtonPressedEvent += OnTertiaryColorTabClicked;
    }

    protected override void RemoveTabsListeners()
    {
        if (_tabsController.ButtonList.Count == 0) return;
        _tabsController.ButtonList[LIVERY_TAB_INDEX].ButtonPressedEvent -= OnLiveryTabClicked;
        _tabsController.ButtonList[BASE_COLOR_TAB_INDEX].ButtonPressedEvent -= OnBaseColorTabClicked;
        _tabsController.ButtonList[SECONDARY_COLOR_TAB_INDEX].ButtonPressedEvent -= OnSecondaryColorTabClicked;
        _tabsController.ButtonList[TERTIARY_COLOR_TAB_INDEX].ButtonPressedEvent -= OnTertiaryColorTabClicked;
    }

    // Each tab hears of every change.

    private void OnLiveryTabClicked() => ChangeDisplayedList(LIVERY_TAB_INDEX, LiveryCustomizationMode.Livery);
    private void OnBaseColorTabClicked() => ChangeDisplayedList(BASE_COLOR_TAB_INDEX, LiveryCustomizationMode.BaseColor);
    private void OnSecondaryColorTabClicked() => ChangeDisplayedList(SECONDARY_COLOR_TAB_INDEX, LiveryCustomizationMode.SecondaryColor);
    private void OnTertiaryColorTabClicked() => ChangeDisplayedList(TERTIARY_COLOR_TAB_INDEX, LiveryCustomizationMode.TertiaryColor);

    private void ChangeDisplayedList(int tab, LiveryCustomizationMode mode)
    {
        if (!_tabsController.ButtonList[tab].isOn) return;
        HideCurrentList();
        _currentCustomizationMode = mode;
        DisplayCurrentList();
    }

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
