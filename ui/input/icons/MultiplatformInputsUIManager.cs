namespace Zorvik.Inputs;

/// <summary>Provides the names and icons of the controls on the player's device.</summary>
public sealed class MultiplatformInputsUIManager : Singleton<MultiplatformInputsUIManager>
{
    public static readonly int INPUT_STYLES_NB = Enum.GetValues<InputStyle>().Length;

    private const string HighlightFormat = "<color=#FFC23D>{0}</color>";

    // The controls that the player can't change.
    private static readonly Dictionary<InputActionType, (Key Key, InputControlType Control)> _fixed = new()
    {
        [InputActionType.Submit] = (Key.Return, InputControlType.Action1),
        [InputActionType.Resume] = (Key.Return, InputControlType.Action1),
        [InputActionType.Cancel] = (Key.Escape, InputControlType.Action2),
        // The next two have no key, because players without a gamepad click buttons on the screen instead.
        [InputActionType.AlternativeMenu] = (Key.None, InputControlType.Action4),
        [InputActionType.AlternativeMenu2] = (Key.None, InputControlType.Action3),
        [InputActionType.AlternativeMenu3] = (Key.Tab, InputControlType.LeftStickButton),
        [InputActionType.AlternativeAxisLeft] = (Key.None, InputControlType.RightStickLeft),
        [InputActionType.ZoomIn] = (Key.PageUp, InputControlType.RightTrigger),
        [InputActionType.Move] = (Key.None, InputControlType.LeftStickLeft),
        [InputActionType.RewindBackward] = (Key.LeftArrow, InputControlType.LeftStickLeft),
        [InputActionType.RewindForward] = (Key.RightArrow, InputControlType.LeftStickRight),
    };

    /// <summary>Keys for the screens on which several players choose their cars at the same time.</summary>
    private static readonly Dictionary<InputActionType, Key> _playersKeys = new()
    {
        [InputActionType.AlternativeMenu] = Key.Tab,
        [InputActionType.AlternativeMenu2] = Key.LeftShift,
    };

    /// <summary>Path of the sprite sheet for each input style. Empty if there is none.</summary>
    [Authored]
    internal string[] _spriteSheetPaths = [.. Enumerable.Repeat("", INPUT_STYLES_NB)];

    private readonly ButtonsSpriteSheetAssets?[] _spriteSheetAssets = new ButtonsSpriteSheetAssets?[INPUT_STYLES_NB];
    private readonly DefaultIconInputTypeDictionary _defaultIconInputDictionnary = new();
    private readonly List<IconInputTypeDictionary> _listInputDictionary =
    [
        new DefaultIconInputTypeDictionary(),
        new PS4IconInputTypeDictionary(),
        new XboxOneIconInputTypeDictionary(),
        new SwitchJoyConLeftIconInputTypeDictionary(),
        new SwitchJoyConRightIconInputTypeDictionary(),
        new SwitchProIconInputTypeDictionary(),
    ];
    private Listeners<Action<int>> _buttonMainDeviceSpriteSheetChangedEvent;
    private Listeners<Action<int>> _spriteSheetLoadedEvent;

    /// <summary>Raised with the input style when the icons of the current device have loaded, or when the device has none.</summary>
    public event Action<int> ButtonSpriteSheetChangedEvent
    {
        add => _buttonMainDeviceSpriteSheetChangedEvent.Add(value);
        remove => _buttonMainDeviceSpriteSheetChangedEvent.Remove(value);
    }

    public event Action<int> SpriteSheetLoadedEvent
    {
        add => _spriteSheetLoadedEvent.Add(value);
        remove => _spriteSheetLoadedEvent.Remove(value);
    }

    public ButtonsSpriteSheet? GetSpriteSheet(int index) => _spriteSheetAssets[index]?.SpriteSheet;

    public IconInputTypeDictionary GetIconInputTypeDictionnary(InputStyle style) =>
        _listInputDictionary.Find(dictionary => dictionary.HasInputStyle(style)) ?? _defaultIconInputDictionnary;

    /// <summary>Returns whether the device in use has a control for the action.</summary>
    public bool HasControl(InputActionType commandType) =>
        _fixed.TryGetValue(commandType, out (Key Key, InputControlType Control) binding)
            ? binding.Key != Key.None || ControlBindings.ActiveSlot == ControlBindings.GamepadSlot
            : ControlBindings.Has(commandType);

