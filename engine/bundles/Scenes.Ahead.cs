namespace Engine;

// Scenes that will be loaded soon come into memory while the player still looks at something else.
public static partial class Scenes
{
    private static readonly List<SceneLoading> _prepared = [];

    /// <summary>Begins to read a scene's files beside the running game. The next load of that scene takes up what is there by then.</summary>
    public static void Prepare(string nameOrPath)
    {
        if (_prepared.Exists(loading => loading.Name == nameOrPath)) return;
        var loading = new SceneLoading(nameOrPath);
        loading.BeginPreparation();
        _prepared.Add(loading);
    }

    /// <summary>
    /// Makes the objects of prepared scenes, one scene a call, as far as their files are read. They sleep until the scene is loaded. It takes
    /// longer than a frame: call it when the player sees nothing move.
    /// </summary>
    public static void BuildPrepared() => _prepared.Find(static loading => loading.BuildPrepared());

    /// <summary>Gives up the prepared scenes that nobody has loaded.</summary>
    public static void DropPrepared()
    {
        foreach (SceneLoading loading in _prepared) loading.Drop();
        _prepared.Clear();
    }

    private static SceneLoading Begin(string nameOrPath, bool additive)
    {
        SceneLoading? loading = _prepared.Find(loading => loading.Name == nameOrPath);
        if (loading is null) loading = new SceneLoading(nameOrPath);
        else _prepared.Remove(loading);
        loading.IsAdditive = additive;
        return loading;
    }
}
