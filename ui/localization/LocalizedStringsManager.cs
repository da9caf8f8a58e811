using System.Collections;

namespace Zorvik.Localization;

/// <summary>Refreshes all existing localized strings when texts have been loaded or the language has changed.</summary>
public sealed class LocalizedStringsManager : TrueSingleton<LocalizedStringsManager>
{
    /// <summary>Number of references that are checked per frame. Those to garbage-collected strings are removed.</summary>
    public const int REF_CLEARED_BY_FRAME = 40;

    // Threads that read game data also create strings.
    private readonly Lock _locker = new();
    private List<WeakReference<LocalizedString>>? _strings = [];
    private volatile bool _isRunning = true;
    private int _profilingStartCount;

    internal int Count
    {
        get
        {
            lock (_locker)
                return _strings?.Count ?? 0;
        }
    }

    /// <summary>Subscribes to changes of the language. Also starts a routine that removes references to unused strings.</summary>
    public void Initialize(Component caller)
    {
        if (LanguageManager.CanInstance)
        {
            LanguageManager.Instance.LanguageChangedEvent += OnLanguageChanged;
            LanguageManager.Instance.ManagerDestroyedEvent += OnLanguageManagerDestroyed;
        }
        caller.StartRoutine(ClearRoutine());
    }

    public void Register(LocalizedString locStr)
    {
        lock (_locker)
            _strings?.Add(new WeakReference<LocalizedString>(locStr));
    }

    /// <summary>Called by the game when it has loaded its texts.</summary>
    public void OnTextsLoaded()
    {
        foreach (LocalizedString text in GetAliveStrings())
            text.OnTextsLoaded();
    }

    public void OnLanguageChanged(string languageCode)
    {
        foreach (LocalizedString text in GetAliveStrings())
            text.ReloadText();
    }

    public void StartSampling() => _profilingStartCount = Count;

    public void EndSampling()
    {
        int count = Count;
        int dropped = _profilingStartCount - count;
        if (dropped >= 1)
            Logger.Log(nameof(LocalizedStringsManager), $" - Cleared {dropped} string(s), ({count} remaining).");
    }

    internal IEnumerator ClearRoutine()
    {
        int index = 0;
        while (_isRunning)
        {
            lock (_locker)
                index = RemoveDeadReferences(index);
            yield return null;
        }
    }

    protected override void OnNullify()
    {
        _isRunning = false;
        lock (_locker)
            _strings = null;
        if (LanguageManager.HasInstance)
        {
            LanguageManager.Instance.LanguageChangedEvent -= OnLanguageChanged;
            LanguageManager.Instance.ManagerDestroyedEvent -= OnLanguageManagerDestroyed;
        }
        base.OnNullify();
    }

    private static void OnLanguageManagerDestroyed() => Nullify();

    /// <summary>Checks the next references and removes those to garbage-collected strings.</summary>
    private int RemoveDeadReferences(int index)
    {
        for (int i = Math.Min(REF_CLEARED_BY_FRAME, _strings?.Count ?? 0); i > 0 && _strings!.Count > 0; i--)
        {
            if (_strings[index].TryGetTarget(out _))
                index++;
            else
                _strings.RemoveAt(index);
            if (_strings.Count > 0)
                index %= _strings.Count;
        }
        return index;
    }

    /// <summary>Returns the strings that are still in use. The list is a copy, because listeners may create strings.</summary>
    internal List<LocalizedString> GetAliveStrings()
    {
        lock (_locker)
        {
            var living = new List<LocalizedString>(_strings?.Count ?? 0);
            foreach (WeakReference<LocalizedString> reference in _strings ?? [])
                if (reference.TryGetTarget(out LocalizedString? text))
                    living.Add(text);
            return living;
        }
    }
}
