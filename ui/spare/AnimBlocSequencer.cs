/*
 * Runs a list of blocks in the order they were added, with _currentBloc as the position in it.
 * Play resets the blocks and starts the first, Update drives the current one, and OnBlocEnded
 * moves on until none is left, which stops playback and raises Finished. Pausing only keeps Update
 * from reaching the block.
 */
namespace Zorvik.UI.Animation;

/// <summary>Plays animation blocks one after the other. The owner must call <see cref="Update"/> each frame.</summary>
public class AnimBlocSequencer
{
    private readonly List<AnimBloc> _blocs = [];
    private int _currentBloc;
    private bool _isPlaying;
    private bool _isPause;
    private Listeners<Action> _finishedEvent;

    public event Action Finished
    {
        add => _finishedEvent.Add(value);
        remove => _finishedEvent.Remove(value);
    }

    /// <summary>
    /// Null both when stopped and when the index has passed the last block, so one null check
    /// covers the two cases.
    /// </summary>
    private AnimBloc? Current => _isPlaying && _currentBloc < _blocs.Count ? _blocs[_currentBloc] : null;

    public virtual void Destroy()
    {
        Clear();
        _finishedEvent = default;
    }

    public void Clear()
    {
        foreach (AnimBloc bloc in _blocs)
            bloc.Destroy();
        _blocs.Clear();
        _isPlaying = false;
        _currentBloc = 0;
    }

    public void AddBloc(AnimBloc bloc) => _blocs.Add(bloc);

    public void Play()
    {
        Reset();
        _currentBloc = 0;
        _isPlaying = true;
        Current?.OnSequenceChanged();
    }

    public void Reset()
    {
        foreach (AnimBloc bloc in _blocs)
            bloc.Reset();
    }

    public void GoToNextBloc()
    {
        if (Current is not { } bloc)
            return;
        // Continues through OnBlocEnded, so skipping the last block this way raises Finished.
        bloc.ForceEnd();
        OnBlocEnded();
    }

    /// <summary>Goes to the next block that can't be skipped. Doesn't raise <see cref="Finished"/> if no block is left.</summary>
    public void GoToNextBlocWithSkip()
    {
        if (Current is null)
            return;
        // Ends the current block without asking whether it can be skipped; only later ones are
        // asked. If blocks 1 and 2 are skippable and 3 isn't, a call during block 0 ends 0, 1 and
        // 2, then starts 3.
        do
        {
            Current.ForceEnd();
            _currentBloc++;
        } while (Current is { } next && next.IsSkipable());
        if (Current is { } reached)
            reached.OnSequenceChanged();
        else
            _isPlaying = false;
    }

    public void Update()
    {
        if (!_isPause)
            Current?.Update();
    }

    public void OnPause() => _isPause = true;

    public void OnUnPause() => _isPause = false;

    internal void OnBlocEnded()
    {
        _currentBloc++;
        if (Current is { } next)
        {
            next.OnSequenceChanged();
            return;
        }
        _isPlaying = false;
        _finishedEvent.Alive?.Invoke();
    }
}
