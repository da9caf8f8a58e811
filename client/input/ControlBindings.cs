using System.Globalization;
using static Zorvik.Inputs.InputActionType;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

/// <summary>
/// Which keys and which control of a gamepad stand for each action of a driver: two keys, then the gamepad's. The player may change them,
/// and the changes are kept.
/// </summary>
public static class ControlBindings
{
    public const int GamepadSlot = 2, SlotCount = 3;

    internal const string StoredName = "Controls.";

    /// <summary>Without one of these nobody can race. Who has no button for pauses makes one with each that leads back in menus.</summary>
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
        (BackToGrid, Key.Backspace, Key.None, InputControlType.None),
        (InputActionType.Ghost, Key.T, Key.None, InputControlType.None),
        (InputActionType.Rewind, Key.Z, Key.None, DPadDown),
        (Pause, Key.Escape, Key.None, Start),
    ];

    // The controls that the player has chosen, by the action's number.
    private static int[][]? _codes;
    private static Listeners<Action> _changed;

    static ControlBindings() => GameLoop.Ended += static () => (_codes, _changed) = (null, default);

    public static event Action Changed { add => _changed.Add(value); remove => _changed.Remove(value); }

    public static IEnumerable<InputActionType> Actions => _defaults.Select(static line => line.Action);

    /// <summary>A number that grows with each change.</summary>
    public static int Version { get; private set; }

    /// <summary>The gamepad's while the player uses one, else the first key.</summary>
    public static int ActiveSlot => InputManager.CurrentMainInputStyle == InputStyle.Windows ? 0 : GamepadSlot;

    /// <summary>The player drives with the stick that turns his view otherwise.</summary>
    public static bool IsRightStickBound => Array.Exists(_defaults, static line => GetControl(line.Action) is >= RightStickUp and <= RightStickRight);

    /// <summary>The player drives with the pad that only leads through menus otherwise.</summary>
    internal static bool IsDirectionalPadBound => Array.Exists(_requiredActions, static action => GetControl(action) is >= DPadUp and <= DPadRight);

    private static int[][] Codes => _codes ??= Load();

    public static bool Has(InputActionType action) => (uint)action < (uint)Codes.Length && Codes[(int)action] is not null;

    /// <param name="place">The first key or the second.</param>
    public static Key GetKey(InputActionType action, int place) => (Key)Codes[(int)action][place];
    public static InputControlType GetControl(InputActionType action) => (InputControlType)Codes[(int)action][GamepadSlot];

    /// <summary>The control of an action until the player chooses another.</summary>
    public static InputControlType GetDefaultControl(InputActionType action) => Array.Find(_defaults, line => line.Action == action).Control;

    /// <summary>Has an action listen to the keys and the control that were chosen for it.</summary>
    public static void Bind(PlayerAction action)
    {
        var bindings = new List<BindingSource>();
        for (int place = 0; place < GamepadSlot; place++)
            if (GetKey(action.ActionType, place) is not Key.None and var key) bindings.Add(new KeyBindingSource(key));
        if (GetControl(action.ActionType) is not InputControlType.None and var control) bindings.Add(new DeviceBindingSource(control));
        action.ReplaceBindings(bindings);
        // Any button can be replaced by a trigger, which should not shift gears at the slightest touch.
        action.StateThreshold = InputDevice.PressPoint;
    }

    /// <summary>Escape leads out of everything, so it keeps its meaning.</summary>
    public static bool IsFixed(InputActionType action, int place) => action == Pause && place == 0;

    /// <summary>Answers false for the last key of something that a driver can't do without: it stays there.</summary>
    public static bool Set(InputActionType action, int place, Key key) =>
        place >= GamepadSlot || key is Key.None or Key.Escape || Set(action, place, (int)key);

    /// <summary>The same for a control of the gamepad.</summary>
    public static bool Set(InputActionType action, InputControlType control) =>
        control == InputControlType.None || Set(action, GamepadSlot, (int)control);

    public static void Reset()
    {
        foreach (InputActionType action in Actions) StoredPrefsHelper.DeleteKey(StoredName + action);
        Preferences.Save();
        _codes = null;
        RaiseChanged();
    }

    /// <summary>An action that had the key until now gets the old one for it.</summary>
    private static bool Set(InputActionType action, int place, int code)
    {
        if (IsFixed(action, place)) return true;
        int old = Codes[(int)action][place];
        if (old == 0 && Array.Exists(_requiredActions, other => other != action && IsLast(other, place, code))) return false;
        foreach (InputActionType other in Actions)
        {
            int[] codes = Codes[(int)other];
            for (int i = 0; i < SlotCount; i++)
            {
                if (i == GamepadSlot != (place == GamepadSlot) || codes[i] != code) continue;
                codes[i] = old;
                Store(other);
            }
        }
        Codes[(int)action][place] = code;
        Store(action);
        RaiseChanged();
        return true;
    }

    /// <summary>Nothing else on the same device does it.</summary>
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
        HashSet<int> keys = [], controls = [];
        foreach (InputActionType action in Actions)
        {
            if (Read(action) is not { } chosen) continue;
            codes[(int)action] = chosen;
            keys.UnionWith(chosen[..GamepadSlot]);
            controls.Add(chosen[GamepadSlot]);
        }
        // Actions that came later leave the player what he has chosen for others.
        foreach ((InputActionType action, Key key, Key otherKey, InputControlType control) in _defaults)
            codes[(int)action] ??= [Free(keys, (int)key), Free(keys, (int)otherKey), Free(controls, (int)control)];
        return codes;

        static int Free(HashSet<int> taken, int code) => taken.Contains(code) ? 0 : code;
    }

    private static int[]? Read(InputActionType action)
    {
        if (!StoredPrefsHelper.TryGetString(StoredName + action, out string stored)) return null;
        string[] parts = stored.Split(' ');
        int[] codes = new int[SlotCount];
        if (parts.Length != SlotCount) return null;
        for (int i = 0; i < SlotCount; i++)
        {
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out codes[i])) return null;
            if (i == GamepadSlot ? !Enum.IsDefined((InputControlType)codes[i]) : !Enum.IsDefined((Key)codes[i])) return null;
        }
        return codes;
    }

    private static void RaiseChanged()
    {
        Version++;
        _changed.Alive?.Invoke();
    }
}
