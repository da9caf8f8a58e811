namespace Zorvik.Common;

/// <summary>An object with a stored graph whose changes can be undone.</summary>
public interface IDtdUndoProxy
{
    DtdInstance? Instance { get; }
    EngineObject? Owner { get; }
    EngineObject Handler { get; }

    /// <summary>The number that names the folder with the stored states.</summary>
    int Context { get; }

    /// <summary>Called before the graph is replaced. The old objects must not be used afterwards.</summary>
    void OnRestore();
    void OnUndo();
    void OnRedo();
}

/// <summary>Undoes and redoes changes to a stored graph. Each state is stored in a file, except for its engine objects.</summary>
public sealed class DtdUndoRedo(IDtdUndoProxy proxy)
{
    private const string Folder = "UndoStorage";

    /// <summary>The engine objects of each state.</summary>
    private readonly List<List<EngineObject>> _engineObjects = [];

    /// <summary>The number of states before the current one.</summary>
    private int _currentState;

    /// <summary>Whether recording, undo and redo are logged.</summary>
    public static bool Verbose { get; set; }

    public int Context => proxy.Context;
    public int CurrentState => _currentState;
    public int StateCount => _engineObjects.Count;

    /// <summary>Records the state before a change. Changes that were undone can no longer be redone.</summary>
    public void UndoRecord(string commandName)
    {
        _engineObjects.RemoveRange(_currentState, StateCount - _currentState);
        AddState();
        _currentState++;
        LogVerbose($"Record {commandName}");
    }

    /// <summary>Undoes the last change. Returns false if there is none or the state can't be read.</summary>
    public bool UndoState()
    {
        if (_currentState == 0)
            return false;
        bool isNewest = _currentState == StateCount;
        if (isNewest)
            AddState();
        if (!RestoreState(_currentState - 1))
        {
            if (isNewest)
                _engineObjects.RemoveAt(_currentState);
            return false;
        }
        _currentState--;
        LogVerbose("Undo");
        proxy.OnUndo();
        return true;
    }

    /// <summary>Redoes a change that was undone. Returns false if there is none or the state can't be read.</summary>
    public bool RedoState()
    {
        if (_currentState >= StateCount || !RestoreState(_currentState + 1))
            return false;
        _currentState++;

        // The graph itself is the newest state now, so its record is no longer needed.
        if (_currentState + 1 == StateCount)
            _engineObjects.RemoveAt(_currentState);
        LogVerbose("Redo");
        proxy.OnRedo();
        return true;
    }

    public string GetStateFilePath(int index) => Path.Combine(Device.PersistentFolder, Folder, $"{Context}", $"{index}.txt");

    private void AddState()
    {
        EngineDtdSerializer writer = NewSerializer();
        FileUtils.SaveBytesToDisk(GetStateFilePath(StateCount), writer.Serialize(proxy.Instance!.Instance));
        _engineObjects.Add(writer.EngineObjects);
    }

    /// <summary>Replaces the graph with a recorded state. If the state can't be read, returns false and keeps the graph.</summary>
    private bool RestoreState(int state)
    {
        DtdInstance holder = proxy.Instance!;
        byte[] content;
        try
        {
            content = FileUtils.ReadBytesFromDisk(GetStateFilePath(state));
            object? trial = Activator.CreateInstance(holder.Instance!.GetType());
            Read(ref trial);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(DtdUndoRedo), $"State {state} can't be read: {error.Message}", error);
            return false;
        }
        proxy.OnRestore();
        object? root = holder.Instance;
        Read(ref root);
        holder.Instance = root;
        return true;

        void Read(ref object? into)
        {
            EngineDtdSerializer reader = NewSerializer();
            reader.EngineObjects = _engineObjects[state];
            reader.Deserialize(content, ref into);
        }
    }

    private static EngineDtdSerializer NewSerializer() => new(buildMode: false, inGameEditor: false, DtdInstance.CurrentVersion);

    private static void LogVerbose(string what)
    {
        if (Verbose)
            Log.Info($"DtdUndoRedo: {what}");
    }
}
