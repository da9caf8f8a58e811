/*
 * Turns the bindings of one action into a single value per tick. Update reads each binding, lets
 * the strongest device win where several are read, commits the result and finally applies a value
 * set by TriggerWithValue. The bindings are kept in three lists: the defaults for a reset, the
 * regular ones that are read, and the visible ones that the current device supports. The action
 * set calls Update and passes its device along, so a change of device reaches the visible list
 * there.
 */
using System.Collections.ObjectModel;

namespace Zorvik.Inputs;

/// <summary>An action with the value of the strongest control that is bound to it.</summary>
public sealed class PlayerAction : InputControlBase, IPlayerAction
{
    /// <summary>
    /// Kept when the player's choices replace the regular bindings, so that ResetBindings can
    /// restore them.
    /// </summary>
    private readonly List<BindingSource> _defaultBindings = [];
    private readonly List<BindingSource> _regularBindings = [];
    /// <summary>
    /// A subset of _regularBindings, empty while there is no device. Bindings wraps this very list,
    /// so change its content and never swap the list.
    /// </summary>
    private readonly List<BindingSource> _visibleBindings = [];

    /// <summary>Controls that the player pressed while menus ignored the device, and still holds.</summary>
    private readonly HashSet<(BindingSource Binding, InputDevice Device)> _ignoredPresses = [];

    private InputDevice? _device;
    private bool _shouldTriggerValue;
    private bool _shouldResetTriggerValue;
    /// <summary>
    /// Has two roles: first the value to set, then, once that is applied, the earlier value to
    /// return to in the next tick.
    /// </summary>
    private float _triggerValue;

    public PlayerAction(int id, string name, PlayerActionSet owner)
    {
        Id = id;
        Name = name;
        Owner = owner;
        Raw = true;
        Bindings = _visibleBindings.AsReadOnly();
    }

    public int Id { get; }
    public string Name { get; }
    public PlayerActionSet Owner { get; }
    public InputActionType ActionType => (InputActionType)Id;

    /// <summary>Stored; nothing reads it.</summary>
    public BindingListenOptions? ListenOptions { get; set; }

    /// <summary>The type of binding from which the last value came.</summary>
    public BindingSourceType LastInputType { get; private set; }

    /// <summary>The action's bindings that the device supports.</summary>
    public ReadOnlyCollection<BindingSource> Bindings { get; }

    public InputDevice? Device
    {
        get => _device;
        internal set
        {
            // Update assigns the device in each tick, so this check avoids rebuilding the visible
            // list when nothing has changed.
            if (ReferenceEquals(_device, value))
                return;
            // Must be set before the list is rebuilt, because IsValid asks the bound action for
            // its device.
            _device = value;
            ListVisibleBindings();
        }
    }

    public InputControlType FirstInputControlType
    {
        get
        {
            // Key bindings are skipped, so an action that has nothing but keys gives None.
            foreach (BindingSource binding in _visibleBindings)
                if (binding is DeviceBindingSource device)
                    return device.Control;
            return InputControlType.None;
        }
    }

    public InputControlType[] AllInputControlsType =>
        [.. _visibleBindings.OfType<DeviceBindingSource>().Select(static binding => binding.Control)];

    /// <summary>
    /// Adds a binding to the defaults and to the bindings in use. The object must not be bound yet,
    /// not even to this action. An equal binding, such as a second object for the same control, is
    /// not added twice to either list.
    /// </summary>
    public void AddDefaultBinding(BindingSource? binding)
    {
        if (binding is null)
            return;
        if (binding.BoundTo is { } owner)
            throw new ZorvikInputException($"Binding source is already bound to action : {owner.Name} with id :{owner.Id}");
        if (!_defaultBindings.Contains(binding))
        {
            _defaultBindings.Add(binding);
            binding.BoundTo = this;
        }
        if (!_regularBindings.Contains(binding))
            Bind(binding);
    }

    public void AddDefaultBinding(InputControlType control) => AddDefaultBinding(new DeviceBindingSource(control));

    public void AddDefaultBinding(params Key[] keys) => AddDefaultBinding(new KeyBindingSource(keys));

    /// <summary>
    /// Makes a new binding object for each control, so the same control can serve several actions.
    /// Null adds nothing.
    /// </summary>
    public void AddDefaultBinding(IEnumerable<InputControlType>? controls)
    {
        foreach (InputControlType control in controls ?? [])
            AddDefaultBinding(control);
    }

    /// <summary>Sets the action's value for one tick, as if a control had done so.</summary>
    public void TriggerWithValue(float value)
    {
        // Takes effect in the next Update. A second call before then replaces the first value.
        _shouldTriggerValue = true;
        _triggerValue = value;
    }

    /// <summary>Returns whether the action's control is held on this device, even if menus ignore the device.</summary>
    internal bool IsHeldOn(InputDevice device)
    {
        // Uses the absolute value, so an axis at -1 counts as held. The bindings are read
        // directly, without the check for ignored devices in ReadInMenu.
        foreach (BindingSource binding in _regularBindings)
            if (MathF.Abs(binding.GetValue(device)) >= InputDevice.PressPoint)
                return true;
        return false;
    }

