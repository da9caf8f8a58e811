namespace Engine;

/// <summary>
/// Something that loads in the background: files on a worker thread, objects at the end on the main thread. A routine can wait for it.
/// Without a window, where frames are stepped by hand, it always ends in the next frame, however fast those run.
/// </summary>
public abstract class LoadOperation : IWaitable
{
    private Task? _preparation;
    private bool _isFinishing;

    /// <summary>Raised on the main thread when all is in place.</summary>
    public event Action<LoadOperation>? Done;

    public bool IsDone { get; private set; }

    /// <summary>How much is loaded, from 0 to 1.</summary>
    public float Progress => IsDone ? 1f : Prepared * 0.9f;

    /// <summary>The share of the work on files that is done.</summary>
    private protected virtual float Prepared => _preparation?.IsCompleted == true ? 1f : 0f;

    /// <summary>Reads and decodes, on any thread.</summary>
    private protected abstract void Prepare();

    /// <summary>Makes the objects, on the main thread.</summary>
    private protected abstract void Finish();

    /// <summary>Waits for the rest of the work and ends it inside this call.</summary>
    public void Complete()
    {
        if (IsDone || _isFinishing) return;
        _isFinishing = true;
        try
        {
            AwaitPreparation();
            Finish();
        }
        finally
        {
            // Whatever has failed: nobody waits for ever.
            IsDone = true;
            Guard.InvokeEach(Done, this);
        }
    }

    internal void Start()
    {
        StartPreparation();
        MainThread.Post(Poll);
    }

    /// <summary>Reads and decodes already, while nobody waits for it.</summary>
    private protected void StartPreparation() => _preparation ??= Task.Run(Prepare);

    private protected bool IsPrepared => _preparation?.IsCompleted == true;

    private protected void AwaitPreparation()
    {
        if (_preparation is null) Prepare();
        else _preparation.Wait();
    }

    private void Poll()
    {
        if (IsDone) return;
        if (_preparation!.IsCompleted || !GameLoop.Options.HasWindow) Complete();
        else MainThread.Post(Poll);
    }
}
