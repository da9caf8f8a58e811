using System.Collections;

namespace Zorvik.Localization;

/// <summary>
/// Knows every localized string that is alive, and refreshes them all when texts were loaded or the language has changed.
/// </summary>
public sealed class LocalizedStringsManager : TrueSingleton<LocalizedStringsManager>
{
    /// <summary>So many references are looked at in a frame to find those whose strings are gone.</summary>
    public const int REF_CLEARED_BY_FRAME = 40;

    // Workers that read game data make strings too.
    private readonly Lock _locker = new();
    private List<WeakReference<LocalizedString>>? _strings = [];
    private volatile bool _isRunning = true;
    private int _profilingStartCount;

    internal int Count
    {
        get
        {
            lock (_locker) return _strings?.Count ?? 0;
        }
    }

    /// <summary>Begins to follow the catalog and the language. The caller's component carries the sweep.</summary>
    public void Initialize(Component caller)
    {
        LocalizationCatalogBuilder.CatalogLoadedEvent += OnCatalogLoaded;
        if (LanguageManager.CanInstance)
        {
            LanguageManager.Instance.LanguageChangedEvent += OnLanguageChanged;
            LanguageManager.Instance.ManagerDestroyedEvent += OnLanguageManagerDestroyed;
        }
        caller.StartRoutine(ClearRoutine());
    }

    public void Register(LocalizedString locStr)
    {
        lock (_locker) _strings?.Add(new WeakReference<LocalizedString>(locStr));
    }

    /// <summary>Strings that were asked for their text too early get it when the database is there.</summary>
    internal void WaitForDatabase() => DatabaseManager.Instance.LoadedEvent += OnDatabaseLoaded;

    public void OnCatalogLoaded(ICatalog catalog)
    {
        foreach (LocalizedString text in GetAliveStrings()) text.OnCatalogLoaded(catalog);
        // That event forgets its listeners each time.
        if (_isRunning) LocalizationCatalogBuilder.CatalogLoadedEvent += OnCatalogLoaded;
    }

    public void OnLanguageChanged(string languageCode)
    {
        foreach (LocalizedString text in GetAliveStrings()) text.ReloadText();
    }

    public void StartSampling() => _profilingStartCount = Count;

    public void EndSampling()
    {
        int count = Count, dropped = _profilingStartCount - count;
        if (dropped >= 1)
            Logger.Log(nameof(LocalizedStringsManager), $" - Cleared {dropped} string(s), ({count} remaining).");
    }

    internal IEnumerator ClearRoutine()
    {
        int index = 0;
        while (_isRunning)
        {
            lock (_locker) index = RemoveDeadReferences(index);
            yield return null;
        }
    }

    protected override void OnNullify()
    {
        _isRunning = false;
        lock (_locker) _strings = null;
        LocalizationCatalogBuilder.CatalogLoadedEvent -= OnCatalogLoaded;
        if (LanguageManager.HasInstance)
        {
            LanguageManager.Instance.LanguageChangedEvent -= OnLanguageChanged;
            LanguageManager.Instance.ManagerDestroyedEvent -= OnLanguageManagerDestroyed;
        }
        if (DatabaseManager.HasInstance) DatabaseManager.Instance.LoadedEvent -= OnDatabaseLoaded;
        base.OnNullify();
    }

    private static void OnLanguageManagerDestroyed() => Nullify();

    private void OnDatabaseLoaded()
    {
        DatabaseManager.Instance.LoadedEvent -= OnDatabaseLoaded;
        foreach (LocalizedString text in GetAliveStrings()) text.Init();
    }

    /// <summary>Looks at the next references and drops those of strings that are gone.</summary>
    private int RemoveDeadReferences(int index)
    {
        for (int i = Math.Min(REF_CLEARED_BY_FRAME, _strings?.Count ?? 0); i > 0 && _strings!.Count > 0; i--)
        {
            if (_strings[index].TryGetTarget(out _)) index++;
            else _strings.RemoveAt(index);
            if (_strings.Count > 0) index %= _strings.Count;
        }
        return index;
    }

    /// <summary>A copy: whoever hears of a new text may make strings.</summary>
    internal List<LocalizedString> GetAliveStrings()
    {
        lock (_locker)
        {
            var living = new List<LocalizedString>(_strings?.Count ?? 0);
            foreach (WeakReference<LocalizedString> reference in _strings ?? [])
                if (reference.TryGetTarget(out LocalizedString? text)) living.Add(text);
            return living;
        }
    }
}
