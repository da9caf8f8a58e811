namespace Engine;

/// <summary>The argument that a stored listener passes to its method.</summary>
public enum StoredArgument
{
    /// <summary>The event's own argument, if it has one.</summary>
    FromEvent = 0,
    Int = 1,
    Float = 2,
    Text = 3,
    Bool = 4,
    None = 5,
}

/// <summary>A listener that is set in content: a component and the name of its method.</summary>
[Storable]
public sealed class StoredListener
{
    [Authored(isOptional: false)]
    internal EngineObject? _target;

    [Authored]
    internal string _method = "";

    [Authored]
    internal StoredArgument _argument;

    [Authored]
    internal int _int;

    [Authored]
    internal float _float;

    [Authored]
    internal string _text = "";

    [Authored]
    internal bool _bool;

    public EngineObject? Target => _target;
    public string Method => _method;

    internal void Call(object? carried)
    {
        if (_target is not Component component || component == null || _method.Length == 0)
            return;
        object? argument = _argument switch
        {
            StoredArgument.FromEvent => carried,
            StoredArgument.Int => _int,
            StoredArgument.Float => _float,
            StoredArgument.Text => _text,
            StoredArgument.Bool => _bool,
            _ => null,
        };
        if (!MethodCaller.TryCall(component, _method, argument))
            Log.Error($"{component.GetType().Name} has no method {_method} that fits a stored event", component);
    }
}

/// <summary>An event whose listeners are stored in content or added by code.</summary>
[Storable]
public abstract class EngineEventBase
{
    [Authored]
    internal List<StoredListener> _stored = [];

    public IReadOnlyList<StoredListener> StoredListeners => _stored;

    /// <summary>Adds a stored listener, given as a method group, for example <c>button.Clicked.Bind(panel.Close)</c>.</summary>
    public void Bind(Action method) => Store(method, StoredArgument.None);

    public void Bind(Action<int> method, int argument) => Store(method, StoredArgument.Int)._int = argument;

    public void Bind(Action<float> method, float argument) => Store(method, StoredArgument.Float)._float = argument;

    public void Bind(Action<string> method, string argument) => Store(method, StoredArgument.Text)._text = argument;

    public void Bind(Action<bool> method, bool argument) => Store(method, StoredArgument.Bool)._bool = argument;

    private protected StoredListener Store(Delegate method, StoredArgument argument)
    {
        if (method.Target is not Component target)
            throw new ArgumentException($"{method.Method.Name} isn't a method of a component", nameof(method));
        var listener = new StoredListener
        {
            _target = target,
            _method = method.Method.Name,
            _argument = argument,
        };
        _stored.Add(listener);
        return listener;
    }

    private protected void CallStored(object? carried)
    {
        for (int i = 0; i < _stored.Count; i++)
        {
            try
            {
                _stored[i].Call(carried);
            }
            catch (Exception error)
            {
                Log.Exception(error, _stored[i].Target);
            }
        }
    }
}

/// <summary>An event without an argument.</summary>
public class EngineEvent : EngineEventBase
{
    private Action? _listeners;

    /// <summary>Whether the event has any listeners, either stored in content or added by code.</summary>
    public bool HasListeners => _stored.Count > 0 || _listeners is not null;

    public void AddListener(Action listener) => _listeners += listener;

    public void RemoveListener(Action listener) => _listeners -= listener;

    /// <summary>Removes the listeners added by code. Stored ones are kept.</summary>
    public void RemoveAllListeners() => _listeners = null;

    public void Invoke()
    {
        if (_stored.Count > 0)
            CallStored(null);
        Guard.InvokeEach(_listeners);
    }
}

/// <summary>An event with one argument.</summary>
public class EngineEvent<T> : EngineEventBase
{
    private Action<T>? _listeners;

    /// <inheritdoc cref="EngineEvent.HasListeners"/>
    public bool HasListeners => _stored.Count > 0 || _listeners is not null;

    public void AddListener(Action<T> listener) => _listeners += listener;

    public void RemoveListener(Action<T> listener) => _listeners -= listener;

    /// <summary>Adds a stored listener that receives the event's argument.</summary>
    public void Bind(Action<T> method) => Store(method, StoredArgument.FromEvent);

    public void Invoke(T argument)
    {
        if (_stored.Count > 0)
            CallStored(argument);
        Guard.InvokeEach(_listeners, argument);
    }
}
