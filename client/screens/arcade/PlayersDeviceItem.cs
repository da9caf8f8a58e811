using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>A device that a player can join with, and its key bindings.</summary>
public sealed class PlayersDeviceItem : Component
{
    [Authored]
    internal Label _name = null!;

    [Authored]
    internal LocalizedRichText _hint = null!;

    [Authored]
    internal SceneObject _joinedIcon = null!;

    [Authored]
    internal SceneObject _notJoinedIcon = null!;

    /// <summary>Shows a gamepad by default, and a keyboard for players who use one.</summary>
    [Authored]
    internal Image _picture = null!;

    [Authored]
    internal Sprite _keyboard = null!;

    public InputDevice? Device { get; private set; }
    public StandaloneActionSet? Actions { get; private set; }
    public bool HasJoined { get; private set; }

    public void Initialize(InputDevice device)
    {
        Device = device;
        Actions = PlayerMenuActions.Create(device, null);
        _name.Text = PlayerMenuActions.GetDeviceName(device);
        if (device is KeyboardInputDevice)
            _picture.Sprite = _keyboard;
        Join(false);
    }

    public void Join(bool isIn)
    {
        HasJoined = isIn;
        _joinedIcon.SetActive(isIn);
        _notJoinedIcon.SetActive(!isIn);
        _hint.SetUniqueId(isIn ? "MENUMULTIPLAYER_JOINED" : "MENUMULTIPLAYER_JOIN");
        PlayerMenuActions.ShowKeyNames(Device, _hint);
    }

    /// <summary>Returns whether this player has pressed the key, and consumes the press.</summary>
    public bool TryConsumePress(PlayerAction action) => PlayerMenuActions.TryConsumePress(action);

    protected override void OnDestroy()
    {
        Actions?.Destroy();
        Actions = null;
        Device = null;
    }
}