    internal bool HasBinding(BindingSource binding) => _regularBindings.Contains(binding);

    internal void RemoveBinding(BindingSource binding)
    {
        // Compares with Equals, so another object for the same control works too. The defaults
        // stay as they are.
        _regularBindings.Remove(binding);
        _visibleBindings.Remove(binding);
    }

    internal void ResetBindings() => ReplaceBindings(_defaultBindings);

    /// <summary>
    /// The given sequence must not be Bindings or another view of the two lists, since they are
    /// emptied before it is read.
    /// </summary>
    internal void ReplaceBindings(IEnumerable<BindingSource> bindings)
    {
        _regularBindings.Clear();
        _visibleBindings.Clear();
        foreach (BindingSource binding in bindings)
            Bind(binding);
    }

    internal void Update(ulong updateTick, float deltaTime, InputDevice? device)
    {
        Device = device;
        // Runs backwards because RemoveBinding shortens the list during the loop.
        for (int i = _regularBindings.Count - 1; i >= 0; i--)
        {
            BindingSource binding = _regularBindings[i];
            // Binding the object to another action changes BoundTo. This action then drops it
            // here, which keeps each binding with one owner.
            if (!ReferenceEquals(binding.BoundTo, this))
                RemoveBinding(binding);
            else if (UpdateWithValue(Read(binding, device), updateTick, deltaTime))
                LastInputType = binding.BindingSourceType;
        }
        // Update the value even without bindings. Otherwise, the last tick's value would stay.
        UpdateWithValue(0f, updateTick, deltaTime);
        Commit();
        Enabled = Owner.Enabled;
        // Comes after Commit, so that a triggered value overrides what the controls gave in this
        // tick.
        Trigger(updateTick, deltaTime);
    }

    /// <summary>
    /// Returns a binding's value on the device. With a single player, or if the action set accepts all devices, returns the strongest value of all
    /// active devices.
    /// </summary>
    private float Read(BindingSource binding, InputDevice? device)
    {
        // With several players, each set reads its own device, so one player cannot control
        // another's actions.
        if (!InputManager.HasOnePlayer && !Owner.AcceptsAllDevices)
            return binding.GetValue(device);
        // An attached device is left to the loop. Reading it here as well would bypass ReadInMenu,
        // which may have to silence it.
        float value = device is { IsAttached: true } ? 0f : binding.GetValue(device);
        foreach (InputDevice other in InputManager.ActiveDeviceList)
        {
            float found = Owner.AcceptsAllDevices ? ReadInMenu(binding, other) : binding.GetValue(other);
            // Compares strength without the sign: of 0.4 and -0.9, the result is -0.9. On a tie,
            // the earlier device wins.
            if (MathF.Abs(found) > MathF.Abs(value))
                value = found;
        }
        return value;
    }

    /// <summary>
    /// Keeps a press that began while the device was ignored from acting once the device is
    /// accepted again. Such a press is remembered and reads as 0 until the control has come to
    /// rest. The next press counts normally.
    /// </summary>
    private float ReadInMenu(BindingSource binding, InputDevice device)
    {
        float value = binding.GetValue(device);
        if (device.IsIgnoredInMenus)
        {
            if (MathF.Abs(value) >= InputDevice.RestTolerance)
                _ignoredPresses.Add((binding, device));
            return 0f;
        }
        if (_ignoredPresses.Count == 0 || !_ignoredPresses.Contains((binding, device)))
            return value;
        if (MathF.Abs(value) < InputDevice.RestTolerance)
            _ignoredPresses.Remove((binding, device));
        return 0f;
    }

    /// <summary>
    /// Applies a triggered value in one tick and takes it back in the next. With a value of 0 and
    /// TriggerWithValue(1), the first Update commits 1 and stores 0, and the second commits 0. From
    /// the third on, the controls decide again.
    /// </summary>
    private void Trigger(ulong updateTick, float deltaTime)
    {
        if (_shouldTriggerValue)
        {
            float before = Value;
            CommitWithValue(_triggerValue, updateTick, deltaTime);
            _shouldTriggerValue = false;
            _shouldResetTriggerValue = true;
            _triggerValue = before;
        }
        else if (_shouldResetTriggerValue)
        {
            _shouldResetTriggerValue = false;
            CommitWithValue(_triggerValue, updateTick, deltaTime);
        }
    }

    /// <summary>
    /// Takes ownership before asking IsValid, because a device binding without an owner logs an
    /// error and counts as unsupported.
    /// </summary>
    private void Bind(BindingSource binding)
    {
        binding.BoundTo = this;
        _regularBindings.Add(binding);
        if (_device is not null && binding.IsValid)
            _visibleBindings.Add(binding);
    }

    private void ListVisibleBindings()
    {
        _visibleBindings.Clear();
        if (_device is null)
            return;
        foreach (BindingSource binding in _regularBindings)
            if (binding.IsValid)
                _visibleBindings.Add(binding);
    }
}
