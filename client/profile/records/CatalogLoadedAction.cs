namespace Zorvik.Kivo.Player;

/// <summary>Runs an action as soon as the catalogs are loaded.</summary>
/// <param name="owner">Tag for the log.</param>
internal sealed class CatalogLoadedAction(string owner, Action check)
{
    public void Run()
    {
        if (DatabaseManager.TryGetInstance is not { } database)
            Logger.LogWarning(owner, "No database found.");
        else if (database.IsDatabaseLoaded)
            OnLoaded();
        else
            database.LoadedEvent += OnLoaded;
    }

    public void Cancel()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= OnLoaded;
    }

    private void OnLoaded()
    {
        Cancel();
        check();
    }
}
