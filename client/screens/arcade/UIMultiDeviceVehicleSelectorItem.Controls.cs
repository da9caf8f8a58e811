using Zorvik.Inputs;
using Zorvik.UI;
using Config = TouchController.Config;

namespace Zorvik.Brenik.UI;

// Handles the player's keys and their driving options.
public sealed partial class UIMultiDeviceVehicleSelectorItem
{
    /// <summary>Only set if devices can be tilted.</summary>
    [Authored]
    internal MultiplayerVehicleSelectorControlItem? _tiltControlItem;

    /// <summary>Selects the driving aids. State 0 means no aids. The next states are the modes from the settings.</summary>
    [Authored]
    internal MultiplayerVehicleSelectorControlItem _drivingAidsControlItem = null!;

    [Authored]
    internal MultiplayerVehicleSelectorControlItem _rumbleControlItem = null!;

    [Authored]
    internal MultiplayerVehicleSelectorControlItem _manualTransmissionControlItem = null!;

    /// <summary>Handles the player's keys. Called every frame.</summary>
    public void UpdateInputs()
    {
        if (_actionSet is not { } actions)
            return;
        switch (CurrentMenuState)
        {
            case MenuState.DuringVehicleSelection:
                UpdateVehicleSelectionInputs(actions);
                break;
            case MenuState.DuringControlChanges:
                UpdateControlChangesInputs(actions);
                break;
            default:
                UpdateValidatedInputs(actions);
                break;
        }
    }

    public PlayerControls GetPlayerControls()
    {
        Config config = Config.None;
        if (_tiltControlItem is { CurrentStateIndex: 1 })
            config |= Config.UseGyro;
        if (_rumbleControlItem.CurrentStateIndex == 1)
            config |= Config.UseVibration;
        if (_manualTransmissionControlItem.CurrentStateIndex == 1)
            config |= Config.ManualTransmission;
        int aids = _drivingAidsControlItem.CurrentStateIndex;
        return new PlayerControls(config, aids < 1 ? null : (AssistancesProfile.Mode)(aids - 1));
    }

    public static InputSetup StyleToSetup(InputStyle style) => style.ToSetup();

    private void UpdateIconSpriteInputSetup()
    {
        if (_actionSet?.Device is not { } device)
            return;
        ReadOnlySpan<MultiplayerVehicleSelectorControlItem?> items =
        [
            _tiltControlItem,
            _drivingAidsControlItem,
            _rumbleControlItem,
            _manualTransmissionControlItem,
        ];
        foreach (MultiplayerVehicleSelectorControlItem? item in items)
            if (item != null)
                item.SetInputSetup(StyleToSetup(device.InputStyle));
    }

    private void UpdateVehicleSelectionInputs(StandaloneActionSet actions)
    {
        if (PlayerMenuActions.TryConsumePress(actions.left))
            _vehicleSelector.OnScrollLeftButtonPressed();
        else if (PlayerMenuActions.TryConsumePress(actions.right))
            _vehicleSelector.OnScrollRightButtonPressed();
        else if (PlayerMenuActions.TryConsumePress(actions.alternativeMenu))
            SwitchVehicleSet();
        else if (PlayerMenuActions.TryConsumePress(actions.alternativeMenu2))
            SetMenuState(MenuState.DuringControlChanges, force: false);
        else if (PlayerMenuActions.TryConsumePress(actions.submit))
            SetMenuState(MenuState.Validated, force: false);
    }

    private void UpdateControlChangesInputs(StandaloneActionSet actions)
    {
        bool isChanged = Change(_tiltControlItem, actions.alternativeAxisLeft);
        isChanged |= Change(_drivingAidsControlItem, actions.up, actions.secondaryUp);
        isChanged |= Change(_rumbleControlItem, actions.alternativeAxisRight);
        isChanged |= Change(_manualTransmissionControlItem, actions.down, actions.secondaryDown);
        if (isChanged)
            SaveControls();
        else if (
            PlayerMenuActions.TryConsumePress(actions.alternativeMenu2)
            || PlayerMenuActions.TryConsumePress(actions.alternativeMenu)
            || PlayerMenuActions.TryConsumePress(actions.cancel)
        )
            SetMenuState(MenuState.DuringVehicleSelection, force: false);
        else if (PlayerMenuActions.TryConsumePress(actions.submit))
            SetMenuState(GetCurrentVehicleSet().Count > 0 ? MenuState.Validated : MenuState.DuringVehicleSelection, force: false);
    }

    private void UpdateValidatedInputs(StandaloneActionSet actions)
    {
        if (PlayerMenuActions.TryConsumePress(actions.submit) || PlayerMenuActions.TryConsumePress(actions.cancel))
            SetMenuState(MenuState.DuringVehicleSelection, force: false);
    }

    private static bool Change(MultiplayerVehicleSelectorControlItem? item, params ReadOnlySpan<PlayerAction> actions)
    {
        foreach (PlayerAction action in actions)
        {
            if (item == null || !PlayerMenuActions.TryConsumePress(action))
                continue;
            item.CurrentStateIndex++;
            return true;
        }
        return false;
    }

    private void SetControlsInitialStates()
    {
        if (_playerInformations is not { _playerControls: { } chosen })
        {
            ReadOnlySpan<MultiplayerVehicleSelectorControlItem?> items =
            [
                _tiltControlItem,
                _drivingAidsControlItem,
                _rumbleControlItem,
                _manualTransmissionControlItem,
            ];
            foreach (MultiplayerVehicleSelectorControlItem? item in items)
                item?.SetInitialState();
            SaveControls();
            return;
        }
        if (_tiltControlItem != null)
            _tiltControlItem.CurrentStateIndex = chosen.Config.HasFlag(Config.UseGyro) ? 1 : 0;
        _rumbleControlItem.CurrentStateIndex = chosen.Config.HasFlag(Config.UseVibration) ? 1 : 0;
        _manualTransmissionControlItem.CurrentStateIndex = chosen.Config.HasFlag(Config.ManualTransmission) ? 1 : 0;
        _drivingAidsControlItem.CurrentStateIndex = chosen.AssistancesMode is { } mode ? (int)mode + 1 : 0;
    }

    /// <summary>Stores the player's driving options.</summary>
    public void SaveControls()
    {
        if (_playerInformations is not null)
            _playerInformations._playerControls = GetPlayerControls();
    }
}