    /// <summary>Returns whether the current device has an icon for the action's control.</summary>
    public bool HasPicture(InputActionType commandType) =>
        GetSpriteSheet((int)InputManager.CurrentMainInputStyle)
            ?.GetSprite(InputManager.GetInputControlTypeFromInputActionType(commandType, InputManager.MainDevice))
            is not null;

    /// <summary>Returns the icon or the name of the action's control, formatted as rich text.</summary>
    public string GetIconFromCommand(InputActionType commandType, InputDevice? inputDevice)
    {
        bool isPad =
            InputManager.HasOnePlayer || inputDevice is null
                ? ControlBindings.ActiveSlot == ControlBindings.GamepadSlot
                : inputDevice is not KeyboardInputDevice;
        if (!isPad && inputDevice is KeyboardInputDevice && _playersKeys.TryGetValue(commandType, out Key own))
            return Highlight(ControlNames.GetName(own));
        if (_fixed.TryGetValue(commandType, out (Key Key, InputControlType Control) binding))
            return isPad ? Show(binding.Control, inputDevice) : Highlight(ControlNames.GetName(binding.Key));
        if (ControlBindings.Has(commandType))
            return isPad ? Show(ControlBindings.GetControl(commandType), inputDevice) : Highlight(ControlNames.GetName(commandType, 0));
        Logger.LogError(nameof(GetIconFromCommand), $"InputActionType {commandType} not supported");
        return "";
    }

    protected override void OnFirstFrame()
    {
        InputManager.MainInputStyleChangedEvent += OnMainInputStyleChanged;
        InputManager.OnActiveDeviceAttached += OnActiveDeviceAttached;
        OnMainInputStyleChanged(InputStyle.Unknown, InputManager.CurrentMainInputStyle);
    }

    protected override void OnDestroy()
    {
        InputManager.MainInputStyleChangedEvent -= OnMainInputStyleChanged;
        InputManager.OnActiveDeviceAttached -= OnActiveDeviceAttached;
        base.OnDestroy();
    }

    private static string Highlight(string name) => string.Format(System.Globalization.CultureInfo.InvariantCulture, HighlightFormat, name);

    /// <summary>Returns the icon of a control, or its name if it has no icon.</summary>
    private string Show(InputControlType control, InputDevice? device)
    {
        InputStyle style = device?.InputStyle ?? InputManager.CurrentMainInputStyle;
        return GetIconInputTypeDictionnary(style).dictionary.TryGetValue(control, out string? icon)
            ? icon
            : Highlight(ControlNames.GetName(control));
    }

    private void OnMainInputStyleChanged(InputStyle old, InputStyle now)
    {
        if (GetSpriteSheet((int)now) is null)
            Load(now);
        else
            _buttonMainDeviceSpriteSheetChangedEvent.Alive?.Invoke((int)now);
    }

    private void OnActiveDeviceAttached(InputDevice device)
    {
        if (ReferenceEquals(device, InputDevice.Null))
            return;
        if (GetSpriteSheet((int)device.InputStyle) is null)
            Load(device.InputStyle);
        else
            _spriteSheetLoadedEvent.Alive?.Invoke((int)device.InputStyle);
    }

    private void Load(InputStyle style)
    {
        if (_spriteSheetPaths[(int)style].Length == 0)
        {
            // Raise the events anyway, so that buttons hide the icons of the previous device.
            OnSheetLoaded(style);
            return;
        }
        if (_spriteSheetAssets[(int)style] is not { } sheet)
        {
            _spriteSheetAssets[(int)style] = sheet = SceneObject.AddComponent<ButtonsSpriteSheetAssets>();
            sheet.SetSpriteSheetPath(_spriteSheetPaths[(int)style]);
            sheet.SetInputStyle(style);
            sheet.OnButtonSpriteSheetLoadedEvent += OnSheetLoaded;
        }
        sheet.LoadButtonSpriteSheet();
    }

    private void OnSheetLoaded(InputStyle style)
    {
        if (style == InputManager.CurrentMainInputStyle)
            _buttonMainDeviceSpriteSheetChangedEvent.Alive?.Invoke((int)style);
        _spriteSheetLoadedEvent.Alive?.Invoke((int)style);
    }
}
