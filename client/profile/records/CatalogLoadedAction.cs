namespace Zorvik.Kivo.Player;

/// <summary>Checks a part of the profile against the catalogs: now, or as soon as they are loaded.</summary>
/// <param name="owner">Tag for the log.</param>
internal sealed class CatalogLoadedAction(string owner, Action check)
{
    public void Run()
    {
        if (DatabaseManager.TryGetInstance is not { } database) Logger.LogWarning(owner, "No database found.");
        else if (database.IsDatabaseLoaded) OnLoaded();
        else database.LoadedEvent += OnLoaded;
    }

    public void Cancel()
    {
        if (DatabaseManager.TryGetInstance is { } database) database.LoadedEvent -= OnLoaded;
    }

    private void OnLoaded()
    {
        Cancel();
        check();
    }
}
