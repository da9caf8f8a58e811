namespace Zorvik.Kivo.Player;

/// <summary>Compares a part of the profile with the catalogs: at once, or as soon as they are loaded.</summary>
/// <param name="owner">Whose lines these are in the log.</param>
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
