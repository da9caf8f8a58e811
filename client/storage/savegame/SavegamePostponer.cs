using System.Collections;

namespace Zorvik.Savegame;

/// <summary>
/// Saves at most once in an interval. What comes too early is saved at the interval's end, and then only the latest. What can't be
/// saved is kept and tried again.
/// </summary>
/// <param name="savegameAccessInterval">Seconds.</param>
/// <param name="callback">Does the saving.</param>
public sealed class SavegamePostponer<T>(float savegameAccessInterval, SavegamePostponer<T>.PostponerDelegate callback) where T : class
{
    /// <param name="createData">True for a save that did not wait.</param>
    public delegate SaveResult PostponerDelegate(T data, bool createData);

    private T? _postponedData;
    private RoutineEx? _postponingTimer;

    // Time by the game's clock: the system's may be set back.
    private double _lastTimeStamp = double.NegativeInfinity;

    /// <summary>Wants something saved: now when the last save is long enough ago, or in any case when a flag says so.</summary>
    public void HandlePostponing(T data, bool createData, bool ignoreAccessLapse)
    {
        _postponedData = data;
        double now = Clock.RealTimeExact;
        double elapsed = now - _lastTimeStamp;
        if (!createData && !ignoreAccessLapse && elapsed < savegameAccessInterval)
        {
            StartTimer((float)(savegameAccessInterval - elapsed));
            return;
        }
        _lastTimeStamp = now;
        Save(createData: true);
    }

    /// <summary>Saves what waits, if anything does.</summary>
    public void Save(bool createData)
    {
        if (_postponedData is not { } data) return;
        // Taken first: whatever is handed in while this is saved must be saved after it.
        CleanPostponedProfile();
        SaveResult result = Perform(data, createData);
        if (result == SaveResult.Success) return;
        Logger.LogError(nameof(Savegame), $"Saving has failed : {result}. It will be tried again.");
        _postponedData ??= data;
        if (result != SaveResult.NotMounted) StartTimer(savegameAccessInterval);
    }

    /// <summary>Forgets what waits.</summary>
    public void CleanPostponedProfile()
    {
        _postponedData = null;
        StopTimer();
    }

    private SaveResult Perform(T data, bool createData)
    {
        try
        {
            return callback(data, createData);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return SaveResult.Error;
        }
    }

    private void StartTimer(float seconds)
    {
        StopTimer();
        _postponingTimer = RoutineManager.Start(Wait(seconds));
    }

    private void StopTimer()
    {
        RoutineManager.Stop(_postponingTimer);
        _postponingTimer = null;
    }

    private IEnumerator Wait(float seconds)
    {
        yield return seconds;
        _postponingTimer = null;
        Save(createData: false);
    }
}
