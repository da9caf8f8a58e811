/*
 * Groups the actions of one part of the game and updates them together. The constructor attaches
 * the set to the InputManager, and Destroy detaches it. In each Update, newly chosen bindings are
 * applied first, then the single actions read the device, and last the combined actions are
 * computed from their values. The set also records the latest tick with a change and the type of
 * input behind it, taken from the single actions.
 */
using System.Collections.ObjectModel;

namespace Zorvik.Inputs;

/// <summary>The player's actions in one part of the game. They are updated once per tick.</summary>
public class PlayerActionSet
{
    private readonly List<PlayerAction> _actions = [];
    /// <summary>
    /// Also holds the hold actions, which derive from PlayerOneAxisAction and override its Update.
    /// </summary>
    private readonly List<PlayerOneAxisAction> _oneAxisActions = [];
    private readonly List<PlayerTwoAxisAction> _twoAxisActions = [];
    /// <summary>
    /// The ControlBindings.Version that was last applied, or -1 before the first update.
    /// </summary>
    private int _bindingsVersion = -1;

    public PlayerActionSet(InputDevice? device)
    {
        Device = device;
        Actions = _actions.AsReadOnly();
        // Runs before the constructor of a derived class creates its actions, so the set is still
        // empty when it is attached.
        InputManager.AttachPlayerActionSet(this);
    }

    /// <summary>The device that the actions read. If there is only one player, their other devices are read as well.</summary>
    public InputDevice? Device { get; set; }
    public ReadOnlyCollection<PlayerAction> Actions { get; }

    /// <summary>Whether the devices of all players are read, as in shared menus.</summary>
    public bool AcceptsAllDevices { get; init; }

    /// <summary>The last tick in which an action changed, and the type of binding that changed it.</summary>
    public ulong UpdateTick { get; private set; }
    public BindingSourceType LastInputType { get; set; }

    /// <summary>Whether the actions report input.</summary>
    public bool Enabled { get; set; } = true;
    public BindingListenOptions ListenOptions { get; set; } = new();

    /// <summary>Stops the updates of the set.</summary>
    public virtual void Destroy() => InputManager.DetachPlayerActionSet(this);

    public PlayerAction CreatePlayerAction(int id, string name)
    {
        // The device is set at once, so bindings that are added later can be checked for support
        // straight away.
        var action = new PlayerAction(id, name, this) { Device = Device };
        _actions.Add(action);
        return action;
    }

    public PlayerOneAxisAction CreateOneAxisPlayerAction(int id, string name, PlayerAction negativeAction, PlayerAction positiveAction) =>
        Add(new PlayerOneAxisAction(id, name, negativeAction, positiveAction));

    public PlayerHoldAction CreateHoldPlayerAction(int id, string name, PlayerAction holdAction, float holdDuration) =>
        Add(new PlayerHoldAction(id, name, holdAction, holdDuration));

    public PlayerTwoAxisAction CreateTwoAxisPlayerAction(
        int id,
        string name,
        PlayerAction negativeXAction,
        PlayerAction positiveXAction,
        PlayerAction negativeYAction,
        PlayerAction positiveYAction
    )
    {
        var action = new PlayerTwoAxisAction(id, name, negativeXAction, positiveXAction, negativeYAction, positiveYAction);
        _twoAxisActions.Add(action);
        return action;
    }

    public void Update(ulong updateTick, float deltaTime)
    {
        // Must come first, so that a newly chosen control already works in this tick.
        ApplyChosenBindings();
        InputDevice? device = Device;
        foreach (PlayerAction action in _actions)
        {
            action.Update(updateTick, deltaTime, device);
            // Strictly greater, so if several actions change in the same tick, the one created
            // first decides LastInputType. If left changes by a stick and submit by a key in tick
            // 50, the stick is reported.
            if (action.UpdateTick > UpdateTick)
            {
                UpdateTick = action.UpdateTick;
                LastInputType = action.LastInputType;
            }
        }
        // The combined actions use the values just computed above. Updated earlier, they would lag
        // one tick behind.
        foreach (PlayerOneAxisAction action in _oneAxisActions)
            action.Update(updateTick, deltaTime);
        foreach (PlayerTwoAxisAction action in _twoAxisActions)
            action.Update(updateTick, deltaTime);
    }

    public void ClearInputState()
    {
        foreach (PlayerAction action in _actions)
            action.ClearInputState();
        foreach (PlayerOneAxisAction action in _oneAxisActions)
            action.ClearInputState();
        foreach (PlayerTwoAxisAction action in _twoAxisActions)
            action.ClearInputState();
    }

    /// <summary>
    /// Searches single, one-axis and two-axis actions in this order and returns the first match, or
    /// null if no action has the id. Ids should therefore be unique across the three lists.
    /// </summary>
    public IPlayerAction? GetPlayerAction(int id)
    {
        foreach (PlayerAction action in _actions)
            if (action.Id == id)
                return action;
        foreach (PlayerOneAxisAction action in _oneAxisActions)
            if (action.Id == id)
                return action;
        foreach (PlayerTwoAxisAction action in _twoAxisActions)
            if (action.Id == id)
                return action;
        return null;
    }

    /// <summary>Restores the default bindings.</summary>
    public void Reset()
    {
        // Leaves _bindingsVersion alone, so the player's choices are not applied again until
        // ControlBindings.Version changes.
        foreach (PlayerAction action in _actions)
            action.ResetBindings();
    }

    public bool HasBinding(BindingSource? binding) => binding is not null && _actions.Exists(action => action.HasBinding(binding));

    public void RemoveBinding(BindingSource? binding)
    {
        if (binding is null)
            return;
        // An equal binding is removed from each action that has it, not just from the first.
        foreach (PlayerAction action in _actions)
            action.RemoveBinding(binding);
    }

    /// <summary>Replaces the default bindings with those that the player has chosen.</summary>
    private void ApplyChosenBindings()
    {
        // This runs in each tick, and comparing the version keeps it cheap while the choices stay
        // the same.
        if (_bindingsVersion == ControlBindings.Version)
            return;
        _bindingsVersion = ControlBindings.Version;
        // Actions without a choice keep their present bindings.
        foreach (PlayerAction action in _actions)
            if (ControlBindings.Has(action.ActionType))
                ControlBindings.Bind(action);
    }

    /// <summary>
    /// Returns the concrete type, so a hold action needs no cast.
    /// </summary>
    private T Add<T>(T action)
        where T : PlayerOneAxisAction
    {
        _oneAxisActions.Add(action);
        return action;
    }
}
