namespace Zorvik.Common;

/// <summary>An object that is notified when the game is paused or resumed.</summary>
public interface IPausable
{
    void OnGamePaused();
    void OnGameResumed();
}

/// <summary>Notifies registered objects, in the order of registration, when the game is paused or resumed.</summary>
public sealed class PauseManager : TrueSingleton<PauseManager>
{
    // Objects that unregister during a notification are replaced by null, so that the loop doesn't skip the next object.
    private readonly List<IPausable?> _pausableObjects = [];
    private int _activeLoops;

    public void RegisterPausable(IPausable pausable)
    {
        if (!_pausableObjects.Contains(pausable))
            _pausableObjects.Add(pausable);
    }

    public void UnregisterPausable(IPausable pausable)
    {
        int place = _pausableObjects.IndexOf(pausable);
        if (place < 0)
            return;
        if (_activeLoops > 0)
            _pausableObjects[place] = null;
        else
            _pausableObjects.RemoveAt(place);
    }

    public void PauseGame() => NotifyAll(static pausable => pausable.OnGamePaused());

    public void ResumeGame() => NotifyAll(static pausable => pausable.OnGameResumed());

    protected override void OnNullify()
    {
        _pausableObjects.Clear();
        base.OnNullify();
    }

    /// <summary>Notifies all registered objects, including those that register during the call.</summary>
    private void NotifyAll(Action<IPausable> tell)
    {
        _activeLoops++;
        for (int i = 0; i < _pausableObjects.Count; i++)
        {
            if (_pausableObjects[i] is not { } pausable)
                continue;
            try
            {
                tell(pausable);
            }
            catch (Exception error)
            {
                Log.Exception(error, pausable as EngineObject);
            }
        }
        _activeLoops--;
        if (_activeLoops == 0)
            _pausableObjects.RemoveAll(static pausable => pausable is null);
    }
}
