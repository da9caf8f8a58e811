/*
 * Carries out the loading and unloading of levels, step by step. LoadRoutine reserves the manager
 * with TryBegin, brings in the content as a scene or from a bundle, and lets Finish decide between
 * Loaded and LoadingFailed. While _loadingLevel is set, TryBegin refuses further loads. The root
 * comes from LevelBehaviour as the content wakes, from a bundle's template, or from Finish, which
 * searches the scene if there is still none. UnloadRoutine removes the scene, then releases the
 * bundle and forgets the level.
 */
using System.Collections;
using Zorvik.Common;

public sealed partial class LevelManager
{
    internal IEnumerator LoadRoutine(LoadLevelOperation operation)
    {
        LoadingFrameRate.Begin(operation);
        Level? level = null;
        try
        {
            if (!TryBegin(operation, out level))
                yield break;
            // Only background loads look for a bundle. Loading in one step takes the scene by
            // name, so neither AsyncRef nor the engine's operation is set.
            if (operation.IsAsynchrone)
            {
                if (FindBundlePath(level.Name) is { } path)
                    yield return LoadFromBundle(operation, level, path);
                else
                    yield return Wait(operation, Scenes.LoadInBackground(level.Name, additive: true));
            }
            else
            {
                Scenes.Load(level.Name, additive: true);
                yield return null;
            }
            // Finish sets _loadingLevel to null, so the block below keeps the status that Finish
            // chose.
            Finish(operation, level);
        }
        finally
        {
            LoadingFrameRate.End(operation);
            if (level is not null && ReferenceEquals(_loadingLevel, level))
            {
                // After an abort, other levels can be loaded and this one can be tried again.
                _loadingLevel = null;
                _loadingOperation = null;
                level._SetStatus(LevelStatus.LoadingFailed);
            }
        }
    }

    internal IEnumerator UnloadRoutine(UnloadLevelOperation operation)
    {
        string name = operation.Level;
        Level? level = GetLevel(name);
        // null means that the level can be unloaded. An unknown level has a null status and, like
        // NotLoaded and LoadingFailed, ends in the last case.
        string? obstacle = level?.Status switch
        {
            LevelStatus.Loaded => level.RootSceneObject == null ? $"The root game object of the level was not found:{name}" : null,
            LevelStatus.Unloading => $"Level {name} is already unloading",
            LevelStatus.Loading => $"Level {name} is already loading",
            _ => $"Level {name} was not loaded",
        };
        if (obstacle is not null)
        {
            operation._SetError(obstacle);
            yield return null;
            yield break;
        }
        if (_enableLog)
            Log.Info($"Begin unloading level: {name}");
        // The level isn't null here: without an obstacle its status was Loaded.
        level!._SetStatus(LevelStatus.Unloading);
        if (Scenes.Find(name) is { } scene)
            yield return Wait(operation, Scenes.UnloadInBackground(scene));
        if (_enableLog)
            Log.Info($"End unloading level {name}");
        // The bundle is released only after its scene is gone, and before unused resources are
        // removed, so that its content can be among them.
        level.AsyncRef?.Unref();
        level.AsyncRef = null;
        if (IAsyncResourceManager.HasInstance)
            IAsyncResourceManager.Instance.RemoveUnusedResources(0f);
        Zorvik.Core.GarbageUtility.ReleaseMemory();
        // Listeners run inside this call and can still find the level by name, because the entry
        // is removed afterwards.
        level._SetStatus(LevelStatus.NotLoaded);
        _levels.Remove(name);
        if (_enableLog)
            Log.Info($"Unloaded level {name}");
        yield return null;
    }

    /// <summary>Begins to load a level. Returns false if any level is loading, or if this level is already loaded or unloading.</summary>
    private bool TryBegin(LoadLevelOperation operation, out Level level)
    {
        string name = operation.Level;
        // After a failed load the entry stays in the dictionary, and a new attempt uses it again.
        if (!_levels.TryGetValue(name, out level!))
        {
            level = new Level(name);
            _levels.Add(name, level);
        }
        if (FindObstacle(level) is { } obstacle)
        {
            operation._SetError(obstacle);
            return false;
        }
        _loadingLevel = level;
        _loadingOperation = operation;
        // LevelBehaviour.OnWake skips a level that has a root, so a root from an earlier attempt
        // must go before the new content wakes.
        level._SetRootSceneObject(null);
        level._SetStatus(LevelStatus.Loading);
        if (_enableLog)
            Log.Info($"Begin loading level: {name}");
        return true;
    }

