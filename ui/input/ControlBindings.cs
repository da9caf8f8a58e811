using System.Globalization;
using static Zorvik.Inputs.InputActionType;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

/// <summary>
/// Stores the player's controls for driving. Each action has up to two keys and one gamepad control. Menus use them as well, to show the buttons of
/// these actions and to keep the directional pad free for the car.
/// </summary>
public static class ControlBindings
{
    public const int GamepadSlot = 2;
    public const int SlotCount = 3;

    internal const string StoredName = "Controls.";

    /// <summary>Each of these actions keeps at least one key and one gamepad control.</summary>
    private static readonly InputActionType[] _requiredActions = [Accel, InputActionType.Brake, SteerLeft, SteerRight, Pause];

    private static readonly (InputActionType Action, Key Key, Key OtherKey, InputControlType Control)[] _defaults =
    [
        (Accel, Key.W, Key.UpArrow, RightTrigger),
        (InputActionType.Brake, Key.S, Key.DownArrow, LeftTrigger),
        (SteerLeft, Key.A, Key.LeftArrow, LeftStickLeft),
        (SteerRight, Key.D, Key.RightArrow, LeftStickRight),
        (Handbrake, Key.Space, Key.None, Action3),
        (Clutch, Key.F, Key.None, Action1),
        (ShiftUp, Key.E, Key.LeftShift, RightBumper),
        (ShiftDown, Key.Q, Key.LeftControl, LeftBumper),
        (GearBoxMode, Key.G, Key.None, Back),
        (ChangeCam, Key.C, Key.None, Action2),
        (RearCam, Key.B, Key.None, RightStickButton),
        (BackOnTrack, Key.R, Key.None, Action4),
        (InputActionType.Rewind, Key.Z, Key.None, DPadDown),
        (Pause, Key.Escape, Key.None, Start),
    ];

    // Codes of the keys and controls, by the action's value.
    private static int[][]? _codes;
    private static Listeners<Action> _changed;

    static ControlBindings() =>
        GameLoop.Ended += static () =>
        {
            _codes = null;
            _changed = default;
        };

    public static event Action Changed
    {
        add => _changed.Add(value);
        remove => _changed.Remove(value);
    }

    public static IEnumerable<InputActionType> Actions => _defaults.Select(static line => line.Action);

    /// <summary>Increases with each change.</summary>
    public static int Version { get; private set; }

    /// <summary>The gamepad's slot while the player uses a gamepad, otherwise that of the first key.</summary>
    public static int ActiveSlot => InputManager.CurrentMainInputStyle == InputStyle.Windows ? 0 : GamepadSlot;

    /// <summary>Whether the player drives with the right stick, which otherwise turns the view.</summary>
    public static bool IsRightStickBound =>
        Array.Exists(_defaults, static line => GetControl(line.Action) is >= RightStickUp and <= RightStickRight);

    /// <summary>Whether the player steers, accelerates, brakes or pauses with the directional pad.</summary>
    internal static bool IsDirectionalPadBound =>
        Array.Exists(_requiredActions, static action => GetControl(action) is >= DPadUp and <= DPadRight);

    private static int[][] Codes => _codes ??= Load();

    public static bool Has(InputActionType action) => (uint)action < (uint)Codes.Length && Codes[(int)action] is not null;

    /// <param name="place">0 for the first key, 1 for the second.</param>
    public static Key GetKey(InputActionType action, int place) => (Key)Codes[(int)action][place];

    public static InputControlType GetControl(InputActionType action) => (InputControlType)Codes[(int)action][GamepadSlot];

    /// <summary>Returns the gamepad control that the action has by default.</summary>
    public static InputControlType GetDefaultControl(InputActionType action) =>
        Array.Find(_defaults, line => line.Action == action).Control;

    /// <summary>Binds an action to the keys and the control that were chosen for it.</summary>
    public static void Bind(PlayerAction action)
    {
        var bindings = new List<BindingSource>();
        for (int place = 0; place < GamepadSlot; place++)
            if (GetKey(action.ActionType, place) is not Key.None and var key)
                bindings.Add(new KeyBindingSource(key));
        if (GetControl(action.ActionType) is not InputControlType.None and var control)
            bindings.Add(new DeviceBindingSource(control));
        action.ReplaceBindings(bindings);
        // Triggers need a clear press, so that a slight touch doesn't shift gears.
        action.StateThreshold = InputDevice.PressPoint;
    }

