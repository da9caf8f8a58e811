namespace Engine;

// Loads scenes in advance, while the player is still elsewhere.
public static partial class Scenes
{
    private static readonly List<SceneLoading> _prepared = [];

    /// <summary>Starts to read a scene's files in the background, so that the scene loads faster later.</summary>
    public static void Prepare(string nameOrPath)
    {
        if (_prepared.Exists(loading => loading.Name == nameOrPath))
            return;
        var loading = new SceneLoading(nameOrPath);
        loading.BeginPreparation();
        _prepared.Add(loading);
    }

    /// <summary>
    /// Creates the objects of one prepared scene in advance. This takes longer than a frame, so call it while nothing moves on the screen.
    /// </summary>
    public static void BuildPrepared() => _prepared.Find(static loading => loading.BuildPrepared());

    /// <summary>Discards the prepared scenes that haven't been loaded.</summary>
    public static void DropPrepared()
    {
        foreach (SceneLoading loading in _prepared)
            loading.Drop();
        _prepared.Clear();
    }

    private static SceneLoading Begin(string nameOrPath, bool additive)
    {
        SceneLoading? loading = _prepared.Find(loading => loading.Name == nameOrPath);
        if (loading is null)
            loading = new SceneLoading(nameOrPath);
        else
            _prepared.Remove(loading);
        loading.IsAdditive = additive;
        return loading;
    }
}