    /// <summary>Returns why the level can't be loaded now, or null if it can.</summary>
    private string? FindObstacle(Level level)
    {
        if (_loadingLevel is not null)
            return $"A level {_loadingLevel.Name} is already loading";
        return level.Status switch
        {
            LevelStatus.Unloading => $"Level {level.Name} is already unloading",
            LevelStatus.Loaded => $"Level {level.Name} is already loaded",
            _ => null,
        };
    }

    private static string? FindBundlePath(string levelName) => LevelList.Instance.GetLevelPath(levelName, out string path) ? path : null;

    private static IEnumerator Wait(ILevelAsyncOperation operation, LoadOperation work)
    {
        operation._SetAsyncOperation(work);
        yield return work;
    }

    /// <summary>Loads a level from its bundle. The bundle contains either a scene or a template of the level's root.</summary>
    private IEnumerator LoadFromBundle(LoadLevelOperation operation, Level level, string path)
    {
        // Removing the entry hands the bundle over to the level. DiscardPrepared no longer
        // releases it; UnloadRoutine or a failed Finish does.
        if (_preparedBundles.Remove(path, out IAsyncRef? prepared))
            level.AsyncRef = prepared;
        else
            level.AsyncRef = new IAsyncRef { FilePath = path, IsLevel = true };
        yield return level.AsyncRef.LoadAsync();
        // Without content there is no root to find, and Finish turns that into an error.
        if (level.AsyncRef.Resource is not { } resource)
            yield break;
        if (resource.IsStreamedSceneAssetBundle())
        {
            yield return Wait(operation, Scenes.LoadInBackground(resource.GetFirstScenePathFromAssetBundle(), additive: true));
        }
        else if (level.AsyncRef.Asset is SceneObject template)
        {
            // The level component finds the level by this name.
            template.Name = level.Name;

            // Templates don't read the stored data of their components, but copies must read it.
            foreach (DtdComponent stored in template.GetComponentsInChildren<DtdComponent>(includeInactive: true))
                if (stored.DtdInstance is { } graph)
                    graph.DisableReadCallBacks = false;
            if (level.AsyncRef.InstantiateAsset<SceneObject>() is not { } root)
                yield break;
            root.Name = level.Name;
            level._SetRootSceneObject(root);
            // Finish and UnloadRoutine look for a scene with the level's name, so the copy gets
            // one of its own.
            Scenes.Create(level.Name).MoveHere(root);
        }
    }

    private void Finish(LoadLevelOperation operation, Level level)
    {
        Scene? scene = Scenes.Find(level.Name);
        if (level.RootSceneObject == null && scene is { Roots.Count: > 0 })
            level._SetRootSceneObject(GetMainRoot(scene));
        // Cleared before the status changes, so that a listener can start the next load from its
        // callback.
        _loadingLevel = null;
        _loadingOperation = null;
        // No scene, or a scene whose single root can't be determined, is a failure. A scene with 0
        // roots counts as loaded, without a root.
        if (level.RootSceneObject == null && scene is not { Roots.Count: 0 })
        {
            // The next attempt would otherwise find this scene instead of its own.
            if (scene is not null)
                Scenes.Unload(scene);
            level.AsyncRef?.Unref();
            level.AsyncRef = null;
            operation._SetError($"The root game object of the level was not found:{level.Name}");
            level._SetStatus(LevelStatus.LoadingFailed);
            return;
        }
        level._SetStatus(LevelStatus.Loaded);
        if (level.RootSceneObject != null)
            level.RootSceneObject.SendMessageRecursive("OnLevelLoaded", bIncludeInactive: true);
        if (_enableLog)
            Logger.Log(nameof(LevelManager), $"End loading level {level.Name}");
    }
}
