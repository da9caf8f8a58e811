using System.Collections;

/// <summary>Frees memory at regular intervals and on request.</summary>
public sealed class GarbageManager : Singleton<GarbageManager>
{
    // The frequencies are per second; 0 means never.
    [Authored]
    internal float _gcCollectFrequency;

    [Authored]
    internal float _unloadUnusedResourcesFrequency = 1f;

    [Authored]
    internal bool _onlyWhenResourcesRemoved;

    /// <summary>Seconds.</summary>
    [Authored]
    internal float _delayBeforeFirstGarbage = 2f;

    [Authored]
    internal bool _debugMode;

    private bool _resourcesRemoved;

    public float GCCollectFrequency
    {
        get => _gcCollectFrequency;
        set => _gcCollectFrequency = MathF.Max(0f, value);
    }

    public float UnloadUnusedResourcesFrequency
    {
        get => _unloadUnusedResourcesFrequency;
        set => _unloadUnusedResourcesFrequency = MathF.Max(0f, value);
    }

    /// <summary>Whether to unload only after content bundles were closed.</summary>
    public bool OnlyWhenResourcesRemoved
    {
        get => _onlyWhenResourcesRemoved;
        set => _onlyWhenResourcesRemoved = value;
    }

    public float DelayBeforeFirstGarbage
    {
        get => _delayBeforeFirstGarbage;
        set => _delayBeforeFirstGarbage = value;
    }

    public bool DebugMode
    {
        get => _debugMode;
        set => _debugMode = value;
    }

    /// <summary>Collects garbage immediately. This is slow, so only call it when the player is waiting anyway.</summary>
    public static void GCCollect() => Zorvik.Core.GarbageUtility.Garbage();

    protected override void OnEnable()
    {
        if (_gcCollectFrequency > 0f)
            StartRoutine(Repeat(() => _gcCollectFrequency, Collect));
        if (_unloadUnusedResourcesFrequency > 0f)
            StartRoutine(Repeat(() => _unloadUnusedResourcesFrequency, UnloadUnusedResources));
        if (IAsyncResourceManager.Instance is { } resources && resources != null)
            resources.ResourceRemoved += OnResourceRemoved;
    }

    protected override void OnDisable()
    {
        if (IAsyncResourceManager.HasInstance)
            IAsyncResourceManager.Instance.ResourceRemoved -= OnResourceRemoved;
    }

    /// <summary>Repeats an action, but not while the game is paused.</summary>
    private IEnumerator Repeat(Func<float> frequency, Action work)
    {
        for (float waited = 0f; waited < _delayBeforeFirstGarbage; waited += Clock.FrameTime)
            yield return null;
        while (frequency() > 0f)
        {
            work();
            float wait = 1f / frequency();
            float waited = 0f;
            do
            {
                yield return null;
                waited += Clock.FrameTime;
            } while (waited < wait);
        }
    }

    private void Collect()
    {
        Report("Call to GC.Collect()");
        GC.Collect();
    }

    private void UnloadUnusedResources()
    {
        if (!_onlyWhenResourcesRemoved || _resourcesRemoved)
        {
            Report("Call to Resources.UnloadUnusedAssets()");
            Resources.UnloadUnused();
        }
        _resourcesRemoved = false;
    }

    private void OnResourceRemoved(List<string> paths)
    {
        Report("GarbageManager : Resources removed", $" : \n{string.Join('\n', paths)}");
        _resourcesRemoved = true;
    }

    private void Report(string message, string details = "")
    {
        if (_debugMode)
            Logger.Log(nameof(GarbageManager), FormattableString.Invariant($"{message} at {Clock.GameTime}{details}"));
    }
}
