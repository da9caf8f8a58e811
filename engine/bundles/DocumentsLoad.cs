namespace Engine;

/// <summary>Loads documents of one bundle and all documents to which they refer. Objects that are already in memory are reused.</summary>
internal sealed class DocumentsLoad(ContentBundle bundle, IReadOnlyList<StoredDocument> documents)
{
    private readonly List<DocumentLoad> _loads = [];

    // Keeps objects that were already in memory from being garbage collected before they are returned.
    private readonly List<EngineObject> _found = [];
    private int _total;
    private int _ready;

    public float Prepared => _total == 0 ? 0f : (float)_ready / _total;

    /// <summary>Reads the files and decodes images, sounds and meshes. Can run on any thread.</summary>
    public void Prepare()
    {
        var seen = new HashSet<int>();
        var queue = new Queue<StoredDocument>(documents);
        while (queue.TryDequeue(out StoredDocument? document))
        {
            if (!seen.Add(document.Index))
                continue;
            if (document.Loaded is { } found)
            {
                _found.Add(found);
                continue;
            }
            _loads.Add(new DocumentLoad(bundle, document));
            foreach (int used in document.Uses)
                queue.Enqueue(bundle.DocumentAt(used));
        }
        _total = _loads.Count;
        foreach (DocumentLoad load in _loads)
        {
            load.Prepare();
            Interlocked.Increment(ref _ready);
        }
    }

    /// <summary>Creates all objects before setting their fields, because references may be circular.</summary>
    public void Finish()
    {
        // Another load may have finished some of the documents in the meantime.
        _loads.RemoveAll(load =>
        {
            if (load.Entry.Loaded is not { } found)
                return false;
            _found.Add(found);
            load.Drop();
            return true;
        });
        foreach (DocumentLoad load in _loads)
            load.Create();
        foreach (DocumentLoad load in _loads)
            load.Fill();
        for (int i = _loads.Count - 1; i >= 0; i--)
            _loads[i].NotifyLoaded();
    }

    public void Release()
    {
        _loads.Clear();
        _found.Clear();
    }

    /// <summary>The loaded scene, or null. Each load creates a new scene.</summary>
    public Scene? Scene => _loads.Find(static load => load.Entry.ScenePath is not null)?.Scene;
}
