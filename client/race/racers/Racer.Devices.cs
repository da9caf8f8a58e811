/*
 * Keeps the racer's touch, camera and vibration controllers tied to an input device while devices
 * come and go. The handlers check or update _deviceId and pass the device to AssignDevice, which
 * skips controllers that don't exist. Each SubscribeToDevices needs an UnsubscribeFromDevices, or
 * InputManager goes on calling this racer.
 */
using Zorvik.Inputs;

// Handles devices that are unplugged, plugged in again or replaced.
public sealed partial class Racer
{
    private void SubscribeToDevices()
    {
        InputManager.OnActiveDeviceAttached += _OnDeviceAttached;
        InputManager.OnActiveDeviceDetached += _OnDeviceDetached;
        InputManager.OnMainDeviceChanged += _OnMainDeviceChanged;
    }

    private void UnsubscribeFromDevices()
    {
        InputManager.OnActiveDeviceAttached -= _OnDeviceAttached;
        InputManager.OnActiveDeviceDetached -= _OnDeviceDetached;
        InputManager.OnMainDeviceChanged -= _OnMainDeviceChanged;
    }

    private void _OnDeviceAttached(InputDevice device)
    {
        if (device.JoystickId != _deviceId)
            return;
        AssignDevice(device, changeId: false);
        ApplyControllerConfig(Config);
    }

    private void _OnDeviceDetached(InputDevice device)
    {
        // The controllers get InputDevice.Null but _deviceId stays, so _OnDeviceAttached
        // recognises the same device when it returns.
        if (device.JoystickId == _deviceId)
            AssignDevice(InputDevice.Null, changeId: false);
    }

    private void _OnMainDeviceChanged(InputDevice oldDevice, InputDevice newDevice)
    {
        // Several players on one machine keep their own devices.
        if (!InputManager.HasOnePlayer)
            return;
        // Later attach and detach events are compared with this id, so it must follow the main
        // device.
        _deviceId = newDevice.JoystickId;
        AssignDevice(newDevice, changeId: true);
        ApplyControllerConfig(Config);
        if (!oldDevice.IsAttached)
            _raceMode?.OnDeviceLost();
    }

    private void AssignDevice(InputDevice device, bool changeId)
    {
        TouchController?.SetInputDevice(device, changeId);
        CameraController?.SetInputDevice(device, changeId);
        VibrationController?.SetInputDevice(device, changeId);
    }
}
