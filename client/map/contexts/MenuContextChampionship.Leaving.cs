using DeduzazovudIrad;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Map;

// Handles the player's input on the map. Moving the camera away from the races closes the championship.
public sealed partial class MenuContextChampionship
{
    public override void LateUpdate()
    {
        if (IsRemoved)
            return;
        Menu?.UpdateAll();
        if (_noHideFrameCounter > 0)
            _noHideFrameCounter--;
        else
            UpdateHideRaces();
    }

    public override void OnTap(Vector2 position) => TryLeave();

    public override void OnSlide()
    {
        if (Menu is { } menu && menu.IsEnabled())
            menu.HidePlayerInfoPanel();
    }

    /// <summary>Closes the championship when the camera is so far away that the races' names fade out.</summary>
    public void OnTextFadeChange(bool fadeIn)
    {
        if (!fadeIn)
            TryLeave();
    }

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.MapChampionship);

    /// <summary>Only selects a control while the registration is open.</summary>
    public override void SetupSelectionState()
    {
        if (IsRegistrationPanelOpen)
            base.SetupSelectionState();
    }

    protected override void _OnCancel(EventData? data)
    {
        if (Menu is { IsRewardListShown: true } menu)
            menu.HideRewardList();
        else if (!PlayerInfoManager.TryHideWithin(Menu))
            base._OnCancel(data);
    }

    protected override void _OnAlternativeMenu(EventData? data) => Map?.TryOpenPerformanceShop();

    protected override void _OnZoom(AxisEventData data) =>
        CameraFreeRoamHelpers.GetCurrentGameModeCameraFreeRoam()?.OnGamepadRequestZoom(data);

    private void TryLeave()
    {
        if (Map?.CameraFreeRoam is { CanMove: true } && IsLastContext())
            MenuContextManager.Back();
    }

    private void UpdateHideRaces()
    {
        if (!_travelEnded || Menu is not { } menu || menu.IsFading() || !IsLastContext() || MapInfo is not { } place)
            return;
        _selectedInfo = null;
        bool isOnItsWay = false;
        if (
            InputManager.UsesSelection
            && menu.IsInteractable
            && EventSystem.Current?.Selected is { } selected
            && selected != null
            && selected.GetComponent<UIMapDaridIcon>()?.MapInfo is { } chosen
        )
        {
            _selectedInfo = chosen;
            isOnItsWay =
                Map?.CameraFreeRoam is { CurrentControl: CameraFreeRoam.ControlType.Travel } && place.Childrens?.Contains(chosen) == true;
        }
        if (isOnItsWay || !menu.IsEnabled() || !IsAllChampionshipRaceNotOnScreen(place))
            return;
        if (place.IsPvP && Icon?.IsOnScreen() == true)
            return;
        if (_previousDaridIconMenuContext is not null && (_selectedInfo is null || place.Childrens?.Contains(_selectedInfo) == true))
            UIMapDaridIconSelectable.TravelOnSelect = false;
        MenuContextManager.Back();
    }
}
