namespace Zorvik.Common;

/// <summary>What an undo needs of the thing whose graph it keeps.</summary>
public interface IDtdUndoProxy
{
    DtdInstance? Instance { get; }
    EngineObject? Owner { get; }
    EngineObject Handler { get; }

    /// <summary>Names the folder of its states.</summary>
    int Context { get; }

    /// <summary>The graph is about to be replaced: nothing may go on working on its objects.</summary>
    void OnRestore();
    void OnUndo();
    void OnRedo();
}

/// <summary>
/// Steps back and forth through the changes of a stored graph. Each step lies in a file; the engine objects that it refers to are kept here.
/// </summary>
public sealed class DtdUndoRedo(IDtdUndoProxy proxy)
{
    private const string Folder = "UndoStorage";

    /// <summary>The objects that each state refers to.</summary>
    private readonly List<List<EngineObject>> _engineObjects = [];

    /// <summary>How many steps lie below the graph as it is.</summary>
    private int _currentState;

    /// <summary>Each step is written to the log.</summary>
    public static bool Verbose { get; set; }

    public int Context => proxy.Context;
    public int CurrentState => _currentState;
    public int StateCount => _engineObjects.Count;

    /// <summary>A change follows. What was undone before can't be redone any more.</summary>
    public void UndoRecord(string commandName)
    {
        _engineObjects.RemoveRange(_currentState, StateCount - _currentState);
        AddState();
        _currentState++;
        LogVerbose($"Record {commandName}");
    }

    /// <summary>Takes the last step back. False when there is none, or when the state can't be read.</summary>
    public bool UndoState()
    {
        if (_currentState == 0) return false;
        bool isNewest = _currentState == StateCount;
        if (isNewest) AddState();
        if (!RestoreState(_currentState - 1))
        {
            if (isNewest) _engineObjects.RemoveAt(_currentState);
            return false;
        }
        _currentState--;
        LogVerbose("Undo");
        proxy.OnUndo();
        return true;
    }

    /// <summary>Makes a step again that was taken back. False when there is none, or when the state can't be read.</summary>
    public bool RedoState()
    {
        if (_currentState >= StateCount || !RestoreState(_currentState + 1)) return false;
        _currentState++;

        // The newest graph is kept by the track itself.
        if (_currentState + 1 == StateCount) _engineObjects.RemoveAt(_currentState);
        LogVerbose("Redo");
        proxy.OnRedo();
        return true;
    }

    public string GetStateFilePath(int index) => FileManager.GetPersistentDataFilePath(Path.Combine(Folder, $"{Context}"), $"{index}.txt");

    private void AddState()
    {
        EngineDtdSerializer writer = NewSerializer();
        FileUtils.SaveBytesToDisk(GetStateFilePath(StateCount), writer.Serialize(proxy.Instance!.Instance));
        _engineObjects.Add(writer.EngineObjects);
    }

    /// <summary>Damaged states are tried on a graph of their own, so that the living one never gets half of them.</summary>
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
        if (Verbose) Log.Info($"DtdUndoRedo: {what}");
    }
}
