namespace Zorvik.TrackCommon;

/// <summary>Pieces of work that workers do, and what follows each on the thread that asks whether they are done.</summary>
public class TaskTree
{
    private readonly List<TaskTree> _tasks = [];

    /// <summary>Work is spread over workers. Off, everything runs on the caller's thread.</summary>
    public static bool EnableMultithread { get; set; } = true;

    public Action? Ended { get; set; }

    public void Add(TaskTree task) => _tasks.Add(task);

    public ConcreteTask Add(Action action)
    {
        var task = new ConcreteTask(action);
        _tasks.Add(task);
        return task;
    }

    /// <summary>Goes on. True while something is still running. Once false, it isn't to be called again.</summary>
    public virtual bool Update()
    {
        _tasks.RemoveAll(static task => !task.Update());
        if (_tasks.Count == 0) Ended?.Invoke();
        return _tasks.Count > 0;
    }

    public void Wait()
    {
        while (Update()) Thread.Yield();
    }
}

/// <summary>One piece of work.</summary>
public sealed class ConcreteTask(Action action) : TaskTree
{
    private Task? _task;

    public override bool Update()
    {
        if (_task is null)
        {
            _task = new Task(action);
            if (EnableMultithread) _task.Start();
            else _task.RunSynchronously();
        }
        if (!_task.IsCompleted) return true;
        _task.GetAwaiter().GetResult();
        Ended?.Invoke();
        return false;
    }
}
