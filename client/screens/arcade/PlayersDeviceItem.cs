using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>A device with which somebody may play, and its own keys.</summary>
public sealed class PlayersDeviceItem : Component
{
    [Authored] internal Label _name = null!;
    [Authored] internal LocalizedRichText _hint = null!;
    [Authored] internal SceneObject _joinedIcon = null!, _notJoinedIcon = null!;

    /// <summary>A gamepad until somebody plays with the keys.</summary>
    [Authored] internal Image _picture = null!;
    [Authored] internal Sprite _keyboard = null!;

    public InputDevice? Device { get; private set; }
    public StandaloneActionSet? Actions { get; private set; }
    public bool IsIn { get; private set; }

    public void Initialize(InputDevice device)
    {
        Device = device;
        Actions = PlayerMenuActions.Create(device, null);
        _name.Text = PlayerMenuActions.NameOf(device);
        if (device is KeyboardInputDevice) _picture.Sprite = _keyboard;
        Join(false);
    }

    public void Join(bool isIn)
    {
        IsIn = isIn;
        _joinedIcon.SetActive(isIn);
        _notJoinedIcon.SetActive(!isIn);
        _hint.SetUniqueId(isIn ? "MENUMULTIPLAYER_JOINED" : "MENUMULTIPLAYER_JOIN");
        PlayerMenuActions.NameKeysOf(Device, _hint);
    }

    /// <summary>The press is this player's alone.</summary>
    public bool ConsumePress(PlayerAction action) => PlayerMenuActions.ConsumePress(action);

    protected override void OnDestroy()
    {
        Actions?.Destroy();
        (Actions, Device) = (null, null);
    }
}
