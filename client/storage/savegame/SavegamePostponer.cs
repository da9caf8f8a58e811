using System.Collections;

namespace Zorvik.Savegame;

/// <summary>Limits how often data is saved. New data waits until an interval has passed since the last save. Failed saves are repeated.</summary>
/// <param name="savegameAccessInterval">In seconds.</param>
/// <param name="callback">Saves the data.</param>
public sealed class SavegamePostponer<T>(float savegameAccessInterval, SavegamePostponer<T>.PostponerDelegate callback)
    where T : class
{
    /// <summary>Saves the data.</summary>
    /// <param name="createData">True for immediate saves, false for delayed ones. Immediate saves of the player's profile raise no events.</param>
    public delegate SaveResult PostponerDelegate(T data, bool createData);

    private T? _postponedData;
    private RoutineEx? _postponingTimer;

    // Uses the game's clock, as the system's may be set back.
    private double _lastTimeStamp = double.NegativeInfinity;

    /// <summary>
    /// Saves the data now if the interval has passed, or if `createData` or `ignoreAccessLapse` is true. Otherwise, saves it at the end of the
    /// interval.
    /// </summary>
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

    /// <summary>Saves the pending data, if there is any.</summary>
    public void Save(bool createData)
    {
        if (_postponedData is not { } data)
            return;
        // Clear the pending data first, because new data can arrive during the save.
        CleanPostponedProfile();
        SaveResult result = Perform(data, createData);
        if (result == SaveResult.Success)
            return;
        Logger.LogError(nameof(Savegame), $"Saving has failed : {result}. It will be tried again.");
        _postponedData ??= data;
        if (result != SaveResult.NotMounted)
            StartTimer(savegameAccessInterval);
    }

    /// <summary>Discards the pending data.</summary>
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
