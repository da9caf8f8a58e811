namespace Engine;

/// <summary>
/// Brings documents of one bundle into memory, with all documents that they refer to. What is there already is used as it is.
/// </summary>
internal sealed class DocumentsLoad(ContentBundle bundle, IReadOnlyList<StoredDocument> wanted)
{
    private readonly List<DocumentLoad> _loads = [];
    // Keeps what was found in memory from being collected before it is handed out.
    private readonly List<EngineObject> _found = [];
    private int _total, _ready;

    public float Prepared => _total == 0 ? 0f : (float)_ready / _total;

    /// <summary>Reads files and decodes pictures, sounds and meshes. Safe on any thread.</summary>
    public void Prepare()
    {
        var seen = new HashSet<int>();
        var queue = new Queue<StoredDocument>(wanted);
        while (queue.TryDequeue(out StoredDocument? document))
        {
            if (!seen.Add(document.Index)) continue;
            if (document.Loaded is { } found)
            {
                _found.Add(found);
                continue;
            }
            _loads.Add(new DocumentLoad(bundle, document));
            foreach (int used in document.Uses) queue.Enqueue(bundle.DocumentAt(used));
        }
        _total = _loads.Count;
        foreach (DocumentLoad load in _loads)
        {
            load.Prepare();
            Interlocked.Increment(ref _ready);
        }
    }

    /// <summary>Makes the objects, then fills them, then lets them hear of it: references may run in circles.</summary>
    public void Finish()
    {
        // Another load may have brought some of them meanwhile.
        _loads.RemoveAll(load =>
        {
            if (load.Entry.Loaded is not { } found) return false;
            _found.Add(found);
            load.Drop();
            return true;
        });
        foreach (DocumentLoad load in _loads) load.Create();
        foreach (DocumentLoad load in _loads) load.Fill();
        for (int i = _loads.Count - 1; i >= 0; i--) _loads[i].NotifyLoaded();
    }

    public void Release()
    {
        _loads.Clear();
        _found.Clear();
    }

    /// <summary>The scene among what was loaded. Each load makes its objects anew.</summary>
    public Scene? Scene => _loads.Find(static load => load.Entry.ScenePath is not null)?.Scene;
}
