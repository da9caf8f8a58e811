namespace Zorvik.TrackCommon;

/// <summary>Tasks for worker threads. Their Ended actions run on the thread that calls Update.</summary>
public class TaskTree
{
    private readonly List<TaskTree> _tasks = [];

    /// <summary>Whether tasks run on worker threads. Otherwise everything runs on the caller's thread.</summary>
    public static bool EnableMultithread { get; set; } = true;

    public Action? Ended { get; set; }

    public void Add(TaskTree task) => _tasks.Add(task);

    public ConcreteTask Add(Action action)
    {
        var task = new ConcreteTask(action);
        _tasks.Add(task);
        return task;
    }

    /// <summary>Updates the tasks. Returns true while any of them is running. Don't call it again after it has returned false.</summary>
    public virtual bool Update()
    {
        _tasks.RemoveAll(static task => !task.Update());
        if (_tasks.Count == 0)
            Ended?.Invoke();
        return _tasks.Count > 0;
    }

    public void Wait()
    {
        while (Update())
            Thread.Yield();
    }
}

/// <summary>A single task.</summary>
public sealed class ConcreteTask(Action action) : TaskTree
{
    private Task? _task;

    public override bool Update()
    {
        if (_task is null)
        {
            _task = new Task(action);
            if (EnableMultithread)
                _task.Start();
            else
                _task.RunSynchronously();
        }
        if (!_task.IsCompleted)
            return true;
        _task.GetAwaiter().GetResult();
        Ended?.Invoke();
        return false;
    }
}
