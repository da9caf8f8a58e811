/// <summary>A plain object of which one serves the whole game, made when it is first asked for. Any thread may ask.</summary>
public abstract class TrueSingleton<T> where T : TrueSingleton<T>, new()
{
    private static readonly Lock _locker = new();
    private static volatile T? _instance;

    // The object that is being made. Until OnEnable has run, only the thread that makes it sees it.
    [ThreadStatic] private static T? _unfinished;

    public static T Instance => _instance ?? _unfinished ?? Create();

    public static bool HasInstance => (_instance ?? _unfinished) is not null;

    private static T Create()
    {
        lock (_locker)
        {
            if (_instance is { } present) return present;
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

    /// <summary>Lets go of the object. The next who asks gets a new one.</summary>
    public static void Nullify()
    {
        if (_instance is null) return;
        lock (_locker)
        {
            if (_instance is not { } present) return;
            present.OnNullify();
            _instance = null;
        }
    }

    /// <summary>Runs once, before other threads can reach the object.</summary>
    protected virtual void OnEnable()
    {
    }

    protected virtual void OnNullify()
    {
    }
}
