/*
 * Keeps the sprites of an image and a button in step with the main input device. The three device
 * callbacks all lead to ShowSprites, which reads the current device state anew, picks one pair of
 * sprites and applies it to the Image and Button on the same object. No device state is remembered
 * between calls, so a repeated callback just picks the same pair again.
 */
using Zorvik.Inputs;

/// <summary>
/// Displays one sprite without a main input device, another for an Apple TV remote, and another for any other main device. If a sprite is null, the
/// current sprite stays.
/// </summary>
public sealed class ImageSwitchDeviceConnectionHandler : DeviceConnectionHandler
{
    [Authored]
    internal Sprite? _noDeviceSprite;

    [Authored]
    internal Sprite? _noDeviceDisableSprite;

    [Authored]
    internal Sprite? _withDeviceSprite;

    [Authored]
    internal Sprite? _withDeviceDisableSprite;

    [Authored]
    internal Sprite? _withRemoteDeviceSprite;

    [Authored]
    internal Sprite? _withRemoteDeviceDisableSprite;

    /// <summary>
    /// The setters here only store the sprite; it appears at the next device callback, because
    /// assigning it redraws nothing.
    /// </summary>
    public Sprite? NoDeviceSprite
    {
        get => _noDeviceSprite;
        set => _noDeviceSprite = value;
    }

    public Sprite? NoDeviceDisableSprite
    {
        get => _noDeviceDisableSprite;
        set => _noDeviceDisableSprite = value;
    }

    public Sprite? WithDeviceSprite
    {
        get => _withDeviceSprite;
        set => _withDeviceSprite = value;
    }

    public Sprite? WithDeviceDisableSprite
    {
        get => _withDeviceDisableSprite;
        set => _withDeviceDisableSprite = value;
    }

    public Sprite? WithRemoteDeviceSprite
    {
        get => _withRemoteDeviceSprite;
        set => _withRemoteDeviceSprite = value;
    }

    public Sprite? WithRemoteDeviceDisableSprite
    {
        get => _withRemoteDeviceDisableSprite;
        set => _withRemoteDeviceDisableSprite = value;
    }

    protected override void OnFirstDeviceAttached() => ShowSprites();

    protected override void OnLastDeviceDetached() => ShowSprites();

    protected override void OnActiveDeviceChanged(InputDevice oldDevice, InputDevice newDevice) => ShowSprites();

    /// <summary>
    /// A missing device is ruled out first, so the remote counts only when there is a main device.
    /// </summary>
    private void ShowSprites()
    {
        (Sprite? usual, Sprite? disabled) =
            !InputManager.HasMainDevice() ? (_noDeviceSprite, _noDeviceDisableSprite)
            : ZorvikStandaloneInputModule.IsCurrentDeviceAnAppleTVRemote() ? (_withRemoteDeviceSprite, _withRemoteDeviceDisableSprite)
            : (_withDeviceSprite, _withDeviceDisableSprite);
        // The two sprites are applied independently, so an object with an Image but no Button
        // still gets its usual sprite.
        if (usual != null && GetComponent<Image>() is { } image)
            image.Sprite = usual;
        if (disabled != null && GetComponent<Button>() is { } button)
            button.Sprites = new StateSprites { Disabled = disabled };
    }
}