    /// <summary>Returns whether the key can't be changed. Escape always pauses.</summary>
    public static bool IsFixed(InputActionType action, int place) => action == Pause && place == 0;

    /// <summary>Binds a key to an action. Returns false if a required action would lose its last key.</summary>
    public static bool Set(InputActionType action, int place, Key key) =>
        place >= GamepadSlot || key is Key.None or Key.Escape || Set(action, place, (int)key);

    /// <summary>Binds a gamepad control to an action. Returns false if a required action would lose its last gamepad control.</summary>
    public static bool Set(InputActionType action, InputControlType control) =>
        control == InputControlType.None || Set(action, GamepadSlot, (int)control);

    public static void Reset()
    {
        foreach (InputActionType action in Actions)
            StoredPrefsHelper.DeleteKey(StoredName + action);
        Preferences.Save();
        _codes = null;
        RaiseChanged();
    }

    /// <summary>Assigns a key or gamepad control to an action. If another action already has this control, the two actions swap.</summary>
    private static bool Set(InputActionType action, int place, int code)
    {
        if (IsFixed(action, place))
            return true;
        int old = Codes[(int)action][place];
        if (old == 0 && Array.Exists(_requiredActions, other => other != action && IsLast(other, place, code)))
            return false;
        foreach (InputActionType other in Actions)
        {
            int[] codes = Codes[(int)other];
            for (int i = 0; i < SlotCount; i++)
            {
                bool isForSameDevice = (i == GamepadSlot) == (place == GamepadSlot);
                if (!isForSameDevice || codes[i] != code)
                    continue;
                codes[i] = old;
                Store(other);
            }
        }
        Codes[(int)action][place] = code;
        Store(action);
        RaiseChanged();
        return true;
    }

    /// <summary>Returns whether the code is the action's only key, or its only gamepad control.</summary>
    private static bool IsLast(InputActionType action, int place, int code)
    {
        ReadOnlySpan<int> codes = place == GamepadSlot ? Codes[(int)action].AsSpan(GamepadSlot) : Codes[(int)action].AsSpan(0, GamepadSlot);
        return codes.Contains(code) && !codes.ContainsAnyExcept(code, 0);
    }

    private static void Store(InputActionType action) =>
        StoredPrefsHelper.SetString(StoredName + action, string.Join(' ', Codes[(int)action]));

    private static int[][] Load()
    {
        int[][] codes = new int[_defaults.Max(static line => (int)line.Action) + 1][];
        HashSet<int> keys = [];
        HashSet<int> controls = [];
        foreach (InputActionType action in Actions)
        {
            if (Read(action) is not { } chosen)
                continue;
            codes[(int)action] = chosen;
            keys.UnionWith(chosen[..GamepadSlot]);
            controls.Add(chosen[GamepadSlot]);
        }
        // Defaults of newer actions don't use keys that the player has chosen for others.
        foreach ((InputActionType action, Key key, Key otherKey, InputControlType control) in _defaults)
            codes[(int)action] ??= [Free(keys, (int)key), Free(keys, (int)otherKey), Free(controls, (int)control)];
        return codes;

        static int Free(HashSet<int> taken, int code) => taken.Contains(code) ? 0 : code;
    }

    private static int[]? Read(InputActionType action)
    {
        if (!StoredPrefsHelper.TryGetString(StoredName + action, out string stored))
            return null;
        string[] parts = stored.Split(' ');
        int[] codes = new int[SlotCount];
        if (parts.Length != SlotCount)
            return null;
        for (int i = 0; i < SlotCount; i++)
        {
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out codes[i]))
                return null;
            bool isKnown = i == GamepadSlot ? Enum.IsDefined((InputControlType)codes[i]) : Enum.IsDefined((Key)codes[i]);
            if (!isKnown)
                return null;
        }
        return codes;
    }

    private static void RaiseChanged()
    {
        Version++;
        _changed.Alive?.Invoke();
    }
}
