/// <summary>A plain object with one instance for the whole game, created on first use. Thread-safe.</summary>
public abstract class TrueSingleton<T>
    where T : TrueSingleton<T>, new()
{
    private static readonly Lock _locker = new();
    private static volatile T? _instance;

    // The instance under construction. Until OnEnable has run, only the constructing thread sees it.
    [ThreadStatic]
    private static T? _unfinished;

    public static T Instance => _instance ?? _unfinished ?? Create();

    public static bool HasInstance => (_instance ?? _unfinished) is not null;

    private static T Create()
    {
        lock (_locker)
        {
            if (_instance is { } present)
                return present;
            var made = new T();
            _unfinished = made;
            try
            {
                made.OnEnable();
                _instance = made;
            }
            finally
            {
                _unfinished = null;
            }
            GameLoop.Ended -= Nullify;
            GameLoop.Ended += Nullify;
            return made;
        }
    }

    /// <summary>Releases the instance. The next access creates a new one.</summary>
    public static void Nullify()
    {
        if (_instance is null)
            return;
        lock (_locker)
        {
            if (_instance is not { } present)
                return;
            present.OnNullify();
            _instance = null;
        }
    }

    /// <summary>Called once, before other threads can access the instance.</summary>
    protected virtual void OnEnable() { }

    protected virtual void OnNullify() { }
}
