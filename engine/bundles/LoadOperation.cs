namespace Engine;

/// <summary>Reads files on a worker thread, then creates objects on the main thread. Without a window, always finishes in the next frame.</summary>
public abstract class LoadOperation : IWaitable
{
    private Task? _preparation;
    private bool _isFinishing;

    /// <summary>Raised on the main thread when loading has finished.</summary>
    public event Action<LoadOperation>? Done;

    public bool IsDone { get; private set; }

    /// <summary>Progress from 0 to 1.</summary>
    public float Progress => IsDone ? 1f : Prepared * 0.9f;

    /// <summary>Completed fraction of the work on files.</summary>
    private protected virtual float Prepared => _preparation?.IsCompleted == true ? 1f : 0f;

    /// <summary>Reads and decodes the files. Runs on any thread.</summary>
    private protected abstract void Prepare();

    /// <summary>Creates the objects on the main thread.</summary>
    private protected abstract void Finish();

    /// <summary>Waits for the remaining work and finishes it within this call.</summary>
    public void Complete()
    {
        if (IsDone || _isFinishing)
            return;
        _isFinishing = true;
        try
        {
            AwaitPreparation();
            Finish();
        }
        finally
        {
            // Always finish, even after an exception, so that no caller waits forever.
            IsDone = true;
            Guard.InvokeEach(Done, this);
        }
    }

    internal void Start()
    {
        StartPreparation();
        MainThread.Post(Poll);
    }

    /// <summary>Starts reading and decoding the files. Can be called before the load itself is started.</summary>
    private protected void StartPreparation() => _preparation ??= Task.Run(Prepare);

    private protected bool IsPrepared => _preparation?.IsCompleted == true;

    private protected void AwaitPreparation()
    {
        if (_preparation is null)
            Prepare();
        else
            _preparation.Wait();
    }

    private void Poll()
    {
        if (IsDone)
            return;
        if (_preparation!.IsCompleted || !GameLoop.Options.HasWindow)
            Complete();
        else
            MainThread.Post(Poll);
    }
}
